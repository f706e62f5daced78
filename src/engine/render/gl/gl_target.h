#pragma once
#include <optional>

#include "engine/render/gl/gl_objects.h"
#include "engine/render/texture.h"

// The device's side of any texture, render textures included.
struct GlPicture {
  virtual ~GlPicture() = default;

  GlTexture texture;
  std::weak_ptr<GlContext> context;
  int levels = 1;
  unsigned pixels = 0, sampling = 0;  // the revisions that it shows
};

// The device's side of a render texture.
struct GlTarget : GlPicture {
  IVec2 size{0};
  GLenum colorFormat = GL_RGBA8;
  int depthBits = 0;
  GlFramebuffer framebuffer;
  GlRenderbuffer depth;

  // The same picture with several samples for each pixel, once a camera has asked for them.
  struct Samples {
    int count;
    GlFramebuffer framebuffer{};
    GlRenderbuffer color{}, depth{};
  };
  std::optional<Samples> samples;
};

// None when the device refuses.
std::shared_ptr<GlTarget> MakeTarget(const std::shared_ptr<GlContext>& context, const RenderTexture& of);
bool AddSamples(GlTarget& target, int count);
