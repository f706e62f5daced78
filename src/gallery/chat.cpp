/*
 * Plays through whispers and the public chat for the pictures. ChatMoments returns a table whose
 * entries follow on one another: conversations are opened and filled, then all panels are closed,
 * and the public chat comes last. Tell sends a whisper through the game's own Whispers object,
 * while other entries press buttons as a player would. Where an answer is to be seen, the entry
 * carries a longer time.
 */
#include <algorithm>

#include "control/control.h"
#include "engine/gui/gui_probe.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/panels.h"

namespace {

constexpr double answers = 4;  // s
constexpr int talk = 0;        // a channel
constexpr Vec2 publicInput{400, 615};

void Tell(const QzMorvGame& game, std::string_view name, std::string text) {
  Whispers& whispers = game.social->whispers;
  whispers.Talk(name);
  whispers.Write(std::string(name), std::move(text));
  whispers.SendWhisperMessage();
  // Gives each message 0.6 s before the next step; five greetings in a row take 3 s.
  Wait(game, 0.6);
}

const Moment moments[] = {
    {"chat-whisper-new",
     [](QzMorvGame& game) {
       TryCloseJourneyPanel();
       game.social->whispers.Talk("");
     }},
    {"chat-whisper-empty", [](QzMorvGame& game) { game.social->whispers.Talk("Lili"); }},
    {"chat-whisper-answer",
     [](QzMorvGame& game) {
       Tell(game, "Lili", "Szia! Jössz velem a Kelvorkőhöz? Hoztam italokat, és a lovam is pihent. [:34:]");
     },
     answers},
    {"chat-whisper-journey", [](QzMorvGame& game) { Press(game, "Teleport to player"); }},
    {"chat-whisper-unknown",
     [](QzMorvGame& game) {
       Tell(game, "Ilonka", "Itt vagy?");
       // This text is written but not sent, so it stays as a draft.
       game.social->whispers.Write(
           "Ilonka",
           "Egy hosszabb üzenet, amely nem fér el egyetlen sorban, mert a küldője "
           "mindent el akar mesélni, ami ma a faluban, a réten és az öbölben történt.");
     }},
    {"chat-whisper-emojis", [](QzMorvGame& game) { Press(game, ":)"); }},
    {"chat-whisper-threads",
     [](QzMorvGame& game) {
       for (const char* name : {"Ákos", "Réka", "Máté", "Bence", "Luca"}) Tell(game, name, "Szia!");
       Press(game, "Conversations >");
     },
     answers},
    {"chat-envelopes",
     [](QzMorvGame& game) {
       while (!game.panel.empty()) TryCloseJourneyPanel();
       // Lili has to be among the actors here, since the result of the search is dereferenced.
       game.control->selection.PlayerTappedV166(
           *std::ranges::find(game.state->actors, "Lili", &QzActorSnapshot::name));
     }},
    {"chat-square",
     [](QzMorvGame& game) { game.social->chat.Say(talk, *game.social->chat.Encoded("Sziasztok!")); }, 1},
    {"chat-public", [](QzMorvGame&) { OpenPanel("Csevegés"); }},
    {"chat-public-refused",
     [](QzMorvGame& game) {
       game.control->selection.ClearPlayerTargetV166(true);  // whose plate has such a button, too
       Press(game, "Party");
       GuiProbe screen(game.GetEngine());
       // The input has to be tapped first, so that it has the focus when the text is typed.
       screen.Tap(publicInput);
       screen.Type("Árvíztűrő tükörfúrógép, és egy 日本 szó");
       Press(game, "Send");
     }},
};

}  // namespace

std::span<const Moment> ChatMoments() { return moments; }
