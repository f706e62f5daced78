/*
 * Computes the pictures of the entry screens from formulas and writes them out as PNG data. The
 * layered ones start from a clear pixel and call Lay for shape after shape, from back to front, so
 * the order of the calls decides what stays visible. MakeEntryArt picks sizes and colours, turns
 * pixels into the places that a painter expects, and sends the emblem to one folder and the other
 * pictures to the second. No state is kept from one pixel to the next.
 */
#include "entry_art.h"

#include <cmath>
#include <numbers>

#include "content_folder.h"
#include "entry_terrace.h"
#include "icons.h"

namespace {

constexpr int emblemSide = 168;  // pixels, one for each of a large phone
constexpr IVec2 button{64, 40}, field{904, 106};
constexpr int chatSide = 72;

constexpr Color brightGold{1.00f, 0.86f, 0.56f}, deepGold{0.66f, 0.43f, 0.17f};
constexpr Color brightSteel{0.62f, 0.72f, 0.78f}, deepSteel{0.24f, 0.33f, 0.41f};
constexpr Color nightTop{0.09f, 0.19f, 0.29f}, nightFoot{0.02f, 0.05f, 0.10f};

// Lays a colour over another as far as the shape covers the pixel.
void Lay(Color& under, const Color& color, float distance, float pixel) {
  const float alpha = under.a;
  // Distance is negative inside the shape. The edge is spread over one pixel: half a pixel inside
  // gives 1, on the edge 0.5, half a pixel outside 0.
  const float covered = std::clamp(0.5f - distance / pixel, 0.0f, 1.0f);
  // A pixel that is still clear takes the colour whole and leaves the softness to alpha; mixing
  // with the clear black would darken the outer edge.
  under = Lerp(under, color, alpha > 0 ? covered : 1);
  under.a = std::max(alpha, covered);
}

// A star with four rays, one half of each in the light.
void LayStar(Color& color, Vec2 p, float length, float waist, const Color& bright, const Color& deep,
             float pixel) {
  const bool upright = std::abs(p.y) > std::abs(p.x);
  const Vec2 ray = glm::abs(upright ? Vec2(p.y, p.x) : p);  // along it, and aside
  // The ray's edge runs from its tip at (length, 0) to the notch at (waist, waist). With 0.84 and
  // 0.15 both points give 0.126 in the dot product, which is length * waist, so their distance is
  // 0.
  const Vec2 edge{waist, length - waist};                   // at right angles to the ray's edge
  const float distance = (glm::dot(ray, edge) - length * waist) / glm::length(edge);
  // The upper ray is lit on its left and the right one on its upper side, so light meets dark
  // along the middle of a ray and again in the notches.
  const bool lit = upright ? p.x * p.y > 0 : p.x * p.y < 0;
  Lay(color, lit ? bright : deep, distance, pixel);
}

Color Emblem(Vec2 p) {
  constexpr float pixel = 2.0f / emblemSide;
  // The same place turned by 45 degrees; the division keeps lengths unchanged. The steel star goes
  // first so that the gold one covers its middle.
  const Vec2 diagonal = Vec2(p.x - p.y, p.x + p.y) / std::numbers::sqrt2_v<float>;
  Color color{0, 0, 0, 0};
  Lay(color, Lerp(nightTop, nightFoot, p.y / 2 + 0.5f), Disc(p, {0, 0}, 0.97f), pixel);
  Lay(color, Lerp(brightGold, deepGold, p.y / 2 + 0.5f), Ring(p, 0.92f, 0.045f), pixel);
  Lay(color, deepGold, Ring(p, 0.70f, 0.012f), pixel);
  LayStar(color, diagonal, 0.62f, 0.12f, brightSteel, deepSteel, pixel);
  LayStar(color, p, 0.84f, 0.15f, brightGold, deepGold, pixel);
  Lay(color, nightFoot, Disc(p, {0, 0}, 0.085f), pixel);
  Lay(color, brightGold, Disc(p, {0, 0}, 0.05f), pixel);
  return color;
}

// A plate with an edge that is bright at the top. Places are pixels.
Color Plate(Vec2 p, Vec2 size, const Color& face, const Color& edge) {
  const float plate = Box(p, size / 2.0f, size / 2.0f - 0.5f, 6);
  const float down = p.y / size.y;
  Color color{0, 0, 0, 0};
  Lay(color, Lerp(edge, face, 0.55f * down), plate, 1);
  // Adding 1.5 to the distance shrinks the shape by 1.5 pixels, and that much of the edge colour
  // stays visible around the face.
  Lay(color, Lerp(face, {0, 0, 0}, 0.35f * down), plate + 1.5f, 1);
  return color;
}

Image DrawPlate(IVec2 size, const Color& face, const Color& edge) {
  return Draw(size.x, size.y, [&](Vec2 p) { return Plate(p, size, face, edge); });
}

// A speech bubble with three dots. Places are -1..1.
Color Chat(Vec2 p) {
  constexpr float pixel = 2.0f / chatSide;
  const float bubble =
      std::min(Box(p, {0, -0.12f}, {0.86f, 0.62f}, 0.34f), Line(p, {-0.34f, 0.3f}, {-0.46f, 0.74f}, 0.1f));
  Color color{0, 0, 0, 0};
  // The smaller of two distances joins the box and its tail into one shape, so a single Lay
  // colours both without a seam.
  Lay(color, Lerp({0.60f, 0.70f, 0.95f}, {0.36f, 0.44f, 0.78f}, p.y / 2 + 0.5f), bubble, pixel);
  for (const float x : {-0.4f, 0.0f, 0.4f}) Lay(color, nightFoot, Disc(p, {x, -0.12f}, 0.115f), pixel);
  return color;
}

// What dialogs stand on; it is stretched to any size.
Color Panel(Vec2 p) { return Lerp({0.10f, 0.15f, 0.19f}, {0.03f, 0.05f, 0.08f}, p.y); }

// Behind a portrait: light around the head, and a dark strip for the name.
Color Niche(Vec2 p, const Color& glow) {
  // Reaches 1 on an ellipse around the head, where the glow has given way to the dark colour.
  const float away = glm::length((p - Vec2(0.5f, 0.36f)) / Vec2(0.46f, 0.42f));
  const Color color = Lerp(glow, {0.05f, 0.09f, 0.13f}, SmoothStep(away));
  // The strip fades in between 0.60 and 0.68 of the height, rows 77 to 87 of 128, and lets 15% of
  // the glow through.
  return Lerp(color, {0.03f, 0.05f, 0.08f}, 0.85f * SmoothStep((p.y - 0.60f) / 0.08f));
}

}  // namespace

