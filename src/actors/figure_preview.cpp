/*
 * Shows one figure in a panel by filming it far away from the world. Show builds the actor in a
 * studio node with lamps and a camera that see only their own layer. Each Draw then goes through
 * Picture, which makes the texture ready, turns and poses the figure, lets the caller's aim place
 * the camera, renders if a new picture is due and puts the texture into the panel. What the camera
 * was placed by is kept until Release, so the view doesn't jump as the figure moves.
 */
#include "actors/figure_preview.h"

#include <algorithm>
#include <cmath>

#include "actors/actor_builder.h"
#include "actors/mounts.h"
#include "actors/preview_framing.h"
#include "actors/studio_orbit.h"
#include "engine/base/at_exit.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/light.h"
#include "engine/render/material.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"
#include "engine/render/texture.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/original_model.h"
#include "ui/canvas.h"

namespace {

constexpr float below = -1000, beside = 100;  // m from the world's middle
constexpr float fieldOfView = 30;             // degrees
constexpr int piecesAtOnce = 2;               // of what the figure wears

// The picture has no ground, so what glows there has added its light to nothing: all light counts as it is.
constexpr char pictureShader[] = "Qz/FigurePicture";
constexpr char pictureFragment[] = R"(
uniform sampler2D _MainTex;
in vec2 uv;
in vec4 color;
void main() { outColor = texture(_MainTex, uv) * vec4(color.rgb, 1) * color.a; }
)";

Handle<Shader> PictureShader(ShaderLibrary& shaders) {
  // The library keeps the shader under its name, so all previews share one.
  if (Handle<Shader> known = shaders.Find(pictureShader)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = pictureShader;
  // The color already carries its alpha when it leaves the fragment stage, hence Blend::One for
  // the source; multiplying again would darken soft edges.
  shader->passes = {{.vertex = pictureVertex,
                     .fragment = pictureFragment,
                     .source = Blend::One,
                     .target = Blend::OneMinusSourceAlpha,
                     .depthWrite = false,
                     .depthTest = DepthTest::Always,
                     .cull = Cull::None}};
  return shaders.Add(std::move(shader));
}

}  // namespace

FigurePreview::FigurePreview(QzMorvGame& game, int layer, std::string title, const PreviewStudio& light)
    : game(game), layer(layer), title(std::move(title)), light(light) {}
FigurePreview::~FigurePreview() { Release(); }

void FigurePreview::Show(const QzActorSnapshot& who, bool own) {
  Release();
  studio = game.GetNode().AddChild(title, [&](Node& node) {
    actor = std::make_unique<Actor>(ActorBuilder(game).CreateEntryPreviewActor(node, who, own));
    const Actor& view = *actor;
    // Thrown before studio is set, so Ready stays false for a figure that is not whole.
    if (!view.visualReady) throw InvalidOperationError("ENTRY_MODEL_INCOMPLETE");
    figure = view.node;
    model = view.model;
    model->Moving(false);
    character = HumanModel(who.type, who.race, false) && !view.mount;
    // Set inside the callback because EntryPreviewSetup works on studio.
    studio = node;
    EntryPreviewSetup();
  });
}

bool FigurePreview::Ready() const { return bool(studio); }

// Also the first step of Show, so it must do with nobody there. The angle and the panel's material
// outlive it; what the camera was aimed by does not, and the next figure is measured anew.
void FigurePreview::Release() {
  if (studio) {
    // At once: they live on the content.
    for (QzMorvOriginalModel* each : studio->FindBelow<QzMorvOriginalModel>()) each->Release();
    studio->SetActive(false);
    studio->Destroy();
  }
  studio = nullptr;
  actor.reset();
  texture.reset();
  nextPicture = 0;
  frozen.reset();
  subject.reset();
  aimed = false;
}

void FigurePreview::EntryPreviewSetup() {
  // Figures on previewLayer stand at 0 and those on another layer 100 m beside them, so the two
  // don't overlap.
  studio->SetPosition({layer == previewLayer ? 0 : beside, below, 0});
  EntryPreviewLight("Főfény", light.key);
  EntryPreviewLight("Derítőfény", light.fill);

  camera = studio->AddChild(title + " kamera").Add<Camera>();
  camera->SetEnabled(false);  // it draws when it is asked to
  camera->clear = ClearMode::Color;
  camera->background = light.ground;
  camera->layers = 1u << layer;
  camera->fieldOfView = fieldOfView;
  camera->allowsHdr = false;
  // Comes after the lamps and the camera were added, so that they are on the layer too.
  studio->SetLayerBelow(layer);

  // The world's camera and sun leave this layer out; otherwise the sun would light the figure on
  // top of its own lamps.
  game.view->layers &= ~camera->layers;
  game.worldSun->layers &= ~camera->layers;
}

