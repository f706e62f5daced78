#pragma once
#include <memory>
#include <string_view>

#include "engine/render/texture.h"

class Graphics;

// The game's skill icons are small. Here they become pictures that stay sharp on a large button.
struct QzHudGlyph {
  // The rows of the classes' own sheets aren't all of one height, as their catalogue says.
  static Rect SourceRectV140(std::string_view file, const Rect& part);

  // Throws what keeps it from being made.
  static std::unique_ptr<RenderTexture> Create(Graphics& graphics, Texture& source);
};
