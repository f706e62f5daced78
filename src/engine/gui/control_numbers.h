#pragma once
#include <cstdint>
#include <vector>

inline uint32_t Mix(uint32_t a, uint32_t b) {
  return static_cast<uint32_t>((a * 0x9E3779B97F4A7C15u ^ b) * 0xFF51AFD7ED558CCDu >> 32);
}

// Numbers for controls: the same in each pass, whatever comes and goes around them.
class ControlNumbers {
 public:
  void BeginPass() { ++pass, used = 0; }
  // `kindAndPlace` says what the control is; equal ones are told apart by their order. Never 0.
  int Next(uint32_t kindAndPlace);

 private:
  struct Slot {
    uint32_t kindAndPlace = 0, pass = 0, count = 0;
  };
  std::vector<Slot> slots = std::vector<Slot>(1024);  // a hash table that a new pass finds empty
  uint32_t pass = 0, used = 0;
};
