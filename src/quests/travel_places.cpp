/*
 * Sorts the server's destinations into the three travel panels and gives them their names. Maps
 * and catacombs come from one list and are told apart by key, while dungeons have a list of their
 * own. Dungeon names come from a table here, with the server's name for ids that it lacks.
 */
#include "quests/travel_places.h"

#include <algorithm>

#include "session/systems_document.h"
#include "ui/display_language.h"
#include "ui/language_pick.h"
#include "ui/text_policy.h"

namespace {

constexpr std::string_view catacombs[] = {"demon_tower", "spider_1", "spider_2", "spider_25"};

constexpr struct {
  int id;
  std::string_view hungarian, english;
} dungeons[] = {{1095, "Kaszás", "Reaper"},
                {1903, "Jégvadászat", "Ice Hunt"},
                {2493, "Sárkány", "Dragon"},
                {4110, "Elefánt", "Elephant"},
                {4408, "Jumanji", "Jumanji"},
                {4430, "Skorpió", "Scorpion"},
                {6091, "Lángoló sárkányerőd", "Blazing Dragon Fortress"},
                {8056, "Minotaurusz", "Minotaur"},
                {61091, "Parázskorona ereje", "Power of the Ember Crown"},
                {62091, "Hórusz kincsei", "Treasures of Horus"}};

}  // namespace

bool QzTravelCategoryPolicy::Catacomb(std::string_view key) {
  return std::ranges::find(catacombs, key) != std::end(catacombs);
}

std::vector<const QzDestination*> QzTravelCategoryPolicy::Rows(std::string_view panel,
                                                               const QzSystems& systems) {
  const bool inside = panel == "Dungeonok";
  std::vector<const QzDestination*> rows;
  for (const QzDestination& destination : inside ? systems.dungeons : systems.teleports) {
    // An entry with neither id nor name is skipped. A teleport with the key "spider_1" goes to
    // "Kazamaták" and not to "Teleport"; dungeons aren't sorted by key.
    const bool missing = destination.id == 0 && destination.name.empty();
    if (!missing && (inside || Catacomb(destination.key) == (panel == "Kazamaták")))
      rows.push_back(&destination);
  }
  return rows;
}

std::string_view QzDungeonPresentation::Name(int id, std::string_view otherwise, bool english) {
  const auto* known = std::ranges::find(dungeons, id, [](const auto& dungeon) { return dungeon.id; });
  // The view may be the caller's own `otherwise`, which is why TravelName copies it while told
  // still exists.
  return known == std::end(dungeons) ? otherwise : LL(known->hungarian, known->english, english);
}

bool QzDungeonPresentation::NpcEntry(int id) { return id == 61091 || id == 62091; }

std::string TravelName(const QzDestination& destination, bool dungeon) {
  const std::string told = QzTextPolicy::Plain(ServerText(destination.name));
  return dungeon ? std::string(QzDungeonPresentation::Name(destination.id, told, InEnglish())) : told;
}
