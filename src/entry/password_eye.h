#pragma once
#include <memory>

#include "engine/render/texture.h"

// The button at a password that shows or hides it.
class PasswordEye {
 public:
  bool Press(const Rect& rect, bool open);  // draws it, too; true when it is pressed

 private:
  std::unique_ptr<Texture> eye208, eyeMasked208;  // once they were drawn
};
