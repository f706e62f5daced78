#pragma once
#include <optional>

#include "engine/render/gl/gl_state.h"
#include "engine/render/texture.h"

// What the quality setting says about reading textures.
struct SamplingLimits {
  int mipLimit = 0, mostAnisotropy = 1;  // 0: the device has none
  bool operator==(const SamplingLimits&) const = default;
};

// The device's side of any texture, render textures included.
struct GlPicture {
  virtual ~GlPicture() = default;

  std::weak_ptr<GlContext> context;
  GlTexture texture;  // none: the device refused it
  GLenum kind = GL_TEXTURE_2D;
  int levels = 1;
  unsigned pixelsShown = 0;              // their revision
  std::optional<SamplingLimits> limits;  // none: it hasn't been drawn with yet
};

std::shared_ptr<GlPicture> MakePicture(GlState& state, const Texture& of);
void Refresh(GlState& state, GlPicture& picture, Texture& from, SamplingLimits limits);
