/*
 * Draws the window of private messages and turns taps and Return into calls on Whispers, which
 * holds the peer, the drafts and the typed recipient. Poll handles pulling the window and taps
 * beside it, while WhisperGUI draws title, conversation and draft from one rectangle. The emojis
 * or the conversations are drawn over it by DrawList, and the window takes no input meanwhile.
 * Text is typed in the ChatEditor, which reads and writes through the functions given to it when
 * it is opened.
 */
#include "social/whisper_window.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "hud/element_boxes.h"
#include "hud/hud.h"
#include "social/chat_editor.h"
#include "social/chat_feed.h"
#include "social/social_ui.h"
#include "social/whispers.h"
#include "ui/kit.h"
#include "ui/social_frame.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr LinearColor draftGround{0, 0, 0, 0.47f};
constexpr float threadStep = 44;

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
                // A peer chosen before the panel opens, as Whispers::Talk does, is kept.
                if (whispers.Peer().empty()) whispers.SelectNewest();
              },
          .gone = [this] { whispers.Leave(); },
          .back =
              [this] {
                // Each call closes one layer: the emojis first, and the conversations on the next
                // call. False means that neither was open.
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

void WhisperWindow::ForgetPlayer() {
  // The list of conversations isn't closed here, as Whispers::ForgetPlayer does that.
  frame.ForgetPlayer();
  whisperEmojiV166 = false;
}

// ---- Where it lies

bool WhisperWindow::ListOpen() const {
  return whispers.WhisperPanelOpen() && (whisperEmojiV166 || whispers.whisperThreadsV166);
}

// The place depends on the peer, so choosing another conversation can move the window.
Rect WhisperWindow::Window() const { return frame.WhisperFrameV166(whispers.Peer()); }

Rect WhisperWindow::WhisperThreadsRectV166(const Rect& f) const {
  // An empty inbox still gets room for one row. Three peers need 3 * 44 + 58 = 190 units; from
  // seven on the limit of 360 holds.
  const auto count = static_cast<float>(std::max<size_t>(1, whispers.Inbox().Peers().size()));
  return QzHudV121Layout::Clamp({f.x + 12, f.y + 96, 270, std::min(360.0f, count * threadStep + 58)},
                                SafeCanvas());
}

Rect WhisperWindow::WhisperEmojiRectV166(const Rect& f) {
  // Before clamping, the lower edge lies at f.Bottom() - 98, which is 7 above the button that
  // opens the emojis.
  return QzSocialUiV166::Clamp({f.Right() - 414, f.Bottom() - 508, 406, 410}, SafeCanvas());
}

bool WhisperWindow::WhisperUiHitV166(Vec2 point) const {
  if (!whispers.WhisperPanelOpen()) return false;
  // The list keeps its last rectangle after closing, so that counts only while one is open.
  return Window().Contains(point) || (ListOpen() && list.Contains(point));
}

void WhisperWindow::Poll() {
  const Mouse& pointer = game.GetEngine().input.GetMouse();
  const Vec2 point = ScreenToUI(pointer.position);
  frame.WhisperWindowPollV166(whispers.Peer(), whispers.WhisperPanelOpen());
  // A confirmation begun for one player must not carry over to the next, so it is dropped as soon
  // as the peer differs from that of the last frame.
  if (std::exchange(journeyTo, whispers.Peer()) != whispers.Peer()) journey.Forget();
  if (whispers.WhisperPanelOpen() && pointer.Pressed() && !WhisperUiHitV166(point))
    editor.CloseChatEditorV182();
}

// ---- What it shows

void WhisperWindow::WhisperGUI() {
  // Taken once, because a button may change the peer halfway through, and with it what Window()
  // returns.
  const Rect f = Window();
  const HudTint kept = game.hud->PaintHud("whisperWindow", f);
  // This also holds back UseKeyboard below, so Return can't send a message behind an open list.
  gui::enabled = gui::enabled && !ListOpen();
  SkinSmallFrame(f);
  DrawTitle(f);
  DrawConversation(f);
  DrawDraft(f);
  if (gui::enabled) UseKeyboard();
}

void WhisperWindow::DrawList() {
  // Stored before drawing, as WhisperUiHitV166 and the overlay's covers test against it. If both
  // lists are open, the emojis go first.
  list = whisperEmojiV166 ? WhisperEmojiRectV166(Window()) : WhisperThreadsRectV166(Window());
  const HudTint kept = game.hud->PaintHud("whisperWindow", list);
  whisperEmojiV166 ? WhisperEmojiGUIV166(list) : WhisperThreadsGUIV166(list);
}

void WhisperWindow::DrawTitle(const Rect& f) {
  art.SocialSpriteDrawV166("name", {f.x + 14, f.y + 10, f.width - 126, 36});
  if (whispers.Peer().empty()) {
    if (ChatInput({f.x + 19, f.y + 10, f.width - 228, 36}, whispers.whisperRecipientV166,
                  LL("Játékos neve…", "Player name…"), editor.Editing()))
      WriteRecipient();
    if (UiButtonV158({f.Right() - 206, f.y + 10, 92, 36}, LL("Rendben", "OK")))
      whispers.AcceptWhisperRecipientV166();
  } else {
    gui::Label({f.x + 21, f.y + 10, f.width - 140, 36}, QzTextPolicy::Plain(whispers.Peer()),
               Caption(18, Anchor::MiddleLeft));
  }
  if (art.SocialArtButtonV166({f.Right() - 104, f.y + 5, 44, 44}, "minimize", "–")) TryCloseJourneyPanel();
  // Closing does more than minimizing: CloseConversation drops the draft and hides the messages so
  // far. It also clears the peer, so the editor is closed ahead of it.
  if (art.SocialArtButtonV166({f.Right() - 54, f.y + 5, 44, 44}, "close", "×")) {
    editor.CloseChatEditorV182();
    whispers.CloseConversation();
    TryCloseJourneyPanel();
  }
}

void WhisperWindow::DrawConversation(const Rect& f) {
  if (UiButtonV158({f.x + 14, f.y + 56, 190, 38}, LL("Beszélgetések >", "Conversations >")))
    whispers.whisperThreadsV166 = true;
  // Without a peer, DrawTitle shows the field for a name instead of a title.
  if (UiButtonV158({f.x + 212, f.y + 56, 64, 38}, "+")) whispers.SelectWhisperPeer({});
  if (journey.Button({f.Right() - 178, f.y + 56, 162, 38}, LL("Teleport hozzá", "Teleport to player"),
                     LL("Igen, odamegyek", "Yes, go there"), whispers.Peer(), whispers.CanTeleport()))
    whispers.WhisperTeleportV166();
  // The rows end at f.Bottom() - 108, 7 above the ground of the draft. They are prepared from the
  // present peer, so a choice made by the buttons above shows at once.
  rows.DrawWhisperRowsV166({f.x + 16, f.y + 104, f.width - 30, f.height - 212});
}

void WhisperWindow::DrawDraft(const Rect& f) {
  // Draft() gives a view into the stored text, which sending or writing can remove; the copy stays
  // valid to the end.
  const std::string draft(whispers.Draft());  // each of the buttons may change it
  const bool somebody = !whispers.Peer().empty();
  Fill({f.x + 12, f.Bottom() - 101, f.width - 24, 69}, draftGround);
  const gui::Keep keep;
  // Without a peer there is nobody to keep a draft for, so the field and its buttons are off.
  gui::enabled = gui::enabled && somebody;
  if (ChatInput({f.x + 18, f.Bottom() - 95, f.width - 193, 56}, draft,
                LL("Írd ide az üzeneted…", "Write your message…"), somebody && editor.Editing()))
    WriteMessage();
  if (UiButtonV158({f.Right() - 169, f.Bottom() - 91, 46, 48}, ":)")) {
    // The editor and Add both write the draft, so the one is closed before the other can be used.
    editor.CloseChatEditorV182();
    whisperEmojiV166 = true;
  }
  const Rect send{f.Right() - 117, f.Bottom() - 91, 101, 48};
  if (art.SocialArtButtonV166(send, "send", LL("Küldés", "Send"), !game.offline && !IsBlank(draft))) Send();
  Text({f.x + 18, f.Bottom() - 29, f.width - 70, 22},
       Phrase("{} / {}", Utf16Length(draft), Whispers::longestMessage), 11, Anchor::MiddleRight);
  // The mark lies within WhisperFrame::Grip, which takes the pull; the two have to be moved
  // together.
  Text({f.Right() - 36, f.Bottom() - 32, 32, 28}, "◢", 23, Anchor::MiddleCenter);
}

void WhisperWindow::WhisperThreadsGUIV166(const Rect& r) {
  SocialFrameV166(r);
  Text({r.x + 12, r.y + 4, 206, 40}, LL("Beszélgetések", "Conversations"), 17);
  if (UiButtonV158({r.Right() - 47, r.y + 3, 44, 42}, "×")) whispers.whisperThreadsV166 = false;
  // A copy, since choosing a peer below changes the inbox while the rows are being drawn.
  const std::vector<std::string> peers = whispers.Inbox().Peers();
  // Height and gap add up to threadStep, from which WhisperThreadsRectV166 works out the room. The
  // ids come from the names, so they don't depend on the order of the peers.
  threads.Draw({r.x + 8, r.y + 52, r.width - 16, r.height - 60},
               {.count = peers.size(),
                .height = 42,
                .gap = threadStep - 42,
                .idOf = [&](size_t i) { return int64_t(std::hash<std::string>()(peers[i])); }},
               [&](size_t i, const Rect& row) {
                 const int unread = whispers.Inbox().Count(peers[i]);
                 const gui::Content name{unread > 0 ? Phrase("{} ({})", peers[i], unread) : peers[i]};
                 if (UiButtonV158(row, name, Theme().button)) whispers.SelectWhisperPeer(peers[i]);
               });
}

void WhisperWindow::WhisperEmojiGUIV166(const Rect& r) {
  SocialFrameV166(r);
  Text({r.x + 14, r.y + 4, r.width - 68, 38}, LL("Hangulatjelek", "Emojis"), 18);
  if (UiButtonV158({r.Right() - 47, r.y + 3, 44, 42}, "×")) whisperEmojiV166 = false;
  // Zero means that nothing was picked.
  if (const int emoji = emojis.Pick(r)) Add(emoji);
}

void WhisperWindow::UseKeyboard() {
  if (!ReturnPressed()) return;
  // Return opens the editor while there is nothing to use yet, and otherwise accepts the name or
  // sends the draft.
  if (whispers.Peer().empty())
    whispers.whisperRecipientV166.empty() ? WriteRecipient() : whispers.AcceptWhisperRecipientV166();
  else
    IsBlank(whispers.Draft()) ? WriteMessage() : Send();
}

// ---- What the player writes

void WhisperWindow::WriteRecipient() {
  // The functions hold this window by pointer, so it must outlive their use. Once a peer is
  // chosen, shows turns false.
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
  // The peer is captured by value, so text that arrives after a switch still goes to the draft of
  // the conversation it was typed for.
  editor.OpenChatEditorV182(
      {.hint = std::string(ChatEditor::MessageHint()),
       .longest = Whispers::longestMessage,
       .shows = [this, to = whispers.Peer()] { return whispers.WhisperPanelOpen() && whispers.Peer() == to; },
       .get = [this] { return std::string(whispers.Draft()); },
       .put = [this, to = whispers.Peer()](std::string text) { whispers.Write(to, std::move(text)); }});
}

void WhisperWindow::Send() {
  editor.CloseChatEditorV182();
  // After a refusal the draft is still there, and the list stays where the player scrolled it.
  if (whispers.SendWhisperMessage()) rows.JumpToLatest();
}

void WhisperWindow::Add(int emoji) {
  whisperEmojiV166 = false;
  const std::string text = std::string(whispers.Draft()) + QzSocialUiV166::EmojiToken(emoji);
  // The limit applies to the encoded bytes with the token already added. If it is exceeded or a
  // character can't be encoded, the draft stays as it was.
  const auto encoded = feed.Encoded(text);
  if (!encoded)
    SetMessage(
        LL("Nem támogatott karakter van a szövegben.", "Your text contains an unsupported character."));
  else if (encoded->size() > Whispers::longestMessage)
    SetMessage(LL("Az üzenet megtelt (240 bájt).", "The message is full (240 bytes)."));
  else
    whispers.Write(whispers.Peer(), text);
}
