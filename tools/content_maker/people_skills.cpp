/*
 * Builds the clip for each skill and tells when its effect falls. Performing sends cuts and shots
 * to clips made elsewhere; for the rest, KeysOf derives a few stances from the weapon's standing
 * one, and Motion samples the blend between them. Key times are parts of the whole, from 0 to 1,
 * while Motion works in seconds, hence the division by `performance`. MomentOf repeats times from
 * those keys by hand, so the two must be changed together.
 */
#include "people_skills.h"

#include <vector>

#include "noise.h"

namespace {

using Key = StanceKey<Stance>;

// What a stance changes: where the hands are, what the right one points to, and how the chest turns and the
// hips move.
struct Change {
  Vec3 right, held, left;
  Vec3 chest{0}, hips{0};
};
// The hands and chest replace those of the stance, but the hips are added to it. Hips and head
// follow the chest in part: a chest of {14, -34, 0} turns the hips by {3.5, -17, 0} and the head
// by {5.6, -6.8, 0}. Feet are left alone, for the three helpers below to place.
Stance Changed(Stance s, const Change& to) {
  s.rightHand = to.right;
  s.rightHeld = to.held;
  s.leftHand = to.left;
  s.chest = to.chest;
  s.hipTurn = to.chest * Vec3(0.25f, 0.5f, 0.3f);
  s.head = to.chest * Vec3(0.4f, 0.2f, 0);
  s.hips += to.hips;
  return s;
}

// Both feet must rise with the hips, or the legs would stretch to the ground. The right one is
// tucked 0.18 higher: a leap of 0.62 lifts it by 0.80.
Stance Leaping(Stance s, float height) {
  s.hips.y += height;
  s.rightFoot += Vec3(0, height + 0.18f, -0.08f);
  s.leftFoot.y += height;
  s.rightSole.x = 40;
  s.leftSole.x = 22;
  return s;
}

// The feet are set outright, whatever the guard stance had, while the hips sink from where they
// were. The right foot goes behind with its sole tipped up by 62 degrees.
Stance Kneeling(Stance s) {
  s.hips += Vec3(0, -0.38f, 0.02f);
  s.rightFoot = {0.05f, 0.04f, -0.42f};
  s.rightSole = {62, 0, 0};
  s.leftFoot = {-0.05f, 0, 0.14f};
  return s;
}

// The hips go down and forward together, between a right foot far ahead and a left one behind on
// its toes.
Stance Lunging(Stance s) {
  s.hips += Vec3(0, -0.16f, 0.28f);
  s.rightFoot = {0.02f, 0, 0.58f};
  s.leftFoot = {-0.06f, 0, -0.30f};
  s.leftSole = {46, -20, 0};
  return s;
}

// Beside the moment when it happens they begin and end on guard.
std::vector<Key> KeysOf(Performance what, const Stance& ready) {
  const auto pose = [&](const Change& change) { return Changed(ready, change); };
  switch (what) {
    case Performance::Whirl: {
      const Stance out = pose(
          {{0.45f, -0.05f, 0.08f}, {1, 0.05f, 0.05f}, {-0.42f, -0.12f, 0.05f}, {6, 0, 0}, {0, -0.10f, 0}});
      // Held from 0.16 to 0.72, nearly the whole time in which Spin turns the figure.
      return {{0, ready}, {0.16f, out}, {0.72f, out}, {1, ready}};
    }
    case Performance::Lunge: {
      const Stance back = pose({{0.16f, -0.16f, -0.14f},
                                {-0.1f, 0.05f, 1},
                                {-0.06f, -0.16f, 0.40f},
                                {4, 48, 0},
                                {0, -0.08f, -0.08f}});
      const Stance thrust =
          Lunging(pose({{-0.06f, 0, 0.52f}, {-0.03f, 0, 1}, {-0.30f, -0.20f, -0.20f}, {14, -34, 0}}));
      // From `back` to `thrust` the chest swings from 48 to -34 degrees in 0.14 of the clip, about
      // a fifth of a second.
      return {{0, ready}, {0.26f, back}, {0.40f, thrust}, {0.70f, thrust}, {1, ready}};
    }
    case Performance::Slam: {
      const Stance high = Leaping(
          pose({{0.02f, 0.46f, 0.08f}, {0, 0.3f, -0.95f}, {-0.06f, 0.40f, 0.14f}, {-14, 0, 0}}), 0.62f);
      const Stance down = Kneeling(
          pose({{-0.12f, -0.44f, 0.30f}, {-0.05f, -0.45f, 0.9f}, {0.06f, -0.44f, 0.28f}, {34, 0, 0}}));
      // A crouch at 0.14 gathers for the leap, whose top is at 0.32; the landing at 0.46 comes
      // just before the effect at 0.48.
      return {
          {0, ready},
          {0.14f,
           pose(
               {{0.10f, -0.40f, 0.05f}, {0, -0.2f, 1}, {-0.10f, -0.40f, 0.05f}, {24, 0, 0}, {0, -0.22f, 0}})},
          {0.32f, high},
          {0.46f, down},
          {0.76f, down},
          {1, ready}};
    }
    case Performance::Roar: {
      const Stance gathered = pose(
          {{-0.06f, -0.28f, 0.26f}, {0.3f, 0.8f, 0.5f}, {0.06f, -0.28f, 0.26f}, {28, 0, 0}, {0, -0.16f, 0}});
      const Stance wide = pose(
          {{0.42f, -0.02f, 0.02f}, {0.7f, 0.7f, 0.1f}, {-0.44f, 0, 0.02f}, {-18, 0, 0}, {0, -0.06f, 0.02f}});
      return {{0, ready}, {0.28f, gathered}, {0.42f, wide}, {0.76f, wide}, {1, ready}};
    }
    case Performance::Charm: {
      const Vec3 upright{0.05f, 1, 0.1f};
      const Stance low = pose({{-0.08f, -0.24f, 0.34f}, upright, {0.16f, -0.20f, 0.36f}, {4, 0, 0}});
      // Only the left hand differs from `low`, so the weapon stays still while the hand climbs
      // along it from y -0.20 to 0.26.
      Stance along = low;
      along.leftHand = {0.16f, 0.26f, 0.34f};
      return {{0, ready},
              {0.20f, low},
              {0.48f, along},
              {0.62f, pose({{0.08f, 0.46f, 0.14f}, upright, {-0.20f, -0.38f, 0.10f}, {-8, 0, 0}})},
              {0.80f, pose({{0.08f, 0.46f, 0.14f}, upright, {-0.20f, -0.38f, 0.10f}, {-8, 0, 0}})},
              {1, ready}};
    }
    case Performance::Brace: {
      const Stance crossed = pose({{-0.20f, -0.12f, 0.26f},
                                   {-0.5f, 0.85f, 0.1f},
                                   {0.20f, -0.12f, 0.30f},
                                   {10, 0, 0},
                                   {0, -0.05f, 0}});
      const Stance firm = pose(
          {{0.26f, -0.38f, 0.10f}, {0.3f, 0.2f, 0.9f}, {-0.26f, -0.38f, 0.10f}, {-6, 0, 0}, {0, -0.14f, 0}});
      // The fists stay crossed until 0.38 and reach their low place at 0.50, close to the effect
      // at 0.48.
      return {{0, ready}, {0.24f, crossed}, {0.38f, crossed}, {0.50f, firm}, {0.80f, firm}, {1, ready}};
    }
    case Performance::Call: {
      const Stance high = pose({{0.06f, 0.50f, 0.06f}, {0, 1, 0.05f}, {-0.24f, -0.34f, 0.06f}, {-10, 8, 0}});
      const Stance down = pose({{-0.04f, 0.02f, 0.51f},
                                {0, 0.15f, 1},
                                {-0.26f, -0.30f, -0.06f},
                                {12, -22, 0},
                                {0, -0.08f, 0.10f}});
      return {{0, ready}, {0.22f, high}, {0.42f, high}, {0.52f, down}, {0.78f, down}, {1, ready}};
    }
    case Performance::Hurl: {
      const Stance back = pose({{0.10f, -0.30f, 0.26f},
                                {0.1f, 0.6f, 0.7f},
                                {-0.20f, -0.06f, -0.12f},
                                {-4, -40, 0},
                                {0, -0.04f, -0.06f}});
      const Stance out = pose({{0.24f, -0.30f, -0.06f},
                               {0.5f, 0.6f, 0.4f},
                               {0.04f, 0.02f, 0.52f},
                               {12, 30, 0},
                               {0, -0.08f, 0.12f}});
      return {{0, ready}, {0.26f, back}, {0.40f, out}, {0.70f, out}, {1, ready}};
    }
    case Performance::Touch: {
      const Stance down =
          Kneeling(pose({{0.22f, -0.26f, -0.10f}, {0.6f, 0.5f, -0.4f}, {0.04f, -0.50f, 0.24f}, {40, 10, 0}}));
      return {{0, ready}, {0.34f, down}, {0.72f, down}, {1, ready}};
    }
    case Performance::Bless: {
      const Stance low = pose({{0.08f, -0.30f, 0.32f}, {0, 0.9f, 0.4f}, {-0.08f, -0.30f, 0.32f}, {12, 0, 0}});
      const Stance high =
          pose({{0.16f, 0.42f, 0.20f}, {0.1f, 1, 0}, {-0.18f, 0.42f, 0.20f}, {-10, 0, 0}, {0, 0.01f, 0}});
      return {{0, ready}, {0.20f, low}, {0.50f, high}, {0.78f, high}, {1, ready}};
    }
    case Performance::Vanish: {
      const Stance low = pose(
          {{0.24f, -0.30f, -0.20f}, {0.5f, 0.1f, -0.8f}, {0.20f, 0.02f, 0.26f}, {30, 24, 0}, {0, -0.30f, 0}});
      return {{0, ready}, {0.26f, low}, {0.74f, low}, {1, ready}};
    }
    // Cuts and both shots end up here. Performing returns before asking for their keys, so At
    // doesn't get this empty list; a new skill needs a case above.
    default:
      return {};
  }
}

// The whole figure goes round, twice.
void Spin(Figure& figure) {
  for (FigureKey& key : figure.tracks[0].keys) {
    const Quat turn = AngleAxis(-720 * Smooth(0.14f, 0.74f, key.time / performance), {0, 1, 0});
    // The place is turned as well as the heading, so hips off the middle circle the vertical axis
    // through the origin instead of twisting on the spot.
    key.position = turn * key.position;
    key.rotation = turn * key.rotation;
  }
}

}  // namespace

// A part of the clip, so 0.48 means 0.72 s. The default of 0.4 is when the keys of Lunge and Hurl
// reach their far stance.
float MomentOf(Performance what) {
  switch (what) {
    case Performance::Cuts:
      return 0.10f;
    case Performance::Whirl:
      return 0.16f;
    case Performance::Slam:
    case Performance::Brace:
    case Performance::Call:
      return 0.48f;
    case Performance::Shoot:
    case Performance::ShootUp:
      return 0.58f;
    default:
      return 0.4f;
  }
}

Figure Performing(const Skeleton& bones, Weapon weapon, Performance what) {
  if (what == Performance::Cuts) return StrikingThrice(bones, weapon, performance);
  if (what == Performance::Shoot || what == Performance::ShootUp)
    return Shooting(bones, what == Performance::ShootUp);
  const auto keys = KeysOf(what, Standing(weapon));
  Figure clip = Motion(bones, {performance}, [&](float time) { return At(keys, time / performance); });
  // Has to follow Motion, since it edits the finished keys.
  if (what == Performance::Whirl) Spin(clip);
  return clip;
}
