#pragma once
#include <map>
#include <string>

#include "engine/base/math.h"
#include "ui/pictures.h"

// The small pictures that messages may hold, and the table from which the player picks one.
class Emojis {
 public:
  void Draw(int emoji, const Rect& rect);  // or its token, where there is no picture
  int Pick(const Rect& rect);              // 0: none yet

 private:
  void Read();

  std::map<std::string, AtlasSprite> socialSpritesV166;
  bool socialArtReadV166 = false;
};
