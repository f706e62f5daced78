/*
 * Builds a dragon as a skeleton and a skin of many parts, and joins them into one model. A part is
 * a surface over the square 0..1 by 0..1, with a paint function for the same square and a binding
 * that says which bones move it. Legs, wings, eyes and horns are described for the right side and
 * marked `both` for the left. Shapes and bones use the same space and share several constants, so
 * a joint that moves in one must move in the other.
 */
#include "dragon.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

constexpr Color horn{0.88f, 0.80f, 0.64f}, gold{0.84f, 0.62f, 0.26f};
// Used by the legs' rings, the paws and the leg bones alike, so that they shift together.
constexpr float legAside = 0.235f;

// Along the face from the neck, and out of it.
constexpr Vec3 skull{0, 1.86f, 0.93f}, faceWay{0, -0.28f, 0.96f}, brow{0, 0.96f, 0.28f};

// The right wing, half open.
constexpr Vec3 shoulder{0.15f, 1.27f, 0.20f}, elbow{0.56f, 1.72f, -0.02f}, wrist{0.94f, 2.08f, 0.20f};
// Tips of the wing's rays, in order from the front: neighbours are joined by a sail, and the last
// one is joined to the flank.
constexpr Vec3 fingers[] = {
    {1.92f, 2.10f, -0.12f}, {1.74f, 1.62f, -0.78f}, {1.22f, 1.26f, -1.06f}, {0.62f, 1.12f, -0.92f}};
constexpr Vec3 flank{0.17f, 1.10f, -0.42f};

// Rows that lie over each other like tiles, and shine a little.
Color Scaled(const Color& color, const Spot& s, Vec2 count) {
  // Even rows are shifted by half a scale. With a count of {22, 40}, the spot (0.5, 0.26) falls in
  // row 10 at 11.5 across, which is the middle of a scale sideways and 0.15 below its centre.
  const float row = std::floor(s.at.y * count.y);
  const float across = s.at.x * count.x + (std::fmod(row, 2.f) == 0 ? 0.5f : 0);
  const Vec2 in(across - std::floor(across) - 0.5f, s.at.y * count.y - row - 0.25f);
  const float scale = SmoothStep((0.62f - glm::length(in * Vec2(1.05f, 0.75f))) / 0.16f);
  // Whole numbers of column and row go in, so a scale has one tone throughout.
  const float each = Random(int(across) + 50, int(row) + 50, 111);
  // Brightest where the surface looks up at a slant, with the normal's y at 0.6, not on the very
  // top.
  const float up = s.normal.y, sheen = std::exp(-10 * (up - 0.6f) * (up - 0.6f));
  return Shade(color, 0.58f + 0.36f * scale + 0.12f * each + 0.22f * sheen * scale);
}

// Dark along the back, with broad plates below. `plates`: how much of it they are, 0..1.
Color Hide(const DragonLook& look, const Spot& s, Vec2 count, float plates) {
  // The noise makes the border between back and flank waver instead of following the body as a
  // straight line.
  const float up = s.normal.y + 0.2f * (Noise(s.place.z * 9 + 40, s.place.y * 9 + 40, 112) - 0.5f);
  const Color top = Scaled(Lerp(look.scales, look.back, SmoothStep((up - 0.35f) / 0.5f)), s, count);
  // One plate spans two rows of scales, so 40 rows make 20 plates. A plate brightens over its
  // first third and darkens over its last sixth, which draws the groove between them.
  const float plate = s.at.y * count.y * 0.5f, edge = plate - std::floor(plate);
  const Color below = Shade(look.belly, 0.72f + 0.34f * SmoothStep(edge * 3) * SmoothStep((1 - edge) * 6));
  return Lerp(top, below, plates);
}

// Below a tube whose front looks up.
float Below(const Spot& s) { return SmoothStep((0.155f - std::min(s.at.x, 1 - s.at.x)) / 0.03f); }

