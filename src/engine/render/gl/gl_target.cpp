/*
 * Creates and looks after the framebuffers behind a render texture: the picture itself, a version
 * with several samples for each pixel, and a copy of its depth. Drawing goes into the samples
 * after `BindSamples` gives true, and `MergeSamples` then brings the colours into the picture.
 * Samples and depth copy are made on first demand with the picture's size and formats, which the
 * copies between them rely on.
 */
#include "engine/render/gl/gl_target.h"

#include <algorithm>

namespace {

GLenum ColorFormat(const TargetOptions& options) {
  if (options.halfFloat) return GL_RGBA16F;
  return options.space == ColorSpace::Srgb ? GL_SRGB8_ALPHA8 : GL_RGBA8;
}

GLenum DepthFormat(int bits) {
  if (bits == 0) return GL_NONE;
  return bits <= 16 ? GL_DEPTH_COMPONENT16 : GL_DEPTH_COMPONENT24;
}

// Attaches to whatever framebuffer is bound, so the caller binds one first. With 0 samples the
// buffer is an ordinary one.
GlRenderbuffer Attach(const std::shared_ptr<GlContext>& context, GLenum where, GLenum format, IVec2 size,
                      int samples) {
  GlRenderbuffer buffer(context);
  glBindRenderbuffer(GL_RENDERBUFFER, buffer.Name());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer.Name());
  return buffer;
}

bool Complete() {
  const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
  // Errors are asked for first, so that they are taken even when the framebuffer is incomplete.
  // They also tell of a refused storage call.
  return !TakeGlErrors() && complete;
}

void CopyBetween(const GlFramebuffer& from, const GlFramebuffer& to, IVec2 size, GLbitfield what) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from.Name());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.Name());
  // The scissor would cut the copy as well. Afterwards the bindings stay on these two
  // framebuffers, so further drawing needs its own target bound again.
  glDisable(GL_SCISSOR_TEST);
  glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, what, GL_NEAREST);
}

}  // namespace

GlTarget& SideOf(const RenderTexture& created) {
  // Neither cast checks anything: the device side has to exist already and be a `GlTarget`.
  return static_cast<GlTarget&>(*static_cast<GlPicture*>(created.deviceSide.get()));
}

std::shared_ptr<GlTarget> MakeTarget(GlState& state, const RenderTexture& of) {
  const auto& context = state.Context();
  auto target = std::make_shared<GlTarget>();
  target->context = context;
  target->size = {of.Width(), of.Height()};
  target->colorFormat = ColorFormat(of.Target());
  target->depthFormat = DepthFormat(of.Target().depthBits);
  target->levels = of.Levels();

  target->texture = GlTexture(context);
  state.BindForUpload(GL_TEXTURE_2D, target->texture.Name());
  glTexStorage2D(GL_TEXTURE_2D, target->levels, target->colorFormat, of.Width(), of.Height());

  target->framebuffer = GlFramebuffer(context);
  target->Bind();
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->texture.Name(), 0);
  if (target->depthFormat)
    target->depth = Attach(context, GL_DEPTH_ATTACHMENT, target->depthFormat, target->size, 0);
  if (!Complete()) return nullptr;

  // Nobody sees what the memory held before.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  return target;
}

GlTarget::Samples GlTarget::MakeSamples(int wanted) const {
  GLint most = 0;
  glGetInternalformativ(GL_RENDERBUFFER, colorFormat, GL_SAMPLES, 1, &most);
  const int count = std::min(wanted, most);
  // A wish for 8 where the device has 4 gives 4. Below 2 the result has no framebuffer but still
  // records the wish.
  if (count < 2) return {.wanted = wanted, .framebuffer = {}, .color = {}, .depth = {}};

  const auto owner = context.lock();
  Samples made{.wanted = wanted, .framebuffer = GlFramebuffer(owner), .color = {}, .depth = {}};
  glBindFramebuffer(GL_FRAMEBUFFER, made.framebuffer.Name());
  made.color = Attach(owner, GL_COLOR_ATTACHMENT0, colorFormat, size, count);
  if (depthFormat) made.depth = Attach(owner, GL_DEPTH_ATTACHMENT, depthFormat, size, count);
  if (!Complete()) made.framebuffer = {};
  return made;
}

bool GlTarget::BindSamples(int wanted) {
  if (wanted < 2) return false;
  if (samples.wanted != wanted) samples = MakeSamples(wanted);
  // Marked even after a refusal, so that `ReleaseIdle` keeps the record and the same wish isn't
  // tried again at each call.
  samples.used = true;
  if (!samples.framebuffer) return false;
  glBindFramebuffer(GL_FRAMEBUFFER, samples.framebuffer.Name());
  return true;
}

void GlTarget::MergeSamples() const {
  CopyBetween(samples.framebuffer, framebuffer, size, GL_COLOR_BUFFER_BIT);
}

void GlTarget::ReleaseIdle() {
  // The first call after a use only clears the mark; a second one without a use in between frees
  // the samples.
  if (!samples.used) samples = {};
  samples.used = false;
}

// Gives 0 when the target has no depth. `fromSamples` needs samples that `BindSamples` has made.
GLuint GlTarget::CopyDepth(GlState& state, bool fromSamples) {
  if (!depthFormat) return 0;
  if (!depthCopy) {
    const auto owner = context.lock();
    depthCopy = DepthCopy{GlFramebuffer(owner), GlTexture(owner)};
    state.BindForUpload(GL_TEXTURE_2D, depthCopy->texture.Name());
    // The same format as the source, because depth can only be copied between equal formats.
    glTexStorage2D(GL_TEXTURE_2D, 1, depthFormat, size.x, size.y);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      glTexParameteri(GL_TEXTURE_2D, filter, GL_NEAREST);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
      glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, depthCopy->framebuffer.Name());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depthCopy->texture.Name(), 0);
  }
  CopyBetween(fromSamples ? samples.framebuffer : framebuffer, depthCopy->framebuffer, size,
              GL_DEPTH_BUFFER_BIT);
  return depthCopy->texture.Name();
}
