/*
 * Shows the voice chat beside the minimap and turns clicks into modes. Poll makes the connection
 * in the first online world, feeds it each frame and tells of problems that come up by themselves.
 * Both buttons share one menu, whose choice goes through Choose to the connection, and a refusal
 * is told at once. observedVoiceError is shared by both ways, so that Poll doesn't tell again what
 * Choose has just handled.
 */
#include "audio/voice_hud.h"

#include <algorithm>

#include "audio/voice_connection.h"
#include "engine/base/find.h"
#include "game/game.h"
#include "hud/hud.h"
#include "quests/quests.h"
#include "session/party_document.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr Vec2 buttonSize{38, 36}, menuSize{192, 184};
constexpr float besideMap = 44, besideSpeaker = 198, speakerTop = 14, microphoneTop = 54, overPanels = 942;
constexpr LinearColor level{0.35f, 1, 0.5f};

struct Problem {
  std::string_view word, hungarian, english;
  bool comesLater = false;  // not only when the player chooses something
};
constexpr Problem problems[] = {
    {"send", "A hangküldés leállt; a mikrofon kikapcsolva.", "Voice transmission stopped; microphone is off.",
     true},
    {"codec", "A hangkodek nem tölthető be ezen az eszközön.", "The voice codec could not be loaded."},
    {"party", "Ehhez előbb csatlakozz csoporthoz.", "Join a party first."},
    {"device", "A mikrofon ezen az eszközön most nem indítható.", "Microphone is unavailable on this device.",
     true},
    {"server", "A szerver hangkapcsolata még nem áll készen.", "Voice chat is not ready on this server."},
    {"permission", "Engedélyezd a mikrofont az Android ablakában.", "Allow microphone access in Android."},
    {"permission_denied", "A mikrofon kikapcsolva maradt: nincs engedély.",
     "Microphone remains off: permission not granted.", true},
    {"permission_granted", "Engedély megadva. A bekapcsoláshoz válaszd ki újra a mikrofon csatornáját.",
     "Permission granted. Select the microphone channel again to start.", true}};

// A word without a row, such as "bridge", gets the general text. Its comesLater is false, so Poll
// stays quiet about it and only Choose tells it.
const Problem& VoiceError(std::string_view word) {
  static constexpr Problem other{"", "A hangkapcsolat most nem elérhető.",
                                 "Voice chat is currently unavailable."};
  const auto* known = FindIn(problems, word, &Problem::word);
  return known ? *known : other;
}

void Tell(const Problem& problem) { SetMessage(LL(problem.hungarian, problem.english)); }

}  // namespace

VoiceHud::VoiceHud(QzMorvGame& game) : game(game) {}
VoiceHud::~VoiceHud() = default;

void VoiceHud::Poll(bool resting) {
  const bool playing = !game.offline && game.InWorld();
  // Leaving the world or opening a panel closes the menu, but doesn't touch the modes.
  if (!playing || !game.panel.empty()) voiceMenu = Open::None;
  if (playing && !connection) connection = std::make_unique<QzMorvVoiceConnection>(game);
  if (!connection) return;
  // Resting is passed on as being out of the world, which switches both speaker and microphone
  // off.
  if (playing)
    connection->Poll(!resting, game.state->main->id, game.state->worldEpoch, InParty());
  else
    connection->Poll(false, 0, 0, false);
  // Only a change of the word is looked at; the same problem twice in a row, with no success
  // between, is told once.
  if (connection->Error() == observedVoiceError) return;
  observedVoiceError = connection->Error();
  if (const Problem& problem = VoiceError(observedVoiceError); problem.comesLater) Tell(problem);
}

bool VoiceHud::InParty() const {
  const QzPartySnapshot* party = game.social->party.Told();
  // A party of one has nobody to talk to and doesn't count.
  return party && party->connected && party->members->size() > 1;
}

void VoiceHud::Suspend() {
  voiceMenu = Open::None;
  if (connection) connection->Suspend();
}

// ---- The buttons

Rect VoiceHud::SpeakerBounds() const {
  const Rect map = game.hud->MinimapBounds();
  // 44 to the left with a width of 38 leaves 6 between button and map. The microphone follows 4
  // below the speaker: 14 + 36 = 50, and it begins at 54.
  return {map.x - besideMap, map.y + speakerTop, buttonSize.x, buttonSize.y};
}

Rect VoiceHud::MicrophoneBounds() const {
  const Rect map = game.hud->MinimapBounds();
  return {map.x - besideMap, map.y + microphoneTop, buttonSize.x, buttonSize.y};
}

void VoiceHud::DrawButtons() {
  const Rect speaker = SpeakerBounds(), microphone = MicrophoneBounds();
  const HudTint tint =
      game.hud->PaintHud("minimap", {speaker.x, speaker.y, speaker.width, microphone.Bottom() - speaker.y});
  if (gui::Repainting()) {
    DrawSpeaker();
    DrawMicrophone(microphone);
  }
  // Asked on each call, not just when repainting, as clicks come with other events.
  if (UiHitAreaV158(speaker, "speaker")) Toggle(Open::Speaker);
  if (UiHitAreaV158(microphone, "microphone")) Toggle(Open::Microphone);
}