// Built once and shared: AddTrunk takes it as the skin, and AddSpikes asks it for points on the
// back. Moving a ring therefore moves the spikes too. The rings of size 0 at both ends close the
// tube.
const std::function<Vec3(Vec2)>& Trunk() {  // along the body to the head
  const auto ring = [](float z, float y, float width, float up, float down) {
    return Hoop{{0, y, z}, width, up, down, 2.1f};
  };
  static const auto shape =
      Tube({ring(-0.86f, 1.03f, 0, 0, 0), ring(-0.84f, 1.03f, 0.10f, 0.10f, 0.11f),
            ring(-0.70f, 1.04f, 0.170f, 0.155f, 0.180f), ring(-0.50f, 1.05f, 0.225f, 0.190f, 0.225f),
            ring(-0.25f, 1.07f, 0.235f, 0.180f, 0.250f), ring(0.00f, 1.08f, 0.255f, 0.185f, 0.290f),
            ring(0.22f, 1.10f, 0.265f, 0.210f, 0.315f), ring(0.40f, 1.15f, 0.225f, 0.215f, 0.290f),
            ring(0.54f, 1.26f, 0.165f, 0.185f, 0.220f), ring(0.64f, 1.40f, 0.130f, 0.150f, 0.165f),
            ring(0.72f, 1.55f, 0.112f, 0.128f, 0.135f), ring(0.79f, 1.69f, 0.102f, 0.112f, 0.115f),
            ring(0.87f, 1.80f, 0.096f, 0.095f, 0.100f), ring(0.95f, 1.86f, 0.070f, 0.065f, 0.080f),
            ring(0.98f, 1.87f, 0, 0, 0)},
           {0, 1, 0});
  return shape;
}

// The first ring is open but lies inside the trunk, which reaches back to -0.86, so the join is
// hidden.
const std::function<Vec3(Vec2)>& Tail() {  // from the body to its end
  const auto ring = [](float z, float y, float size) { return Hoop{{0, y, z}, size, size, size * 1.1f}; };
  static const auto shape =
      Tube({ring(-0.55f, 1.04f, 0.14f), ring(-0.72f, 1.03f, 0.165f), ring(-0.95f, 0.98f, 0.130f),
            ring(-1.25f, 0.88f, 0.096f), ring(-1.55f, 0.77f, 0.068f), ring(-1.85f, 0.70f, 0.045f),
            ring(-2.12f, 0.70f, 0.026f), ring(-2.32f, 0.74f, 0)},
           {0, 1, 0});
  return shape;
}

void AddTrunk(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  skin.Add({.cells = {18, 26},
            .shape = Trunk(),
            .paint =
                [=](const Spot& s) {
                  // The tube's seam, where at.x is 0 and 1, runs along the belly. Plates are full
                  // within 0.125 of it on either side and gone at 0.155.
                  return Hide(look, s, {22, 40}, Below(s));
                },
            .bones = Along(bones, {"Pelvis", "Spine", "Spine2", "Neck", "Neck2", "Head"}, 0.12f),
            .pixels = {288, 384}});
  skin.Add({.cells = {12, 20},
            .shape = Tail(),
            .paint =
                [=](const Spot& s) {
                  return Hide(look, s, {14, 44}, Below(s));
                },
            .bones = Along(bones, {"Pelvis", "Tail1", "Tail2", "Tail3", "Tail4"}, 0.10f),
            .pixels = {144, 320}});
}

