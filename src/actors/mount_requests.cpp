/*
 * Carries one wish to mount or dismount from the tap to the server's answer. RequestDismount and
 * UseMountSeal first pass MountRequestAllowed, then send, and only after a successful send call
 * MarkMountRequest, which remembers the current mount and starts the wait. MountUsePoll then
 * watches the player's `mountVnum`: a change from the remembered one is the confirmation. Nothing
 * here sets the mount itself; that comes from the world state.
 */
#include "actors/mount_requests.h"

#include <cmath>

#include "actors/actors.h"
#include "actors/season_rides.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/item_selection.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr double doubleTap = 0.42;  // s
}

bool MountRequests::Free() const { return !Active() && !game.actors->seasonRides->SeasonOwnedRide259(); }

bool MountRequests::Rides() const {
  return game.state && game.state->main && game.state->main->mountVnum != 0;
}

void MountRequests::Note(std::string_view text) {
  // Kept for the mount panel, which reads it through Feedback in each pass.
  mountFeedback = text;
  LogInfo("QZ_V063_MOUNT_STATUS " + mountFeedback);
}

void MountRequests::MountFeedback(std::string_view text) {
  SetMessage(text);
  Note(text);
}

bool MountRequests::MountRequestAllowed() {
  // Refused without a message, unlike the cases below.
  if (game.actors->seasonRides->SeasonOwnedRide259()) return false;  // nobody gets off in the sky
  // Past this check `game.state->main` can be read without asking again, which RequestDismount and
  // MarkMountRequest rely on.
  if (!game.offline && !Active() && game.Stage() == "playing" && game.state && game.state->main) return true;
  MountFeedback(game.offline
                    ? LL("A kapcsolat nélküli nézet csak modellpróba; lovagolni a Halvanor világában lehet.",
                         "Offline you can only look at models. You can ride in the world of Halvanor.")
                : Active() ? LL("Az előző lovaglási kérés szerveres válaszára várunk.",
                                "We are still waiting for the server's answer to your last request.")
                           : LL("A lovagláshoz meg kell várni a pálya és a karakter betöltését.",
                                "Wait until the world and your character are loaded."));
  return false;
}

void MountRequests::MarkMountRequest() {
  // What MountUsePoll compares with; 0 when the player is on foot.
  mountBefore = game.state->main->mountVnum;
  request.Begin(
      game, {.uncertain = std::string(LL(
                 "Nem érkezett felszállási/leszállási állapotváltozás. A pecsét kérését nem ismételtem meg "
                 "automatikusan. Ellenőrizd a tiltott pályát, átváltozást és szerverüzeneteket.",
                 "The server didn't answer, and the request isn't repeated by itself. You may be where "
                 "nobody rides, or transformed; look for messages of the server."))});
}

bool MountRequests::RequestDismount() {
  if (!MountRequestAllowed()) return false;
  if (!Rides()) {
    MountFeedback(
        LL("A szerver szerint jelenleg nem ülsz hátason.", "The server says that you aren't riding."));
    return false;
  }
  if (!game.session->SystemAction("mount_unmount", {})) {
    MountFeedback(LL("A leszállás most nem kérhető. Zárd be a folyamatban lévő műveletet.",
                     "You can't get down now. Finish what you are doing first."));
    return false;
  }
  // Only now, since a request that wasn't sent would leave Active true and block the next tries
  // until the wait ended.
  MarkMountRequest();
  MountFeedback(
      LL("Leszállást kértünk; szerveres állapotváltozásra várunk.", "Getting down. Waiting for the server."));
  return true;
}

bool MountRequests::UseMountSeal(const QzItemState& seal) {
  if (!MountRequestAllowed()) return false;
  if (!game.inventory) {
    MountFeedback(LL("A pecsét leltáradatai még nem érkeztek meg.", "The seal's data hasn't arrived yet."));
    return false;
  }
  // Dragon seals aren't used from here, so this gives false: the server wasn't asked to mount.
  if (Quests::IsJournalDragonSeal(seal.vnum)) {
    OpenPanel(Quests::nursery);
    return false;
  }
  if (Rides()) return RequestDismount();
  // Taken before the inventory is read again, so that Find can look for the chosen seal in the
  // fresh one. From there on `found` counts, not `seal`, which may belong to the list from before.
  const QzItemSelection chosen(game, seal);
  const QzItemState* found = nullptr;
  try {
    game.ReadInventoryNow();
    found = chosen.Find(game);
  } catch (const std::exception&) {  // as good as a seal that has changed
  }
  if (!found) {
    MountFeedback(LL("A pecsét adatai megváltoztak. Válaszd ki újra a friss leltárból.",
                     "The seal has changed. Choose it again from your bags."));
    return false;
  }
  // The revision goes with window, cell and number, so the request names the very inventory in
  // which the seal was just found.
  if (!game.session->UseItemChecked(game.inventory->revision, found->window, found->cell, found->vnum)) {
    MountFeedback(
        LL("A kérés nem küldhető el. Válaszd ki újra a friss leltárból a pecsétet, és zárj be minden "
           "boltot/cserét.",
           "The request can't be sent. Choose the seal again, and close every shop and trade."));
    return false;
  }
  MarkMountRequest();
  MountFeedback(LL("Pecsét használata elküldve; a felszállást a szerver igazolja.",
                   "Asked to use the seal. Waiting for the server to let you mount."));
  return true;
}

void MountRequests::TapOwnMount() {
  // Each tap leaves its time for the next. Taps at 10.0 and 10.3 s ask to get down; at 10.0 and
  // 10.5 s the second shows the hint and counts as a new first tap.
  const double now = game.GetEngine().clock.Now(), before = std::exchange(tapped, now);
  if (before < 0 || now - before > doubleTap)
    return SetMessage(
        LL("Dupla koppintás a hátasra: leszállás. Az alsó sáv lefelé mutató gombját is használhatod.",
           "Double-tap your mount to dismount, or use the down-arrow on the bottom bar."));
  // Both taps are used up, so a quick third one starts a new pair instead of asking again.
  tapped = -1;
  RequestDismount();
}

int MountRequests::SecondsLeft() const { return static_cast<int>(std::ceil(request.Left(game))); }

void MountRequests::MountUsePoll() {
  using Result = ServerRequest::Result;
  if (!Active()) return;
  // Whoever leaves the world while waiting gets no message: the request, the preview and the
  // feedback are dropped together.
  if (game.Stage() != "playing" || !game.state || !game.state->main) return ResetMountRequest();
  // Going from one mount straight to another counts as well, not only getting on or off.
  const bool changed = game.state->main->mountVnum != mountBefore;
  const Result result =
      request.Observe(game, changed ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
  if (result == Result::Confirmed) {
    // The preview follows the confirmed mount, and after getting down this sets it to 0.
    mountPreviewRace = static_cast<int>(game.state->main->mountVnum);
    MountFeedback(
        Rides() ? LL("A szerver visszaigazolta a felszállást. A hátasmodell betöltése folyamatban lehet.",
                     "You are in the saddle. Your mount may still be loading.")
                : LL("A szerver visszaigazolta a leszállást.", "You are on your feet again."));
  } else if (result != Result::Waiting)
    Note(game.ui->messageText);
}

void MountRequests::ResetMountRequest() {
  request.Forget();
  tapped = -1;
  mountPreviewRace = 0;
  mountFeedback.clear();
}
