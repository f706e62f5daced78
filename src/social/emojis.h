#pragma once
#include "ui/sprites.h"

// The small pictures that messages may hold, and the table from which the player picks one.
class Emojis {
 public:
  void Draw(int emoji, const Rect& rect);  // or its token, where there is no picture
  int Pick(const Rect& rect);              // 0: none yet

 private:
  SpriteCatalogue art{{.file = "ui/pc-social-v166/catalog.json", .warning = "QZ_SOCIAL166_ART_PENDING"}};
};
