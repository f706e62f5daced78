/*
 * Keeps track of the tapped villager or player and lays one ring around whoever is selected. A tap
 * on a player drops the villager and asks the server for the target. Poll then looks both up again
 * in each frame, lets go of a player who no longer matches, and gives the ring to the villager
 * first.
 */
#include "control/selection.h"

#include "actors/actors.h"
#include "control/npc_talk.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

const Actor* Selection::SocialActorV166() const {
  const Actor* actor = game.state ? game.actors->Find(socialIdentityV166.Vid) : nullptr;
  // The id alone isn't enough, as the actor found may have another name or belong to another
  // world.
  return actor && socialIdentityV166.Matches(*game.state, actor->state) ? actor : nullptr;
}

bool Selection::LegalPeer257(int64_t id) const {
  const Actor* peer = SocialActorV166();
  return peer && peer->state.id == id && peer->state.pvpEligible257 && !game.offline;
}

void Selection::NpcTapped(const QzActorSnapshot& npc) {
  if (npcSelection.Single(game.state->main->id, game.state->worldEpoch, npc.id)) InteractNpc(game, npc);
}

void Selection::PlayerTappedV166(const QzActorSnapshot& player) {
  if (!socialIdentityV166.Capture(*game.state, player)) return;
  ResetNpcSelection();
  // The identity is already captured here, so a refused target is taken back below, without
  // telling the server. Offline the selection stays local.
  if (game.offline || game.session->Target(player.id)) return;
  ClearPlayerTargetV166(false);
  SetMessage(LL("A játékos most nem jelölhető ki.", "This player cannot be selected now."));
}

void Selection::ClearPlayerTargetV166(bool notify) {
  // The server hears of it only while playing, but the local identity is cleared in any case.
  if (notify && !game.offline && game.Stage() == "playing") game.session->Target(0);
  socialIdentityV166.Clear();
}

void Selection::Forget() {
  ResetNpcSelection();
  ClearPlayerTargetV166(false);
  ring.Hide();
}

void Selection::Poll() {
  // Comes first, since everything below reads the world state and its own actor.
  if (!game.InWorld()) return Forget();
  const Actor* npc = Npc();
  if (!npcSelection.Validate(game.state->main->id, game.state->worldEpoch, npc)) npc = nullptr;
  const Actor* player = SocialActorV166();
  if (!player) ClearPlayerTargetV166(false);
  const Actor* selected = npc ? npc : player;
  if (selected && selected->node)
    ring.Surround(selected->node->Position());
  else
    ring.Hide();
}

// While both can talk.
const Actor* Selection::Npc() const {
  const Actor* npc = game.actors->Find(SelectedNpc());
  return npc && npc->state.type == ActorType::npc && !npc->state.dead && !game.state->main->dead ? npc
                                                                                                 : nullptr;
}
