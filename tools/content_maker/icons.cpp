/*
 * Describes the interface's icons as signed distances, negative inside the shape and positive
 * outside, and turns such distances into pixels. Within a shape std::min joins parts, std::max
 * keeps what they share and Without cuts one out of another; y grows downwards. A caller makes a
 * sheet with IconSheet, fills its squares with Put, mostly through Brass, and describes each
 * square to the catalogue with SpriteRow.
 */
#include "icons.h"

#include <algorithm>
#include <cmath>

// In units of -1..1, a little over one pixel at a side of 64.
constexpr float outline = 0.035f;

float Person(Vec2 p) {
  const float shoulders = std::max(Disc(p, {0, 0.85f}, 0.68f), p.y - 0.72f);
  return std::min(Disc(p, {0, -0.32f}, 0.34f), shoulders);
}

float Compass(Vec2 p) {
  return std::min(Ring(p, 0.72f, 0.09f), std::min(Rhombus(p, {0.16f, 0.56f}), Rhombus(p, {0.56f, 0.16f})));
}

float Swords(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};  // one is the other's mirror image
  const float blades = std::min(Line(p, {-0.62f, -0.7f}, {0.45f, 0.42f}, 0.075f),
                                Line(p, {0.62f, -0.7f}, {-0.45f, 0.42f}, 0.075f));
  const float hilts =
      std::min(Line(q, {0.22f, 0.5f}, {0.6f, 0.16f}, 0.07f), Line(q, {0.45f, 0.42f}, {0.68f, 0.68f}, 0.09f));
  return std::min(blades, hilts);
}

float Bag(Vec2 p) {
  // The absolute value turns the disc's edge into a band, and the second term keeps only what lies
  // above y = -0.3.
  const float handle = std::max(std::abs(Disc(p, {0, -0.38f}, 0.3f)) - 0.07f, p.y + 0.3f);
  const float body =
      Without(Box(p, {0, 0.2f}, {0.66f, 0.52f}, 0.2f), Line(p, {-0.7f, 0.1f}, {0.7f, 0.1f}, 0.035f));
  // The clasp is joined after the slit is cut, so it bridges the slit.
  return std::min(std::min(handle, body), Box(p, {0, 0.14f}, {0.13f, 0.15f}, 0.04f));
}

float Exchange(Vec2 p) {
  auto arrow = [](Vec2 q) {  // to the right
    const float head = std::max(std::abs(q.y + 0.3f) * 0.8f + q.x * 0.6f - 0.45f, 0.3f - q.x);
    return std::min(Line(q, {-0.66f, -0.3f}, {0.4f, -0.3f}, 0.1f), head);
  };
  // The second arrow is the first after half a turn, since -p flips both axes.
  return std::min(arrow(p), arrow(-p));
}

float Speech(Vec2 p) {
  // Three half-planes leave a triangle whose point is at (-0.45, 0.7).
  const float tail = std::max(std::max(-0.45f - p.x, p.x + p.y - 0.25f), 0.1f - p.y);
  float bubble = std::min(Box(p, {0, -0.12f}, {0.76f, 0.5f}, 0.28f), tail);
  for (float x : {-0.36f, 0.0f, 0.36f}) bubble = Without(bubble, Disc(p, {x, -0.12f}, 0.1f));
  return bubble;
}

float Gear(Vec2 p) {
  constexpr float teeth = 8;
  const float turn = std::atan2(p.y, p.x) * teeth;
  // The cosine swings eight times round the circle. Steepened and clamped it makes flat teeth,
  // with a radius between 0.50 and 0.76.
  const float rim = 0.63f + 0.13f * std::clamp(2.5f * std::cos(turn), -1.0f, 1.0f);
  return Without(glm::length(p) - rim, Disc(p, {0, 0}, 0.27f));
}

float Scroll(Vec2 p) {
  float page = Box(p, {0, 0}, {0.52f, 0.74f}, 0.1f);
  for (float y : {-0.36f, -0.06f, 0.24f}) page = Without(page, Line(p, {-0.28f, y}, {0.28f, y}, 0.05f));
  return page;
}

