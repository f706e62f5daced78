/*
 * Lets the player exchange seals for a reward and works out from later account states whether it
 * went through. A tile sets the choice, the confirmation stands before the purchase, and Buy sends
 * it and keeps what was asked. Observe then follows the account while the request waits, and Came
 * judges by the balance once a newer revision has settled. Choosing a tile drops a confirmation
 * already begun, so that it can't carry over to another reward.
 */
#include "commerce/archive_panel.h"

#include "commerce/vip_account.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double patience = 15;  // s
// DrawReward takes each place in this grid as an index into Rewards without a check, so the
// product must not exceed the 12 entries there.
constexpr int columns = 4, rows = 3;
constexpr size_t sockets = 6;
constexpr Color ground{0.035f, 0.09f, 0.12f}, chosenGround{0.14f, 0.28f, 0.22f};

}  // namespace

PanelRow ArchivePanel::Row() {
  return {.names = {VipAccount::ArchivePanel267},
          .draw = [this] { ArchiveGUI267(); },
          .bounds = AccountWindow,
          .opened = [this](std::string_view) { Choose(0); },
          .gone = [this] { confirmation.Forget(); }};
}

void ArchivePanel::ForgetWorld() {
  Choose(0);
  request.ForgetWorld();
}

void ArchivePanel::Choose(int reward) {
  archiveChoice267 = reward;
  archiveScroll267 = {};
  confirmation.Forget();
}

// ---- The exchange

bool ArchivePanel::CanExchange() const {
  const auto& told = account.Told();
  return !game.offline && told && request.MayAsk(told->revision) &&
         QzAccountPolicy267::Archive(*told, archiveChoice267);
}

ServerRequest::Answer ArchivePanel::Came() const {
  const auto& told = account.Told();
  // Only a settled account, newer than the one at the request, can answer it.
  if (!told || told->archivePending || !told->archiveKnown || !request.Newer(told->revision))
    return ServerRequest::Answer::None;
  // The debit is the proof: with 200 seals and a reward for 60, a balance of 140 confirms the
  // exchange. With another balance the outcome is uncertain if the exchange was seen pending;
  // otherwise the wait goes on.
  if (told->archiveBalance == asked.balance - QzAccountPolicy267::Cost(asked.choice))
    return ServerRequest::Answer::Confirmed;
  return underWay ? ServerRequest::Answer::Uncertain : ServerRequest::Answer::None;
}

void ArchivePanel::Observe() {
  if (!request.Waiting()) return;
  // Came gives no answer while the exchange is pending, so that state is noted here for the time
  // after it.
  if (account.Told() && account.Told()->archivePending) {
    underWay = true;
    request.Heard(game);
  }
  request.Observe(game, Came());
}

void ArchivePanel::Buy(const Exchange& exchange) {
  // Needs an account to be there. DrawButtons sees to that by giving CanExchange as the condition
  // of its button.
  const QzAccount267& told = *account.Told();
  // The action counts rewards from 1, the table from 0. If it isn't taken, `asked` and `underWay`
  // stay as they were.
  if (!game.session->SystemAction("archive_buy267", {LowBits(game.state->worldEpoch), told.archiveNpc,
                                                     LowBits(told.archiveToken), exchange.choice + 1}))
    return;
  asked = exchange;
  underWay = false;
  const int item = QzAccountPolicy267::Rewards[size_t(exchange.choice)].item;
  request.Begin(game,
                {.patience = patience,
                 .confirmed = Phrase(LL("Uriel átadta: {}. A raktárban találod.",
                                        "Uriel gave you: {}. You find it in the warehouse."),
                                     game.items->ItemName(item))},
                told.revision);
}

// ---- The panel

void ArchivePanel::ArchiveGUI267() {
  const Rect window = AccountWindow();
  const float x = window.x + 20, width = window.width - 40;
  const auto& told = account.Told();
  Text({x, window.y + 56, width, 34},
       std::string(LL("Elemi pecsét egyenleg: ", "Elemental Seal balance: ")) +
           (told && told->archiveKnown ? Number(told->archiveBalance) : "—"),
       20);
  // In a window 520 high the tiles are 80 high, and the description begins at 108 + 3 * 86 = 366.
  // That leaves it 520 - 100 - 366 = 54, clear of the buttons at 450.
  const float height = std::clamp((window.height - 280) / rows, 64.0f, 100.0f),
              across = (width - 24) / columns;
  for (int i = 0; i < columns * rows; ++i)
    DrawReward(i, {x + (across + 8) * float(i % columns), window.y + 102 + (height + 6) * float(i / columns),
                   across, height});
  const float top = window.y + 108 + rows * (height + 6);
  DrawDescription({x, top, width, std::max(40.0f, window.Bottom() - 100 - top)});
  DrawButtons({x, window.Bottom() - 70, width, 48});
}

void ArchivePanel::DrawReward(int reward, const Rect& tile) {
  const auto& [item, cost] = QzAccountPolicy267::Rewards[size_t(reward)];
  const std::string name = game.items->ItemName(item);
  MallFillV155(tile, reward == archiveChoice267 ? chosenGround : ground);
  game.items->ItemIcon(item, {tile.x + 6, tile.y + 8, 42, 42});
  Text({tile.x + 52, tile.y + 5, tile.width - 58, tile.height - 8},
       name + '\n' + Phrase(LL("{} pecsét", "{} seals"), cost), 14, Anchor::UpperLeft);
  if (UiHitAreaV158(tile, name)) Choose(reward);
}

void ArchivePanel::DrawDescription(const Rect& area) {
  const int item = QzAccountPolicy267::Rewards[size_t(archiveChoice267)].item;
  const std::string text =
      game.items->ItemDescription({.vnum = item, .count = 1, .sockets = std::vector<int>(sockets)}) + '\n' +
      std::string(LL("Átvétel: tárgyküldemények / raktár. A szerver ellenőrzi a levonást.",
                     "Delivery: item rewards / warehouse. The server verifies the debit."));
  Description207(area, ServerText(text), archiveScroll267, 18);
}

void ArchivePanel::DrawButtons(const Rect& area) {
  confirmation.Expire(reviewLasts);
  const auto& told = account.Told();
  // Ties the choice to the balance of this moment, which Buy keeps as the starting point for Came.
  const Exchange offer{archiveChoice267, told ? told->archiveBalance : 0};
  const float main = 0.6f * area.width;
  if (confirmation.Button({area.x, area.y, main, area.height}, LL("Beváltás ellenőrzése", "Review exchange"),
                          LL("Jóváhagyom a beváltást", "Confirm exchange"), offer, CanExchange()))
    Buy(offer);
  if (PagedButton({area.x + main + 10, area.y, area.width - main - 10, area.height},
                  LL("Egyenleg frissítése", "Refresh balance"),
                  !game.offline && told && told->archiveNpc > 0)) {
    // The confirmation rests on the balance shown so far, which the refresh may change.
    confirmation.Forget();
    account.AskArchive();
  }
}
