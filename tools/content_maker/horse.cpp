/*
 * Builds a horse or a reindeer from formulas: bones, surface, painted colors and tack. Horse makes
 * the skeleton, then calls the Add functions, which hand the FigureSkin parts made of a shape over
 * the unit square, a paint for its spots and a binding to bones; Finish turns these into the
 * Model. Mane, saddle cloth, girth and breast strap lie on points sampled from Trunk(), and the
 * head's parts are placed from `poll`, so a change to either moves what rests on it. Parts marked
 * `both` are described for one side only.
 */
#include "horse.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

constexpr Color gold{0.84f, 0.62f, 0.26f}, leather{0.30f, 0.17f, 0.10f}, linen{0.90f, 0.86f, 0.76f};
constexpr float legAside = 0.145f;
constexpr Vec3 poll{0, 1.755f, 0.905f};                           // where the head begins
// The two stand at right angles and are almost of length 1, so a dot product with them reads as
// metres. Turn both together; the front {0, 0.68f, 0.73f} given to the tubes of head and forelock
// is `brow` again.
constexpr Vec3 faceWay{0, -0.73f, 0.68f}, brow{0, 0.68f, 0.73f};  // along the face, and out of it

// Along the body from the tail to the head, and each ring's sizes to the back and to the belly.
const std::function<Vec3(Vec2)>& Trunk() {
  const auto ring = [](float z, float y, float width, float up, float down) {
    return Hoop{{0, y, z}, width, up, down, 2.15f};
  };
  // Built on the first call and kept, since the things that lie on the body sample it over and
  // over. Across, 0.5 is the back and 0 and 1 meet at the belly; along, 0 is the tail end and 1
  // the head end. The first ring has no size and closes the rump.
  static const auto shape =
      Tube({ring(-0.857f, 1.10f, 0, 0, 0), ring(-0.844f, 1.10f, 0.085f, 0.095f, 0.11f),
            ring(-0.774f, 1.09f, 0.180f, 0.170f, 0.180f), ring(-0.644f, 1.09f, 0.245f, 0.215f, 0.215f),
            ring(-0.452f, 1.085f, 0.262f, 0.228f, 0.238f), ring(-0.226f, 1.07f, 0.280f, 0.200f, 0.285f),
            ring(0.02f, 1.06f, 0.290f, 0.192f, 0.320f), ring(0.26f, 1.07f, 0.262f, 0.240f, 0.335f),
            ring(0.44f, 1.10f, 0.226f, 0.245f, 0.325f), ring(0.575f, 1.19f, 0.180f, 0.238f, 0.285f),
            ring(0.680f, 1.32f, 0.132f, 0.212f, 0.220f), ring(0.770f, 1.46f, 0.104f, 0.182f, 0.172f),
            ring(0.850f, 1.59f, 0.090f, 0.150f, 0.142f), ring(0.905f, 1.70f, 0.078f, 0.112f, 0.112f),
            ring(0.930f, 1.76f, 0.050f, 0.060f, 0.070f)},
           {0, 1, 0});
  return shape;
}

// Short hair over muscles, that shines where it looks up.
Color Coat(const HorseLook& look, const Spot& s, const Color& color) {
  const Vec3 p = s.place;
  // The added 60 and 90 keep the noise coordinates above 0 over the whole body: at the rump, z *
  // 55 + 90 is still about 43.
  const float muscle = Layered(p.z * 5 + 60, p.y * 6 + p.x * 3 + 60, 3, 101);
  const float hair = Noise(p.z * 55 + 90, p.y * 170 + p.x * 80 + 90, 102);
  // The sheen is full where the normal's y is 0.55, on the upper flank, and falls to about 0.06 on
  // top, where y is 1, as 14 * 0.45 * 0.45 is about 2.8.
  const float up = s.normal.y, sheen = std::exp(-14 * (up - 0.55f) * (up - 0.55f));
  Color shown = Shade(color, 0.74f + 0.30f * muscle + 0.10f * hair + 0.24f * sheen);
  if (look.dapples > 0) {
    // Patches where the noise climbs from 0.52 to 0.72 get up to 28 percent lighter; `dapples`
    // scales how much of that shows.
    const float spots = Noise(p.z * 17 + 40, p.y * 17 + p.x * 6 + 40, 103);
    shown = Lerp(shown, Shade(shown, 1.28f), look.dapples * Smooth(0.52f, 0.72f, spots));
  }
  return shown;
}

Paint Strands(const Color& color) {  // hair along the picture's height
  return [color](const Spot& s) {
    // The noise changes fast across and slowly along, 42 against 3, which draws it out into
    // streaks. A shape painted with this must therefore let its hair run along at.y.
    const float strand = Noise(s.at.x * 42 + 7, s.at.y * 3, 104), fine = Noise(s.at.x * 120, s.at.y * 5, 105);
    const float shine = SmoothStep((s.normal.y - 0.1f) * 1.4f);
    return Shade(color, 0.70f + 0.55f * strand + 0.25f * fine + 0.45f * shine);
  };
}

