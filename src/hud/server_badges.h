#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/math.h"

class Texture;
struct QzActorSnapshot;

// Which marks a player bears by the server's word.
struct QzServerBadgePolicy {
  static bool Flag(std::span<const uint32_t> flags, size_t bit);  // false: there is no such bit
  static int Staff(const QzActorSnapshot& player);  // 0 none, 1 and 2 game master, 3 a senior one
  static int Top(const QzActorSnapshot& player);    // 1..3 of the arena's best; 0: none of them
  static bool Vip(const QzActorSnapshot& player);
};

struct ServerBadge {
  Texture* picture;
  Vec2 size;  // units
  bool pulses = false;
};

std::vector<ServerBadge> BadgesOf(const QzActorSnapshot& player);  // from left to right
float BadgePulse(double now);                                      // how strong a pulsing one is now, 0..1
