/*
 * Draws the main panel of the bonus switcher and joins it with the side panels for choices and
 * profiles. In each pass it draws the slots first, because a click there may select another one,
 * and then has `bot` observe the slot that is chosen now. Depending on that view it shows a
 * waiting text, a way to add equipment, or the goals with their requests. Edits and requests go to
 * the `Switchbot` that all these panels share; what may be pressed follows from the view and from
 * whether the edited goals make a valid plan.
 */
#include "development/switchbot_panel.h"

#include <algorithm>

#include "development/switch_button.h"
#include "engine/base/find.h"
#include "engine/text/numbers.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "ui/ui.h"

namespace {

using Policy = QzSwitchPolicyV160;

struct QzPcSwitchLayoutV160 {
  static constexpr Rect Frame{322, 20, 636, 650};
  // Slots are 108 wide and 6 apart: slot 0 starts at 346, and slot 4 at 802 ends at 910, level
  // with the right edge of the rows.
  static constexpr Rect Item(int slot) { return {346 + 114 * static_cast<float>(slot), 78, 108, 140}; }
  // Rows are 40 high and 2 apart. Row 6 starts at 540 and ends at 580, just above the status line
  // at 584; a further row would cover it.
  static constexpr Rect Row(int row) { return {346, 288 + 42 * static_cast<float>(row), 564, 40}; }
};

// At most 99999, which fits the `int32_t` that the value is parsed into.
constexpr int longestValue = 5;
constexpr Color finishedTint{0, 1, 0, 0.2f}, activeTint{1, 0.6f, 0.1f, 0.2f}, idleTint{1, 0, 0, 0.15f},
    chosenMark{1, 1, 1};

bool BigButton(const Rect& rect, std::string_view text, bool allowed) {
  return SwitchButton160(rect, text, "btn_big", allowed);
}

int VisibleRows(const QzItemState* item, bool rare) {
  int count = 0;
  for (int row = 0; row < Policy::rows; ++row)
    count += Policy::Rare(row) == rare && Policy::Visible(item, row);
  return count;
}

}  // namespace

SwitchbotPanel::SwitchbotPanel(QzMorvGame& game)
    : game(game), bot(game), choices(game, bot), profiles(game, bot), confirmation(BigButton) {}

std::vector<PanelRow> SwitchbotPanel::Rows() {
  std::vector<PanelRow> rows = choices.Rows();
  rows.push_back(profiles.Row());
  // The main panel isn't among the rows yet, so going back leads to it from the side panels alone.
  // It is added next and shares just the bounds and the art.
  for (PanelRow& row : rows)
    row.back = [] {
      OpenPanel(Switchbot::panel);
      return true;
    };
  rows.push_back({.names = {Switchbot::panel}, .draw = [this] { SwitchbotGUI(); }});
  for (PanelRow& row : rows) {
    row.bounds = [] { return QzPcSwitchLayoutV160::Frame; };
    row.opened = [](std::string_view) { SwitchArt160(); };
  }
  return rows;
}

void SwitchbotPanel::ForgetPlayer() {
  bot.ForgetPlayer();
  choices.ForgetPlayer();
  profiles.ResetSwitchProfiles161();
}

void SwitchbotPanel::SwitchbotGUI() {
  Text({742, 32, 100, 28}, LL("Profilok", "Profiles"), 12, Anchor::MiddleRight);
  if (SwitchIcon160({850, 26, 44, 44}, "save_attr", LL("Profilok", "Profiles")))
    return profiles.OpenSwitchProfiles161();
  // Serves for drawing the slots. A click on one of them may change the selection, so the code
  // after `DrawSlots` must use the newer view instead.
  const SwitchView before = bot.Look();
  if (!before.bot)
    return Text({346, 100, 564, 100},
                LL("A switchbot szerveradataira várunk.", "Waiting for switchbot server data."), 18,
                Anchor::UpperLeft);
  DrawSlots(before);
  // Has to come before anything that reads the goals, as they may have to give way to those of
  // another slot or item.
  const SwitchView view = bot.ObserveSwitch160();
  if (gui::CurrentEvent() == gui::Event::Used) return;
  if (!view.slot)
    return Text({346, 230, 564, 100}, LL("Friss switchbot-adatra várunk.", "Waiting for current slot data."),
                18, Anchor::UpperLeft);
  if (view.item) return DrawGoals(view);
  Text({346, 242, 564, 75},
       LL("Válassz egy tárgyhelyet, majd helyezz be saját felszerelést a leltárból.",
          "Select a slot, then add equipment from your inventory."),
       18, Anchor::UpperLeft);
  // The slot may hold something although no item is known for it; its `vnum` isn't 0 then, and the
  // button stays disabled.
  if (BigButton({386, 350, 484, 48}, LL("Felszerelés behelyezése", "Add equipment"),
                view.editable && view.slot->vnum == 0))
    choices.ChooseEquipment();
}

