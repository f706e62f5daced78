/*
 * Paints the pictures of the winter calendar: a night sky, a house, four kinds of doors and a
 * gift. Night, House and Door each compute the color of a single point, for which Draw calls them,
 * and share nothing but constants. Inside them a Brush gathers layers, so the order of the calls
 * decides what covers what. The niches in the house are placed by AdventDoor, not by numbers of
 * their own. MakeWinterArt writes the gift first and then has the larger pictures made side by
 * side.
 */
#include "winter_art.h"

#include <glm/gtc/constants.hpp>

#include "brushes.h"
#include "commerce/advent_doors.h"
#include "content_folder.h"
#include "emblems.h"
#include "glaze.h"
#include "paint.h"
#include "shade.h"
#include "side_by_side.h"
#include "tga.h"

namespace {

constexpr Color snow{0.95f, 0.97f, 1.0f}, gold{0.95f, 0.74f, 0.34f}, red{0.70f, 0.08f, 0.10f},
    pine{0.08f, 0.30f, 0.16f}, oak{0.36f, 0.22f, 0.13f}, plaster{0.93f, 0.84f, 0.68f},
    lamp{1.0f, 0.80f, 0.42f};

// One picture point while it is painted: shapes lie over each other, with soft edges.
class Brush {
 public:
  explicit Brush(Color ground) : color(ground) {}

  // `distance`: to the shape's edge in pixels, negative inside.
  void Put(float distance, const Color& paint, float soft = 1) {
    // Half the paint lies on the edge itself, all of it from soft / 2 inside, none from soft / 2
    // outside.
    const float share = std::clamp(0.5f - distance / soft, 0.f, 1.f) * paint.a;
    const float all = share + color.a * (1 - share);
    // Must come before the division below: with no paint on an empty point, `all` is 0.
    if (share <= 0) return;
    // Divided by `all`, so that an empty ground does not darken the paint: half a share on nothing
    // gives the full color with alpha 0.5.
    const Color mixed = Lerp(color, paint, share / all);
    color = {mixed.r, mixed.g, mixed.b, all};
  }
  void Light(float share, const Color& paint) {
    // Light falls only on what is painted already and leaves alpha alone, so a glow does not spill
    // into the empty surroundings of the house.
    if (color.a <= 0) return;
    color.r = std::min(1.f, color.r + paint.r * share);
    color.g = std::min(1.f, color.g + paint.g * share);
    color.b = std::min(1.f, color.b + paint.b * share);
  }

