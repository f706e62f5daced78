/*
 * Draws one camera's view list with OpenGL. The shadow maps come first, then the opaque items, the
 * sky and the transparent ones, with recorded command buffers carried out before and after the
 * transparent items. One uniform block describes the view; steps that need other matrices send a
 * changed copy, and the original is set again before ordinary drawing goes on. Likewise, Bind
 * brings back the view's framebuffer and viewport after a step that drew elsewhere. Targets that
 * commands take are listed by name and go back to Graphics when the drawing ends.
 */
#include <algorithm>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/at_exit.h"
#include "engine/render/gl/gl_device.h"
#include "engine/render/graphics.h"

namespace {

constexpr float skySize = 100;  // m; any will do, but small ones would shake far off the world's centre

// Two flips cancel out: a mirrored item in a view with inverted faces gives true != true, so it
// isn't turned.
GlPainter::Thing ThingOf(const DrawItem& item, bool facesInverted) {
  return {.mesh = item.mesh,
          .range = item.range,
          .place = item.place,
          .overrides = item.overrides,
          .lights = item.lights,
          .shadows = item.receivesShadows,
          .turned = item.mirrored != facesInverted};
}

}  // namespace

// One camera's picture while it is drawn.
class GlDevice::ViewDrawing {
 public:
  ViewDrawing(GlDevice& device, const ViewList& view, Graphics& graphics)
      : device(device),
        view(view),
        graphics(graphics),
        picture(device.TargetFor(view.target)),
        target(SideOf(picture)),
        block(BlockOf(view, target.size)) {}

  void Draw() {
    const AtExit done([&] { GiveBackTemporaries(); });
    device.BeginDrawing(target, graphics);
    DrawShadows();
    StartPicture();
    DrawAll(view.opaque);
    DrawSky();
    // The copy holds the depth of opaque things only, and has to exist before commands and
    // transparent items that may read it.
    if (view.wantsDepth) CopyDepth();
    for (const CommandBuffer* commands : view.beforeAlpha) Carry(*commands);
    DrawAll(view.transparent);
    for (const CommandBuffer* commands : view.afterAlpha) Carry(*commands);
    FinishPicture();
  }

 private:
  void DrawShadows() {
    // Without shadows BlockOf leaves shadowStrength at 0, and the shader's Shadow then returns 1
    // before it samples a map.
    if (view.lights.empty() || view.lights[0].shadows.empty()) return;
    const std::vector<ShadowView>& shadows = view.lights[0].shadows;
    device.shadowMaps.Prepare(shadows[0].resolution, static_cast<int>(shadows.size()));
    // A copy, so that each map swaps the matrices and the rest stays as the camera has it.
    // StartPicture sets the camera's own block again.
    GlViewBlock fromLight = block;
    for (size_t map = 0; map < shadows.size(); ++map) {
      fromLight.LookThrough(shadows[map].view, shadows[map].projection);
      device.SetView(fromLight);
      device.shadowMaps.StartMap(static_cast<int>(map));
      for (const DrawItem* item : shadows[map].casters)
        device.painter.DrawShadow(ThingOf(*item, false), *item->material);
    }
    device.shadowMaps.BindForShaders();
  }

  // What the target showed before stays where this view doesn't clear it.
  void StartPicture() {
    const IVec2 part(view.viewport.width, view.viewport.height);
    const bool clearsColor = view.clear != ClearMode::DepthOnly, isWhole = part == target.size;
    withSamples = target.BindSamples(view.samples);
    // The samples don't hold what the picture showed before. Unless the clear replaces all of it,
    // the picture is drawn into them first: a 640x720 view on a 1280x720 target needs this, or the
    // other half would be lost when the samples are merged.
    if (withSamples && !(clearsColor && isWhole)) {
      glViewport(0, 0, target.size.x, target.size.y);
      device.DrawPicture(picture, device.plainCopy, 0);
    }
    Bind();
    device.SetView(block);
    // glClear ignores the viewport but heeds the scissor, which therefore keeps a partial view
    // from wiping its neighbours.
    if (!isWhole) glEnable(GL_SCISSOR_TEST);  // phones clear faster without
    glScissor(static_cast<int>(view.viewport.x), static_cast<int>(view.viewport.y), part.x, part.y);
    glClearColor(view.background.r, view.background.g, view.background.b, view.background.a);
    // glClear leaves depth alone while depth writes are off, and an earlier material may have left
    // them so.
    device.state.AllowDepthWrite();
    glClear(GL_DEPTH_BUFFER_BIT | (clearsColor ? GL_COLOR_BUFFER_BIT : 0));
    glDisable(GL_SCISSOR_TEST);
  }

  void Bind() {
    if (withSamples)
      target.BindSamples(view.samples);
    else
      target.Bind();
    glViewport(static_cast<int>(view.viewport.x), static_cast<int>(view.viewport.y),
               static_cast<int>(view.viewport.width), static_cast<int>(view.viewport.height));
  }

