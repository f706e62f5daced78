/*
 * Keeps the newest valid snapshot of the party and sends the player's requests with its revision.
 * PartyPoll rereads the document at intervals and shows each waiting request what it says, so an
 * outcome is taken from the party's state and not from the sending. The player's own membership
 * has one request at a time, while invitations to several others can wait side by side.
 */
#include "social/party.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/party_document.h"
#include "session/read_panel.h"
#include "session/session.h"
#include "social/party_rules.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {
constexpr double pollPause = 0.3, othersPatience = 30;  // s
using Answer = ServerRequest::Answer;
}  // namespace

void Party::PartyPoll() {
  const double now = game.GetEngine().clock.Now();
  if (game.offline || !game.InWorld() || now < nextPartyPoll) return;
  nextPartyPoll = now + pollPause;
  ReadPartyForUI();
  if (!partyUi) return;
  request.Observe(game, ToRequest());
  invited.Observe(
      game, [this](const Invited& player) { return Has(player.actor) ? Answer::Confirmed : Answer::None; });
}

// Who reads nothing valid knows nothing of the party any more.
void Party::ReadPartyForUI() {
  std::string newest = game.session->ReadParty();
  // An unchanged text isn't parsed again, whether it was valid or not.
  if (newest == document) return;
  document = std::move(newest);
  // Cleared before the parsing, so that a text which fails to parse or to validate leaves no older
  // snapshot behind.
  partyUi = nullptr;
  try {
    auto read = ReadPanel<QzPartySnapshot>(document);
    if (QzPartyUiPolicy::Valid(*read)) partyUi = std::move(read);
  } catch (const InvalidDataError&) {
  } catch (const FormatError&) {
  }
}

void Party::ForgetWorld() {
  partyUi = nullptr;
  document.clear();
  nextPartyPoll = 0;
  request.Forget();
  invited.Forget();
}

bool Party::Has(int64_t actor) const {
  // An actor of 0 is nobody and must not match a member whose vid is 0.
  return partyUi && actor != 0 &&
         std::ranges::find(*partyUi->members, actor, &QzPartyMember::vid) != partyUi->members->end();
}

bool Party::Free() const {
  return partyUi && partyUi->connected && !partyUi->pending && !request.Waiting() && game.WorldShows() &&
         !game.ui->overlays.HoldPlayer();
}

// ---- What the player asks for

void Party::Invite(const QzActorSnapshot& player) {
  // Read at once, since the polled snapshot can be 0.3 s old and the request carries its revision.
  ReadPartyForUI();
  // Free comes first because it also makes sure that there is a snapshot to search. Id and name
  // must both match, so another actor under the same id isn't invited.
  const bool near = Free() && std::ranges::any_of(*partyUi->nearby, [&](const QzPartyNearby& each) {
                      return each.vid == player.id && each.name == player.name && each.canInvite;
                    });
  if (!near || !game.session->PartyAction(partyUi->revision, "invite", LowBits(player.id)))
    return SetMessage(
        LL("A csoportmeghívás most nem küldhető el.", "The party invitation cannot be sent now."));
  SetMessage(LL("Csoportmeghívás elküldve.", "Party invitation sent."));
  const auto told = [&](std::string_view text) { return Phrase(text, player.name); };
  invited.Begin(game, {player.id, player.name},
                {.patience = othersPatience,
                 .confirmed = told(LL("{} csatlakozott a csoportodhoz.", "{} has joined your party.")),
                 .uncertain = told(LL("{} még nem fogadta el a csoportmeghívást.",
                                      "{} hasn't accepted the party invitation yet."))});
}

bool Party::Holds(int64_t target, std::string_view name) const {
  if (!Free()) return false;
  // Reads the member action, so PartyRequest has to set it before it calls this.
  if (action == "leave")
    return QzPartyUiPolicy::CanLeave(*partyUi, target) && target == game.state->main->playerId;
  return QzPartyUiPolicy::CanAnswer(*partyUi, target) && name == partyUi->invitation->name;
}

void Party::PartyRequest(std::string_view wanted, int64_t target, std::string_view name) {
  if (request.Waiting()) return;
  ReadPartyForUI();
  action = wanted;
  if (!Holds(target, name))
    return SetMessage(LL("A csoportállapot vagy a meghívó megváltozott. Ellenőrizd újra a műveletet.",
                         "The party or the invitation has changed. Check it again."));
  // The next frame polls without waiting out the pause.
  nextPartyPoll = 0;
  if (!game.session->PartyAction(partyUi->revision, action, LowBits(target)))
    return SetMessage(LL("A csoportkérés most nem küldhető el. Várd meg a friss szerveradatot.",
                         "The party request can't be sent now. Wait for fresh server data."));
  SetMessage(LL("A csoportkérés elküldve. A tagságot és a TP-t a szerver igazolja vissza.",
                "Party request sent. The server confirms membership and HP."));
  // Declining gets no text of its own for the confirmation.
  ServerRequest::Terms terms;
  if (action == "leave") terms.confirmed = LL("Kiléptél a csoportból.", "You have left the party.");
  if (action == "accept") terms.confirmed = LL("Csatlakoztál a csoporthoz.", "You have joined the party.");
  request.Begin(game, std::move(terms));
}

// No document tells of a refusal, and the one that tells the outcome may be a later one.
Answer Party::ToRequest() {
  // Needs a snapshot, which PartyPoll has checked. While the server is still at work, membership
  // proves nothing yet.
  if (partyUi->pending) {
    request.Heard(game);
    return Answer::None;
  }
  const bool member = QzPartyUiPolicy::Member(*partyUi, partyUi->ownPid);
  // Accepting is done once the player is a member, declining once no leader is inviting, and
  // leaving once the player is no member.
  const bool done = action == "accept"    ? member
                    : action == "decline" ? partyUi->invitation->leaderVid == 0
                                          : !member;
  return done ? Answer::Confirmed : Answer::None;
}