// Over the neck and the tail; the rider has the back.
void AddSpikes(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  // A thin blade that bends backwards with the square of t. Its rings run from the tip at t = 1 to
  // -0.25, a quarter of its size under the skin, so the open foot does not show.
  const auto add = [&](Vec3 foot, Vec3 way, float size, const Binding& binding) {
    const auto ring = [&](float t, float wide) {
      return Hoop{foot + way * (size * t) + Vec3(0, 0, -0.5f * size * t * t), 0.016f * wide,
                  0.36f * size * wide, 0.36f * size * wide};
    };
    skin.Add(
        {.cells = {6, 3},
         .shape = Tube({ring(1, 0), ring(0.55f, 0.45f), ring(0.1f, 0.9f), ring(-0.25f, 1)}),
         .paint = [=](const Spot& s) { return Shade(Lerp(look.back, horn, 0.55f * (1 - s.at.y)), 1.1f); },
         .bones = binding,
         .pixels = {16, 24}});
  };
  // The bones and blend are those of the skin below, here and for the tail, so that the spikes
  // stay seated when the body bends.
  const auto neck = Along(bones, {"Spine2", "Neck", "Neck2", "Head"}, 0.12f);
  // An at.x of 0.5 is the ridge of the back. The six feet go from 0.55 to 0.86 along the trunk;
  // the tail's nine go from 0.16 to 0.84 and shrink from 0.12 to 0.048.
  for (int i = 0; i < 6; ++i)
    add(Trunk()({0.5f, 0.55f + 0.062f * float(i)}), Normalized({0, 0.70f, -0.70f}), 0.12f, neck);
  const auto tail = Along(bones, {"Pelvis", "Tail1", "Tail2", "Tail3", "Tail4"}, 0.10f);
  for (int i = 0; i < 9; ++i)
    add(Tail()({0.5f, 0.16f + 0.085f * float(i)}), Normalized({0, 0.85f, -0.5f}), 0.12f - 0.009f * float(i),
        tail);
}

// ---- The head

Color Face(const DragonLook& look, const Spot& s) {
  // faceWay and brow have length 1 (0.28 and 0.96 squared add up to 1) and stand at right angles,
  // so these products are true distances along the face and out of it.
  const Vec3 from = s.place - skull;
  const float along = glm::dot(from, faceWay), out = glm::dot(from, brow), aside = std::abs(from.x);
  Color color = Hide(look, s, {16, 16}, Below(s));
  // The dark socket around the eye. AddHead puts the eyeball at nearly the same 0.095 and 0.036,
  // so the two must be moved together.
  color = Shade(color, 1 - 0.45f * Spotted({along - 0.095f, out - 0.035f}, {0.060f, 0.036f}, 0.9f));
  // The nostrils. The spot is measured without regard to the side, and leaving out the middle
  // 0.018 splits it in two.
  return Lerp(color, {0.05f, 0.03f, 0.03f},
              Spotted({along - 0.405f, out - 0.030f}, {0.020f, 0.011f}, 0.5f) * (aside > 0.018f));
}

