#pragma once
#include "engine/render/gl/gl_target.h"
#include "engine/render/graphics_device.h"

// Everything becomes linear colours in sRGB targets. The screen is such a target too; Present copies
// it to the window.
class GlDevice final : public GraphicsDevice {
 public:
  explicit GlDevice(std::shared_ptr<GlContext> context);

  const GraphicsFacts& Facts() const override { return facts; }
  IVec2 ScreenSize() const override { return context->Size(); }

  bool Create(RenderTexture& target) override;
  bool IsCreated(const RenderTexture& target) const override;
  void Release(RenderTexture& target) override { target.deviceSide.reset(); }
  void MakeMipmaps(RenderTexture& target) override;
  std::vector<Color32> ReadPixels(const RenderTexture* target) override;

  void Draw(const ViewList& view, const Graphics& graphics) override;
  void Draw(const CopyItem& copy, const Graphics& graphics) override;
  void Draw(const GuiList& gui, const Graphics& graphics) override;
  void Present() override;

 private:
  GlTarget& TargetOf(const RenderTexture* texture);  // none: the screen's

  std::shared_ptr<GlContext> context;
  GraphicsFacts facts;
  std::unique_ptr<RenderTexture> screen;
};
