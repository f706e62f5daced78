/*
 * Builds a cluster of glowing crystals as a model, and the motions in which it hovers, shakes and
 * falls apart. One table drives it all: a crystal's place there decides its bone, its track and
 * whether it stands or floats. A motion is a function from time to a shift and a turn for each
 * crystal, which is sampled into keys around the resting bones. Model and motions build the same
 * skeleton, so they fit together.
 */
#include "kelvor_stone.h"

#include <glm/gtc/constants.hpp>

#include "figure_motion.h"
#include "people_paint.h"

namespace {

constexpr Color rock{0.27f, 0.25f, 0.31f}, ember{1.0f, 0.42f, 0.14f};

struct Crystal {
  Vec3 foot, way;  // `way`: to its tip, m
  float radius;
  int sides;
};
// The first three are the stone, and fall apart at last; the others stand around it or hang in the air.
constexpr Crystal crystals[]{{{0, -0.15f, 0}, {0.06f, 2.20f, -0.04f}, 0.40f, 7},
                             {{0.26f, -0.15f, 0.12f}, {0.30f, 1.40f, 0.10f}, 0.27f, 6},
                             {{-0.28f, -0.15f, 0.05f}, {-0.30f, 1.15f, 0.16f}, 0.25f, 6},
                             {{0.05f, -0.12f, -0.32f}, {0.10f, 0.95f, -0.30f}, 0.22f, 5},
                             {{-0.12f, -0.12f, 0.36f}, {-0.10f, 0.68f, 0.26f}, 0.17f, 5},
                             {{0.46f, -0.10f, -0.14f}, {0.24f, 0.55f, -0.10f}, 0.14f, 5},
                             {{0.62f, 1.30f, 0.16f}, {0.04f, 0.36f, 0}, 0.075f, 5},
                             {{-0.58f, 1.12f, -0.20f}, {-0.05f, 0.42f, 0.03f}, 0.085f, 5},
                             {{-0.20f, 1.72f, 0.52f}, {0.02f, 0.28f, 0.04f}, 0.060f, 5},
                             {{0.14f, 1.62f, -0.58f}, {0, 0.30f, -0.04f}, 0.065f, 5}};
// Standing crystals must come before floating ones in the table; one more among the first six
// moves this up to 7.
constexpr size_t hanging = 6;  // the first that does

Skeleton StoneBones() {
  Skeleton bones;
  const int root = bones.Add("Bip01", -1, {0, 0, 0});
  // The root is bone 0, so crystal i has bone i + 1, which the skin and the tracks rely on.
  // Standing crystals turn about a point a quarter of the way up: the first at -0.15 + 0.25 * 2.20
  // = 0.40 m.
  for (size_t i = 0; i < std::size(crystals); ++i)
    bones.Add("Crystal" + std::to_string(i + 1), root,
              crystals[i].foot + crystals[i].way * (i < hanging ? 0.25f : 0.5f));
  return bones;
}

// Cracks run through the rock, and glow the more the deeper they are.
Color Glowing(const Spot& s, float rim) {
  const Vec3 p = s.place + 7.0f;
  const float bend = Layered(p.x * 3 + p.z * 2, p.y * 3, 3, 96);
  // A crack lies where the noise crosses 0.5. Noise of 0.52 gives 0.04, which is 0.8 of the way
  // into the ember colour below but only 0.44 into the bright core, before smoothing.
  const float crack = std::abs(Layered(p.x * 2.2f + p.z * 1.7f + bend, p.y * 1.6f + bend, 3, 97) - 0.5f) * 2;
  const float grain = Layered(p.x * 17 + p.z * 13, p.y * 15, 3, 98);
  Color color = Shade(rock, 0.70f + 0.55f * grain + 0.25f * s.normal.y);
  color = Lerp(color, {0.52f, 0.48f, 0.58f}, 0.55f * SmoothStep((0.05f - rim) * 40));  // worn edges
  color = Lerp(color, Shade(ember, 0.55f), 0.75f * SmoothStep(1 - crack * 5));
  return Lerp(color, {1.0f, 0.78f, 0.36f}, SmoothStep(1 - crack * 14));
}

// Each side is a flat face of its own, so that its edges are sharp.
void AddCrystal(FigureSkin& skin, const Crystal& crystal, int bone, bool floats) {
  // The helper vector must not be parallel to `way`, or the cross product is zero and has no
  // direction.
  const Vec3 up = Normalized(crystal.way), aside = Normalized(glm::cross(up, Vec3(0.3f, 0, 1))),
             ahead = glm::cross(up, aside);
  const auto corner = [=](int side, float along) {
    // The remainder brings the corner after the last back to corner 0, with the same random
    // values, so the ring closes without a gap.
    const float turn =
        static_cast<float>(side % crystal.sides) / static_cast<float>(crystal.sides) * glm::two_pi<float>();
    const float uneven = 0.82f + 0.36f * Random(side % crystal.sides, bone, 99),
                shoulder = 0.68f + 0.14f * Random(side % crystal.sides, bone, 100);
    const Vec3 out = (aside * std::cos(turn) + ahead * std::sin(turn)) * crystal.radius * uneven;
    // Standing crystals are widest at the foot and narrow to a shoulder 68 to 82 % of the way up;
    // floating ones come to a point at both ends.
    if (along <= 0) return crystal.foot + out * (floats ? 0.f : 1.05f);
    if (along < 1)
      return crystal.foot + out * (floats ? 1.f : 0.86f) + crystal.way * (floats ? 0.45f : shoulder);
    return crystal.foot + crystal.way;
  };
  for (int side = 0; side < crystal.sides; ++side)
    for (const bool tip : {false, true}) {
      // Each side has a lower patch, from foot to shoulder, and an upper one to the tip. The
      // values 0, 0.5 and 1 choose the three cases in `corner`.
      const float low = tip ? 0.5f : 0, high = tip ? 1 : 0.5f;
      skin.Add({.cells = {2, 2},
                .shape =
                    [=](Vec2 at) {
                      const Vec3 left = glm::mix(corner(side, high), corner(side, low), at.y);
                      return glm::mix(left, glm::mix(corner(side + 1, high), corner(side + 1, low), at.y),
                                      at.x);
                    },
                .paint = [](const Spot& s) { return Glowing(s, std::min(s.at.x, 1 - s.at.x)); },
                .bones = Fixed(bone),
                .pixels = {floats ? 12 : 44, floats ? 20
                                             : tip  ? 40
                                                    : 84}});
    }
}

using Crystals = std::array<std::pair<Vec3, Vec3>, std::size(crystals)>;  // moved, m, and turned, degrees

Figure Play(const Clip& clip, const std::function<Crystals(float)>& at) {
  const Skeleton bones = StoneBones();
  Figure figure{.seconds = clip.seconds};
  // Both ends get a key, so 0.4 s makes 9. A clip under 0.05 s would make `count` zero, and the
  // times divide by it.
  const int count = static_cast<int>(clip.seconds * 20);
  for (size_t i = 0; i < std::size(crystals); ++i) {
    FigureTrack track{"Crystal" + std::to_string(i + 1), {}};
    for (int frame = 0; frame <= count; ++frame) {
      const float time = clip.seconds * static_cast<float>(frame) / static_cast<float>(count);
      // The function is asked again for every crystal and frame, so it must depend on time alone.
      const auto [moved, turned] = at(time)[i];
      track.keys.push_back({time, bones.Bones()[i + 1].position + moved, Turned(turned)});
    }
    figure.tracks.push_back(std::move(track));
  }
  return figure;
}

}  // namespace

