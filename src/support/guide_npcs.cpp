/*
 * Greets the server while a guide panel is open, and offers teleports to NPCs once it has answered
 * for the current world. GuidePoll267 sends the greeting; Ready looks for the answer in the
 * systems document, whose world epoch must match, so an answer from an earlier world doesn't
 * count. ForgetWorld has to run on a change of world to allow new greetings.
 */
#include "support/guide_npcs.h"

#include "engine/engine.h"
#include "game/game.h"
#include "game/layers.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "support/guide_book.h"
#include "support/tour_rules.h"
#include "ui/ui.h"

namespace {

constexpr int mostGreetings = 3, lastRoute = 10;
constexpr double settleTime = 2, answerTime = 16, retryTime = 2;  // s

}  // namespace

GuideNpcs::GuideNpcs(QzMorvGame& game) : game(game), figure(game, guidePreviewLayer) {}

void GuideNpcs::GuidePoll267() {
  const double now = game.GetEngine().clock.Now();
  const QzWorldSnapshot& world = *game.state;
  if (guideHelloAt267 == 0) guideHelloAt267 = now + settleTime;
  if ((game.panel != "Tudástár" && game.panel != "Segíthetek?") || game.offline ||
      game.quests->DialogueShows())
    return;
  if (!game.systems || game.systems->worldEpoch != world.worldEpoch || game.systems->guide267.ready ||
      now < guideHelloAt267 || guideHelloTries267 >= mostGreetings)
    return;
  const bool sent = game.session->SystemAction("guide_hello267", {LowBits(world.worldEpoch)});
  guideHelloTries267 += sent;
  // A greeting sent at 102 s is followed by the next at 118 s at the earliest, one that couldn't
  // be sent by another try at 104 s. Only sent ones count towards the limit of three.
  guideHelloAt267 = now + (sent ? answerTime : retryTime);
}

void GuideNpcs::ForgetWorld() {
  ReleasePreview();
  guideHelloTries267 = 0;
  guideHelloAt267 = 0;
}

bool GuideNpcs::Ready() const {
  return game.systems && game.systems->worldEpoch == game.state->worldEpoch && game.systems->guide267.ready;
}

bool GuideNpcs::CanTravel(const QzGuideNpc& npc) const {
  return !game.offline && !game.quests->DialogueShows() && Ready() && InCapital(game) && npc.route >= 1 &&
         npc.route <= lastRoute;
}

bool GuideNpcs::DrawFigure(const QzGuideNpc& npc, const Rect& area) { return figure.Draw(npc.race, area); }

void GuideNpcs::GuideNpcButton267(const QzGuideNpc& npc, const Rect& rect, bool english) {
  if (!PagedButton(rect, LL("Teleportálás hozzá", "Teleport to NPC", english), CanTravel(npc))) return;
  // If the request can't be sent, the panel and the figure stay, so the player can press again.
  if (!game.session->SystemAction("guide_npc267", {LowBits(game.state->worldEpoch), npc.route})) return;
  ReleasePreview();
  DropPanel();
  SetMessage(LL("Teleportkérés elküldve. A biztonságos célpontot a szerver választja ki.",
                "Teleport requested. The server selects a safe landing point.", english));
}
