/*
 * Lists what can be done with a selected player and carries out the choice. Actions257 builds the
 * buttons with their captions and permissions; PlayerActionV166 takes a button's name and passes
 * the work to whispers, trade, friends, party or the duel request. Ask and Free share the last
 * successful request and its time, which keeps the duel button from repeating itself too soon.
 */
#include "social/player_actions.h"

#include "actors/actors.h"
#include "commerce/commerce.h"
#include "commerce/trade.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr double patience = 3;                // s, before the same is asked again
// Any other number, 0 among them, means that no duel stands between the two; DuelCaption257 then
// offers one.
enum Duel { Asked = 1, Sent, Fought, Lost };  // how the two stand to each other, by the server

std::string_view CannotSend() {
  return LL("A kérés most nem küldhető el.", "The request cannot be sent now.");
}

}  // namespace

std::string_view DuelCaption257(int relation) {
  switch (relation) {
    case Asked:
      return LL("Elfogadás", "Accept duel");
    case Sent:
      return LL("Elküldve", "Requested");
    case Fought:
      return LL("Párbaj folyik", "In duel");
    case Lost:
      return LL("Visszavágó", "Rematch");
    default:
      return LL("Párbaj", "Duel");
  }
}

// Distance limits trade, duel and friendship, but not whispers or the party button. The duel is
// left out altogether for a member of one's own party, so the list has four or five entries.
std::vector<PlayerActions::Action> PlayerActions::Actions257(const QzActorSnapshot& player) const {
  const bool near = game.social->Near(player);
  const int duel = player.pvpRelation257;
  const bool together = game.social->party.Has(player.id);
  std::vector<Action> actions{{"whisper", LL("Suttogás", "Whisper"), true},
                              {"trade", LL("Kereskedés", "Trade"), near}};
  if (!together)
    actions.push_back(
        {"duel", DuelCaption257(duel), near && duel != Sent && duel != Fought && Free("duel", player)});
  actions.push_back({"friend", LL("Barát", "Friend"), near && game.social->friends.MayBefriend(player)});
  actions.push_back({"party", LL("Csoport", "Party"), true});
  return actions;
}

void PlayerActions::PlayerActionV166(std::string_view action) {
  // The selection is looked up again at the press, since the player may have gone or been
  // deselected since the buttons were drawn.
  const Actor* player = game.control->selection.SocialActorV166();
  if (!player || !game.WorldShows() || game.ui->overlays.HoldPlayer()) return;
  if (action == "whisper") return game.social->whispers.Talk(player->state.name);
  if (action == "trade") return game.commerce->trade->StartTrade(player->state);
  if (action == "duel") return AskForDuel(player->state);
  if (action == "friend") return AskForFriendship(player->state);
  // Whatever name matched nothing above ends here, "party" included. For someone already in the
  // party it opens the window instead of inviting.
  game.social->party.Has(player->state.id) ? OpenPanel("Csoport") : game.social->party.Invite(player->state);
}

void PlayerActions::AskForFriendship(const QzActorSnapshot& player) {
  // This goes straight to Social::Ask, so it leaves asked and askedAt alone and doesn't hold back
  // a duel. HasAsked is told after a successful send, not after a failed one.
  if (!game.social->Ask("friend_add", player)) return SetMessage(CannotSend());
  SetMessage(LL("Barátfelkérés elküldve.", "Friend request sent."));
  game.social->friends.HasAsked(player);
}

bool PlayerActions::Free(std::string_view request, const QzActorSnapshot& player) const {
  // The duel relation belongs to the comparison. A duel asked at 10 s is held back until 13 s
  // while the relation stays the same, but if it changes from 0 to Asked, the button is free at
  // once.
  return asked != Request{request, player.id, player.pvpRelation257} ||
         game.GetEngine().clock.Now() >= askedAt + patience;
}

bool PlayerActions::Ask(std::string_view request, const QzActorSnapshot& player) {
  if (!game.social->Ask(request, player)) return false;
  // Stored after success, so a failed request can be tried again without waiting. The name is kept
  // as a view and must point to text that lasts, such as the literal AskForDuel passes.
  asked = {request, player.id, player.pvpRelation257};
  askedAt = game.GetEngine().clock.Now();
  return true;
}

void PlayerActions::AskForDuel(const QzActorSnapshot& player) {
  const int duel = player.pvpRelation257;
  if (duel == Sent || duel == Fought) return;
  if (!Ask("duel", player)) return SetMessage(CannotSend());
  // Asking and accepting send the same "duel" request; the relation decides which of the two the
  // player is told.
  SetMessage(duel == Asked || duel == Lost ? LL("Elfogadás elküldve; a szerver visszaigazolására várunk.",
                                                "Acceptance sent; waiting for the server.")
                                           : LL("Párbajkérelem elküldve.", "Duel request sent."));
}
