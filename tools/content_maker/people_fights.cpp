#include <array>
#include <span>
#include <vector>

#include "people_moves.h"

namespace {

using Key = StanceKey<Stance>;

// Three moments of a blow: raised, where it meets, and spent. Hands and what they hold as in a stance.
struct Moment {
  Vec3 hand, held;
  float turn, forth;  // of the chest, degrees to the right hand; of the hips, m
};
struct Blow {
  Moment raised, meets, spent;
  float leap = 0;   // m
  float ahead = 0;  // m that it carries who strikes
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
     {{0.22f, -0.05f, 0.48f}, {0.50f, 0.00f, 0.87f}, -30, 0.18f},
     {{0.22f, -0.07f, 0.47f}, {0.52f, -0.03f, 0.85f}, -32, 0.19f},
     0,
     0.20f},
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

// `part`: of the blow's time.
float Carried(int blow, float part) {
  return swordBlows[blow].ahead * SmoothStep((part - raisedAt) / (meetsAt - raisedAt));
}

// The right foot goes along with the blow. The left one stays where it was, and follows at the end.
void StepAhead(Stance& s, int blow, float part) {
  constexpr float lift = 0.09f, arrives = 0.95f;
  const float way = swordBlows[blow].ahead, carried = Carried(blow, part);
  if (way == 0) return;
  const float follows = way * SmoothStep((part - heldUntil) / (arrives - heldUntil));
  const auto height = [&](float gone) { return lift * std::sin(3.1416f * gone / way); };
  s.rightFoot.y += height(carried);
  s.leftFoot += Vec3(0, height(follows), follows - carried);
  s.hips += Vec3(0, -0.05f, -0.3f) * (carried - follows);
}

// One blow after the other, each in its share of the time.
Figure Blows(const Skeleton& bones, Weapon weapon, std::span<const int> which, float seconds) {
  const Stance ready = Standing(weapon);
  std::vector<Key> keys{{0, ready}};
  const float each = seconds / static_cast<float>(which.size());
  float begin = 0;
  for (int blow : which) {
    const Blow& b = swordBlows[blow];
    const auto add = [&](float part, const Moment& moment, float leap) {
      keys.push_back({begin + part * each, Struck(ready, weapon, moment, leap)});
    };
    add(raisedAt, b.raised, b.leap);
    add(meetsAt, b.meets, b.leap * 0.4f);
    add(spentAt, b.spent, 0);
    add(heldUntil, b.spent, 0);
    begin += each;
  }
  keys.push_back({seconds, ready});
  return Motion(bones, {seconds}, [&](float time) {
    Stance stance = At(keys, time);
    const size_t number = std::min(static_cast<size_t>(time / each), which.size() - 1);
    StepAhead(stance, which[number], time / each - static_cast<float>(number));
    return stance;
  });
}

}  // namespace

float CarriedBy(int blow, float time) { return Carried(blow, time / blowSeconds); }

Figure Striking(const Skeleton& bones, Weapon weapon, int blow) {
  if (weapon == Weapon::Bow) return Shooting(bones);
  return Blows(bones, weapon, {&blow, 1}, blowSeconds);
}

Figure StrikingThrice(const Skeleton& bones, Weapon weapon, float seconds) {
  return Blows(bones, weapon, std::array{0, 1, 2}, seconds);
}

Figure Shooting(const Skeleton& bones, bool up) {
  const Stance ready = Standing(Weapon::Bow);
  Stance drawn = ready;
  drawn.hipTurn = {0, 52, 0};
  drawn.chest = {0, 74, 0};
  drawn.head = {0, 8, 0};
  drawn.leftHand = {-0.47f, 0.03f, 0.16f};
  drawn.leftHeld = {-0.05f, 1, 0.10f};
  drawn.rightHand = {0.02f, 0.02f, 0.16f};
  drawn.elbows = {1, 0.1f, -0.4f};
  if (up) {
    drawn.chest.z = -20;
    drawn.head.x = -22;
    drawn.leftHand += Vec3(0.06f, 0.24f, 0);
    drawn.rightHand += Vec3(0.02f, -0.10f, 0);
  }
  Stance nocked = drawn;
  nocked.rightHand = {-0.42f, 0.00f, 0.24f};
  Stance loosed = drawn;
  loosed.rightHand = {0.22f, 0.05f, 0.02f};
  const std::array keys{Key{0, ready},      Key{0.20f, nocked}, Key{0.46f, drawn}, Key{0.54f, drawn},
                        Key{0.60f, loosed}, Key{0.74f, loosed}, Key{1.0f, ready}};
  return Motion(bones, {1}, [&](float time) { return At(keys, time); });
}

Figure BeingHit(const Skeleton& bones, Weapon weapon, int hurt) {
  constexpr float seconds = 0.45f;
  constexpr Vec3 ways[hurts]{
      {0.5f, 0, -1}, {-0.5f, 0, -1}, {0.5f, 0, 1}, {-0.5f, 0, 1}};  // where the blow drives them
  const Vec3 way = ways[hurt];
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

Stance Lying() {
  Stance s = Standing(Weapon::None);
  s.hips = {0.02f, -0.81f, 0.10f};
  s.hipTurn = {88, 4, 0};
  s.chest = {86, 8, 0};
  s.head = {80, 0, -58};
  s.rightHand = {0.34f, 0.10f, 0.06f};
  s.leftHand = {-0.26f, -0.36f, 0.04f};
  s.elbows = {1, -0.2f, -0.1f};
  s.rightFoot = {0.06f, 0.05f, -0.80f};
  s.leftFoot = {-0.02f, 0.05f, -0.76f};
  s.rightSole = {96, 20, 0};
  s.leftSole = {96, -20, 0};
  return s;
}

Figure Dying(const Skeleton& bones) {
  constexpr float seconds = 1.9f;
  const Stance ready = Standing(Weapon::None);
  Stance hit = ready;  // struck: nobody stands up to die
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
  const Stance lies = Lying();
  Stance bounces = lies;
  bounces.hips.y += 0.02f;
  bounces.chest.x -= 5;
  const std::array keys{Key{0, hit},      Key{0.14f, hit},     Key{0.62f, kneels}, Key{0.78f, kneels},
                        Key{1.22f, lies}, Key{1.34f, bounces}, Key{1.50f, lies},   Key{seconds, lies}};
  return Motion(bones, {seconds}, [&](float time) { return At(keys, time); });
}
