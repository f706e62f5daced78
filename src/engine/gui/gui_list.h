#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/math.h"
#include "engine/render/material.h"
#include "engine/render/texture.h"

// The interface's picture, made of quads alone, in pixels from the top left of its target.
// Colours are linear, 16 bits a channel, so that dark ones keep their shade.
//
// Thousands of quads are made in each frame and written at once, so they don't begin as zero.
struct GuiVertex {
  struct Point {
    float x, y;
    Point() = default;
    Point(Vec2 point) : x(point.x), y(point.y) {}
    operator Vec2() const { return {x, y}; }
  };
  Point position, uv;
  uint16_t color[4];
};
static_assert(sizeof(GuiVertex) == 24);

struct GuiQuad {
  GuiQuad() {}
  GuiVertex corners[4];  // around it: its triangles are 0 1 2 and 0 2 3
};

// What is drawn in one go, in the order of the batches: texture times colour, blended by its alpha.
struct GuiBatch {
  Handle<Texture> texture;      // none: it is gone, and nothing is drawn
  Rect clip;                    // pixels, from the top left
  uint32_t first, count;        // quads
  bool opaque = false;          // the alpha doesn't count
  Handle<Material> material{};  // none: the interface's own shader; else this one's, with `_MainTex` set
  int pass = 0;                 // of the material
};

struct GuiList {
  RenderTexture* target = nullptr;  // none: the screen
  std::vector<GuiQuad> quads;
  std::vector<GuiBatch> batches;

  void Clear() { target = nullptr, quads.clear(), batches.clear(); }
};
