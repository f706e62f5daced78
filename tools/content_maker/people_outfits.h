#pragma once
#include "people_body.h"

// The colours of an outfit. Each class has its own cut, and dye 0 is what its people have always worn.
struct Dye {
  const char *hungarian, *english;
  Color cloth, base, trim;  // base: of plates, leather and robes
};
inline constexpr int dyes = 16;
const Dye& DyeOf(int job, int dye);

// What players wear, by their class: warriors, assassins, sura, shamans.
void Dress(Body& body, int job, int dye);
