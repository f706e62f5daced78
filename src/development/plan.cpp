/*
 * Follows the server's progress record for the played character and brings its news to the player.
 * ProgressTick273 runs in a fixed order: a new systems document is adopted, the open requests are
 * polled against it, a fresh record is asked for if the present one is stale, and then something
 * may be shown. Receipts in the record are split into rewards and equipment changes; refining and
 * the cube feed the same changes. plan and acknowledged are set together and reset together, which
 * Synchronize relies on.
 */
#include "development/plan.h"

#include <algorithm>

#include "control/control.h"
#include "development/bonus_sheet.h"
#include "development/plan_pages.h"
#include "development/plan_rules.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr double syncPause = 5, reportPause = 5;  // s
constexpr int change = 3;                         // kind of a receipt
constexpr int consented = 1;                      // to picking up automatically
constexpr int refined = 5;                        // phase
constexpr std::string_view cubePanel = "Cube · átváltás";

}  // namespace

ProgressionPlan::ProgressionPlan(QzMorvGame& game, EquipmentCatalogue& equipment)
    : cube(game, equipment),
      game(game),
      requests(game),
      changes(game, equipment),
      rewards(game),
      upgrades(game, equipment),
      hint(game, equipment),
      card(game, requests, upgrades) {}

// Two of these rows keep references to plan and requests, so this object has to outlive them.
std::vector<PanelRow> ProgressionPlan::Rows() {
  return {changes.Row(), upgrades.Row(), NextEquipmentPage(plan), FirstItemPage(requests), BonusSheet(game)};
}

// What was told and not seen yet waits for the next world.
void ProgressionPlan::ForgetWorld() {
  changes.StepAside();
  hint.Forget();
  cube.Forget();
  plan.reset();
  acknowledged.reset();
  nextSync = 0;
}

void ProgressionPlan::ForgetPlayer() {
  ForgetWorld();
  changes.Forget();
  rewards.Forget();
  requests.Forget();
  card.Forget();
  // ForgetWorld leaves seen alone, so receipts repeated in the next world are not taken twice.
  seen = reportedDrops = 0;
  asked.reset();
}

bool ProgressionPlan::ProgressQuiet273() const {
  return requests.Possible() && game.panel.empty() && !game.ui->overlays.HoldPlayer() &&
         !game.ui->questions.HoldsThePlayer();
}

void ProgressionPlan::ProgressTick273() {
  Adopt();
  const bool answering = requests.Answers();
  // Drops the rest of the sync pause, so Synchronize below need not wait for it.
  if (requests.Poll(plan ? &*plan : nullptr)) nextSync = 0;
  if (answering && !requests.Answers()) asked.reset();  // it may have been lost
  Synchronize();
  Present();
}

// ---- What the server tells

void ProgressionPlan::Adopt() {
  if (!game.systems || game.systems == read) return;
  // Kept before the checks, so a document that fails them is not looked at again on each frame;
  // plan then stays as it was.
  read = game.systems;
  const QzProgress273& told = read->progression273;
  if (read->worldEpoch != game.state->worldEpoch || !QzProgressionRules273::Valid(told)) return;
  plan = told;
  // The level is noted only with a new revision. If revision 7 came at level 49, reaching 50 makes
  // the two levels differ, and Synchronize asks until another revision arrives.
  if (!acknowledged || acknowledged->revision != told.revision)
    acknowledged = {told.revision, game.state->level};
  AutoPickup& pickup = game.control->pickup;
  if (told.pickup == consented && !pickup.Chosen()) pickup.SetPickup239(true);
  for (const QzReward273& receipt : told.receipts) Take(receipt);
}

void ProgressionPlan::Take(const QzReward273& receipt) {
  // Documents may repeat receipts: with seen at 12, a list of 11, 12, 13 yields just 13. The list
  // has to be in rising order, since a lower serial after a higher one is skipped.
  if (receipt.serial <= seen) return;
  seen = receipt.serial;
  if (receipt.kind != change) return rewards.Add(receipt);
  // Adopt runs before Poll, so an open conversion can be confirmed by this in the same tick.
  requests.Converted();
  upgrades.Changed(receipt.previous);
  changes.Add(receipt.previous, receipt.vnum);
}

void ProgressionPlan::Synchronize() {
  const double now = game.GetEngine().clock.Now();
  const bool current = plan && !plan->pending && acknowledged->level == game.state->level;
  // A sync shares its pace with the player's own requests, so it stands back while one of those is
  // open.
  if (current || now < nextSync || requests.Converts() || requests.Answers() || !requests.Possible()) return;
  nextSync = now + syncPause;
  requests.Ask("progression_sync273");
}

// ---- What the player sees

void ProgressionPlan::Present() {
  if (game.ui->overlays.HoldPlayer()) changes.StepAside();
  const bool quiet = ProgressQuiet273();
  if (quiet && OfferPickup()) return;
  // A reward goes before an equipment change, and the pickup question, which returned above,
  // before both.
  if (!rewards.Poll(quiet) && quiet && HandsFree()) changes.ShowNext();
}

// True: the player is being asked. Whoever closes the question is asked again when something else has
// dropped; who has used the button for it has answered.
bool ProgressionPlan::OfferPickup() {
  if (!plan || plan->pickup != 0 || requests.Answers() || game.control->pickup.On()) return false;
  const double now = game.GetEngine().clock.Now();
  // Ask comes last in the condition, so the drops count as reported only once it was sent. The 0
  // is neither of the two answers a player can give.
  if (reportedDrops < plan->ownDrops && now >= nextReport && requests.Ask("progression_pickup273", 0)) {
    reportedDrops = plan->ownDrops;
    nextReport = now + reportPause;
  }
  // Closed without an answer at 3 drops, the question stays away until the count is another, such
  // as 4.
  if (!plan->offer || game.control->pickup.Chosen() || asked == plan->ownDrops || !HandsFree()) return false;
  asked = plan->ownDrops;
  OpenPanel(firstItemPanel);
  return true;
}

void ProgressionPlan::DrawHud() {
  if (!plan || !ProgressQuiet273()) return;
  if (!rewards.Shows()) hint.StarterHud278();  // the card may lie there
  rewards.Draw();
}

OverlayRow ProgressionPlan::CardRow() {
  return {.place = Overlay::Farming,  // another window of the HUD
          .there =
              [this] {
                // draw dereferences plan, so it depends on this test having passed first.
                return plan &&
                       (game.hud->Arranging() || (ProgressQuiet273() && game.hud->Shown(PlanCard::element)));
              },
          .covers = [this](Vec2 point) { return card.Bounds().Contains(point); },
          .draw = [this] { card.ProgressHud273(*plan); }};
}

// ---- What has become better elsewhere

bool ProgressionPlan::QueueRefineReceipt278(const QzRefineSnapshot& refine) {
  const QzItemState* item = game.items->ItemAt(refine.cell);
  // Add stands last: nothing is queued unless the refined item already lies in its cell and the
  // documents belong to this world.
  return refine.phase == refined && refine.src > 0 && refine.result > 0 &&
         game.systems->worldEpoch == game.state->worldEpoch && item && item->vnum == refine.result &&
         changes.Add(static_cast<int>(refine.src), static_cast<int>(refine.result));
}

void ProgressionPlan::ReadDocuments() {
  const auto upgraded = cube.Observe();
  if (!upgraded || changes.Known(upgraded->source, upgraded->target) ||
      !changes.Add(upgraded->source, upgraded->target))
    return;
  if (game.panel == cubePanel) TryCloseJourneyPanel();  // it would lie over them
}
