/*
 * Builds dog models: a skeleton, then a skin of painted shapes such as tubes of hoops, then Finish
 * joins both under one texture. Hoops are placed in the same space as the bones, so moving a joint
 * in DogBones means moving the hoops near it too. Paint functions colour each spot from its place,
 * normal and position on the shape. AddDog gives the body; a saddled dog and a cub add their gear
 * to it, and the cub is then reshaped vertex by vertex. Resized changes a finished figure's size
 * and pace.
 */
#include "wild_dog.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

constexpr float legAside = 0.095f;
constexpr Color gold{0.82f, 0.61f, 0.27f};
// The middle of the head. The head bone stands here, the head's hoops and face paint are scaled
// about it, and Cub grows the head from it, so all must share this one place.
constexpr Vec3 headPlace{0, 0.715f, 0.405f};
constexpr float headSize = 1.28f;

float Marking(Coat::Pattern pattern, Vec3 p) {  // how dark it is there
  if (pattern == Coat::Pattern::Plain) return 0;
  if (pattern == Coat::Pattern::Stripes)
    return Smooth(0.35f, 0.75f,
                  std::sin(p.z * 62 + 3.2f * Noise(p.z * 9 + 50, p.y * 14 + 50, 96) + p.y * 12));
  return Smooth(0.58f, 0.68f, Noise(p.z * 34 + 60, p.y * 34 + p.x * 20 + 60, 97));
}

// Fur lies in tufts, dark along the back and light below.
Color Fur(const Coat& coat, const Spot& s) {
  const Vec3 p = s.place;
  // Hair is finest across y, so it shows as strands lying along the body. The added 60 and 90 keep
  // the noise's coordinates positive as far back as the tail's tip at z = -0.79.
  const float tuft = Noise(p.z * 26 + 60, p.y * 50 + p.x * 30 + 60, 94),
              hair = Noise(p.z * 60 + 90, p.y * 190 + p.x * 90 + 90, 95);
  // The noise shifts the borders between the three tones, so the dark back ends in tufts, not in a
  // line. Dark begins at 0.30 and is full at 0.75, light begins at -0.35, and between them the
  // plain fur shows.
  const float up = s.normal.y + 0.35f * (tuft - 0.5f);
  Color color = Lerp(coat.fur, coat.dark, SmoothStep((up - 0.30f) / 0.45f));
  color = Lerp(color, coat.light, SmoothStep((-up - 0.35f) / 0.4f));
  color = Lerp(color, coat.dark, Marking(coat.pattern, p));
  return Shade(color, 0.78f + 0.28f * tuft + 0.20f * hair);
}

void AddTrunk(FigureSkin& skin, const Skeleton& bones, const Coat& coat) {
  // `up` and `down` are separate heights above and below the hoop's middle, which is how the chest
  // at z = 0.16 reaches 0.165 down but only 0.128 up. A hoop of zero size closes a tube; the
  // neck's end is left open because it lies inside the head.
  const auto ring = [](float z, float y, float width, float up, float down) {
    return Hoop{{0, y, z}, width, up, down, 2.1f};
  };
  // Along the body from the tail to the neck: the chest is deep, the belly drawn in.
  skin.Add({.cells = {14, 13},
            .shape = Tube(
                {ring(-0.425f, 0.565f, 0, 0, 0), ring(-0.405f, 0.560f, 0.055f, 0.055f, 0.07f),
                 ring(-0.33f, 0.535f, 0.106f, 0.088f, 0.110f), ring(-0.22f, 0.540f, 0.108f, 0.088f, 0.098f),
                 ring(-0.10f, 0.550f, 0.100f, 0.084f, 0.092f), ring(0.05f, 0.540f, 0.122f, 0.104f, 0.150f),
                 ring(0.16f, 0.545f, 0.128f, 0.128f, 0.165f), ring(0.24f, 0.590f, 0.122f, 0.130f, 0.160f),
                 ring(0.30f, 0.640f, 0.110f, 0.112f, 0.142f), ring(0.355f, 0.685f, 0.094f, 0.090f, 0.112f),
                 ring(0.40f, 0.715f, 0.070f, 0.066f, 0.075f)},
                {0, 1, 0}),
            .paint = [=](const Spot& s) { return Fur(coat, s); },
            .bones = Along(bones, {"Pelvis", "Spine", "Spine2", "Neck", "Head"}, 0.06f),
            .pixels = {176, 160}});
  const auto tail = [](float z, float y, float size) { return Hoop{{0, y, z}, size * 0.85f, size, size}; };
  skin.Add({.cells = {8, 8},
            .shape = Tube(
                {tail(-0.38f, 0.585f, 0.020f), tail(-0.44f, 0.585f, 0.030f), tail(-0.53f, 0.550f, 0.045f),
                 tail(-0.63f, 0.505f, 0.050f), tail(-0.72f, 0.462f, 0.034f), tail(-0.79f, 0.430f, 0)},
                {0, 1, 0}),
            .paint =
                [=](const Spot& s) {
                  const Color color = Fur(coat, s);
                  return s.at.y > 0.80f ? Lerp(color, coat.light, SmoothStep((s.at.y - 0.80f) * 14)) : color;
                },
            .bones = Along(bones, {"Pelvis", "Tail1", "Tail2", "Tail3"}, 0.04f),
            .pixels = {48, 64}});
}

