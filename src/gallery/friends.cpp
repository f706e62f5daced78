/*
 * Acts out friendship, emotions and joining a party with Lili, who has to be among the world's
 * actors. The table that FriendMoments returns is one story: a panel opened in one entry is used
 * in the next, and an invitation that comes in while an entry waits is accepted later. Perform
 * waits for what the world reports rather than for a fixed time, as the players may first have to
 * walk to their places.
 */
#include <algorithm>

#include "control/control.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/party_document.h"
#include "session/session.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/panels.h"

namespace {

constexpr int wave = 1, handshake = 6, dance = 9;  // emotions
constexpr double invited = 12, joins = 4;          // s

void Close(const QzMorvGame& game) {
  while (!game.panel.empty()) TryCloseJourneyPanel();
}
const QzActorSnapshot& Lili(const QzMorvGame& game) {
  // The reference points into the actor list, so callers take it anew and don't keep it across
  // frames.
  return *std::ranges::find(game.state->actors, "Lili", &QzActorSnapshot::name);
}
// Until both stand where they can.
void Perform(const QzMorvGame& game, int emotion) {
  constexpr int longestWay = 20;  // s
  const auto begins = [&](const QzEmotionEvent& event) {
    return event.actor == game.state->main->id && event.id == emotion;
  };
  bool asked = false;
  // Up to 200 rounds of 0.1 s make the 20 s; when they run out, the method returns without an
  // error. An earlier event of the same emotion, if still listed, would end the loop at once, so
  // the table plays each emotion one time.
  for (int i = 0; i < 10 * longestWay && std::ranges::none_of(game.systems->emoteEvents, begins); ++i) {
    const int partner = emotion == wave ? 0 : static_cast<int>(Lili(game).id);
    // Asked again until the session accepts; after that asked stays true and only the event is
    // awaited.
    asked = asked || game.session->PerformEmotion(emotion, partner);
    Wait(game, 0.1);
  }
}
void Select(const QzMorvGame& game) { game.control->selection.PlayerTappedV166(Lili(game)); }

void DismissNewsAndPanels(QzMorvGame& game) {
  Close(game);
  DismissNews(game);
}

const Moment moments[] = {
    {"friends-hud", DismissNewsAndPanels},
    {"friends-list",
     [](QzMorvGame& game) {
       OpenPanel("Barátok");
       Wait(game, 0.5);
       Press(game, "Lili");
     }},
    {"friends-remove", [](QzMorvGame& game) { Press(game, "Remove friend…"); }, 1},
    {"friends-unblock",
     [](QzMorvGame& game) {
       Press(game, "Cancel");
       Wait(game, 0.5);
       Press(game, "Blocked");
       Wait(game, 0.5);
       Press(game, "Zajos");
     }},
    {"friends-guild", [](QzMorvGame& game) { Press(game, "Guild"); }},
    {"friends-support", [](QzMorvGame& game) { Press(game, "Support"); }, 2},
    {"friends-no-requests", [](QzMorvGame& game) { Press(game, "Requests"); }},
    {"friends-emotions", [](QzMorvGame&) { OpenPanel("Érzelmek"); }},
    {"friends-emotion-for-two",
     [](QzMorvGame& game) {
       Close(game);
       // Lili is selected before the panel opens, so that the paired emotions have a partner.
       Select(game);
       OpenPanel("Érzelmek");
       Wait(game, 0.5);
       Press(game, "Paired");
     }},
    {"friends-emotion-slot",
     [](QzMorvGame& game) {
       Wait(game, 0.5);
       Press(game, "Assign to a quick slot ›");
     },
     1},
    {"friends-handshake",
     [](QzMorvGame& game) {
       Close(game);
       game.control->selection.ClearPlayerTargetV166(true);
       Wait(game, 0.5);
       game.GetEngine().input.MouseWheel({0, 6});
       game.control->Look(240, 14);
       Perform(game, handshake);
     },
     0.7},
    {"friends-dance", [](QzMorvGame& game) { Perform(game, dance); }, 1.5},
    {"friends-wave",
     [](QzMorvGame& game) {
       Wait(game, 4);
       Perform(game, wave);
     },
     0.7},
    {"friends-invitation", [](QzMorvGame&) {}, 5},
    {"friends-requests", [](QzMorvGame&) { OpenPanel("Felkérések"); }},
    {"party-invited-hud",
     [](QzMorvGame& game) {
       // The requests panel was opened by the entry before; what is accepted here has to have
       // arrived by now, for which the invitation entry leaves 5 s.
       Wait(game, 0.5);
       Press(game, "Accept");
       Close(game);
     },
     invited},
    {"party-invited",
     [](QzMorvGame& game) {
       OpenPanel("Csoport");
       Wait(game, 0.5);
       Press(game, "Check the invitation");
     },
     1},
    {"party-joined", [](QzMorvGame& game) { Press(game, "Confirm · join"); }, joins},
    {"party-hud",
     [](QzMorvGame& game) {
       Close(game);
       Select(game);
     }},
};

}  // namespace

std::span<const Moment> FriendMoments() { return moments; }
