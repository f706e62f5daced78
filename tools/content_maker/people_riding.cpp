/*
 * Builds the clips of a rider, with bare hands or a weapon, resting, galloping, striking or
 * shooting. Each clip starts from Seated, lets Hold put the hands where the weapon wants them, and
 * then either adds small waves or blends between key stances with At. Motion receives a function
 * from seconds to a stance and makes the Figure from it. Hold assigns the hands outright, so it
 * has to come after Seated and before any offset is added.
 */
#include "people_riding.h"

#include <algorithm>
#include <glm/gtc/constants.hpp>

#include "horse.h"

namespace {

using Key = StanceKey<Stance>;

float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

// None keeps both hands as Seated left them. The bow moves only the left hand; daggers set how the
// left one is held and then fall through to share the right hand of the other weapons.
void Hold(Stance& s, Weapon weapon) {
  switch (weapon) {
    case Weapon::None:
      return;
    case Weapon::Bow:
      s.leftHand = {-0.06f, -0.36f, 0.24f};
      s.leftHeld = {0.30f, 0.90f, 0.30f};
      return;
    case Weapon::Daggers:
      s.leftHeld = {0.35f, 0.55f, 0.75f};
      [[fallthrough]];
    default:
      s.rightHand = {0.15f, -0.40f, 0.16f};
      s.rightHeld = {0.30f, 0.86f, 0.42f};
  }
}

// A blow: raised, where it meets, and spent. `lean`: of the chest to the right, degrees.
struct Moment {
  Vec3 hand, held;
  float turn, lean, bow;
};
// One row for each blow, in the order raised, meets, spent. StrikingFromSaddle uses its `blow` as
// the row, so it must be from 0 to saddleBlows - 1.
constexpr Moment saddleMoments[saddleBlows][3] = {
    // down beside the mount, on the right
    {{{0.20f, 0.32f, 0.02f}, {0.25f, 0.70f, -0.65f}, 26, -6, 0},
     {{0.34f, -0.10f, 0.36f}, {0.40f, -0.15f, 0.90f}, 20, 16, 16},
     {{0.30f, -0.44f, 0.05f}, {0.35f, -0.85f, -0.35f}, 30, 20, 18}},
    // across, from the left
    {{{-0.30f, 0.12f, 0.30f}, {-0.85f, 0.50f, -0.10f}, -34, -10, 2},
     {{0.12f, -0.08f, 0.49f}, {0.10f, -0.10f, 1.00f}, 6, 6, 14},
     {{0.45f, -0.20f, 0.14f}, {0.90f, -0.35f, 0.05f}, 36, 16, 12}},
    // high over the head and down ahead, on the right
    {{{0.06f, 0.44f, 0.08f}, {0.05f, 0.35f, -0.92f}, 14, 0, -6},
     {{0.16f, 0.02f, 0.50f}, {0.12f, 0.05f, 0.98f}, 4, 12, 22},
     {{0.20f, -0.36f, 0.36f}, {0.20f, -0.80f, 0.50f}, 6, 18, 28}}};

// The chest takes the whole turn and the hips and head a fifth of it, so the rider stays in the
// saddle while the torso swings. For turn 20, lean 16 and bow 16 the chest gets {20, 20, -16} and
// the hips {4, 4, -3.2}. Legs and feet stay as they were in `s`.
Stance Struck(Stance s, Weapon weapon, const Moment& m) {
  s.rightHand = m.hand;
  s.rightHeld = m.held;
  s.chest = {4 + m.bow, m.turn, -m.lean};
  s.hipTurn = {4, m.turn * 0.2f, -m.lean * 0.2f};
  s.head = {6, m.turn * 0.2f, -m.lean * 0.5f};
  if (weapon == Weapon::Daggers) {
    s.leftHand = {-0.02f, -0.16f, 0.32f};
    s.leftHeld = {0.35f, 0.30f, 0.85f};
  }
  return s;
}

Figure ShootingFromSaddle(const Skeleton& bones) {
  Stance ready = Seated(0);
  Hold(ready, Weapon::Bow);
  Stance drawn = ready;
  drawn.hipTurn = {4, 18, 0};
  drawn.chest = {4, 66, 0};
  drawn.head = {2, 6, 0};
  drawn.leftHand = {-0.47f, 0.03f, 0.16f};
  drawn.leftHeld = {-0.05f, 1, 0.10f};
  drawn.rightHand = {0.02f, 0.02f, 0.16f};
  drawn.elbows = {1, 0.1f, -0.4f};
  Stance nocked = drawn, loosed = drawn;
  // The right hand starts near the bow hand at x -0.42, is drawn back to 0.02 and flies on to 0.22
  // when the string is let go.
  nocked.rightHand = {-0.42f, 0, 0.24f};
  loosed.rightHand = {0.22f, 0.05f, 0.02f};
  // The two drawn keys hold the aim from 0.46 to 0.54 s; the string goes between there and 0.60.
  const std::array keys{Key{0, ready},      Key{0.20f, nocked}, Key{0.46f, drawn}, Key{0.54f, drawn},
                        Key{0.60f, loosed}, Key{0.74f, loosed}, Key{1.0f, ready}};
  return Motion(bones, {1}, [&](float time) { return At(keys, time); });
}

}  // namespace