void FigurePreview::EntryPreviewLight(const std::string& name, const PreviewStudio::Lamp& lamp) {
  Node& node = studio->AddChild(name);
  node.SetLocalRotation(Euler(lamp.turned.x, lamp.turned.y, lamp.turned.z));
  auto& shining = node.Add<DirectionalLight>();
  shining.layers = 1u << layer;
  shining.color = lamp.color;
  shining.intensity = lamp.intensity;
}

void FigurePreview::Turn(float degrees) {
  angle += degrees;
  // Makes a picture due at once, whatever the pause.
  nextPicture = 0;
}

void FigurePreview::Draw(const Rect& area, float zoom, bool podium) {
  Picture(area, [&] {
    camera->aspect = area.width / area.height;
    StablePreviewFit225(zoom, podium);
  });
}

void FigurePreview::Draw(const Rect& area, const QzOrbit258& orbit) {
  Picture(area, [&] {
    // Measured only once, inside Picture, when the figure is already turned and posed.
    if (!subject) subject = QzSubject258::Capture(*figure, EntryBounds(*figure));
    orbit.Frame(*camera, *subject, area.width / area.height);
  });
}

void FigurePreview::Draw(const Rect& area, const std::function<void(Camera&, const Bounds&)>& aim) {
  Picture(area, [&] {
    camera->aspect = area.width / area.height;
    if (!std::exchange(aimed, true)) aim(*camera, EntryBounds(*figure));
  });
}

void FigurePreview::StablePreviewFit225(float zoom, bool podium) {
  if (!frozen) {
    // Somebody on foot is measured by the body if the model can tell; a rider, a monster or a
    // model without such bounds by all that is seen.
    const std::optional<Bounds> body = character ? model->PreviewBodyBounds225() : std::nullopt;
    frozen = QzStablePreview225::Capture(body ? *body : EntryBounds(*figure), figure->Position(), character);
  }
  (podium ? QzEntryPreviewFraming::FitOnPodium : QzEntryPreviewFraming::Fit)(*camera, *frozen, zoom);
}

// One that can't be made leaves the former one in place, which is less sharp. False: there is none.
bool FigurePreview::EnsureTarget(const Rect& area) {
  const float density = std::max(CurrentUICanvas().scale, 1.0f);
  // A canvas scale of 3 is held to 2 pixels by entryStudio, but stays 3 with tryOnStudio, which
  // has no limit. A scale below 1 counts as 1.
  const IVec2 size = QzOrbit258::Target(area, std::min(density, light.sharpest));
  // The camera has this target already, since Release drops the texture whenever the camera goes.
  if (texture && IVec2(texture->Width(), texture->Height()) == size) return true;
  auto made = std::make_unique<RenderTexture>(size.x, size.y, TargetOptions{.depthBits = 16}, title);
  if (game.GetEngine().graphics.Create(*made)) {
    texture = std::move(made);
    // The new texture has no picture yet, so one is due now and not after the pause.
    nextPicture = 0;
  }
  camera->target = texture.get();
  return texture != nullptr;
}

// On its mount, and with all that it wears.
void FigurePreview::PreviewPoseV194() {
  int pieces = piecesAtOnce;
  ShowOptionalAppearances(game, *actor, pieces, camera);
  // The body is seated before the pieces are placed, as they go by where it is.
  if (actor->model) actor->model->SetBodyTransform(SeatOf(*actor));
  PlaceOptionalAppearances(*actor);
}

// It is measured as it is seen, such as in the saddle.
void FigurePreview::Picture(const Rect& area, const std::function<void()>& aim) {
  if (!gui::Repainting() || !studio) return;
  if (!EnsureTarget(area)) {
    LogWarning("ENTRY_RENDER_TEXTURE " + title);
    return Release();  // what else is in the panel stays
  }
  // Turning and posing come before the aim, which measures the figure as it then stands.
  figure->SetLocalRotation(Euler(0, angle, 0));
  PreviewPoseV194();
  aim();
  const double now = game.GetEngine().clock.Now();
  Graphics& graphics = game.GetEngine().graphics;
  // With a pause of 0.5, a picture at 10 s is followed by one at 10.5 s; until then the panel
  // shows the texture as it is. While nothing is rendered, nextPicture stays, so the next one
  // isn't put off.
  if (now >= nextPicture && graphics.watched) {
    nextPicture = now + pause;
    // The ambient light belongs to the whole graphics, so the world's is copied before it is
    // changed and put back when this block ends.
    const AtExit after([&, world = graphics.ambient] { graphics.ambient = world; });
    graphics.ambient = light.around;
    camera->Render();
  }
  if (!look) look = std::make_unique<Material>(PictureShader(graphics.shaders));
  gui::ShadedPicture(area, texture.get(), *look, 0);
}
