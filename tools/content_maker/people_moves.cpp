#include "people_moves.h"

#include <algorithm>
#include <array>
#include <glm/gtc/constants.hpp>

namespace {

using Key = StanceKey<Stance>;

float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

// One foot in a step: on the ground it goes back as fast as the ground, then it swings ahead.
struct Step {
  Vec3 foot{0}, sole{0};
};
Step StepAt(float phase, float seconds, float speed, float duty) {
  const float reach = speed * seconds * duty / 2, run = SmoothStep((speed - 1.8f) / 2.2f);
  phase -= std::floor(phase);
  Step step;
  if (phase < duty) {
    const float t = phase / duty;
    step.foot.z = reach * (1 - 2 * t);
    step.sole.x = t < 0.25f ? -(18 - 14 * run) * (1 - t / 0.25f)
                            : (32 + 10 * run) * SmoothStep((t - 0.55f) / 0.75f) * 1.6f;
    return step;
  }
  const float t = (phase - duty) / (1 - duty);
  const float back = -speed * seconds * (1 - duty) * 0.55f;  // it leaves as it was carried
  step.foot.z = -reach + t * (back + t * (6 * reach - 3 * back + t * (-4 * reach + 2 * back)));
  step.foot.y = (0.09f + 0.27f * run) * std::pow(Wave(std::pow(t, 0.72f) / 2), 1.3f);
  const float lifted = (32 + 10 * run) * SmoothStep(0.45f / 0.75f) * 1.6f;
  const float strike = -(18 - 14 * run);
  step.sole.x = t < 0.3f ? lifted + (20 * run) * Wave(t / 0.6f)
                         : glm::mix(lifted, strike, SmoothStep((t - 0.3f) / 0.6f));
  return step;
}

// The left hand goes where the grip of a long weapon is. Shoulders are this far apart, m.
constexpr float shoulders = 0.36f, secondGrip = 0.17f;
void TakeWithBoth(Stance& s) {
  const Vec3 grip = s.rightHand - Normalized(s.rightHeld) * secondGrip;
  s.leftHand = grip + Vec3(shoulders, 0, 0);
  s.leftHeld = s.rightHeld;
  s.elbows = {0.9f, -0.7f, -0.4f};
}

Stance Standing(Weapon weapon) {
  Stance s;
  s.rightFoot = {0.025f, 0, -0.03f};
  s.leftFoot = {-0.025f, 0, 0.03f};
  s.rightSole = {0, 14, 0};
  s.leftSole = {0, -10, 0};
  s.hips = {0, -0.006f, 0};
  s.rightHand = {0.07f, -0.49f, 0.06f};
  s.leftHand = {-0.08f, -0.49f, 0.05f};
  if (weapon == Weapon::None) return s;
  // Ready: one foot behind, the knees a little bent.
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
  switch (weapon) {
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
      s.rightHeld = Vec3(0);
      break;
    case Weapon::Hammer:  // over the shoulder, the other hand on the hip
      s = Standing(Weapon::None);
      s.rightFoot = {0.05f, 0, -0.06f};
      s.leftFoot = {-0.05f, 0, 0.07f};
      s.rightHand = {0.06f, -0.10f, 0.24f};
      s.rightHeld = {0.10f, 0.72f, -0.62f};
      s.leftHand = {-0.10f, -0.40f, 0.10f};
      s.chest = {-2, 4, 0};
      break;
    case Weapon::Fan:
    case Weapon::Bell:
      s.rightHand = {0.04f, -0.26f, 0.30f};
      s.rightHeld = {0.10f, 0.95f, 0.25f};
      break;
    default:
      break;
  }
  return s;
}

// How a weapon is carried on the way. `ahead`: 1 when the right hand is ahead, -1 when it is behind.
void Carry(Stance& s, Weapon weapon, float ahead) {
  switch (weapon) {
    case Weapon::None:
      return;
    case Weapon::Bow:
      s.leftHand = glm::mix(s.leftHand, Vec3(-0.12f, -0.40f, 0.10f - 0.10f * ahead), 0.7f);
      s.leftHeld = {0.15f, 0.55f, 0.80f};
      return;
    case Weapon::TwoHanded:
      s.rightHand = {-0.10f, -0.28f, 0.33f + 0.03f * ahead};
      s.rightHeld = {0.50f, 0.78f, 0.22f + 0.06f * ahead};
      return TakeWithBoth(s);
    case Weapon::Daggers:
      s.leftHeld = {-0.10f, 0.35f, 0.90f};
      [[fallthrough]];
    default:
      s.rightHand = glm::mix(s.rightHand, Vec3(0.13f, -0.36f, 0.10f + 0.12f * ahead), 0.7f);
      s.rightHeld = {0.22f, 0.62f + 0.10f * ahead, 0.72f};
  }
}

}  // namespace

