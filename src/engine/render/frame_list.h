#pragma once
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/gui/gui_list.h"
#include "engine/render/camera.h"
#include "engine/render/command_buffer.h"
#include "engine/render/light.h"
#include "engine/render/mesh.h"

// Everything that one frame draws, as plain data. Tests read it; the graphics device draws it.
// Colours are linear here. What the pointers name is there until the frame ends.

struct DrawItem {
  Mesh* mesh;  // lines, trails and particles have one too, made for this frame
  IndexRange range;
  Material* material;
  const PropertySet* overrides;  // may be none
  Mat4 place;
  Bounds bounds;    // in the world
  uint32_t lights;  // bit i: light i of the view reaches its layer
  bool mirrored;    // the place turns the triangles over
  bool receivesShadows;
};
using DrawItems = std::vector<const DrawItem*>;  // in the order of drawing

struct ShadowView {
  Mat4 worldToShadow;  // to 0..1 on all axes
  Mat4 view, projection;
  int resolution;  // pixels of its own square map's side
  float until;     // m from the camera, along its view
  DrawItems casters;
};

inline constexpr size_t mostLightsInView = 4;

// Only the first light of a view throws shadows.
struct LightInView {
  Vec3 direction;  // towards the light
  Color color;     // with the intensity
  uint32_t layers;
  float shadowStrength = 0;  // 0: none
  float shadowBias = 0, shadowNormalBias = 0;
  bool softShadows = false;
  std::vector<ShadowView> shadows;  // one for each cascade
};

// One camera's picture.
struct ViewList {
  std::string name;       // the camera node's
  RenderTexture* target;  // none: the screen
  Rect viewport;          // pixels, from the bottom left
  ClearMode clear;
  Color background;
  Material* sky;
  Mat4 view, projection;
  Vec3 eye;
  bool facesInverted;  // Graphics::invertFaces was on
  bool wantsDepth;
  int samples;
  float time;  // s since start-up, for surfaces that move
  Ambient ambient;
  Fog fog;
  std::vector<LightInView> lights;
  DrawItems opaque, transparent;
  std::vector<const CommandBuffer*> beforeAlpha, afterAlpha;
};

// One full-screen pass: `source` through a material onto `target`.
struct CopyItem {
  Texture* source;
  RenderTexture* target;  // none: the screen
  Material* material;     // none: a plain copy
  int pass;
};

using FrameItem = std::variant<ViewList, CopyItem, GuiList>;

struct FrameList {
  std::vector<FrameItem> items;

  const ViewList* View(std::string_view cameraName) const;  // none if that camera didn't draw
};
