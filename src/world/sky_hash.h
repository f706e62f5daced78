#pragma once
#include <cstdint>

// The chance by which clouds come and grass grows: the same for every player.
inline uint32_t SkyHash(uint32_t x) {
  x ^= x >> 16;
  x *= 0x7FEB352D;
  x ^= x >> 15;
  x *= 0x846CA68B;
  return x ^ x >> 16;
}
