#pragma once
#include "people_motion.h"

// What people do, by what they hold.

enum class Weapon { None, Sword, Daggers, Bow, TwoHanded, Bell, Fan, Hammer };

Stance Standing(Weapon weapon);
void TakeWithBoth(Stance& stance);  // the left hand goes where the grip of a long weapon is

Figure Waiting(const Skeleton& bones, Weapon weapon);
Figure WaitingWithHammer(const Skeleton& bones);  // who sometimes weighs it in the other hand
// Feet that touch the ground move with it, at `speed`, m/s.
Figure Going(const Skeleton& bones, Weapon weapon, float speed);
inline constexpr int blows = 8;  // of a combo; the first is also the usual attack
Figure Striking(const Skeleton& bones, Weapon weapon, int blow);
float CarriedBy(int blow, float time);  // m that who strikes has stepped ahead by then
struct Swing {
  float from, until;  // s of a clip
};
inline constexpr Swing blowSwing{0.25f, 0.40f};  // the weapon flies
Figure StrikingThrice(const Skeleton& bones, Weapon weapon, float seconds);
Figure Shooting(const Skeleton& bones, bool up = false);
inline constexpr int hurts = 4;  // two from ahead, then two from behind
Figure BeingHit(const Skeleton& bones, Weapon weapon, int hurt);
Stance Lying();  // on the face, the head to one side
Figure Dying(const Skeleton& bones);