Figure Waiting(const Skeleton& bones, Weapon weapon) {
  constexpr float seconds = 3.2f;
  return Motion(bones, {seconds, true}, [weapon](float time) {
    const float phase = time / seconds, breath = Wave(phase), late = Wave(phase - 0.10f);
    Stance s = Standing(weapon);
    s.hips += Vec3(0.006f * Wave(phase / 1 + 0.2f), 0.004f * breath - 0.004f, 0);
    s.chest += Vec3(-1.3f * breath, 0.8f * Wave(phase + 0.3f), 0.5f * late);
    s.head += Vec3(0.9f * late, 2.5f * Wave(phase + 0.15f), 0);
    s.rightHand += Vec3(0.004f, 0.010f, 0.004f) * late;
    s.leftHand += Vec3(-0.004f, 0.010f, 0.004f) * late;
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
  const std::array keys{Key{0, shouldered},   Key{1.4f, looksUp}, Key{2.6f, looksUp}, Key{3.6f, shouldered},
                        Key{4.5f, raised},    Key{4.75f, meets},  Key{5.1f, raised},  Key{5.35f, meets},
                        Key{5.7f, raised},    Key{5.95f, meets},  Key{6.5f, raised},  Key{7.6f, shouldered},
                        Key{9.0f, shouldered}};
  return Motion(bones, {keys.back().time, true}, [&](float time) {
    Stance s = At(keys, time);
    const float breath = Wave(time / 3);
    s.hips.y += 0.004f * breath - 0.004f;
    s.chest.x -= 1.3f * breath;
    return s;
  });
}

Figure Going(const Skeleton& bones, Weapon weapon, float speed) {
  const float run = SmoothStep((speed - 1.8f) / 2.2f);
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
    Carry(s, weapon, ahead);
    return s;
  });
}

