/*
 * Draws three side panels of the bonus switcher and hands what is picked in them to `bot`: a bonus
 * becomes the goal of one row, a thing from the bag goes into the empty slot, and the third panel
 * just shows bonuses. Each drawing takes a new `SwitchView` from `bot.Look()`, since the slot may
 * have changed since the panel opened. The bonus and equipment lists are kept between passes,
 * along with a note of what they were made from. Both are drawn through the one `list`, so opening
 * either panel resets it.
 */
#include "development/switchbot_choices.h"

#include <algorithm>

#include "development/switch_button.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/inventory_slots.h"
#include "session/item_facts.h"
#include "ui/ui.h"

namespace {

using Policy = QzSwitchPolicyV160;

constexpr std::string_view bonusPanel = "Switchbot bónusz", equipmentPanel = "Switchbot tárgyak",
                           currentPanel = "Switchbot jelenlegi bónuszai";
constexpr int longestSearch = 60;

void BackButton(const Rect& rect, std::string_view text) {
  if (SwitchButton160(rect, text, "btn_big")) OpenPanel(Switchbot::panel);
}

}  // namespace

SwitchbotChoices::SwitchbotChoices(QzMorvGame& game, Switchbot& bot) : game(game), bot(bot) {}

std::vector<PanelRow> SwitchbotChoices::Rows() {
  return {{.names = {bonusPanel}, .draw = [this] { SwitchbotBonusGUI(); }},
          {.names = {equipmentPanel}, .draw = [this] { SwitchbotInventoryGUI(); }},
          {.names = {currentPanel}, .draw = [this] { SwitchbotCurrentGUI(); }}};
}

void SwitchbotChoices::ForgetPlayer() {
  // `sought` is emptied along with `found`: without a bot in it, it can't equal the next search,
  // so the emptied list isn't taken for that search's result.
  search = sought = {};
  found.clear();
  chosen.reset();
}

// ---- A bonus

void SwitchbotChoices::ChooseBonus(int row) {
  // Naming just the row leaves the other fields at their defaults, so the search text starts out
  // empty; `Find` fills in the bot, alternative and language.
  search = {.row = row};
  list = {};
  OpenPanel(bonusPanel);
}

void SwitchbotChoices::Find(const SwitchView& view) {
  search.bot = view.bot;
  search.alternative = bot.switchAlternative;
  search.inEnglish = InEnglish();
  if (search == sought) return;
  sought = search;
  found.clear();
  const int row = search.row;
  const bool addon = !Policy::Rare(row) && Policy::Addon(view.item);
  std::vector<bool> skipped(Policy::mostTypes);  // taken by another row, or listed already
  for (int other = 0; other < Policy::rows; ++other)
    if (const int type = bot.GoalAt(Policy::Entry(search.alternative, other)).type;
        other != row && type > 0 && type < Policy::mostTypes)
      skipped[static_cast<size_t>(type)] = true;
  const std::string wanted = SearchForm(search.text);
  // Adds a type to `found` if the row can have it, no other row wants it, and its text matches.
  // The maximum is tested first, so a type without a positive one isn't used as an index. The text
  // searched includes the value, and an empty search matches everything.
  const auto offer = [&](int type) {
    const int most = Policy::Maximum(*view.bot, *view.slot, view.item, row, type);
    if (most <= 0 || skipped[static_cast<size_t>(type)]) return;
    skipped[static_cast<size_t>(type)] = true;
    // On a normal row of an item that `Policy::Addon` accepts, a suggested value wins over the
    // maximum: with 30 suggested and 50 possible, 30 is offered. Without a suggestion it is the
    // maximum.
    const int value = addon && Policy::Suggested(type) > 0 ? Policy::Suggested(type) : most;
    std::string text = game.items->BonusText(type, value);
    if (SearchForm(text).find(wanted) != std::string::npos) found.push_back({type, value, std::move(text)});
  };
  // These come first to head the list. The catalogue may name the same types again; `offer` has
  // marked them by then and passes over them.
  if (addon)
    for (const int type : Policy::addons) offer(type);
  for (const QzSwitchCatalog& entry : view.bot->catalog)
    if (entry.set == view.slot->set && entry.rare == Policy::Rare(row)) offer(entry.type);
}

void SwitchbotChoices::SwitchbotBonusGUI() {
  const SwitchView view = bot.Look();
  const int row = search.row;
  // `Find` and the heading dereference the bot, the slot and the item, so nothing below may run on
  // a view that isn't fresh.
  if (!view.fresh || !Policy::Visible(view.item, row)) {
    Text({346, 110, 564, 100},
         LL("A tárgy megváltozott. Válaszd ki újra a bónuszhelyet.",
            "The item changed. Select its bonus row again."),
         18, Anchor::UpperLeft);
    return BackButton({346, 610, 564, 44}, LL("Vissza", "Back"));
  }
  QzGui222::Label({346, 84, 564, 44}, LL("BÓNUSZ KIVÁLASZTÁSA", "SELECT BONUS"), Theme().title);
  Text({346, 134, 564, 40},
       Phrase("{} · {} / {}", game.items->ItemName(view.item->vnum), bot.switchAlternative == 0 ? "A" : "B",
              row + 1),
       18, Anchor::UpperLeft);
  constexpr std::string_view field = "qz_switch_search";
  gui::NameNext(field);
  search.text = gui::TextField({346, 184, 564, 44}, search.text, longestSearch, Theme().input);
  if (search.text.empty() && gui::FocusedName() != field)
    MallLabelV155({360, 184, 536, 44}, LL("Bónusz keresése…", "Search bonuses…"), 16, true);
  Find(view);
  if (found.empty())
    Text({346, 252, 540, 70}, LL("Nincs megfelelő választható bónusz.", "No matching bonus."), 18,
         Anchor::UpperLeft);
  const auto id = [&](size_t i) { return found[i].type; };
  list.Draw({346, 242, 564, 340}, {.count = found.size(), .height = 44, .gap = 4, .idOf = id},
            [&](size_t i, const Rect& r) {
              if (!UiButtonV158(r, found[i].text)) return;
              bot.SetGoal(Policy::Entry(bot.switchAlternative, row),
                          {found[i].type, std::to_string(found[i].value)});
              OpenPanel(Switchbot::panel);
            });
  // An event that the list has used up ends the pass here, before the back button is handled.
  if (gui::CurrentEvent() == gui::Event::Used) return;
  BackButton({346, 610, 564, 44}, LL("Mégsem · vissza", "Cancel · back"));
}

