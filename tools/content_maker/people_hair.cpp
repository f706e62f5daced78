/*
 * Adds hair, beards and headwear to a Body as further surfaces on its head. AddHair builds one
 * Strands paint from the looks and puts a style together from a cap over the skull, locks, a tail,
 * a knot and a ribbon. The cap and the beard are lifted off HeadShape, called with the same looks
 * as the head, so they follow its form; the other pieces have places of their own, which OnHead
 * brings into space. The tail is bound along the ponytail's bones, and the rest goes with the
 * head.
 */
#include "people_hair.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

// For points, not for directions, since it also adds the middle of the head.
Vec3 OnHead(Vec3 from) { return headMiddle + from * headSize; }

Paint Strands(Color color) {
  return [color](const Spot& spot) {
    // Both noises change much faster across than along, which draws them out into strands. The
    // colour is captured by value, so the paint can outlive this call.
    const float strand = Noise(spot.at.x * 46 + 7, spot.at.y * 2.5f, 81),
                fine = Noise(spot.at.x * 130, spot.at.y * 4, 82);
    // A band of light lies around the head.
    const float up = (spot.place.y - headMiddle.y) / headSize;
    // A bell curve around 0.072 above the middle of the head, down to about a third at 0.033 from
    // there. `strand` shifts it by up to 0.014 for a noise of 1, which makes the band of light
    // ragged.
    const float shine = std::exp(-900 * (up - 0.072f - 0.014f * strand) * (up - 0.072f - 0.014f * strand));
    const Color lit = Shade(color, 0.66f + 0.42f * strand + 0.18f * fine);
    return Lerp(lit, Lerp(Shade(color, 1.9f), {1, 0.95f, 0.85f}, 0.12f), 0.55f * shine);
  };
}

// Where the hair ends: how far down the skull's lattice, by degrees from the face.
float Hairline(float degrees) {
  // The degrees must rise from pair to pair, as the search below stops at the first that is not
  // smaller.
  constexpr std::pair<float, float> line[]{{0, 0.185f},  {28, 0.190f}, {48, 0.235f}, {62, 0.330f},
                                           {76, 0.430f}, {90, 0.370f}, {104, 0.40f}, {122, 0.62f},
                                           {150, 0.74f}, {180, 0.76f}};
  // Starting at 1 and stopping at the last pair keeps both neighbours within the table. For 55
  // degrees they are 48 and 62, halfway between, so the result is the mean of 0.235 and 0.330,
  // about 0.283. Beyond the last pair the clamp holds its value.
  size_t i = 1;
  while (i + 1 < std::size(line) && line[i].first < degrees) ++i;
  const auto [from, low] = line[i - 1];
  const auto [to, high] = line[i];
  return glm::mix(low, high, std::clamp((degrees - from) / (to - from), 0.f, 1.f));
}

// The hair that covers the skull. `volume`: how thick it is, m.
void AddCap(Body& head, float volume, const Paint& paint) {
  const auto skull = HeadShape(head.looks);
  const auto cap = [=](Vec2 at) {
    // The direction of a column is taken at a fixed height, because at the crown the columns meet
    // in one point and have none. It can't be read from `at.x` either, since HeadShape spreads the
    // lattice unevenly. 0 degrees is the face, 180 the back.
    const Vec3 low = skull({at.x, 0.4f}) - headMiddle;
    const float degrees = glm::degrees(std::abs(std::atan2(low.x, low.z)));
    // Scaling `at.y` lays the lattice's last row right on the hairline, however low that is in
    // this column.
    const Vec3 place = skull({at.x, at.y * Hairline(degrees)});
    const Vec3 out = Normalized(place - OnHead({0, -0.02f, -0.01f}));
    // The ridges fade in from the crown, where neighbouring columns meet and waves would clash.
    const float ridge = 1 + 0.13f * std::sin(at.x * 56) * SmoothStep(at.y * 4);
    // Full at the crown and 0 at the hairline, where the fixed 0.0015 below still keeps the hair
    // clear of the skin.
    const float rim = std::sqrt(std::max(0.f, 1 - at.y * at.y * at.y));
    // Hair is thinner in front, by the factor 0.85 up to 60 degrees from the face, and grows to
    // 1.15 at 140.
    return place + out * (0.0015f + volume * rim * ridge * (0.85f + 0.3f * SmoothStep((degrees - 60) / 80))) *
                       headSize;
  };
  head.surface.Add(
      {.cells = {22, 8}, .shape = cap, .paint = paint, .bones = head.Head(), .pixels = {176, 96}});
}

