/*
 * Links the help dialogue with the running game: it supplies what the game knows for a question
 * and carries out what a help record leads to. Prepare has to run before item names can be found,
 * and again after a change of language, because it builds the name list that HelpItemSource272
 * searches. HelpContext272 hands that search to the dialogue together with the character's level
 * and the travel zones. Once a record has been chosen, the remaining methods find the NPC it
 * names, tell where that NPC stands and open the matching panel or guide page.
 */
#include "support/help_guidance.h"

#include <algorithm>

#include "actors/actors.h"
#include "assets/catalogues.h"
#include "engine/text/numbers.h"
#include "engine/text/pattern.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "quests/journals.h"
#include "quests/travel_places.h"
#include "session/world_document.h"
#include "support/guide_book.h"
#include "support/guide_npcs.h"
#include "support/knowledge.h"
#include "support/knowledge_guide.h"
#include "support/support.h"
#include "support/tour_rules.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr size_t shortestName = 6;  // of an item that is found by its name, in UTF-16 units
// HelpItemSource272 writes it in front of the item number, and HelpSourceAction272 cuts it off
// again, so both have to use the same one.
constexpr std::string_view itemAction = "item:";

// From a record's action to the name that OpenPanel is given, which is the same in both languages.
constexpr struct {
  std::string_view action, panel;
} panels[] = {{"pet", "Kispetek"},     {"quests", "Küldetések"},   {"skills", "Képességek"},
              {"biology", "Biológus"}, {"special", "Leltártípus"}, {"teleport", "Teleport"}};

// "Storm sword+3" is a storm sword.
std::string_view WithoutGrade(std::string_view name) {
  const size_t plus = name.rfind('+');
  return plus != std::string_view::npos && ParseDigits<int>(name.substr(plus + 1)) ? name.substr(0, plus)
                                                                                   : name;
}

// Reads the digit right after a plus sign at the very start of the text; without one the grade is
// 0.
int GradeAfter(std::string_view name) {
  const bool graded = name.size() > 1 && name[0] == '+' && name[1] >= '0' && name[1] <= '9';
  return graded ? name[1] - '0' : 0;
}

}  // namespace

void HelpGuidance::Prepare() {
  game.support->knowledge->EnsureGuide();
  game.support->knowledge->GuideSourcesText267(0, InEnglish());
  // The names depend on the language, so the list is rebuilt only when that changes. The guide
  // calls above run each time.
  if (itemsLanguage == game.language) return;
  itemsLanguage = game.language;
  items.clear();
  for (const auto& [item, info] : game.catalogues->items) {
    // An item without a name gets an empty one here, which the length check below drops.
    const std::string name =
        QzHelpDialogue272::Normalize(info.name.empty() ? "" : game.items->ItemName(item));
    const std::string_view plain = WithoutGrade(name);
    if (Utf16Length(plain) < shortestName) continue;
    // All grades of an item share one name, and the lowest number is kept in whatever order they
    // come. If 3010 and 3013 are both a storm sword, 3010 stays, and the grade is added to it
    // later.
    int64_t& first = items.try_emplace(std::string(plain), item).first->second;
    first = std::min(first, item);
  }
}

QzHelpContext272 HelpGuidance::HelpContext272() const {
  // The search holds a pointer to this object, so the context must not outlive it. Without a game
  // state the level is 0, which makes the dialogue ask for it.
  QzHelpContext272 context{.level = game.state ? game.state->level : 0,
                           .itemSource = [this](auto question) { return HelpItemSource272(question); }};
  if (game.systems) context.zones = game.systems->teleports;
  // Renames the copies in the context; the session's own list keeps its names.
  for (QzDestination& zone : context.zones) zone.name = TravelName(zone, false);
  return context;
}

