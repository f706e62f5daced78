/*
 * Draws the icon sheets of the interface and writes each next to a catalogue that says where its
 * sprites lie. MakeIcons also gathers the catalogue rows returned by the makers of skill, affect,
 * display and map pictures, so the main catalogue is written once, with everything in it.
 * MakeCloseButton has a sheet and catalogue of its own. MakeInterfaceArt calls these two and then
 * the other makers, handing each the same folder.
 */
#include "interface_art.h"

#include "affect_icons.h"
#include "badges.h"
#include "bag_art.h"
#include "community_art.h"
#include "content_folder.h"
#include "emblems.h"
#include "emojis.h"
#include "hud_art.h"
#include "icons.h"
#include "map_art.h"
#include "portrait_files.h"
#include "skill_icons.h"
#include "switchbot_art.h"

namespace {

// A plate with an edge, and a cross on it.
Color CloseButton(Vec2 p, const Color& face, const Color& edge) {
  const float plate = Box(p, {0, 0}, {0.98f, 0.98f}, 0.1f);
  // The face begins 0.06 inside the plate and leaves the edge colour as a frame. The mix with dark
  // runs from 0 at the top to 0.5 at the bottom.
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

// For icons in a single row: index 2 starts at x = 128.
std::string Row(const std::string& key, const std::string& file, int index) {
  return SpriteRow(key, file, {iconSide * index, 0}, IVec2(iconSide));
}

void MakeIcons(const ContentFolder& assets) {
  const std::pair<const char*, Shape> icons[] = {
      {"character", Person},          {"teleport", Compass}, {"attack", Swords}, {"inventory", Bag},
      {"switchbot", Exchange},        {"whisper", Speech},   {"settings", Gear}, {"dungeon", Gate},
      {"skillDevelopment", Chevrons}, {"biologist", Flask}};
  const std::string file = "ui/classic/icons.png";
  const int count = int(std::size(icons));
  // One more square than there are brass icons, because the slot takes the last: ten icons make a
  // sheet of 11 squares, 704 pixels wide.
  Image sheet = IconSheet(count + 1);
  std::string catalogue;
  for (int i = 0; i < count; ++i) {
    // The painter refers to i and is used up within Put, before i moves on.
    Put(sheet, i, [&](Vec2 p) { return Brass(icons[i].second, p); });
    catalogue += Row(icons[i].first, file, i);
  }
  Put(sheet, count, Slot);
  catalogue += Row("slot", file, count);
  // Portraits lie in files of their own, so each row takes its whole picture from 0, 0.
  for (int race = 0; race < portraits; ++race)
    catalogue += "portrait:" + std::to_string(race) + '\t' + PortraitPath(race) + "\t0\t0\t" +
                 std::to_string(portraitSide) + '\t' + std::to_string(portraitSide) + '\n';
  assets.Write(file, WritePng(sheet));
  // These makers write pictures as well as return rows. C++ leaves the order of the calls open, so
  // none may count on another's files; the rows still join as written here.
  assets.Write("ui/classic/catalog.tsv", catalogue + MakeSkillIcons(assets) + MakeAffectIcons(assets) +
                                             MakeHudArt(assets) + MakeMapArt(assets));

  // Quests and letters are files of a single icon and get no row in the catalogue.
  Image quests = IconSheet(1);
  Put(quests, 0, [](Vec2 p) { return Brass(Scroll, p); });
  assets.Write("ui/premium-v109/quests.png", WritePng(quests));

  Image letter = IconSheet(1);
  Put(letter, 0, [](Vec2 p) { return Brass(Envelope, p); });
  assets.Write("ui/social238/envelope_0.png", WritePng(letter));
}

void MakeCloseButton(const ContentFolder& assets) {
  struct State {
    const char* key;
    Color face, edge;
  };
  // The order here is the order of the squares in the sheet, and the rows take their index from
  // it.
  const State states[] = {{"closeUp", {0.16f, 0.17f, 0.18f}, {0.45f, 0.37f, 0.24f}},
                          {"closeOver", {0.34f, 0.20f, 0.14f}, {0.85f, 0.66f, 0.36f}},
                          {"closeDown", {0.42f, 0.14f, 0.10f}, {0.95f, 0.76f, 0.46f}}};
  const std::string folder = "ui/pc-frames-v053/", file = folder + "buttons.png";
  Image sheet = IconSheet(int(std::size(states)));
  std::string catalogue;
  for (int i = 0; i < int(std::size(states)); ++i) {
    Put(sheet, i, [&](Vec2 p) { return CloseButton(p, states[i].face, states[i].edge); });
    catalogue += Row(states[i].key, file, i);
  }
  assets.Write(file, WritePng(sheet));
  assets.Write(folder + "catalog.tsv", catalogue);
}

}  // namespace

void MakeInterfaceArt(const ContentFolder& assets) {
  MakeIcons(assets);
  MakeCloseButton(assets);
  MakeBagArt(assets);
  MakeBadges(assets);
  MakeEmojis(assets);
  MakeCommunityArt(assets);
  MakeEmotionIcons(assets);
  MakeSwitchbotArt(assets);
}