// Works in the head's own measures, the ones `ring` in AddHead takes before scaling, so eyes and
// muzzle keep their places if headSize or headPlace changes.
Color FaceFur(const Coat& coat, const Spot& s) {
  const auto& [fur, dark, light, pattern] = coat;
  const Vec3 p = (s.place - headPlace) / headSize;
  // Both sides share one formula: with x made positive, one eye is painted twice.
  const float aside = std::abs(p.x);
  Color color = Fur(coat, s);
  const float muzzle = SmoothStep((p.z - 0.045f) / 0.05f);
  color = Lerp(color, Shade(light, 0.95f), 0.85f * muzzle * SmoothStep((0.022f - p.y) / 0.02f));
  color = Lerp(color, Shade(dark, 1.2f), 0.75f * muzzle * SmoothStep((p.y - 0.006f) / 0.014f));
  // Measured from the eye's middle at (0.040, 0.030). The slant lifts the outer corner: 0.010
  // further out the eye's axis is 0.0035 higher.
  const Vec2 eye{aside - 0.040f, p.y - 0.030f - 0.35f * (aside - 0.040f)};
  // Without the bounds on z the back of the skull would get eyes as well, since only x and y place
  // them.
  if (p.z > 0.02f && p.z < 0.10f) {
    // From large to small, each over the last: a light fleck above, the dark rim, the iris, the
    // pupil and the glint. Another order would bury the small ones.
    color = Lerp(color, light, 0.55f * Spotted(eye - Vec2(-0.008f, 0.016f), {0.011f, 0.005f}, 0.8f));
    color = Lerp(color, {0.06f, 0.04f, 0.04f}, Spotted(eye, {0.0150f, 0.0085f}, 0.35f));
    color = Lerp(color, {0.90f, 0.58f, 0.15f}, Spotted(eye + Vec2(0, 0.0008f), {0.0098f, 0.0056f}, 0.35f));
    color = Lerp(color, {0.04f, 0.03f, 0.03f}, Spotted(eye + Vec2(0, 0.0008f), Vec2(0.0042f), 0.4f));
    color = Lerp(color, {1, 1, 1}, Spotted(eye - Vec2(0.002f, 0.0018f), Vec2(0.0020f), 0.5f));
  }
  return color;
}