namespace {

// Three moments of a blow: raised, where it meets, and spent. Hands and what they hold as in a stance.
struct Moment {
  Vec3 hand, held;
  float turn, forth;  // of the chest, degrees to the right hand; of the hips, m
};
struct Blow {
  Moment raised, meets, spent;
  float leap = 0;  // m
};
constexpr Blow swordBlows[blows] = {
    // down, from the right shoulder to the left hip
    {{{0.14f, 0.24f, 0.02f}, {0.25f, 0.75f, -0.60f}, 42, -0.05f},
     {{-0.10f, -0.06f, 0.48f}, {-0.30f, 0.25f, 0.90f}, -12, 0.10f},
     {{-0.32f, -0.34f, 0.22f}, {-0.80f, -0.50f, 0.25f}, -38, 0.13f}},
    // back, from the left to the right
    {{{-0.32f, -0.06f, 0.26f}, {-0.90f, 0.30f, -0.10f}, -40, 0.02f},
     {{0.02f, -0.08f, 0.50f}, {-0.05f, 0.05f, 1.00f}, 2, 0.10f},
     {{0.40f, -0.08f, 0.20f}, {0.95f, 0.05f, 0.10f}, 36, 0.08f}},
    // straight down
    {{{0.02f, 0.40f, 0.12f}, {0.00f, 0.40f, -0.90f}, 16, -0.06f},
     {{-0.14f, 0.00f, 0.49f}, {-0.05f, 0.30f, 0.95f}, -6, 0.12f},
     {{-0.16f, -0.40f, 0.28f}, {-0.10f, -0.62f, 0.70f}, -16, 0.15f}},
    // a thrust
    {{{0.14f, -0.20f, -0.12f}, {-0.12f, 0.05f, 0.98f}, 48, -0.08f},
     {{-0.08f, -0.05f, 0.52f}, {-0.04f, 0.00f, 1.00f}, -30, 0.18f},
     {{-0.08f, -0.07f, 0.51f}, {-0.04f, -0.03f, 1.00f}, -32, 0.19f}},
    // up, from the right hip to the left shoulder
    {{{0.22f, -0.44f, 0.00f}, {0.55f, -0.60f, -0.30f}, 40, -0.04f},
     {{-0.06f, -0.16f, 0.49f}, {0.05f, -0.10f, 1.00f}, -4, 0.10f},
     {{-0.28f, 0.22f, 0.30f}, {-0.55f, 0.80f, 0.10f}, -34, 0.10f}},
    // wide, from the right to the left
    {{{0.40f, -0.02f, -0.04f}, {0.80f, 0.20f, -0.50f}, 56, -0.05f},
     {{-0.04f, -0.08f, 0.51f}, {0.10f, 0.02f, 1.00f}, -8, 0.12f},
     {{-0.38f, -0.10f, 0.20f}, {-0.95f, 0.05f, -0.10f}, -52, 0.10f}},
    // up, from the left hip to the right shoulder
    {{{-0.34f, -0.36f, 0.20f}, {-0.70f, -0.60f, 0.00f}, -44, 0.00f},
     {{-0.02f, -0.10f, 0.50f}, {-0.10f, 0.00f, 1.00f}, 0, 0.10f},
     {{0.30f, 0.30f, 0.14f}, {0.55f, 0.75f, -0.20f}, 38, 0.08f}},
    // down with a leap
    {{{0.04f, 0.42f, 0.02f}, {0.05f, 0.25f, -0.95f}, 22, -0.04f},
     {{-0.12f, 0.02f, 0.49f}, {-0.05f, 0.20f, 0.98f}, -8, 0.16f},
     {{-0.18f, -0.42f, 0.26f}, {-0.12f, -0.70f, 0.60f}, -20, 0.20f},
     0.42f},
};

constexpr float blowSeconds = 0.76f;
constexpr float raisedAt = 0.26f, meetsAt = 0.40f, spentAt = 0.52f, heldUntil = 0.64f;  // of its seconds

Stance Struck(Stance s, Weapon weapon, const Moment& m, float leap) {
  s.rightHand = m.hand;
  s.rightHeld = m.held;
  s.chest = {6 + 40 * std::max(m.forth, 0.f), m.turn, 0};
  s.hipTurn = {2, m.turn * 0.55f, 0};
  s.head = {4, m.turn * 0.12f, 0};
  s.hips += Vec3(0, leap - 0.25f * std::abs(m.forth), m.forth);
  s.rightFoot.y = s.leftFoot.y = leap;
  if (leap > 0) {
    s.rightFoot += Vec3(0, 0.16f, -0.06f);
    s.rightSole.x = 40;
    s.leftSole.x = 20;
  } else {
    s.rightSole.x = 150 * std::max(m.forth, 0.f);
  }
  // The other arm keeps the balance, or helps.
  s.leftHand = {-0.18f - 0.10f * SmoothStep(m.turn / 40), -0.30f, 0.20f - 0.0065f * m.turn};
  if (weapon == Weapon::TwoHanded) {
    if (s.rightHeld.y < 0) s.rightHeld.y *= 0.5f;  // it is too long to point to the ground
    TakeWithBoth(s);
  }
  if (weapon == Weapon::Daggers) {  // the second blade follows the first
    s.leftHand = {-0.02f, -0.18f, 0.30f + 0.004f * m.turn};
    s.leftHeld = {0.35f, 0.30f, 0.85f};
  }
  return s;
}

Figure Shooting(const Skeleton& bones) {
  const Stance ready = Standing(Weapon::Bow);
  Stance drawn = ready;
  drawn.hipTurn = {0, 52, 0};
  drawn.chest = {0, 74, 0};
  drawn.head = {0, 8, 0};
  drawn.leftHand = {-0.47f, 0.03f, 0.16f};
  drawn.leftHeld = {-0.05f, 1, 0.10f};
  drawn.rightHand = {0.02f, 0.02f, 0.16f};
  drawn.elbows = {1, 0.1f, -0.4f};
  Stance nocked = drawn;
  nocked.rightHand = {-0.42f, 0.00f, 0.24f};
  Stance loosed = drawn;
  loosed.rightHand = {0.22f, 0.05f, 0.02f};
  const std::array keys{Key{0, ready},      Key{0.20f, nocked}, Key{0.46f, drawn}, Key{0.54f, drawn},
                        Key{0.60f, loosed}, Key{0.74f, loosed}, Key{1.0f, ready}};
  return Motion(bones, {1}, [&](float time) { return At(keys, time); });
}

}  // namespace