  void DrawAll(const DrawItems& items) {
    for (const DrawItem* item : items)
      device.painter.Draw(ThingOf(*item, view.facesInverted), *item->material);
  }

  // A box around the eye, behind everything: only what nothing covers is painted.
  void DrawSky() {
    if (view.clear != ClearMode::Sky || !view.sky) return;
    GlViewBlock flat = block;
    // Index 2 of each column is the row that makes clip z. With it at 0, z lies between -w and w
    // for everything in front of the eye, so neither plane cuts the box.
    for (int column = 0; column < 4; ++column) flat.worldToClip[column][2] = 0;  // no near or far plane
    device.SetView(flat);
    // Whatever z comes out, the depth written and tested is 1, the farthest there is. The range
    // must be back at 0..1 before transparent items are drawn.
    glDepthRangef(1, 1);
    const Mat4 place = glm::scale(glm::translate(Mat4(1), view.eye), Vec3(skySize));
    Mesh& box = *device.skyBox;
    device.painter.Draw({.mesh = &box, .range = box.Part(0), .place = place, .bothSides = true}, *view.sky);
    glDepthRangef(0, 1);
    device.SetView(block);
  }

  void CopyDepth() {
    const GLuint depth = target.CopyDepth(device.state, withSamples);
    device.state.BindTexture(cameraDepthUnit, GL_TEXTURE_2D, depth);
    Bind();
  }

  void FinishPicture() {
    if (withSamples) target.MergeSamples();
    // Spares phones writing to memory what nobody reads.
    constexpr GLenum spent[] = {GL_DEPTH_ATTACHMENT, GL_COLOR_ATTACHMENT0};
    // With samples both entries go, since the colours have been merged into the picture by now.
    // Without them the colour attachment is the picture itself, so the count of 1 stops after
    // depth.
    glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, withSamples ? 2 : 1, spent);
  }

  void Carry(const CommandBuffer& commands) {
    for (const CommandBuffer::Command& command : commands.Commands())
      std::visit([&](const auto& what) { Do(what); }, command);
  }
  // The texture becomes a global under its name, so that later draws find it. Bind follows because
  // taking a target may create one.
  void Do(const CommandBuffer::TakeTarget& take) {
    RenderTexture& temporary = graphics.TakeTemporary(take.width, take.height, take.options);
    temporaries.emplace_back(take.texture, &temporary);
    graphics.globals.Set(take.texture, Handle<Texture>(temporary));
    Bind();
  }
  void Do(const CommandBuffer::CopyTarget& copy) {
    RenderTexture* to = Temporary(copy.texture);
    if (!to) return;
    // The copy reads the picture, which lacks what was drawn into the samples until they are
    // merged.
    if (withSamples) target.MergeSamples();
    SideOf(*to).Bind();
    glViewport(0, 0, to->Width(), to->Height());
    device.DrawPicture(picture, device.plainCopy, 0);
    Bind();
  }
  // The predicate gives back each match as it is erased, so GiveBackTemporaries can't return it a
  // second time.
  void Do(const CommandBuffer::DropTarget& drop) {
    std::erase_if(temporaries, [&](const auto& taken) {
      if (taken.first != drop.texture) return false;
      graphics.GiveBack(*taken.second);
      return true;
    });
  }
  void Do(const CommandBuffer::SetValue& set) {
    std::visit([&](const auto& value) { graphics.globals.Set(set.id, value); }, set.value);
  }
  void Do(const CommandBuffer::Draw& draw) {
    if (!draw.mesh || !draw.material) return;
    device.painter.Draw({.mesh = draw.mesh.Get(),
                         .range = draw.mesh->Part(static_cast<size_t>(draw.part)),
                         .place = draw.place,
                         .lights = ~0u,
                         .turned = IsMirrored(draw.place) != view.facesInverted},
                        *draw.material);
  }

  RenderTexture* Temporary(PropertyId name) const {
    for (const auto& [id, temporary] : temporaries)
      if (id == name) return temporary;
    return nullptr;
  }
  void GiveBackTemporaries() {
    for (const auto& taken : temporaries) graphics.GiveBack(*taken.second);
  }

  // Members are initialised in this order, and the later ones need the earlier: the picture comes
  // from the device, the target from the picture, the block from the target's size.
  GlDevice& device;
  const ViewList& view;
  Graphics& graphics;
  RenderTexture& picture;
  GlTarget& target;
  const GlViewBlock block;
  bool withSamples = false;
  std::vector<std::pair<PropertyId, RenderTexture*>> temporaries;
};

void GlDevice::Draw(const ViewList& view, Graphics& graphics) {
  // The flag falls only for a view that replaces every pixel of the screen. One that covers half
  // of it, or clears depth alone, leaves the flag as it was.
  const bool coversAll = view.viewport == Rect{0, 0, float(ScreenSize().x), float(ScreenSize().y)};
  if (!view.target && coversAll && view.clear != ClearMode::DepthOnly) screenIsOld = false;
  ViewDrawing(*this, view, graphics).Draw();
}
