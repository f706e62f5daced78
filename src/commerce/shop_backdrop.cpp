/*
 * Keeps one shrunken, blurred copy of the world to draw behind the mall. Observe starts anew for
 * each screen size, world and player, and hooks a callback into the world's graphics; when that
 * reaches Capture, the picture is copied and blurred. If this fails, or no picture comes within 2
 * s, Draw has just a plain fill. Either way CoversWorld then holds, until closing removes the hook
 * and the picture.
 */
#include "commerce/shop_backdrop.h"

#include <algorithm>

#include "engine/base/at_exit.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "engine/render/shader.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/world_document.h"
#include "ui/canvas.h"
#include "ui/fills.h"
#include "world/finish_shader.h"
#include "world/post_processing.h"

namespace {

constexpr double longestWait = 2;  // s
constexpr int longestSide = 720;   // pixels
constexpr Color tint{0.014f, 0.022f, 0.034f, 0.44f}, plain{0.018f, 0.026f, 0.039f};

// Rounds down to an even number, but not below 2: 405 becomes 404.
int Even(float pixels) { return std::max(2, static_cast<int>(pixels) / 2 * 2); }

}  // namespace

QzShopBackdrop288::QzShopBackdrop288(QzMorvGame& game) : game(game) {}
QzShopBackdrop288::~QzShopBackdrop288() = default;

// The longer side is brought down to 720, and a small screen isn't enlarged: 1920 × 1080 has the
// scale 0.375 and gives 720 × 404.
IVec2 QzShopBackdrop288::Size(IVec2 screen) {
  const Vec2 size(glm::max(screen, IVec2(2)));
  const float scale = std::min(1.0f, longestSide / std::max(size.x, size.y));
  return {Even(size.x * scale), Even(size.y * scale)};
}

void QzShopBackdrop288::Observe(bool open) {
  if (!open) return Close();
  const Engine& engine = game.GetEngine();
  const View now{engine.graphics.ScreenSize(), game.state->worldEpoch, game.state->main->id};
  if (view != now) {
    Close();
    view = now;
    requestedAt = engine.clock.Now();
    if (auto* world = game.view->GetNode().Find<QzMorvGraphics>())
      world->Presented = [this](RenderTexture& source, Material* finish, int pass) {
        Capture(source, finish, pass);
      };
  }
  // The wait has to end, or CoversWorld would stay false when nothing is ever presented.
  if (!image && engine.clock.Now() >= requestedAt + longestWait) failed = true;
}

void QzShopBackdrop288::Close() {
  if (!view) return;
  if (auto* world = game.view ? game.view->GetNode().Find<QzMorvGraphics>() : nullptr)
    world->Presented = nullptr;
  view.reset();
  image.reset();
  failed = false;
}

void QzShopBackdrop288::Capture(RenderTexture& world, Material* finish, int pass) {
  // The hook stays set until the mall closes, so later frames end here and the first picture is
  // kept.
  if (image || failed) return;
  try {
    Graphics& graphics = game.GetEngine().graphics;
    const IVec2 size = Size({world.Width(), world.Height()});
    image = std::make_unique<RenderTexture>(size.x, size.y, TargetOptions(), "Itemshop blurred world");
    graphics.Copy(world, image.get(), finish, pass);
    // The second round blurs the result of the first, with steps twice as long.
    for (const float reach : {1.0f, 2.0f}) Blur(reach);
  } catch (const std::exception& failure) {
    // The texture exists before it is filled, so a half-finished one has to go: Draw would show
    // it.
    image.reset();
    failed = true;
    LogWarning("QZ_SHOP_BACKDROP288_FAILED type=" + KindOf(failure));
  }
}

void QzShopBackdrop288::Blur(float reach) {
  Graphics& graphics = game.GetEngine().graphics;
  const Handle<Shader> shader = graphics.shaders.Find(finishShader);
  if (!shader || !shader->supported) throw InvalidOperationError("Blur shader unavailable");
  const Vec2 step = reach / Vec2(image->Width(), image->Height());
  RenderTexture& between = graphics.TakeTemporary(image->Width(), image->Height());
  // Gives the temporary texture back even if a copy throws.
  const AtExit back([&] { graphics.GiveBack(between); });
  Material blur(shader);
  blur.properties.Set("_BlurDirection", Vec4(step.x, 0, 0, 0));
  // First sideways into `between`, then up and down back into the image, so that no copy reads the
  // texture it writes.
  graphics.Copy(*image, &between, &blur, FinishPass::Blur);
  blur.properties.Set("_BlurDirection", Vec4(0, step.y, 0, 0));
  graphics.Copy(between, image.get(), &blur, FinishPass::Blur);
}

void QzShopBackdrop288::Draw() const {
  const Rect screen = FullCanvas();
  if (image) gui::OpaquePicture(screen, image.get());
  MallFillV155(screen, image ? tint : plain);
}
