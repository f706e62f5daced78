/*
 * Asks the server what the selected target can drop and shows the answer page by page.
 * OpenTargetLoot records target, race and world epoch in the request; TargetLootPoll then sends
 * for the first page, and later for pages that buttons or swipes have offered. Drawing and paging
 * get the answer through LootPage, which yields it only while it matches the request and the same
 * target is still selected. Closing clears all of this except lastRequest, so the pause between
 * requests outlasts a reopening.
 */
#include "quests/target_drops.h"

#include <limits>

#include "actors/actors.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/system_window.h"
#include "ui/ui.h"

namespace {

using Policy = QzTargetLootPolicy;

// breath is the least time between two requests, patience the time after which one counts as
// unanswered. Sent at 10.0, the next may follow at 10.9, and the wait is given up at 15.5.
constexpr double breath = 0.9, patience = 5.5;  // s
constexpr Rect window{220, 66, 840, 604}, rowArea{244, 188, 398, 384}, detailArea{657, 188, 377, 382};
constexpr float rowStep = 48;
constexpr LinearColor chosenColor{0.55f, 0.41f, 0.15f, 0.24f};

}  // namespace

PanelRow TargetDrops::Row() {
  return {.names = {"Droplista"},
          .draw = [this] { TargetLootGUI(); },
          .ownWindow = true,
          .bounds = [] { return window; },
          .closed = [this] { return CloseTargetLoot(), true; },
          .swipe = [this](Vec2) -> std::optional<SwipeSurface> {
            // Without a valid answer there is nothing to swipe. The turn fetches the page again
            // rather than keeping this pointer, as the answer may have changed by the time the
            // swipe ends.
            const QzTargetLootSnapshot* page = LootPage();
            if (!page) return {};
            return SwipeSurface{.rect = rowArea,
                                .pages = QzSystemWindowPolicy::Pages(page->total, Policy::onPage),
                                .turn = [this](int step) { browse.Offer(LootPage(), step); }};
          }};
}

// ---- What the server is asked for

bool TargetDrops::CanOpen(int64_t target) const {
  const Actor* actor = game.actors->Find(target);
  return actor && Policy::Eligible(game.state->main->id, target, actor->state.type, actor->state.dead);
}

void TargetDrops::OpenTargetLoot() {
  const int64_t target = game.state->targetVid, epoch = game.state->worldEpoch;
  // The epoch is sent as its low bits, so one that doesn't fit into 32 bits signed is refused
  // instead of being cut.
  if (!CanOpen(target) || epoch < 1 || epoch > std::numeric_limits<int32_t>::max()) return;
  // Must come before the request is filled, because it clears it and tells the server that the
  // former list is closed.
  CloseTargetLoot();
  request = {.target = target, .epoch = epoch, .race = game.actors->Find(target)->state.race};
  // Nothing is sent yet: the last request may be too recent, so the poll sends it when the pause
  // is over.
  opening = true;
  OpenPanel("Droplista");
}

// The race is compared as well as the id, so that another kind of actor under the same id doesn't
// inherit the list. CanOpen has made sure that the actor exists before the last line reads it.
bool TargetDrops::LootContext() const {
  if (!game.InWorld() || game.state->main->dead || game.state->worldEpoch != request.epoch ||
      game.state->targetVid != request.target || !CanOpen(request.target))
    return false;
  return game.actors->Find(request.target)->state.race == request.race;
}

const QzTargetLootSnapshot* TargetDrops::LootPage() const {
  if (!requested || !game.systems || !LootContext()) return nullptr;
  const QzTargetLootSnapshot& page = game.systems->targetLoot;
  return Policy::Matches(page, request) ? &page : nullptr;
}

bool TargetDrops::Rested() const { return game.GetEngine().clock.Now() >= lastRequest + breath; }
bool TargetDrops::Unanswered() const { return game.GetEngine().clock.Now() >= lastRequest + patience; }

// With no valid answer the pause alone decides. An answer that is still pending also blocks a
// refresh until patience has run out.
bool TargetDrops::CanRefresh() const {
  const QzTargetLootSnapshot* page = LootPage();
  return Rested() && (!page || page->phase != Policy::Pending || Unanswered());
}

bool TargetDrops::RequestTargetLoot(int page) {
  if (game.offline || !LootContext() || !CanRefresh()) return false;
  // Read before sending, so that only a later revision counts as the answer. Until it arrives
  // LootPage returns null, even if the old page has the same number.
  const int before = game.Told(&QzSystems::targetLoot).revision;
  if (!game.session->SystemAction("target_loot", {LowBits(request.epoch), LowBits(request.target), page}))
    return false;
  // The request changes only after the send succeeded; a refused one leaves the page on show and
  // its selection intact.
  request.page = page;
  request.afterRevision = before;
  requested = true;
  lastRequest = game.GetEngine().clock.Now();
  selected = -1;
  detailScroll = {};
  return true;
}

// The server is told whenever a target was set, even if no page was asked for yet. This has to
// happen before ForgetWorld, which clears the ids that are sent.
void TargetDrops::CloseTargetLoot() {
  if (request.target > 0 && !game.offline && game.session)
    game.session->SystemAction("target_loot_close", {LowBits(request.epoch), LowBits(request.target)});
  ForgetWorld();
}

void TargetDrops::ForgetWorld() {
  request = {};
  opening = requested = false;
  browse.Clear();
  selected = -1;
  detailScroll = {};
}