Figure Striking(const Skeleton& bones, Weapon weapon, int blow) {
  if (weapon == Weapon::Bow) return Shooting(bones);
  const Blow& b = swordBlows[blow];
  const Stance ready = Standing(weapon);
  const auto key = [&](float part, const Moment& moment, float leap) {
    return Key{part * blowSeconds, Struck(ready, weapon, moment, leap)};
  };
  const std::array keys{Key{0, ready},
                        key(raisedAt, b.raised, b.leap),
                        key(meetsAt, b.meets, b.leap * 0.4f),
                        key(spentAt, b.spent, 0),
                        key(heldUntil, b.spent, 0),
                        Key{blowSeconds, ready}};
  return Motion(bones, {blowSeconds}, [&](float time) { return At(keys, time); });
}

Figure BeingHit(const Skeleton& bones, Weapon weapon, int side) {
  constexpr float seconds = 0.45f;
  constexpr Vec3 ways[hurts]{{0, 0, -1}, {0, 0, 1}, {1, 0, 0}, {-1, 0, 0}};  // where the blow drives them
  const Vec3 way = ways[side];
  const Stance ready = Standing(weapon);
  Stance hit = ready;
  hit.hips += way * 0.07f + Vec3(0, -0.05f, 0);
  hit.chest += Vec3(24 * way.z, 12 * way.x, -18 * way.x);
  hit.head += Vec3(-14 * way.z + 12, 0, 12 * way.x);
  hit.leftHand += Vec3(-0.06f, 0.16f, 0.14f);
  hit.rightHand += Vec3(0.08f, 0.08f, 0.06f);
  const std::array keys{Key{0, ready}, Key{0.09f, hit}, Key{0.15f, Mix(hit, ready, 0.1f)},
                        Key{seconds, ready}};
  return Motion(bones, {seconds}, [&](float time) { return At(keys, time); });
}

Figure Dying(const Skeleton& bones) {
  constexpr float seconds = 1.9f;
  const Stance ready = Standing(Weapon::None);
  Stance hit = ready;  // struck
  hit.hips += Vec3(0, -0.06f, -0.06f);
  hit.chest = {-16, 10, 0};
  hit.head = {-20, 0, 0};
  hit.rightHand = {0.28f, -0.26f, 0.10f};
  hit.leftHand = {-0.28f, -0.22f, 0.14f};
  Stance kneels = ready;  // the knees give way
  kneels.hips = {0, -0.42f, -0.06f};
  kneels.hipTurn = {8, 0, 0};
  kneels.chest = {26, 6, 4};
  kneels.head = {44, 0, 6};
  kneels.rightHand = {0.10f, -0.48f, 0.12f};
  kneels.leftHand = {-0.10f, -0.48f, 0.12f};
  kneels.rightFoot = {0.03f, 0.04f, -0.36f};
  kneels.leftFoot = {-0.03f, 0.04f, -0.30f};
  kneels.rightSole = kneels.leftSole = {62, 0, 0};
  Stance lies = kneels;  // on the face, the head to one side
  lies.hips = {0.02f, -0.81f, 0.10f};
  lies.hipTurn = {88, 4, 0};
  lies.chest = {86, 8, 0};
  lies.head = {80, 0, -58};
  lies.rightHand = {0.34f, 0.10f, 0.06f};
  lies.leftHand = {-0.26f, -0.36f, 0.04f};
  lies.elbows = {1, -0.2f, -0.1f};
  lies.rightFoot = {0.06f, 0.05f, -0.80f};
  lies.leftFoot = {-0.02f, 0.05f, -0.76f};
  lies.rightSole = {96, 20, 0};
  lies.leftSole = {96, -20, 0};
  Stance bounces = lies;
  bounces.hips.y += 0.02f;
  bounces.chest.x -= 5;
  const std::array keys{Key{0, ready},    Key{0.16f, hit},     Key{0.62f, kneels}, Key{0.78f, kneels},
                        Key{1.22f, lies}, Key{1.34f, bounces}, Key{1.50f, lies},   Key{seconds, lies}};
  return Motion(bones, {seconds}, [&](float time) { return At(keys, time); });
}
