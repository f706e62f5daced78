/*
 * Renders the ground around the player from straight above into a texture and shows a part of it
 * as a map. Look creates camera, texture and mask when they are missing, renders once and notes
 * where the player stood. Draw can then be called many times and shifts the shown part by the way
 * walked since. Look has to come before Draw, and again after Release, which drops everything.
 */
#include "hud/ground_picture.h"

#include "engine/base/at_exit.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"
#include "engine/scene/node.h"
#include "game/game.h"

namespace {

constexpr int side = 256;                       // pixels
constexpr float height = 500, farthest = 1100;  // m
constexpr float ahead = 6;                      // m that it reaches further, for those who walk on
constexpr Color background{0.025f, 0.035f, 0.025f};
// All that the world's camera sees but the sky, people, what lies in panels, and what only covers the ground.
constexpr uint32_t groundLayers = 0x337FFFDF;

constexpr char maskShader[] = "Qz/MinimapMask";

// What lies further along the map's second axis is shown further down.
const std::string square = R"(
uniform sampler2D _MainTex;
uniform vec4 _Seen;  // the middle of what shows, as a part of the picture; z: its half
uniform float _QzDay;
in vec2 uv;
in vec4 color;
vec3 Ground(vec2 at) {
  vec3 light = texture(_MainTex, _Seen.xy + _Seen.z * vec2(at.x, -at.y)).rgb;
  return light * mix(3.6, 1.65, min(2.4 * _QzDay, 1.0));  // by night it has to be read, too
}
)";

// Darkens from 0.7 of the radius to 0.4 of the light at the rim, where fwidth gives an edge about
// a pixel soft. It is put together at startup, so square has to be defined above it.
const std::string round = square + R"(
void main() {
  vec2 at = 2.0 * uv - 1.0;
  float away = length(at), soft = fwidth(away);
  vec3 light = Ground(at) * (1.0 - 0.6 * smoothstep(0.7, 1.0, away));
  outColor = vec4(light, 1.0 - smoothstep(1.0 - soft, 1.0, away)) * color;
}
)";

const std::string whole = square + R"(
void main() { outColor = vec4(Ground(2.0 * uv - 1.0), 1) * color; }
)";

Handle<Shader> MaskShader(ShaderLibrary& shaders) {
  if (Handle<Shader> known = shaders.Find(maskShader)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = maskShader;
  // The order has to follow Shape, whose value Draw hands over as the pass: 0 for Round, 1 for
  // Square.
  for (const std::string* fragment : {&round, &whole})
    shader->passes.push_back({.vertex = pictureVertex,
                              .fragment = *fragment,
                              .source = Blend::SourceAlpha,
                              .target = Blend::OneMinusSourceAlpha,
                              .sourceAlpha = Blend::One,
                              .depthWrite = false,
                              .depthTest = DepthTest::Always,
                              .cull = Cull::None});
  return shaders.Add(std::move(shader));
}

}  // namespace

GroundPicture::GroundPicture(QzMorvGame& game) : game(game) {}
// Defined here because the header only declares Material and RenderTexture, and deleting them
// through unique_ptr needs the full types.
GroundPicture::~GroundPicture() = default;

void GroundPicture::Prepare() {
  if (camera) return;
  Node& node = game.GetNode().AddChild("Qz valódi terep-minitérkép");
  camera = node.Add<Camera>();
  camera->SetEnabled(false);  // it draws when it is told to
  camera->orthographic = true;
  camera->aspect = 1;
  camera->clear = ClearMode::Color;
  camera->background = background;
  camera->nearest = 1;
  camera->farthest = farthest;
  camera->allowsHdr = camera->allowsSamples = camera->castsShadows = false;
  node.SetRotation(Euler(90, 0, 0));
  picture = std::make_unique<RenderTexture>(side, side, TargetOptions{.depthBits = 16}, node.name);
  camera->target = picture.get();
  mask = std::make_unique<Material>(MaskShader(game.GetEngine().graphics.shaders));
}

void GroundPicture::Release() {
  // The camera holds a plain pointer to the picture, so it goes first. Its null handle then makes
  // Prepare build everything anew.
  if (camera) camera->GetNode().Destroy();
  camera = nullptr;
  picture.reset();
  mask.reset();
  range = 0;
}

void GroundPicture::Look(float wanted) {
  Prepare();
  // Taken from the world's camera at each look, so a layer that is off there is missing here too.
  camera->layers = game.view->layers & groundLayers;
  camera->halfHeight = wanted + ahead;
  camera->GetNode().SetPosition(game.local + Vec3(0, height, 0));
  Fog& fog = game.GetEngine().graphics.fog;
  // The fog belongs to the engine's graphics, not to this camera, so its setting is put back when
  // the method ends.
  const AtExit restored([&fog, before = fog.on] { fog.on = before; });
  fog.on = false;  // from so high up there would be nothing else
  camera->Render();
  range = wanted;
  middle = {game.local.x, game.local.z};
}

MapSheet GroundPicture::Draw(const Rect& area, Shape shape) const {
  const Vec2 player{game.local.x, game.local.z};
  if (gui::Repainting()) {
    // With range 50 the picture is 112 m wide. After 5.6 m of walking the middle lies at 0.55 and
    // the half is 50 / 112 = 0.446, so the part shown ends at 0.996, still inside. Beyond 6 m it
    // would pass the edge.
    const float whole = 2 * (range + ahead);
    mask->properties.Set("_Seen", Vec4((player - middle) / whole + 0.5f, range / whole, 0));
    gui::ShadedPicture(area, picture.get(), *mask, static_cast<int>(shape));
  }
  // The ground around where the player is now, not around where the picture was taken.
  return {area, {player.x - range, player.y - range, 2 * range, 2 * range}};
}
