/*
 * Makes the motions of people who greet, cheer, dance, idle or fall from a mount. Most of them
 * pose a few stances, starting from AtEase, and give them as timed keys to Through, which blends
 * them and adds the breath. The two dances work out their stance from waves of time instead, and
 * Strolling reworks a finished walk. Showing picks the motion of an emotion from a table. Hips and
 * feet are placed separately throughout, so whoever moves the body elsewhere has to move the feet
 * too.
 */
#include "people_manners.h"

#include <array>
#include <glm/gtc/constants.hpp>
#include <vector>

#include "horse.h"
#include "people_riding.h"

namespace {

using Key = StanceKey<Stance>;

// One whole swing for each 1 of `phase`: 0.25 gives 1, and 0.75 gives -1.
float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

Stance AtEase() { return Standing(Weapon::None); }

// From one stance to the next, breathing.
Figure Through(const Skeleton& bones, const std::vector<Key>& keys) {
  // The last key sets the length, so there must be at least one, and the times have to rise.
  return Motion(bones, {keys.back().time}, [&](float time) {
    Stance s = At(keys, time);
    // One breath takes three seconds. It is added after the blend, so a held stance still moves.
    s.chest.x -= 1.3f * Wave(time / 3);
    return s;
  });
}

// The palm at the shoulder's side, over the head.
Stance Waving(float aside) {
  Stance s = AtEase();
  s.rightHand = {0.20f + aside, 0.34f, 0.16f};
  s.rightHeld = {1.2f * aside, 1, 0.05f};
  s.elbows = {1, -0.55f, -0.1f};
  s.hips.x = -0.02f;
  s.chest = {-3, 5, 3};
  s.head = {-3, -4, -6};
  return s;
}

Figure Waves(const Skeleton& bones) {
  std::vector<Key> keys{{0, AtEase()}};
  // Six keys, 0.24 s apart from 0.45 to 1.65, swing the hand out and in by turns.
  for (int i = 0; i < 6; ++i) keys.push_back({0.45f + 0.24f * i, Waving(i % 2 ? -0.09f : 0.11f)});
  keys.push_back({2.4f, AtEase()});
  return Through(bones, keys);
}

Figure Bows(const Skeleton& bones) {  // a hand on the heart, the other one spread
  Stance bowed = AtEase();
  bowed.hips = {0, -0.015f, -0.12f};
  bowed.hipTurn = {30, 0, 0};
  bowed.chest = {50, 0, 0};
  bowed.head = {58, 0, 0};
  bowed.rightHand = {-0.25f, -0.08f, 0.17f};
  bowed.rightHeld = {-1, 0.25f, 0.10f};
  bowed.leftHand = {-0.40f, -0.27f, -0.04f};
  bowed.rightFoot = {0.02f, 0, -0.10f};
  bowed.rightSole = {6, 14, 0};
  // A fifth of the bow, but with the hand already in its final place. It reaches the heart at 0.4
  // s, before the body goes down, instead of arriving with it.
  Stance begins = Mix(AtEase(), bowed, 0.2f);
  begins.rightHand = bowed.rightHand;
  begins.rightHeld = bowed.rightHeld;
  // The same stance at two times holds it, here for half a second.
  return Through(bones, {{0, AtEase()}, {0.4f, begins}, {0.95f, bowed}, {1.45f, bowed}, {2.3f, AtEase()}});
}

Figure Claps(const Skeleton& bones) {
  const auto hands = [](float apart, float bounce) {
    Stance s = AtEase();
    s.rightHand = {-0.15f + apart, -0.14f + bounce, 0.32f};
    // Turning the sign of x mirrors a place or a direction to the other side.
    s.leftHand = s.rightHand * Vec3(-1, 1, 1);
    s.rightHeld = {-0.25f, 0.75f, 0.6f};
    s.leftHeld = {0.25f, 0.75f, 0.6f};
    s.elbows = {0.8f, -0.8f, -0.2f};
    s.chest = {2, 0, 0};
    s.head = {2, 0, 4};
    return s;
  };
  std::vector<Key> keys{{0, AtEase()}};
  // Seven claps: odd keys bring the hands together, even ones part them, 0.13 s from one to the
  // next. The last clap falls at 2.09 s.
  for (int i = 0; i < 14; ++i) keys.push_back({0.4f + 0.13f * i, i % 2 ? hands(0, 0.02f) : hands(0.13f, 0)});
  keys.push_back({2.7f, AtEase()});
  return Through(bones, keys);
}

Figure Cheers(const Skeleton& bones) {  // two leaps with both fists up
  Stance crouched = AtEase();
  crouched.hips = {0, -0.13f, -0.03f};
  crouched.chest = {16, 0, 0};
  crouched.head = {4, 0, 0};
  crouched.rightHand = {0.06f, -0.22f, 0.18f};
  crouched.leftHand = {-0.06f, -0.22f, 0.18f};
  Stance up = AtEase();
  up.hips = {0, 0.26f, 0};
  up.chest = {-8, 0, 0};
  up.head = {-16, 0, 0};
  up.rightHand = {0.16f, 0.46f, 0.06f};
  up.leftHand = {-0.16f, 0.46f, 0.06f};
  up.elbows = {1, 0, 0.2f};
  // The feet don't follow the hips. Without this they would stay on the ground while the body
  // rises by 0.26, and the leap would be a stretch.
  up.rightFoot += Vec3(0, 0.30f, -0.14f);
  up.leftFoot += Vec3(0, 0.24f, -0.03f);
  up.rightSole.x = 52;
  up.leftSole.x = 34;
  // The crouch serves both as the run-up to a leap and as the landing after it.
  return Through(bones, {{0, AtEase()},
                         {0.26f, crouched},
                         {0.52f, up},
                         {0.80f, crouched},
                         {1.06f, up},
                         {1.34f, crouched},
                         {1.9f, AtEase()}});
}

// Two steps to each side, then once round on the spot, with the hands on the hips.
Figure Dances(const Skeleton& bones) {
  constexpr float seconds = 4.8f, beat = 0.4f;
  return Motion(bones, {seconds}, [](float time) {
    // 0 at both ends, so the dance grows out of the plain stance and returns to it.
    const float in = SmoothStep(time / 0.35f) * SmoothStep((seconds - time) / 0.45f);
    // A full wave takes two beats, so its absolute value gives a hop on each beat of 0.4 s. `side`
    // takes four beats and sways three times in the 4.8 s.
    const float hop = std::abs(Wave(time / beat / 2)), side = Wave(time / beat / 4),
                kick = Wave(time / beat / 2);
    Stance s = AtEase();
    s.hips = {0.07f * side, -0.05f + 0.06f * hop, 0};
    s.hipTurn = {0, 16 * side, 0};
    s.chest = {-3, -8 * side, 5 * side};
    s.head = {-4, 10 * side, -7 * side};
    s.rightHand = {0.12f, -0.36f, 0.06f};
    s.rightHeld = {-0.8f, -0.3f, 0.5f};
    s.leftHand = s.rightHand * Vec3(-1, 1, 1);
    s.leftHeld = s.rightHeld * Vec3(-1, 1, 1);
    s.elbows = {1, 0.1f, -0.25f};
    const auto foot = [&](float lifted) { return Vec3(0, 0.16f * lifted, 0.24f * lifted); };
    // The positive half of `kick` lifts the right foot and the negative half the left one, so they
    // are never up together.
    s.rightFoot += foot(std::max(0.f, kick));
    s.leftFoot += foot(std::max(0.f, -kick));
    s.rightSole.x = 20 * std::max(0.f, kick);
    s.leftSole.x = 20 * std::max(0.f, -kick);
    return Mix(AtEase(), s, in);
  });
}

// ---- With another one, who stands ahead: right hands meet in the middle

Figure ShakesHands(const Skeleton& bones) {
  Stance stands = AtEase();
  stands.rightHeld = {0.6f, 1, 0};  // weapons point up, past each other
  const auto shaking = [&](float up) {
    Stance s = stands;
    s.rightHand = {-0.17f, -0.22f + up, 0.44f};
    s.chest = {5, -6, 0};
    s.head = {4, 4, 0};
    return s;
  };
  // Starting and ending with `stands` instead of AtEase keeps the weapon's direction the same from
  // the first key to the last.
  std::vector<Key> keys{{0, stands}, {0.5f, shaking(0)}};
  // Three shakes up and down, from 0.7 to 1.55 s, around the height at which the hands met.
  for (int i = 0; i < 6; ++i) keys.push_back({0.7f + 0.17f * i, shaking(i % 2 ? -0.05f : 0.04f)});
  keys.push_back({2.4f, stands});
  return Through(bones, keys);
}

Figure ClapsHands(const Skeleton& bones) {
  Stance back = AtEase();
  back.rightHand = {0.14f, 0.20f, 0.02f};
  back.rightHeld = {0, 1, 0.1f};
  back.elbows = {1, -0.5f, -0.2f};
  back.chest = {-5, 14, 0};
  // Each stance is a copy of the one before with a few changes, so the elbows and the grip stay
  // the same through the stroke. A change to `back` carries over to the later ones.
  Stance meets = back;
  meets.rightHand = {-0.15f, 0.20f, 0.42f};
  meets.chest = {7, -10, 0};
  meets.hips = {0, 0.01f, 0.03f};
  Stance passed = meets;
  // The hand goes on downwards after the meeting, which is held for 0.17 s, and so doesn't stop
  // dead.
  passed.rightHand = {-0.20f, -0.18f, 0.34f};
  return Through(
      bones,
      {{0, AtEase()}, {0.45f, back}, {0.75f, meets}, {0.92f, meets}, {1.25f, passed}, {1.9f, AtEase()}});
}

Figure Hugs(const Skeleton& bones) {
  Stance open = AtEase();
  open.rightHand = {0.30f, -0.06f, 0.34f};
  open.leftHand = {-0.30f, -0.14f, 0.34f};
  open.elbows = {1, -0.4f, 0};
  Stance holds = AtEase();  // a step nearer
  // Hips and both feet go forwards together, the right foot furthest, which makes a step out of
  // what would else be a lean.
  holds.hips = {0, -0.01f, 0.26f};
  holds.rightFoot = {0, 0, 0.30f};
  holds.leftFoot = {0, 0, 0.14f};
  holds.rightHand = {-0.10f, -0.02f, 0.42f};
  holds.leftHand = {0.06f, -0.20f, 0.42f};
  holds.rightHeld = {-0.9f, 0.1f, 0.3f};
  holds.leftHeld = {0.9f, 0.1f, 0.3f};
  holds.elbows = {1, -0.3f, 0.1f};
  holds.chest = {9, 0, -5};
  holds.head = {6, 0, -16};
  // `open` comes again on the way back, so the arms let go before the body steps away.
  return Through(bones,
                 {{0, AtEase()}, {0.5f, open}, {1.0f, holds}, {2.3f, holds}, {2.8f, open}, {3.4f, AtEase()}});
}

// Hand in hand: two steps to one side, and two back.
Figure DancesTogether(const Skeleton& bones) {
  constexpr float seconds = 5.6f, beat = 0.4f;
  return Motion(bones, {seconds}, [](float time) {
    const float in = SmoothStep(time / 0.5f) * SmoothStep((seconds - time) / 0.5f);
    // One sway takes seven beats, 2.8 s, so two whole ones fit into the 5.6 s. Hop and kick keep
    // the beat of 0.4 s.
    const float hop = std::abs(Wave(time / beat / 2)), sway = Wave(time / beat / 7),
                kick = Wave(time / beat / 2);
    Stance s = AtEase();
    s.hips = {0.03f * sway, -0.04f + 0.06f * hop, 0};
    s.hipTurn = {0, 10 * sway, 0};
    s.chest = {-2, -6 * sway, 5 * sway};
    s.head = {-3, 6 * sway, -5 * sway};
    s.rightHand = {0.04f, -0.12f + 0.06f * hop, 0.44f};
    s.leftHand = s.rightHand * Vec3(-1, 1, 1);
    s.elbows = {1, -0.5f, -0.1f};
    // The lifted foot swings backwards here, as the partner stands in front. Both feet also share
    // the sway, and so follow the body to the side.
    s.rightFoot += Vec3(0.06f * sway, 0.12f * std::max(0.f, kick), -0.12f * std::max(0.f, kick));
    s.leftFoot += Vec3(0.06f * sway, 0.12f * std::max(0.f, -kick), -0.12f * std::max(0.f, -kick));
    s.rightSole.x = 30 * std::max(0.f, kick);
    s.leftSole.x = 30 * std::max(0.f, -kick);
    return Mix(AtEase(), s, in);
  });
}

}  // namespace

