#pragma once
#include "people_moves.h"

// What people do when they use a skill.
enum class Performance {
  Cuts,   // three of them
  Whirl,  // twice round with the weapon held out
  Lunge,  // a long thrust
  Slam,   // a leap, and down on the ground
  Roar,   // arms thrown wide
  Charm,  // a hand runs along the weapon
  Brace,  // fists crossed, then down
  Call,   // the weapon to the sky, then down at somebody
  Hurl,   // something from the palm
  Touch,  // a knee and a hand to the ground
  Shoot,  // with a bow
  ShootUp,
  Bless,  // both arms rise slowly
  Vanish  // low, an arm before the face
};

inline constexpr float performance = 1.5f;  // s; the client plays it as long as the skill takes
// When the skill has its effect, as a part of its time.
float MomentOf(Performance what);
Figure Performing(const Skeleton& bones, Weapon weapon, Performance what);
