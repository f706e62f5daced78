#pragma once
#include "engine/base/math.h"

class QzMorvGame;
struct Actor;
struct QzActorSnapshot;

// Adds the model that somebody rides, if it isn't there yet. What keeps it from being shown is logged; they
// stay on foot until it is tried again.
void LoadActorMount(QzMorvGame& game, Actor& view);
bool HasItsMount(const Actor& view);  // or needs none
// Tries it again for somebody who lacks nothing else. False: the whole figure has to be built anew.
bool AddMissingMount(QzMorvGame& game, Actor& view, const QzActorSnapshot& actor);

// Where a body is, from the figure's node: on the saddle, or on the ground.
Mat4 SeatOf(const Actor& view);
