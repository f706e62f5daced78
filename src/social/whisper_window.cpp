#include "social/whisper_window.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "hud/hud.h"
#include "social/chat_editor.h"
#include "social/chat_feed.h"
#include "social/social_ui.h"
#include "social/whispers.h"
#include "ui/kit.h"
#include "ui/text_policy.h"
#include "ui/ui.h"
#include "ui/window_layout.h"

namespace {

constexpr LinearColor ground{0.008f, 0.012f, 0.016f, 0.55f}, gripColor{0.55f, 0.42f, 0.22f};
constexpr float threadStep = 48;

// A window over the other one; true: it is closed.
bool OverlayFrame(const Rect& r, std::string_view title) {
  MobileFrame(r, {});
  gui::Label(QzPcWindowLayout::Caption(r), title, Theme().frameTitle);
  return PcWindowCloseButton(r);
}

}  // namespace

PanelRow WhisperWindow::Row() {
  return {.names = {Whispers::panel, "Üzenetek", "Beszélgetés"},
          .draw = [this] { WhisperGUI(); },
          .ownWindow = true,
          .coversHud = false,
          .bounds = [this] { return Window(); },
          .covers = [this](Vec2 point) { return WhisperUiHitV166(point); },
          .opened =
              [this](std::string_view) {
                whisperEmojiV166 = false;
                if (whispers.Peer().empty()) whispers.SelectNewest();
              },
          .gone = [this] { whispers.Leave(); },
          .back =
              [this] {
                return std::exchange(whisperEmojiV166, false) ||
                       std::exchange(whispers.whisperThreadsV166, false);
              }};
}

OverlayRow WhisperWindow::List() {
  return {.place = Overlay::PanelList,
          .there = [this] { return ListOpen(); },
          .covers = [this](Vec2 point) { return list.Contains(point) || Window().Contains(point); },
          .draw = [this] { DrawList(); }};
}

void WhisperWindow::ForgetWorld() {
  frame.ForgetWorld();
  whisperEmojiV166 = false;
}

// ---- Where it lies

bool WhisperWindow::ListOpen() const {
  return whispers.WhisperPanelOpen() && (whisperEmojiV166 || whispers.whisperThreadsV166);
}

Rect WhisperWindow::Window() const { return frame.WhisperFrameV166(whispers.Peer()); }

Rect WhisperWindow::WhisperThreadsRectV166(const Rect& f) const {
  const auto count = static_cast<float>(std::max<size_t>(1, whispers.Inbox().Peers().size()));
  return QzSocialUiV166::Clamp({f.x + 12, f.y + 54, 300, std::min(370.0f, count * threadStep + 66)},
                               SafeCanvas());
}

Rect WhisperWindow::WhisperEmojiRectV166(const Rect& f) {
  return QzSocialUiV166::Clamp({f.Right() - 414, f.Bottom() - 508, 406, 414}, SafeCanvas());
}

bool WhisperWindow::WhisperUiHitV166(Vec2 point) const {
  if (!whispers.WhisperPanelOpen()) return false;
  return Window().Contains(point) || (ListOpen() && list.Contains(point));
}

void WhisperWindow::Poll() {
  const Mouse& pointer = game.GetEngine().input.GetMouse();
  const Vec2 point = ScreenToUI(pointer.position);
  frame.WhisperWindowPollV166(whispers.Peer(), whispers.WhisperPanelOpen());
  if (std::exchange(journeyTo, whispers.Peer()) != whispers.Peer()) journey.Forget();
  if (whispers.WhisperPanelOpen() && pointer.Pressed() && !WhisperUiHitV166(point))
    editor.CloseChatEditorV182();
}

// ---- What it shows

void WhisperWindow::WhisperGUI() {
  const Rect f = Window();
  const HudTint kept = game.hud->PaintHud("whisperWindow", f);
  gui::enabled = gui::enabled && !ListOpen();
  MobileFrame(f, {});
  DrawTitle(f);
  DrawConversation(f);
  DrawDraft(f);
  if (gui::enabled) UseKeyboard();
}

void WhisperWindow::DrawList() {
  list = whisperEmojiV166 ? WhisperEmojiRectV166(Window()) : WhisperThreadsRectV166(Window());
  const HudTint kept = game.hud->PaintHud("whisperWindow", list);
  whisperEmojiV166 ? WhisperEmojiGUIV166(list) : WhisperThreadsGUIV166(list);
}

void WhisperWindow::DrawTitle(const Rect& f) {
  if (whispers.Peer().empty()) {
    if (ChatInput({f.x + 12, f.y + 8, f.width - 226, 42}, whispers.whisperRecipientV166,
                  LL("Játékos neve…", "Player name…"), editor.Editing()))
      WriteRecipient();
    if (UiButtonV158({f.Right() - 208, f.y + 8, 94, 42}, LL("Rendben", "OK")))
      whispers.AcceptWhisperRecipientV166();
  } else {
    art.SocialSpriteDrawV166("name", {f.x + 14, f.y + 8, f.width - 126, 40});
    Style style = Theme().frameTitle;
    style.anchor = Anchor::MiddleLeft;
    gui::Label({f.x + 24, f.y + 9, f.width - 140, 37}, QzTextPolicy::Plain(whispers.Peer()), style);
  }
  if (art.SocialArtButtonV166({f.Right() - 106, f.y + 7, 44, 44}, "minimize", "–")) TryCloseJourneyPanel();
  if (art.SocialArtButtonV166(QzPcWindowLayout::Close(f), "close", "×")) {
    editor.CloseChatEditorV182();
    whispers.CloseConversation();
    TryCloseJourneyPanel();
  }
}