Model KelvorStone(const std::string& texture) {
  const Skeleton bones = StoneBones();
  FigureSkin skin(bones);
  for (size_t i = 0; i < std::size(crystals); ++i)
    AddCrystal(skin, crystals[i], static_cast<int>(i) + 1, i >= hanging);
  return Finish(bones, skin, texture, 512);
}

Figure StoneWaits() {
  constexpr float seconds = 6;
  return Play({seconds, true}, [](float time) {
    Crystals all{};
    for (size_t i = hanging; i < all.size(); ++i) {
      // Phase and spin both make one whole turn in the 6 s, so the last pose meets the first. The
      // share of i keeps the crystals out of step; the standing ones stay at zero.
      const float phase = glm::two_pi<float>() * (time / seconds + static_cast<float>(i) * 0.27f);
      all[i] = {{0.03f * std::cos(phase), 0.09f * std::sin(phase), 0.03f * std::sin(phase)},
                {0, 360 * time / seconds, 6 * std::sin(phase)}};
    }
    return all;
  });
}

Figure StoneIsHit() {
  constexpr float seconds = 0.4f;
  return Play({seconds}, [](float time) {
    // The sine is zero at the start and the fade at the end, so the shaking begins and ends at
    // rest.
    const float fade = 1 - time / seconds, shake = fade * fade * std::sin(time * 70);
    Crystals all{};
    for (size_t i = 0; i < all.size(); ++i)
      all[i] = {crystals[i].foot * (i < hanging ? 0.f : 0.35f * std::sin(time / seconds * glm::pi<float>())),
                {2.2f * shake, 0, 1.6f * shake}};
    return all;
  });
}

Figure StoneBreaks() {
  constexpr float seconds = 1.8f;
  return Play({seconds}, [](float time) {
    Crystals all{};
    for (size_t i = 0; i < all.size(); ++i) {
      const Crystal& each = crystals[i];
      // The tallest crystal waits 0.30 s while its smaller neighbours begin to topple; the last
      // floating one starts at 0.54 s.
      const float part = static_cast<float>(i), start = i == 0 ? 0.30f : 0.06f * part;
      const float t = std::max(0.f, time - start),
                  height = each.foot.y + each.way.y * (i < hanging ? 0.25f : 0.5f);
      // They burst away from the middle, fall, and sink into the ground a little.
      const Vec3 out = Normalized(Vec3(each.foot.x, 0, each.foot.z) + Vec3(0.02f, 0, 0.01f));
      // Thrown up at 1.6 m/s, a piece falls until its bone is 0.10 m above the ground: one at 1.48
      // m drops 1.38 m at most. Limiting `flown` also ends its drift and spin.
      const float fall = std::max(-height + 0.10f, 1.6f * t - 4.9f * t * t),
                  flown = std::min(t, 0.55f + 0.04f * part);
      // Taller crystals topple more slowly: 2.20 m takes 0.99 s, 0.55 m takes 0.66 s. The turn is
      // about the level axis across `out`, so the tip goes outwards.
      const float tilt = 84 * SmoothStep(t / (0.55f + 0.2f * each.way.y));
      if (i < hanging)
        all[i] = {out * 0.45f * SmoothStep(t / 0.7f) + Vec3(0, -0.6f * height * SmoothStep(t / 0.9f), 0),
                  {tilt * out.z, 0, -tilt * out.x}};
      else
        all[i] = {out * 1.5f * flown + Vec3(0, fall, 0), {300 * flown, 200 * flown, 90 * SmoothStep(t * 2)}};
    }
    return all;
  });
}
