/*
 * Works out where the social plates, windows and buttons lie, and tells which names and emoji
 * tokens are acceptable. It keeps no state, so the caller passes in the safe area each time.
 * Target sizes the plate of a selected player and TargetButton divides that plate again, so both
 * must arrive at the same number of columns.
 */
#include "social/social_ui.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"
#include "hud/element_boxes.h"

namespace {

constexpr float column = 140, row = 48, button = 132, buttonHeight = 44, edge = 24, narrowest = 440;
constexpr float margin = 8;
constexpr Vec2 leastWindow{480, 330};
constexpr size_t longestName = 24, shortestTravelName = 2;  // UTF-16 units

float Head(bool health) { return health ? 78 : 52; }
int Columns(float width) { return std::clamp(static_cast<int>((width - edge) / column), 1, 4); }

}  // namespace

// With a safe width of 1280 and 5 actions there are 4 columns and 2 rows: the width is 4 * 140 +
// 24 = 584, and below the head come 2 * 48 + 12 = 108.
Rect QzSocialUiV166::Target(const Rect& safe, int actions, bool health) {
  const int columns = Columns(safe.width - edge), rows = (actions + columns - 1) / columns;
  const float wanted = static_cast<float>(std::min(actions, columns)) * column + edge;
  const float width = std::min(safe.width - edge, std::max(narrowest, wanted));
  const float below = actions == 0 ? 8 : static_cast<float>(rows) * row + 12;
  return {safe.Center().x - width / 2, safe.y + 12, width, Head(health) + below};
}

// The last row's are in the middle, too.
Rect QzSocialUiV166::TargetButton(const Rect& target, int actions, int index, bool health) {
  const int columns = Columns(target.width), line = index / columns;
  const auto inRow = static_cast<float>(std::min(columns, actions - line * columns));
  // The gap of 8 after the last button is left out, so a row of one starts (140 - 8) / 2 = 66 left
  // of the middle.
  return {target.Center().x - (inRow * column - 8) / 2 + column * static_cast<float>(index % columns),
          target.y + Head(health) + 4 + row * static_cast<float>(line), button, buttonHeight};
}

// ---- Private messages

Rect QzSocialUiV166::Clamp(const Rect& r, const Rect& safe) {
  return QzHudV121Layout::Clamp(
      r, {safe.x + margin, safe.y + margin, safe.width - 2 * margin, safe.height - 2 * margin});
}

Rect QzSocialUiV166::Whisper(const Rect& safe) {
  return Clamp({safe.Center().x - 330, safe.y + 62, 660, 480}, safe);
}

Rect QzSocialUiV166::Resized(const Rect& r, Vec2 pulled, const Rect& safe) {
  const Vec2 size = glm::max(Vec2(r.width, r.height) + pulled, leastWindow);
  return Clamp({r.x, r.y, size.x, size.y}, safe);
}

bool QzSocialUiV166::Peer(std::string_view name) {
  if (name.empty() || IsLonger(name, longestName)) return false;
  // What lies beyond 0xFFFF would take two UTF-16 units and is refused, like spaces and control
  // characters.
  while (!name.empty())
    if (const char32_t c = TakeCharacter(name); IsControl(c) || IsWhiteSpace(c) || c > 0xFFFF) return false;
  return true;
}

// The name becomes part of a typed command, so quotes, slashes and semicolons are refused as well.
bool QzSocialUiV166::TeleportPeer(std::string_view name, std::string_view own) {
  return Peer(name) && Utf16Length(name) >= shortestTravelName && !SameIgnoringCase(name, own) &&
         name.find_first_of("\"'/;\\") == name.npos;
}

int QzSocialUiV166::EmojiAt(std::string_view text) {
  // The size is tested first, because substr throws when it starts past the end. [:07:] gives 7,
  // while [:00:] and [:65:] give 0.
  if (text.size() < tokenLength || !text.starts_with("[:") || text.substr(4, 2) != ":]") return 0;
  const int emoji = ParseDigits<int>(text.substr(2, 2)).value_or(0);
  return emoji <= emojis ? emoji : 0;
}

std::string QzSocialUiV166::EmojiToken(int emoji) { return "[:" + TwoDigits(emoji) + ":]"; }