void AddTrunk(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  skin.Add({.cells = {18, 24},
            .shape = Trunk(),
            .paint =
                [=](const Spot& s) {
                  // The edges are given in reverse: full on the midline of the back, gone 0.035 to
                  // either side of it.
                  const float back = Smooth(0.035f, 0.0f, std::abs(s.at.x - 0.5f));  // a stripe along it
                  const float belly = SmoothStep((-s.normal.y - 0.35f) * 1.6f);
                  Color color = Lerp(look.coat, look.points, 0.30f * back);
                  color = Lerp(color, Shade(look.coat, 1.25f), 0.35f * belly);
                  // Coat comes last, so that muscles, hair and dapples also show on the stripe and
                  // the belly.
                  return Coat(look, s, color);
                },
            .bones = Along(bones, {"Pelvis", "Spine", "Spine2", "Neck", "Neck2", "Head"}, 0.13f),
            .pixels = {272, 368}});
}

void AddMane(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  // Along is given the names without the "Bip01 " that HorseBones puts before them; Find is given
  // them whole.
  const auto binding = Along(bones, {"Spine2", "Neck", "Neck2", "Head"}, 0.10f);
  for (const bool over : {false, true}) {  // in two layers
    // at.x runs along the neck towards the head, at.y from the crest down to the tips of the hair.
    const auto lies = [over](Vec2 at) {
      const float along = glm::mix(0.60f, 0.975f, at.x);
      // Makes the tips ragged, around 0.84 of the full length. The upper layer reads the noise 3.5
      // further on, so its tips do not repeat those beneath.
      const float tip = 0.84f + 0.30f * (Noise(at.x * 17 + (over ? 3.5f : 0), 1, 107) - 0.5f);
      // The mane grows from nothing over its first fifth, so it does not begin with a step. The
      // upper layer hangs only 0.70 as far and leaves the lower one in sight.
      const float rise = SmoothStep(at.x * 5) * (over ? 0.70f : 1.f);
      // A share of the way around the trunk. At the head end with a tip of 0.84 the lower layer
      // reaches 0.205 * 0.84 * 1.4 = 0.24, almost half of the 0.5 from crest to belly.
      const float around = at.y * 0.205f * rise * tip * (0.85f + 0.55f * at.x);
      const Vec3 place = Trunk()({0.5f - around, along}),
                 middle = (Trunk()({0, along}) + Trunk()({0.5f, along})) * 0.5f;
      // How far the hair stands off the neck: in the lower layer about 23 mm at the crest and 6 mm
      // at the tips. The max keeps the root from a negative number should at.y pass 1.
      const float thick = (over ? 0.030f : 0.017f) * (0.35f + std::sqrt(std::max(0.f, 1 - at.y)));
      return place + Normalized(place - middle) * thick;
    };
    skin.Add({.cells = {26, 4},
              .shape = lies,
              .paint =
                  [=, strands = Strands(look.points)](const Spot& s) {
                    // Scaling the spot makes the strands narrower and longer than those of the
                    // tail. The paint itself is made once, in the capture, and not for each spot.
                    return strands({{s.at.x * 1.6f, s.at.y * 0.6f}, s.place, s.normal});
                  },
              .bones = binding,
              .pixels = {208, 56},
              .both = true});
  }
  // Between the ears, down the forehead.
  const auto lock = [](float down, float out, float size) {
    return Hoop{poll + faceWay * down + brow * out, 0.040f * size, 0.016f * size, 0.016f * size};
  };
  // The tuft starts behind the poll, stands off the forehead by 7 to 8 cm from the middle of the
  // face and ends in a point 0.19 down it, where the size is 0.
  skin.Add({.cells = {7, 6},
            .shape = Tube({lock(-0.045f, 0.020f, 0.4f), lock(-0.02f, 0.070f, 0.9f), lock(0.05f, 0.084f, 1),
                           lock(0.12f, 0.083f, 0.75f), lock(0.19f, 0.076f, 0)},
                          {0, 0.68f, 0.73f}),
            .paint = Strands(look.points),
            .bones = Fixed(bones.Find("Bip01 Head")),
            .pixels = {40, 48}});
}

void AddTail(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  const auto ring = [](float y, float z, float size) {
    return Hoop{{0, y, z}, 0.062f * size, 0.050f * size, 0.055f * size};
  };
  // From the root on the rump down to a tip 0.31 above the ground. The rings have to stay near the
  // tail bones that HorseBones sets from y 1.245 to 0.73, or the hair bends in the wrong places.
  skin.Add(
      {.cells = {10, 12},
       .shape = Tube({ring(1.250f, -0.80f, 0.5f), ring(1.225f, -0.87f, 0.66f), ring(1.13f, -0.925f, 0.90f),
                      ring(0.98f, -0.945f, 1.15f), ring(0.78f, -0.95f, 1.30f), ring(0.58f, -0.945f, 1.10f),
                      ring(0.42f, -0.935f, 0.66f), ring(0.31f, -0.93f, 0)}),
       .paint = Strands(look.points),
       .bones = Along(bones, {"Pelvis", "Tail1", "Tail2", "Tail3", "Tail4"}, 0.07f),
       .pixels = {88, 152}});
}

// ---- What a reindeer has instead of mane and long tail

constexpr Color fleece{0.90f, 0.87f, 0.81f};