void AddHead(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  const Binding head = Fixed(bones.Find("Bip01 Head"));
  const auto ring = [](float along, float width, float up, float down) {
    return Hoop{skull + faceWay * along, width, up, down, 2.5f};
  };
  skin.Add({.cells = {16, 16},
            .shape = Tube({ring(-0.100f, 0, 0, 0), ring(-0.090f, 0.060f, 0.060f, 0.070f),
                           ring(-0.030f, 0.110f, 0.085f, 0.090f), ring(0.040f, 0.122f, 0.094f, 0.075f),
                           ring(0.110f, 0.114f, 0.088f, 0.052f), ring(0.190f, 0.094f, 0.066f, 0.036f),
                           ring(0.280f, 0.084f, 0.056f, 0.032f), ring(0.365f, 0.080f, 0.060f, 0.032f),
                           ring(0.415f, 0.062f, 0.052f, 0.028f), ring(0.450f, 0.026f, 0.020f, 0.012f),
                           ring(0.455f, 0, 0, 0)},
                          brow),
            .paint = [=](const Spot& s) { return Face(look, s); },
            .bones = head,
            .pixels = {208, 208}});
  // The jaw hangs 0.045 under the skull's axis. Its bone in DragonBones lies at 0.05, by the jaw's
  // rear end, so it opens there like a hinge.
  const auto jaw = [](float along, float width, float down) {
    return Hoop{skull + faceWay * along - brow * 0.045f, width, 0.010f, down, 2.5f};
  };
  skin.Add({.cells = {12, 8},
            .shape = Tube({jaw(-0.02f, 0, 0), jaw(0.00f, 0.080f, 0.050f), jaw(0.10f, 0.092f, 0.056f),
                           jaw(0.22f, 0.078f, 0.042f), jaw(0.34f, 0.066f, 0.034f),
                           jaw(0.405f, 0.030f, 0.016f), jaw(0.415f, 0, 0)},
                          brow),
            .paint =
                [=](const Spot& s) {
                  // The side that looks up is the inside of the mouth.
                  return s.normal.y > 0.4f ? Color{0.45f, 0.12f, 0.12f} : Shade(look.belly, 0.9f);
                },
            .bones = Fixed(bones.Find("Bip01 Jaw")),
            .pixels = {80, 64}});
  const Vec3 eye = skull + faceWay * 0.095f + brow * 0.036f + Vec3(0.093f, 0, 0);
  skin.Add({.cells = {8, 6},
            .shape =
                [=](Vec2 at) {
                  // Both angles run through half a turn, which gives the outer half of an eyeball;
                  // the inner half would be hidden in the head.
                  const float around = (at.x - 0.5f) * glm::pi<float>(),
                              up = (0.5f - at.y) * glm::pi<float>();
                  return eye + Vec3(std::cos(around) * std::cos(up) * 0.024f, std::sin(up) * 0.026f,
                                    std::sin(around) * std::cos(up) * 0.034f);
                },
            .paint =
                [=](const Spot& s) {
                  const Vec2 from = s.at - 0.5f;
                  // The lids leave an opening of 0.34 up and down in the middle and 0.24 at the
                  // corners. Inside it come the iris, an upright slit and a glint above the
                  // centre.
                  if (std::abs(from.y) > 0.34f - 0.4f * from.x * from.x) return Shade(look.back, 0.8f);
                  const Color iris = Shade(look.eyes, 1.1f - 0.9f * glm::length(from));
                  const Color seen = Lerp(iris, {0.03f, 0.02f, 0.02f}, Spotted(from, {0.05f, 0.26f}, 0.4f));
                  return Lerp(seen, {1, 1, 1}, Spotted(from - Vec2(0.07f, -0.13f), Vec2(0.06f), 0.5f));
                },
            .bones = head,
            .pixels = {48, 40},
            .shadow = 0.3f,
            .both = true});
  // Two horns on each side, and a fringe on the cheek.
  struct Horn {
    // `foot` counts from the skull. `way` may have any length but 0, as it is normalized before
    // use.
    Vec3 foot, way;
    float length, thick;
  };
  for (const auto& [foot, way, length, thick] :
       {Horn{{0.060f, 0.075f, -0.030f}, {0.30f, 0.50f, -0.80f}, 0.34f, 0.030f},
        Horn{{0.095f, 0.020f, -0.050f}, {0.55f, 0.10f, -0.80f}, 0.19f, 0.021f},
        Horn{{0.085f, -0.040f, -0.020f}, {0.60f, -0.25f, -0.75f}, 0.13f, 0.017f}}) {
    const auto part = [&](float t, float wide) {
      // The squared term curls the horn upwards: the longest, 0.34, ends about 0.075 higher than a
      // straight one. The root begins at -0.1, inside the head.
      return Hoop{skull + foot + Normalized(way) * (length * t) + Vec3(0, 0.22f, 0.06f) * (length * t * t),
                  thick * wide, thick * wide, thick * wide};
    };
    skin.Add({.cells = {7, 7},
              .shape = Tube(
                  {part(1, 0), part(0.8f, 0.38f), part(0.5f, 0.72f), part(0.2f, 0.95f), part(-0.1f, 1.05f)}),
              .paint =
                  [=](const Spot& s) {
                    return Shade(Lerp(look.back, horn, SmoothStep((0.95f - s.at.y) * 2)),
                                 0.90f + 0.14f * std::sin(s.at.y * 60));
                  },
              .bones = head,
              .pixels = {32, 56},
              .both = true});
  }
}

// ---- Legs and wings

