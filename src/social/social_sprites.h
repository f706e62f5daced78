#pragma once
#include <string>
#include <vector>

inline constexpr const char* socialArtFile = "ui/pc-social-v166/catalog.json";

// Pictures for messages, and which part of a file each is, in pixels from the top left. Emojis are "emoji1"
// and so on.
struct SocialSpriteV166 {
  std::string key, file;
  int left = 0, top = 0, right = 0, bottom = 0;
};

struct SocialArtV166 {
  int schema = 0;
  std::vector<SocialSpriteV166> sprites;
};
