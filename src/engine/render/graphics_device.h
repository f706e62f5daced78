#pragma once
#include <string>
#include <vector>

#include "engine/render/frame_list.h"
#include "engine/render/graphics_facts.h"

class Graphics;
struct EngineOptions;

// Draws what the frame list says. The only implementation is gl/gl_device.h.
class GraphicsDevice {
 public:
  virtual ~GraphicsDevice() = default;

  virtual const GraphicsFacts& Facts() const = 0;
  virtual IVec2 ScreenSize() const = 0;
  virtual void SetFullScreen(bool on) = 0;

  virtual void Build(Shader& shader) = 0;  // what can't be built is logged and reads as unsupported

  virtual bool Create(RenderTexture& target) = 0;
  virtual bool IsCreated(const RenderTexture& target) const = 0;
  virtual void Release(RenderTexture& target) = 0;
  virtual void MakeMipmaps(RenderTexture& target) = 0;
  virtual std::vector<Color32> ReadPixels(const RenderTexture* target) = 0;  // none: the screen

  virtual void BeginFrame() = 0;  // with a black screen, whoever draws first
  virtual void Draw(const ViewList& view, Graphics& graphics) = 0;
  virtual void Draw(const CopyItem& copy, Graphics& graphics) = 0;
  virtual void Draw(const GuiList& gui, Graphics& graphics) = 0;
  virtual void Present() = 0;
};

// A window, or an off-screen picture of the same size.
std::unique_ptr<GraphicsDevice> MakeGraphicsDevice(const EngineOptions& options);