void AddAntlers(FigureSkin& skin, const Skeleton& bones) {
  const auto at = [](Vec3 from, float size) { return Hoop{poll + from, size, size, size}; };
  const Binding head = Fixed(bones.Find("Bip01 Head"));
  const auto add = [&](std::vector<Hoop> rings, Vec3 front) {
    // Rows grow with the rings in whole numbers: 6 rings give 15 rows, 4 give 10 and 3 give 7. The
    // size is read before the rings are moved away below, because the initializers run in their
    // written order; keep `cells` ahead of `shape`.
    skin.Add({.cells = {6, 5 * static_cast<int>(rings.size()) / 2},
              .shape = Tube(std::move(rings), front),
              .paint =
                  [](const Spot& s) {
                    // Dark up to 0.25 above the poll, then lighter until 0.85 above it, so the
                    // tines match the beam at the same height.
                    const float tip = SmoothStep((s.place.y - poll.y - 0.25f) / 0.6f);
                    const Color horn = Lerp({0.44f, 0.31f, 0.20f}, {0.88f, 0.78f, 0.62f}, tip);
                    return Shade(horn, 0.80f + 0.30f * Noise(s.at.x * 6, s.at.y * 26, 108));
                  },
              .bones = head,
              .pixels = {24, 72},
              .shadow = 0.3f,
              .both = true});
  };
  // The main beam, listed like the tines from its tip of size 0 down to the root. The last ring of
  // each tine further down lies on this line, for example {0.08, 0.10, -0.05} between the two
  // lowest rings here, so a moved beam leaves its tines in the air unless they move too.
  add({at({0.26f, 0.86f, 0.12f}, 0), at({0.28f, 0.76f, 0.03f}, 0.013f), at({0.30f, 0.58f, -0.09f}, 0.018f),
       at({0.24f, 0.38f, -0.16f}, 0.021f), at({0.13f, 0.19f, -0.11f}, 0.024f),
       at({0.04f, 0.03f, -0.01f}, 0.027f)},
      {0, 0, 1});
  add({at({0.06f, 0.34f, 0.22f}, 0), at({0.08f, 0.25f, 0.16f}, 0.011f), at({0.09f, 0.17f, 0.04f}, 0.015f),
       at({0.08f, 0.10f, -0.05f}, 0.018f)},
      {0, 1, 0});  // over the brow
  add({at({0.42f, 0.74f, -0.22f}, 0), at({0.38f, 0.64f, -0.20f}, 0.011f), at({0.30f, 0.54f, -0.12f}, 0.015f)},
      {0, 0, 1});
  add({at({0.36f, 0.50f, -0.32f}, 0), at({0.31f, 0.44f, -0.27f}, 0.011f), at({0.22f, 0.35f, -0.15f}, 0.016f)},
      {0, 0, 1});
  add({at({0.40f, 0.84f, 0.00f}, 0), at({0.36f, 0.78f, -0.01f}, 0.010f), at({0.28f, 0.70f, -0.02f}, 0.013f)},
      {0, 0, 1});
}

void AddRuff(FigureSkin& skin, const Skeleton& bones) {
  const auto ring = [](float y, float z, float size) {
    return Hoop{{0, y, z}, 0.100f * size, 0.095f * size, 0.085f * size};
  };
  // Closed by rings of size 0 at both ends and widest at y 1.13, with 12.5 cm to each side. It
  // follows the same bones as the mane whose place it takes.
  skin.Add({.cells = {12, 12},
            .shape = Tube({ring(1.60f, 0.90f, 0), ring(1.53f, 0.93f, 0.65f), ring(1.42f, 0.92f, 1.0f),
                           ring(1.28f, 0.87f, 1.20f), ring(1.13f, 0.80f, 1.25f), ring(0.98f, 0.72f, 1.05f),
                           ring(0.86f, 0.67f, 0.55f), ring(0.80f, 0.65f, 0)}),
            .paint = Strands(fleece),
            .bones = Along(bones, {"Spine2", "Neck", "Neck2", "Head"}, 0.10f),
            .pixels = {104, 128}});
}

void AddShortTail(FigureSkin& skin, const Skeleton& bones) {
  const auto ring = [](float y, float z, float size) {
    return Hoop{{0, y, z}, 0.060f * size, 0.045f * size, 0.045f * size};
  };
  // Bound to the first tail bone only. The skeleton still has the other three, but they move
  // nothing on a reindeer.
  skin.Add({.cells = {8, 6},
            .shape = Tube({ring(1.25f, -0.79f, 0.4f), ring(1.22f, -0.87f, 0.9f), ring(1.14f, -0.91f, 1.2f),
                           ring(1.06f, -0.92f, 0.8f), ring(1.01f, -0.92f, 0)}),
            .paint = Strands(fleece),
            .bones = Along(bones, {"Pelvis", "Tail1"}, 0.07f),
            .pixels = {48, 48}});
}

