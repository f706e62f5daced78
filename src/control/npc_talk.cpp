#include "control/npc_talk.h"

#include <cmath>

#include "core/game.h"
#include "session/session.h"
#include "ui/ui.h"

namespace {
constexpr float earshot = 500;  // cm
}

void InteractNpc(QzMorvGame& game, const QzActorSnapshot& npc) {
  const QzActorSnapshot& own = *game.state->main;
  if (npc.dead || npc.type != ActorType::npc) return;
  if (!(std::hypot(npc.x - own.x, npc.y - own.y) <= earshot))
    return SetMessage(
        LL("Menj közelebb az NPC-hez, majd koppints rá újra.", "Move closer to the NPC, then tap it again."));
  const bool sent =
      !game.offline && game.session->SystemAction(
                           "npc_interact", {LowBits(game.state->worldEpoch), LowBits(npc.id), npc.race});
  SetMessage(sent ? LL("Beszélgetés megnyitása… Az NPC válaszára várunk.",
                       "Opening conversation… Waiting for the NPC's reply.")
                  : LL("A párbeszéd most nem indítható. Zárd be a nyitott műveletet és próbáld újra.",
                       "Dialogue could not start. Close the open operation and try again."));
}
