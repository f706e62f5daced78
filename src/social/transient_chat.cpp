/*
 * Picks what was just said out of successive chat documents and shows it over the world until it
 * fades. Observe compares the end of a document with the end of the one before, stamps the new
 * lines with the present time and drops the faded ones. Bounds and ChatOverlay work out the age of
 * a line from that stamp, so they need times from the same clock.
 */
#include "social/transient_chat.h"

#include <algorithm>

#include "session/chat_document.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr int talk = 0, shout = 6;  // types of lines
constexpr size_t mostCompared = 80, mostShown = 4;
constexpr double lasts = 10, fades = 3;   // s
constexpr Rect place{392, 457, 550, 23};  // of the oldest line, between the shortcuts and the skills
constexpr float beside = 6;               // the letters
constexpr LinearColor ground{0, 0, 0, 0.26f};
constexpr Color gold{1, 0.85f, 0.44f}, white{1, 1, 1};

Style Letters() {
  Style style = Caption(16, Anchor::MiddleLeft);
  style.wrap = false;
  style.bold = true;
  style.outline = readableOutline247;
  return style;
}

// The documents repeat what was said before, without numbers: as many of the last lines are new as don't
// continue those of the document before.
size_t NewLines(const std::vector<std::string>& before, const std::vector<std::string>& now) {
  // The longest overlap is tried first. Before a, b, c and now b, c, d: three don't match, two do,
  // so one line is new. With nothing before, all are new.
  size_t known = std::min(before.size(), now.size());
  while (known > 0 && !std::equal(before.end() - static_cast<ptrdiff_t>(known), before.end(), now.begin()))
    --known;
  return now.size() - known;
}

}  // namespace

float QzTransientChat::Alpha(double age) {
  // Full until 7 s, then falling: at 8.5 s it is (10 - 8.5) / 3 = 0.5. A time before the line came
  // gives 0, too.
  if (age < 0 || age >= lasts) return 0;
  return static_cast<float>(std::min(1.0, (lasts - age) / fades));
}

void QzTransientChat::Observe(const QzChat& chat, double now) {
  if (chat.sessionId != session) {
    *this = {};
    session = chat.sessionId;
    // Lines ahead of the compared part are counted here and the others below as fresh: of 100
    // messages, 20 now and 80 then.
    told = std::ssize(chat.messages) - std::min<int64_t>(mostCompared, std::ssize(chat.messages));
  }
  const std::span<const QzChatLine> all(chat.messages);
  const auto last = all.last(std::min(mostCompared, all.size()));
  std::vector<std::string> keys;
  // The type is part of the key, so the same words on another channel are another line.
  for (const QzChatLine& line : last) keys.push_back(std::to_string(line.type) + ':' + line.text);
  const size_t fresh = NewLines(previous, keys);
  previous = std::move(keys);
  told += static_cast<int64_t>(fresh);
  // There is one key for each line of last, so fresh can't exceed its size.
  for (const QzChatLine& line : last.last(fresh))
    if (line.type == talk || line.type == shout)
      lines.push_back({QzTextPolicy::Plain(line.text), line.type, now});
  std::erase_if(lines, [now](const Line& line) { return Alpha(now - line.at) == 0; });
  if (lines.size() > mostShown) lines.erase(lines.begin(), lines.end() - mostShown);
}

Rect QzTransientChat::Bounds(double now) const {
  Rect bounds{place.x, place.y, 0, 0};
  const Style style = Letters();
  for (const Line& line : lines) {
    // Faded lines take no height, just as ChatOverlay skips them before it moves down.
    if (Alpha(now - line.at) == 0) continue;
    const float width = gui::SizeOf(ServerText(line.text), style).x + 2 * beside;
    bounds.width = std::max(bounds.width, std::min(width, place.width));
    bounds.height += place.height;
  }
  return bounds;
}

void QzTransientChat::ChatOverlay(double now) const {
  if (!gui::Repainting()) return;
  Style style = Letters();
  Rect r = place;
  for (const Line& line : lines) {
    const gui::Keep keep;
    gui::color.a *= Alpha(now - line.at);
    if (gui::color.a <= 0) continue;
    Fill(r, ground);
    style.SetText(line.type == shout ? gold : white);
    gui::Label({r.x + beside, r.y, r.width - 2 * beside, r.height}, ServerText(line.text), style);
    r.y += r.height;
  }
}