// ---- A thing

void SwitchbotChoices::ChooseEquipment() {
  chosen.reset();
  // Makes `FindEquipment` build its list anew, even if the inventory is still the same one.
  listed = nullptr;
  list = {};
  OpenPanel(equipmentPanel);
}

void SwitchbotChoices::FindEquipment() {
  if (listed && listed == game.inventory && inEnglish == InEnglish()) return;
  listed = nullptr;
  inEnglish = InEnglish();
  equipment.clear();
  if (!game.inventory) return;
  for (const QzItemState& item : game.inventory->items) {
    // Offers single things in the first bag; stacks, other bags and whatever is worn or stored
    // elsewhere are left out.
    if (item.window != ItemWindow::carried || QzInventorySlots::BagOf(item.cell) != 0 || item.count != 1)
      continue;
    const QzItemFact* fact = game.items->Fact(item);
    // A thing whose facts aren't known yet is left out too, which is why the list may have to be
    // made again.
    if (!fact || (fact->type != ItemType::weapon && fact->type != ItemType::armour)) continue;
    Thing thing{item.cell, item.vnum, {}};
    for (const QzAttribute& bonus : item.attributes)
      if (bonus.type > 0 && bonus.value != 0)
        thing.bonuses +=
            (thing.bonuses.empty() ? "" : " · ") + game.items->BonusText(bonus.type, bonus.value);
    equipment.push_back(std::move(thing));
  }
  // As long as facts are missing, `listed` stays empty and the list is rebuilt in each pass. Once
  // they have settled, it is kept until the inventory or the language changes.
  if (game.items->belongings->FactsSettled()) listed = game.inventory;
}

void SwitchbotChoices::SwitchbotInventoryGUI() {
  const SwitchView view = bot.Look();
  const bool allowed = view.editable && view.slot->vnum == 0;
  // Looked up again in each pass, as the inventory may have changed since the click; null means
  // there is nothing to put in.
  const QzItemState* put = chosen ? chosen->Find(game) : nullptr;
  QzGui222::Label({346, 85, 564, 44}, LL("FELSZERELÉS KIVÁLASZTÁSA", "CHOOSE EQUIPMENT"), Theme().title);
  FindEquipment();
  {
    const gui::Keep keep;
    // Narrows `enabled` but can't switch it on, so a panel that was disabled from outside stays
    // disabled.
    gui::enabled = gui::enabled && allowed;
    const auto id = [&](size_t i) { return equipment[i].cell; };
    list.Draw({346, 150, 564, 390}, {.count = equipment.size(), .height = 50, .idOf = id},
              [&](size_t i, const Rect& r) {
                const Thing& thing = equipment[i];
                const bool pressed = SystemTab(r, {}, put && put->cell == thing.cell);
                game.items->ItemIcon(thing.vnum, {r.x + 12, r.y + 4, 42, 42});
                // Without bonuses the name gets the full height, 50 - 6 = 44; otherwise 25, which
                // leaves room for the line of bonuses at 27.
                Text({r.x + 62, r.y + 3, r.width - 70, thing.bonuses.empty() ? r.height - 6 : 25},
                     game.items->ItemName(thing.vnum), 17);
                Text({r.x + 62, r.y + 27, r.width - 70, 18}, thing.bonuses, 12);
                if (const QzItemState* item = pressed ? game.items->ItemAt(thing.cell) : nullptr)
                  chosen.emplace(game, *item);
              });
  }
  if (gui::CurrentEvent() == gui::Event::Used) return;
  // The button appears once something is selected. If `Put` returns false, this panel stays open
  // with the selection kept.
  if (put &&
      SwitchButton160({346, 564, 564, 42}, LL("Kijelölt tárgy behelyezése", "Put selected item"), "btn_big",
                      allowed) &&
      bot.Put(*put))
    return OpenPanel(Switchbot::panel);
  BackButton({346, 614, 564, 40}, LL("Vissza", "Back"));
}

// ---- What the thing in the slot has

void SwitchbotChoices::ShowBonuses() { OpenPanel(currentPanel); }

void SwitchbotChoices::SwitchbotCurrentGUI() {
  const SwitchView view = bot.Look();
  if (view.slot) QzGui222::Label({346, 100, 564, 40}, game.items->ItemName(view.slot->vnum), Theme().title);
  float y = 160;
  for (int row = 0; row < Policy::rows; ++row) {
    if (!Policy::Visible(view.item, row)) continue;
    const QzAttribute& bonus = view.item->attributes[static_cast<size_t>(row)];
    Text({346, y, 564, 40}, game.items->BonusText(bonus.type, bonus.value), 18, Anchor::UpperLeft);
    // Moves on for visible rows alone, so hidden ones leave no gap: the lines are at 160, 202, 244
    // and so on.
    y += 42;
  }
  BackButton({346, 610, 564, 44}, LL("Vissza", "Back"));
}
