/*
 * Paints the inventory window's equipment picture and the nine category pictures, and writes them
 * as TGA files. MakeDoll starts with a transparent image, and AddPlace draws one frame after
 * another into it, with the picture that Sample picks by the place's offset. Category pictures
 * come straight from practice items, starters and the wings that the doll shows too. Positions
 * come in the window's own units and are multiplied by `fineness` to get pixels.
 */
#include "bag_art.h"

#include "companions/item_list.h"
#include "content_folder.h"
#include "emblems.h"
#include "glaze.h"
#include "inventory/equipment_places.h"
#include "item_icons.h"
#include "paint.h"
#include "starters.h"
#include "tga.h"

namespace {

constexpr int side = 80;     // pixels
constexpr int fineness = 4;  // pixels for each unit of what is worn

constexpr Color gold{0.95f, 0.72f, 0.24f}, leather{0.48f, 0.27f, 0.14f}, violet{0.62f, 0.28f, 0.88f};
constexpr Color ground{0.04f, 0.07f, 0.09f}, edge{0.36f, 0.42f, 0.45f};

Image Belt() {
  return Glazed({{[](Vec2 p) {
                    return Line(p, {-0.8f, 0}, {0.8f, 0}, 0.2f);
                  },
                  leather, 0},
                 {[](Vec2 p) {
                    return Box(p, {0, 0}, {0.32f, 0.36f});
                  },
                  gold, 0.8f}},
                side);
}

Image Wings() { return Glazed({{Resized(::Wings, 1.1f), violet, 0.5f}}, side); }

// What belongs into each place, by its number.
Image Sample(int offset) {
  // The sign is compared before the table is searched, so its offset wins over an equal place
  // number there.
  if (offset == costumeSign.offset) return Wings();
  using namespace practice_items;
  constexpr int belt = 25;
  constexpr std::pair<int, int> samples[] = {
      {0, 11200},     {1, 12200},          {2, 15000},         {3, 14000},  {4, 3000},
      {5, 16000},     {6, 17000},          {9, arrow},         {10, 13000}, {7, soulStone},
      {8, soulStone}, {23, ringOfFriends}, {24, ringOfFriends}};
  // The result of FindPracticeItem is dereferenced at once, so each number in the table has to be
  // a known practice item.
  for (const auto& [place, vnum] : samples)
    if (place == offset) return ItemPicture(*FindPracticeItem(vnum));
  return offset == belt ? Belt() : Image{};
}

// Takes the nearest pixel without blending: in a picture 80 wide, 0.5 gives column 40. `uv` must
// be at least 0 and below 1, and the picture must have pixels.
Color At(const Image& picture, Vec2 uv) {
  const auto column = static_cast<int>(uv.x * static_cast<float>(picture.width)),
             row = static_cast<int>(uv.y * static_cast<float>(picture.height));
  return ToColor(picture.pixels[static_cast<size_t>(row * picture.width + column)]);
}

// A frame with a shadow of what belongs there; only a button's sign has colours.
void AddPlace(Image& doll, const EquipmentPlace& place) {
  const Image sample = Sample(place.offset);
  const Vec2 corner = (place.corner + equipmentMargin) * float(fineness),
             size = Vec2(equipmentCell, equipmentCell * static_cast<float>(place.height)) * float(fineness);
  for (int y = 0; y < int(size.y); ++y)
    for (int x = 0; x < int(size.x); ++x) {
      const Vec2 at(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
      // Distance to the rounded frame, negative inside. Pixels beyond the corners stay as they
      // were, and the outermost 4 become the edge.
      const float frame = Box(at, size / 2.0f, size / 2.0f, 8);
      if (frame > 0) continue;
      Color color = frame > -4 ? edge : ground;
      // Fits the sample into the middle 80 % of the place: 0.1 of the way across becomes 0, and
      // 0.9 becomes 1. Each axis is scaled by itself, so the picture stretches in a place several
      // cells high.
      const Vec2 inside = (at / size - 0.5f) / 0.8f + 0.5f;
      if (inside.x >= 0 && inside.x < 1 && inside.y >= 0 && inside.y < 1) {
        const Color thing = At(sample, inside);
        const float light = (thing.r + thing.g + thing.b) / 3;
        // Squeezes brightness into a dark bluish range: 0.5 gives 0.20, 0.24, 0.27.
        const Color shadow{0.10f + 0.2f * light, 0.14f + 0.2f * light, 0.17f + 0.2f * light};
        color = Lerp(color, place.offset == costumeSign.offset ? thing : shadow, thing.a);
      }
      // Nothing is clipped here, so the whole place must lie within the doll.
      doll.pixels[static_cast<size_t>((int(corner.y) + y) * doll.width + int(corner.x) + x)] =
          ToColor32(color);
    }
}

void MakeDoll(const ContentFolder& assets) {
  const IVec2 size = IVec2(equipmentPicture) * fineness;
  Image doll{size.x, size.y, std::vector<Color32>(static_cast<size_t>(size.x * size.y), Color32{0, 0, 0, 0})};
  for (const EquipmentPlace& place : equipmentPlaces) AddPlace(doll, place);
  AddPlace(doll, costumeSign);
  assets.Write("ui/pc-v105/equipment.tga", WriteTga(doll));
}

Image FirstStarter(std::string_view kind) {
  for (const Starter& starter : Starters())
    if (starter.kind == kind) return StarterPicture(starter);
  return {};
}

void MakeCategories(const ContentFolder& assets) {
  using namespace practice_items;
  const auto item = [](int vnum) { return ItemPicture(*FindPracticeItem(vnum)); };
  const Image pictures[] = {item(skillBook),   item(strengthStone),  item(ore),
                            item(woodenChest), FirstStarter("body"), FirstStarter("hair"),
                            Wings(),           item(85101),          FirstStarter("mount")};
  // The position in the list becomes the number in the file's name, from 0 for the skill book to 8
  // for the mount; a new order would give the categories other pictures.
  for (int category = 0; const Image& picture : pictures)
    assets.Write("ui/special-v194/category-" + std::to_string(category++) + ".tga", WriteTga(picture));
}

}  // namespace

void MakeBagArt(const ContentFolder& assets) {
  MakeDoll(assets);
  MakeCategories(assets);
}