void AddHead(FigureSkin& skin, const Skeleton& bones, const Coat& coat) {
  const int head = bones.Find("Bip01 Head"), jaw = bones.Find("Bip01 Jaw");
  // Hoops are given relative to headPlace and scaled by headSize, so the muzzle's end at 0.161
  // lies at z = 0.405 + 0.206 = 0.611.
  const auto ring = [](float z, float y, float width, float up, float down) {
    return Hoop{headPlace + Vec3(0, y, z) * headSize, width * headSize, up * headSize, down * headSize, 2.3f};
  };
  skin.Add({.cells = {14, 13},
            .shape = Tube(
                {ring(-0.075f, 0.000f, 0, 0, 0), ring(-0.065f, 0.004f, 0.048f, 0.042f, 0.045f),
                 ring(-0.020f, 0.012f, 0.070f, 0.058f, 0.058f), ring(0.025f, 0.014f, 0.069f, 0.054f, 0.052f),
                 ring(0.058f, 0.006f, 0.056f, 0.040f, 0.036f), ring(0.088f, -0.002f, 0.041f, 0.029f, 0.022f),
                 ring(0.125f, -0.005f, 0.035f, 0.025f, 0.018f), ring(0.152f, -0.006f, 0.028f, 0.021f, 0.015f),
                 ring(0.161f, -0.007f, 0, 0, 0)},
                {0, 1, 0}),
            .paint = [=](const Spot& s) { return FaceFur(coat, s); },
            .bones = Fixed(head),
            .pixels = {160, 128}});
  // The nose
  skin.Add({.cells = {7, 4},
            .shape = Tube(
                {ring(0.144f, 0.008f, 0.004f, 0.003f, 0.003f), ring(0.148f, 0.007f, 0.015f, 0.010f, 0.009f),
                 ring(0.163f, 0.005f, 0.014f, 0.009f, 0.009f), ring(0.170f, 0.004f, 0, 0, 0)},
                {0, 1, 0}),
            .paint =
                [=](const Spot& s) {
                  return Shade({0.13f, 0.10f, 0.10f}, 1 + 1.6f * SmoothStep((s.normal.y - 0.5f) * 2));
                },
            .bones = Fixed(head),
            .pixels = {24, 16}});
  // The lower jaw is a tube of its own, bound to the jaw bone alone, so the mouth can open. Its
  // upper side is painted as the inside of the mouth.
  skin.Add({.cells = {8, 6},
            .shape = Tube(
                {ring(0.020f, -0.034f, 0.030f, 0.012f, 0.012f), ring(0.060f, -0.034f, 0.030f, 0.012f, 0.012f),
                 ring(0.100f, -0.031f, 0.026f, 0.008f, 0.011f), ring(0.136f, -0.028f, 0.019f, 0.006f, 0.008f),
                 ring(0.145f, -0.027f, 0, 0, 0)},
                {0, 1, 0}),
            .paint =
                [=](const Spot& s) {
                  return s.normal.y > 0.3f ? Color{0.55f, 0.22f, 0.20f} : Shade(coat.light, 0.86f);
                },
            .bones = Fixed(jaw),
            .pixels = {32, 32}});
  // `up` runs from the root at 0 to the tip at 1 and leans the ear outwards as it rises. The
  // lowest hoop, at -0.1, sinks the open end into the skull.
  const auto ear = [](float up, float wide) {
    return Hoop{
        headPlace + Vec3(0.044f + 0.024f * up, 0.042f + 0.080f * up, -0.022f + 0.004f * up) * headSize,
        0.030f * wide * headSize, 0.008f * wide * headSize, 0.014f * wide * headSize, 1.7f};
  };
  skin.Add({.cells = {6, 4},
            .shape = Tube({ear(1, 0), ear(0.7f, 0.58f), ear(0.3f, 1), ear(-0.1f, 1.05f)}),
            .paint =
                [=](const Spot& s) {
                  return std::abs(s.at.x - 0.5f) < 0.15f && s.at.y > 0.2f
                             ? Color{0.46f, 0.31f, 0.25f}
                             : Shade(coat.dark, 1.5f + 0.8f * s.at.y);
                },
            .bones = Fixed(head),
            .pixels = {32, 32},
            .both = true});
  // Tufts stand off the cheeks.
  for (const auto& [y, z, length] : {std::tuple{-0.008f, 0.000f, 0.062f}, {-0.034f, -0.008f, 0.056f}}) {
    const auto tuft = [&](float t, float wide) {
      return Hoop{
          headPlace +
              Vec3(0.046f + length * 0.75f * t, y - 0.45f * length * t, z - 0.55f * length * t) * headSize,
          0.014f * wide * headSize, 0.022f * wide * headSize, 0.022f * wide * headSize};
    };
    skin.Add({.cells = {5, 3},
              .shape = Tube({tuft(1, 0), tuft(0.55f, 0.6f), tuft(0, 1)}),
              .paint = [=](const Spot& s) { return Lerp(Fur(coat, s), coat.light, 0.45f * s.at.y); },
              .bones = Fixed(head),
              .pixels = {24, 24},
              .both = true});
  }
}