Figure LookingRound(const Skeleton& bones) {
  const auto looking = [](float way) {
    Stance s = AtEase();
    s.rightHand = {-0.09f, 0.25f, 0.23f};
    s.rightHeld = {-1, 0.05f, 0.25f};
    s.elbows = {1, 0.05f, 0.1f};
    s.hips.x = 0.02f;
    // The turn is spread over the body, with the most in the head: a `way` of 30 gives 4.5 to the
    // hips, 12 to the chest and 22.5 to the head.
    s.hipTurn.y = 0.15f * way;
    s.chest = {3, 0.4f * way, 0};
    s.head = {0, 0.75f * way, 0};
    return s;
  };
  // The pairs 26 to 30 and -34 to -30 let the gaze drift on slowly instead of freezing.
  return Through(bones, {{0, AtEase()},
                         {0.8f, looking(26)},
                         {1.8f, looking(30)},
                         {3.1f, looking(-34)},
                         {4.2f, looking(-30)},
                         {5.2f, AtEase()}});
}

Figure Stretching(const Skeleton& bones) {
  Stance akimbo = AtEase();
  akimbo.rightHand = {0.12f, -0.36f, 0.02f};
  akimbo.rightHeld = {-0.7f, -0.3f, 0.65f};
  akimbo.leftHand = akimbo.rightHand * Vec3(-1, 1, 1);
  akimbo.leftHeld = akimbo.rightHeld * Vec3(-1, 1, 1);
  akimbo.elbows = {1, 0, -0.35f};
  Stance back = akimbo;
  back.hips = {0, -0.02f, 0.05f};
  back.hipTurn = {-4, 0, 0};
  back.chest = {-18, 0, 0};
  back.head = {-24, 0, 0};
  const auto bent = [&](float way) {
    Stance s = akimbo;
    // The hips go against the lean, which keeps the weight over the feet.
    s.hips.x = -0.03f * way;
    s.chest = {0, 0, 12 * way};
    s.head = {0, 0, 14 * way};
    return s;
  };
  return Through(bones, {{0, AtEase()},
                         {0.7f, akimbo},
                         {1.5f, back},
                         {2.1f, back},
                         {2.9f, bent(1)},
                         {3.8f, bent(-1)},
                         {4.5f, akimbo},
                         {5.3f, AtEase()}});
}

