/*
 * Draws the biologist's page and carries its two requests, handing in an item and claiming a
 * bonus, from button to answer. A confirmed press leads to `Send()`, which notes how the task
 * stood; `ReadDocuments()` later compares the newest document with that note to settle the
 * request, and `Idle()` locks the buttons in between. `chosen` lasts across frames: it marks the
 * bonus the player has pointed at, and is cleared when the panel opens or the claim is made.
 */
#include "development/research_page.h"

#include <algorithm>

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Biológus";
constexpr size_t mostRewards = 4;

// Without `count > 0`, a task with 0 of 0 delivered would pass as complete and offer its reward.
bool Complete(const QzBiologist& task) { return task.count > 0 && task.delivered >= task.count; }

// Gives `SystemTab` the three-argument form that both confirmations are built with.
bool Tab(const Rect& rect, std::string_view caption, bool allowed) {
  return SystemTab(rect, caption, false, allowed);
}

}  // namespace

ResearchPage::ResearchPage(QzMorvGame& game) : game(game), handsIn(Tab), chooses(Tab) {}

// Both callbacks hold `this`, so the page must outlive the row. Opening drops a bonus that was
// left half chosen.
PanelRow ResearchPage::Row() {
  return {.names = {panel},
          .draw = [this] { PcBiologistGUIV141(); },
          .opened =
              [this](std::string_view) {
                chosen = -1;
                if (!game.offline) game.session->SystemAction("biologist_open");
              }};
}

// An uncertain delivery blocks the buttons just as a pending one does: another request could use
// up a second item before it is known what became of the first.
bool ResearchPage::Idle(const QzBiologist& task) const {
  return !game.offline && !task.pending && !task.uncertain && !request.Waiting();
}

// ---- Requests

void ResearchPage::Send(std::string_view action, const QzBiologist& task, int argument, std::string_view sent,
                        std::string_view refused) {
  // The note and the wait start only after the action was accepted, so a refused one leaves
  // nothing to wait for. What `argument` means depends on the action: the items' newest revision
  // for a delivery, the index of the bonus for a claim.
  if (!game.session->SystemAction(action, {task.revision, argument})) return SetMessage(refused);
  before = {task.revision, task.delivered, game.items->belongings->OwnedCount(task.vnum)};
  request.Begin(game, {.refused = std::string(LL("A biológus ezt a darabot nem tudta felhasználni.",
                                                 "The biologist couldn't use this one."))});
  SetMessage(sent);
}

void ResearchPage::ReadDocuments() {
  if (!game.systems) return;
  const QzBiologist& task = game.systems->biologist;
  using Answer = ServerRequest::Answer;
  // A different revision counts as the answer once the task is no longer pending. A wasted item is
  // inferred: it is gone, yet the delivered count stayed. After 4 delivered and 7 owned, 4 and 6
  // means refused, while 5 and 6 means confirmed.
  const bool answered = task.revision != before.revision && !task.pending;
  const bool inVain = !task.uncertain && task.delivered == before.delivered &&
                      game.items->belongings->OwnedCount(task.vnum) < before.owned;
  request.Observe(game, !answered ? Answer::None : inVain ? Answer::Refused : Answer::Confirmed);
}

void ResearchPage::Refresh() const {
  SetMessage(game.session->SystemAction("biologist_open")
                 ? LL("Kutatási adatok lekérve.", "Research data requested.")
                 : LL("A frissítés most nem indítható.", "Refresh is not available yet."));
}

// ---- The page

void ResearchPage::PcBiologistGUIV141() {
  SystemHeading(
      LL("BIOLÓGUS", "BIOLOGIST"),
      LL("Kutatás · tárgyleadás · végleges bónuszok", "Research · item delivery · permanent bonuses"),
      "character");
  // The order of these tests matters, since `biologist` can be read only when `systems` exists.
  // All that is drawn below relies on this return.
  if (game.offline || !game.systems || !game.systems->biologist.ready) {
    SystemEmpty(
        LL("Kutatási feladat", "Research task"),
        game.offline
            ? LL("Az offline felületpróba nem ad le tárgyat és nem vesz át jutalmat.",
                 "The offline preview does not deliver items or claim rewards.")
            : LL("A feladat friss adatait a szerver küldi. A megnyitás önmagában nem használ fel tárgyat.",
                 "Task details come from the server. Opening this panel does not consume an item."));
    if (SystemTab({604, 573, 420, 46}, LL("Frissítés", "Refresh"), false, !game.offline)) Refresh();
    return;
  }
  const QzBiologist& task = game.systems->biologist;
  SystemSection({282, 218, 310, 404});
  SystemSection({604, 218, 420, 404});
  DrawTask(task);
  DrawRewards(task);
  if (SystemTab({282, 638, 742, 47}, LL("Frissítés", "Refresh"), false)) Refresh();
}

// The first match wins, so a completed task that still has a cooldown shows the seconds and not
// the call to claim.
std::string ResearchPage::StatusOf(const QzBiologist& task) const {
  if (task.uncertain)
    return std::string(LL("A visszaigazolás bizonytalan. Frissítsd az adatokat; ne ismételd a leadást.",
                          "Confirmation is uncertain. Refresh the data; do not repeat the delivery."));
  if (task.pending || request.Waiting())
    return std::string(LL("Szerverválaszra várunk…", "Waiting for the server…"));
  if (task.cooldown > 0)
    return Phrase(LL("Várakozás: {} másodperc", task.cooldown == 1 ? "Wait: {} second" : "Wait: {} seconds"),
                  task.cooldown);
  return std::string(Complete(task) ? LL("A kutatás teljesült. Vedd át a jutalmat.",
                                         "Research completed. Claim your reward.")
                                    : LL("Egy tárgy leadására készen áll.", "Ready to submit one item."));
}

