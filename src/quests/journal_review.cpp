/*
 * Keeps one planned change until the player confirms it, then has Journals send it. Prepare stores
 * the plan with a key of the state it was made in; CanSend builds the key anew and hands it to the
 * plan, together with the clock, to learn whether it still holds. A sent plan stays, so that the
 * panel can tell how it went, until Drop removes it.
 */
#include "quests/journal_review.h"

#include "engine/engine.h"
#include "game/game.h"
#include "quests/journals.h"
#include "session/inventory_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Naplóművelet jóváhagyása";

}  // namespace

std::optional<std::string> JournalReview::JournalKey() const {
  if (!journals.Online() || !game.systems) return {};
  const QzJournalRequest& request = journals.Told().request;
  std::string key;
  // The colon keeps neighbours apart: 1 and 23 give "1:23:", 12 and 3 give "12:3:". A missing
  // inventory counts as revision -1. Gold is in the key as well, so a plan doesn't outlive a
  // change of either.
  for (const int64_t part : std::initializer_list<int64_t>{
           game.state->main->id, game.state->worldEpoch, int64_t(journal), journals.SerialOf(journal),
           request.serial, request.phase, game.inventory ? game.inventory->revision : -1, game.state->gold})
    key += std::to_string(part) + ':';
  return key;
}

void JournalReview::Prepare(Journal of, std::string action, std::vector<int32_t> more,
                            std::string description) {
  if (journals.JournalBusy()) return;
  // Has to be set before the key is made, since JournalKey reads the serial of this journal.
  journal = of;
  const auto key = JournalKey();
  if (!key) return;
  const int64_t epoch = game.state->worldEpoch;
  // The server expects epoch and serial in front: {2} for a claim goes out as {epoch, serial, 2}.
  more.insert(more.begin(), {LowBits(epoch), journals.SerialOf(journal)});
  plan.emplace(game.state->main->id, epoch, std::move(action), std::move(more), *key, std::move(description),
               game.GetEngine().clock.Now());
  OpenPanel(panel);
}

bool JournalReview::CanSend() const {
  const auto key = JournalKey();
  return key && plan && !journals.JournalBusy() &&
         plan->CanSend(game.Stage(), game.state->main->id, game.state->worldEpoch, *key,
                       game.GetEngine().clock.Now());
}

// Expects a plan, which CanSend has checked before the button calls this. A failed start drops the
// plan, so the player has to prepare it again.
void JournalReview::Send() {
  if (journals.Change(journal, plan->Action(), plan->Arguments())) {
    plan->MarkSent();
    return SetMessage(LL("Elküldve; szerveres igazolásra várunk.", "Sent. Waiting for the server."));
  }
  Drop();
  SetMessage(LL("Nem indult el. Frissítsd a naplót.", "It didn't start. Refresh the journal."));
}

// Until the server has taken it up, its journal still tells of the request before.
std::string_view JournalReview::StateText() const {
  if (plan && plan->Sent())
    return journals.Unheard() ? LL("Elküldve; szerveres igazolásra várunk.", "Sent. Waiting for the server.")
                              : journals.NoticeOf(journal).text;
  return CanSend() ? LL("Egyszer küldjük el. Csak a szerver visszajelzése igazolhatja az eredményt.",
                        "It is sent once. Only the server's answer tells what comes of it.")
                   : LL("Lejárt vagy megváltozott a művelet. Ellenőrizd újra az adatokat.",
                        "This has expired, or something has changed. Look at the journal again.");
}

PanelRow JournalReview::Row() {
  // Leaving the panel drops the plan, sent or not.
  return {.names = {panel}, .draw = [this] { JournalReviewGUI(); }, .gone = [this] { Drop(); }};
}

void JournalReview::JournalReviewGUI() {
  const std::string change =
      plan ? plan->Description()
           : std::string(LL("Nincs jóváhagyható művelet.", "There is nothing to confirm."));
  Text({282, 165, 742, 260}, change, 18, Anchor::UpperLeft);
  Text({282, 437, 742, 66}, StateText(), 14, Anchor::UpperLeft);
  if (confirmation.Button({282, 523, 742, 48}, LL("Jóváhagyom", "Confirm"), change, CanSend())) Send();
  if (UiButtonV158({282, 582, 742, 43}, LL("Vissza a naplóhoz", "Back to the journal")))
    OpenPanel(JournalPanel(plan ? journal : Journal::Dragon));
}
