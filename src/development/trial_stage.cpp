/*
 * Builds a small 3D scene from a TrialTable and shows it as a picture in the interface. Draw
 * compares the given table with the last one drawn; on a difference it stores the new one,
 * PutOnTable submits the meshes for its step, and the camera renders them into a texture that Draw
 * then paints. The Put methods read `drawn`, so it must be set before they run. DrawNumbers reads
 * it too and belongs after Draw, or its text would lag behind the wheel and be covered by the
 * opaque picture.
 */
#include "development/trial_stage.h"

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
// The camera looks from here at the origin, about 22 degrees downwards (4 down over 10 forward).
// The distance is about 10.8, well inside its range of 0.1 to 30.
constexpr Vec3 eye{0, 4, -10};

// The table has a lamp of its own.
constexpr char propFragment[] = R"(
uniform sampler2D _MainTex;
uniform vec4 _Color;
in vec3 position;
in vec3 normal;
in vec2 uv;
in vec4 color;
void main() {
  vec4 picture = texture(_MainTex, uv);
  vec3 towardsEye = vec3(worldToView[0].z, worldToView[1].z, worldToView[2].z);
  vec3 towardsLamp = normalize(towardsEye + vec3(-0.5, 0.9, 0.0));
  float light = 0.3 + 0.8 * max(0.0, dot(normal, towardsLamp));
  outColor = vec4(mix(vec3(1.0), picture.rgb, picture.a) * ToLinear(_Color.rgb) * light, 1);
}
)";

// Looks the shader up by name first, so all Paints share one. It lays the picture over white by
// its alpha, multiplies by the colour and writes alpha 1, so a prop stays opaque where its picture
// is transparent.
Handle<Shader> PropShader(ShaderLibrary& shaders) {
  constexpr char name[] = "Qz/TrialProp";
  if (Handle<Shader> known = shaders.Find(name)) return known;
  auto shader = std::make_unique<Shader>();
  shader->name = name;
  shader->passes = {{.vertex = surfaceVertex, .fragment = propFragment}};
  shader->defaults.Set("_Color", Color());
  return shaders.Add(std::move(shader));
}

struct Paint : Material {
  Paint(ShaderLibrary& shaders, const Color& color) : Material(PropShader(shaders)) {
    properties.Set("_Color", color);
  }
};

Mat4 At(Vec3 place, Vec3 size, Quat turn = noRotation) { return Transform(place, turn, size); }

}  // namespace

// Meshes and paints that are made once and used for every picture. `shaders` has to stay above the
// paints, because members are initialised in the order of their declaration and the paints need
// it.
struct QzTrialStageView::Props {
  explicit Props(ShaderLibrary& shaders) : shaders(shaders) {}
  ShaderLibrary& shaders;
  std::unique_ptr<Mesh> cube = CubeMesh(), sphere = SphereMesh(), cylinder = CylinderMesh(),
                        quad = QuadMesh(), cup = TrialProps::Cup(), die = TrialProps::Die();
  Paint ivory{shaders, {0.93f, 0.91f, 0.84f}}, red{shaders, {0.65f, 0.018f, 0.045f}},
      gold{shaders, {0.9f, 0.61f, 0.12f}}, dark{shaders, {0.018f, 0.025f, 0.035f}},
      cardBack{shaders, {0.92f, 0.82f, 0.54f}}, riddle{shaders, {0.12f, 0.47f, 0.8f}};
};

QzTrialStageView::QzTrialStageView(QzMorvGame& game)
    : game(game), props(std::make_unique<Props>(game.GetEngine().graphics.shaders)) {
  camera = game.GetNode().AddChild("Uriel tárgykamera").Add<Camera>();
  camera->SetEnabled(false);  // it draws when it is asked to
  camera->clear = ClearMode::Color;
  camera->background = {0.025f, 0.045f, 0.055f};
  // The camera sees this layer alone, and Put submits to it, so the game's world stays out of the
  // picture.
  camera->layers = 1u << trialLayer;
  camera->orthographic = true;
  // Half of what is seen from top to bottom: 4.7 units high and, in the 960 x 320 texture, 14.1
  // wide.
  camera->halfHeight = 2.35f;
  camera->nearest = 0.1f;
  camera->farthest = 30;
  camera->allowsHdr = camera->castsShadows = false;
  camera->GetNode().SetPosition(eye);
  camera->GetNode().SetRotation(LookRotation(-eye));
  Texture* logo = ContentImage(logoFile);
  if (!logo) LogWarning("QZ_TRIAL_LOGO_MISSING");
  props->cardBack.properties.Set("_MainTex", Handle<Texture>(logo));
}