void AddLegs(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  // Makes a leg from its rings and then three claws at `paw`. The claws follow the last bone of
  // the chain, so a chain must end with the hand or foot.
  const auto add = [&](const std::vector<Hoop>& rings, std::initializer_list<const char*> chain, Vec3 paw) {
    skin.Add({.cells = {10, 14},
              .shape = Tube(rings),
              .paint =
                  [=](const Spot& s) {
                    // With 0 plates the leg has scales all round.
                    return Hide(look, s, {10, 22}, 0);
                  },
              .bones = Along(bones, chain, 0.06f),
              .pixels = {96, 176},
              .both = true});
    for (const float toe : {-0.048f, 0.f, 0.048f}) {
      const auto claw = [&](float t, float wide) {
        // The outer claws sit 0.019 further back than the middle one, which rounds the paw.
        return Hoop{paw + Vec3(toe, 0.030f - 0.028f * t, 0.055f * t - std::abs(toe) * 0.4f), 0.015f * wide,
                    0.015f * wide, 0.015f * wide};
      };
      skin.Add({.cells = {5, 3},
                .shape = Tube({claw(1.5f, 0), claw(0.8f, 0.7f), claw(0, 1)}, {0, 1, 0}),
                .paint = [](const Spot&) { return Shade(horn, 0.7f); },
                .bones = Fixed(bones.Find(std::string("Bip01 ") + *(chain.end() - 1))),
                .pixels = {12, 12},
                .both = true});
    }
  };
  const auto ring = [](float y, float z, float width, float front, float back) {
    // Above 0.72 the leg leans inwards, by 0.07 in full from about 1.05 on, to meet the body. The
    // bones of thigh and upper arm are set in by 0.06 to match.
    return Hoop{{legAside - 0.07f * SmoothStep((y - 0.72f) * 3), y, z}, width, front, back, 2.2f};
  };
  // The rings go down from inside the trunk. The last two share the height 0, and the final one
  // has no size, which makes a flat sole.
  add({ring(1.14f, 0.30f, 0.02f, 0.03f, 0.03f), ring(1.02f, 0.31f, 0.105f, 0.145f, 0.145f),
       ring(0.84f, 0.29f, 0.100f, 0.120f, 0.125f), ring(0.65f, 0.25f, 0.076f, 0.085f, 0.085f),
       ring(0.47f, 0.27f, 0.056f, 0.062f, 0.062f), ring(0.29f, 0.30f, 0.048f, 0.052f, 0.052f),
       ring(0.15f, 0.315f, 0.052f, 0.060f, 0.055f), ring(0.075f, 0.345f, 0.074f, 0.100f, 0.066f),
       ring(0.02f, 0.36f, 0.082f, 0.118f, 0.075f), ring(0, 0.36f, 0.066f, 0.100f, 0.062f),
       ring(0, 0.36f, 0, 0, 0)},
      {"Spine2", "R UpperArm", "R Forearm", "R Hand"}, {legAside, 0, 0.45f});
  add({ring(1.14f, -0.45f, 0.02f, 0.04f, 0.04f), ring(1.02f, -0.46f, 0.115f, 0.165f, 0.165f),
       ring(0.84f, -0.43f, 0.122f, 0.180f, 0.155f), ring(0.66f, -0.37f, 0.094f, 0.115f, 0.130f),
       ring(0.50f, -0.45f, 0.066f, 0.076f, 0.090f), ring(0.35f, -0.57f, 0.050f, 0.058f, 0.062f),
       ring(0.20f, -0.56f, 0.048f, 0.054f, 0.054f), ring(0.08f, -0.51f, 0.070f, 0.095f, 0.064f),
       ring(0.02f, -0.495f, 0.080f, 0.115f, 0.074f), ring(0, -0.495f, 0.064f, 0.100f, 0.062f),
       ring(0, -0.495f, 0, 0, 0)},
      {"Pelvis", "R Thigh", "R Calf", "R Hock", "R Foot"}, {legAside, 0, -0.405f});
}

// Skin between two rays, hollowed at its edge. It is seen from both sides.
void AddSail(FigureSkin& skin, const DragonLook& look, Vec3 from, Vec3 first, Vec3 second, Vec3 secondFrom,
             const Binding& binding) {
  const Vec3 out = Normalized(glm::cross(first - from, second - from));
  // Two sheets lie 0.01 apart. The second runs across in the opposite direction, which turns its
  // face the other way.
  for (const bool below : {false, true})
    skin.Add({.cells = {8, 6},
              .shape =
                  [=](Vec2 at) {
                    const float across = below ? 1 - at.x : at.x;
                    const float hollow = std::sin(across * glm::pi<float>());
                    // Along the rays `hollow` is 0 and the skin reaches their tips; halfway
                    // between them the edge stops at 0.8 of the length.
                    const float along = at.y * (1 - 0.20f * hollow * at.y);
                    const Vec3 place =
                        glm::mix(glm::mix(from, first, along), glm::mix(secondFrom, second, along), across);
                    return place + out * (0.05f * hollow * along + (below ? 0.005f : -0.005f));
                  },
              .paint =
                  [=](const Spot& s) {
                    const float vein = Noise(s.at.x * 9 + 20, s.at.y * 3 + 20, 114),
                                edge = SmoothStep((s.at.y - 0.86f) * 8);
                    return Shade(Lerp(look.skin, look.scales, 0.35f * edge),
                                 (below ? 0.72f : 0.88f) + 0.26f * vein - 0.16f * s.at.y);
                  },
              .bones = binding,
              .pixels = {72, 80},
              .shadow = 0.25f,
              .both = true});
}

