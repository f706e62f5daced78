/*
 * Draws the icons of items and of what new characters choose. A picture is a list of Glaze layers,
 * each a shape with a colour and finish, ordered from back to front; small functions build the
 * lists, and Glazed paints them. ItemPicture gets its list from LayersOf, which looks an item up
 * by number and may call itself for the plainer item that another resembles. StarterPicture tells
 * mounts, hair and robes apart by the list the starter stands in. Nothing is kept between calls.
 */
#include "item_icons.h"

#include <cmath>

#include "companions/item_list.h"
#include "companions/treasury_list.h"
#include "dragon_files.h"
#include "emblems.h"
#include "glaze.h"
#include "people_hair.h"
#include "people_outfits.h"
#include "riding_wolves.h"
#include "session/starter_choices.h"
#include "starters.h"

// Places are -1..1 across, and as far down as there are cells.

namespace {

using Layers = std::vector<Glaze>;

// The width spans -1..1, so one unit is 40 pixels.
constexpr int width = 80;  // pixels

constexpr Color steel{0.72f, 0.78f, 0.84f}, iron{0.46f, 0.50f, 0.56f}, gold{0.95f, 0.72f, 0.24f},
    silver{0.86f, 0.88f, 0.92f}, copper{0.84f, 0.46f, 0.24f}, leather{0.48f, 0.27f, 0.14f},
    wood{0.58f, 0.36f, 0.18f}, paper{0.95f, 0.88f, 0.70f}, cork{0.72f, 0.52f, 0.32f};
constexpr Color red{0.90f, 0.16f, 0.16f}, blue{0.18f, 0.42f, 0.95f}, green{0.20f, 0.72f, 0.30f},
    violet{0.62f, 0.28f, 0.88f}, amber{1.00f, 0.58f, 0.10f}, teal{0.10f, 0.66f, 0.66f},
    white{0.97f, 0.96f, 0.94f}, grey{0.52f, 0.50f, 0.50f}, midnight{0.22f, 0.28f, 0.58f};

// This and the next few wrap a distance function with its measures. They capture by value, so the
// shape may outlive the call that made it.
Shape Rod(Vec2 from, Vec2 to, float half) {
  return [=](Vec2 p) { return Line(p, from, to, half); };
}
Shape Ball(Vec2 center, float radius) {
  return [=](Vec2 p) { return Disc(p, center, radius); };
}
Shape Block(Vec2 center, Vec2 half, float round = 0.08f) {
  return [=](Vec2 p) { return Box(p, center, half, round); };
}
Shape Hoop(Vec2 center, float radius, float half) {
  return [=](Vec2 p) { return Ring(p - center, radius, half); };
}
// Folds the left half onto the right. Only what the shape has at x >= 0 is seen, and it appears on
// both sides.
Shape Mirrored(const Shape& shape) {
  return [=](Vec2 p) { return shape({std::abs(p.x), p.y}); };
}

// ---- Weapons

// A blade that points up, with its guard and grip below.
Layers Blade(float tip, float foot, float half, const Color& metal, const Color& grip) {
  const Shape blade = [=](Vec2 p) {
    // Sides, foot and point. The point widens by 0.6 for each unit down, so a half width of 0.24
    // is reached 0.4 below the tip. The factor 0.85 is about 1 / sqrt(1 + 0.36) and keeps the
    // slanted edge in scale with the straight ones.
    return std::max({std::abs(p.x) - half, p.y - foot, (std::abs(p.x) - (p.y - tip) * 0.6f) * 0.85f});
  };
  // The pommel's middle. For the longest blade, with its foot at 1.85, it lies at 2.47, still
  // inside three cells.
  const float end = foot + 0.62f;
  return {{Rod({0, foot}, {0, end}, 0.11f), grip, 0},
          {blade, metal, 0.8f},
          {Rod({0, tip + 0.5f}, {0, foot - 0.15f}, half * 0.16f), {0.40f, 0.46f, 0.54f}, 0},
          {Rod({-0.46f, foot}, {0.46f, foot}, 0.11f), gold, 0.7f},
          {Ball({0, end}, 0.17f), gold, 0.7f}};
}

Layers Daggers() {
  const Shape blade = [](Vec2 p) {
    return std::max({std::abs(p.x) - 0.13f, p.y - 0.2f, (std::abs(p.x) - (p.y + 0.95f) * 0.45f) * 0.9f});
  };
  Layers layers;
  // One upright dagger is turned both ways. Its three layers are added together, so the second
  // dagger lies wholly over the first.
  for (const float way : {-42.0f, 42.0f}) {
    layers.push_back({Turned(Rod({0, 0.25f}, {0, 0.78f}, 0.1f), way), leather, 0});
    layers.push_back({Turned(blade, way), steel, 0.8f});
    layers.push_back({Turned(Rod({-0.26f, 0.24f}, {0.26f, 0.24f}, 0.08f), way), gold, 0.6f});
  }
  return layers;
}

Layers Bow() {
  const Shape stave = [](Vec2 p) {  // a part of a ring whose middle is far to the left
    // The ring's middle is at x = -1.95 with radius 2.5, so the stave bulges to 0.55 and comes
    // back to about -0.14 at its ends, where string and knobs meet it.
    return std::max(std::abs(Disc(p, {-1.95f, 0}, 2.5f)) - 0.12f, std::abs(p.y) - 1.72f);
  };
  return {{Rod({-0.13f, -1.68f}, {-0.13f, 1.68f}, 0.025f), white, 0},
          {stave, wood, 0.3f},
          {Rod({0.54f, -0.28f}, {0.54f, 0.28f}, 0.17f), leather, 0},
          {Ball({-0.12f, -1.7f}, 0.13f), gold, 0.6f},
          {Ball({-0.12f, 1.7f}, 0.13f), gold, 0.6f}};
}

Layers Bell() {
  const Shape body = [](Vec2 p) {
    // The square makes the bell flare late: half the width is 0.34 at the top and 0.64 at the
    // mouth.
    const float half = 0.34f + 0.30f * std::pow(std::clamp((p.y + 0.3f) / 0.85f, 0.0f, 1.0f), 2.0f);
    return std::max({std::abs(p.x) - half, p.y - 0.55f, -0.3f - p.y}) - 0.05f;
  };
  // The clapper comes first, so that the body hides its upper part.
  return {{Ball({0, 0.68f}, 0.17f), copper, 0.5f},
          {Rod({0, -0.85f}, {0, -0.3f}, 0.12f), red, 0.2f},
          {body, gold, 0.8f},
          {Rod({-0.6f, 0.5f}, {0.6f, 0.5f}, 0.07f), copper, 0.5f}};
}

Layers Fan() {
  const auto sector = [](float radius) {
    return [=](Vec2 p) {
      const Vec2 q = p - Vec2(0, 0.52f);
      // The angle is measured from straight up, and 1.08 radians is nearly 62 degrees, just enough
      // for the ribs at 60.
      const float aside = std::abs(std::atan2(q.x, -q.y)) - 1.08f;
      // Multiplying the angle by the distance from the pivot turns it into a length, so the
      // straight sides are as sharp near the pivot as at the rim.
      return std::max(glm::length(q) - radius, aside * glm::length(q));
    };
  };
  Layers layers{{sector(1.08f), teal, 0.1f}, {sector(0.66f), paper, 0}};
  for (const float turn : {-60.0f, -30.0f, 0.0f, 30.0f, 60.0f}) {
    const float a = glm::radians(turn);
    // A rib of length 1 from the pivot: at 30 degrees it ends at (0.5, -0.35).
    layers.push_back({Rod({0, 0.52f}, Vec2(std::sin(a), 0.52f - std::cos(a)), 0.035f), wood, 0});
  }
  layers.push_back({Ball({0, 0.52f}, 0.13f), gold, 0.7f});
  return layers;
}

Layers Arrows() {
  Layers layers;
  // The middle arrow comes last and lies over its neighbours. It is also told by x == 0 below,
  // which is exact because the value is written here as zero.
  for (const float x : {-0.42f, 0.42f, 0.0f}) {
    const Shape head = [=](Vec2 p) {
      return std::max(std::abs(p.x - x) * 0.9f - (p.y + 0.92f) * 0.42f, p.y + 0.42f);
    };
    layers.push_back({Rod({x, -0.5f}, {x, 0.82f}, 0.06f), wood, 0});
    layers.push_back({Rod({x, 0.5f}, {x, 0.8f}, 0.15f), x == 0 ? white : red, 0});
    layers.push_back({head, steel, 0.8f});
  }
  layers.push_back({Rod({-0.62f, 0.1f}, {0.62f, 0.1f}, 0.09f), leather, 0});
  return layers;
}

// As what one wears on holidays.
Layers Gilded(Layers thing) {
  for (Glaze& layer : thing) {
    // The brightest channel stands for how light the layer was, so dark parts become dark gold.
    // Steel has 0.84 and aims at (0.84, 0.66, 0.30); three quarters of the way there it is about
    // (0.81, 0.69, 0.44).
    const float light = std::max({layer.color.r, layer.color.g, layer.color.b});
    layer.color = Lerp(layer.color, {light, light * 0.78f, light * 0.36f}, 0.75f);
  }
  return thing;
}

// ---- What one wears

Layers Cuirass(const Color& plate, const Color& trim) {
  const Shape body = [](Vec2 p) {
    // The sine draws in the waist: half the width is 0.62 at the top and about 0.46 near y = 0.26.
    const float half = 0.62f - 0.16f * std::sin(std::clamp((p.y + 0.7f) / 1.9f, 0.0f, 1.0f) * 3.1f);
    return std::max({std::abs(p.x) - half, p.y - 0.95f, -1.25f - p.y}) - 0.06f;
  };
  const Shape neck = Ball({0, -1.35f}, 0.36f);
  // The shoulders and the darker skirt come before the breastplate, which covers their inner ends.
  return {{Mirrored(Ball({0.62f, -1.02f}, 0.34f)), trim, 0.6f},
          {[=](Vec2 p) {
             // The skirt runs from 0.9 to 1.75 and widens downwards, to 0.79 on either side at its
             // hem.
             return std::max(p.y - 1.75f, std::max(0.9f - p.y, std::abs(p.x) - 0.35f - 0.25f * p.y));
           },
           Color{plate.r * 0.6f, plate.g * 0.6f, plate.b * 0.6f}, 0.1f},
          {Without(body, neck), plate, 0.5f},
          {Mirrored(Rod({0.08f, -0.3f}, {0.42f, -0.62f}, 0.05f)), trim, 0.5f},
          {Rod({0, -0.85f}, {0, 0.7f}, 0.05f), trim, 0.5f},
          {Rod({-0.56f, 0.92f}, {0.56f, 0.92f}, 0.13f), leather, 0},
          {Ball({0, 0.92f}, 0.17f), gold, 0.8f}};
}

Layers Helmet() {
  const Shape dome = [](Vec2 p) { return std::max(Disc(p, {0, 0.1f}, 0.68f), p.y - 0.62f); };
  // The plume goes behind the dome, and the gold bars cross over the dark visor.
  return {{Rod({0, -0.5f}, {0.3f, -0.86f}, 0.15f), red, 0},
          {dome, iron, 0.7f},
          {Block({0, 0.34f}, {0.46f, 0.14f}), {0.07f, 0.07f, 0.09f}, 0},
          {Rod({0, -0.45f}, {0, 0.62f}, 0.09f), gold, 0.6f},
          {Rod({-0.64f, 0.08f}, {0.64f, 0.08f}, 0.08f), gold, 0.6f}};
}

Layers RoundShield() {
  return {{Ball({0, 0}, 0.86f), iron, 0.6f},
          {Ball({0, 0}, 0.68f), red, 0.2f},
          {Rod({0, -0.66f}, {0, 0.66f}, 0.1f), paper, 0},
          {Rod({-0.66f, 0}, {0.66f, 0}, 0.1f), paper, 0},
          {Ball({0, 0}, 0.25f), gold, 0.8f}};
}

Layers Bracelet() {
  // Stretching y before measuring flattens the hoop: its lowest point is at 0.66 / 1.25 = 0.53,
  // where the stone sits.
  const Shape hoop = [](Vec2 p) { return Ring(p * Vec2(1, 1.25f), 0.66f, 0.15f); };
  return {{hoop, copper, 0.8f}, {Ball({0, 0.53f}, 0.2f), teal, 0.9f}};
}

Layers Boots() {
  // A shaft and a foot in one shape, so that no seam shows between them.
  const auto boot = [](Vec2 at) {
    return Together(
        {Block(at + Vec2(-0.1f, -0.15f), {0.2f, 0.55f}), Block(at + Vec2(0.06f, 0.33f), {0.36f, 0.17f})});
  };
  // The darker boot is painted first and so stands behind the other.
  return {{boot({0.38f, -0.14f}), {0.36f, 0.20f, 0.10f}, 0.2f},
          {boot({-0.34f, 0.16f}), leather, 0.3f},
          {Rod({-0.66f, -0.42f}, {-0.22f, -0.42f}, 0.09f), gold, 0.5f},
          {Rod({0.06f, -0.72f}, {0.5f, -0.72f}, 0.09f), gold, 0.5f}};
}

Layers Necklace() {
  Layers layers;
  for (int i = 0; i < 11; ++i) {
    // Eleven beads hang on half an ellipse from 0.1 to 3.04 radians. Bead 5 is at 1.57, the lowest
    // point, and is the large blue one.
    const float a = 0.1f + 2.94f * static_cast<float>(i) / 10;
    layers.push_back({Ball({0.74f * std::cos(a), -0.5f + 0.95f * std::sin(a)}, i == 5 ? 0.2f : 0.145f),
                      i == 5 ? blue : white, 0.9f});
  }
  return layers;
}

Layers Earrings() {
  return {{Mirrored(Hoop({0.42f, -0.5f}, 0.2f, 0.055f)), silver, 0.8f},
          {Mirrored(Rod({0.42f, -0.28f}, {0.42f, 0.02f}, 0.05f)), silver, 0.8f},
          {Mirrored([](Vec2 p) { return Drop((p - Vec2(0.42f, 0.34f)) / 0.62f) * 0.62f; }), silver, 0.9f}};
}

Layers JewelRing(const Color& jewel) {
  return {{Hoop({0, 0.24f}, 0.52f, 0.12f), gold, 0.8f},
          {[](Vec2 p) {
             return Rhombus(p - Vec2(0, -0.48f), {0.42f, 0.4f});
           },
           jewel, 0.9f}};
}

// ---- To drink, to read and to open

Layers Flask(const Color& liquid, float size) {
  // The middle is worked out from the radius so that the bulb stands at y = 0.86 whatever its
  // size; a smaller flask sinks instead of floating.
  const float radius = 0.62f * size, middle = 0.9f - radius - 0.04f;
  const Shape bulb = Ball({0, middle}, radius);
  return {{Rod({0, middle - radius - 0.28f}, {0, middle}, 0.17f), silver, 0.6f},
          {bulb, silver, 0.6f},
          {[=](Vec2 p) {
             // The liquid keeps 0.09 away from the glass and ends in a level surface, a fifth of
             // the radius above the middle.
             return std::max(Disc(p, {0, middle}, radius - 0.09f), middle - 0.2f * radius - p.y);
           },
           liquid, 0.3f},
          {Ball({-0.4f * radius, middle - 0.3f * radius}, 0.12f * size), white, 0},
          {Block({0, middle - radius - 0.34f}, {0.21f, 0.13f}), cork, 0}};
}

// An elixir's, with a golden foot.
Layers Phial(const Color& liquid) {
  // The liquid's rod starts lower than the glass does, which leaves an empty space at the top.
  return {{Rod({0, -0.6f}, {0, 0.4f}, 0.34f), silver, 0.6f},
          {Rod({0, -0.1f}, {0, 0.4f}, 0.25f), liquid, 0.4f, 0.4f},
          {Rod({-0.13f, -0.35f}, {-0.13f, 0.3f}, 0.04f), white, 0},
          {Block({0, 0.78f}, {0.44f, 0.1f}), gold, 0.7f},
          {Block({0, -0.86f}, {0.24f, 0.12f}), gold, 0.7f}};
}

Layers Cape() {
  const Shape cloth = [](Vec2 p) {
    return std::max({std::abs(p.x) - 0.36f - 0.2f * (p.y + 0.7f), -0.7f - p.y, p.y - 0.78f}) * 0.9f;
  };
  return {{cloth, red, 0.6f, 0.3f},
          {Rod({-0.2f, -0.3f}, {-0.36f, 0.7f}, 0.03f), {0.55f, 0.06f, 0.08f}, 0},
          {Rod({0.2f, -0.3f}, {0.36f, 0.7f}, 0.03f), {0.55f, 0.06f, 0.08f}, 0},
          {Rod({-0.34f, -0.7f}, {0.34f, -0.7f}, 0.12f), gold, 0.7f},
          {Ball({0, -0.7f}, 0.16f), blue, 0.8f}};
}

Layers Fruit() {
  return {{Ball({0, 0.16f}, 0.66f), {0.98f, 0.40f, 0.36f}, 0.6f, 0.6f},
          {Ball({0.22f, 0.3f}, 0.36f), amber, 0.2f},
          {Rod({0, -0.4f}, {0.08f, -0.82f}, 0.06f), wood, 0},
          {Turned(
               [](Vec2 p) {
                 // What two overlapping discs share is a pointed leaf, about 0.24 wide and 0.59
                 // high.
                 return std::max(Disc(p, {-0.3f, -0.62f}, 0.42f), Disc(p, {0.3f, -0.62f}, 0.42f));
               },
               0),
           green, 0.2f}};
}

Layers Book(const Color& cover) {
  // The pages are shifted right and down from the cover, so their edges show on those two sides.
  return {{Block({0.06f, 0.05f}, {0.68f, 0.82f}, 0.06f), paper, 0},
          {Block({-0.04f, -0.03f}, {0.66f, 0.8f}, 0.08f), cover, 0.2f},
          {Rod({-0.56f, -0.8f}, {-0.56f, 0.74f}, 0.07f), gold, 0.5f},
          {Resized(Star(6, 0.3f), 0.52f, {0.1f, -0.04f}), gold, 0.6f}};
}

Layers Crystal(const Color& color) {
  const auto prism = [](Vec2 foot, float height, float half) {
    return [=](Vec2 p) {
      const Vec2 q = p - foot;
      // Here a prism stands on its foot and rises by its height. The last term sharpens the top,
      // and 0.75 roughly undoes the stretch that its slope gives the distance.
      return std::max({std::abs(q.x) - half, q.y, (std::abs(q.x) - (q.y + height) * 0.9f) * 0.75f});
    };
  };
  // The two leaning prisms come first, and the tall one stands in front.
  return {{Turned(prism({0.25f, 0.72f}, 1.1f, 0.2f), 18), color, 0.6f},
          {Turned(prism({-0.25f, 0.72f}, 1.0f, 0.2f), -20), color, 0.6f},
          {prism({0, 0.8f}, 1.66f, 0.28f), color, 0.9f}};
}

Layers Chest(const Color& boards, const Color& bands) {
  // Squeezing x widens the disc. Cut off at y = -0.06 it is about 0.845 wide to either side, which
  // meets the box's 0.84.
  const Shape lid = [](Vec2 p) { return std::max(Disc(p * Vec2(0.82f, 1), {0, 0.2f}, 0.74f), p.y + 0.06f); };
  return {{Block({0, 0.38f}, {0.84f, 0.46f}, 0.05f), boards, 0.1f},
          {lid, boards, 0.2f},
          {Mirrored(Rod({0.55f, -0.34f}, {0.55f, 0.78f}, 0.1f)), bands, 0.5f},
          {Rod({-0.84f, -0.04f}, {0.84f, -0.04f}, 0.07f), bands, 0.5f},
          {Block({0, 0.1f}, {0.17f, 0.2f}), gold, 0.8f}};
}

Layers Letter() {
  return {{Block({0, 0.05f}, {0.86f, 0.6f}, 0.05f), paper, 0},
          {Mirrored(Rod({0, 0.16f}, {0.78f, -0.46f}, 0.03f)), leather, 0},
          {Ball({0, 0.18f}, 0.24f), red, 0.4f}};
}

// A letter of credit, with as many coins on it as it is worth more.
Layers Voucher(int coins) {
  Layers layers{
      {Block({0, 0}, {0.88f, 0.58f}, 0.05f), paper, 0},
      {Without(Block({0, 0}, {0.78f, 0.48f}, 0.03f), Block({0, 0}, {0.73f, 0.43f}, 0.03f)), red, 0}};
  for (int i = 0; i < coins; ++i)
    layers.push_back(
        {Ball({0.42f * (static_cast<float>(i) - static_cast<float>(coins - 1) / 2), 0}, 0.25f), gold, 0.8f});
  return layers;
}

Layers ScrollOf(const Color& ribbon, const Shape& sign) {
  // The rods cover the upper and lower ends of the paper, and the sign comes last at half its
  // size.
  return {{Block({0, 0}, {0.54f, 0.72f}, 0.03f), paper, 0},
          {Rod({-0.62f, -0.72f}, {0.62f, -0.72f}, 0.15f), ribbon, 0.3f},
          {Rod({-0.62f, 0.72f}, {0.62f, 0.72f}, 0.15f), ribbon, 0.3f},
          {Resized(sign, 0.5f), ribbon, 0}};
}

// ---- For the smith

Layers Ore() {
  return {{Ball({-0.3f, 0.3f}, 0.5f), grey, 0.2f},     {Ball({0.36f, 0.34f}, 0.44f), iron, 0.2f},
          {Ball({0.04f, -0.2f}, 0.5f), grey, 0.2f},    {Ball({0.1f, -0.28f}, 0.13f), copper, 0.7f},
          {Ball({-0.42f, 0.3f}, 0.15f), copper, 0.7f}, {Ball({0.42f, 0.36f}, 0.12f), copper, 0.7f}};
}

Layers SpiritStone(const Color& color, const Shape& sign) {
  const Shape cut = [](Vec2 p) {
    const Vec2 q = glm::abs(p);
    // An octagon: the factor 0.7071, 1 / sqrt(2), gives the true distance to the slanted sides
    // that cut the corners.
    return std::max({q.x - 0.72f, q.y - 0.78f, (q.x + q.y) * 0.7071f - 0.8f});
  };
  return {{cut, color, 0.5f}, {Resized(sign, 0.62f), white, 0.2f}};
}

Layers Broken() {
  Layers stone = SpiritStone(grey, Turned(Bolt, 12));
  // Replaces the white sign with a larger dark crack. This counts on SpiritStone putting its sign
  // last.
  stone.back() = {Resized(Turned(Bolt, 12), 0.95f), {0.08f, 0.07f, 0.07f}, 0};
  return stone;
}

Layers Glow(const Color& light, const Shape& sign) {
  return {{Star(8, 0.5f), light, 0.2f}, {Resized(sign, 0.72f), white, 0.5f}};
}

// ---- Festive things

Layers Wings(const Color& tips, const Color& feathers) {
  Layers layers;
  for (int i = 0; i < 5; ++i) {
    const float down = static_cast<float>(i);
    // Feathers fan out from (0.92, -0.62) at the top to (0.52, 0.74) at the bottom, getting
    // shorter across.
    const Vec2 tip{0.92f - 0.1f * down, -0.62f + 0.34f * down};
    layers.push_back(
        {Mirrored(Rod({0.12f, 0.1f + 0.05f * down}, tip, 0.13f)), i % 2 ? feathers : tips, 0.2f});
  }
  // The arm of the wing comes after the feathers and hides their roots.
  layers.push_back({Mirrored(Rod({0.1f, 0.2f}, {0.62f, -0.4f}, 0.15f)), feathers, 0.4f});
  return layers;
}

Layers Aura(const Color& light, int points) {
  return {{Hoop({0, 0}, 0.82f, 0.07f), light, 0.6f},
          {Resized(Star(points, 0.45f), 0.72f), light, 0.3f},
          {Ball({0, 0}, 0.2f), white, 0.8f}};
}

Layers Horse() {
  constexpr Color bay{0.66f, 0.34f, 0.15f}, black{0.12f, 0.08f, 0.07f};
  const auto oval = [](Vec2 middle, float half) {
    // Squeezing y about the middle makes the disc 1 / 0.72, or 1.39 times, as tall as it is wide,
    // without moving its middle.
    return [=](Vec2 p) { return Disc(middle + (p - middle) * Vec2(1, 0.72f), middle, half); };
  };
  return {{Mirrored(Rod({0.3f, -0.5f}, {0.38f, -0.82f}, 0.12f)), bay, 0.2f},
          {oval({0, -0.14f}, 0.48f), bay, 0.4f},
          {oval({0, 0.46f}, 0.34f), {0.42f, 0.21f, 0.11f}, 0.3f},
          {Rod({0, -0.3f}, {0, 0.32f}, 0.1f), white, 0},
          {Rod({0, -0.8f}, {0, -0.46f}, 0.2f), black, 0.2f},
          {Mirrored(Ball({0.32f, -0.14f}, 0.1f)), black, 0.6f},
          {Mirrored(Ball({0.15f, 0.6f}, 0.07f)), black, 0},
          {Rod({-0.4f, 0.2f}, {0.4f, 0.2f}, 0.07f), red, 0.3f}};
}

Layers Wolf(const RidingWolf& wolf) {
  const Shape ear = [](Vec2 p) {
    // A triangle with its point at (0.44, -0.92) and its base at y = -0.2, 0.4 to either side; the
    // caller mirrors it for the second ear.
    return std::max(std::abs(p.x - 0.44f) * 0.9f - (p.y + 0.92f) * 0.5f, p.y + 0.2f);
  };
  return {{Mirrored(ear), wolf.coat.dark, 0},
          {Ball({0, 0.04f}, 0.6f), wolf.coat.fur, 0.1f},
          {Block({0, 0.5f}, {0.27f, 0.34f}, 0.2f), wolf.coat.light, 0},
          {Mirrored(Ball({0.25f, 0.02f}, 0.09f)), {0.98f, 0.80f, 0.20f}, 0.6f},
          {Ball({0, 0.34f}, 0.12f), {0.08f, 0.07f, 0.08f}, 0.6f},
          {Rod({-0.4f, -0.34f}, {0.4f, -0.34f}, 0.07f), wolf.saddle, 0.2f}};
}

Layers DragonHead(const DragonLook& look) {
  constexpr Color horn{0.93f, 0.86f, 0.70f}, black{0.05f, 0.04f, 0.05f};
  const Shape head = [](Vec2 p) {  // broad at the eyes, narrow at the nose
    // Between y = -0.20 and 0.55 half the width falls smoothly from 0.56 to 0.26. The 0.12 taken
    // off at the end then widens the whole outline and rounds it.
    const float half = 0.56f - 0.30f * SmoothStep((p.y + 0.20f) / 0.75f);
    return std::max({std::abs(p.x) - half, p.y - 0.74f, -0.50f - p.y}) - 0.12f;
  };
  // The horns precede the head so that their roots are hidden, and the slit of the eye follows the
  // eyeball it crosses.
  return {{Mirrored(Rod({0.34f, -0.36f}, {0.70f, -0.94f}, 0.10f)), horn, 0.5f},
          {Mirrored(Rod({0.52f, -0.06f}, {0.94f, -0.30f}, 0.08f)), horn, 0.5f},
          {head, look.scales, 0.4f},
          {Rod({0, -0.56f}, {0, 0.30f}, 0.12f), look.back, 0.2f},
          {Block({0, 0.66f}, {0.20f, 0.10f}, 0.08f), look.belly, 0.2f},
          {Mirrored(Ball({0.36f, -0.10f}, 0.17f)), look.eyes, 0.7f},
          {Mirrored(Rod({0.36f, -0.20f}, {0.36f, 0.0f}, 0.045f)), black, 0},
          {Mirrored(Ball({0.13f, 0.48f}, 0.06f)), black, 0}};
}

// ---- Gifts of the winter

// With red stripes where it is metal.
Layers Candied(const Layers& thing) {
  // A striped layer is added right after the one it covers, not at the end, so that guards and
  // grips still lie above the blade's stripes.
  Layers layers;
  for (Glaze layer : thing) {
    const Color& was = layer.color;
    const float least = std::min({was.r, was.g, was.b}), most = std::max({was.r, was.g, was.b});
    // Metal is told by its colour: light enough, and with channels close together. Steel has a
    // spread of 0.12 and counts, gold has 0.71 and does not. A white bowstring passes too and gets
    // stripes.
    const bool metal = most - least < 0.22f && most > 0.4f;
    if (metal) layer.color = white;
    layers.push_back(layer);
    if (!metal) continue;
    const Shape stripe = [shape = layer.shape](Vec2 p) {
      // fmod keeps the sign of its input, so 8 is added to stay above zero even at the top of
      // three cells, where the sum falls to -3.8. Otherwise the pattern would break there.
      const float along = std::fmod(p.x * 0.8f + p.y + 8, 0.36f);
      // The stripe takes half of each period of 0.36 and is kept within the layer's own shape.
      return std::max(shape(p), std::abs(along - 0.18f) - 0.09f);
    };
    layers.push_back({stripe, {0.86f, 0.10f, 0.14f}, 0.5f, layer.round});
  }
  return layers;
}

Layers Coat(const Color& cloth, const Color& fur) {
  const Shape body = [](Vec2 p) {
    return std::max({std::abs(p.x) - 0.42f - 0.20f * (p.y + 1.2f), p.y - 1.70f, -1.25f - p.y}) - 0.05f;
  };
  return {
      {Mirrored(Rod({0.42f, -0.98f}, {0.76f, 0.34f}, 0.20f)), cloth, 0},
      {Mirrored(Rod({0.72f, 0.40f}, {0.84f, 0.38f}, 0.20f)), fur, 0},
      {body, cloth, 0.1f},
      {[=](Vec2 p) { return std::max(body(p), 1.36f - p.y); }, fur, 0},
      {[=](Vec2 p) { return std::max(body(p), std::abs(p.x) - 0.12f); }, fur, 0},
      {Rod({-0.40f, -1.24f}, {0.40f, -1.24f}, 0.20f), fur, 0},
      {[=](Vec2 p) { return std::max(body(p), std::abs(p.y - 0.16f) - 0.13f); }, {0.13f, 0.10f, 0.10f}, 0.3f},
      {Block({0, 0.16f}, {0.20f, 0.17f}, 0.04f), gold, 0.8f}};
}

Layers PointedCap(const Color& cloth, const Color& fur) {
  const Shape cone = [](Vec2 p) {
    // Moves the cone's middle to the right by the square of the height above the brim: nothing at
    // y = 0.36, 0.42 at y = -0.74. The tip leans over while the base stays straight.
    const float bent = p.x - 0.42f * std::pow(std::clamp((0.36f - p.y) / 1.1f, 0.f, 1.f), 2.f);
    return std::max(std::abs(bent) - 0.60f - 0.50f * (p.y - 0.36f), p.y - 0.40f) * 0.85f;
  };
  return {{cone, cloth, 0.2f, 0.4f},
          {Rod({-0.60f, 0.50f}, {0.60f, 0.50f}, 0.22f), fur, 0},
          {Ball({0.58f, -0.58f}, 0.22f), fur, 0}};
}

Layers ReindeerHead(const Color& coat, const Color& nose) {
  constexpr Color horn{0.80f, 0.66f, 0.46f}, black{0.10f, 0.07f, 0.06f};
  const auto oval = [](Vec2 middle, float half) {
    return [=](Vec2 p) { return Disc(middle + (p - middle) * Vec2(1, 0.72f), middle, half); };
  };
  // The antlers and ears come first, so that the head covers where they begin.
  return {{Mirrored(Rod({0.18f, -0.34f}, {0.56f, -0.86f}, 0.07f)), horn, 0.4f},
          {Mirrored(Rod({0.40f, -0.62f}, {0.80f, -0.56f}, 0.06f)), horn, 0.4f},
          {Mirrored(Rod({0.30f, -0.50f}, {0.26f, -0.90f}, 0.055f)), horn, 0.4f},
          {Mirrored(Rod({0.40f, -0.16f}, {0.72f, -0.22f}, 0.11f)), coat, 0.1f},
          {oval({0, 0.04f}, 0.42f), coat, 0.3f},
          {oval({0, 0.52f}, 0.31f), Lerp(coat, white, 0.35f), 0.2f},
          {Mirrored(Ball({0.21f, -0.02f}, 0.09f)), black, 0.7f},
          {Ball({0, 0.56f}, 0.16f), nose, 0.9f}};
}

// Of the books that teach one skill, by the last volume.
constexpr std::pair<int, Color> covers[] = {{50303, red}, {50306, amber}, {50316, green}, {50600, grey}};

// Things that look like plainer ones, in other colours for what shines and for what adorns them.
struct Finery {
  // The plainer item must be in the list of practice items. It must not lead back to this entry,
  // or drawing would never end.
  int vnum, like;
  Color body, trim;
};
constexpr Color moonBlue{0.42f, 0.70f, 1.00f}, dragonRed{0.74f, 0.12f, 0.16f};
// The body colour takes the place of metal, wood, white and teal, the trim that of gold.
constexpr Finery fineries[] = {{310, 10, gold, dragonRed},      {1130, 1000, gold, dragonRed},
                               {2150, 2000, dragonRed, silver}, {3160, 3000, gold, silver},
                               {5110, 5000, dragonRed, silver}, {7110, 7000, dragonRed, silver},
                               {40230, 10, moonBlue, silver},   {40231, 3000, moonBlue, silver},
                               {40233, 1000, moonBlue, silver}, {40234, 2000, moonBlue, silver},
                               {40235, 7000, moonBlue, silver}, {40236, 5000, moonBlue, silver},
                               {12640, 12200, dragonRed, gold}, {13140, 13000, gold, copper},
                               {14220, 14000, dragonRed, gold}, {16220, 16000, {1, 0.62f, 0.56f}, dragonRed},
                               {17220, 17000, gold, gold}};

// Fine and LayersOf call each other, so one has to be declared ahead.
Layers LayersOf(const PracticeItem& item);

Layers Fine(const Finery& fine) {
  Layers layers = LayersOf(*FindPracticeItem(fine.like));
  // Comparing floats exactly works because the layers copy the named constants. A colour that was
  // mixed or written out in place does not match and stays as it is.
  const auto is = [](const Color& a, const Color& b) { return a.r == b.r && a.g == b.g && a.b == b.b; };
  for (Glaze& layer : layers) {
    // The old colour is kept for both tests. Item 310 turns steel into gold; if the second test
    // looked at the new colour, the blade would go on to become dragonRed.
    const Color was = layer.color;
    for (const Color& metal : {steel, iron, copper, silver, wood, white, teal})
      if (is(was, metal)) layer.color = fine.body;
    if (is(was, gold)) layer.color = fine.trim;
  }
  return layers;
}

Layers Robe(const Dye& dye);

// By what the item is; unknown ones are a bag.
Layers LayersOf(const PracticeItem& item) {
  using namespace practice_items;
  // An item that stands for another number is drawn as a robe, dyed by that number's place in
  // starterBodies, so the number has to be found there.
  if (const int like = LikeOf(item.vnum); like != item.vnum)
    return Robe(DyeOf(0, int(std::ranges::find(starterBodies, like) - starterBodies.begin())));
  // Comes before the table, so an entry in fineries wins over one there.
  for (const Finery& fine : fineries)
    if (fine.vnum == item.vnum) return Fine(fine);
  // The table holds functions and not finished layers, so that only the wanted picture is built.
  // Where a number is a base plus an offset, the offsets follow the order of the pictures listed:
  // from galaWeapon on they are sword, daggers, bow, great sword, bell and fan.
  const std::pair<int, std::function<Layers()>> known[] = {
      {10, [] { return Blade(-1.85f, 0.95f, 0.24f, steel, leather); }},
      {1000, Daggers},
      {2000, Bow},
      {3000, [] { return Blade(-2.85f, 1.85f, 0.42f, iron, red); }},
      {5000, Bell},
      {7000, Fan},
      {arrow, Arrows},
      {11200, [] { return Cuirass(midnight, silver); }},
      {11210, [] { return Cuirass(green, gold); }},
      {11290,
       [] {
         return Cuirass({0.98f, 0.66f, 0.22f}, red);
       }},
      {12200, Helmet},
      {13000, RoundShield},
      {14000, Bracelet},
      {15000, Boots},
      {16000, Necklace},
      {17000, Earrings},
      {ringOfFriends, [] { return JewelRing(red); }},
      {smallPotion, [] { return Flask(red, 0.74f); }},
      {bigPotion, [] { return Flask(red, 1); }},
      {manaPotion, [] { return Flask(blue, 0.86f); }},
      {lifeElixir, [] { return Phial(red); }},
      {manaElixir, [] { return Phial(blue); }},
      {braveryCape, Cape},
      {lifeFruit, Fruit},
      {skillBook, [] { return Book(blue); }},
      {soulStone, [] { return Crystal(violet); }},
      {clearMind, [] { return ScrollOf(teal, Eye); }},
      {sageWords, [] { return ScrollOf(gold, Feather); }},
      {woodenChest, [] { return Chest(wood, iron); }},
      {ironChest, [] { return Chest(iron, silver); }},
      {letter, Letter},
      {specialFunctions,
       [] {
         return ScrollOf(green, Hoop({0, 0}, 0.5f, 0.15f));
       }},
      {dragonCoin,
       [] {
         return Layers{{Ball({0, 0}, 0.82f), gold, 0.8f},
                       {Hoop({0, 0}, 0.66f, 0.04f), copper, 0.5f},
                       {Resized(Claws, 0.62f), copper, 0.4f}};
       }},
      {elementSeal,
       [] {
         return Layers{{Ball({0, 0}, 0.8f), red, 0.5f},
                       {Hoop({0, 0}, 0.62f, 0.05f), gold, 0.7f},
                       {Resized(Flame, 0.6f), gold, 0.6f}};
       }},
      {ore, Ore},
      {resin,
       [] {
         return Layers{{Resized(Drop, 1.15f, {0, 0.02f}), amber, 0.9f, 0.5f}};
       }},
      {pearl,
       [] {
         return Layers{{Ball({0, 0}, 0.62f), white, 0.9f, 0.6f}};
       }},
      {strengthStone, [] { return SpiritStone(red, Sword); }},
      {strengthStone + 1, [] { return SpiritStone(green, Chevrons); }},
      {goldStone, [] { return SpiritStone(gold, Star(5, 0.34f)); }},
      {brokenStone, Broken},
      {bonusScroll, [] { return ScrollOf(violet, Star(6, 0.3f)); }},
      {switcher,
       [] {
         return Layers{{Ball({0, 0}, 0.78f), violet, 0.8f, 0.5f}, {Star(4, 0.34f), gold, 0.4f}};
       }},
      {bonusMarble,
       [] {
         return Layers{{Ball({0, 0}, 0.74f), teal, 0.9f, 0.7f}, {Resized(Spiral, 0.8f), white, 0}};
       }},
      {firstRoll, [] { return ScrollOf(red, Sword); }},
      {firstRoll + 1, [] { return ScrollOf(blue, Flame); }},
      {falconWings, [] { return Wings(leather, cork); }},
      {85070,
       [] {
         return Wings({0.10f, 0.16f, 0.34f}, {0.86f, 0.40f, 0.24f});
       }},
      {ravenWings,
       [] {
         return Wings({0.14f, 0.12f, 0.20f}, {0.34f, 0.16f, 0.36f});
       }},
      {iceWings,
       [] {
         return Wings({0.55f, 0.85f, 0.98f}, white);
       }},
      {sunAura, [] { return Aura(gold, 8); }},
      {starAura,
       [] {
         return Aura({0.45f, 0.66f, 1}, 5);
       }},
      {85301,
       [] {
         return Wings(white, {0.62f, 0.80f, 0.96f});
       }},
      {85303, [] { return Wings(gold, white); }},
      {85305,
       [] {
         return Wings({0.16f, 0.18f, 0.40f}, {0.50f, 0.40f, 0.86f});
       }},
      {62150, [] { return Aura(green, 8); }},
      {62155,
       [] {
         return Aura({1, 0.46f, 0.66f}, 6);
       }},
      {galaBody, [] { return Cuirass(red, gold); }},
      {galaWeapon, [] { return Gilded(Blade(-1.85f, 0.95f, 0.24f, steel, leather)); }},
      {galaWeapon + 1, [] { return Gilded(Daggers()); }},
      {galaWeapon + 2, [] { return Gilded(Bow()); }},
      {galaWeapon + 3, [] { return Gilded(Blade(-2.85f, 1.85f, 0.42f, iron, red)); }},
      {galaWeapon + 4, [] { return Gilded(Bell()); }},
      {galaWeapon + 5, [] { return Gilded(Fan()); }},
      {coinVoucher, [] { return Voucher(1); }},
      {coinVoucher + 1, [] { return Voucher(2); }},
      {coinVoucher + 2, [] { return Voucher(3); }},
      {horseSeal, Horse},
      {santasCoat, [] { return Coat(red, white); }},
      {snowKingsCoat, [] { return Coat(moonBlue, white); }},
      {elfsSuit, [] { return Coat(green, red); }},
      {winterCap, [] { return PointedCap(red, white); }},
      {winterCap + 1, [] { return PointedCap(moonBlue, white); }},
      {winterCap + 2, [] { return PointedCap(green, red); }},
      {polarFoxSeal,
       [] {
         return Wolf({"", "", {{0.92f, 0.95f, 1}, {0.72f, 0.78f, 0.88f}, white}, red});
       }},
      {calfSeal,
       [] {
         return ReindeerHead({0.62f, 0.42f, 0.26f}, {1, 0.12f, 0.08f});
       }},
      {reindeerSeal,
       [] {
         return ReindeerHead({0.46f, 0.30f, 0.18f}, {0.14f, 0.10f, 0.09f});
       }},
      {frostReindeerSeal,
       [] {
         return ReindeerHead({0.66f, 0.80f, 0.96f}, {0.20f, 0.28f, 0.44f});
       }},
      {magicPoint,
       [] {
         return Layers{{Star(4, 0.30f), violet, 0.9f, 0.6f}};
       }},
      {magicChest, [] { return Chest(violet, silver); }},
      {largeMagicChest, [] { return Chest(violet, gold); }},
      {pirateCoin,
       [] {
         return Layers{{Ball({0, 0}, 0.82f), silver, 0.8f},
                       {Hoop({0, 0}, 0.66f, 0.04f), iron, 0.5f},
                       {Resized(Sword, 0.6f), iron, 0.4f}};
       }},
      {85101, [] { return Glow(amber, Sword); }},
      {85102, [] { return Glow(blue, Shield); }},
  };
  for (const auto& [vnum, layers] : known)
    if (vnum == item.vnum) return layers();
  if (item.vnum >= winterWeapon && item.vnum < winterWeapon + 6) {
    // The same order of six weapons as from galaWeapon on: winterWeapon + 3 is item 3000 with
    // stripes. The condition above keeps the index within the list.
    constexpr int like[] = {10, 1000, 2000, 3000, 5000, 7000};
    return Candied(LayersOf(*FindPracticeItem(like[item.vnum - winterWeapon])));
  }
  constexpr Color lights[]{{1, 0.80f, 0.34f}, {0.60f, 0.84f, 1}, {0.36f, 0.86f, 0.40f},
                           {1, 0.56f, 0.18f}, {1, 0.30f, 0.30f}, {0.50f, 0.94f, 0.84f}};
  if (item.vnum >= winterGlow && item.vnum < winterGlow + 6)
    return Glow(lights[item.vnum - winterGlow], Sword);
  constexpr Color auras[]{{0.86f, 0.93f, 1}, {0.56f, 0.70f, 1}, {0.30f, 0.80f, 0.38f},
                          {1, 0.50f, 0.16f}, {1, 0.80f, 0.28f}, {0.46f, 0.94f, 0.80f}};
  if (item.vnum >= winterAura && item.vnum < winterAura + 6) return Aura(auras[item.vnum - winterAura], 6);
  // The first colour goes to the uppermost feather and each second one after it, the other to
  // those between and to the arm of the wing.
  constexpr std::pair<Color, Color> feathers[]{{{1, 0.56f, 0.52f}, {1, 0.84f, 0.50f}},
                                               {{0.20f, 0.62f, 0.34f}, {0.70f, 0.94f, 0.56f}},
                                               {{0.95f, 0.24f, 0.12f}, {1, 0.76f, 0.24f}},
                                               {{0.26f, 0.20f, 0.62f}, {0.60f, 0.38f, 0.92f}},
                                               {white, {1, 0.86f, 0.52f}}};
  if (item.vnum >= winterWings && item.vnum < winterWings + 5) {
    const auto& [near, far] = feathers[item.vnum - winterWings];
    return Wings(near, far);
  }
  for (const DragonKind& dragon : dragonKinds)
    if (dragon.seal == item.vnum) return DragonHead(dragon.look);

  // Reached by volumes above skillBook that have no entry of their own; numbers past the last
  // cover fall through to the bag.
  for (const auto& [last, cover] : covers)
    if (item.vnum > skillBook && item.vnum <= last) return Book(cover);
  return {{Block({0, 0.1f}, {0.66f, 0.62f}, 0.3f), leather, 0}};
}

// ---- What new characters choose

Layers Robe(const Dye& dye) {
  const Shape body = [](Vec2 p) {
    // The robe widens by 0.2 for each unit down, from 0.34 at the shoulders, and fills most of two
    // cells.
    return std::max({std::abs(p.x) - 0.34f - 0.2f * (p.y + 1.4f), p.y - 1.72f, -1.4f - p.y}) - 0.05f;
  };
  // The sleeves lie behind the body, the front panel in the base colour lies on it, and collar and
  // belt close over both.
  return {{Mirrored(Rod({0.36f, -1.1f}, {0.76f, 0.1f}, 0.2f)), dye.cloth, 0},
          {body, dye.cloth, 0},
          {[](Vec2 p) {
             return std::max({std::abs(p.x) - 0.14f - 0.07f * p.y, p.y - 1.72f, -1.2f - p.y});
           },
           dye.base, 0},
          {Mirrored(Rod({0, -0.8f}, {0.3f, -1.4f}, 0.08f)), dye.trim, 0.4f},
          {Rod({-0.5f, 0}, {0.5f, 0}, 0.12f), dye.trim, 0.4f}};
}

Layers Hair(int style, const Color& color) {
  // Half as bright again and a little added, so that even black hair is seen as 0.04 and not as
  // nothing; 0.2 becomes 0.34.
  const Color lock{color.r * 1.5f + 0.04f, color.g * 1.5f + 0.04f, color.b * 1.5f + 0.04f};
  const Shape face = Ball({0, 0.22f}, 0.4f);
  const Shape cap = [](Vec2 p) { return std::max(Disc(p, {0, 0.05f}, 0.56f), p.y - 0.1f); };
  Layers layers;
  // What hangs or stands behind the head is added before the face. Styles 1 and 6 add nothing
  // here.
  if (style == 0) layers.push_back({Ball({0, -0.66f}, 0.24f), lock, 0.3f});
  if (style == 2) layers.push_back({Rod({0.4f, -0.3f}, {0.78f, 0.7f}, 0.17f), lock, 0.3f});
  if (style == 4) layers.push_back({Mirrored(Rod({0.44f, 0}, {0.5f, 0.78f}, 0.2f)), lock, 0.3f});
  if (style == 5) layers.push_back({Mirrored(Ball({0.5f, -0.42f}, 0.25f)), lock, 0.3f});
  if (style == 3) layers.push_back({Resized(Star(9, 0.48f), 1.2f, {0, -0.1f}), lock, 0.3f});
  layers.push_back({face, {0.93f, 0.74f, 0.58f}, 0});
  // The cap follows the face to cover the forehead. It ends at y = 0.1, but for style 6 already at
  // -0.08, which leaves more of the face free.
  layers.push_back(
      {style == 6 ? Shape([=](Vec2 p) { return std::max(cap(p), p.y + 0.08f); }) : cap, lock, 0.3f});
  return layers;
}

// Gives the size of the list when the item is not in it, so callers must compare before they use
// the result as an index.
template <class Items>
int PlaceIn(const Items& items, int item) {
  return static_cast<int>(std::ranges::find(items, item) - items.begin());
}

}  // namespace

Image ItemPicture(const PracticeItem& item) { return Glazed(LayersOf(item), width, item.height); }

Image StarterPicture(const Starter& starter) {
  if (const int mount = PlaceIn(starterMounts, starter.item); mount < int(starterMounts.size()))
    return Glazed(Wolf(ridingWolves[mount]), width);
  // The list must run through the styles of one colour before the next colour starts: place
  // hairStyles + 2 is style 2 in the second colour.
  if (const int hair = PlaceIn(starterHairs, starter.item); hair < int(starterHairs.size()))
    return Glazed(Hair(hair % hairStyles, hairColors[hair / hairStyles].color), width);
  // What is neither a mount nor hair is taken for a body without a further check, so the starter
  // must stand in starterBodies. A robe is two cells high.
  return Glazed(Robe(DyeOf(0, PlaceIn(starterBodies, starter.item))), width, 2);
}