// By its number, or by its name when only one is named.
HelpRecord HelpGuidance::HelpItemSource272(std::string_view question) const {
  // Questions that don't ask where something comes from are left to the records, even if they name
  // an item.
  static const Pattern place("hol|honnan|drop|szer|where|find|source"), number(R"(\b[0-9]{4,7}\b)");
  const std::string asked = QzHelpDialogue272::Normalize(question);
  if (!place.IsIn(asked)) return nullptr;
  const auto numbers = number.FindAll(asked);
  // A number in the question goes before any name. Seven digits at most, so it can't overflow.
  int64_t item = numbers.empty() ? 0 : *ParseDigits<int64_t>(numbers[0][0]);
  if (item == 0) {
    for (const auto& [name, first] : items) {
      const size_t place = asked.find(name);
      if (place == std::string::npos) continue;
      // With a second name it isn't clear which one is meant, so the question goes on to the
      // records.
      if (item != 0) return nullptr;
      // The grade is read right behind the name: "storm sword+3" with 3010 as the first number
      // gives 3013.
      item = first + GradeAfter(std::string_view(asked).substr(place + name.size()));
    }
  }
  // Also turns away a written number or a grade that no item has.
  if (!game.catalogues->items.contains(item)) return nullptr;
  const std::string name = game.items->ItemName(item);
  // Made for this one question and not part of the dialogue's records. Its action leads back to
  // the item, as in "item:3013".
  return std::make_shared<const QzHelpRecord272>(
      QzHelpRecord272{.id = "item." + std::to_string(item),
                      .language = game.language,
                      .title = name,
                      .body = name + game.support->knowledge->GuideSourcesText267(item, InEnglish()),
                      .action = std::string(itemAction) + std::to_string(item)});
}

// ---- Who it is about

const QzGuideNpc* HelpGuidance::HelpNpc272(const QzHelpRecord272& record) {
  if (record.npcs.empty()) return nullptr;
  // The counter wraps round, so with three NPCs 3 becomes 0 again. The check for an empty list has
  // to come first, as there is no remainder by zero.
  helpNpc272 %= record.npcs.size();
  return game.support->knowledge->FindNpc(record.npcs[helpNpc272].race);
}

std::string HelpGuidance::HelpNpcLocation272(const QzGuideNpc& npc) const {
  // Only in a capital are the actors searched for a living NPC of that race, whose current place
  // is then given. Otherwise the place from the handbook has to do, and the text says which of the
  // two it is.
  if (game.map && QzCombatTour245::Capital(game.map->MapName))
    for (const auto& [id, actor] : game.actors->All()) {
      const QzActorSnapshot& state = actor.state;
      if (state.race != npc.race || state.type != ActorType::npc || state.dead) continue;
      const auto metres = [](float place, int base) {
        // Counted from the corner of the map and divided by a hundred: 46900 with a base of 40000
        // gives 69.
        return std::to_string(RoundHalfEven((static_cast<double>(place) - base) * 0.01));
      };
      return "Map1 · (" + metres(state.x, game.map->BaseX) + ", " + metres(state.y, game.map->BaseY) +
             ") · " + std::string(LL("aktuális NPC-pozíció", "current NPC position"));
    }
  return npc.location.value_or("Map1") + std::string(LL(" · útmutatóbeli hely", " · handbook location"));
}

// Starts again with the first NPC, since the counter belongs to the record shown before.
void HelpGuidance::Another() {
  helpNpc272 = 0;
  game.support->npcs->ReleasePreview();
}

// ---- Where it leads

void HelpGuidance::HelpSourceAction272(const QzHelpRecord272& record) {
  // Done before any of the branches, so no preview is left behind whichever way this goes.
  game.support->npcs->ReleasePreview();
  const std::string_view action = record.action;
  if (action == "settings") {
    // The page is chosen before the panel opens. Numbers outside the range are moved to its
    // nearest end.
    game.platform->settings->Page246(std::clamp(record.settingsCategory, 0, 4),
                                     std::clamp(record.settingsPage, 0, 2));
    return OpenPanel("Beállítások");
  }
  if (action.starts_with(itemAction)) {
    const auto item = ParseDigits<int64_t>(action.substr(itemAction.size()));
    if (item && game.catalogues->items.contains(*item)) game.support->guide->OpenItem(*item);
    // Returns even if the item is unknown, so such an action never ends up as a guide topic.
    return;
  }
  if (action == "chains") return game.support->guide->OpenUpgrades();
  if (action == "dragon") return OpenPanel(JournalPanel(Journal::Dragon));
  if (action == "chronicle") return OpenPanel(JournalPanel(Journal::Gift));
  const auto* panel = std::ranges::find(panels, action, [](const auto& row) { return row.action; });
  if (panel != std::end(panels)) return OpenPanel(panel->panel);
  // Whatever action is not known above, an empty one included, leads to the record's topic in the
  // guide.
  game.support->guide->OpenTopic(record.guideKey, record.title);
}
