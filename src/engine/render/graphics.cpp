/*
 * Collects what a frame draws as a list of items, and passes each item to the device, if there is
 * one, as soon as it is added. Two frames take turns: one fills up while the other keeps the last
 * finished list for reading. BeginFrame drops listed objects that are gone, the cameras and the
 * interface then add their items, and EndFrame presents, ages idle temporary targets and swaps the
 * two. A camera's drawing runs between the scene's hooks, by way of a temporary picture if one of
 * them wants the image.
 */
#include "engine/render/graphics.h"

#include <algorithm>

#include "engine/base/at_exit.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/render/built_in_shaders.h"
#include "engine/render/graphics_device.h"
#include "engine/render/view_maker.h"
#include "engine/scene/contain.h"
#include "engine/scene/scene.h"

namespace {

constexpr int framesKept = 30;  // that a temporary target waits for its next user
constexpr Color32 nothing{0, 0, 0, 0};

const GraphicsFacts factsWithoutDevice{.deviceName = "none",
                                       .api = "none",
                                       .largestTexture = 4096,
                                       .halfFloatTargets = true,
                                       .depthTextures = true,
                                       .volumeTextures = true};

struct Temporary {
  // Held by pointer so that the references TakeTemporary hands out stay valid when the vector
  // grows or closes its gaps.
  std::unique_ptr<RenderTexture> target;
  bool taken;
  int idleFrames;
};

// The pools belong to the frame because its views use what was taken from them; list and pools are
// emptied together.
struct Frame {
  FrameList list;
  ItemPool items;
  MeshPool bands;
};

std::unique_ptr<Texture> Plain(uint8_t shade, std::string name) {
  auto texture = std::make_unique<Texture>(1, 1, TextureOptions{.filter = Filter::Point}, std::move(name));
  texture->Write()[0] = {shade, shade, shade, 255};
  return texture;
}

}  // namespace

struct Graphics::State {
  std::unique_ptr<Texture> white = Plain(255, "white"), black = Plain(0, "black"), grey = Plain(128, "grey");
  std::vector<Temporary> temporaries;
  std::vector<Handle<Camera>> cameras;
  std::vector<const Camera*> drawing;  // the innermost last
  ViewMaker views;
  GuiList spareGui;
  Frame frames[2];
  int present = 0;

  Frame& Present() { return frames[present]; }
  Frame& Last() { return frames[1 - present]; }

  // Saves the memory of an interface list before the items are cleared; of several, the last one
  // is kept. The items go before the pools take back what they refer to.
  void StartAgain(Frame& frame) {
    for (FrameItem& item : frame.list.items) {
      if (GuiList* gui = std::get_if<GuiList>(&item)) spareGui = std::move(*gui);
    }
    spareGui.Clear();
    frame.list.items.clear();
    frame.items.TakeAllBack();
    frame.bands.TakeAllBack();
  }
};

Graphics::Graphics(Engine& engine, std::unique_ptr<GraphicsDevice> device)
    : facts(device ? device->Facts() : factsWithoutDevice),
      engine(engine),
      device(std::move(device)),
      state(std::make_unique<State>()) {
  // The parameter of the same name has been moved from and is null here, hence this->device. The
  // facts could still be read from it because that member is declared, and so initialised, before
  // the device.
  if (this->device) shaders.build = [this](Shader& shader) { this->device->Build(shader); };
  AddBuiltInShaders(shaders);
}

Graphics::~Graphics() = default;

Texture& Graphics::White() { return *state->white; }
Texture& Graphics::Black() { return *state->black; }
Texture& Graphics::Grey() { return *state->grey; }

IVec2 Graphics::ScreenSize() const { return device ? device->ScreenSize() : engine.input.ScreenSize(); }

IVec2 Graphics::SizeOf(const RenderTexture* target) const {
  return target ? IVec2{target->Width(), target->Height()} : ScreenSize();
}

