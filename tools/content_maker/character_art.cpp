/*
 * Draws the pieces of the character window into one PNG, stacked from top to bottom, and writes a
 * catalogue that says where each lies. MakeCharacterArt goes through `pieces` once, so that
 * picture and catalogue grow in step; At colours a single pixel of a piece.
 */
#include "character_art.h"

#include "content_folder.h"
#include "engine/json/record.h"
#include "icons.h"
#include "ui/sprites.h"

namespace {

struct Catalogue {
  int version;
  std::vector<SpriteEntry> sprites;
};

// Pixels, at two for each canvas unit.
constexpr int sheetWidth = 224;
// No piece may be wider than the sheet; tabs and divider fill it exactly.
constexpr IVec2 tab{224, 76}, value{144, 68}, button{52, 52}, slot{64, 64}, divider{224, 4};

constexpr Color night{0.04f, 0.08f, 0.10f}, steel{0.24f, 0.36f, 0.41f}, lit{0.10f, 0.20f, 0.24f};

struct Piece {
  std::string key;
  IVec2 size;
  Color face, edge;
  float sign = 0;  // half the length of the plus on it
};
const Piece pieces[] = {
    {"tab", tab, night, steel},
    {"tabOver", tab, lit, steel},
    {"tabOn", tab, lit, light},
    {"largeValue", value, night, steel},
    {"smallValue", value, night, steel},
    {"plus", button, lit, deep, 12},
    {"plusOver", button, steel, light, 12},
    {"plusDown", button, night, light, 11},
    {"slot", slot, night, steel},
    {"slotOver", slot, lit, light},
    {"divider", divider, deep, deep},
};

Color At(const Piece& piece, Vec2 p) {
  // `q` folds the piece into one quarter, so two strokes from the middle make the whole plus.
  const Vec2 middle = Vec2(piece.size) / 2.0f, q = glm::abs(p - middle);
  const float plate = Box(p, middle, middle, 3);
  // Leaves a border 2 pixels wide, and darkens the face downwards, by a quarter at the foot.
  Color color = Lerp(piece.edge, Lerp(piece.face, dark, p.y / middle.y / 8), Inside(plate + 2));
  if (piece.sign > 0)
    color = Lerp(color, light,
                 Inside(std::min(Line(q, {0, 0}, {piece.sign, 0}, 3), Line(q, {0, 0}, {0, piece.sign}, 3))));
  color.a = Inside(plate);
  return color;
}

}  // namespace

void MakeCharacterArt(const ContentFolder& assets) {
  const std::string folder = "ui/pc-character-v135/", file = folder + "window.png";
  Image sheet{sheetWidth, 0, {}};  // one below the other
  Catalogue catalogue{.version = 135, .sprites = {}};
  for (const Piece& piece : pieces) {
    // Drawn at the sheet's full width, so that rows join up; beside a narrower piece the pixels
    // are transparent.
    const Image row = Draw(sheetWidth, piece.size.y, [&](Vec2 p) { return At(piece, p); });
    const int top = sheet.height;
    sheet.pixels.insert(sheet.pixels.end(), row.pixels.begin(), row.pixels.end());
    sheet.height += row.height;
    // Left, top, right and bottom: the first tab gets 0 to 76, the second 76 to 152. `top` must be
    // read before the height grows.
    catalogue.sprites.push_back({piece.key, file, 0, top, piece.size.x, sheet.height});
  }
  assets.Write(file, WritePng(sheet));
  assets.Write(folder + "catalog.json", WriteRecord(catalogue));
}