// The camera's node hangs under the game's node and is not owned by this view, so it has to be
// removed by hand.
QzTrialStageView::~QzTrialStageView() {
  if (camera) camera->GetNode().Destroy();
}

void QzTrialStageView::Draw(const Rect& area, const TrialTable& table) {
  // Interface code runs in several passes, but a picture is of use only in the one that paints.
  if (!gui::Repainting() || !game.GetEngine().graphics.watched) return;
  if (!texture) {
    auto made = std::make_unique<RenderTexture>(960, 320, TargetOptions{.depthBits = 16}, "Uriel 3D");
    // On failure `texture` stays empty, so the next repaint tries again.
    if (!game.GetEngine().graphics.Create(*made)) return;
    texture = std::move(made);
    camera->target = texture.get();
  }
  // `drawn` begins with step -1, which no real step has, so the first real table is always
  // rendered.
  if (table != drawn) {
    drawn = table;
    PutOnTable();
    camera->Render();
  }
  gui::OpaquePicture(area, texture.get());
}

void QzTrialStageView::Put(Mesh& mesh, Material& look, const Mat4& place) {
  game.GetEngine().graphics.DrawMesh(mesh, place, look, trialLayer, camera.Get());
}

// Idle and over have no case here: nothing is submitted, and the picture shows the bare
// background.
void QzTrialStageView::PutOnTable() {
  switch (drawn.step) {
    case Step::quiz:
      return PutRiddle();
    case Step::wheel:
      return PutWheel();
    case Step::die:
      return PutDie();
    case Step::cups:
      return PutCups();
    case Step::cards:
    case Step::overWithCards:
      return PutCards();
  }
}

void QzTrialStageView::PutRiddle() {
  Props& p = *props;
  // The question's number picks one of three arrangements; numbers without a case of their own get
  // the discs.
  switch (drawn.question) {
    case 0:
    case 3:
    case 7:
      Put(*p.cube, p.riddle, At({0, 0, 0}, Vec3(1.6f), Euler(12, 28, 8)));
      return Put(*p.cube, p.ivory, At({1, -0.5f, -0.4f}, Vec3(0.8f)));
    case 2:
    case 5:
      Put(*p.cylinder, p.ivory, At({0, -0.4f, 0}, {0.8f, 0.9f, 0.8f}));
      Put(*p.sphere, p.red, At({0, 1, 0}, {0.4f, 0.9f, 0.4f}));
      return Put(*p.sphere, p.gold, At({0, 0.7f, -0.12f}, {0.2f, 0.5f, 0.2f}));
    default:
      Put(*p.cylinder, p.gold, At({0, -0.5f, 0}, {2.7f, 0.24f, 2.7f}));
      Put(*p.cylinder, p.riddle, At({0, -0.22f, 0}, {2.4f, 0.035f, 2.4f}));
  }
}

void QzTrialStageView::PutWheel() {
  for (int i = 0; i < TrialWheel::fields; ++i) {
    // Angles run clockwise from the top, hence sin for x, cos for y and the negative turn. At 0
    // the field lies at (0, 1.62), under the pointer; at 90 it lies at (1.62, 0).
    const float angle = drawn.turn + TrialWheel::field * static_cast<float>(i), r = glm::radians(angle);
    Put(*props->cube, i % 2 == 0 ? props->gold : props->red,
        At({1.62f * std::sin(r), 1.62f * std::cos(r), 0}, {0.64f, 0.55f, 0.16f}, Euler(0, 0, -angle)));
  }
  Put(*props->cube, props->ivory, At({0, 2.2f, 0}, {0.26f, 0.26f, 0.1f}, Euler(0, 0, 45)));  // points at one
}