// ---- The slots

void SwitchbotPanel::DrawSlots(const SwitchView& view) {
  for (int number = 0; number < Policy::slots; ++number) {
    const auto& slots = view.bot->slots;
    // A slot that the server data doesn't contain is passed as null. It is still drawn, as empty
    // and idle, and can be selected.
    DrawSlot(FindIn(slots, number, &QzSwitchSlot::slot), number);
  }
}

void SwitchbotPanel::DrawSlot(const QzSwitchSlot* slot, int number) {
  const Rect r = QzPcSwitchLayoutV160::Item(number);
  const bool chosen = number == bot.switchSlot;
  SkinSmallFrame(r);
  // An active slot is shown as active even if it is marked finished as well.
  MallFillV155({r.x + 3, r.y + 3, r.width - 6, r.height - 6}, slot && slot->active     ? activeTint
                                                              : slot && slot->finished ? finishedTint
                                                                                       : idleTint);
  if (chosen)
    for (const float y : {r.y, r.Bottom() - 2}) MallFillV155({r.x, y, r.width, 2}, chosenMark);
  const int64_t vnum = slot ? slot->vnum : 0;
  const Rect cell{r.x + 28, r.y + 42, 52, 90};
  PcThemeCell(cell);
  if (Texture* icon = vnum > 0 ? game.items->Icon(vnum) : nullptr) gui::Picture(cell, icon, gui::Fit::Inside);
  if (SwitchButton160({r.x + 22, r.y + 5, 64, 30}, std::to_string(number + 1), "btn_small", true, chosen))
    return bot.Select(number);
  if (PanelGestureBlocksClick() || !UiHitAreaV158(cell)) return;
  // The first click on a slot's picture selects it; a click on the chosen one opens the equipment
  // list if it is empty.
  if (!chosen)
    bot.Select(number);
  else if (vnum < 1)
    choices.ChooseEquipment();
}

// ---- What the chosen one looks for

void SwitchbotPanel::DrawGoals(const SwitchView& view) {
  constexpr Rect summary{346, 220, 564, 24};
  Text(summary,
       Phrase(LL("{} · {} normál / {} ritka  ›", "{} · {} normal / {} rare  ›"),
              game.items->ItemName(view.item->vnum), VisibleRows(view.item, false),
              VisibleRows(view.item, true)),
       14, Anchor::MiddleCenter);
  if (UiHitAreaV158(summary)) return choices.ShowBonuses();
  constexpr Rect alternatives[] = {{346, 246, 278, 34}, {632, 246, 278, 34}};
  for (int i = 0; i < Policy::alternatives; ++i)
    if (SwitchButton160(alternatives[i],
                        i == 0 ? LL("A célváltozat", "Alternative A") : LL("B célváltozat", "Alternative B"),
                        "btn_small", true, i == bot.switchAlternative)) {
      bot.switchAlternative = i;
      // A start that waits for confirmation is dropped here, so the player has to ask for it again
      // after looking at the other alternative.
      bot.Disarm();
    }
  for (int row = 0; row < Policy::rows; ++row)
    if (Policy::Visible(view.item, row)) DrawGoal(view, row);
  DrawRequests(view);
}

void SwitchbotPanel::DrawGoal(const SwitchView& view, int row) {
  const Rect r = QzPcSwitchLayoutV160::Row(row);
  const size_t entry = Policy::Entry(bot.switchAlternative, row);
  const Switchbot::Goal& goal = bot.GoalAt(entry);
  const QzAttribute& bonus = view.item->attributes[static_cast<size_t>(row)];
  // The texts take no input, so they are left out of passes that don't paint. The controls below
  // must run in all of them.
  if (gui::Repainting()) DrawBonuses(r, goal, bonus);
  if (SwitchIcon160({r.x + 340, r.y + 1, 38, 38}, "search_attr", LL("Bónusz kiválasztása", "Select bonus"),
                    view.fresh))
    return choices.ChooseBonus(row);
  if (SwitchIcon160({r.x + 382, r.y + 1, 38, 38}, "delete_attr", LL("Cél törlése", "Clear target"),
                    view.fresh))
    bot.SetGoal(entry, {});
  DrawValue({r.x + 428, r.y + 2, 128, 36}, entry, view.fresh);
}

