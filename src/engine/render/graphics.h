#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/render/frame_list.h"
#include "engine/render/graphics_facts.h"
#include "engine/render/light.h"
#include "engine/render/quality.h"
#include "engine/render/shader.h"

class Engine;
class GraphicsDevice;
class Renderer;

// The scene's looks and everything that draws. Cameras first become lists (see frame_list.h);
// the device then draws those, at once. Without a device there are only the lists: every target can
// be made, and all pictures stay transparent black.
class Graphics {
 public:
  Graphics(Engine& engine, std::unique_ptr<GraphicsDevice> device);
  ~Graphics();

  ShaderLibrary shaders;
  PropertySet globals;  // shader values that all materials see; they can be read back
  Quality quality;
  Ambient ambient;
  Fog fog;
  Handle<Material> sky;
  Handle<DirectionalLight> sun;
  Handle<Camera> mainCamera;  // that shows the world to the player
  bool watched = true;        // false: nobody sees the world and the interface, so they aren't drawn
  bool invertFaces = false;   // for mirrored cameras, while they draw
  GraphicsFacts facts;        // whoever draws goes by these; without a device: a capable one's

  Texture& White();
  Texture& Black();
  Texture& Grey();

  IVec2 ScreenSize() const;
  IVec2 SizeOf(const RenderTexture* target) const;  // none: the screen
  void SetFullScreen(bool on);                      // without a frame, as large as the display

  // Full-screen passes and targets. A target that can't be made is an InvalidOperationError.
  bool Create(RenderTexture& target);  // at once instead of at the first drawing; false: the device refused
  bool IsCreated(const RenderTexture& target) const;
  void Release(RenderTexture& target);
  RenderTexture& TakeTemporary(int width, int height, const TargetOptions& options = {});
  void GiveBack(RenderTexture& temporary);
  void Copy(Texture& source, RenderTexture* target, Material* material = nullptr, int pass = 0);
  void MakeMipmaps(RenderTexture& target);
  std::vector<Color32> ReadPixels(const RenderTexture& target);  // row 0 at the bottom
  std::vector<Color32> ReadScreen();                             // after the frame's end
  RenderTexture* activeTarget = nullptr;  // where the interface draws; none: the screen
  bool encodeSrgb = true;                 // false: targets take the numbers as they are

  // A mesh without a scene object, in what is still drawn of this frame by one camera (none: by each).
  // It throws no shadow and receives none.
  void DrawMesh(Mesh& mesh, const Mat4& place, Material& material, int layer, Camera* only = nullptr,
                int part = 0);

  // The engine's loop.
  void BeginFrame();
  void DrawCameras();         // all enabled ones
  void Draw(Camera& camera);  // this one now
  void Draw(GuiList list);
  GuiList SpareGuiList();  // an empty one that has its memory already
  void EndFrame();         // shows the picture

  // Renderers, cameras and lights tell that they are there.
  void List(Renderer& renderer);
  void List(Camera& camera);
  void List(DirectionalLight& light);

  const FrameList& LastFrame() const;  // what the last finished one drew

  GraphicsDevice* Device() { return device.get(); }

 private:
  struct State;
  RenderTexture& PictureFor(const Camera& camera);
  void Add(FrameItem item);

  Engine& engine;
  std::unique_ptr<GraphicsDevice> device;
  std::unique_ptr<State> state;
};
