#include <algorithm>

#include "control/control.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/party_document.h"
#include "session/session.h"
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
  return *std::ranges::find(game.state->actors, "Lili", &QzActorSnapshot::name);
}
void Select(const QzMorvGame& game) { game.control->selection.PlayerTappedV166(Lili(game)); }

const Moment moments[] = {
    {"friends-hud", [](QzMorvGame& game) { Close(game); }},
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
       Select(game);
       OpenPanel("Érzelmek");
       Wait(game, 0.5);
       Press(game, "Paired");
     }},
    {"friends-emotion-slot",
     [](QzMorvGame& game) {
       Wait(game, 0.5);
       Press(game, "Assign to a quick slot ›");
     }},
    {"friends-handshake",
     [](QzMorvGame& game) {
       Close(game);
       game.control->Look(60, 12);
       game.session->PerformEmotion(handshake, static_cast<int>(Lili(game).id));
     },
     3},
    {"friends-dance",
     [](QzMorvGame& game) { game.session->PerformEmotion(dance, static_cast<int>(Lili(game).id)); }, 2},
    {"friends-wave",
     [](QzMorvGame& game) {
       Wait(game, 4);
       game.session->PerformEmotion(wave, 0);
     },
     1},
    {"friends-invitation", [](QzMorvGame&) {}, 5},
    {"friends-requests", [](QzMorvGame&) { OpenPanel("Felkérések"); }},
    {"party-invited-hud",
     [](QzMorvGame& game) {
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