// Hair that lies together and ends in a point. Places are from the middle of the head.
void AddLock(Body& head, Vec3 root, Vec3 bend, Vec3 tip, float width, float thick, const Paint& paint) {
  std::vector<Hoop> rings;
  // `part` scales the lock's width and thickness: it swells until 0.3 of the way and shrinks to 0
  // at the tip, which makes the point.
  for (const auto& [t, part] : {std::pair{0.f, 0.75f}, {0.3f, 1.f}, {0.65f, 0.64f}, {1.f, 0.f}}) {
    // Two mixes, mixed again, give a curve that starts at `root`, ends at `tip` and is drawn
    // towards `bend` without reaching it. At t = 0.3 the three weigh 0.49, 0.42 and 0.09.
    const Vec3 place = glm::mix(glm::mix(root, bend, t), glm::mix(bend, tip, t), t);
    rings.push_back({OnHead(place), width * part, thick * part, thick * part, 1.7f});
  }
  // The tiny lift gives Normalized a direction even for a root in the very middle of the head.
  head.surface.Add({.cells = {4, 4},
                    .shape = Tube(rings, Normalized(root + Vec3(0, 0.001f, 0))),
                    .paint = paint,
                    .bones = head.Head(),
                    .pixels = {24, 32},
                    .both = true});
}

// What hangs from the back of the head, and swings.
void AddTail(Body& head, float width, float length, const Paint& paint) {
  const int first = head.skeleton.Find("Bip01 Ponytail1");
  // This relies on the bone after Ponytail1 in the skeleton being the next one along the tail.
  const Vec3 root = head.skeleton.At(first), way = head.skeleton.At(first + 1) - root;
  // The first ring lies a quarter of a bone before the root, so that the tail comes out of the
  // hair without a gap.
  std::vector<Hoop> rings{{root - way * 0.25f, width * 0.35f, width * 0.35f, width * 0.35f}};
  // Here t counts in bone lengths and is stretched by `length`: with 1.5, the last ring lies 2.25
  // bones from the root. Its size 0 closes the end.
  for (const auto& [t, part] :
       {std::pair{0.1f, 0.55f}, {0.45f, 1.f}, {0.8f, 0.95f}, {1.15f, 0.62f}, {1.5f, 0.f}})
    rings.push_back({root + way * t * length + Vec3(0, 0, -0.03f * t), width * part, width * 0.6f * part,
                     width * 0.7f * part});
  head.surface.Add({.cells = {8, 7},
                    .shape = Tube(rings),
                    .paint = paint,
                    .bones = Along(head.skeleton, {"Head", "Ponytail1", "Ponytail2"}, 0.04f),
                    .pixels = {64, 96}});
}

void AddKnot(Body& head, Vec3 place, float size, const Paint& paint) {
  const auto ring = [&](float y, float part) {
    // The knot grows straight away from the middle of the head, so `place` must not be zero. Its
    // last ring, at -0.1, is sunk a little below `place`.
    return Hoop{OnHead(place) + Normalized(place) * y * size, size * part, size * part, size * part};
  };
  head.surface.Add({.cells = {9, 6},
                    .shape = Tube({ring(1.5f, 0), ring(1.35f, 0.62f), ring(0.8f, 1), ring(0.25f, 0.8f),
                                   ring(-0.1f, 0.45f)},
                                  {0, 0.01f, 1}),
                    .paint = paint,
                    .bones = head.Head(),
                    .pixels = {64, 40}});
}

// A ribbon around what is tied. `way`: along it.
void AddBand(Body& head, Vec3 place, Vec3 way, float size, const Color& color) {
  // Callers may give a direction of whatever length but zero; after this, `along` is in metres and
  // the ribbon measures 34 mm from end to end.
  way = Normalized(way);
  const auto ring = [&](float along, float part) {
    return Hoop{OnHead(place) + way * along, size * part, size * part, size * part};
  };
  head.surface.Add(
      {.cells = {8, 3},
       .shape =
           Tube({ring(-0.017f, 0.7f), ring(-0.012f, 1), ring(0.012f, 1), ring(0.017f, 0.7f)}, {0, 0.3f, 1}),
       .paint =
           [color](const Spot& s) { return Shade(color, 0.8f + 0.35f * Noise(s.at.x * 9, s.at.y * 2, 83)); },
       .bones = head.Head(),
       .pixels = {48, 12}});
}

}  // namespace