float Cross(Vec2 p) {
  const Vec2 q{std::abs(p.x), std::abs(p.y)};
  return Line(q, {0, 0}, {0.34f, 0.34f}, 0.07f);
}

// Open, with bars that are drawn up.
float Gate(Vec2 p) {
  const float arch = std::min(Disc(p, {0, -0.1f}, 0.7f), Box(p, {0, 0.33f}, {0.7f, 0.43f}, 0.04f));
  // The opening reaches down to 0.88, past the arch's end at 0.76, so that no sill is left.
  const float way = std::min(Disc(p, {0, -0.1f}, 0.44f), Box(p, {0, 0.38f}, {0.44f, 0.5f}, 0));
  // Starts farther away than any place on the icon, so the first bar replaces it.
  float bars = 9;
  for (float x : {-0.24f, 0.0f, 0.24f}) bars = std::min(bars, Line(p, {x, -0.5f}, {x, 0.12f}, 0.045f));
  return std::min(Without(arch, way), std::max(bars, way));
}

float Flask(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  // The factors 0.87 and 0.5 form a direction of about unit length, which keeps the slanted side's
  // distance in scale with the others.
  const float body = std::max({0.87f * q.x - 0.5f * (p.y + 0.52f), p.y - 0.66f, -0.3f - p.y});
  const float neck = Box(p, {0, -0.42f}, {0.15f, 0.3f}, 0.03f),
              lip = Line(p, {-0.2f, -0.74f}, {0.2f, -0.74f}, 0.07f);
  return std::min({Without(body, Disc(p, {0.12f, 0.42f}, 0.1f)), neck, lip});
}

float Envelope(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  const float flap =
      std::min(Line(q, {0, 0.12f}, {0.8f, -0.5f}, 0.04f), Line(q, {0.3f, 0.02f}, {0.8f, 0.48f}, 0.03f));
  return Without(Box(p, {0, 0}, {0.84f, 0.58f}, 0.08f), flap);
}

float Lens(Vec2 p) {
  return std::min(Ring(p + 0.18f, 0.42f, 0.09f), Line(p, {0.2f, 0.2f}, {0.66f, 0.66f}, 0.12f));
}

Image IconSheet(int icons) {
  return {iconSide * icons, iconSide, std::vector<Color32>(size_t(iconSide * iconSide * icons))};
}

// The row ends in left, top, right and bottom, the last two just past the picture: corner 64, 0
// with side 64 gives 64, 0, 128, 64.
std::string SpriteRow(const std::string& key, const std::string& file, IVec2 corner, IVec2 size) {
  std::string row = key + '\t' + file;
  for (const int edge : {corner.x, corner.y, corner.x + size.x, corner.y + size.y})
    row += '\t' + std::to_string(edge);
  return row + '\n';
}

// The index counts squares from the left and must be below the number given to IconSheet, as it
// isn't checked here.
void Put(Image& sheet, int index, const std::function<Color(Vec2)>& at) {
  for (int y = 0; y < iconSide; ++y)
    for (int x = 0; x < iconSide; ++x) {
      // Samples the middle of the pixel: x = 0 becomes -0.984 and x = 63 becomes 0.984, so both
      // sides are treated alike.
      const Vec2 p = (Vec2(x, y) + 0.5f) * (2.0f / iconSide) - 1.0f;
      sheet.pixels[size_t(y * sheet.width + index * iconSide + x)] = ToColor32(at(p));
    }
}

float Inside(float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); }

float Covered(float distance) { return std::clamp(0.5f - distance * iconSide / 2, 0.0f, 1.0f); }

Color Brass(const Shape& shape, Vec2 p) {
  const float distance = shape(p);
  Color color = Lerp(dark, Lerp(light, deep, p.y / 2 + 0.5f), Covered(distance));
  // Alpha reaches beyond the shape by the outline, and there the colour is still dark.
  color.a = Covered(distance - outline);
  return color;
}
