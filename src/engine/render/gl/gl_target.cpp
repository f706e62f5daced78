#include "engine/render/gl/gl_target.h"

#include <bit>

namespace {

GLenum ColorFormat(const TargetOptions& options) {
  if (options.halfFloat) return GL_RGBA16F;
  return options.space == ColorSpace::Srgb ? GL_SRGB8_ALPHA8 : GL_RGBA8;
}

GLenum DepthFormat(int bits) { return bits <= 16 ? GL_DEPTH_COMPONENT16 : GL_DEPTH_COMPONENT24; }

void AttachDepth(const std::shared_ptr<GlContext>& context, GlRenderbuffer& depth, IVec2 size, int bits,
                 int samples) {
  depth = GlRenderbuffer(context);
  glBindRenderbuffer(GL_RENDERBUFFER, depth.Name());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, DepthFormat(bits), size.x, size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth.Name());
}

bool Complete() {
  return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE && glGetError() == GL_NO_ERROR;
}

}  // namespace

std::shared_ptr<GlTarget> MakeTarget(const std::shared_ptr<GlContext>& context, const RenderTexture& of) {
  const TargetOptions& options = of.Target();
  auto target = std::make_shared<GlTarget>();
  target->context = context;
  target->size = {of.Width(), of.Height()};
  target->colorFormat = ColorFormat(options);
  target->depthBits = options.depthBits;
  target->levels =
      options.mipmaps ? std::bit_width(static_cast<unsigned>(std::max(of.Width(), of.Height()))) : 1;

  target->texture = GlTexture(context);
  glBindTexture(GL_TEXTURE_2D, target->texture.Name());
  glTexStorage2D(GL_TEXTURE_2D, target->levels, target->colorFormat, of.Width(), of.Height());

  target->framebuffer = GlFramebuffer(context);
  glBindFramebuffer(GL_FRAMEBUFFER, target->framebuffer.Name());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target->texture.Name(), 0);
  if (options.depthBits > 0) AttachDepth(context, target->depth, target->size, options.depthBits, 0);
  if (!Complete()) return nullptr;

  // Nobody sees what the memory held before.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  return target;
}

bool AddSamples(GlTarget& target, int count) {
  const auto context = target.context.lock();
  GlTarget::Samples samples{.count = count};
  samples.framebuffer = GlFramebuffer(context);
  glBindFramebuffer(GL_FRAMEBUFFER, samples.framebuffer.Name());
  samples.color = GlRenderbuffer(context);
  glBindRenderbuffer(GL_RENDERBUFFER, samples.color.Name());
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, count, target.colorFormat, target.size.x, target.size.y);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, samples.color.Name());
  if (target.depthBits > 0) AttachDepth(context, samples.depth, target.size, target.depthBits, count);
  if (!Complete()) return false;
  target.samples = std::move(samples);
  return true;
}
