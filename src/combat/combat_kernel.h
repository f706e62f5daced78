#pragma once
#include <cstdint>

#include "engine/base/math.h"

// The phone's library that tells whether a weapon touches a body. It is loaded at its first use; without it
// that is a LibraryError.
struct QzOmbrelCombat {
  static void RequireVersion();  // throws unless it is the one that the client knows

  static float MountedExtraRange(int subtype, bool mounted);  // m that the weapon reaches farther

  // A weapon from `a` to `b`, and a sphere that has moved from `c` to `d`, all in the world. `flat`: whatever
  // their heights.
  static bool Contact(Vec3 a, Vec3 b, float ar, Vec3 c, Vec3 d, float br, bool flat, float extra);
};