Figure Strolling(const Skeleton& bones) {
  constexpr float faster = 3, speed = 1.5f;  // m/s
  Figure walk = Going(bones, Weapon::None, speed);
  // The length and the times of the keys have to shrink by the same factor, or the keys would no
  // longer fill the motion. A key at 0.9 s moves to 0.3 s; the poses stay as they were.
  walk.seconds /= faster;
  for (FigureTrack& track : walk.tracks)
    for (FigureKey& key : track.keys) key.time /= faster;
  return walk;
}

Figure Showing(const Skeleton& bones, Emotion what) {
  // The order has to be that of Emotion, whose value is the index. Too many entries don't compile,
  // but too few leave null pointers at the end, and calling one of those would crash.
  constexpr std::array<Figure (*)(const Skeleton&), emotions> all{
      Waves, Bows, Claps, Cheers, Dances, ShakesHands, ClapsHands, Hugs, DancesTogether};
  return all[static_cast<size_t>(what)](bones);
}

Figure FallingOff(const Skeleton& bones) {
  Stance rides = Seated();
  // Lifts the rider into the saddle. Hips and feet move by the same amount, so the seat keeps its
  // form.
  for (Vec3* place : {&rides.hips, &rides.rightFoot, &rides.leftFoot}) *place += saddlePlace;
  Stance hit = rides;
  hit.chest = {-20, 12, -10};
  hit.head = {-24, 0, -8};
  hit.rightHand = {0.34f, -0.06f, 0.14f};
  hit.leftHand = {-0.34f, 0.02f, 0.18f};
  // Built upon `hit`, but with all the places and turns of the body set anew. The feet are higher
  // than the hips, at 0.62 and 0.88 against 0.35.
  Stance falls = hit;  // over the right side, head first
  falls.hips = {0.85f, 0.35f, 0.06f};
  falls.hipTurn = {30, 20, -50};
  falls.chest = {44, 24, -46};
  falls.head = {24, 0, -30};
  falls.rightHand = {0.20f, -0.10f, 0.42f};
  falls.leftHand = {-0.26f, 0.10f, 0.30f};
  falls.rightFoot = {0.85f, 0.62f, -0.24f};
  falls.leftFoot = {0.60f, 0.88f, -0.20f};
  falls.rightSole = falls.leftSole = {50, 0, 0};
  Stance lies = Lying();
  // Hips and feet have to be shifted together, or the legs would be stretched across the 1.45 m.
  const Vec3 aside{1.45f, 0, 0};  // of the mount, which falls to the same side
  lies.hips += aside;
  lies.rightFoot += aside;
  lies.leftFoot += aside;
  Stance bounces = lies;
  // After the impact the hips spring up by 4 cm and sink back within 0.29 s.
  bounces.hips.y += 0.04f;
  bounces.chest.x -= 7;
  // Ends with the body on the ground: the last two keys are the same, so there is no getting up.
  return Through(bones, {{0, rides},
                         {0.18f, hit},
                         {0.50f, falls},
                         {0.85f, lies},
                         {0.97f, bounces},
                         {1.14f, lies},
                         {1.9f, lies}});
}