void Graphics::SetFullScreen(bool on) {
  if (device) device->SetFullScreen(on);
}

bool Graphics::Create(RenderTexture& target) {
  if (device) return device->Create(target);
  // Without a device the value means nothing: IsCreated merely looks whether the pointer is set.
  target.deviceSide = std::make_shared<bool>(true);
  return true;
}

bool Graphics::IsCreated(const RenderTexture& target) const {
  return device ? device->IsCreated(target) : target.deviceSide != nullptr;
}

void Graphics::Release(RenderTexture& target) {
  if (device) device->Release(target);
  target.deviceSide.reset();
}

// Reuses the first idle target whose size and options match exactly. It isn't cleared, so a new
// user finds the pictures of the last one until it draws over them.
RenderTexture& Graphics::TakeTemporary(int width, int height, const TargetOptions& options) {
  for (Temporary& temporary : state->temporaries) {
    RenderTexture& target = *temporary.target;
    if (temporary.taken || target.Width() != width || target.Height() != height || target.Target() != options)
      continue;
    temporary.taken = true;
    return target;
  }
  auto target = std::make_unique<RenderTexture>(width, height, options, "temporary");
  // Created at once, so that a refusal shows up here and the target never enters the list.
  if (!Create(*target)) throw InvalidOperationError("The graphics device refuses a temporary target");
  return *state->temporaries.emplace_back(Temporary{std::move(target), true, 0}).target;
}

// Restarts the idle count. A target that isn't in the list is ignored.
void Graphics::GiveBack(RenderTexture& given) {
  for (Temporary& temporary : state->temporaries)
    if (temporary.target.get() == &given) temporary = {std::move(temporary.target), false, 0};
}

// For a camera whose image goes through a hook on its way to the target.
RenderTexture& Graphics::PictureFor(const Camera& camera) {
  const IVec2 size = SizeOf(camera.target.Get());
  return TakeTemporary(
      size.x, size.y,
      {.halfFloat = camera.allowsHdr && facts.halfFloatTargets, .depthBits = 24, .samples = quality.samples});
}

void Graphics::Copy(Texture& source, RenderTexture* target, Material* material, int pass) {
  Add(CopyItem{&source, target, material, pass});
}

void Graphics::MakeMipmaps(RenderTexture& target) {
  if (device) device->MakeMipmaps(target);
}

std::vector<Color32> Graphics::ReadPixels(const RenderTexture& target) {
  if (device) return device->ReadPixels(&target);
  return std::vector<Color32>(static_cast<size_t>(target.Width()) * static_cast<size_t>(target.Height()),
                              nothing);
}

std::vector<Color32> Graphics::ReadScreen() {
  if (device) return device->ReadPixels(nullptr);
  const IVec2 size = ScreenSize();
  return std::vector<Color32>(static_cast<size_t>(size.x) * static_cast<size_t>(size.y), nothing);
}

void Graphics::DrawMesh(Mesh& mesh, const Mat4& place, Material& material, int layer, Camera* only,
                        int part) {
  // Stays listed until EndFrame, so cameras that draw later in this frame see it and those already
  // done don't.
  state->views.directDraws.push_back({mesh, place, material, layer, only == nullptr, only, part});
}

void Graphics::List(Renderer& renderer) { state->views.renderers.emplace_back(renderer); }
void Graphics::List(Camera& camera) { state->cameras.emplace_back(camera); }
void Graphics::List(DirectionalLight& light) { state->views.lights.emplace_back(light); }

void Graphics::BeginFrame() {
  constexpr auto isGone = [](const auto& listed) { return !listed; };
  std::erase_if(state->cameras, isGone);
  std::erase_if(state->views.lights, isGone);
  std::erase_if(state->views.renderers, isGone);
  if (device) device->BeginFrame();
}