void SwitchbotPanel::DrawBonuses(const Rect& r, const Switchbot::Goal& goal, const QzAttribute& bonus) const {
  SkinSmallFrame(r);
  Text({r.x + 5, r.y + 1, 330, 20},
       goal.type < 1 ? std::string(LL("Bónusz kiválasztása", "Select bonus"))
                     : game.items->BonusText(goal.type, ParseDigits<int32_t>(goal.value).value_or(0)),
       13);
  Text({r.x + 5, r.y + 21, 330, 18},
       Phrase(LL("Most: {}", "Now: {}"), game.items->BonusText(bonus.type, bonus.value)), 11);
}

void SwitchbotPanel::DrawValue(const Rect& rect, size_t entry, bool editable) {
  const Switchbot::Goal& goal = bot.GoalAt(entry);
  const gui::Keep keep;
  gui::enabled = gui::enabled && editable && goal.type > 0;
  // The name holds both the slot and the entry, so that the focus of one field isn't taken over by
  // the same field of another slot. Entry 3 of the second slot ends in `_1_3`.
  gui::NameNext("qz_switch_goal_value_" + std::to_string(bot.switchSlot) + '_' + std::to_string(entry));
  const std::string typed = gui::TextField(rect, goal.value, longestValue, Theme().input);
  if (typed == goal.value) return;
  // An emptied field passes this test too, so the player can delete a value before typing a new
  // one. With anything but digits the goal stays as it was: typing `12a` over `12` keeps `12` and
  // drops the focus, so the field goes back to the goal's value.
  if (std::ranges::all_of(typed, [](char c) { return c >= '0' && c <= '9'; }))
    bot.SetGoal(entry, {goal.type, typed});
  else
    gui::ClearFocus();
}

void SwitchbotPanel::DrawRequests(const SwitchView& view) {
  const auto plan = bot.SwitchPlan160();
  // `valid` implies that there is a plan; the dereference in the call of `DrawStart` relies on
  // that.
  const bool valid = plan && Policy::Plan(*view.bot, *view.slot, view.item, *plan);
  Text({346, 584, 564, 22},
       !valid ? LL("Korábbi vagy hibás cél: ürítsd / javítsd a célokat.",
                   "Invalid or old targets: clear or correct them.")
       : view.slot->active
           ? LL("Forgatás folyamatban · a szerver használja fel az anyagokat.",
                "Reroll active · materials are consumed by the server.")
           : LL("Csak a meglévő bónuszhelyek forgathatók.", "Only existing bonus slots can be rerolled."),
       12, Anchor::MiddleCenter);
  // Needs a fresh view but no valid plan; what becomes of the request is told by `SaveSwitch160`
  // itself, so its result isn't used.
  if (SwitchButton160({346, 612, 104, 40}, LL("Mentés", "Save"), "save_attr", view.fresh))
    bot.SaveSwitch160();
  if (SwitchButton160({454, 612, 104, 40}, LL("Ürítés", "Clear"), "delete_attr", view.fresh))
    bot.SetGoals(Policy::Copy(nullptr));
  DrawStart(view.fresh && valid && Policy::Configured(*plan));
  // Stopping is also offered while the state is uncertain, even if the slot doesn't look active,
  // but not while another request is pending.
  const bool stops = !view.bot->pending && (view.slot->active || view.bot->uncertain);
  if (BigButton({714, 612, 92, 40}, LL("Leállítás", "Stop"), stops)) bot.Stop();
  if (BigButton({814, 612, 96, 40}, LL("Kiveszem", "Take out"), view.fresh)) bot.TakeOut();
}

// Starting takes two steps in the same place. The first press has the plan reviewed; once there is
// a reviewed one, the button becomes its confirmation and is given that very plan, not the goals
// being edited.
void SwitchbotPanel::DrawStart(bool allowed) {
  constexpr Rect rect{566, 612, 140, 40};
  if (!bot.Reviewed()) {
    if (BigButton(rect, LL("Indítás", "Start"), allowed)) bot.ReviewStart();
    return;
  }
  if (confirmation.Button(rect, LL("Indítom", "Confirm start"), *bot.Reviewed(), allowed)) bot.Start();
}
