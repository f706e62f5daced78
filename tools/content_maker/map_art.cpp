/*
 * Draws the minimap's brass frame from distance shapes and lists the map pictures in the
 * catalogue. Draw asks Frame for the colour of each pixel, and Frame lays its shapes over one
 * another with Over, from the lowest to the highest.
 */
#include "map_art.h"

#include <cmath>

#include "atlas.h"
#include "content_folder.h"
#include "icons.h"

namespace {

// Of the frame, with three pixels for each of its units.
constexpr float unit = 3, side = 160;
constexpr Vec2 middle{80, 80}, plus{130.5f, 147.5f}, minus{147.5f, 123};
constexpr float ringRadius = 75, ringWidth = 3.6f, buttonRadius = 12;
constexpr Color buttonFace{0.13f, 0.11f, 0.09f};

// Lays a colour over one that may be partly clear. On a clear ground with covers = 0.5, alpha is
// 0.5 and the mix 1, so the edge keeps the upper colour without darkening. `above.a` is not used.
Color Over(const Color& below, const Color& above, float covers) {
  const float alpha = covers + below.a * (1 - covers);
  Color color = Lerp(below, above, alpha > 0 ? covers / alpha : 0);
  color.a = alpha;
  return color;
}

Color BrassAt(Vec2 p) { return Lerp(light, deep, p.y / side); }

float Sign(Vec2 p, bool closer) {
  const float across = Line(p, {-5, 0}, {5, 0}, 1.3f);
  return closer ? std::min(across, Line(p, {0, -5}, {0, 5}, 1.3f)) : across;
}

Color Frame(Vec2 pixel) {
  const Vec2 p = pixel / unit;
  // Shapes are measured in frame units; Inside gets pixels, so edges stay equally sharp when
  // `unit` changes.
  const auto inside = [](float distance) { return Inside(distance * unit); };
  const Vec2 away = glm::abs(p - middle);
  // Folds all four sides onto one, so a single rhombus makes four points on the ring.
  const Vec2 toPoint = (away.x > away.y ? Vec2(away.x, away.y) : Vec2(away.y, away.x)) - Vec2(ringRadius, 0);
  const float ring = std::min(Ring(p - middle, ringRadius, ringWidth), Rhombus(toPoint, {5, 6}));
  Color color{0, 0, 0, 0};
  color = Over(color, dark, 0.85f * inside(ring - 1.3f));
  color = Over(color, BrassAt(p), inside(ring));
  color = Over(color, dark, 0.5f * inside(Ring(p - middle, ringRadius, 0.5f)));
  for (const Vec2& button : {plus, minus}) {
    const float disc = Disc(p, button, buttonRadius);
    // Each disc leaves a rim of the one below: radius 12, then 11.1, then 9.3.
    color = Over(color, dark, inside(disc));
    color = Over(color, BrassAt(p), inside(disc + 0.9f));
    color = Over(color, buttonFace, inside(disc + 2.7f));
    color = Over(color, light, inside(Sign(p - button, button == plus)));
  }
  return color;
}

}  // namespace

std::string MakeMapArt(const ContentFolder& assets) {
  const std::string frame = "ui/classic/minimap.png";
  assets.Write(frame, WritePng(Draw(int(side * unit), int(side * unit), Frame)));
  std::string rows = SpriteRow("minimap", frame, {0, 0}, IVec2(int(side * unit)));

  // Only the rows are made here; the atlas pictures themselves are not written by this function.
  for (const char* map : {"kelvor2_map_a1", "kelvor2_map_a3", "natural_map"})
    rows += SpriteRow(std::string("atlas:") + map, AtlasPath(map), {0, 0}, IVec2(atlasSide));
  return rows;
}
