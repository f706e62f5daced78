#pragma once
#include "ui/panels.h"

class QzMorvGame;

// The panel that tells how far the server picks things up, and leads to its settings.
PanelRow PickupRangePanel(QzMorvGame& game);