  Color color;
};

float Polygon(Vec2 p, std::initializer_list<Vec2> corners) {  // convex, clockwise on the screen
  float distance = -1e6f;
  // Starting from the last corner takes in the side that closes the shape.
  const Vec2* before = corners.end() - 1;
  for (const Vec2& corner : corners) {
    const Vec2 along = glm::normalize(corner - *before);
    // The normal points outwards only if the corners go clockwise: a side that runs to the right
    // has its outside above. The largest of the distances counts, as a point is inside only if it
    // is behind all sides.
    distance = std::max(distance, glm::dot(p - corner, Vec2(along.y, -along.x)));
    before = &corner;
  }
  return distance;
}

// ---- A snowy night

float Hill(float x, float base, float high, uint32_t seed) {
  // y grows downwards, so subtracting lifts the hill. Broad waves make up most of it and finer
  // ones the rest.
  return base - high * (0.6f * Noise(x * 3 + 9, 4, seed) + 0.4f * Noise(x * 8 + 3, 7, seed));
}

Image Night() {
  constexpr Vec2 size{960, 540};
  return Draw(int(size.x), int(size.y), [&](Vec2 p) {
    const Vec2 at = p / size;
    Brush brush(Lerp({0.015f, 0.035f, 0.11f}, {0.10f, 0.17f, 0.33f}, std::pow(at.y, 1.5f)));
    // At most one star in each square of 30 pixels.
    const Vec2 cell = glm::floor(p / 30.f);
    const auto chance = [&](uint32_t seed) { return Random(int(cell.x), int(cell.y), seed); };
    // Stars keep 4.5 pixels away from the border of their square, where even the widest has nearly
    // faded out. So the neighbouring squares need not be looked at.
    const Vec2 star = (cell + Vec2(0.15f) + 0.7f * Vec2(chance(161), chance(162))) * 30.f;
    if (chance(163) > 0.35f)
      brush.Light(0.9f * chance(164) * std::exp(-glm::dot(p - star, p - star) / (1 + 3 * chance(165))),
                  {0.9f, 0.93f, 1});
    brush.Put(Disc(p, {572, 84}, 30),
              Shade({0.98f, 0.95f, 0.84f}, 0.84f + 0.2f * Noise(p.x / 11, p.y / 11, 166)));
    brush.Light(0.30f * std::exp(-glm::length(p - Vec2(572, 84)) / 70), {0.8f, 0.85f, 1});
    // From far to near, so that each hill covers the one behind it. The nearer ones lie lower,
    // with larger firs and lighter snow.
    for (int row = 0; row < 3; ++row) {
      const float near = float(row) / 2, base = 0.72f + 0.14f * float(row);
      const Color ground = Lerp({0.20f, 0.28f, 0.46f}, {0.42f, 0.52f, 0.70f}, near);
      const auto height = [&](float x) {
        return size.y * Hill(x / size.x, base, 0.13f, 171 + uint32_t(row));
      };
      // Firs stand on each of them.
      const float apart = 30 + 26 * near, number = std::floor(p.x / apart);
      // A fir can reach beyond its own strip, so those of the strips beside it are tried as well.
      // The tallest in front are about 88 pixels high and 30 wide to each side, in strips of 56.
      for (int next = -1; next <= 1; ++next) {
        const int tree = int(number) + next;
        if (Random(tree, row, 181) < 0.35f) continue;
        const float x = (float(tree) + 0.2f + 0.6f * Random(tree, row, 182)) * apart;
        const float tall = (34 + 34 * near) * (0.7f + 0.6f * Random(tree, row, 183));
        // Measured from the ground at the trunk, not at this point, so the fir stands straight on
        // a slope. Its foot is sunk by 4 pixels; the hill is painted after it and covers that.
        const float up = (height(x) + 4 - p.y) / tall;  // 0 at its foot
        // Runs from 0 to 1 in each of four tiers. The 0.999 keeps the very top in the last tier
        // instead of starting a fifth.
        const float tier = std::fmod(std::clamp(up, 0.f, 0.999f) * 4, 1.f);
        // Each tier narrows upwards from 1.12 to 0.62 of the fir's slope, and the next one juts
        // out again. Snow lies where the tier is broadest.
        const float half = tall * 0.30f * (1 - up) * (1.12f - 0.5f * tier);
        if (up < 0 || up > 1) continue;
        const Color green = Lerp({0.08f, 0.15f, 0.26f}, {0.07f, 0.20f, 0.20f}, near);
        brush.Put(std::abs(p.x - x) - half, Lerp(green, snow, 0.55f * SmoothStep((0.32f - tier) * 5)), 1.5f);
      }
      const float drift = 0.9f + 0.2f * Noise(p.x / 40, p.y / 9, 191);
      brush.Put(height(p.x) - p.y, Shade(ground, drift * (1.08f - 0.25f * (p.y - height(p.x)) / 120)), 1.5f);
    }
    return brush.color;
  });
}

// ---- The house

constexpr Vec2 houseSize{1120, 1360};
// Walls, roof and windows are laid out from `middle`, mostly by the distance to it, so both halves
// match.
constexpr float middle = houseSize.x / 2, eaves = 428;

Color Planks(Vec2 p, const Color& wood, float wide, bool upright = true) {
  const Vec2 q = upright ? p : Vec2(p.y, p.x);
  // The number of the board also shifts the noise, so the grain does not run on from one board
  // into the next.
  const float board = std::floor(q.x / wide), in = q.x - board * wide;
  const float grain = Noise(q.x / 5 + 40 * board, q.y / 70, 201), fine = Noise(q.x / 1.6f, q.y / 30, 202);
  const float edge = SmoothStep(std::min(in, wide - in) / 2.5f);
  return Shade(wood, (0.78f + 0.22f * grain + 0.14f * fine) * (0.55f + 0.45f * edge));
}

// Snow that lies on an edge, and hangs down a little. `along`: m of it in pixels, `up`: from the edge.
float Cover(float along, float up, float thick) {
  const float wave = 5 * std::sin(along / 21) + 4 * std::sin(along / 9 + 2);
  // Waves raise the top a little and lengthen what hangs down much more: at wave = 9 the snow
  // reaches 3 pixels above `thick` and 15 below the edge, in a trough only 6 below.
  return std::max(up - thick - wave * 0.35f, -up - 6 - std::max(0.f, wave));
}

void Roof(Brush& brush, Vec2 p) {
  const float x = std::abs(p.x - middle);
  // Axes along the right slope and straight out of it. As x is the distance from the middle, the
  // left slope comes along by itself.
  const Vec2 down = glm::normalize(Vec2(540, 366)), out{down.y, -down.x};
  const Vec2 from = Vec2(x, p.y) - Vec2(0, 44);
  const float along = glm::dot(from, down), up = glm::dot(from, out);  // on its edge
  brush.Put(Polygon({x, p.y}, {{0, 60}, {500, 400}, {500, eaves + 8}, {0, eaves + 8}}),
            Planks(p, Shade(oak, 0.9f), 34));
  // Shingles on its broad edge
  const float tile = std::abs(std::fmod(along / 30 + 100, 1.f) - 0.5f);
  // A band from 42 below to 10 above the line of the slope. It starts at the ridge and ends 640
  // pixels down.
  brush.Put(std::max({std::abs(up + 16) - 26, along - 640, -along}), Shade(red, 0.55f + 0.5f * tile));
  // The snow rests on the upper side of that band, hence the 10, and reaches 15 pixels beyond its
  // end.
  brush.Put(std::max(Cover(along, up - 10, 25), along - 655), Shade(snow, 0.86f + 0.010f * (up - 10)), 1.5f);
  // A round window under the ridge, and beams
  const Vec2 window{0, 262};
  const float away = glm::length(Vec2(x, p.y) - window);
  // The factor is smaller than the slope of the gable would allow, so the beams end inside it: at
  // 330 they reach 356 pixels out, the gable 397.
  for (const float beam : {330.f, 400.f})
    brush.Put(std::max(std::abs(p.y - beam) - 9, x - (beam - 60) * 1.32f),
              Planks(p, Shade(oak, 1.25f), 40, false));
  brush.Put(away - 86, Planks(p, Shade(oak, 1.4f), 22));
  const float glow = 1 - 0.35f * away / 70;
  brush.Put(away - 70, Lerp({0.72f, 0.38f, 0.16f}, {1, 0.78f, 0.40f}, glow));
  // The cross has no end of its own; the paint's alpha cuts it off at the rim of the glass.
  brush.Put(std::min(std::abs(x), std::abs(p.y - window.y)) - 5,
            {oak.r, oak.g, oak.b, away < 72 ? 1.f : 0.f});
  // Here `up` counts down the screen, so the waves point upwards: a heap of snow in the lower part
  // of the round frame.
  brush.Put(away > 84 ? 1 : std::max(away - 84, Cover(p.x, p.y - window.y - 62, 10)), snow);
  // The comparison counts as 0 or 1 and keeps this glow off the glass.
  brush.Light(0.26f * std::exp(-std::max(0.f, away - 70) / 46) * (away > 70), lamp);
}

void Star(Brush& brush, Vec2 p) {
  const Vec2 at{middle, 50};
  const float away = glm::length(p - at), turn = std::atan2(p.x - at.x, at.y - p.y);
  // 0 at a point of the star and 1 midway between two, where the radius falls from 46 to about 19.
  // The added 10.5 keeps fmod's input positive and sets one point straight up.
  const float ray = std::abs(std::fmod(turn / (glm::two_pi<float>() / 5) + 10.5f, 1.f) - 0.5f) * 2;
  brush.Put(away - 46 * (1 - 0.58f * ray), Lerp({1, 0.95f, 0.70f}, gold, ray), 1.5f);
}

// A row of fir twigs that sags between its ends, with ribbons and lights.
void Garland(Brush& brush, Vec2 p, float left, float right, float top, int arcs) {
  const float wide = (right - left) / float(arcs), place = (p.x - left) / wide,
              in = place - std::floor(place);
  if (place < 0 || place > float(arcs)) return;
  // A parabola for each arc: 0 at its ends, 46 pixels down in the middle. The bulbs below use the
  // same curve, so both must be changed together.
  const float sag = top + 46 * (1 - std::pow(2 * in - 1, 2.f));
  const float needles = 13 + 7 * Noise(p.x / 4, p.y / 4, 211) + 3 * std::sin(p.x / 3 + p.y / 5);
  const float off = std::abs(p.y - sag);
  brush.Put(off - needles, Shade(pine, 0.7f + 0.9f * Noise(p.x / 5, p.y / 6, 212)), 2);
  // Six bulbs to an arc, each in the middle of its sixth. On the house an arc is 162 pixels wide,
  // so a sixth has 27, and a bulb of radius 5.5 fits well into it.
  const float light = std::floor(in * 6) + 0.5f;
  const Vec2 bulb{left + (std::floor(place) + light / 6) * wide,
                  top + 46 * (1 - std::pow(light / 3 - 1, 2.f)) + 8};
  const Color shine = int(light) % 2 ? lamp : Color{1, 0.34f, 0.28f};
  brush.Put(Disc(p, bulb, 5.5f), Lerp(shine, {1, 1, 1}, 0.4f));
  brush.Light(0.5f * std::exp(-glm::length(p - bulb) / 11), shine);
  // Rounding picks the nearer end of the arc, so arcs that meet share one bow.
  const Vec2 bow{left + std::round(place) * wide, top + 4};
  const Vec2 q = {std::abs(p.x - bow.x), p.y - bow.y};
  brush.Put(std::min({Disc(q * Vec2(0.8f, 1), {12, -3}, 12), Line(q, {0, 0}, {15, 38}, 6)}),
            Shade(red, 1.3f - 0.02f * q.y), 1.5f);
}

// The tree behind the window, with all that hangs on it
void Tree(Brush& brush, Vec2 p, Vec2 foot, float tall) {
  const float up = (foot.y - p.y) / tall;
  const float tier = std::fmod(std::clamp(up, 0.f, 0.999f) * 5, 1.f);
  const float half = tall * 0.36f * (1 - up) * (1.16f - 0.42f * tier) + 3 * Noise(p.x / 4, p.y / 4, 221);
  if (up > 0 && up < 1) {
    brush.Put(std::abs(p.x - foot.x) - half, Shade(pine, 0.85f + 0.8f * tier * Noise(p.x / 6, p.y / 5, 222)),
              2);
    // Squares are counted from the foot, so the decoration moves with the tree. A ball is shifted
    // by at most 5 pixels and has a radius of 7.5; in a square of 34 it stays clear of the border.
    const Vec2 cell = glm::floor((p - foot) / 34.f);
    const Vec2 ball =
        foot + (cell + Vec2(0.5f)) * 34.f +
        10.f * (Vec2(Random(int(cell.x), int(cell.y), 223), Random(int(cell.x), int(cell.y), 224)) - 0.5f);
    const float ballUp = (foot.y - ball.y) / tall;
    constexpr Color colors[]{{0.92f, 0.16f, 0.16f}, {1, 0.80f, 0.34f}, {0.55f, 0.78f, 1}, {1, 0.97f, 0.88f}};
    // 3.99 instead of 4 keeps the index at 3 or less even if the random number is 1.
    const Color color = colors[size_t(Random(int(cell.x), int(cell.y), 225) * 3.99f)];
    // Asks about the ball's center, not this point, so a ball is there as a whole or not at all.
    if (std::abs(ball.x - foot.x) < tall * 0.33f * (1 - ballUp) - 6) {
      brush.Put(Disc(p, ball, 7.5f), Shade(color, 1 - 0.03f * (p.y - ball.y)));
      brush.Light(0.25f * std::exp(-glm::length(p - ball) / 9), color);
    }
  }
  const Vec2 tip{foot.x, foot.y - tall - 4};
  const float turn = std::atan2(p.x - tip.x, tip.y - p.y);
  const float ray = std::abs(std::fmod(turn / (glm::two_pi<float>() / 5) + 10.5f, 1.f) - 0.5f) * 2;
  brush.Put(glm::length(p - tip) - 20 * (1 - 0.55f * ray), {1, 0.88f, 0.45f});
}

void Parcel(Brush& brush, Vec2 p, Vec2 corner, Vec2 size, const Color& paper, const Color& ribbon) {
  const Vec2 from = p - corner - size / 2.f;
  brush.Put(Box(from, {0, 0}, size / 2.f, 3), Shade(paper, 1.1f - 0.006f * (from.y + size.y / 2)));
  // The smaller distance to either axis makes a cross 8 pixels wide; the max cuts it to the
  // parcel.
  brush.Put(std::max(Box(from, {0, 0}, size / 2.f, 3), std::min(std::abs(from.x), std::abs(from.y)) - 4),
            ribbon);
  const Vec2 bow{std::abs(from.x), from.y + size.y / 2 + 5};
  brush.Put(std::abs(glm::length((bow - Vec2(9, 0)) * Vec2(0.8f, 1.1f)) - 7) - 3, ribbon);
}

// Arched, with a warm room behind it. `half`: of its width and height.
float Arch(Vec2 from, Vec2 half) {
  // Center of the round top, whose radius is half the width. The window must therefore be at least
  // as high as it is wide.
  const float top = -half.y + half.x;
  return from.y < top ? glm::length(from - Vec2(0, top)) - half.x
                      : Box(from, {0, (top + half.y) / 2}, {half.x, (half.y - top) / 2}, 0);
}

// From the outside in: frame, dark groove, then the room as a picture of its own that is laid in
// along the glass, so tree and parcels are cut off by the arch. Bars, sill, snow and the glow come
// over it.
void Window(Brush& brush, Vec2 p, Vec2 at, Vec2 half, bool large) {
  const Vec2 from = p - at;
  const float glass = Arch(from, half);
  brush.Put(glass - 22, Planks(p, Shade(oak, 1.35f), 24));
  brush.Put(glass - 7, Shade(oak, 0.6f));
  // From half a pixel outside the glass nothing of the room would show, so its costly painting is
  // skipped there.
  if (glass < 1) {
    const float down = (from.y + half.y) / (2 * half.y);
    // The brightest spot is 30 pixels above the middle in the large window, and 30 below in the
    // small ones, near the flame.
    const float near = glm::length((from + Vec2(0, large ? 30.f : -30.f)) / half);
    Brush room(Lerp({0.98f, 0.72f, 0.36f}, {0.62f, 0.30f, 0.13f}, SmoothStep(0.75f * near + 0.10f * down)));
    if (large) {
      room.Put(at.y + half.y - 46 - p.y, Planks(p, {0.52f, 0.31f, 0.17f}, 26, false));
      Tree(room, p, {at.x, at.y + half.y - 40}, 2 * half.y - 120);
      const float floor = at.y + half.y;
      Parcel(room, p, {at.x - 128, floor - 84}, {64, 56}, red, gold);
      Parcel(room, p, {at.x - 74, floor - 62}, {52, 40}, {0.20f, 0.42f, 0.62f}, snow);
      Parcel(room, p, {at.x + 52, floor - 76}, {74, 50}, {0.16f, 0.46f, 0.26f}, gold);
      Parcel(room, p, {at.x + 20, floor - 52}, {40, 32}, gold, red);
    } else {  // a candle
      // Halfway to the left, as the upright bar runs through the middle and would cover the
      // candle.
      const Vec2 wick{at.x - half.x / 2, at.y + half.y - 84};
      room.Put(Box(p, wick + Vec2(0, 50), {8, 42}, 3), {0.95f, 0.88f, 0.76f});
      room.Light(0.5f * std::exp(-glm::length(p - wick) / 26), lamp);
      room.Put(glm::length((p - wick + Vec2(0, 6)) * Vec2(2.1f, 0.85f)) - 14, {1, 0.98f, 0.80f}, 4);
    }
    brush.Put(glass, room.color);
    const float bars =
        large ? std::min(std::abs(std::abs(from.x) - half.x / 2.6f), std::abs(from.y + half.y * 0.30f))
              : std::min(std::abs(from.x), std::abs(from.y + half.y * 0.15f));
    brush.Put(std::max(glass, bars - (large ? 4 : 5)), Shade(oak, 1.1f));
  }
  // A sill with snow on it
  brush.Put(Box(from, {0, half.y + 20}, {half.x + (large ? 34 : 20), 12}, 4),
            Planks(p, Shade(oak, 1.5f), 60, false));
  brush.Put(std::max(std::abs(from.x) - half.x - (large ? 36 : 20), Cover(p.x, half.y + 10 - from.y, 8)),
            snow, 1.5f);
  brush.Light(0.16f * std::exp(-std::max(0.f, glass - 20) / 40) * (glass > 0), lamp);
}

void Flowers(Brush& brush, Vec2 p, float top) {  // painted on the wall, as on chests
  const float across = (p.x - middle) / 92, number = std::round(across);
  // One flower every 92 pixels, three on each side; the place in the middle stays free.
  if (std::abs(p.x - middle) > 300 || number == 0) return;
  const float flower = Tulip({across - number, (top - p.y) / 74});
  const Color paint = int(std::abs(number)) % 2 ? Color{0.16f, 0.36f, 0.22f} : red;
  brush.Put(0.5f - flower, {paint.r, paint.g, paint.b, 0.9f});
}

// Where the doors lie there is wood, each in a niche of its own.
void Niches(Brush& brush, Vec2 p) {
  const auto plate = [&](Vec2 from, Vec2 to) {
    const float box = Box(p, (from + to) / 2.f, (to - from) / 2.f, 8);
    brush.Put(box - 9, Shade(gold, 0.62f + 0.25f * Noise(p.x / 30, p.y / 30, 241)));
    brush.Put(box - 4, Planks(p, Shade(oak, 0.72f), 40));
  };
  plate({80, 428}, {230, 1080});
  plate({890, 428}, {1040, 1080});
  plate({80, 1098}, {1040, 1350});
  // Painted after the plates, which would cover the niches. Each is 3 pixels larger than its door
  // on every side, so a dark gap shows around it.
  for (int day = 1; day <= adventDoors; ++day) {
    const Rect door = AdventDoor(day);
    brush.Put(Box(p, door.Center(), {door.width / 2 + 3, door.height / 2 + 3}, 4), {0.06f, 0.03f, 0.03f});
  }
}

Color House(Vec2 p) {
  // Starts empty: what no shape covers stays clear, and the night can be seen there.
  Brush brush({0, 0, 0, 0});
  const float wall = Box(p, {middle, 890}, {508, 462}, 6);
  const float rough = Layered(p.x / 60, p.y / 60, 3, 251);
  brush.Put(wall, Shade(plaster, 0.72f + 0.24f * rough - 0.00008f * std::abs(p.x - middle)));
  // Saves work on points that the windows do not reach. Their glow is cut off here, but out of
  // sight: the plates begin 330 pixels from the middle and at about 1090 below, and the gable
  // covers the wall down to 436.
  if (std::abs(p.x - middle) < 336 && p.y > 400 && p.y < 1100) {
    Flowers(brush, p, 566);
    Window(brush, p, {middle, 812}, {150, 208}, true);
    Window(brush, p, {middle - 248, 846}, {40, 116}, false);
    Window(brush, p, {middle + 248, 846}, {40, 116}, false);
    brush.Put(std::abs(p.y - 1072) - 9, Planks(p, Shade(oak, 1.3f), 90, false));
  }
  Roof(brush, p);
  // After the roof, whose lower end at 436 would otherwise lie over the tops of the side plates.
  // The garland then hangs between these.
  Niches(brush, p);
  Garland(brush, p, 236, 884, 436, 4);
  Star(brush, p);
  brush.Put(std::max(std::abs(p.x - middle) - 548, Cover(p.x, 1352 - p.y, 4)), snow, 1.5f);
  return brush.color;
}

// ---- Doors

constexpr Vec2 doorSize{192, 176};

struct DoorLook {
  Color paint, trim;
};
// The place in this list is the door's number. Door picks its signs by it, and MakeWinterArt
// writes one picture for each entry, so a new look needs no other count.
constexpr DoorLook doorLooks[]{{{0.62f, 0.08f, 0.10f}, {0.95f, 0.78f, 0.42f}},
                               {{0.09f, 0.34f, 0.20f}, {0.94f, 0.90f, 0.80f}},
                               {{0.12f, 0.26f, 0.48f}, {0.88f, 0.93f, 1.00f}},
                               {{0.78f, 0.54f, 0.16f}, {1.00f, 0.95f, 0.78f}}};

Color Door(int number, Vec2 p) {
  const auto& [paint, trim] = doorLooks[number];
  // `aside` folds the door into one quarter, so that rim, signs and plate are worked out once for
  // all four corners.
  const Vec2 half = doorSize / 2.f, from = p - half, aside{std::abs(from.x), std::abs(from.y)};
  Brush brush(Planks(p, paint, number == 3 ? 24 : 32));
  const float rim = std::max(aside.x - half.x, aside.y - half.y);  // 0 at its edge
  // A stripe from 4 to 12 pixels inside the edge; the next line darkens the outermost 2.5.
  brush.Put(std::abs(rim + 8) - 4, Shade(trim, 0.78f + 0.2f * from.y / -half.y));
  brush.Put(-rim - 2.5f, Shade(paint, 0.4f));
  // In each corner what its kind is known by; the number has the middle.
  const Vec2 corner = (aside - (half - Vec2(33, 31))) / 40.f;
  // The fold would turn the lower tulips upside down, so the sign of y is restored for them. The
  // second kind has rings, a larger spot less a smaller one; the others have snowflakes.
  const float sign = number == 0   ? Tulip({corner.x, -corner.y * (from.y < 0 ? -1.f : 1.f)})
                     : number == 1 ? Spotted({corner.x, corner.y}, Vec2(0.30f), 0.2f) -
                                         Spotted({corner.x, corner.y}, Vec2(0.16f), 0.3f)
                                   : Snowflake(corner);
  brush.Put(0.5f - sign, trim);
  const float plate = glm::length(from / Vec2(46, 40));
  // The oval's measure is 1 at its edge; times 40 it is roughly pixels, as Put needs. The light
  // rim goes first and is covered up to 1 by the dark plate.
  brush.Put((plate - 1.12f) * 40, Shade(trim, 0.9f));
  brush.Put((plate - 1) * 40, Shade(paint, 0.48f));
  if (number == 3) {  // two wings
    // The gap between the wings leaves out the 46 pixels above and below the middle, where the
    // plate is.
    brush.Put(std::max(std::abs(from.x) - 1.5f, 46 - aside.y), Shade(paint, 0.3f));
    brush.Light(0.18f * std::exp(-glm::length(from) / 60), {1, 0.9f, 0.5f});
  } else {
    brush.Put(Disc(p, {doorSize.x - 25, half.y}, 6), gold);
  }
  // The number shifts the waves, so the snow differs from door to door.
  brush.Put(Cover(p.x + 40 * float(number), 9 - p.y, 12), snow, 1.5f);  // on its upper edge
  return brush.color;
}

// ---- The gift on the HUD

std::vector<Glaze> Gift() {
  // The inner function copies center and half, since it is called after `box` has returned.
  const auto box = [](Vec2 center, Vec2 half) { return [=](Vec2 p) { return Box(p, center, half, 0.08f); }; };
  const auto loop = [](Vec2 p) {
    // Folding x makes both loops of the bow from one ring.
    const Vec2 q = Vec2(std::abs(p.x), p.y) - Vec2(0.31f, -0.60f);
    return std::abs(glm::length(q * Vec2(0.8f, 1.25f)) - 0.21f) - 0.085f;
  };
  // From back to front: the box, its ribbon, the lid and the lid's ribbon, then the loops and the
  // knot that covers where they meet.
  return {{box({0, 0.34f}, {0.70f, 0.52f}), {0.80f, 0.10f, 0.12f}, 0.4f},
          {box({0, 0.34f}, {0.15f, 0.52f}), gold, 0.7f},
          {box({0, -0.20f}, {0.84f, 0.20f}), {0.92f, 0.16f, 0.17f}, 0.5f},
          {box({0, -0.20f}, {0.17f, 0.20f}), gold, 0.7f},
          {loop, gold, 0.7f},
          {[](Vec2 p) {
             return Disc(p, {0, -0.46f}, 0.13f);
           },
           gold, 0.8f}};
}

}  // namespace

void MakeWinterArt(const ContentFolder& resources, const ContentFolder& assets) {
  const std::string folder = "ui/season259/";
  resources.Write("Qz88AdventGift.png", WritePng(Glazed(Gift(), 128)));
  // These jobs refer to `assets` and `folder` here, so they must be finished before this function
  // returns. Each writes a file of its own.
  std::vector<std::function<void()>> work{
      [&] { assets.Write(folder + "night.png", WritePng(Night())); },
      [&] { assets.Write(folder + "house.tga", WriteTga(Draw(int(houseSize.x), int(houseSize.y), House))); }};
  for (int number = 0; number < int(std::size(doorLooks)); ++number)
    work.push_back([&, number] {
      assets.Write(folder + "door_" + std::to_string(number) + ".tga",
                   WriteTga(Draw(int(doorSize.x), int(doorSize.y), [=](Vec2 p) { return Door(number, p); })));
    });
  DoSideBySide(work);
}
