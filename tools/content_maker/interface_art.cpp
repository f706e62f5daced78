#include "interface_art.h"

#include <cmath>
#include <functional>
#include <numbers>

#include "content_folder.h"
#include "engine/base/math.h"
#include "engine/device/image.h"
#include "flat_shapes.h"

namespace {

constexpr int side = 64;  // pixels of an icon
constexpr float outline = 0.035f;
constexpr Color light{1.00f, 0.87f, 0.58f}, deep{0.78f, 0.54f, 0.25f}, dark{0.10f, 0.07f, 0.05f};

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
  const float handle = std::max(std::abs(Disc(p, {0, -0.38f}, 0.3f)) - 0.07f, p.y + 0.3f);
  const float body =
      Without(Box(p, {0, 0.2f}, {0.66f, 0.52f}, 0.2f), Line(p, {-0.7f, 0.1f}, {0.7f, 0.1f}, 0.035f));
  return std::min(std::min(handle, body), Box(p, {0, 0.14f}, {0.13f, 0.15f}, 0.04f));
}

float Exchange(Vec2 p) {
  auto arrow = [](Vec2 q) {  // to the right
    const float head = std::max(std::abs(q.y + 0.3f) * 0.8f + q.x * 0.6f - 0.45f, 0.3f - q.x);
    return std::min(Line(q, {-0.66f, -0.3f}, {0.4f, -0.3f}, 0.1f), head);
  };
  return std::min(arrow(p), arrow(-p));
}

float Speech(Vec2 p) {
  const float tail = std::max(std::max(-0.45f - p.x, p.x + p.y - 0.25f), 0.1f - p.y);
  float bubble = std::min(Box(p, {0, -0.12f}, {0.76f, 0.5f}, 0.28f), tail);
  for (float x : {-0.36f, 0.0f, 0.36f}) bubble = Without(bubble, Disc(p, {x, -0.12f}, 0.1f));
  return bubble;
}

float Gear(Vec2 p) {
  constexpr float teeth = 8;
  const float turn = std::atan2(p.y, p.x) * teeth;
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

void Put(Image& sheet, int left, const std::function<Color(Vec2)>& at) {
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const Vec2 p = (Vec2(x, y) + 0.5f) * (2.0f / side) - 1.0f;
      sheet.pixels[size_t(y * sheet.width + left + x)] = ToColor32(at(p));
    }
}

float Covered(float distance) { return std::clamp(0.5f - distance * side / 2, 0.0f, 1.0f); }

Color Brass(const Shape& shape, Vec2 p) {
  const float distance = shape(p);
  Color color = Lerp(dark, Lerp(light, deep, p.y / 2 + 0.5f), Covered(distance));
  color.a = Covered(distance - outline);
  return color;
}

// A plate with an edge, and a cross on it.
Color CloseButton(Vec2 p, const Color& face, const Color& edge) {
  const float plate = Box(p, {0, 0}, {0.98f, 0.98f}, 0.1f);
  Color color = Lerp(edge, Lerp(face, dark, p.y / 4 + 0.25f), Covered(plate + 0.06f));
  color = Lerp(color, light, Covered(Cross(p)));
  color.a = Covered(plate);
  return color;
}

Color Slot(Vec2 p) {
  const float plate = Box(p, {0, 0}, {0.96f, 0.96f}, 0.12f);
  Color color = Lerp(Color{0.36f, 0.42f, 0.45f}, Color{0.04f, 0.07f, 0.09f}, Covered(plate + 0.07f));
  color.a = Covered(plate);
  return color;
}

Image Sheet(int icons) { return {side * icons, side, std::vector<Color32>(size_t(side * side * icons))}; }

std::string Row(const std::string& key, const std::string& file, int index) {
  return key + '\t' + file + '\t' + std::to_string(side * index) + "\t0\t" +
         std::to_string(side * (index + 1)) + '\t' + std::to_string(side) + '\n';
}

void MakeIcons(const ContentFolder& assets) {
  const std::pair<const char*, Shape> icons[] = {
      {"character", Person},   {"teleport", Compass}, {"attack", Swords}, {"inventory", Bag},
      {"switchbot", Exchange}, {"whisper", Speech},   {"settings", Gear}};
  const std::string file = "ui/classic/icons.png";
  const int count = int(std::size(icons));
  Image sheet = Sheet(count + 1);
  std::string catalogue;
  for (int i = 0; i < count; ++i) {
    Put(sheet, side * i, [&](Vec2 p) { return Brass(icons[i].second, p); });
    catalogue += Row(icons[i].first, file, i);
  }
  Put(sheet, side * count, Slot);
  catalogue += Row("slot", file, count);
  assets.Write(file, WritePng(sheet));
  assets.Write("ui/classic/catalog.tsv", catalogue);

  Image quests = Sheet(1);
  Put(quests, 0, [](Vec2 p) { return Brass(Scroll, p); });
  assets.Write("ui/premium-v109/quests.png", WritePng(quests));
}

void MakeCloseButton(const ContentFolder& assets) {
  struct State {
    const char* key;
    Color face, edge;
  };
  const State states[] = {{"closeUp", {0.16f, 0.17f, 0.18f}, {0.45f, 0.37f, 0.24f}},
                          {"closeOver", {0.34f, 0.20f, 0.14f}, {0.85f, 0.66f, 0.36f}},
                          {"closeDown", {0.42f, 0.14f, 0.10f}, {0.95f, 0.76f, 0.46f}}};
  const std::string folder = "ui/pc-frames-v053/", file = folder + "buttons.png";
  Image sheet = Sheet(int(std::size(states)));
  std::string catalogue;
  for (int i = 0; i < int(std::size(states)); ++i) {
    Put(sheet, side * i, [&](Vec2 p) { return CloseButton(p, states[i].face, states[i].edge); });
    catalogue += Row(states[i].key, file, i);
  }
  assets.Write(file, WritePng(sheet));
  assets.Write(folder + "catalog.tsv", catalogue);
}

}  // namespace

void MakeInterfaceArt(const ContentFolder& assets) {
  MakeIcons(assets);
  MakeCloseButton(assets);
}
