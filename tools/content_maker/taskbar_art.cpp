/*
 * Paints the bar, its buttons and the signs of the attack modes, and writes each group to a folder
 * of its own with a catalog.json. The bar's pieces are separate files drawn in pixels, while
 * buttons and signs are cells of a sheet, drawn around a middle at 0. Sprites are listed as their
 * pictures are painted, and the catalogue is written after the last of them.
 */
#include "taskbar_art.h"

#include <cmath>

#include "content_folder.h"
#include "engine/json/record.h"
#include "icons.h"

namespace {

struct Sprite {
  std::string key, file, source;
  std::vector<int> crop;  // left, top, right, bottom; empty: all of the file
};
struct Catalogue {
  std::vector<Sprite> sprites;
};

// Colour designs recolour what is dark here, and leave the brass.
constexpr Color plateTop{0.20f, 0.16f, 0.13f}, plateBottom{0.09f, 0.07f, 0.06f};

// ---- The bar. Places are pixels, at two for each canvas unit.

// A rounded rod of brass whose middle is `distance` away.
Color WithRod(const Color& ground, float distance, float half) {
  // This runs from -1 to 1 across the rod, so the light side is where the distance is negative. In
  // Band the rod's middle is at y = 5, which makes it light at 2.5 and deep at 7.5.
  const float across = distance / half;
  const Color brass = Lerp(light, deep, std::clamp(across * 0.5f + 0.5f, 0.0f, 1.0f));
  // The shadow reaches 2 pixels past the rod on both sides. It has to come before the brass, which
  // would otherwise be darkened too.
  const Color shaded = Lerp(ground, dark, 0.8f * Inside(std::abs(distance) - half - 2));
  return Lerp(shaded, brass, Inside(std::abs(distance) - half));
}

// The same at each x, since it is as wide as the screen.
Color Band(Vec2 p) { return WithRod(Lerp(plateTop, plateBottom, p.y / 132), p.y - 5, 2.5f); }

Color Plate(Vec2 p, Vec2 size, float corner) {
  const Vec2 middle = size / 2.0f;
  // Half the size less 2 keeps the outline 2 pixels away from the picture's border, so its soft
  // edge isn't cut off.
  const float edge = Box(p, middle, middle - 2.0f, corner);
  Color color = Lerp(plateTop, plateBottom, p.y / size.y);
  // The distance is negative inside, so adding 6 puts the rod's middle 6 pixels within the
  // outline, and the rod follows the round corners.
  color = WithRod(color, edge + 6, 2.5f);
  color.a = Inside(edge);
  return color;
}

// A post with a lozenge on it.
Color Post(Vec2 p) {
  constexpr Vec2 size{72, 138}, half{13, 34};
  const float lozenge = Rhombus(p - size / 2.0f, half);
  const Color post = Plate(p, size, 14);
  // A dark lozenge 2 pixels larger goes under the brass one and is left as its outline.
  Color color = Lerp(post, dark, Inside(lozenge - 2));
  color = Lerp(color, Lerp(light, deep, p.y / size.y), Inside(lozenge));
  // Mixing in other colours may change alpha, so the plate's own is put back and the corners stay
  // clear.
  color.a = post.a;
  return color;
}

void MakeBar(const ContentFolder& assets) {
  const std::string folder = "ui/pc-v069/";
  struct Piece {
    std::string key;
    IVec2 size;
    std::function<Color(Vec2)> at;
  };
  const Piece pieces[] = {
      {"taskbar_base", {8, 132}, Band},
      {"taskbar_center",
       {1138, 178},
       [](Vec2 p) {
         return Plate(p, {1138, 178}, 26);
       }},
      {"taskbar_right", {72, 138}, Post},
  };
  Catalogue catalogue;
  for (const Piece& piece : pieces) {
    const std::string file = folder + piece.key + ".png";
    assets.Write(file, WritePng(Draw(piece.size.x, piece.size.y, piece.at)));
    catalogue.sprites.push_back({.key = piece.key, .file = file, .source = "content_maker", .crop = {}});
  }
  assets.Write(folder + "catalog.json", WriteRecord(catalogue));
}

// ---- Its buttons

struct ButtonLook {
  Color face, edge;
};
constexpr ButtonLook looks[] = {{{0.12f, 0.10f, 0.09f}, {0.46f, 0.36f, 0.22f}},   // at rest
                                {{0.26f, 0.20f, 0.14f}, {0.86f, 0.68f, 0.38f}},   // under the pointer
                                {{0.06f, 0.05f, 0.04f}, {0.62f, 0.48f, 0.28f}}};  // pressed

Color Button(Vec2 p, const Shape& icon, const ButtonLook& look) {
  const float plate = Box(p, {0, 0}, {0.96f, 0.96f}, 0.16f);
  // Larger coordinates make a smaller picture: the icon shrinks to 1 / 1.45, about 0.69 of its
  // size, and leaves room for the rim.
  const Color picture = Brass(icon, p * 1.45f);
  Color color = Lerp(look.edge, look.face, Covered(plate + 0.07f));
  color = Lerp(color, picture, picture.a);
  color.a = Covered(plate);
  return color;
}

// The swords are shrunk by 1.5, and their distance is divided by the same number to be on the
// ring's scale again. Otherwise std::min would compare unlike lengths.
float SwordsInRing(Vec2 p) { return std::min(Ring(p, 0.86f, 0.07f), Swords(p * 1.5f) / 1.5f); }

// A sheet of icons, and a catalogue that tells which is which.
struct Sheet {
  // The image must be made with a cell for each sprite that will be added, since Add doesn't
  // enlarge it. Save comes after the last Add.
  std::string folder, file;
  Image image;
  Catalogue catalogue{};

  void Add(const std::string& key, const std::function<Color(Vec2)>& at) {
    // The number of sprites so far is the next free cell, which keeps picture and crop together:
    // the third sprite has index 2 and starts at 2 * iconSide.
    const int index = int(catalogue.sprites.size()), left = index * iconSide;
    Put(image, index, at);
    catalogue.sprites.push_back({key, folder + file, "content_maker", {left, 0, left + iconSide, iconSide}});
  }
  void Save(const ContentFolder& assets) const {
    assets.Write(folder + file, WritePng(image));
    assets.Write(folder + "catalog.json", WriteRecord(catalogue));
  }
};

void MakeButtons(const ContentFolder& assets) {
  const std::pair<std::string, Shape> icons[] = {
      {"inventory", Bag}, {"character", Person}, {"system", Gear}, {"community", Speech}};
  // Four icons in three looks need 12 cells, and the count follows both lists if they grow.
  Sheet sheet{"ui/pc-v080/", "buttons.png", IconSheet(int(std::size(icons) * std::size(looks)))};
  for (const auto& [key, icon] : icons)
    for (size_t i = 0; i < std::size(looks); ++i)
      sheet.Add(key + "_button_0" + std::to_string(i + 1), [&](Vec2 p) { return Button(p, icon, looks[i]); });
  sheet.Save(assets);
}

void MakeAttackModes(const ContentFolder& assets) {
  Sheet sheet{"ui/pc-v100/", "attack.png", IconSheet(2)};
  sheet.Add("mouse_attack_01", [](Vec2 p) { return Brass(Swords, p); });
  sheet.Add("mouse_auto_01", [](Vec2 p) { return Brass(SwordsInRing, p); });
  sheet.Save(assets);
}

}  // namespace

void MakeTaskbarArt(const ContentFolder& assets) {
  MakeBar(assets);
  MakeButtons(assets);
  MakeAttackModes(assets);
}
