/*
 * Builds stances from a weapon, a time or a speed, and passes them to Motion as functions of time
 * that make looping clips. Standing gives the stance that both waiting clips start from, while
 * Going works out its own from the phase of each foot and then lets Carry adjust the hands. Where
 * both hands hold one weapon, the left hand is derived from the right one, so TakeWithBoth has to
 * come after the last change to the right hand.
 */
#include "people_moves.h"

#include <algorithm>
#include <array>
#include <glm/gtc/constants.hpp>

namespace {

using Key = StanceKey<Stance>;
constexpr float shoulders = 0.36f, secondGrip = 0.17f;  // from the left to the right one, and along a grip, m

// One whole wave per unit of phase: an added constant shifts it by that part of the cycle, and a
// clip that spans whole cycles ends as it began.
float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

struct Step {
  Vec3 foot{0}, sole{0};
};
Step StepAt(float phase, float seconds, float speed, float duty) {
  // `run` blends a walk, at 1.8 m/s and below, into a full run at 4 m/s. The heel then strikes at
  // -4 degrees instead of -18 and pushes off at 67 instead of 51.
  const float run = SmoothStep((speed - 1.8f) / 2.2f), strike = -(18 - 14 * run),
              push = 51 + 16 * run;  // degrees
  const Footing footing = FootingAt(phase, speed * seconds, duty, 0.55f);
  Step step{{0, 0, footing.ahead}};
  if (const float t = footing.swing; t > 0) {
    // The angle at which the foot leaves the ground: at the end of the carrying part (1 - 0.55) /
    // 0.75 is 0.6 too, so the sole doesn't jump.
    const float lifted = push * SmoothStep(0.6f);
    // The exponent on `t` brings the highest point forward, to about 0.38 of the swing.
    step.foot.y = (0.09f + 0.27f * run) * std::pow(Wave(std::pow(t, 0.72f) / 2), 1.3f);
    // Both branches give `lifted` at 0.3. The sole reaches `strike` at 0.9, the angle with which
    // the foot then starts to carry.
    step.sole.x = t < 0.3f ? lifted + 20 * run * Wave(t / 0.6f)
                           : glm::mix(lifted, strike, SmoothStep((t - 0.3f) / 0.6f));
  } else {  // it rolls from the heel to the ball
    // Goes from 0 to 1 while the foot is down. The floor is needed because the left foot is asked
    // for phases up to 1.5.
    const float carried = (phase - std::floor(phase)) / duty;
    step.sole.x =
        carried < 0.25f ? strike * (1 - carried / 0.25f) : push * SmoothStep((carried - 0.55f) / 0.75f);
  }
  return step;
}

Stance AtEase() {
  Stance s;
  s.rightFoot = {0.025f, 0, -0.03f};
  s.leftFoot = {-0.025f, 0, 0.03f};
  s.rightSole = {0, 14, 0};
  s.leftSole = {0, -10, 0};
  s.hips = {0, -0.006f, 0};
  s.rightHand = {0.07f, -0.49f, 0.06f};
  s.leftHand = {-0.08f, -0.49f, 0.05f};
  return s;
}

Stance HammerShouldered() {  // the other hand is near the hip
  Stance s = AtEase();
  s.rightFoot = {0.05f, 0, -0.06f};
  s.leftFoot = {-0.05f, 0, 0.07f};
  s.rightHand = {0.06f, -0.10f, 0.24f};
  s.rightHeld = {0.10f, 0.72f, -0.62f};
  s.leftHand = {-0.10f, -0.40f, 0.10f};
  s.chest = {-2, 4, 0};
  return s;
}

// One foot behind, the knees a little bent, and the weapon ahead.
Stance OnGuard() {
  Stance s;
  s.rightFoot = {0.06f, 0, -0.15f};
  s.leftFoot = {-0.045f, 0, 0.12f};
  s.rightSole = {0, 32, 0};
  s.leftSole = {0, -4, 0};
  s.hips = {0.01f, -0.045f, -0.01f};
  s.hipTurn = {2, 14, 0};
  s.chest = {5, 18, 0};
  s.head = {2, 2, 0};
  s.rightHand = {0.10f, -0.36f, 0.22f};
  s.rightHeld = {-0.22f, 0.30f, 0.92f};
  s.leftHand = {-0.10f, -0.38f, 0.20f};
  return s;
}

// How a weapon is carried on the way. `ahead`: 1 when the right hand is ahead, -1 when it is behind.
void Carry(Stance& s, Weapon weapon, float ahead) {
  switch (weapon) {
    case Weapon::None:
      return;
    case Weapon::Bow:
      // A blend of 0.7 leaves some of the arm's own swing in the hand that holds the bow.
      s.leftHand = glm::mix(s.leftHand, Vec3(-0.12f, -0.40f, 0.10f - 0.10f * ahead), 0.7f);
      s.leftHeld = {0.15f, 0.55f, 0.80f};
      return;
    case Weapon::TwoHanded:
      s.rightHand = {-0.10f, -0.28f, 0.33f + 0.03f * ahead};
      s.rightHeld = {0.50f, 0.78f, 0.22f + 0.06f * ahead};
      return TakeWithBoth(s);
    case Weapon::Daggers:
      s.leftHeld = {-0.10f, 0.35f, 0.90f};
      // The left blade is set; the right one is carried like any other weapon in one hand.
      [[fallthrough]];
    default:
      s.rightHand = glm::mix(s.rightHand, Vec3(0.13f, -0.36f, 0.10f + 0.12f * ahead), 0.7f);
      s.rightHeld = {0.22f, 0.62f + 0.10f * ahead, 0.72f};
  }
}

}  // namespace

