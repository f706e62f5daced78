#pragma once
#include <vector>

class QzMorvGame;
struct Actor;

// Players so near, m, whose figures can be heard: the own one first, then the target, then the nearest.
std::vector<const Actor*> NearPlayers(QzMorvGame& game, float farthest);