// Turns each spot into metres from the poll, along the face, out of it and aside, and lays the
// marks over one another; a later one covers an earlier one, so their order matters.
Color Face(const HorseLook& look, const Spot& s) {
  const Vec3 from = s.place - poll;
  const float along = glm::dot(from, faceWay), out = glm::dot(from, brow), aside = std::abs(from.x);
  Color color = Coat(look, s, look.coat);
  const float muzzle = SmoothStep((along - 0.40f) / 0.12f);
  color = Lerp(color, Shade(look.points, 1.7f), 0.85f * muzzle);
  // Half the width of the blaze: 24 mm at the poll, slightly less further down, and up to 16 mm
  // more around 0.11, where it swells to a star.
  const float wide = 0.024f - 0.010f * along + 0.016f * Spotted({along - 0.11f, from.x}, {0.05f, 0.04f}, 1);
  // Soft over 10 mm at the sides, and fading out along the last 7 cm before 0.47.
  const float blaze = SmoothStep((wide - aside) / 0.010f + 0.5f) * SmoothStep((0.47f - along) * 14);
  if (out > 0.02f && !look.reindeer) color = Lerp(color, {0.93f, 0.91f, 0.87f}, blaze);
  // Comes before the nostrils, so that they stay dark on a red nose as well.
  if (look.redNose) color = Lerp(color, {0.95f, 0.08f, 0.06f}, SmoothStep((along - 0.50f) / 0.03f));
  // The hollow around the eye. It has to stay where AddHead sets the eyeball, also at 0.150 along
  // the face.
  color = Shade(color, 1 - 0.35f * Spotted({along - 0.150f, out - 0.012f}, {0.046f, 0.036f}, 0.9f));
  // The comparison counts as 0 or 1 and keeps the nostrils off the middle of the nose.
  color = Lerp(color, {0.05f, 0.035f, 0.035f},
               Spotted({along - 0.515f, out - 0.012f}, {0.020f, 0.013f}, 0.5f) * (aside > 0.02f));
  const float mouth = std::exp(-60000 * (out + 0.026f) * (out + 0.026f)) * Smooth(0.43f, 0.47f, along);
  return Shade(color, 1 - 0.55f * mouth);
}

// Straps over the face, which is painted on.
Color Bridled(const Spot& s, const Color& face) {
  const Vec3 from = s.place - poll;
  const float along = glm::dot(from, faceWay), out = glm::dot(from, brow), half = 0.009f;
  // The cheek strap slants: it lies 20 mm before the axis near the brow and 26 mm behind it at
  // 0.45, close to where AddReins puts the bit.
  const float cheek = glm::mix(0.020f, -0.026f, std::clamp((along - 0.05f) / 0.40f, 0.f, 1.f));
  // Noseband, browband and cheek strap, each 18 mm wide. The browband stops at 20 mm behind the
  // axis and does not run under the throat.
  const bool strap = std::abs(along - 0.345f) < half || (out > -0.02f && std::abs(along - 0.055f) < half) ||
                     (std::abs(out - cheek) < half && along < 0.46f && along > 0.05f);
  if (!strap) return face;
  // The sine passes 0.9 for about a seventh of each wave, which sets small gold studs at even
  // distances on the leather.
  return std::sin((along * 2 + s.at.x * 3) * 90) > 0.9f ? Metal(gold, s) : Leather(leather, s);
}

void AddHead(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  const Binding head = Fixed(bones.Find("Bip01 Head"));
  const auto ring = [](float along, float width, float front, float back) {
    return Hoop{poll + faceWay * along, width, front, back, 2.3f};
  };
  skin.Add({.cells = {16, 18},
            .shape = Tube({ring(-0.050f, 0, 0, 0), ring(-0.040f, 0.045f, 0.045f, 0.060f),
                           ring(0.020f, 0.080f, 0.064f, 0.095f), ring(0.090f, 0.094f, 0.070f, 0.130f),
                           ring(0.165f, 0.092f, 0.068f, 0.136f), ring(0.250f, 0.076f, 0.062f, 0.098f),
                           ring(0.335f, 0.061f, 0.055f, 0.070f), ring(0.420f, 0.054f, 0.049f, 0.057f),
                           ring(0.495f, 0.058f, 0.047f, 0.059f), ring(0.545f, 0.052f, 0.040f, 0.054f),
                           ring(0.575f, 0.030f, 0.022f, 0.030f), ring(0.582f, 0, 0, 0)},
                          {0, 0.68f, 0.73f}),
            .paint = [=](const Spot& s) { return Bridled(s, Face(look, s)); },
            .bones = head,
            .pixels = {208, 240}});
  const Vec3 eye = poll + faceWay * 0.150f + brow * 0.018f + Vec3(0.076f, 0, 0);
  skin.Add({.cells = {8, 6},
            .shape =
                [=](Vec2 at) {
                  // Both angles go from minus to plus a quarter turn, so neither cosine is
                  // negative and only the outward half of the eyeball is made.
                  const float around = (at.x - 0.5f) * glm::pi<float>(),
                              up = (0.5f - at.y) * glm::pi<float>();
                  return eye + Vec3(std::cos(around) * std::cos(up) * 0.024f, std::sin(up) * 0.021f,
                                    std::sin(around) * std::cos(up) * 0.027f);
                },
            .paint =
                [=](const Spot& s) {
                  const Vec2 from = s.at - 0.5f;
                  // The lids leave 0.30 of the height open above and below the middle, but only
                  // 0.20 at the corners, which gives the almond shape. They return early, so iris
                  // and glint cannot show on them.
                  if (std::abs(from.y) > 0.30f - 0.4f * from.x * from.x) return Shade(look.points, 1.1f);
                  const Color iris = Lerp({0.05f, 0.03f, 0.03f}, {0.30f, 0.16f, 0.07f},
                                          SmoothStep((glm::length(from) - 0.10f) * 9));
                  // The glint is laid on last, over the dark pupil, and sits above the middle
                  // because at.y counts downwards.
                  return Lerp(iris, {1, 1, 1}, Spotted(from - Vec2(0.05f, -0.13f), Vec2(0.07f), 0.5f));
                },
            .bones = head,
            .pixels = {32, 32},
            .shadow = 0.4f,
            .both = true});
  const auto ear = [](float up, float wide) {
    // `up` is 1 at the tip and 0 at the foot of the ear; the last ring, at -0.15, goes lower still
    // to sink the open end into the head.
    return Hoop{poll + Vec3(0.046f + 0.022f * up, 0.045f + 0.135f * up, 0.012f + 0.020f * up), 0.030f * wide,
                0.012f * wide, 0.020f * wide, 1.8f};
  };
  skin.Add(
      {.cells = {8, 6},
       .shape = Tube({ear(1, 0), ear(0.82f, 0.45f), ear(0.5f, 0.95f), ear(0.2f, 0.95f), ear(-0.15f, 0.8f)}),
       .paint =
           [=](const Spot& s) {
             const float inside = Spotted({(s.at.x - 0.5f) * 1.2f, s.at.y - 0.58f}, {0.16f, 0.40f}, 0.5f);
             return Lerp(Coat(look, s, Lerp(look.coat, look.points, 0.5f * (1 - s.at.y))),
                         Shade(look.points, 1.5f), inside);
           },
       .bones = head,
       .pixels = {40, 48},
       .both = true});
}

