#pragma once
#include "engine/render/gl/gl_gui.h"
#include "engine/render/gl/gl_painter.h"
#include "engine/render/gl/gl_shadow_maps.h"
#include "engine/render/gl/gl_target.h"
#include "engine/render/gl/gl_view_block.h"
#include "engine/render/graphics_device.h"

// Blends linear colours in sRGB targets. The screen is such a target too; Present copies it to the window.
class GlDevice final : public GraphicsDevice {
 public:
  explicit GlDevice(std::shared_ptr<GlContext> context);

  const GraphicsFacts& Facts() const override { return facts; }
  IVec2 ScreenSize() const override { return context->Size(); }
  void SetFullScreen(bool on) override { context->FillDisplay(on); }
  void Build(Shader& shader) override { painter.Build(shader); }

  bool Create(RenderTexture& target) override;
  bool IsCreated(const RenderTexture& target) const override;
  void Release(RenderTexture& target) override { target.deviceSide.reset(); }
  void MakeMipmaps(RenderTexture& target) override;
  std::vector<Color32> ReadPixels(const RenderTexture* target) override;

  void BeginFrame() override;
  void Draw(const ViewList& view, Graphics& graphics) override;
  void Draw(const CopyItem& copy, Graphics& graphics) override;
  void Draw(const GuiList& gui, Graphics& graphics) override;
  void Present() override;

 private:
  class ViewDrawing;  // in gl_view.cpp

  RenderTexture& TargetFor(RenderTexture* wanted);  // created; none: the screen's
  void Blacken(const GlTarget& target);
  void BeginDrawing(const GlTarget& target, const Graphics& graphics);
  void DrawPicture(Texture& source, const Material& material, size_t pass);
  void SetView(const GlViewBlock& block);

  void ReportErrors();

  std::shared_ptr<GlContext> context;
  GraphicsFacts facts;
  bool srgbWriteControl;  // the driver can leave a target's encoding out; else shaders undo it
  SamplingLimits sampling;

  GlState state;
  GlPainter painter;
  GlGui gui;
  GlShadowMaps shadowMaps;
  GlBuffer viewBlock;
  Mesh wholePicture;
  std::unique_ptr<Mesh> skyBox = CubeMesh();
  Shader copyShader, windowShader;
  Material plainCopy, windowCopy;
  std::unique_ptr<RenderTexture> screen;
  bool screenIsOld = false;  // shows the last frame; whoever draws first gets it black
};