void MakeEntryArt(const ContentFolder& resources, const ContentFolder& assets) {
  // Pixels 0 to 168 become places from -1 to 1, the range in which Emblem's radii are given.
  const Image emblem =
      Draw(emblemSide, emblemSide, [](Vec2 pixel) { return Emblem(pixel * (2.0f / emblemSide) - 1.0f); });
  resources.Write("QzPcLogo139.png", WritePng(emblem));

  struct Look {
    const char* key;
    Color face, edge;
  };
  constexpr Color gold{0.78f, 0.58f, 0.30f}, lightGold{0.98f, 0.79f, 0.46f}, steel{0.30f, 0.36f, 0.39f};
  const Look looks[] = {
      {"primary_normal", {0.36f, 0.22f, 0.11f}, gold}, {"primary_over", {0.50f, 0.32f, 0.15f}, lightGold},
      {"primary_down", {0.21f, 0.13f, 0.065f}, gold},  {"row_normal", {0.07f, 0.10f, 0.12f}, steel},
      {"row_over", {0.12f, 0.17f, 0.20f}, lightGold},  {"row_down", {0.21f, 0.13f, 0.065f}, gold},
  };
  for (const Look& look : looks)
    assets.Write(std::string("ui/entry-v078/") + look.key + ".png",
                 WritePng(DrawPlate(button, look.face, look.edge)));
  assets.Write("ui/entry-v078/input.png",
               WritePng(DrawPlate(field, {0.05f, 0.095f, 0.125f}, {0.27f, 0.36f, 0.40f})));
  for (const char* key : {"panel_center", "panel_side"})
    assets.Write(std::string("ui/entry-v078/") + key + ".png", WritePng(Paint(8, 64, Panel)));
  assets.Write("ui/entry-v078/background.jpg", WritePng(EntryTerrace()));
  assets.Write("ui/entry237/discord_normal.png",
               WritePng(Draw(chatSide, chatSide, [](Vec2 p) { return Chat(p * (2.0f / chatSide) - 1.0f); })));

  const std::pair<const char*, Color> niches[] = {{"portrait-normal", {0.20f, 0.32f, 0.38f}},
                                                  {"portrait-down", {0.56f, 0.42f, 0.24f}}};
  for (const auto& [key, glow] : niches)
    assets.Write(std::string("ui/selection-v141/") + key + ".png",
                 WritePng(Paint(128, 128, [&](Vec2 p) { return Niche(p, glow); })));
}
