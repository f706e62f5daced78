#pragma once
#include <array>

#include "figure_motion.h"

// How a person holds the body. Places are m, turns degrees (x bows, y turns to the right hand, z leans to the
// left), all as the figure sees it: x to its right hand, z ahead.
struct Stance {
  Vec3 hips{0}, hipTurn{0};  // moved from where they stand at rest
  Vec3 chest{0}, head{0};    // turned; the spine and the neck share what is between
  // Hands as seen from the shoulder by the chest, and where what they hold points (zero: ahead of the fist).
  Vec3 rightHand{0.10f, -0.50f, 0.05f}, rightHeld{0}, leftHand{-0.10f, -0.50f, 0.05f}, leftHeld{0};
  Vec3 elbows{0.35f, -0.25f, -1};  // where the right one points; the left mirrors it
  Vec3 knees{0.10f, 0, 1};         // likewise, as the feet see it
  Vec3 rightFoot{0}, rightSole{0}, leftFoot{0}, leftSole{0};  // moved from rest, and turned: x lifts the heel

  static constexpr auto Members() {
    return std::array{&Stance::hips,      &Stance::hipTurn,   &Stance::chest,     &Stance::head,
                      &Stance::rightHand, &Stance::rightHeld, &Stance::leftHand,  &Stance::leftHeld,
                      &Stance::elbows,    &Stance::knees,     &Stance::rightFoot, &Stance::rightSole,
                      &Stance::leftFoot,  &Stance::leftSole};
  }
};

Figure Motion(const Skeleton& bones, const Clip& clip, const std::function<Stance(float)>& at);
