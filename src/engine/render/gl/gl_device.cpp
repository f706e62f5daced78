/*
 * Carries out the items of a frame with OpenGL ES 3. A copy or an interface list gets its target
 * from TargetFor, which makes it on demand; BeginDrawing then hands the painter its conditions,
 * and the target is bound before the draw. Items without a target land in a picture kept here,
 * which Present copies to the window's framebuffer 0. BeginFrame marks that picture as old and the
 * next TargetFor that asks for it blackens it, which binds it, so a target must be bound after
 * that call.
 */
#include "engine/render/gl/gl_device.h"

#include <GLES2/gl2ext.h>

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/shader_stages.h"

namespace {

constexpr TargetOptions screenOptions{.depthBits = 24};

constexpr char copyFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;
void main() { outColor = texture(_MainTex, uv); }
)";

constexpr char windowFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;
void main() { outColor = vec4(ToGamma(texture(_MainTex, uv).rgb), 1); }
)";

std::string Text(GLenum what) { return reinterpret_cast<const char*>(glGetString(what)); }

int Number(GLenum what) {
  GLint number = 0;
  glGetIntegerv(what, &number);
  return number;
}

bool Has(const std::string& extension) { return Text(GL_EXTENSIONS).find(extension) != std::string::npos; }

GraphicsFacts ReadFacts() {
  return {.deviceName = Text(GL_RENDERER),
          .api = Text(GL_VERSION),
          .largestTexture = Number(GL_MAX_TEXTURE_SIZE),
          .halfFloatTargets = Has("GL_EXT_color_buffer_half_float") || Has("GL_EXT_color_buffer_float"),
          .depthTextures = true,
          .volumeTextures = true,
          .dearSamples = Text(GL_RENDERER).find("llvmpipe") != std::string::npos};
}

// One triangle that covers the whole target.
void MakeWholePicture(Mesh& mesh) {
  // Corners reach to 3 so that the slanted side just touches the target's corner at (1, 1). At x =
  // 1, halfway from -1 to 3, u is halfway from 0 to 2, so the visible part gets exactly 0 to 1.
  mesh.positions = {{-1, -1, 0}, {3, -1, 0}, {-1, 3, 0}};
  mesh.uvs = {{0, 0}, {2, 0}, {0, 2}};
  mesh.indices = {0, 1, 2};
}

// GL_BACK names a buffer of framebuffer 0, which must be bound at the call. If the query fails,
// GL_LINEAR stands and the copy encodes by itself.
bool WindowEncodes() {
  GLint encoding = GL_LINEAR;
  glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_BACK, GL_FRAMEBUFFER_ATTACHMENT_COLOR_ENCODING,
                                        &encoding);
  return encoding == GL_SRGB;
}

}  // namespace

std::unique_ptr<GraphicsDevice> MakeGraphicsDevice(const EngineOptions& options) {
  return std::make_unique<GlDevice>(options.window ? OpenWindow(options) : OffScreenContext(options.size));
}

// ReadFacts and Has ask the driver before the state is set up, so the context must be current by
// now.
GlDevice::GlDevice(std::shared_ptr<GlContext> drawIn)
    : context(std::move(drawIn)),
      facts(ReadFacts()),
      srgbWriteControl(Has("GL_EXT_sRGB_write_control")),
      state(context),
      painter(state),
      gui(state, painter),
      shadowMaps(state),
      viewBlock(context),
      plainCopy(copyShader),
      windowCopy(windowShader) {
  // A drawing processor may never finish such a sample.
  if (!Has("GL_EXT_texture_filter_anisotropic") || facts.dearSamples) sampling.mostAnisotropy = 0;
  copyShader.name = "plain copy";
  copyShader.passes = {{.vertex = pictureVertex, .fragment = copyFragment}};
  windowShader.name = "copy to the window";
  windowShader.passes = {{.vertex = pictureVertex, .fragment = windowFragment}};
  MakeWholePicture(wholePicture);
  glBindBufferBase(GL_UNIFORM_BUFFER, viewBlockBinding, viewBlock.Name());
  SetView({});
}

bool GlDevice::Create(RenderTexture& target) {
  if (IsCreated(target)) return true;
  state.Begin();
  const std::shared_ptr<GlPicture> made = MakeTarget(state, target);
  target.deviceSide = made;
  return made != nullptr;
}

bool GlDevice::IsCreated(const RenderTexture& target) const {
  // A side from another context doesn't count, nor one whose context is gone, since its lock gives
  // null.
  return target.deviceSide && SideOf(target).context.lock() == context;
}

RenderTexture& GlDevice::TargetFor(RenderTexture* wanted) {
  if (!wanted) {
    const IVec2 size = context->Size();
    if (!screen || IVec2(screen->Width(), screen->Height()) != size)
      screen = std::make_unique<RenderTexture>(size.x, size.y, screenOptions, "the screen");
    wanted = screen.get();
  }
  if (!Create(*wanted))
    throw InvalidOperationError("The graphics device refuses the target \"" + wanted->name + "\"");
  // The flag is taken just when the screen is asked for; drawing into other targets first leaves
  // it standing.
  if (wanted == screen.get() && std::exchange(screenIsOld, false)) Blacken(SideOf(*wanted));
  return *wanted;
}

void GlDevice::MakeMipmaps(RenderTexture& target) {
  const GlTarget& side = SideOf(TargetFor(&target));
  state.Begin();
  state.BindForUpload(GL_TEXTURE_2D, side.texture.Name());
  if (side.levels > 1) glGenerateMipmap(GL_TEXTURE_2D);
}

