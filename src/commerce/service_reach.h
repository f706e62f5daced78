#pragma once
#include <cstdint>

struct QzActorSnapshot;
struct QzWorldSnapshot;

// Who serves the player here: somebody of that race, alive and at most 20 m away.
bool IsNpc(const QzActorSnapshot& actor, int race);
int64_t NearestNpc(const QzWorldSnapshot& state, int race);  // 0: none is near
