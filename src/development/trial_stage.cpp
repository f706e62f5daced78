#include "development/trial_stage.h"

#include <algorithm>
#include <cmath>

#include "development/trial_props.h"
#include "development/trial_rules.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/mesh.h"
#include "engine/render/shader.h"
#include "engine/render/shader_stages.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "inventory/inventory.h"
#include "ui/ui.h"

namespace {

namespace Step = TrialStep;

constexpr char logoFile[] = "ui/trial-v064/qz-logo.png";
constexpr float sharpest = 2;  // pixels for each unit of the canvas
constexpr float mostPixels = 1280;
constexpr float tableWidth = 26, dieSize = 1.6f;
constexpr float lift = 1.15f;  // of a cup, in its height

// The table has a lamp of its own. What is brighter than white glows.
constexpr char propFragment[] = R"(
uniform sampler2D _MainTex;
in vec3 position;
in vec3 normal;
in vec2 uv;
in vec4 color;
void main() {
  vec4 picture = texture(_MainTex, uv);
  if (picture.a < 0.5) discard;
  vec3 towardsEye = vec3(worldToView[0].z, worldToView[1].z, worldToView[2].z);
  vec3 towardsLamp = normalize(towardsEye + vec3(-0.5, 0.9, 0.0));
  float facing = dot(normal, towardsLamp);
  float light = color.a == 0.0 ? 1.3 : 0.28 + 0.8 * max(0.0, facing * 0.8 + 0.2);
  float shine = color.a * pow(max(0.0, dot(reflect(-towardsLamp, normal), towardsEye)), 24.0);
  outColor = vec4(picture.rgb * ToLinear(color.rgb) * light + 0.45 * shine, 1);
}
)";
constexpr char flatFragment[] = R"(
in vec4 color;
void main() { outColor = vec4(ToLinear(color.rgb), color.a); }
)";

Handle<Shader> Add(ShaderLibrary& shaders, const char* name, ShaderPass pass) {
  if (Handle<Shader> known = shaders.Find(name)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = name;
  shader->passes = {std::move(pass)};
  return shaders.Add(std::move(shader));
}
Handle<Shader> PropShader(ShaderLibrary& shaders) {
  return Add(shaders, "Qz/TrialProp", {.vertex = surfaceVertex, .fragment = propFragment});
}
Handle<Shader> GroundShader(ShaderLibrary& shaders) {
  return Add(shaders, "Qz/TrialGround",
             {.vertex = surfaceVertex,
              .fragment = flatFragment,
              .source = Blend::SourceAlpha,
              .target = Blend::OneMinusSourceAlpha,
              .depthWrite = false});
}

// How the table is looked at.
struct Sight {
  float fromAbove;  // degrees
  float halfHeight;
  Vec3 middle;
};
Sight SightOf(int step) {
  switch (step) {
    case Step::quiz:
      return {24, 1.75f, {0, 1.05f, 0}};
    case Step::die:
      return {52, 2.3f, {-0.6f, 1, 0}};
    case Step::cups:
      return {38, 2.35f, {0, 0.85f, 0}};
    default:
      return {0, 2.35f, {0, 0, 0}};
  }
}

const Style& NumberStyle() {
  static const Style style = [] {
    Style made = Caption(22, Anchor::MiddleCenter);
    made.bold = true;
    made.normal.text = {0.1f, 0.08f, 0.07f, 1};
    return made;
  }();
  return style;
}

float CupSize(size_t count) { return count <= 3 ? 1.7f : count <= 6 ? 1.35f : 1.05f; }

}  // namespace

struct QzTrialStageView::Props {
  explicit Props(ShaderLibrary& shaders)
      : plain(PropShader(shaders)), logo(PropShader(shaders)), flat(GroundShader(shaders)) {
    flat.queue = geometryQueue - 1;  // things stand on it
  }
  std::unique_ptr<Mesh> wheel = TrialProps::Wheel(), pointer = TrialProps::Pointer(), die = TrialProps::Die(),
                        cup = TrialProps::Cup(), chest = TrialProps::Chest(), card = TrialProps::Card(),
                        candle = TrialProps::Candle(), crystals = TrialProps::Crystals(),
                        bowl = TrialProps::Bowl(), ground = TrialProps::Ground(false),
                        shadow = TrialProps::Ground(true), picture = QuadMesh();
  Material plain, logo, flat;
};

QzTrialStageView::QzTrialStageView(QzMorvGame& game)
    : game(game), props(std::make_unique<Props>(game.GetEngine().graphics.shaders)) {
  camera = game.GetNode().AddChild("Uriel tárgykamera").Add<Camera>();
  camera->SetEnabled(false);  // it draws when it is asked to
  camera->clear = ClearMode::Color;
  camera->layers = 1u << trialLayer;
  camera->orthographic = true;
  camera->nearest = 0.1f;
  camera->farthest = 60;
  camera->allowsHdr = camera->castsShadows = false;
  Texture* logo = ContentImage(logoFile);
  if (!logo) LogWarning("QZ_TRIAL_LOGO_MISSING");
  props->logo.properties.Set("_MainTex", Handle<Texture>(logo));
}

QzTrialStageView::~QzTrialStageView() {
  if (camera) camera->GetNode().Destroy();
}

void QzTrialStageView::Draw(const Rect& area, const TrialTable& table) {
  if (!gui::Repainting() || !game.GetEngine().graphics.watched) return;
  if (EnsureTarget(area) || table != drawn) {
    drawn = table;
    Aim();
    PutOnTable();
    camera->Render();
  }
  if (texture) gui::OpaquePicture(area, texture.get());
}