void VoiceHud::DrawSpeaker() {
  DrawButton(SpeakerBounds(), false, connection ? connection->SpeakerMode() : 0,
             connection && connection->SpeakerActive());
}

void VoiceHud::DrawMicrophone(const Rect& r) {
  const bool records = connection && connection->Recording();
  DrawButton(r, true, connection ? connection->MicrophoneMode() : 0, records);
  // The bar lies 3 inside each edge, so it is 32 wide at a peak of 1 and 16 at 0.5.
  if (records) Fill({r.x + 3, r.Bottom() - 3, (r.width - 6) * connection->Peak(), 2}, level);
}

void VoiceHud::DrawButton(const Rect& r, bool microphone, int mode, bool active) {
  SkinSmallFrame(r);
  using Glyphs = QzVoiceGlyphs;
  // Active goes before chosen: a mode that is set but not at work yet shows as chosen.
  gui::Picture(r, &glyphs.Of(microphone, active ? Glyphs::active : mode > 0 ? Glyphs::chosen : Glyphs::off));
  if (mode == QzVoicePolicy::off) return;
  gui::Label({r.Right() - 12, r.y, 12, 14}, mode == QzVoicePolicy::party ? "P" : "•",
             Caption(10, Anchor::MiddleCenter));
}

// There it has a place where no panel has a button.
void VoiceHud::DrawOverPanels() {
  if (!gui::Repainting() || !connection || !connection->Recording()) return;
  const PanelRow* open = game.ui->panels.Row();
  // Draws the sign a second time, at the top of the safe canvas, if the panel covers the screen or
  // the centre of the usual button.
  if (open && (open->coversScreen || PanelCovers(MicrophoneBounds().Center())))
    DrawMicrophone({overPanels, SafeCanvas().y, buttonSize.x, buttonSize.y});
}

// ---- The menu

Rect VoiceHud::VoiceMenuBounds() const {
  const Rect speaker = SpeakerBounds(), safe = SafeCanvas();
  // Normally 6 to the left of the speaker button (198 - 192), but pushed back into the safe
  // canvas. That must be at least as large as the menu, or the bounds of the clamp would cross.
  return {std::clamp(speaker.x - besideSpeaker, safe.x, safe.Right() - menuSize.x),
          std::clamp(speaker.y, safe.y, safe.Bottom() - menuSize.y), menuSize.x, menuSize.y};
}

OverlayRow VoiceHud::Menu() {
  // The functions hold `this`, so the row mustn't be used after this object is gone. A dialogue
  // only hides the menu; voiceMenu stays, and the menu is there again afterwards.
  return {.place = Overlay::PanelList,
          .there = [this] { return voiceMenu != Open::None && !game.quests->DialogueShows(); },
          .covers = [this](Vec2 point) { return VoiceMenuBounds().Contains(point); },
          .draw = [this] { DrawMenu(); }};
}

void VoiceHud::DrawMenu() {
  const Rect r = VoiceMenuBounds();
  const bool speaker = voiceMenu == Open::Speaker;
  if (gui::Repainting()) {
    SkinSmallFrame(r);
    gui::Label({r.x + 10, r.y + 6, r.width - 20, 24},
               speaker ? LL("Hangszóró", "Speaker") : LL("Mikrofon", "Microphone"),
               Caption(14, Anchor::MiddleCenter));
  }
  int chosen = QzVoicePolicy::off;
  if (connection) chosen = speaker ? connection->SpeakerMode() : connection->MicrophoneMode();
  // The place in this list is the mode itself: 0 off, 1 nearby, 2 party. Another order here would
  // choose wrong modes.
  const std::string_view options[] = {LL("Ki", "Off"), LL("Mindenki", "Everyone"), LL("Csoport", "Party")};
  for (int i = 0; i < int(std::size(options)); ++i) {
    // The rows begin at 34, 80 and 126; the last ends at 168, within the menu's 184.
    const Rect place{r.x + 8, r.y + 34 + 46 * static_cast<float>(i), r.width - 16, 42};
    if (UiButtonV158(place, (i == chosen ? "✓ " : "") + std::string(options[i]))) return Choose(i);
  }
}

void VoiceHud::Choose(int mode) {
  // Any choice closes the menu, even one that is then refused; the old value still tells whose
  // menu it was.
  const bool speaker = std::exchange(voiceMenu, Open::None) == Open::Speaker;
  const bool done =
      connection && (speaker ? connection->SelectSpeaker(mode) : connection->SelectMicrophone(mode));
  // A failure to switch off isn't told. Without a connection the answer is that of a server that
  // isn't ready.
  if (!done && mode != QzVoicePolicy::off) Tell(VoiceError(connection ? connection->Error() : "server"));
  if (connection) observedVoiceError = connection->Error();
}
