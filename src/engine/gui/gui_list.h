#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"
#include "engine/render/material.h"
#include "engine/render/texture.h"

// The interface's picture, made of quads alone, in pixels from the top left of its target.
// Colours are linear, 16 bits a channel, so that dark ones keep their shade.
struct GuiVertex {
  Vec2 position;
  Vec2 uv;
  uint16_t color[4];
};
static_assert(sizeof(GuiVertex) == 24);

struct GuiQuad {
  GuiVertex corners[4];  // around it: its triangles are 0 1 2 and 0 2 3
};

// What is drawn in one go, in the order of the batches.
struct GuiBatch {
  enum class Kind : uint8_t {
    Picture,  // texture times colour
    Glyphs,   // the colour, as far as GlyphCoverage of the texture's alpha says
    Opaque,   // as Picture, without blending
    Shaded    // through `material`, whose `_MainTex` is the texture
  };
  Handle<Texture> texture;  // none: it is gone, and nothing is drawn
  Rect clip;                // pixels, from the top left
  uint32_t first, count;    // quads
  Kind kind;
  Handle<Material> material{};
  int pass = 0;
};

struct GuiList {
  RenderTexture* target = nullptr;  // none: the screen
  std::vector<GuiQuad> quads;
  std::vector<GuiBatch> batches;

  void Clear() { target = nullptr, quads.clear(), batches.clear(); }
};

// For the shader that draws glyphs. Blending is linear, which makes dark letters thin and light ones
// fat; this gives them back the weight that their font has.
inline constexpr const char* glyphCoverageShader = R"(
float GlyphCoverage(float covered, vec3 color) {
  float light = sqrt(clamp(dot(color, vec3(0.2126, 0.7152, 0.0722)), 0.0, 1.0));
  return pow(covered, mix(0.65, 1.35, light));
}
)";