// With the feet in the stirrups and the left hand at the reins.
Stance Seated(float up) {
  constexpr float standing = 0.95f, seat = 0.115f;  // of the hips
  Stance s;
  // Measured from the standing height, so with `up` 0 the hips drop by 0.835. The feet below don't
  // depend on `up`: the legs take up the rise while hips, chest and head lean further forward.
  s.hips = {0, seat - standing + up, -0.02f};
  s.hipTurn = {4 + 70 * up, 0, 0};
  s.chest = {3 + 130 * up, 0, 0};
  s.head = {2 + 40 * up, 0, 0};
  s.knees = {1.1f, 0.25f, 0.9f};
  s.rightFoot = {0.212f, -0.640f, 0.095f};
  s.leftFoot = s.rightFoot * Vec3(-1, 1, 1);
  s.rightSole = {-7, 16, 0};
  s.leftSole = {-7, -16, 0};
  s.leftHand = {0.13f, -0.36f, 0.27f};
  s.rightHand = {-0.08f, -0.37f, 0.25f};
  s.elbows = {0.7f, -0.5f, -0.8f};
  return s;
}

Figure Riding(const Skeleton& bones, Weapon weapon) {
  constexpr float seconds = 3.2f;
  return Motion(bones, {seconds, true}, [weapon](float time) {
    // Every wave makes one whole cycle in the clip, so its end meets its start. `late` trails the
    // breath by a tenth of that, 0.32 s.
    const float phase = time / seconds, breath = Wave(phase), late = Wave(phase - 0.1f);
    Stance s = Seated(0);
    Hold(s, weapon);
    s.hips.y += 0.002f * breath;
    s.chest += Vec3(-1.2f * breath, 1.5f * Wave(phase + 0.3f), 0.4f * late);
    s.head += Vec3(0.9f * late, 5 * Wave(phase + 0.15f), 0);
    s.rightHand.y += 0.008f * late;
    return s;
  });
}

// The seat comes up with each bound, and the hands give way to the mount's head.
Figure Galloping(const Skeleton& bones, Weapon weapon) {
  return Motion(bones, {gallopSeconds, true, gallop}, [weapon](float time) {
    const float phase = time / gallopSeconds, rises = Wave(phase + 0.12f);
    // The rise runs from 0.015 to 0.075 m, so the seat never sinks to the resting height, and the
    // chest leans from about 5 to 13 degrees.
    Stance s = Seated(0.045f + 0.030f * rises);
    Hold(s, weapon);
    s.hips.z += 0.03f * Wave(phase + 0.35f);
    s.leftHand += Vec3(0, 0.02f, 0.035f) * Wave(phase + 0.55f);
    s.rightHand += Vec3(0.01f, 0.03f, 0.02f) * Wave(phase + 0.45f);
    return s;
  });
}

Figure StrikingFromSaddle(const Skeleton& bones, Weapon weapon, int blow) {
  // The bow has a single clip, so `blow` plays no part in it.
  if (weapon == Weapon::Bow) return ShootingFromSaddle(bones);
  constexpr float seconds = 0.76f;
  Stance ready = Seated(0);
  Hold(ready, weapon);
  const auto& [raised, meets, spent] = saddleMoments[blow];
  // `spent` stands twice to let the blow rest from 0.42 to 0.50 s before the hand returns to the
  // ready stance.
  const std::array keys{Key{0, ready},
                        Key{0.20f, Struck(ready, weapon, raised)},
                        Key{0.32f, Struck(ready, weapon, meets)},
                        Key{0.42f, Struck(ready, weapon, spent)},
                        Key{0.50f, Struck(ready, weapon, spent)},
                        Key{seconds, ready}};
  return Motion(bones, {seconds}, [&](float time) { return At(keys, time); });
}