// `band` colours the ribbon, so it matters for Topknot, Ponytail and Bun, while the other styles
// ignore it.
void AddHair(Body& head, HairStyle style, const Color& band) {
  const Paint paint = Strands(head.looks.hair);
  const auto lock = [&](Vec3 root, Vec3 bend, Vec3 tip, float width, float thick = 0.010f) {
    AddLock(head, root, bend, tip, width, thick, paint);
  };
  // Over the forehead, parted beside the middle, and before the ears.
  const auto fringe = [&](float length) {
    // `length` lowers the tips, and a negative one raises them: -0.012 brings this tip from 0.044
    // up to 0.056.
    lock({0.002f, 0.122f, 0.052f}, {0.022f, 0.108f, 0.124f}, {0.082f, 0.044f - length, 0.082f}, 0.034f,
         0.012f);
    lock({0.022f, 0.118f, 0.046f}, {0.070f, 0.102f, 0.104f}, {0.091f, 0.002f - length, 0.056f}, 0.030f,
         0.012f);
  };
  const auto temples = [&](float length) {
    // Here the tip lies at -`length` itself: 0.050 ends below the middle of the head, and -0.012
    // just above it.
    lock({0.072f, 0.075f, 0.035f}, {0.102f, 0.050f, 0.040f}, {0.086f, -length, 0.046f}, 0.019f, 0.009f);
  };
  // Tufts that lie over each other towards the back.
  const auto tufts = [&](float length) {
    // Roots with the way each tuft points. The ways are about 1 long, so `length` is close to the
    // true distance from root to tip.
    constexpr std::pair<Vec3, Vec3> tufted[]{{{0.020f, 0.118f, 0.050f}, {0.10f, 0.42f, -0.90f}},
                                             {{0.060f, 0.098f, 0.030f}, {0.26f, 0.28f, -0.92f}},
                                             {{0.026f, 0.128f, -0.010f}, {0.10f, 0.30f, -0.95f}},
                                             {{0.070f, 0.075f, -0.030f}, {0.28f, 0.02f, -0.96f}},
                                             {{0.030f, 0.100f, -0.070f}, {0.20f, 0.05f, -1.00f}},
                                             {{0.062f, 0.030f, -0.066f}, {0.22f, -0.50f, -0.84f}},
                                             {{0.024f, 0.040f, -0.098f}, {0.15f, -0.60f, -0.80f}}};
    for (const auto& [root, way] : tufted) {
      // The bend is lifted off the skull, and more for longer tufts: by 0.016 for a length of
      // 0.062 and by 0.022 for 0.120. This makes them arch instead of piercing the cap.
      const Vec3 over = root + Normalized(root) * (0.010f + 0.10f * length) + way * length * 0.45f;
      // Drawing the root in to 0.94 hides its open end within the cap.
      lock(root * 0.94f, over, root + way * length, 0.040f, 0.007f + 0.09f * length);
    }
  };
  // Each style lays the cap first and adds to it. There is no default, so a new style stays bald
  // until it gets a case here.
  switch (style) {
    case HairStyle::Topknot:
      AddCap(head, 0.010f, paint);
      AddKnot(head, {0, 0.120f, -0.070f}, 0.034f, paint);
      AddBand(head, {0, 0.124f, -0.072f}, {0, -1, 0.6f}, 0.027f, band);
      AddTail(head, 0.036f, 1.0f, paint);
      temples(-0.012f);
      break;
    case HairStyle::Short:
      AddCap(head, 0.015f, paint);
      fringe(-0.012f);
      tufts(0.062f);
      break;
    case HairStyle::Ponytail:
      AddCap(head, 0.012f, paint);
      AddBand(head, {0, 0.052f, -0.116f}, {0, -1, -0.3f}, 0.034f, band);
      AddTail(head, 0.046f, 1.5f, paint);
      fringe(0.004f);
      temples(0.050f);
      break;
    case HairStyle::Spikes:
      AddCap(head, 0.014f, paint);
      fringe(0.000f);
      tufts(0.120f);
      break;
    case HairStyle::Long:
      AddCap(head, 0.015f, paint);
      // Long hair is the same tail, about twice as wide as a ponytail's and without a ribbon, so
      // it swings on the same bones.
      AddTail(head, 0.088f, 1.7f, paint);
      fringe(0.008f);
      temples(0.105f);
      break;
    case HairStyle::Bun:
      AddCap(head, 0.012f, paint);
      AddKnot(head, {0, 0.100f, -0.092f}, 0.048f, paint);
      AddBand(head, {0, 0.092f, -0.086f}, {0, -0.7f, 0.7f}, 0.040f, band);
      fringe(0.004f);
      temples(0.080f);
      break;
    case HairStyle::Cropped:
      AddCap(head, 0.010f, paint);
      break;
  }
}