std::vector<Color32> GlDevice::ReadPixels(const RenderTexture* wanted) {
  const GlTarget& target = SideOf(TargetFor(const_cast<RenderTexture*>(wanted)));
  state.Begin();
  target.Bind();
  const size_t count = static_cast<size_t>(target.size.x) * static_cast<size_t>(target.size.y);
  std::vector<Color32> pixels(count);
  // OpenGL ES reads floating-point targets as floats, not bytes, so they are turned into Color32
  // here. Rows come from the bottom up.
  if (target.colorFormat == GL_RGBA16F) {
    std::vector<Color> numbers(count);
    glReadPixels(0, 0, target.size.x, target.size.y, GL_RGBA, GL_FLOAT, numbers.data());
    std::ranges::transform(numbers, pixels.begin(), ToColor32);
  } else {
    glReadPixels(0, 0, target.size.x, target.size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  }
  if (!wanted)
    for (Color32& pixel : pixels) pixel.a = 255;  // one can't look through the screen
  return pixels;
}

void GlDevice::BeginDrawing(const GlTarget& target, const Graphics& graphics) {
  sampling.mipLimit = graphics.quality.mipLimit;
  // Zero means that the driver or a slow device rules anisotropy out; it has to stay zero,
  // whatever the quality asks for.
  if (sampling.mostAnisotropy > 0) sampling.mostAnisotropy = std::max(1, graphics.quality.mostAnisotropy);
  // Numbers meant to be stored unencoded need help in an sRGB target alone. With write control the
  // driver leaves the encoding out; without it raw stays true and the painter picks programs that
  // undo it.
  bool raw = !graphics.encodeSrgb && target.colorFormat == GL_SRGB8_ALPHA8;
  if (srgbWriteControl) {
    raw ? glDisable(GL_FRAMEBUFFER_SRGB_EXT) : glEnable(GL_FRAMEBUFFER_SRGB_EXT);
    raw = false;
  }
  painter.Begin({.globals = &graphics.globals, .sampling = sampling, .rawOutput = raw});
}

void GlDevice::DrawPicture(Texture& source, const Material& material, size_t pass) {
  static const PropertyId picture = "_MainTex";
  PropertySet values;
  values.Set(picture, Handle<Texture>(source));
  painter.DrawPass({.mesh = &wholePicture, .range = {0, 3}, .overrides = &values, .flat = true}, material,
                   pass);
}

void GlDevice::SetView(const GlViewBlock& block) {
  glBindBuffer(GL_UNIFORM_BUFFER, viewBlock.Name());
  // New storage for each view lets draws still waiting in the queue keep the former values.
  glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
}

void GlDevice::BeginFrame() {
  // TargetFor runs before the flag is set; the other way round it would blacken the picture here
  // rather than at its first use.
  SideOf(TargetFor(nullptr)).ReleaseIdle();
  screenIsOld = true;
}

void GlDevice::Blacken(const GlTarget& target) {
  state.Begin();
  target.Bind();
  // glClear obeys the scissor, so a clip left over would leave part of the old picture standing.
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
}

void GlDevice::Draw(const CopyItem& copy, Graphics& graphics) {
  const Material& material = copy.material ? *copy.material : plainCopy;
  const auto pass = static_cast<size_t>(copy.pass);
  // A negative pass becomes a huge size_t and fails the same test as one past the end.
  if (!material.GetShader() || pass >= material.GetShader()->passes.size()) throw ArgumentRangeError("pass");
  const GlTarget& target = SideOf(TargetFor(copy.target));
  BeginDrawing(target, graphics);
  target.Bind();
  glViewport(0, 0, target.size.x, target.size.y);
  glDisable(GL_SCISSOR_TEST);
  DrawPicture(*copy.source, material, pass);
}

void GlDevice::Draw(const GuiList& list, Graphics& graphics) {
  const GlTarget& target = SideOf(TargetFor(list.target));
  BeginDrawing(target, graphics);
  target.Bind();
  glViewport(0, 0, target.size.x, target.size.y);
  gui.Draw(list, target.size);
}

void GlDevice::Present() {
  if (context->HasWindow()) {
    // If nobody drew in this frame, this call blackens the picture. That binds the picture's
    // framebuffer, hence it comes before framebuffer 0 is bound.
    RenderTexture& picture = TargetFor(nullptr);
    painter.Begin({.globals = nullptr, .sampling = sampling});
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, picture.Width(), picture.Height());
    glDisable(GL_SCISSOR_TEST);
    if (srgbWriteControl) glEnable(GL_FRAMEBUFFER_SRGB_EXT);
    // Sampling the sRGB picture gives linear colours. A window that encodes takes them as they
    // are; for another, windowFragment does it.
    DrawPicture(picture, WindowEncodes() ? plainCopy : windowCopy, 0);
    context->ShowWindow();
  }
  ReportErrors();
}

// A fault of ours. Off-screen runs are tests and pictures, where it mustn't pass.
void GlDevice::ReportErrors() {
  const GLenum error = glGetError();
  if (error == GL_NO_ERROR) return;
  const std::string text = "OpenGL error " + std::to_string(error) + " " + context->LastFault();
  if (!context->HasWindow()) throw InvalidOperationError(text);
  LogError("GRAPHICS_FAULT " + text);
}