void TakeWithBoth(Stance& s) {
  // Each hand is measured from its own shoulder, so a place seen from the right one needs 0.36 m
  // more in x for the left. For the two-handed stance below, the left hand comes to about (0.25,
  // -0.39, 0.24). `rightHeld` must be set, since the grip lies along it.
  const Vec3 grip = s.rightHand - Normalized(s.rightHeld) * secondGrip;
  s.leftHand = grip + Vec3(shoulders, 0, 0);
  s.leftHeld = s.rightHeld;
  s.elbows = {0.9f, -0.7f, -0.4f};
}

Stance Standing(Weapon weapon) {
  Stance s = OnGuard();
  switch (weapon) {
    case Weapon::None:
      return AtEase();
    case Weapon::Hammer:
      return HammerShouldered();
    case Weapon::Sword:
      break;
    case Weapon::TwoHanded:
      s.rightHand = {-0.13f, -0.27f, 0.36f};
      s.rightHeld = {-0.10f, 0.70f, 0.68f};
      TakeWithBoth(s);
      break;
    case Weapon::Daggers:
      s.rightHeld = {-0.30f, 0.45f, 0.80f};
      s.leftHand = {-0.06f, -0.24f, 0.34f};
      s.leftHeld = {0.40f, 0.45f, 0.75f};
      break;
    case Weapon::Bow:
      s.leftHand = {-0.12f, -0.40f, 0.18f};
      s.leftHeld = {0.10f, 0.95f, 0.30f};
      s.rightHand = {0.08f, -0.46f, 0.10f};
      // Clears the direction that OnGuard gave, so that this hand follows its forearm.
      s.rightHeld = Vec3(0);
      break;
    case Weapon::Fan:
    case Weapon::Bell:
      s.rightHand = {0.04f, -0.26f, 0.30f};
      s.rightHeld = {0.10f, 0.95f, 0.25f};
      break;
  }
  return s;
}

Figure Waiting(const Skeleton& bones, Weapon weapon) {
  constexpr float seconds = 3.2f;
  return Motion(bones, {seconds, true}, [weapon](float time) {
    const float phase = time / seconds, breath = Wave(phase), late = Wave(phase - 0.10f);
    Stance s = Standing(weapon);
    // The offset keeps the hips between 8 mm below the stance and the stance itself, never above
    // it.
    s.hips += Vec3(0.006f * Wave(phase + 0.2f), 0.004f * breath - 0.004f, 0);
    s.chest += Vec3(-1.3f * breath, 0.8f * Wave(phase + 0.3f), 0.5f * late);
    s.head += Vec3(0.9f * late, 2.5f * Wave(phase + 0.15f), 0);
    s.rightHand += Vec3(0.004f, 0.010f, 0.004f) * late;
    s.leftHand += Vec3(-0.004f, 0.010f, 0.004f) * late;
    // The hands were just moved apart from each other; this puts the left one back on the grip.
    if (weapon == Weapon::TwoHanded) TakeWithBoth(s);
    return s;
  });
}