// True: there is a new one.
bool QzTrialStageView::EnsureTarget(const Rect& area) {
  const float density =
      std::min(std::clamp(CurrentUICanvas().scale, 1.0f, sharpest), mostPixels / area.width);
  const IVec2 size(Vec2(area.width, area.height) * density);
  if (texture && IVec2(texture->Width(), texture->Height()) == size) return false;
  auto made = std::make_unique<RenderTexture>(size.x, size.y, TargetOptions{.depthBits = 16, .samples = 4},
                                              "Uriel 3D");
  if (!game.GetEngine().graphics.Create(*made)) return false;
  texture = std::move(made);
  camera->target = texture.get();
  return true;
}

void QzTrialStageView::Aim() {
  const Sight sight = SightOf(drawn.step);
  const Quat turn = Euler(sight.fromAbove, 0, 0);
  constexpr float away = 20;
  camera->GetNode().SetPosition(sight.middle - turn * Vec3(0, 0, away));
  camera->GetNode().SetRotation(turn);
  camera->halfHeight = sight.halfHeight;
  Put(*props->ground, props->flat, turn * Vec3(0, 0, 8), Vec3(tableWidth), turn);
}

void QzTrialStageView::Put(Mesh& mesh, Material& look, Vec3 place, Vec3 size, Quat turn) {
  game.GetEngine().graphics.DrawMesh(mesh, Transform(place, turn, size), look, trialLayer, camera.Get());
}
void QzTrialStageView::PutShadow(Vec3 place, float size) {
  Put(*props->shadow, props->flat, place, Vec3(size), Euler(90, 0, 0));
}

void QzTrialStageView::PutOnTable() {
  Material& plain = props->plain;
  switch (drawn.step) {
    case Step::quiz: {
      const auto& thing = drawn.element == TrialElement::Fire  ? props->candle
                          : drawn.element == TrialElement::Ice ? props->crystals
                                                               : props->bowl;
      PutShadow({0, 0, 0}, 3.4f);
      return Put(*thing, plain, {0, 0, 0}, Vec3(1), Euler(0, drawn.turn, 0));
    }
    case Step::wheel:
      Put(*props->wheel, plain, {0, -0.12f, 0}, Vec3(1), AngleAxis(-drawn.turn, {0, 0, 1}));
      return Put(*props->pointer, plain, {0, 2.12f, -1}, Vec3(1), AngleAxis(drawn.pointer, {0, 0, 1}));
    case Step::die: {
      const Vec3 place = drawn.die.position;
      PutShadow({place.x, 0, place.z}, dieSize * (1.9f + 0.3f * place.y));
      return Put(*props->die, plain, place + Vec3(0, dieSize / 2, 0), Vec3(dieSize), drawn.die.turn);
    }
    case Step::cups:
      return PutCups();
    case Step::cards:
    case Step::overWithCards:
      return PutCards();
  }
}

void QzTrialStageView::PutCups() {
  const float size = CupSize(drawn.cups.size());
  if (drawn.chest) Put(*props->chest, props->plain, *drawn.chest, Vec3(size));
  for (const TrialTable::Cup& cup : drawn.cups) {
    PutShadow(cup.place, size * (1.9f + 0.4f * cup.lifted));
    Put(*props->cup, props->plain, cup.place + Vec3(0, size * lift * cup.lifted, 0), Vec3(size));
  }
}

void QzTrialStageView::PutCards() {
  for (int i = 0; i < static_cast<int>(drawn.cards.size()); ++i) {
    const TrialTable::Card& card = drawn.cards[size_t(i)];
    const Vec3 place = TrialCardPlace(i);
    const Quat turn = Euler(0, 180 * card.turned, 0);
    const auto lay = [&](Material& picture, float side, float width, float height) {
      Put(*props->picture, picture, place + turn * Vec3(0, 0, side), {width, height, 1},
          turn * Euler(0, side > 0 ? 180.0f : 0.0f, 0));
    };
    Put(*props->card, props->plain, place, Vec3(1), turn);
    lay(props->logo, -0.06f, 1.1f, 1.1f);
    if (card.vnum == 0) continue;
    Texture* icon = game.items->Icon(card.vnum);
    if (!icon) continue;
    const Vec2 shape(icon->Width(), icon->Height());
    const Vec2 fits = shape * std::min(1.2f / shape.x, 1.7f / shape.y);
    lay(FaceOf(card.vnum, *icon), 0.06f, fits.x, fits.y);
  }
}

Material& QzTrialStageView::FaceOf(int64_t vnum, Texture& icon) {
  std::unique_ptr<Material>& face = faces[vnum];
  if (!face) {
    face = std::make_unique<Material>(PropShader(game.GetEngine().graphics.shaders));
    face->properties.Set("_MainTex", Handle<Texture>(icon));
  }
  return *face;
}

// They turn with it.
void QzTrialStageView::DrawNumbers(const Rect& area) const {
  const float unit = area.height / 2 / SightOf(Step::wheel).halfHeight;  // of the stage
  const Vec2 middle = area.Center() + Vec2(0, 0.12f * unit);
  for (int number = 1; number <= TrialWheel::fields; ++number) {
    const gui::Keep keep;
    const Quat turn = AngleAxis(drawn.turn + TrialWheel::field * static_cast<float>(number - 1), {0, 0, 1});
    gui::SetMatrix(gui::Matrix() * Transform(Vec3(middle, 0), turn, Vec3(1)));
    gui::Label({-24, -1.55f * unit - 16, 48, 32}, std::to_string(number), NumberStyle());
  }
}
