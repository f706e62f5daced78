#pragma once
#include <cstdint>
#include <random>

// Chance, for idle moves and lightning. The same seed gives the same run.
class Random {
 public:
  explicit Random(uint32_t seed) : generator(seed) {}

  int Whole(int from, int to) {  // both ends included
    const uint64_t count = int64_t{to} - from + 1;
    return static_cast<int>(from + static_cast<int64_t>(count * generator() >> 32));
  }
  float Fraction() { return (generator() >> 8) * 0x1p-24f; }  // from 0 up to, but not, 1

 private:
  std::mt19937 generator;
};