Figure WaitingWithHammer(const Skeleton& bones) {
  const Stance shouldered = Standing(Weapon::Hammer);
  Stance raised = shouldered;  // over the palm of the left hand
  raised.rightHand = {-0.04f, -0.30f, 0.30f};
  raised.rightHeld = {-0.62f, 0.50f, 0.60f};
  raised.leftHand = {0.06f, -0.37f, 0.33f};
  raised.leftHeld = {0.95f, 0.05f, 0.30f};
  raised.chest = {6, -4, 0};
  raised.head = {16, -8, 0};
  Stance meets = raised;
  meets.rightHand.y -= 0.02f;
  meets.rightHeld = {-0.72f, 0.02f, 0.68f};
  meets.leftHand.y -= 0.03f;
  Stance looksUp = shouldered;
  looksUp.head = {0, 18, 0};
  // The first and last stance are the same, so the loop closes. The repeated `looksUp` is a pause,
  // and the hammer meets the palm three times.
  const std::array keys{Key{0, shouldered},   Key{1.4f, looksUp}, Key{2.6f, looksUp}, Key{3.6f, shouldered},
                        Key{4.5f, raised},    Key{4.75f, meets},  Key{5.1f, raised},  Key{5.35f, meets},
                        Key{5.7f, raised},    Key{5.95f, meets},  Key{6.5f, raised},  Key{7.6f, shouldered},
                        Key{9.0f, shouldered}};
  return Motion(bones, {keys.back().time, true}, [&](float time) {
    Stance s = At(keys, time);
    // Three breaths fit into the 9 s of the keys. A last key that isn't a multiple of 3 s would
    // make the loop jump.
    const float breath = Wave(time / 3);
    s.hips.y += 0.004f * breath - 0.004f;
    s.chest.x -= 1.3f * breath;
    return s;
  });
}

Figure Going(const Skeleton& bones, Weapon weapon, float speed) {
  const float run = SmoothStep((speed - 1.8f) / 2.2f);
  // At a walk each foot is down for 0.60 of the cycle, so both are down for a while; at 0.34 there
  // are moments when neither is.
  const float seconds = glm::mix(1.02f, 0.64f, run), duty = glm::mix(0.60f, 0.34f, run);
  return Motion(bones, {seconds, true, speed}, [=](float time) {
    const float phase = time / seconds;
    Stance s;
    const Step right = StepAt(phase, seconds, speed, duty), left = StepAt(phase + 0.5f, seconds, speed, duty);
    const float inwards = glm::mix(0.035f, 0.06f, run);
    s.rightFoot = right.foot - Vec3(inwards, 0, 0);
    s.leftFoot = left.foot + Vec3(inwards, 0, 0);
    s.rightSole = right.sole + Vec3(0, 5, 0);
    s.leftSole = left.sole - Vec3(0, 5, 0);
    // The hips sink when a foot takes the weight, and turn with the leg that is ahead.
    const float ahead =
        std::cos((phase - duty / 2 + 0.25f) * glm::two_pi<float>());  // 1: the right foot is behind
    // Twice the frequency, as there are two steps in a cycle. Walking hips move between 0.044 and
    // 0.016 m below rest.
    const float bounce = std::cos((phase - duty * 0.45f) * 2 * glm::two_pi<float>());
    s.hips = {0, -glm::mix(0.030f, 0.055f, run) - glm::mix(0.014f, 0.038f, run) * bounce, 0.02f * run};
    const float side = std::cos((phase - duty / 2) * glm::two_pi<float>());  // 1: the right foot carries
    s.hips.x = 0.016f * side;
    s.hipTurn = {glm::mix(1.f, 8.f, run), -9 * ahead, -glm::mix(3.f, 4.f, run) * side};
    s.chest = {glm::mix(3.f, 15.f, run), glm::mix(7.f, 13.f, run) * ahead, 2 * side};
    s.head = {glm::mix(1.f, 5.f, run), 2 * ahead, 0};
    const auto arm = [&](float forth) {
      const float up = std::max(forth, 0.f);
      const Vec3 walking{0.08f - 0.05f * up, -0.49f + 0.05f * up, 0.05f + 0.17f * forth};
      const Vec3 running{0.07f - 0.09f * up, -0.32f + 0.16f * up, 0.09f + 0.25f * forth};
      return glm::mix(walking, running, run);
    };
    s.rightHand = arm(ahead);
    s.leftHand = arm(-ahead) * Vec3(-1, 1, 1);
    // Comes last, because it blends with the swing of the hands or replaces it.
    Carry(s, weapon, ahead);
    return s;
  });
}
