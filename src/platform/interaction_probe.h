#pragma once
#include "engine/scene/routine.h"

class QzMorvGame;

// Opens the bags, the quick slots and the chat in the world without a server, and watches whether what
// somebody types there stays. The log tells how far it came.
Routine InteractionProbeV182(QzMorvGame& game);
