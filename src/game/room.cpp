/*
 * A room has no panels or overlays unless it overrides these; the bodies stand here because the
 * vectors need complete row types.
 */
#include "game/room.h"

#include "ui/overlays.h"
#include "ui/panels.h"

std::vector<PanelRow> Room::Panels() { return {}; }
std::vector<OverlayRow> Room::Overlays() { return {}; }