void AddLegs(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  const auto add = [&](const std::vector<Hoop>& rings, float dark, std::initializer_list<const char*> chain) {
    skin.Add({.cells = {10, 17},
              .shape = Tube(rings),
              .paint =
                  [=](const Spot& s) {
                    // The ripple of 2 cm keeps the borders between the colors from running around
                    // the leg as a straight line.
                    const float y = s.place.y, edge = 0.02f * std::sin(s.at.x * 19);
                    // Below 0.078 is hoof, light under a white sock and dark otherwise, and
                    // brighter towards its upper rim.
                    if (y < 0.078f)
                      return Shade(look.socks > 0 ? Color{0.62f, 0.54f, 0.44f} : Color{0.20f, 0.17f, 0.16f},
                                   0.75f + 0.3f * Noise(s.at.x * 40, y * 60, 106) + 3 * (y - 0.03f));
                    // `dark` is where the leg begins to turn into the color of the points; it is
                    // complete 0.16 lower. For the front legs that is from 0.60 to 0.44.
                    Color color = Lerp(look.coat, look.points, SmoothStep((dark - y + edge) / 0.16f));
                    // Socks cover the dark leg and so come after it. With `socks` 0 none appear: y
                    // is at least 0.078 here and the ripple adds at most 0.02, so the value stays
                    // below 0.
                    color = Lerp(color, {0.92f, 0.90f, 0.87f}, SmoothStep((look.socks - y + edge) / 0.03f));
                    return Coat(look, s, color);
                  },
              .bones = Along(bones, chain, 0.05f),
              .pixels = {80, 184},
              .both = true});
  };
  const auto ring = [](float y, float z, float width, float front, float back) {
    // Between y 0.75 and 0.95 the leg moves in by 3 cm, from 0.145 to 0.115, to meet the trunk at
    // shoulder and haunch.
    return Hoop{{legAside - 0.03f * SmoothStep((y - 0.75f) * 5), y, z}, width, front, back, 2.2f};
  };
  // Two rings at y 0, the second without size, close the hoof with a flat sole. The bones are the
  // right leg's, as the rings lie at positive x, where HorseBones puts that side.
  add({ring(1.10f, 0.34f, 0.030f, 0.04f, 0.04f), ring(0.99f, 0.355f, 0.118f, 0.165f, 0.150f),
       ring(0.86f, 0.355f, 0.098f, 0.122f, 0.118f), ring(0.72f, 0.355f, 0.068f, 0.080f, 0.076f),
       ring(0.57f, 0.365f, 0.050f, 0.054f, 0.049f), ring(0.485f, 0.370f, 0.052f, 0.055f, 0.046f),
       ring(0.41f, 0.368f, 0.041f, 0.041f, 0.038f), ring(0.28f, 0.366f, 0.034f, 0.035f, 0.037f),
       ring(0.190f, 0.369f, 0.039f, 0.040f, 0.046f), ring(0.130f, 0.386f, 0.035f, 0.036f, 0.037f),
       ring(0.086f, 0.400f, 0.043f, 0.044f, 0.040f), ring(0.012f, 0.416f, 0.058f, 0.066f, 0.052f),
       ring(0, 0.416f, 0.050f, 0.058f, 0.046f), ring(0, 0.416f, 0, 0, 0)},
      0.60f, {"Spine2", "R UpperArm", "R Forearm", "R Hand", "R Finger0"});
  // The hind leg has one bone more, the hock, and its rings swing back there to z -0.708 before
  // they come forward again to the hoof.
  add({ring(1.27f, -0.60f, 0.030f, 0.05f, 0.05f), ring(1.17f, -0.60f, 0.118f, 0.170f, 0.190f),
       ring(1.04f, -0.60f, 0.140f, 0.200f, 0.212f), ring(0.91f, -0.575f, 0.122f, 0.170f, 0.205f),
       ring(0.80f, -0.545f, 0.092f, 0.115f, 0.150f), ring(0.69f, -0.580f, 0.063f, 0.075f, 0.092f),
       ring(0.60f, -0.650f, 0.048f, 0.049f, 0.059f), ring(0.53f, -0.702f, 0.049f, 0.046f, 0.057f),
       ring(0.45f, -0.708f, 0.042f, 0.040f, 0.045f), ring(0.32f, -0.698f, 0.034f, 0.035f, 0.037f),
       ring(0.195f, -0.687f, 0.039f, 0.040f, 0.046f), ring(0.133f, -0.669f, 0.035f, 0.036f, 0.037f),
       ring(0.088f, -0.654f, 0.046f, 0.047f, 0.043f), ring(0.012f, -0.639f, 0.060f, 0.068f, 0.054f),
       ring(0, -0.639f, 0.052f, 0.060f, 0.048f), ring(0, -0.639f, 0, 0, 0)},
      0.66f, {"Pelvis", "R Thigh", "R Calf", "R Hock", "R Foot", "R Toe0"});
}

