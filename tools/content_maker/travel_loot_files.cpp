/*
 * Writes the list of loot that the travel window shows for each place. Monsters with a race and a
 * level are turned into rows, one for each drop, and the places then share these lists. The names
 * are labels for the rows, while race and level choose the drops.
 */
#include "travel_loot_files.h"

#include "companions/drop_list.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "quests/travel_loot.h"

namespace {

constexpr int dog = 101, stone = 8001;
// These go into the rows as the numbers 0, 1 and 2, so their order is part of the written file.
enum Category { Materials, Equipment, Others };

struct Monster {
  const char *hungarian, *english;
  int race, level;
};

int CategoryOf(int vnum) {
  // The item must be known to FindPracticeItem, as its result is used at once.
  switch (FindPracticeItem(vnum)->type) {
    case ItemType::material:
    case ItemType::stone:
      return Materials;
    case ItemType::weapon:
    case ItemType::armour:
    case ItemType::costume:
    case ItemType::unique:
      return Equipment;
    default:
      return Others;
  }
}

std::vector<QzTravelLootRow240> RowsOf(std::initializer_list<Monster> monsters) {
  std::vector<QzTravelLootRow240> rows;
  for (const Monster& monster : monsters)
    for (const PracticeDrop& drop : PracticeDropsOf(monster.race, monster.level)) {
      // A drop of up to 5 reads "Wild dog · 1–5", and a single one has the name alone.
      const std::string amount = drop.most > 1 ? " · 1–" + std::to_string(drop.most) : "";
      rows.push_back(
          {drop.vnum, CategoryOf(drop.vnum), monster.hungarian + amount, monster.english + amount});
    }
  return rows;
}

}  // namespace

void MakeTravelLoot(const ContentFolder& assets) {
  const auto everywhere = RowsOf({{"Vadkutya", "Wild dog", dog, 1}, {"Kelvorkő", "Kelvor stone", stone, 5}});
  const auto fierce = RowsOf({{"Vad falka", "Fierce pack", dog, 6}, {"Kelvorkő", "Kelvor stone", stone, 10}});
  const auto old =
      RowsOf({{"Vad falka", "Fierce pack", dog, 8}, {"Ősi Kelvorkő", "Old Kelvor stone", stone, 12}});
  TravelLootDocument document{.version = TravelLootDocument::current, .pcDisplayOnly = true, .entries{{}}};
  // The last place has two lists, for 1 to 4 and for 5 to 500, which meet without overlapping.
  document.entries = {{"capital", false, {{{1, 500, everywhere}}}},
                      {"javorn", false, {{{1, 500, fierce}}}},
                      {"demon_tower", false, {{{15, 500, fierce}}}},
                      {"1095", true, {{{1, 4, everywhere}, {5, 500, old}}}}};
  assets.Write("ui/travel240/loot.json", WriteRecord(document));
}
