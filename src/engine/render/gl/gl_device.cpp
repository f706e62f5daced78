#include "engine/render/gl/gl_device.h"

#include "engine/base/errors.h"
#include "engine/engine.h"

namespace {

constexpr TargetOptions screenOptions{.depthBits = 24};

std::string Text(GLenum what) { return reinterpret_cast<const char*>(glGetString(what)); }

int Number(GLenum what) {
  GLint number = 0;
  glGetIntegerv(what, &number);
  return number;
}

GlTarget* SideOf(const RenderTexture& texture) {
  return static_cast<GlTarget*>(static_cast<GlPicture*>(texture.deviceSide.get()));
}

}  // namespace

std::unique_ptr<GraphicsDevice> MakeGraphicsDevice(const EngineOptions& options) {
  return std::make_unique<GlDevice>(options.window ? OpenWindow(options) : OffScreenContext(options.size));
}

GlDevice::GlDevice(std::shared_ptr<GlContext> drawIn) : context(std::move(drawIn)) {
  const std::string extensions = Text(GL_EXTENSIONS);
  facts = {.deviceName = Text(GL_RENDERER),
           .api = Text(GL_VERSION),
           .largestTexture = Number(GL_MAX_TEXTURE_SIZE),
           .halfFloatTargets = extensions.find("GL_EXT_color_buffer_") != std::string::npos,
           .depthTextures = true,
           .volumeTextures = true};
}

bool GlDevice::Create(RenderTexture& target) {
  if (IsCreated(target)) return true;
  context->MakeCurrent();
  const std::shared_ptr<GlPicture> made = MakeTarget(context, target);
  target.deviceSide = made;
  return made != nullptr;
}

bool GlDevice::IsCreated(const RenderTexture& target) const {
  return target.deviceSide && SideOf(target)->context.lock() == context;
}

GlTarget& GlDevice::TargetOf(const RenderTexture* texture) {
  if (!texture) {
    const IVec2 size = context->Size();
    if (!screen || IVec2(screen->Width(), screen->Height()) != size)
      screen = std::make_unique<RenderTexture>(size.x, size.y, screenOptions, "the screen");
    texture = screen.get();
  }
  if (!Create(const_cast<RenderTexture&>(*texture)))
    throw InvalidOperationError("The graphics device refuses the target \"" + texture->name + "\"");
  return *SideOf(*texture);
}

void GlDevice::MakeMipmaps(RenderTexture& target) {
  context->MakeCurrent();
  glBindTexture(GL_TEXTURE_2D, TargetOf(&target).texture.Name());
  glGenerateMipmap(GL_TEXTURE_2D);
}

std::vector<Color32> GlDevice::ReadPixels(const RenderTexture* texture) {
  context->MakeCurrent();
  const GlTarget& target = TargetOf(texture);
  std::vector<Color32> pixels(static_cast<size_t>(target.size.x) * static_cast<size_t>(target.size.y));
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer.Name());
  glReadPixels(0, 0, target.size.x, target.size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  return pixels;
}

void GlDevice::Draw(const ViewList& view, const Graphics&) {
  context->MakeCurrent();
  glBindFramebuffer(GL_FRAMEBUFFER, TargetOf(view.target).framebuffer.Name());
  glClearColor(view.background.r, view.background.g, view.background.b, view.background.a);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void GlDevice::Draw(const CopyItem&, const Graphics&) {}
void GlDevice::Draw(const GuiList&, const Graphics&) {}

void GlDevice::Present() { context->ShowWindow(); }
