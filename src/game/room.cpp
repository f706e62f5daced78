#include "game/room.h"

#include "ui/panels.h"

std::vector<PanelRow> Room::Panels() { return {}; }