void WhisperWindow::DrawConversation(const Rect& f) {
  const Style& button = Theme().button;
  if (UiButtonV158({f.x + 14, f.y + 58, 190, 42}, LL("Beszélgetések ›", "Conversations ›"), button))
    whispers.whisperThreadsV166 = true;
  if (UiButtonV158({f.x + 210, f.y + 58, 56, 42}, "+", button)) whispers.SelectWhisperPeer({});
  if (journey.Button({f.Right() - 194, f.y + 58, 180, 42}, LL("Teleport hozzá", "Teleport to player"),
                     LL("Igen, odamegyek", "Yes, take me there"), whispers.Peer(), whispers.CanTeleport()))
    whispers.WhisperTeleportV166();
  const Rect body{f.x + 14, f.y + 106, f.width - 28, f.height - 214};
  Fill(body, ground);
  rows.DrawWhisperRowsV166({body.x + 2, body.y + 4, body.width - 4, body.height - 8});
}

void WhisperWindow::DrawDraft(const Rect& f) {
  const std::string draft(whispers.Draft());  // each of the buttons may change it
  const float top = f.Bottom() - 102;
  const bool somebody = !whispers.Peer().empty();
  const gui::Keep keep;
  gui::enabled = gui::enabled && somebody;
  if (ChatInput({f.x + 14, top, f.width - 204, 66}, draft, LL("Írd ide az üzeneted…", "Write your message…"),
                somebody && editor.Editing()))
    WriteMessage();
  if (UiButtonV158({f.Right() - 182, top + 6, 50, 54}, ":)")) {
    editor.CloseChatEditorV182();
    whisperEmojiV166 = true;
  }
  const Rect send{f.Right() - 124, top + 6, 110, 54};
  if (art.SocialArtButtonV166(send, "send", LL("Küldés", "Send"), !game.offline && !IsBlank(draft))) Send();
  Text({f.x + 18, f.Bottom() - 34, f.width - 70, 26},
       Phrase("{} / {}", Utf16Length(draft), Whispers::longestMessage), 14, Anchor::MiddleRight);
  const Rect grip = WhisperFrame::Grip(f);
  for (const Vec2& dot : {Vec2(0, 0), Vec2(1, 0), Vec2(2, 0), Vec2(0, 1), Vec2(1, 1), Vec2(0, 2)})
    Fill({grip.Right() - 10 - 8 * dot.x, grip.Bottom() - 10 - 8 * dot.y, 4, 4}, gripColor);
}

void WhisperWindow::WhisperThreadsGUIV166(const Rect& r) {
  if (OverlayFrame(r, LL("Beszélgetések", "Conversations"))) whispers.whisperThreadsV166 = false;
  const std::vector<std::string> peers = whispers.Inbox().Peers();
  threads.Draw({r.x + 10, r.y + 56, r.width - 20, r.height - 66},
               {.count = peers.size(),
                .height = threadStep - 4,
                .gap = 4,
                .idOf = [&](size_t i) { return int64_t(std::hash<std::string>()(peers[i])); }},
               [&](size_t i, const Rect& row) {
                 const int unread = whispers.Inbox().Count(peers[i]);
                 const gui::Content name{unread > 0 ? Phrase("{} ({})", peers[i], unread) : peers[i]};
                 if (UiButtonV158(row, name, Theme().button)) whispers.SelectWhisperPeer(peers[i]);
               });
}

void WhisperWindow::WhisperEmojiGUIV166(const Rect& r) {
  if (OverlayFrame(r, LL("Hangulatjelek", "Emojis"))) whisperEmojiV166 = false;
  if (const int emoji = emojis.Pick(r)) Add(emoji);
}

void WhisperWindow::UseKeyboard() {
  if (!ReturnPressed()) return;
  if (whispers.Peer().empty())
    whispers.whisperRecipientV166.empty() ? WriteRecipient() : whispers.AcceptWhisperRecipientV166();
  else
    IsBlank(whispers.Draft()) ? WriteMessage() : Send();
}

// ---- What the player writes

void WhisperWindow::WriteRecipient() {
  editor.OpenChatEditorV182(
      {.hint = std::string(LL("Címzett", "Recipient")),
       .longest = Whispers::longestName,
       .name = true,
       .shows = [this] { return whispers.WhisperPanelOpen() && whispers.Peer().empty(); },
       .get = [this] { return whispers.whisperRecipientV166; },
       .put = [this](std::string text) { whispers.whisperRecipientV166 = std::move(text); },
       .done = [this] { whispers.AcceptWhisperRecipientV166(); }});
}

void WhisperWindow::WriteMessage() {
  editor.OpenChatEditorV182(
      {.hint = std::string(ChatEditor::MessageHint()),
       .longest = Whispers::longestMessage,
       .shows = [this, to = whispers.Peer()] { return whispers.WhisperPanelOpen() && whispers.Peer() == to; },
       .get = [this] { return std::string(whispers.Draft()); },
       .put = [this, to = whispers.Peer()](std::string text) { whispers.Write(to, std::move(text)); }});
}

void WhisperWindow::Send() {
  editor.CloseChatEditorV182();
  if (whispers.SendWhisperMessage()) rows.JumpToLatest();
}

void WhisperWindow::Add(int emoji) {
  whisperEmojiV166 = false;
  const std::string text = std::string(whispers.Draft()) + QzSocialUiV166::EmojiToken(emoji);
  const auto encoded = feed.Encoded(text);
  if (!encoded)
    SetMessage(
        LL("Nem támogatott karakter van a szövegben.", "Your text contains an unsupported character."));
  else if (encoded->size() > Whispers::longestMessage)
    SetMessage(LL("Az üzenet megtelt (240 bájt).", "The message is full (240 bytes)."));
  else
    whispers.Write(whispers.Peer(), text);
}