void TargetDrops::TargetLootPoll() {
  if (game.panel != "Droplista") return browse.Clear();
  // The flag falls before the attempt, so a failed first request isn't repeated every frame.
  // Status then reports it as not sent, and the refresh button can try again.
  if (opening && Rested()) {
    opening = false;
    RequestTargetLoot(0);
  }
  // A page turn offered during the pause waits in browse. If the first request has just gone out,
  // Rested is false again and no second one follows in the same frame.
  if (const std::optional<int> page = browse.Take(LootPage(), Rested())) RequestTargetLoot(*page);
  if (LootContext()) return;
  DropPanel();
  SetMessage(LL("A célpont megváltozott. Válassz új célpontot a droplistához.",
                "The target changed. Select a target to view its drops."));
}

// ---- The panel

void TargetDrops::TargetLootGUI() {
  MobileFrame(window, LL("LEHETSÉGES DROPOK · szerverválasz", "POSSIBLE DROPS · server response"));
  if (PcWindowCloseButton(window)) {
    TryCloseJourneyPanel();
    return;
  }
  const Actor* target = game.actors->Find(request.target);
  if (!target) return;
  Text({246, 119, 785, 30}, game.hud->ActorName(target->state), 19, Anchor::MiddleCenter);
  Text({246, 152, 785, 24},
       LL("A kijelölt célpont aktuális szerveres listája. A drop nem garantált.",
          "Live server list for the selected target. Drops are not guaranteed."),
       13, Anchor::MiddleCenter);
  const QzTargetLootSnapshot* page = LootPage();
  // rows needs no test of its own, as LootPage passes only answers whose rows are set.
  const bool listed = page && !page->rows->empty();
  if (listed) {
    DrawRows(*page);
    DrawDetails();
  }
  Text(listed ? Rect{246, 575, 784, 37} : Rect{246, 205, 784, 180}, Status(page), 14, Anchor::UpperLeft);
  DrawButtons(page);
}

// The order decides: never sent, then answered, then overdue or failed, and otherwise waiting. An
// answer that came is therefore still described properly after patience has run out.
std::string_view TargetDrops::Status(const QzTargetLootSnapshot* page) const {
  if (!requested && !opening)
    return LL("A lekérdezés most nem indult el. Próbáld újra.", "The request was not sent. Try again.");
  if (page && page->phase == Policy::Answered) return Policy::Status(*page);
  if ((requested && Unanswered()) || (page && page->phase == Policy::Failed))
    return LL("Nem érkezett szerverválasz. Nincs helyi, helyettesítő droplista.",
              "No server response. No local substitute loot table is shown.");
  return LL("A futó szerver válaszára várunk…", "Waiting for the running server…");
}

void TargetDrops::DrawRows(const QzTargetLootSnapshot& page) {
  for (int i = 0; i < int(page.rows->size()); ++i) {
    const QzTargetLootRow& row = (*page.rows)[size_t(i)];
    const float y = rowArea.y + rowStep * static_cast<float>(i);
    const Rect r{rowArea.x, y, rowArea.width, 46};
    const std::string name = game.items->ItemName(row.vnum);
    SkinSmallFrame(r);
    if (i == selected) Fill(r, chosenColor);
    game.items->ItemIcon(row.vnum, {r.x + 5, y + 2, 42, 42});
    Text({298, y + 1, 336, 23}, name, 14, Anchor::MiddleCenter);
    Text({298, y + 23, 336, 21}, Policy::Count(row) + " · " + std::string(Policy::Source(row.source)), 11,
         Anchor::MiddleCenter);
    if (!BrowseButton245(r, gui::Content{.tooltip = name}, Style())) continue;
    selected = i;
    // Another item's details start at the top, not where the last text was scrolled to.
    detailScroll = {};
  }
}

// The row is checked against the current page each time, so a selection can't point past the end
// of a shorter one.
const QzTargetLootRow* TargetDrops::Selected() const {
  const QzTargetLootSnapshot* page = LootPage();
  return page && selected >= 0 && selected < int(page->rows->size()) ? &(*page->rows)[size_t(selected)]
                                                                     : nullptr;
}

void TargetDrops::DrawDetails() {
  SkinSmallFrame(detailArea);
  const QzTargetLootRow* row = Selected();
  if (!row)
    return Text({676, 206, 338, 180},
                LL("Koppints egy tárgyra az esély és a szerveres feltételek megtekintéséhez.",
                   "Tap an item to view its chance and server conditions."),
                18, Anchor::UpperLeft);
  Text({675, 202, 340, 50}, game.items->ItemName(row->vnum), 17, Anchor::MiddleCenter);
  Description207({673, 262, 344, 292}, Policy::Details(*row), detailScroll, 13);
}

// Previous and next only leave an offer, which the poll takes up when the server may be asked.
// Refresh asks at once for the same page, as its button is enabled only when that is allowed.
void TargetDrops::DrawButtons(const QzTargetLootSnapshot* page) {
  if (PagedButton({244, 604, 166, 54}, LL("‹ Előző", "‹ Previous"), Policy::CanPage(page, -1)))
    browse.Offer(page, -1);
  if (PagedButton({416, 604, 166, 54}, LL("Következő ›", "Next ›"), Policy::CanPage(page, 1)))
    browse.Offer(page, 1);
  if (PagedButton({865, 611, 168, 44}, LL("Frissítés", "Refresh"), CanRefresh()))
    RequestTargetLoot(request.page);
  if (!page || page->phase != Policy::Answered) return;
  // Pages count from 0 in the data and from 1 for the player.
  Text({590, 615, 260, 32},
       Phrase(LL("Oldal: {} / {}", "Page: {} / {}"), page->page + 1,
              QzSystemWindowPolicy::Pages(page->total, Policy::onPage)),
       14, Anchor::MiddleCenter);
}
