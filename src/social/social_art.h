#pragma once
#include <string_view>

#include "ui/sprites.h"

// The art of the windows in which players write to each other.
class SocialArt {
 public:
  // A name lies on as much of its picture as there is room for; all others keep their shape. False: there is
  // no such picture, and nothing is drawn.
  bool SocialSpriteDrawV166(std::string_view key, const Rect& rect);
  // It is pressed by its caption, which shows where no picture says the same.
  bool SocialArtButtonV166(const Rect& rect, std::string_view key, std::string_view caption,
                           bool allowed = true);

 private:
  SpriteCatalogue art{{.file = "ui/pc-social-v166/catalog.json", .warning = "QZ_SOCIAL166_ART_PENDING"}};
};