// ---- What it carries

// Over the body, `out` m off it, from one place along it to another. `down`: how far it reaches down the
// sides, 0.5 to the belly.
std::function<Vec3(Vec2)> Over(float from, float to, float down, float out) {
  return [=](Vec2 at) {
    // at.y 0 is the end nearer to the head. Across, `down` 0.185 covers 0.315 to 0.685 around the
    // back at 0.5, and 0.5 covers the whole way from 0 to 1.
    const float along = glm::mix(to, from, at.y), around = 0.5f + (at.x - 0.5f) * 2 * down;
    const Vec3 place = Trunk()({around, along}),
               middle = (Trunk()({0, along}) + Trunk()({0.5f, along})) * 0.5f;
    // Lifted away from the middle between back and belly, not along the true normal. Whatever lies
    // on top needs a larger `out` than what is beneath.
    return place + Normalized(place - middle) * out;
  };
}

Color Embroidered(const Color& cloth, const Spot& s) {
  // Distances to the nearest side and to the nearest end, as shares of the cloth; the rims below
  // use two limits because the cloth is not square.
  const Vec2 rim(0.5f - std::abs(s.at.x - 0.5f), 0.5f - std::abs(s.at.y - 0.5f));
  const Color woven = Cloth(cloth, s, 0.4f);
  if (rim.x < 0.018f || rim.y < 0.045f) return Metal(gold, s);
  if (rim.x < 0.030f || rim.y < 0.075f) return Shade(woven, 0.6f);
  // Three tulips along each side, in the band between the dark line and 0.20 from the edge; the
  // rest of the cloth stays plain.
  const float flower =
      rim.x < 0.20f ? Tulip({(std::fmod(s.at.y * 3, 1.f) - 0.5f) * 0.9f, (rim.x - 0.112f) / 0.16f}) : 0;
  return Lerp(woven, linen, flower);
}

void AddStirrups(FigureSkin& skin, const Skeleton& bones) {
  // Strap and iron follow the saddle bone stiffly and do not bend with the trunk as the cloth
  // does.
  const Binding saddle = Fixed(bones.Find("saddle"));
  constexpr Vec3 hangs{0.322f, 0.775f, 0.115f};
  const auto strap = [](float y, float x, float z) { return Hoop{{x, y, z}, 0.006f, 0.016f, 0.016f, 3}; };
  // The strap ends 0.07 above `hangs`, where the iron, 0.072 high from its middle, has its upper
  // edge.
  skin.Add({.cells = {5, 5},
            .shape = Tube({strap(1.24f, 0.250f, 0.06f), strap(1.10f, 0.312f, 0.07f),
                           strap(0.95f, 0.326f, 0.09f), strap(hangs.y + 0.07f, hangs.x, hangs.z)}),
            .paint = [](const Spot& s) { return Leather(leather, s); },
            .bones = saddle,
            .pixels = {24, 56},
            .both = true});
  skin.Add({.cells = {16, 5},
            .shape =
                [=](Vec2 at) {
                  // `around` goes about the iron starting at the top, `turn` about the thin bar
                  // itself.
                  const float around = at.x * glm::two_pi<float>(), turn = at.y * glm::two_pi<float>();
                  const Vec3 out{std::sin(around), std::cos(around), 0};
                  // Full from halfway down the lower half on, where it widens the bar from 8 to 26
                  // mm to each side.
                  const float sole = SmoothStep(-out.y * 2);  // it is broad where the foot stands
                  return hangs + out * Vec3(0.066f, 0.072f, 1) + out * std::cos(turn) * 0.007f +
                         Vec3(0, 0, std::sin(turn) * -(0.008f + 0.018f * sole));
                },
            .paint = [](const Spot& s) { return Metal(gold, s); },
            .bones = saddle,
            .pixels = {48, 16},
            .both = true});
}

