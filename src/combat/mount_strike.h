#pragma once

class QzMorvGame;
struct Actor;

// What a mount does while its rider strikes, if there is one. `motion`: of the rider, as the server numbers
// it. False: it does nothing.
bool PlayMountStrike(const QzMorvGame& game, const Actor& view, int motion, float rate, float age);