void ResearchPage::DrawTask(const QzBiologist& task) {
  const int64_t owned = game.items->belongings->OwnedCount(task.vnum);
  Text({298, 230, 278, 30}, LL("SZÜKSÉGES TÁRGY", "REQUIRED ITEM"), 14);
  Classic("slot", {298, 271, 64, 64});
  game.items->ItemIcon(task.vnum, {304, 277, 52, 52});
  Text({374, 266, 202, 75}, game.items->ItemName(task.vnum), 17);
  Text({298, 346, 278, 30}, Phrase(LL("Leadva: {} / {}", "Delivered: {} / {}"), task.delivered, task.count),
       17);
  // With 3 of 12 delivered the bar is 274 × 0.25 = 68.5 wide. A count of 0 gives an empty bar
  // instead of a division by zero, and the clamp keeps a surplus inside the frame.
  const float done = task.count > 0 ? static_cast<float>(task.delivered) / static_cast<float>(task.count) : 0;
  PcThemeCell({298, 384, 278, 14});
  Fill({300, 386, 274 * std::clamp(done, 0.0f, 1.0f), 10}, QzPcRuntimePalette::ColorOf(PcUiPalette().Accent));
  Text({298, 410, 278, 28}, Phrase(LL("Leltárban: {}", "In inventory: {}"), owned), 14);
  Text({298, 452, 278, 95}, StatusOf(task), 15, Anchor::UpperLeft);
  // The offer includes the delivered count, so after each accepted item it is a different offer
  // from the one the player agreed to.
  if (!handsIn.Button({298, 560, 278, 46}, LL("Egy tárgy leadása", "Deliver one item"),
                      {task.vnum, task.delivered},
                      Idle(task) && task.cooldown == 0 && task.delivered < task.count && owned > 0))
    return;
  Send("biologist_deliver", task, game.items->NewestRevision(),
       LL("Leadási kérés elküldve. A sikerességet a szerver dönti el.",
          "Delivery requested. The server determines success."),
       LL("A leadás most nem kérhető. Frissítsd az adatokat.", "Delivery is unavailable. Refresh the data."));
}

void ResearchPage::DrawRewards(const QzBiologist& task) {
  constexpr float first = 270, step = 82;
  Text({622, 230, 384, 30}, LL("KUTATÁSI BÓNUSZOK", "RESEARCH BONUSES"), 14);
  float y = first;
  // `y` moves on only for rewards that are drawn, while `bonus` keeps the index in the server's
  // list, which a claim sends back. If entry 1 has type 0, entries 0 and 2 stand at 270 and 352,
  // and the lower one still claims as 2.
  for (size_t i = 0; i < std::min(task.rewards.size(), mostRewards); ++i) {
    const QzBioReward& reward = task.rewards[i];
    if (reward.type == 0) continue;
    const int bonus = static_cast<int>(i);
    SystemSection({620, y, 388, 75}, bonus == chosen);
    Text({632, y + 5, 364, 32}, game.items->BonusText(reward.type, reward.value), 16);
    if (Complete(task) && (bonus == 0 || task.choose))
      RewardButton(task, bonus, {632, y + 38, 364, 30});
    else
      Text({632, y + 38, 364, 28},
           reward.collect ? LL("Összegyűjtött érték", "Accumulated value")
                          : LL("A kutatás teljesítése után", "After completing the research"),
           12);
    y += step;
  }
  // `y` has not moved, so no row was drawn, whether the list is empty or its entries have type 0.
  if (y == first)
    Text({622, 280, 384, 110},
         LL("Ehhez a feladathoz még nem érkezett bónuszadat a szervertől.",
            "The server has not sent bonus details for this task yet."),
         16, Anchor::UpperLeft);
}

// Of several, one is chosen for good: the player points at it first, and then confirms.
void ResearchPage::RewardButton(const QzBiologist& task, int bonus, const Rect& rect) {
  bool takes = false;
  if (!task.choose)
    takes = Tab(rect, LL("Jutalom átvétele", "Claim reward"), Idle(task));
  else if (bonus == chosen)
    takes = chooses.Button(rect, LL("Igen, végleg ezt kérem", "Yes, this one for good"),
                           {task.vnum, task.delivered, bonus}, Idle(task));
  else if (Tab(rect, LL("Ezt a bónuszt választom", "Choose this bonus"), Idle(task))) {
    // Pointing at another bonus forgets a confirmation begun for the previous one. The confirming
    // button takes this one's place when the page is next drawn.
    chosen = bonus;
    chooses.Forget();
  }
  if (!takes) return;
  // Cleared before sending, so even after a refusal the player has to point at a bonus again.
  chosen = -1;
  Send("biologist_claim", task, task.choose ? bonus : 0,
       LL("Jutalomátvételi kérés elküldve.", "Reward requested."),
       LL("A jutalom most nem kérhető.", "The reward is not available yet."));
}