// Shapes the legs at positive x, the front one first; `both` covers the other side. Hoops run from
// the top of the leg down to the sole, where the last ones share y = 0 and shrink to nothing to
// close it flat.
void AddLegs(FigureSkin& skin, const Skeleton& bones, const Coat& coat) {
  const auto add = [&](const std::vector<Hoop>& rings, std::initializer_list<const char*> chain) {
    skin.Add(
        {.cells = {8, 11},
         .shape = Tube(rings),
         .paint =
             [=](const Spot& s) {
               // The normal's y is replaced by a value from the height: 0 below 0.52, rising to 1
               // at 0.645. Otherwise the tops of the paws would get the back's dark fur. Below
               // 0.20 the leg fades to light.
               const Color color = Lerp(
                   Fur(coat, {s.at, s.place, {s.normal.x, SmoothStep((s.place.y - 0.52f) * 8), s.normal.z}}),
                   Shade(coat.light, 0.9f), 0.7f * SmoothStep((0.20f - s.place.y) / 0.12f));
               const float claw = std::abs(std::sin(s.at.x * 25)) * SmoothStep((0.03f - s.place.y) * 60);
               return Shade(color, 1 - 0.35f * claw);
             },
         .bones = Along(bones, chain, 0.035f),
         .pixels = {48, 96},
         .both = true});
  };
  const auto ring = [](float y, float z, float width, float front, float back) {
    return Hoop{{legAside - (y > 0.45f ? 0.02f : 0), y, z}, width, front, back, 2.2f};
  };
  add({ring(0.62f, 0.18f, 0.01f, 0.02f, 0.02f), ring(0.55f, 0.180f, 0.054f, 0.066f, 0.070f),
       ring(0.44f, 0.165f, 0.050f, 0.056f, 0.058f), ring(0.34f, 0.140f, 0.036f, 0.040f, 0.040f),
       ring(0.25f, 0.145f, 0.027f, 0.030f, 0.030f), ring(0.15f, 0.158f, 0.023f, 0.025f, 0.025f),
       ring(0.08f, 0.165f, 0.023f, 0.026f, 0.025f), ring(0.045f, 0.180f, 0.032f, 0.044f, 0.030f),
       ring(0.012f, 0.186f, 0.034f, 0.050f, 0.034f), ring(0.0f, 0.186f, 0.028f, 0.044f, 0.028f),
       ring(0.0f, 0.186f, 0, 0, 0)},
      {"Spine2", "R UpperArm", "R Forearm", "R Hand"});
  add({ring(0.62f, -0.28f, 0.01f, 0.02f, 0.02f), ring(0.55f, -0.285f, 0.052f, 0.078f, 0.078f),
       ring(0.44f, -0.265f, 0.052f, 0.082f, 0.072f), ring(0.35f, -0.235f, 0.040f, 0.052f, 0.060f),
       ring(0.27f, -0.290f, 0.029f, 0.034f, 0.040f), ring(0.19f, -0.360f, 0.023f, 0.026f, 0.028f),
       ring(0.11f, -0.352f, 0.021f, 0.023f, 0.023f), ring(0.045f, -0.325f, 0.031f, 0.042f, 0.028f),
       ring(0.012f, -0.318f, 0.033f, 0.050f, 0.032f), ring(0.0f, -0.318f, 0.028f, 0.044f, 0.028f),
       ring(0.0f, -0.318f, 0, 0, 0)},
      {"Pelvis", "R Thigh", "R Calf", "R Hock", "R Foot"});
}

void AddDog(FigureSkin& skin, const Skeleton& bones, const Coat& coat) {
  AddTrunk(skin, bones, coat);
  AddHead(skin, bones, coat);
  AddLegs(skin, bones, coat);
}