void AddSaddle(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  const Binding trunk = Along(bones, {"Pelvis", "Spine", "Spine2", "Neck"}, 0.13f);
  // The cloth lies 16 mm off the body and the flaps further down 30 mm, within its outline, so
  // that they rest on it and do not cut through.
  skin.Add({.cells = {22, 8},
            .shape = Over(0.335f, 0.565f, 0.285f, 0.016f),
            .paint = [=](const Spot& s) { return Embroidered(look.cloth, s); },
            .bones = trunk,
            .pixels = {256, 144},
            .shadow = 0.25f});
  // Leather flaps under the rider's legs.
  skin.Add({.cells = {16, 6},
            .shape = Over(0.395f, 0.525f, 0.185f, 0.030f),
            .paint =
                [=](const Spot& s) {
                  const float rim = std::max(std::abs(s.at.x - 0.5f), std::abs(s.at.y - 0.5f));
                  return rim > 0.46f ? Shade(Leather(leather, s), 0.6f) : Leather(Shade(leather, 1.8f), s);
                },
            .bones = trunk,
            .pixels = {128, 64},
            .shadow = 0.25f});
  const auto ring = [](float z, float y, float width, float up) {
    return Hoop{{0, y, z}, width, up, 0.05f, 2.7f};
  };
  // The seat dips between its two ends: its top is at about 1.435 behind, 1.329 in the middle and
  // 1.437 in front.
  skin.Add({.cells = {16, 12},
            .shape = Tube({ring(-0.255f, 1.345f, 0, 0), ring(-0.248f, 1.350f, 0.130f, 0.085f),
                           ring(-0.215f, 1.335f, 0.150f, 0.078f), ring(-0.14f, 1.305f, 0.142f, 0.040f),
                           ring(-0.02f, 1.295f, 0.120f, 0.034f), ring(0.10f, 1.305f, 0.100f, 0.040f),
                           ring(0.165f, 1.330f, 0.080f, 0.070f), ring(0.195f, 1.345f, 0.052f, 0.092f),
                           ring(0.215f, 1.350f, 0.034f, 0.090f), ring(0.222f, 1.350f, 0, 0)},
                          {0, 1, 0}),
            .paint =
                [=](const Spot& s) {
                  // The gold ends. Here at.y counts from back to front, the other way round than
                  // in Over.
                  if (s.at.y < 0.13f || s.at.y > 0.86f) return Metal(gold, s);
                  return Leather(Shade(leather, 1.55f), s);
                },
            .bones = Fixed(bones.Find("saddle")),
            .pixels = {144, 96}});
  AddStirrups(skin, bones);
}

// Around the body, to draw something by.
void AddGirth(FigureSkin& skin, const Skeleton& bones, const HorseLook& look) {
  // With `down` at 0.5 the two ends meet under the belly.
  skin.Add({.cells = {24, 2},
            .shape = Over(0.505f, 0.545f, 0.5f, 0.014f),
            .paint =
                [=](const Spot& s) {
                  if (std::abs(s.at.y - 0.5f) > 0.40f) return Metal(gold, s);
                  // A whole number of tulips, 14, lets the pattern close at that seam; a fraction
                  // would cut one there.
                  const float flower =
                      Tulip({(std::fmod(s.at.x * 14, 1.f) - 0.5f) * 0.9f, (0.5f - s.at.y) * 1.3f});
                  return Lerp(Cloth(look.cloth, s, 0.3f), linen, flower);
                },
            .bones = Along(bones, {"Spine", "Spine2", "Neck"}, 0.13f),
            .pixels = {256, 32},
            .shadow = 0.3f});
}

// Around the chest, with something golden that hangs from it.
void AddBreastStrap(FigureSkin& skin, const Skeleton& bones) {
  const auto strap = [](Vec2 at) {
    // Here 0 is the middle of the chest and the ends lie at -0.40 and 0.40; `side` grows from 0 to
    // 0.80 towards both.
    const float around = (at.x - 0.5f) * 0.80f, side = std::abs(around) * 2;
    // Furthest forward at the chest, 0.64 along the trunk, and back to 0.58 at the ends.
    const float along = 0.565f + 0.075f * (1 - side) - 0.02f * at.y;
    // The chest is the seam of the trunk, where 0 and 1 meet, so the negative half counts down
    // from 1: -0.40 becomes 0.656, and 0.40 becomes 0.344 on the other side.
    const Vec3 place = Trunk()({around < 0 ? 1 + around * 0.86f : around * 0.86f, along}),
               middle = (Trunk()({0, along}) + Trunk()({0.5f, along})) * 0.5f;
    // The height comes from moving straight up and down by 22 mm, which gives a band of 44 mm.
    return place + Normalized(place - middle) * 0.012f + Vec3(0, 0.022f - 0.044f * at.y, 0);
  };
  skin.Add({.cells = {20, 2},
            .shape =
                [=](Vec2 at) {
                  // Running at.x backwards leaves the strap in its place but reverses the order of
                  // its corners, and with it the way the surface faces.
                  return strap({1 - at.x, at.y});
                },
            .paint =
                [](const Spot& s) {
                  const Vec2 stud{std::fmod(s.at.x * 15, 1.f) - 0.5f, s.at.y - 0.5f};
                  return Spotted(stud, {0.26f, 0.34f}, 0.2f) > 0.5f ? Metal(gold, s) : Leather(leather, s);
                },
            .bones = Along(bones, {"Spine", "Spine2", "Neck"}, 0.13f),
            .pixels = {176, 24}});
}