void AddKerchief(Body& head, const Paint& paint) {
  // The cloth is a cap like that of the hair and ends at the same hairline.
  AddCap(head, 0.016f, paint);
  // Its corner hangs down at the back, over the knot.
  const auto corner = [](Vec2 at) {
    // Half the corner's width: 0.070 at the top, 0.004 at the tip. `x` then runs from one edge to
    // the other.
    const float wide = 0.066f * (1 - at.y) + 0.004f, x = (1 - 2 * at.x) * -wide;
    // The square of x brings the edges forwards, by 0.044 at the top corners, so the cloth curves
    // around the neck.
    return OnHead({x, -0.030f - 0.105f * at.y, -0.112f + 9 * x * x - 0.012f * at.y});
  };
  head.surface.Add(
      {.cells = {5, 4}, .shape = corner, .paint = paint, .bones = head.Head(), .pixels = {48, 40}});
}

void AddHat(Body& head, const Paint& paint) {
  const auto ring = [](float y, float size) {
    return Hoop{OnHead({0, y, -0.010f - 0.1f * (y - 0.07f)}), size * 0.94f, size * 1.04f, size * 1.08f};
  };
  // From the closed crown the rings go down and out to the brim, up over its curled edge, and back
  // inwards underneath, so the brim has a lower side as well.
  head.surface.Add({.cells = {18, 10},
                    .shape = Tube({ring(0.178f, 0), ring(0.180f, 0.050f), ring(0.168f, 0.088f),
                                   ring(0.104f, 0.107f), ring(0.074f, 0.113f), ring(0.066f, 0.170f),
                                   ring(0.078f, 0.182f), ring(0.064f, 0.174f), ring(0.062f, 0.104f)}),
                    .paint = paint,
                    .bones = head.Head(),
                    .pixels = {96, 64}});
}

void AddBeard(Body& head) {
  const Paint paint = Strands(head.looks.hair);
  const auto skull = HeadShape(head.looks);
  // It follows the jaw from ear to ear, and is fullest at the chin.
  const auto beard = [=](Vec2 at) {
    // 0.5 is the middle of the face, and the beard covers 0.31 of the lattice to either side.
    // `front` is 1 at the chin and 0 at both ends.
    const float turn = 0.5f + (at.x - 0.5f) * 0.62f, front = 1 - std::pow(std::abs(2 * at.x - 1), 2.2f);
    // At the ears the beard starts high, at 0.42; in front it starts at 0.765, which leaves the
    // mouth free.
    const float top = glm::mix(0.42f, 0.765f, front), low = 0.93f;
    const Vec3 place = skull({turn, glm::mix(top, low, at.y)});
    const Vec3 out = Normalized(place - OnHead({0, -0.05f, 0.02f}));
    // The angle runs from 0.1 to about 2.8, where the sine is positive, as the broken power needs.
    const float full = std::pow(std::sin(at.y * 3.1416f * 0.86f + 0.1f), 0.7f) * (0.35f + 0.65f * front);
    return place + out * (0.001f + 0.026f * full) * headSize + Vec3(0, -0.030f * front * at.y, 0);
  };
  head.surface.Add(
      {.cells = {14, 6}, .shape = beard, .paint = paint, .bones = head.Head(), .pixels = {96, 48}});
  // A beard brings its moustache along, so a caller need not add one.
  AddMoustache(head);
}

void AddMoustache(Body& head) {
  AddLock(head, {0.002f, -0.050f, 0.102f}, {0.024f, -0.052f, 0.116f}, {0.040f, -0.078f, 0.100f}, 0.013f,
          0.010f, Strands(head.looks.hair));
}
