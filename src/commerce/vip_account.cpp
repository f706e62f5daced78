/*
 * Keeps the account's state for the current world and shares it with the three panels it owns. In
 * each frame AccountPoll267 first adopts what the systems document says, then opens the archive if
 * the server wants it, then asks for whatever is still unknown. Both kinds of question share one
 * timer and have their own count of tries; what the player asks for by hand passes by both.
 */
#include "commerce/vip_account.h"

#include "commerce/archive_panel.h"
#include "commerce/farm_panel.h"
#include "commerce/vip_panel.h"
#include "engine/engine.h"
#include "game/game.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double arrival = 0.8, statusPause = 2, archivePause = 1.5;  // s
// For each kind of question. Status goes out no earlier than 0.8, 2.8 and 4.8 s after arrival,
// then no more by itself.
constexpr int mostTries = 3;

}  // namespace

Rect AccountWindow() {
  const Rect safe = SafeCanvas();
  return {safe.x + 20, safe.y + 16, safe.width - 40, safe.height - 32};
}

VipAccount::VipAccount(QzMorvGame& game)
    : game(game),
      membership(std::make_unique<VipPanel>(game, *this)),
      archive(std::make_unique<ArchivePanel>(game, *this)),
      farms(std::make_unique<FarmPanel>(game, *this)) {}

// Defined here, where the panels' types are complete; the header merely declares them, and
// unique_ptr can't delete an incomplete type.
VipAccount::~VipAccount() = default;

std::vector<PanelRow> VipAccount::Rows() { return {membership->Row(), archive->Row(), farms->Row()}; }

bool VipAccount::PlayerReady() const { return game.Stage() == "playing" && game.state->main->hp > 0; }
// Replaces the earlier time rather than adding to it.
void VipAccount::Wait(double seconds) { accountRequestAt267 = game.GetEngine().clock.Now() + seconds; }

void VipAccount::ForgetWorld() {
  account267.reset();
  // No longer matches the world's epoch, so the next Adopt starts the counts and the timer afresh.
  accountEpoch267 = -1;
  membership->ForgetWorld();
  archive->ForgetWorld();
}

void VipAccount::ReadDocuments() {
  membership->Observe();
  archive->Observe();
}

// ---- What the server is asked for

void VipAccount::AskStatus() {
  if (!game.offline) game.session->SystemAction("account_status267", {LowBits(game.state->worldEpoch)});
}

void VipAccount::AskArchive() {
  if (!game.offline && account267)
    game.session->SystemAction("archive_status267",
                               {LowBits(game.state->worldEpoch), account267->archiveNpc});
}

void VipAccount::AccountPoll267() {
  if (game.Stage() != "playing" || !game.state->main) {
    account267.reset();
    accountEpoch267 = -1;
    return;
  }
  Adopt();
  OpenArchive();
  if (game.GetEngine().clock.Now() < accountRequestAt267 || game.quests->DialogueShows()) return;
  // The open archive goes first. Once its tries are used up, the turn passes to the membership
  // status.
  if (game.panel == ArchivePanel267 && account267 && !account267->archiveKnown &&
      archiveStatusTries267 < mostTries) {
    ++archiveStatusTries267;
    Wait(archivePause);
    AskArchive();
  } else if (!(account267 && account267->vipKnown) && accountStatusTries267 < mostTries) {
    ++accountStatusTries267;
    Wait(statusPause);
    AskStatus();
  }
}

void VipAccount::Adopt() {
  const int64_t epoch = game.state->worldEpoch;
  // A new epoch drops the old world's account before anything can be read from it.
  if (std::exchange(accountEpoch267, epoch) != epoch) {
    account267.reset();
    archiveSerial267 = accountStatusTries267 = archiveStatusTries267 = 0;
    Wait(arrival);
  }
  // A document from another world or one that fails the check changes nothing: the last sound
  // account stays.
  if (game.systems && game.systems->worldEpoch == epoch &&
      QzAccountPolicy267::Valid(game.systems->account267))
    account267 = game.systems->account267;
}

void VipAccount::OpenArchive() {
  // While the hands aren't free the serial stays unused, so the archive opens later.
  if (!account267 || account267->archiveOpenSerial <= archiveSerial267 || !HandsFree()) return;
  archiveSerial267 = account267->archiveOpenSerial;
  // Each opening gets its own three tries, even if earlier ones ran out.
  archiveStatusTries267 = 0;
  Wait(arrival);
  OpenPanel(ArchivePanel267);
}

void VipAccount::OpenVip267() { OpenPanel(VipPanel267); }
