/*
 * Paints the pictures of the playing screen and writes them as PNG files into the given folder.
 * Each painter takes a place and returns a colour: it measures signed distances to flat shapes,
 * negative inside, and blends layers from back to front by how much of the pixel a shape covers.
 * The round buttons think in places of -1..1, while the gauge, its orb and the shop's sign think
 * in pixels. MakeHudArt runs them all and returns catalogue rows for the last three.
 */
#include "hud_art.h"

#include <cmath>

#include "content_folder.h"
#include "emblems.h"
#include "icons.h"
#include "paint.h"
#include "shade.h"

namespace {

constexpr int round = 256;  // pixels of a round button
constexpr Color ink{0.06f, 0.09f, 0.12f}, ember{0.52f, 0.13f, 0.07f}, steel{0.95f, 0.94f, 0.90f},
    slate{0.13f, 0.24f, 0.28f};
constexpr Color empty{0.10f, 0.15f, 0.20f}, orb{1.00f, 0.80f, 0.32f}, orbEdge{0.80f, 0.42f, 0.08f};

// A side is 2 units long, so side / 2 turns the distance into pixels, and the edge fades over one
// pixel. At side 256 a distance of 0 gives 0.5, and 0.0039, half a pixel, gives about 0.
float CoveredBy(float distance, int side) {
  return std::clamp(0.5f - distance * static_cast<float>(side) / 2, 0.0f, 1.0f);
}

// Places on a round button are -1..1.
Image RoundButton(const std::function<Color(Vec2)>& at) {
  return Draw(round, round, [&](Vec2 pixel) { return at(pixel * (2.0f / round) - 1.0f); });
}

// A brass ring, lit from above.
Color WithRing(const Color& ground, Vec2 p, float radius, float width) {
  const float ring = Ring(p, radius, width);
  // The same ring, 0.02 or about 2.5 pixels wider on either side, goes down first and stays
  // visible as a dark outline.
  const Color color = Lerp(ground, dark, CoveredBy(ring - 0.02f, round));
  return Lerp(color, Lerp(light, deep, 0.5f + p.y / 2), CoveredBy(ring, round));
}

Color AttackButton(Vec2 p) {
  static const Shape sword = Resized(Turned(Sword, 45), 0.72f), other = Resized(Turned(Sword, -45), 0.72f);
  Color color = Shade(ember, 1.25f - 0.9f * glm::length(p - Vec2(0, -0.3f)));
  // The blade painted last lies on top, so sword crosses over other.
  for (const Shape& blade : {other, sword}) {
    const float distance = blade(p);
    color = Lerp(color, dark, CoveredBy(distance - 0.045f, round));
    color = Lerp(color, Shade(steel, 1 - 0.2f * (p.y + 0.5f)), CoveredBy(distance, round));
  }
  color = WithRing(color, p, 0.91f, 0.06f);
  // Alpha is set after the blends, so they have no say in it.
  color.a = CoveredBy(Disc(p, {0, 0}, 0.985f), round);
  return color;
}

// A bag, and what goes into it.
Color PickupButton(Vec2 p) {
  // Dividing the place shrinks the bag to 0.58; multiplying the result brings the distance back to
  // button units. Without that the soft edge and the 0.05 outline would have the wrong width.
  const float bag = 0.58f * Bag((p - Vec2(0, 0.24f)) / 0.58f);
  const float arrow = std::min(
      Line(p, {0, -0.72f}, {0, -0.42f}, 0.06f),
      std::min(Line(p, {-0.16f, -0.5f}, {0, -0.36f}, 0.06f), Line(p, {0.16f, -0.5f}, {0, -0.36f}, 0.06f)));
  const float shape = std::min(bag, arrow);
  Color color = Shade(slate, 1.2f - 0.6f * glm::length(p - Vec2(0, -0.3f)));
  color = Lerp(color, dark, CoveredBy(shape - 0.05f, round));
  color = Lerp(color, Lerp(light, deep, 0.5f + p.y / 2), CoveredBy(shape, round));
  color = WithRing(color, p, 0.91f, 0.06f);
  color.a = CoveredBy(Disc(p, {0, 0}, 0.985f), round);
  return color;
}

// Dark glass, so that the world shows through it.
Color Stick(Vec2 p) {
  const Vec2 q{std::abs(p.x), std::abs(p.y)};
  // One stroke serves for eight: (-0.9, 0.1) folds to (0.9, 0.1) and swaps to (0.1, 0.9), where
  // the arrow is drawn.
  const Vec2 way = q.x > q.y ? Vec2(q.y, q.x) : q;  // the nearest arrow points along y
  const float arrow = Line(way, {0, 0.78f}, {0.1f, 0.68f}, 0.025f);
  Color color = ink;
  color.a = 0.42f + 0.25f * glm::length(p);
  // Arrow and ring stay opaque on the glass, whose own alpha runs from 0.42 in the middle to 0.67
  // at the rim. This ring is a little wider than the painted one, to take in some of its outline.
  const float solid = std::max(CoveredBy(arrow, round), CoveredBy(Ring(p, 0.93f, 0.045f), round));
  color = WithRing(color, p, 0.93f, 0.035f);
  color = Lerp(color, light, CoveredBy(arrow, round));
  color.a = std::max(color.a, solid) * CoveredBy(Disc(p, {0, 0}, 0.985f), round);
  return color;
}

// ---- Experience, at three pixels for each unit

constexpr Vec2 gauge{315, 111};
// Centres fall at 43.5, 118.5, 193.5 and 268.5, so the last socket ends at 297 of 315 pixels.
constexpr float socket = 28.5f, firstSocket = 43.5f, socketStep = 75, socketHeight = 55.5f;

Color Gauge(Vec2 pixel) {
  const float plate = Box(pixel, gauge / 2.0f, gauge / 2.0f - 1.0f, 18);
  Color color = Lerp(Lerp(light, deep, pixel.y / gauge.y), ink, Inside(plate + 4));
  for (int i = 0; i < 4; ++i) {
    const float hole = Disc(pixel, {firstSocket + socketStep * static_cast<float>(i), socketHeight}, socket);
    // The rim reaches 5 pixels beyond the hole and must come first, as the hole is painted over
    // it.
    color = Lerp(color, Lerp(dark, light, 0.35f), Inside(hole - 5));
    color = Lerp(color, empty, Inside(hole));
  }
  color.a = Inside(plate);
  return color;
}

Color Orb(Vec2 pixel) {
  // The picture is 2 * socket = 57 pixels wide, so this maps it to -1..1.
  const Vec2 p = pixel / socket - 1.0f;
  const float shine = std::clamp(1 - 2.2f * glm::length(p - Vec2(-0.3f, -0.4f)), 0.0f, 1.0f);
  Color color = Lerp(Lerp(orb, orbEdge, glm::length(p) * 0.9f), {1, 1, 0.9f}, shine);
  color.a = Inside(Disc(pixel, Vec2(socket), socket - 1));
  return color;
}

// ---- The shop's sign. The client shows only the left third of the picture.

constexpr int shopWidth = 316, shopHeight = 100;
constexpr float shopSign = 108;

Color ShopSign(Vec2 pixel) {
  const float size = 0.46f * shopHeight;
  // The bag is about 30 pixels wide to either side of x = 54, and so stays within the first 108
  // pixels.
  const float bag = size * Bag((pixel - Vec2(shopSign / 2, 0.52f * shopHeight)) / size);
  Color color = Lerp(light, deep, pixel.y / shopHeight);
  color = Lerp(dark, color, Inside(bag));
  color.a = Inside(bag - 4);
  return color;
}

}  // namespace

std::string MakeHudArt(const ContentFolder& assets) {
  assets.Write("ui/premium-v109/attack.png", WritePng(RoundButton(AttackButton)));
  assets.Write("ui/premium-v109/pickup.png", WritePng(RoundButton(PickupButton)));
  assets.Write("ui/touch-v057/hud_joystick.png", WritePng(RoundButton(Stick)));
  const std::string exp = "ui/classic/exp.png", point = "ui/classic/exp-point.png",
                    shop = "ui/classic/gauge.png";
  assets.Write(exp, WritePng(Draw(int(gauge.x), int(gauge.y), Gauge)));
  assets.Write(point, WritePng(Draw(int(2 * socket), int(2 * socket), Orb)));
  assets.Write(shop, WritePng(Draw(shopWidth, shopHeight, ShopSign)));
  return SpriteRow("exp", exp, {0, 0}, IVec2(gauge)) +
         SpriteRow("gauge", shop, {0, 0}, {shopWidth, shopHeight}) +
         SpriteRow("expPoint", point, {0, 0}, IVec2(int(2 * socket)));
}