// From the bit to where the rider's left hand is.
void AddReins(FigureSkin& skin, const Skeleton& bones) {
  const int head = bones.Find("Bip01 Head"), saddle = bones.Find("saddle");
  // The bit is measured on the face like the straps in Bridled, and the hand from the saddle, so
  // both ends stay right if head or saddle is moved.
  const Vec3 bit = poll + faceWay * 0.465f + brow * -0.024f, hand = saddlePlace + Vec3(-0.03f, 0.215f, 0.30f);
  const auto ring = [=](float t, float size) {
    // The rein starts 62 mm aside at the bit, swings out to about 161 mm halfway and comes to 0 at
    // the hand, where it meets the one from the other side.
    const float slack = std::sin(t * glm::pi<float>()), aside = 0.062f * (1 - t) + 0.130f * slack;
    return Hoop{glm::mix(bit, hand, t) + Vec3(aside, -0.05f * slack, 0), 0.004f * size, 0.010f * size,
                0.010f * size};
  };
  skin.Add({.cells = {4, 10},
            .shape = Tube({ring(0, 1.6f), ring(0.02f, 1), ring(0.2f, 1), ring(0.4f, 1), ring(0.6f, 1),
                           ring(0.8f, 1), ring(1, 1)},
                          {0, 1, 0}),
            .paint = [](const Spot& s) { return s.at.y < 0.04f ? Metal(gold, s) : Leather(leather, s); },
            .bones =
                [=](Vec3 place) {
                  // 0 at the bit and 1 at the hand, clamped beyond, so the weights add up to 1.
                  // Each end follows its own bone while the middle stretches between. The two z
                  // values must differ, or this divides by zero.
                  const float back = std::clamp((bit.z - place.z) / (bit.z - hand.z), 0.f, 1.f);
                  return std::vector<BoneWeight>{{saddle, back}, {head, 1 - back}};
                },
            .pixels = {12, 96},
            .both = true});
}

}  // namespace

// The places are all measured from the ground under the horse, not from the parent bone, in the
// same space as the shapes. Add takes the parent's index, so a parent has to be added before its
// children.
Skeleton HorseBones() {
  Skeleton bones;
  const int root = bones.Add("Bip01", -1, {0, 1.14f, -0.52f});
  const int pelvis = bones.Add("Bip01 Pelvis", root, {0, 1.14f, -0.52f});
  const int spine = bones.Add("Bip01 Spine", pelvis, {0, 1.12f, -0.14f});
  const int chest = bones.Add("Bip01 Spine2", spine, {0, 1.10f, 0.22f});
  const int neck = bones.Add("Bip01 Neck", chest, {0, 1.20f, 0.54f});
  const int crest = bones.Add("Bip01 Neck2", neck, {0, 1.48f, 0.77f});
  bones.Add("Bip01 Head", crest, {0, 1.71f, 0.90f});
  bones.Add("saddle", spine, saddlePlace);
  int tail = pelvis;
  for (int i = 0; i < 4; ++i) {
    const float down = static_cast<float>(i);
    // Each tail bone becomes the parent of the next. The first sits at the root, the others hang
    // straight down at 1.11, 0.92 and 0.73.
    tail = bones.Add("Bip01 Tail" + std::to_string(i + 1), tail,
                     {0, i == 0 ? 1.245f : 1.30f - 0.19f * down, i == 0 ? -0.82f : -0.94f});
  }
  for (const bool left : {false, true}) {
    const auto add = [&](const char* name, int parent, float y, float z) {
      // The left leg gets the negative x. The leg shapes depend on this, being made at positive x
      // with the right leg's names.
      return bones.Add((left ? "Bip01 L " : "Bip01 R ") + std::string(name), parent,
                       {left ? -legAside : legAside, y, z});
    };
    // The nested calls run from the inside out, so the clavicle exists before the upper arm that
    // hangs from it.
    const int elbow = add("UpperArm", add("Clavicle", chest, 1.16f, 0.30f), 0.865f, 0.345f);
    add("Finger0", add("Hand", add("Forearm", elbow, 0.485f, 0.372f), 0.188f, 0.368f), 0.075f, 0.400f);
    const int hock =
        add("Hock", add("Calf", add("Thigh", pelvis, 1.07f, -0.59f), 0.80f, -0.495f), 0.530f, -0.720f);
    add("Toe0", add("Foot", hock, 0.190f, -0.689f), 0.075f, -0.654f);
  }
  return bones;
}

Model Horse(const HorseLook& look, Tack tack, const std::string& texture) {
  const Skeleton bones = HorseBones();
  FigureSkin skin(bones);
  AddTrunk(skin, bones, look);
  // Antlers, ruff and short tail stand in for mane and long tail. The skeleton is the same for
  // both animals, so bindings and motions can count on the same bones.
  if (look.reindeer) {
    AddAntlers(skin, bones);
    AddRuff(skin, bones);
    AddShortTail(skin, bones);
  } else {
    AddMane(skin, bones, look);
    AddTail(skin, bones, look);
  }
  AddHead(skin, bones, look);
  AddLegs(skin, bones, look);
  // The breast strap goes with saddle and harness alike; only the saddle brings reins, and only
  // the harness the girth.
  if (tack != Tack::None) AddBreastStrap(skin, bones);
  if (tack == Tack::Saddle) {
    AddSaddle(skin, bones, look);
    AddReins(skin, bones);
  } else if (tack == Tack::Harness) {
    AddGirth(skin, bones, look);
  }
  return Finish(bones, skin, texture, 1024);
}
