/*
 * Shows the public chat as a filtered list and sends what the player writes. PcPublicChatGUI draws
 * the channel buttons, the lines and the input in turn; PrepareLines filters and measures the
 * messages again when the feed or a filter has changed, and DrawLines scrolls through the result.
 * The input field, the editor and SendPublicMessage work on the same publicDraft, which is cleared
 * after a successful send or when the player is forgotten.
 */
#include "social/public_chat.h"

#include <algorithm>

#include "engine/text/unicode.h"
#include "game/game.h"
#include "session/chat_document.h"
#include "social/chat_editor.h"
#include "social/chat_feed.h"
#include "social/transient_chat.h"
#include "social/whispers.h"
#include "ui/notice_feed.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Csevegés";
constexpr LinearColor ground{0.008f, 0.012f, 0.016f, 0.86f};
constexpr float barRoom = 38;
constexpr int longestMessage = 250;  // UTF-16 units

std::string_view ChannelName(int channel) {
  switch (channel) {
    case 3:
      return LL("Csoport", "Party");
    case 4:
      return LL("Céh", "Guild");
    case 6:
      return LL("Hívás", "Shout");
    default:
      return LL("Normál", "Normal");
  }
}

// Measuring and drawing both start from this style, so a line gets the height its text needs. The
// object is shared and set anew by each call: copy it before changing it, as DrawLines does for
// the colour.
const Style& LineStyle() {
  static Style style;
  style = Caption(15, Anchor::UpperLeft);
  style.clip = false;
  return style;
}

}  // namespace

bool QzPcChatPolicy::SendChannel(int type) { return std::ranges::find(Channels, type) != std::end(Channels); }

// System lines pass by their own policy and ignore the channel chosen. For the rest, type 3 with
// channel 0 selected shows if all is true and is hidden if not.
bool QzPcChatPolicy::Visible(int type, std::string_view text, int selected, bool all) {
  if (QzEnglish222::IsSystemChannel(type)) return QzMobileNoticePolicy281::Chat(type, text);
  return SendChannel(type) && (all || type == selected);
}

// Over the shortcuts, or over the phone's keyboard.
Rect QzPcChatPolicy::Window(float keyboardHeight) {
  // Without a keyboard 708 is cut to 654, giving a window 400 high from 254. A keyboard of 400
  // puts the bottom at 308 and leaves 292, from 16 down. From 438 on the bottom stays at 270, so
  // that 254 remain.
  const float bottom = std::clamp(720 - keyboardHeight - 12, 270.0f, 654.0f);
  const float height = std::min(bottom - 16, 400.0f);
  return {18, bottom - height, 902, height};
}

Color QzPcChatPolicy::TextColour(int type) {
  switch (type) {
    case 1:
    case 2:
      return {1, 0.72f, 0.43f};
    case 3:
      return {0.64f, 0.9f, 1};
    case 4:
      return {0.8f, 0.69f, 1};
    case 6:
      return {1, 0.84f, 0.49f};
    default:
      return {0.92f, 0.93f, 0.9f};
  }
}

PanelRow PublicChat::Row() {
  // Bounds are a callback because the window moves and shrinks with the keyboard while it is open.
  return {.names = {panel},
          .draw = [this] { PcPublicChatGUI(); },
          .bounds = [this] { return QzPcChatPolicy::Window(editor.KeyboardHeight()); },
          .opened = [this](std::string_view) { list = {}; }};
}

void PublicChat::ForgetPlayer() {
  publicDraft.clear();
  chatChannel = 0;
  publicAll = true;
  // The key and the lines are dropped together. With the key alone reset, a later equal one would
  // make PrepareLines return early and leave the earlier player's lines in place.
  shown = {};
  lines.clear();
}

void PublicChat::PcPublicChatGUI() {
  const Rect w = PanelBounds();
  DrawChannels(w);
  // The list ends 74 above the window's bottom, and the input begins 62 above it, so 12 lie
  // between. A window 400 high gives the list 228.
  DrawLines({w.x + 14, w.y + 98, w.width - 28, std::max(65.0f, w.height - 172)});
  if (ChatInput({w.x + 14, w.Bottom() - 62, w.width - 179, 45}, publicDraft,
                LL("Írj üzenetet…", "Write a message…"), editor.Editing()))
    Write();
  // The same condition enables the button and decides what Return does: it sends a draft that is
  // ready, and otherwise opens the editor.
  const bool ready = !game.offline && !IsBlank(publicDraft);
  if (PagedButton({w.Right() - 151, w.Bottom() - 62, 137, 45}, LL("Küldés", "Send"), ready))
    SendPublicMessage();
  if (ReturnPressed()) ready ? SendPublicMessage() : Write();
}

