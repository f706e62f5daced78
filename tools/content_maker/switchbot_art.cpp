#include "switchbot_art.h"

#include <cmath>

#include "content_folder.h"
#include "icons.h"
#include "paint.h"

namespace {

const std::string folder = "ui/switchbot-v160/";
constexpr int states = 3;  // as it is, under the pointer, and pressed, chosen or not to be pressed

// The colour design shines through it. Buttons are of any width, so it has no corners.
Color Plate(Vec2 p, int state) {
  constexpr Color faces[states]{{0.9f, 0.95f, 1, 0.10f}, {1, 0.93f, 0.75f, 0.22f}, {0, 0, 0, 0.35f}};
  constexpr float edgeStrength[states]{0.55f, 0.9f, 0.3f};
  const float side = std::min(p.x, 1 - p.x), ends = std::clamp(side * 12, 0.0f, 1.0f);
  const float edge = std::clamp((0.06f - std::min(p.y, 1 - p.y)) * 40, 0.0f, 1.0f);
  Color face = faces[state];
  face.a *= (1.25f - 0.7f * p.y) * (0.4f + 0.6f * ends);
  Color line = light;
  line.a = edgeStrength[state] * ends;
  return Lerp(face, line, edge);
}

float Arrow(Vec2 p, float up) {  // 1 or -1
  const Vec2 q{std::abs(p.x), p.y * up};
  return std::min(Line(q, {0, -0.62f}, {0, 0.2f}, 0.09f), Line(q, {0, -0.64f}, {0.3f, -0.3f}, 0.09f));
}
float Tray(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  return std::min(Line(q, {0.62f, 0.2f}, {0.62f, 0.66f}, 0.08f), Line(q, {0, 0.66f}, {0.62f, 0.66f}, 0.08f));
}
float Keep(Vec2 p) { return std::min(Tray(p), Arrow(p + Vec2(0, 0.22f), -1)); }
float TakeOut(Vec2 p) { return std::min(Tray(p), Arrow(p + Vec2(0, 0.06f), 1)); }

// Signs stand alone on small buttons, so they have a ground of their own.
Color Sign(const Shape& shape, Vec2 p, int state) {
  const float plate = Box(p, {0, 0}, {0.96f, 0.96f}, 0.16f);
  constexpr float shine[states]{0.16f, 0.34f, 0.08f};
  Color ground = Lerp(deep, Lerp(dark, light, shine[state]), Covered(plate + 0.06f));
  const Color sign = Brass(shape, p);
  Color color = Lerp(ground, sign, sign.a);
  color.a = Covered(plate);
  return color;
}

}  // namespace

void MakeSwitchbotArt(const ContentFolder& assets) {
  std::string catalogue;
  const auto key = [](const std::string& name, int state) {
    return "sw160:" + name + "_0" + std::to_string(state + 1);
  };
  const std::pair<const char*, IVec2> plates[] = {{"btn_big", {256, 64}}, {"btn_small", {128, 64}}};
  for (const auto& [name, size] : plates)
    for (int state = 0; state < states; ++state) {
      const std::string file = folder + name + "_" + std::to_string(state + 1) + ".png";
      assets.Write(file, WritePng(Paint(size.x, size.y, [&](Vec2 p) { return Plate(p, state); })));
      catalogue += SpriteRow(key(name, state), file, {0, 0}, size);
    }

  const std::pair<const char*, Shape> signs[] = {
      {"save_attr", Keep}, {"load_attr", TakeOut}, {"delete_attr", Cross}, {"search_attr", Lens}};
  const std::string file = folder + "signs.png";
  Image sheet = IconSheet(static_cast<int>(std::size(signs)) * states);
  for (int i = 0; const auto& [name, shape] : signs)
    for (int state = 0; state < states; ++state, ++i) {
      Put(sheet, i, [&, &shape = shape](Vec2 p) { return Sign(shape, p, state); });
      catalogue += SpriteRow(key(name, state), file, {iconSide * i, 0}, IVec2(iconSide));
    }
  assets.Write(file, WritePng(sheet));
  assets.Write(folder + "catalog.tsv", catalogue);
}
