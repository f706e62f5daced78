#pragma once
#include <optional>

#include "engine/render/gl/gl_picture.h"

// The device's side of a render texture.
struct GlTarget : GlPicture {
  IVec2 size{0};
  GLenum colorFormat = GL_RGBA8, depthFormat = GL_NONE;
  GlFramebuffer framebuffer;
  GlRenderbuffer depth;

  // The same picture with several samples for each pixel, once a camera has asked for them.
  struct Samples {
    int wanted = 1;
    GlFramebuffer framebuffer;  // none: the device has no such thing
    GlRenderbuffer color, depth;
    bool used = false;  // since ReleaseIdle
  };
  Samples samples;

  // What shaders read as depth while the real one is drawn into, once a camera has asked for it.
  struct DepthCopy {
    GlFramebuffer framebuffer;
    GlTexture texture;
  };
  std::optional<DepthCopy> depthCopy;

  void Bind() const { glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Name()); }
  bool BindSamples(int wanted);  // false: there is only one for each pixel
  void MergeSamples() const;     // into the picture
  GLuint CopyDepth(GlState& state, bool fromSamples);
  void ReleaseIdle();  // samples that nobody used since the last call

 private:
  Samples MakeSamples(int wanted) const;
};

GlTarget& SideOf(const RenderTexture& created);

// None when the device refuses.
std::shared_ptr<GlTarget> MakeTarget(GlState& state, const RenderTexture& of);
