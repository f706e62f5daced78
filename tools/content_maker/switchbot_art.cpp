/*
 * Paints the plates and signs of the switcher's buttons, each in three states, and writes them as
 * PNG files with a catalogue. A plate gets a file of its own, while the signs lie side by side on
 * one sheet. Shapes are distances that get smaller towards the inside, so std::min joins two of
 * them into one. The catalogue grows by a row as each picture is painted and is written last.
 */
#include "switchbot_art.h"

#include <cmath>

#include "content_folder.h"
#include "icons.h"
#include "paint.h"

namespace {

const std::string folder = "ui/switchbot-v160/";
constexpr int states = 3;  // as it is, under the pointer, and pressed, chosen or not to be pressed

// The colour design shines through it, so that it looks as other buttons do.
Color Plate(Vec2 p, IVec2 size, int state) {
  constexpr Color faces[states]{{0.45f, 0.8f, 0.85f, 0.035f}, {1, 0.85f, 0.55f, 0.14f}, {0, 0, 0, 0.3f}},
      edges[states]{{0.45f, 0.75f, 0.8f, 0.22f}, {1, 0.85f, 0.55f, 0.5f}, {0.45f, 0.75f, 0.8f, 0.1f}};
  // Here p runs from 0 to 1, so without the size the edge would be thicker along the longer side.
  // On a 256 by 64 plate, p = (0.5, 0.01) is 0.64 pixels from the nearest side and so belongs to
  // the edge.
  const Vec2 inside = glm::min(p, 1.0f - p) * Vec2(size);  // pixels
  return std::min(inside.x, inside.y) < 1.5f ? edges[state] : faces[state];
}

// Taking x without its sign mirrors the single stroke of the head. The tip is at y = -0.64 for 1
// and at 0.64 for -1.
float Arrow(Vec2 p, float up) {  // 1 or -1
  const Vec2 q{std::abs(p.x), p.y * up};
  return std::min(Line(q, {0, -0.62f}, {0, 0.2f}, 0.09f), Line(q, {0, -0.64f}, {0.3f, -0.3f}, 0.09f));
}
float Tray(Vec2 p) {
  const Vec2 q{std::abs(p.x), p.y};
  return std::min(Line(q, {0.62f, 0.2f}, {0.62f, 0.66f}, 0.08f), Line(q, {0, 0.66f}, {0.62f, 0.66f}, 0.08f));
}
// Adding to p moves the arrow the other way: its tip goes from 0.64 to 0.42 and stops short of the
// tray's floor at 0.66.
float Keep(Vec2 p) { return std::min(Tray(p), Arrow(p + Vec2(0, 0.22f), -1)); }
float TakeOut(Vec2 p) { return std::min(Tray(p), Arrow(p + Vec2(0, 0.06f), 1)); }

// Signs stand alone on small buttons, so they have a ground of their own.
Color Sign(const Shape& shape, Vec2 p, int state) {
  const float plate = Box(p, {0, 0}, {0.96f, 0.96f}, 0.16f);
  constexpr float shine[states]{0.16f, 0.34f, 0.08f};
  // The ground is covered 0.06 further in than the plate, which leaves a deep rim around it.
  Color ground = Lerp(deep, Lerp(dark, light, shine[state]), Covered(plate + 0.06f));
  const Color sign = Brass(shape, p);
  Color color = Lerp(ground, sign, sign.a);
  color.a = Covered(plate);
  return color;
}

}  // namespace

void MakeSwitchbotArt(const ContentFolder& assets) {
  std::string catalogue;
  // States count from 0 but keys from 1, as in sw160:btn_big_01.
  const auto key = [](const std::string& name, int state) {
    return "sw160:" + name + "_0" + std::to_string(state + 1);
  };
  const std::pair<const char*, IVec2> plates[] = {{"btn_big", {256, 64}}, {"btn_small", {128, 64}}};
  for (const auto& [name, size] : plates)
    for (int state = 0; state < states; ++state) {
      const std::string file = folder + name + "_" + std::to_string(state + 1) + ".png";
      assets.Write(file, WritePng(Paint(size.x, size.y, [&](Vec2 p) { return Plate(p, size, state); })));
      catalogue += SpriteRow(key(name, state), file, {0, 0}, size);
    }

  const std::pair<const char*, Shape> signs[] = {
      {"save_attr", Keep}, {"load_attr", TakeOut}, {"delete_attr", Cross}, {"search_attr", Lens}};
  const std::string file = folder + "signs.png";
  Image sheet = IconSheet(static_cast<int>(std::size(signs)) * states);
  // i isn't set back for the next sign, so a cell is 3 * sign + state: delete_attr in its last
  // state has cell 8.
  for (int i = 0; const auto& [name, shape] : signs)
    for (int state = 0; state < states; ++state, ++i) {
      Put(sheet, i, [&, &shape = shape](Vec2 p) { return Sign(shape, p, state); });
      catalogue += SpriteRow(key(name, state), file, {iconSide * i, 0}, IVec2(iconSide));
    }
  assets.Write(file, WritePng(sheet));
  assets.Write(folder + "catalog.tsv", catalogue);
}
