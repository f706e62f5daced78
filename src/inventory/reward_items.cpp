/*
 * Gives dungeon rewards their names, descriptions and icon paths, in Hungarian or English, from
 * constants alone. A number that isn't Known gets an empty string from the outfit functions, and
 * from Path unless it is the points reward. Among Known outfits the pirate number is tested first;
 * of the others, those below firstHorus are Ember and the rest Horus. No state is kept, so calls
 * can come in any order.
 */
#include "inventory/reward_items.h"

#include "assets/dungeon_outfits.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

constexpr int pirate = 978260, firstHorus = 978250;
constexpr std::string_view outfitIcons[] = {  // by class, which is the last digit
    "5a0a931eba0ef069432e62303a8c5700834523db887b46a1551e9b5ac576fcf0",
    "818e093ccd5359079d1565b0d888bb893db5191d2e9ec7ce6bc8ea471164b28c",
    "f4e063e945f773027768d9c8e10487f795b9038cb3a73bbc628ea1a2c578a418",
    "b7d0b83d7a0b7897ff0facedaf9befbbbf170e04c4c83a25d91efb91c3d55a83",
    "eb78afa564d0ea33ed9f4a3c6c22a12417064824a82e78211feffc1861265c56",
    "74e07bf9dc91237a655dc2c63095ac9d600e264bb565dd57c1f345def897daef"};
constexpr std::string_view pirateIcon = "b8226cbe6a3b8ff0e535e5c3f5b90e6be897a090421d488db21b0d45643e386d";

}  // namespace

std::string_view QzVirtualReward245::Name(bool english) { return LL("Kalóz pont", "Pirate points", english); }

std::string_view QzVirtualReward245::Description(bool english) {
  return LL(
      "Közös kazamatajutalom. A Kalóz pontot teljesített futamonként egyszer kapod, és Sel-Vorong "
      "kincstáránál válthatod be. Ez a bejegyzés pontjutalmat jelöl, nem leltári tárgyat.",
      "Shared dungeon reward. Pirate points are awarded once per completed run and can be redeemed at "
      "Sel-Vorong's treasury. This entry represents points, not an inventory item.",
      english);
}

std::string_view DungeonOutfitName(int64_t item, bool english) {
  if (!QzDungeonOutfit245::Known(item)) return "";
  // Has to come before the comparison below: 978260 is greater than 978250, so the pirate costume
  // would otherwise be called a Horus outfit.
  if (item == pirate) return LL("Éjféli kalózjelmez (15 nap)", "Midnight pirate costume (15 days)", english);
  return item < firstHorus ? LL("Parázs öltözet (15 nap)", "Ember outfit (15 days)", english)
                           : LL("Hórusz öltözet (15 nap)", "Horus outfit (15 days)", english);
}

std::string DungeonOutfitDescription(int64_t item, bool english) {
  if (!QzDungeonOutfit245::Known(item)) return "";
  if (item == pirate)
    return std::string(
        LL("Testkosztüm\nMax. TP: +3 500\nSzörnyek elleni erő: +5%\nFélemberek elleni erő: +5%",
           "Body costume\nMax HP: +3 500\nStrong against monsters: +5%\nStrong against half-humans: +5%",
           english));
  // The values go in by position, so both languages must keep the order health, damage, monsters.
  const std::string_view lines =
      LL("Testkosztüm · 15 nap\nMax. TP: +{}\nÁtlagos károk: +{}\nSzörnyek elleni erő: +{}",
         "Body costume · 15 days\nMax HP: +{}\nAverage damage: +{}\nStrong against monsters: +{}", english);
  return item < firstHorus ? Phrase(lines, "25 000", "25%", "10%") : Phrase(lines, "28 000", "28%", "12%");
}

std::string QzRewardArt245::Path(int64_t item) {
  if (QzVirtualReward245::Known(item))
    return "ui/rewards245/84cdcfd474ed82c5a49f84321f6303425a3aef4e1a412e423189ea9557f0b3b3.tga";
  if (!QzDungeonOutfit245::Known(item)) return "";
  // The pirate is asked for first here too, since 978260 % 10 is 0 and would pick the first
  // outfit's icon. 978253 would give 3, the fourth icon. With six entries, the table relies on
  // Known letting through only last digits from 0 to 5.
  const std::string_view icon = item == pirate ? pirateIcon : outfitIcons[item % 10];
  return "items/icons/" + std::string(icon) + ".tga";
}