void PublicChat::DrawChannels(const Rect& w) {
  float x = w.x + 14;
  for (const int channel : QzPcChatPolicy::Channels) {
    const std::string name(ChannelName(channel));
    if (UiButtonV158({x, w.y + 55, 128, 33}, channel == chatChannel ? "• " + name : name)) {
      chatChannel = channel;
      // Another channel or filter gives another set of lines, so the old scroll place is dropped
      // with it.
      list = {};
    }
    x += 135;
  }
  if (UiButtonV158({w.x + 564, w.y + 55, 126, 33},
                   publicAll ? LL("Minden", "All") : LL("Csatorna", "Channel"))) {
    publicAll = !publicAll;
    list = {};
  }
  if (UiButtonV158({w.x + 699, w.y + 55, 175, 33}, LL("Suttogás", "Whisper"))) OpenPanel(Whispers::panel);
}

void PublicChat::PrepareLines(float width) {
  // All that decides the lines' content is in this key. The chat is compared by pointer, so a new
  // snapshot counts as a change even if its text is equal. The width isn't part of it: Window
  // gives 902 for any keyboard height.
  Shown now{feed.Newest(), chatChannel, publicAll, InEnglish()};
  if (now == shown) return;
  shown = std::move(now);
  lines.clear();
  if (!shown.chat) return;
  // Numbers the messages so that the last one gets told.Told(). With 120 told and 50 in the feed
  // they run from 71 to 120.
  int64_t id = told.Told() - std::ssize(shown.chat->messages);
  for (const QzChatLine& line : shown.chat->messages) {
    // Counted before the filter, so hidden messages use up their numbers and a line keeps its id
    // when the channel or filter changes.
    ++id;
    const std::string_view text =
        QzEnglish222::IsSystemChannel(line.type) ? ServerText(line.text) : std::string_view(line.text);
    if (!QzPcChatPolicy::Visible(line.type, text, chatChannel, publicAll)) continue;
    std::string plain = QzTextPolicy::Plain(text);
    // Text up to 18 high gets the least height of 24; text 40 high gets 46.
    const float height = std::max(24.0f, gui::HeightOf(plain, LineStyle(), width) + 6);
    lines.push_back({id, std::move(plain), QzPcChatPolicy::TextColour(line.type), height});
  }
}

void PublicChat::DrawLines(const Rect& v) {
  Fill(v, ground);
  // The text leaves this room at the right. The same width must go to measuring and to the labels
  // below, or the lines would wrap differently from their heights.
  const float width = v.width - barRoom;
  PrepareLines(width);
  list.Draw({v.x, v.y + 6, v.width, v.height - 12},
            {.count = lines.size(),
             .heightOf = [this](size_t i) { return lines[i].height; },
             .gap = 0,
             .idOf = [this](size_t i) { return lines[i].id; },
             .followsEnd = true},
            [&](size_t i, const Rect& r) {
              Style style = LineStyle();
              style.SetText(lines[i].color);
              gui::Label({r.x + 7, r.y, width, r.height}, lines[i].text, style);
            });
}

void PublicChat::Write() {
  // The editor reads and writes publicDraft through these callbacks, so what it puts is there for
  // the input field and for sending. They hold this and must not be called after the chat is gone.
  editor.OpenChatEditorV182({.hint = std::string(ChatEditor::MessageHint()),
                             .longest = longestMessage,
                             .shows = [this] { return game.panel == panel; },
                             .get = [this] { return publicDraft; },
                             .put = [this](std::string text) { publicDraft = std::move(text); }});
}

void PublicChat::SendPublicMessage() {
  editor.CloseChatEditorV182();
  if (IsBlank(publicDraft)) return;
  // Text that can't be encoded or sent returns before the draft is cleared, so the player can
  // correct it or try again.
  const auto line = feed.Encoded(publicDraft);
  if (!line)
    return SetMessage(
        LL("Nem támogatott karakter van a szövegben.", "Your text contains an unsupported character."));
  if (!feed.Say(chatChannel, *line))
    return SetMessage(LL("Az üzenet nem lett elküldve; a szöveget megőriztük.",
                         "Message was not sent; your text has been kept."));
  publicDraft.clear();
  list = {};
}
