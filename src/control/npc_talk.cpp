/*
 * Decides whether the player may talk to an NPC, and sends the request. MayTalk holds the
 * conditions, RequestTalk applies them and makes the quests expect a reply once something was
 * sent, and InteractNpc adds the messages for a tap.
 */
#include "control/npc_talk.h"

#include "control/control.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "quests/quests.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {
// The text of the nearby list promises 5 metres, so the two have to change together.
constexpr float earshot = 500;               // cm
constexpr int smith = 20016, santa = 31316;  // races
}  // namespace

float AwayFrom(const QzMorvGame& game, const QzActorSnapshot& actor) {
  // Measured from where the player has walked to, not from the position in the state, which may
  // lag behind while online.
  return glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace());
}

bool MayTalk(const QzMorvGame& game, const QzActorSnapshot& npc) {
  return npc.type == ActorType::npc && !npc.dead && !game.offline && !game.state->main->dead &&
         AwayFrom(game, npc) <= earshot;
}

bool RequestTalk(QzMorvGame& game, const QzActorSnapshot& npc) {
  const bool sent =
      MayTalk(game, npc) && game.session->SystemAction(
                                "npc_interact", {LowBits(game.state->worldEpoch), LowBits(npc.id), npc.race});
  if (sent) game.quests->ExpectReply();
  return sent;
}

void InteractNpc(QzMorvGame& game, const QzActorSnapshot& npc) {
  if (npc.type != ActorType::npc || npc.dead) return;
  // Written as a negation so that a distance that is not a number counts as too far.
  if (!(AwayFrom(game, npc) <= earshot))
    return SetMessage(
        LL("Menj közelebb az NPC-hez, majd koppints rá újra.", "Move closer to the NPC, then tap it again."));
  const bool sent = RequestTalk(game, npc);
  SetMessage(sent ? LL("Beszélgetés megnyitása… Az NPC válaszára várunk.",
                       "Opening conversation… Waiting for the NPC's reply.")
                  : LL("A párbeszéd most nem indítható. Zárd be a nyitott műveletet és próbáld újra.",
                       "Dialogue could not start. Close the open operation and try again."));
  if (npc.race == santa)
    LogInfo(std::string("QZ_NPC_INTERACT245 santa=true sent=") + (sent ? "True" : "False"));
  if (sent && npc.race == smith) OpenPanel("Tárgyfejlesztés");
}