void QzTrialStageView::PutDie() {
  constexpr float apart = 0.24f;
  const Quat towardsEye = Euler(-45, 0, 0);  // or the face in front would be taken for the rolled one
  const Mat4 die = At(drawn.die.position, Vec3(1.55f), towardsEye * drawn.die.turn);
  Put(*props->die, props->ivory, die);
  for (int face = 1; face <= 6; ++face) {
    // Pips are laid out as if the face looked along +z and are then turned to where it really is.
    // The cube's side is at 0.5, so 0.505 lets the flat pips stand out of it.
    const Quat turn = FromTo({0, 0, 1}, TrialDie::Direction(face));
    const auto pip = [&](float x, float y) {
      Put(*props->sphere, props->dark,
          die * At(turn * Vec3(apart * x, apart * y, 0.505f), {0.13f, 0.13f, 0.025f}, turn));
    };
    // The patterns add up: 5 is the centre and both diagonals (1 + 2 + 2), 6 is both diagonals and
    // the middle pair (2 + 2 + 2).
    if (face % 2 == 1) pip(0, 0);
    if (face > 1) pip(-1, 1), pip(1, -1);
    if (face > 3) pip(1, 1), pip(-1, -1);
    if (face == 6) pip(-1, 0), pip(1, 0);
  }
}

void QzTrialStageView::PutCups() {
  if (drawn.chest)
    Put(*props->cube, props->gold, At(*drawn.chest + Vec3(0, 0.12f, 0), {0.55f, 0.28f, 0.42f}));
  for (const TrialTable::Cup& cup : drawn.cups) {
    // A fully lifted cup rises by 0.55, clear of the chest, whose top is at 0.26. The rim is
    // placed from the same point and so moves along.
    const Vec3 place = cup.place + Vec3(0, 0.55f * cup.lifted, 0);
    Put(*props->cup, props->red, At(place, Vec3(1)));
    Put(*props->cylinder, props->ivory, At(place + Vec3(0, 0.025f, 0), {1.24f, 0.018f, 1.24f}));
  }
}

void QzTrialStageView::PutCards() {
  for (int i = 0; i < static_cast<int>(drawn.cards.size()); ++i) {
    const TrialTable::Card& shown = drawn.cards[size_t(i)];
    const Mat4 card =
        At(TrialCupGame::Slot(i, trialCards), {0.97f, 1.46f, 0.045f}, Euler(-12, 180 * shown.turned, 0));
    Put(*props->cube, props->gold, card);
    // These places are in the card's own scaled space, where its sides are at 0.5; 0.52 keeps the
    // pictures just outside. The face is turned by 180 degrees so that it looks out of the other
    // side and reads correctly once the card is turned.
    Put(*props->quad, props->cardBack, card * At({0, 0, -0.52f}, {0.91f, 0.94f, 1}));
    if (shown.vnum != 0)
      Put(*props->quad, FaceOf(shown.vnum), card * At({0, 0, 0.52f}, {0.85f, 0.65f, 1}, Euler(0, 180, 0)));
  }
}

// Each vnum needs a material of its own, since the cards are rendered together after all have been
// put down and a shared one could hold only one picture. The map owns them through pointers, so a
// returned reference survives later insertions. The icon is asked for anew on each call.
Material& QzTrialStageView::FaceOf(int64_t vnum) {
  std::unique_ptr<Material>& face = faces[vnum];
  if (!face) face = std::make_unique<Paint>(props->shaders, Color());
  face->properties.Set("_MainTex", Handle<Texture>(game.items->Icon(vnum)));
  return *face;
}

void QzTrialStageView::DrawNumbers(const Rect& area) const {
  for (int i = 0; i < TrialWheel::fields; ++i) {
    const float angle = glm::radians(drawn.turn + TrialWheel::field * static_cast<float>(i));
    // Follows the same angles as PutWheel, with y negated because it grows downwards here. The
    // radius of 82 is fixed and does not follow the area's size: it matches 1.62 units where the
    // area is about 238 high (82 / 1.62 * 4.7).
    const Vec2 place = area.Center() + 82.0f * Vec2(std::sin(angle), -std::cos(angle));
    Text({place.x - 18, place.y - 17, 36, 34}, std::to_string(i + 1), 18, Anchor::MiddleCenter);
  }
}