void AddWings(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  const int upper = bones.Find("Bip01 R Wing1"), lower = bones.Find("Bip01 R Wing2"),
            hand = bones.Find("Bip01 R Wing3");
  // Makes a tapering tube through the joints and closes it a little beyond the last one. That end
  // is found from the last two joints, so it needs at least two.
  const auto bone = [&](const std::vector<Vec3>& joints, float thick, const Binding& binding) {
    std::vector<Hoop> rings;
    for (size_t i = 0; i < joints.size(); ++i) {
      const float size = thick * (1 - 0.75f * float(i) / float(joints.size()));
      rings.push_back({joints[i], size, size, size});
    }
    rings.push_back({joints.back() + (joints.back() - joints[joints.size() - 2]) * 0.04f, 0, 0, 0});
    skin.Add({.cells = {7, 10},
              .shape = Tube(rings, {0, 0.4f, 1}),
              .paint =
                  [=](const Spot& s) {
                    return Scaled(Lerp(look.scales, look.back, 0.4f), s, {6, 24});
                  },
              .bones = binding,
              .pixels = {40, 96},
              .both = true});
  };
  const std::vector<int> arm{bones.Find("Bip01 Spine2"), upper, lower, hand};
  // The first joint lies a tenth of the upper arm behind the shoulder, so the open end is inside
  // the body.
  bone({glm::mix(shoulder, elbow, -0.1f), glm::mix(shoulder, elbow, 0.5f), elbow,
        glm::mix(elbow, wrist, 0.5f), wrist},
       0.062f, Along(bones, arm, 0.06f));
  // Raised by 0.05, so that the rays bow instead of running straight.
  const auto middle = [](Vec3 tip) { return (wrist + tip) / 2.f + Vec3(0, 0.05f, 0); };
  for (const Vec3& tip : fingers) bone({wrist, middle(tip), tip}, 0.026f, Fixed(hand));
  // Both sides of these sails start at the wrist. They are fixed to the same bone as the rays, so
  // no gap can open between them.
  for (int i = 0; i < 3; ++i) AddSail(skin, look, wrist, fingers[i], fingers[i + 1], wrist, Fixed(hand));
  // The last one reaches from the arm to the flank, and follows both.
  const Binding between = [=](Vec3 place) {
    // The hand's share is 0 at the flank and 1 at the ray's tip, and grows with the square:
    // halfway, at x = 0.395, it is 0.25, and Wing1 has the other 0.75. The two sum to 1.
    const float out = std::clamp((place.x - flank.x) / (fingers[3].x - flank.x), 0.f, 1.f);
    return std::vector<BoneWeight>{{hand, out * out}, {upper, 1 - out * out}};
  };
  // Unlike the others, this sail has its second side start at the shoulder, so it also fills the
  // space under the arm.
  AddSail(skin, look, wrist, fingers[3], flank, shoulder, between);
}