void AddCollar(FigureSkin& skin, const Skeleton& bones, const Color& leather) {
  const auto collar = [](float z, float y, float size) {
    return Hoop{{0, y, z}, 0.118f * size, 0.118f * size, 0.146f * size};
  };
  skin.Add(
      {.cells = {14, 3},
       .shape = Tube({collar(0.262f, 0.612f, 1), collar(0.268f, 0.617f, 1.09f), collar(0.292f, 0.635f, 1.06f),
                      collar(0.300f, 0.642f, 0.97f)},
                     {0, 1, 0}),
       .paint =
           [=](const Spot& s) { return std::sin(s.at.x * 75) > 0.2f ? Metal(gold, s) : Leather(leather, s); },
       .bones = Along(bones, {"Spine2", "Neck", "Head"}, 0.06f),
       .pixels = {96, 16}});
}

// A blanket over the back with a seat on it, and a collar.
void AddSaddle(FigureSkin& skin, const Skeleton& bones, const Color& color) {
  constexpr Color leather{0.34f, 0.20f, 0.12f};
  const auto binding = Along(bones, {"Pelvis", "Spine", "Spine2"}, 0.06f);
  skin.Add({.cells = {14, 6},
            .shape =
                [](Vec2 at) {
                  // An arc of 225 degrees across the back, from -112.5 at one side over 0 at the
                  // top to 112.5 at the other, so the blanket reaches a little past the middle of
                  // the flanks.
                  const float around = (at.x - 0.5f) * glm::radians(225.f), z = glm::mix(0.13f, -0.17f, at.y);
                  const float deep = 0.03f * SmoothStep((z + 0.05f) / 0.12f);  // as the chest is
                  return Vec3(std::sin(around) * (0.122f + deep / 2),
                              0.545f + std::cos(around) * (0.105f + deep), z);
                },
            .paint =
                [=](const Spot& s) {
                  const float rim = std::max(std::abs(s.at.x - 0.5f), std::abs(s.at.y - 0.5f));
                  return rim > 0.44f ? Metal(gold, s) : Cloth(color, s, 0.6f);
                },
            .bones = binding,
            .pixels = {112, 64}});
  // The seat's top is at 0.727 at the back, 0.677 in the middle and 0.731 in front, so a rider
  // sits in a hollow.
  const auto ring = [](float z, float y, float width, float up) {
    return Hoop{{0, y, z}, width, up, 0.03f, 2.6f};
  };
  skin.Add({.cells = {12, 8},
            .shape = Tube({ring(-0.125f, 0.672f, 0, 0), ring(-0.120f, 0.675f, 0.070f, 0.052f),
                           ring(-0.095f, 0.665f, 0.072f, 0.034f), ring(-0.02f, 0.655f, 0.058f, 0.022f),
                           ring(0.055f, 0.672f, 0.050f, 0.030f), ring(0.075f, 0.685f, 0.040f, 0.046f),
                           ring(0.082f, 0.685f, 0, 0)},
                          {0, 1, 0}),
            .paint = [=](const Spot& s) { return Leather(leather, s); },
            .bones = binding,
            .pixels = {80, 64}});
  AddCollar(skin, bones, leather);
}

}  // namespace

// All places are in the model's space, not relative to the parent. A parent is added before its
// children because Add needs its index, and GrowPart relies on that order.
Skeleton DogBones() {
  Skeleton bones;
  const int root = bones.Add("Bip01", -1, {0, 0.55f, -0.26f});
  const int pelvis = bones.Add("Bip01 Pelvis", root, {0, 0.55f, -0.26f});
  const int spine = bones.Add("Bip01 Spine", pelvis, {0, 0.56f, -0.08f});
  const int chest = bones.Add("Bip01 Spine2", spine, {0, 0.56f, 0.10f});
  const int neck = bones.Add("Bip01 Neck", chest, {0, 0.61f, 0.27f});
  const int head = bones.Add("Bip01 Head", neck, headPlace);
  bones.Add("Bip01 Jaw", head, headPlace + Vec3(0, -0.030f, 0.045f));
  int tail = pelvis;
  // Each tail bone hangs on the one before. Cub counts on the three having indices in a row, so
  // nothing may be added between them.
  for (int i = 0; i < 3; ++i) {
    const float out = static_cast<float>(i);
    tail = bones.Add("Bip01 Tail" + std::to_string(i + 1), tail,
                     {0, 0.595f - 0.045f * out, -0.40f - 0.105f * out});
  }
  for (const bool left : {false, true}) {
    const auto add = [&](const char* name, int parent, float y, float z) {
      return bones.Add((left ? "Bip01 L " : "Bip01 R ") + std::string(name), parent,
                       {left ? -legAside : legAside, y, z});
    };
    const int wrist =
        add("Hand", add("Forearm", add("UpperArm", chest, 0.50f, 0.19f), 0.315f, 0.130f), 0.080f, 0.165f);
    add("Finger0", wrist, 0.025f, 0.20f);
    const int hock =
        add("Hock", add("Calf", add("Thigh", pelvis, 0.50f, -0.285f), 0.335f, -0.205f), 0.185f, -0.370f);
    add("Foot", hock, 0.030f, -0.325f);
  }
  return bones;
}