void Graphics::DrawCameras() {
  // A list of its own, because hooks that run during the drawing may list further cameras and so
  // move the elements of state->cameras.
  std::vector<Handle<Camera>> ready;
  for (const auto& camera : state->cameras)
    if (camera && camera->Active() && (watched || camera != mainCamera)) ready.push_back(camera);
  // Stable, so cameras of equal order draw as they were listed: A with 1, B with 0 and C with 0
  // become B, C, A.
  std::stable_sort(ready.begin(), ready.end(),
                   [](const auto& a, const auto& b) { return a->order < b->order; });
  // A hook of one camera may switch off the next, and one that fails must not cost the others their pictures.
  for (const auto& camera : ready)
    if (camera && camera->Active()) Contain(*camera, "Render", [&] { Draw(*camera); });
}

void Graphics::Draw(Camera& camera) {
  if (camera.target.Lost()) return;  // what was meant for it isn't for the screen
  std::vector<const Camera*>& drawing = state->drawing;
  // A hook may draw another camera from within this one, but a camera that came round to itself
  // would never end.
  if (std::find(drawing.begin(), drawing.end(), &camera) != drawing.end())
    throw InvalidOperationError("The camera \"" + camera.GetNode().name + "\" is drawing already");
  drawing.push_back(&camera);
  const AtExit done([&] { drawing.pop_back(); });

  Scene& scene = engine.scene;
  // Comes before the target is read and the view is made, so changes made by the hook still count
  // for this picture.
  scene.CallBeforeCull(camera);
  RenderTexture* const target = camera.target.Get();
  RenderTexture* const picture = scene.HasImageHook(camera) ? &PictureFor(camera) : target;
  // Hands the picture back even when a hook or the device throws; otherwise it would stay taken
  // and never age out.
  const AtExit given([&] {
    if (picture != target) GiveBack(*picture);
  });
  ViewList view = state->views.Make(camera, picture, *this, state->Present().items, state->Present().bands);
  view.time = static_cast<float>(engine.clock.Now());
  {
    scene.CallBeforeRender(camera);
    // Set up after CallBeforeRender has returned: if that throws, CallAfterRender isn't called,
    // but a failure in Add still leads to it.
    const AtExit after([&] { scene.CallAfterRender(camera); });
    // Read this late so that a value set during CallBeforeRender takes effect.
    view.facesInverted = invertFaces;
    Add(std::move(view));
  }
  // When no hook delivers the image, a plain copy brings the picture to the target, where null is
  // the screen.
  if (picture != target && !scene.CallImage(camera, *picture, target)) Copy(*picture, target);
}

void Graphics::Draw(GuiList list) {
  // With nobody watching, an interface that draws into a texture is still drawn; one meant for the
  // screen is dropped.
  if (watched || list.target) Add(std::move(list));
}

// Leaves an empty list behind, so a second caller in the same frame gets one without memory set
// aside.
GuiList Graphics::SpareGuiList() { return std::exchange(state->spareGui, {}); }

void Graphics::Add(FrameItem item) {
  std::vector<FrameItem>& items = state->Present().list.items;
  items.push_back(std::move(item));
  // Visits the stored item, since the parameter has been moved from.
  if (device) std::visit([&](const auto& added) { device->Draw(added, *this); }, items.back());
}

void Graphics::EndFrame() {
  if (device) device->Present();
  state->views.directDraws.clear();
  // Taken targets don't age, as the count goes up only for idle ones. One given back at 0 reaches
  // 30 after 30 frame ends and stays; the next makes it 31, and it is freed.
  std::erase_if(state->temporaries,
                [](Temporary& temporary) { return !temporary.taken && ++temporary.idleFrames > framesKept; });
  // If frame 0 was just filled, present becomes 1: frame 1, the older, is emptied for reuse, and
  // LastFrame shows frame 0 until the next EndFrame.
  state->present = 1 - state->present;
  state->StartAgain(state->Present());
}

const FrameList& Graphics::LastFrame() const { return state->Last().list; }
