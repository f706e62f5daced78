#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"
#include "engine/render/texture.h"

// The interface's picture as triangles, in pixels from the top left of its target.
// Colours are linear, 16 bits a channel, so that dark ones keep their shade.
struct GuiVertex {
  Vec2 position;
  Vec2 uv;
  uint16_t color[4];
};
static_assert(sizeof(GuiVertex) == 24);

struct GuiBatch {
  enum class Kind : uint8_t {
    Picture,  // texture times colour
    Glyphs,   // the font atlas: its alpha times colour
    Opaque    // as Picture, without blending
  };
  Handle<Texture> texture;  // none: plain colour
  Rect clip;                // pixels, from the top left
  uint32_t first, count;    // indices
  Kind kind;
};

struct GuiList {
  RenderTexture* target = nullptr;  // none: the screen
  std::vector<GuiVertex> vertices;
  std::vector<uint32_t> indices;
  std::vector<GuiBatch> batches;
};
