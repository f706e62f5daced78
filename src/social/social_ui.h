#pragma once
#include <string>
#include <string_view>

#include "engine/base/math.h"

// Where the player meets others on the canvas.
struct QzSocialUiV166 {
  static Rect Target(const Rect& safe, int actions, bool health);  // the plate of a selected player
  static Rect TargetButton(const Rect& target, int actions, int index, bool health);

  static Rect Clamp(const Rect& rect, const Rect& safe);  // with a margin
  static Rect Whisper(const Rect& safe);                  // the window of private messages
  static Rect Resized(const Rect& window, Vec2 pulled, const Rect& safe);

  static bool Peer(std::string_view name);  // somebody may be called that
  static bool TeleportPeer(std::string_view name, std::string_view own);

  // Small pictures in messages, such as [:07:].
  static constexpr int emojis = 64;
  static constexpr size_t tokenLength = 6;
  static int EmojiAt(std::string_view text);  // that it begins with; 0: none
  static std::string EmojiToken(int emoji);
};