void AddBlanket(FigureSkin& skin, const Skeleton& bones, const DragonLook& look) {
  skin.Add(
      {.cells = {14, 8},
       .shape =
           [](Vec2 at) {
             // An arc of 95 degrees to either side of the ridge. Its half width of 0.278 is a
             // little more than the trunk's widest ring, 0.265, so it lies over the flanks.
             const float around = (at.x - 0.5f) * glm::radians(190.f), z = glm::mix(0.22f, -0.26f, at.y);
             return Vec3(std::sin(around) * 0.278f, 1.075f + std::cos(around) * 0.212f, z);
           },
       .paint =
           [=](const Spot& s) {
             // The outer twentieth along the four edges becomes the gold border.
             const float rim = std::max(std::abs(s.at.x - 0.5f), std::abs(s.at.y - 0.5f));
             return rim > 0.45f ? Metal(gold, s) : Cloth(Lerp(look.skin, {0.5f, 0.1f, 0.1f}, 0.4f), s, 0.5f);
           },
       .bones = Along(bones, {"Pelvis", "Spine", "Spine2"}, 0.10f),
       .pixels = {128, 72}});
}

}  // namespace

// Places are given in the figure's space, not relative to the parent. A parent is added before its
// children, since they need the number that Add returns. The bindings above look bones up by these
// names, so a renamed bone must be renamed there too.
Skeleton DragonBones() {
  Skeleton bones;
  const int root = bones.Add("Bip01", -1, {0, 1.06f, -0.45f});
  const int pelvis = bones.Add("Bip01 Pelvis", root, {0, 1.06f, -0.45f});
  const int spine = bones.Add("Bip01 Spine", pelvis, {0, 1.08f, -0.12f});
  const int chest = bones.Add("Bip01 Spine2", spine, {0, 1.10f, 0.24f});
  const int neck = bones.Add("Bip01 Neck", chest, {0, 1.26f, 0.53f});
  const int crest = bones.Add("Bip01 Neck2", neck, {0, 1.56f, 0.72f});
  const int head = bones.Add("Bip01 Head", crest, {0, 1.82f, 0.88f});
  bones.Add("Bip01 Jaw", head, skull - brow * 0.05f);
  bones.Add("saddle", spine, {0, 1.30f, 0.0f});
  int tail = pelvis;
  constexpr Vec3 tailPlaces[] = {
      {0, 1.03f, -0.72f}, {0, 0.92f, -1.12f}, {0, 0.78f, -1.52f}, {0, 0.70f, -1.88f}};
  // Hangs each tail bone on the one before it, starting from the pelvis, and names them Tail1 to
  // Tail4.
  for (int i = 0; i < 4; ++i) tail = bones.Add("Bip01 Tail" + std::to_string(i + 1), tail, tailPlaces[i]);
  for (const bool left : {false, true}) {
    // Mirrors the right side's places by turning the sign of x.
    const Vec3 side(left ? -1 : 1, 1, 1);
    const auto add = [&](const char* name, int parent, Vec3 place) {
      return bones.Add((left ? "Bip01 L " : "Bip01 R ") + std::string(name), parent, place * side);
    };
    // The calls are nested from the root outwards: the innermost adds the upper arm, whose number
    // becomes the forearm's parent, and so on to the hand.
    add("Hand",
        add("Forearm", add("UpperArm", chest, {legAside - 0.06f, 1.00f, 0.30f}), {legAside, 0.62f, 0.25f}),
        {legAside, 0.13f, 0.32f});
    const int calf =
        add("Calf", add("Thigh", pelvis, {legAside - 0.06f, 1.00f, -0.46f}), {legAside, 0.64f, -0.38f});
    add("Foot", add("Hock", calf, {legAside, 0.35f, -0.58f}), {legAside, 0.10f, -0.52f});
    // The same three points shape the wing's arm in AddWings, so the bones bend it at its visible
    // joints.
    add("Wing3", add("Wing2", add("Wing1", chest, shoulder), elbow), wrist);
  }
  return bones;
}

// The skeleton is the same for every look, with or without a rider; `carriesRider` adds the
// blanket, while the saddle bone is there in either case.
Model Dragon(const DragonLook& look, const std::string& texture, bool carriesRider) {
  const Skeleton bones = DragonBones();
  FigureSkin skin(bones);
  AddTrunk(skin, bones, look);
  AddSpikes(skin, bones, look);
  AddHead(skin, bones, look);
  AddLegs(skin, bones, look);
  AddWings(skin, bones, look);
  if (carriesRider) AddBlanket(skin, bones, look);
  return Finish(bones, skin, texture, 1024);
}
