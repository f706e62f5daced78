#pragma once
#include "social/social_art.h"

// The small pictures that messages may hold, and the table from which the player picks one.
class Emojis {
 public:
  explicit Emojis(SocialArt& art) : art(art) {}

  void Draw(int emoji, const Rect& rect);  // or its token, where there is no picture
  int Pick(const Rect& rect);              // 0: none yet

 private:
  SocialArt& art;
};