Model WildDog(const std::string& texture) {
  const Skeleton bones = DogBones();
  FigureSkin skin(bones);
  AddDog(skin, bones, {});
  return Finish(bones, skin, texture, 512);
}

Model SaddledDog(const Coat& coat, const Color& saddle, const std::string& texture) {
  Skeleton bones = DogBones();
  // The saddle bone must be in before the skin and Finish are given the skeleton; it hangs on the
  // spine at the height of the seat.
  bones.Add("saddle", bones.Find("Bip01 Spine"), {0, 0.672f, -0.02f});
  FigureSkin skin(bones);
  AddDog(skin, bones, coat);
  AddSaddle(skin, bones, saddle);
  return Finish(bones, skin, texture, 512);
}

// Scales places by `size` and time by `slower`: at 1.5 a key at 2 s moves to 3 s, and the whole
// length grows with it, so the keys still fit. The figure comes by value, so the caller's own
// stays as it was.
Figure Resized(Figure figure, float size, float slower) {
  for (FigureBone& bone : figure.bones) bone.position *= size;
  for (FigurePart& part : figure.parts)
    for (FigureVertex& vertex : part.vertices) vertex.position *= size;
  figure.seconds *= slower;
  for (FigureTrack& track : figure.tracks)
    for (FigureKey& key : track.keys) key.position *= size, key.time *= slower;
  return figure;
}

namespace {

float PartOf(const FigureVertex& vertex, const std::function<bool(int bone)>& belongs) {
  float sum = 0;
  for (size_t i = 0; i < vertex.bones.size(); ++i) sum += belongs(vertex.bones[i]) ? vertex.weights[i] : 0;
  return sum;
}

}  // namespace

void GrowPart(Model& model, const Skeleton& bones, const std::string& bone, Vec3 middle, float size) {
  const int root = bones.Find(bone);
  // Climbs the parents until the index is no longer above root's. This works because parents have
  // lower indices than their children.
  const auto hangsOn = [&](int each) {
    for (; each > root; each = bones.Bones()[size_t(each)].parent) {
    }
    return each == root;
  };
  for (FigurePart& part : model.figure.parts)
    for (FigureVertex& vertex : part.vertices)
      vertex.position =
          glm::mix(vertex.position, middle + (vertex.position - middle) * size, PartOf(vertex, hangsOn));
}

Model Cub(const Coat& coat, const Color& collar, float thickTail, const std::string& texture) {
  const Skeleton bones = DogBones();
  FigureSkin skin(bones);
  AddDog(skin, bones, coat);
  AddCollar(skin, bones, collar);
  Model cub = Finish(bones, skin, texture, 512);
  GrowPart(cub, bones, "Bip01 Head", headPlace, 1.62f);
  const int tail = bones.Find("Bip01 Tail1");
  for (FigureVertex& vertex : cub.figure.parts[0].vertices) {
    const float ofTail = PartOf(vertex, [=](int bone) { return bone >= tail && bone < tail + 3; });
    // 0 at the tail's root, z = -0.38, and 1 at its tip, z = -0.79, as in AddTrunk.
    const float along = std::clamp((-0.38f - vertex.position.z) / 0.41f, 0.f, 1.f);
    // A straight line is used for the tail's curved middle. It keeps the vertex's own z, so the
    // tail gets thicker but no longer.
    const Vec3 axis{0, glm::mix(0.585f, 0.430f, along), vertex.position.z};
    vertex.position = glm::mix(vertex.position, axis + (vertex.position - axis) * thickTail, ofTail);
  }
  return cub;
}
