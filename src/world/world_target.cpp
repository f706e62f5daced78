/*
 * Lets the owner camera draw into a smaller texture and stretches that over the whole screen.
 * Configure works out the scale from tier and workload, then either releases the texture or has
 * Draw provide one that fits; OnGui shows it while the interface repaints. With no texture the
 * camera draws to the screen itself.
 */
#include "world/world_target.h"

#include <algorithm>
#include <cmath>

#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

namespace {
constexpr float leastScale = 0.45f, wholeScale = 0.999f;
constexpr int smallestSide = 2;    // pixels
constexpr int behindAll = 10'000;  // of the interface
constexpr int depthBits = 24;
}  // namespace

float QzWorldResolutionPolicy::Scale(int tier) {
  if (tier < 0) return 0.55f;
  return tier == 0 ? 0.75f : tier == 1 ? 0.85f : 1;
}

int QzWorldResolutionPolicy::Dimension(int pixels, float scale) {
  // Halving and doubling as whole numbers drops an odd pixel: 1170 at 0.75 is 877.5, cut to 877,
  // and gives 876.
  const int scaled = static_cast<int>(static_cast<float>(std::max(pixels, smallestSide)) * scale);
  return std::max(smallestSide, scaled / 2 * 2);
}

QzMobileWorldTarget::QzMobileWorldTarget() = default;
QzMobileWorldTarget::~QzMobileWorldTarget() = default;

int QzMobileWorldTarget::Width() const { return GetEngine().graphics.SizeOf(target.get()).x; }
int QzMobileWorldTarget::Height() const { return GetEngine().graphics.SizeOf(target.get()).y; }

void QzMobileWorldTarget::Configure(int tier, bool playing, float workload) {
  if (!owner) owner = GetNode().Find<Camera>();
  if (!std::isfinite(workload)) workload = 1;
  Scale = playing ? QzWorldResolutionPolicy::Scale(tier) * std::clamp(workload, leastScale, 1.f) : 1;
  // The product can fall below the least scale: tier 0 at a workload of 0.5 gives 0.375, which is
  // raised to 0.45.
  Scale = std::max(Scale, leastScale);
  if (Scale >= wholeScale || !owner) return Release();
  const IVec2 screen = GetEngine().graphics.ScreenSize();
  Draw(QzWorldResolutionPolicy::Dimension(screen.x, Scale),
       QzWorldResolutionPolicy::Dimension(screen.y, Scale));
}

void QzMobileWorldTarget::Draw(int width, int height) {
  Graphics& graphics = GetEngine().graphics;
  if (!target || target->Width() != width || target->Height() != height || !graphics.IsCreated(*target)) {
    Release();
    auto made = std::make_unique<RenderTexture>(width, height, TargetOptions{.depthBits = depthBits},
                                                "Qz mobilos 3D-felbontás · natív UI");
    if (!graphics.Create(*made)) {
      // Without a texture the world is drawn at full size, and Scale must say so.
      Scale = 1;
      return;
    }
    target = std::move(made);
  }
  owner->target = target.get();
}

void QzMobileWorldTarget::Release() {
  // The camera lets go before the texture is destroyed, and only if it still draws into this one;
  // a target set by others stays.
  if (owner && target && owner->target.Get() == target.get()) owner->target = nullptr;
  target.reset();
}

void QzMobileWorldTarget::OnGui() {
  if (!target || !gui::Repainting()) return;
  const gui::Keep before;
  gui::depth = behindAll;
  gui::SetMatrix(Mat4(1));
  gui::color = {};
  const Vec2 screen(GetEngine().graphics.ScreenSize());
  gui::OpaquePicture({0, 0, screen.x, screen.y}, target.get());
}
