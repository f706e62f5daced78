/*
 * Draws the actors of a world document as models or coloured blocks with names above them, and
 * moves them smoothly from one document to the next. Documents come as text through Apply or from
 * the session in Update, and both ways lead to Show, which checks them, settles the origin and
 * makes, updates or removes the figures in `visible`. Show leaves a destination and a label with
 * each figure; Update moves it towards the one, and OnGui draws the other. Scene positions are
 * relative to the origin, so it has to be settled before a figure is placed.
 */
#include "gallery/snapshot_preview.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/gui/gui.h"
#include "engine/input/input.h"
#include "engine/json/record.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "engine/text/utf8.h"
#include "hud/actor_names.h"
#include "session/session.h"
#include "ui/text_policy.h"
#include "world/world_projection.h"

namespace {

constexpr size_t longestDocument = 2'097'152, mostActors = 512, mostMotions = 128, longestName = 32;
constexpr float farthest = 100'000'000, farFromOrigin = 100'000;  // cm
constexpr float jump = 35, moving = 0.035f, labelHeight = 2.45f;
constexpr int walks = 1, strikes = 2, does = 3, firstBlow = 13, lastBlow = 14;  // functions, and an argument
constexpr Vec2 labelSize{320, 50};

bool Valid(const QzActorSnapshot& actor) {
  return actor.id > 0 && actor.id <= UINT32_MAX && std::abs(actor.x) <= farthest &&
         std::abs(actor.y) <= farthest;
}

// Angle brackets are removed so that a name can't bring markup into the label. The cut comes after
// that, so the 32 count what is left; a name with nothing left becomes "?".
std::string SafeName(const std::string& name) {
  std::string safe = QzTextPolicy::Plain(name);
  std::erase_if(safe, [](char c) { return c == '<' || c == '>'; });
  safe = Utf16Cut(safe, longestName);
  return safe.empty() ? "?" : safe;
}

// A targeted actor of level 12 with 80 left reads "Lv 12  Name" and "TP: 80%" below it. Level 0
// leaves the prefix out, and health below 0 is shown as 0.
std::string LabelOf(const QzActorSnapshot& actor, int level, const QzWorldSnapshot& world) {
  std::string text = level > 0 ? "Lv " + std::to_string(level) + "  " : "";
  text += SafeName(actor.name);
  if (world.targetHpKnown && actor.id == world.targetVid)
    text += "\nTP: " + std::to_string(std::max<int64_t>(world.targetHp, 0)) + '%';
  return text;
}

Color LabelColor(const QzActorSnapshot& actor, bool target) {
  if (target) return {1, 0.85f, 0.3f};
  if (actor.type == ActorType::player) return {0.7f, 0.85f, 1};
  return actor.type == ActorType::npc ? Color{0.55f, 1, 0.65f} : Color{1, 1, 1};
}

// `player` is asked before the type because it is also true for the main actor, whatever type the
// document gives it.
Color BlockColor(const QzActorSnapshot& actor, bool player) {
  if (player) return {0.2f, 0.6f, 1};
  return actor.type == ActorType::npc ? Color{0.95f, 0.78f, 0.25f} : Color{0.7f, 0.3f, 0.3f};
}

}  // namespace

void QzMorvSnapshotPreview::Start() {
  if (!snapshotFixture.empty()) Apply(snapshotFixture);
}

bool QzMorvSnapshotPreview::Apply(const std::string& document) {
  // Measured before parsing, so that an oversized document isn't read at all. The limit is 2 MiB,
  // and exactly that much still passes.
  if (document.size() > longestDocument) return false;
  try {
    const auto world = ReadRecord<QzWorldSnapshot>(document);
    return world && Show(*world);
  } catch (const std::exception&) {
    return false;
  }
}

// Refusals come before any change, so the figures stay as they were. A stage other than "playing"
// is no refusal: it empties the scene and gives true.
bool QzMorvSnapshotPreview::Show(const QzWorldSnapshot& world) {
  if (world.testOnly) return false;
  if (world.stage != "playing") {
    Clear();
    // Without origin and epoch, the next playing document begins afresh around its own main actor.
    originReady = false;
    epoch = -1;
    return true;
  }
  if (!world.main || !Valid(*world.main) || world.actors.size() > mostActors) return false;
  const QzActorSnapshot& main = *world.main;
  const Vec2 place(main.x, main.y), away = glm::abs(place - origin);
  // Begins anew with the first document, with another epoch, or when the main actor is more than
  // 100,000 cm from the origin on either axis: with the origin at x 0, 100,000 still keeps it. The
  // old figures must go, as their positions were reckoned from the old origin.
  if (!originReady || epoch != world.worldEpoch || std::max(away.x, away.y) > farFromOrigin) {
    Clear();
    origin = place;
    originReady = true;
    epoch = world.worldEpoch;
  }
  // Holds the main actor's id from the start, so that it isn't shown a second time if it is also
  // among the actors. Of other duplicates the first counts. The invalid and the dead don't get in,
  // so their figures are removed below.
  std::set<int64_t> present{main.id};
  Show(main, world.level, world);
  for (const QzActorSnapshot& actor : world.actors)
    if (Valid(actor) && !actor.dead && present.insert(actor.id).second) Show(actor, actor.level, world);
  std::erase_if(visible, [&](auto& entry) {
    if (present.contains(entry.first)) return false;
    if (entry.second.node) entry.second.node->Destroy();
    return true;
  });
  // Comes last, since an event is looked up among the figures that were just made.
  Move(world.actorMotionEvents);
  return true;
}

void QzMorvSnapshotPreview::Show(const QzActorSnapshot& actor, int level, const QzWorldSnapshot& world) {
  const bool player = actor.type == ActorType::player || actor.id == world.main->id;
  auto known = visible.find(actor.id);
  if (known == visible.end()) known = visible.emplace(actor.id, Make(actor, player)).first;
  Shown& shown = known->second;
  // The server's y points against what is ahead in the scene.
  shown.destination = Vec3(actor.x - origin.x, 0, origin.y - actor.y) * unitsPerKelvorUnit;
  // Over 35 units, which is 3,500 cm at the default scale, the figure is put there at once instead
  // of gliding across the scene.
  if (glm::distance(shown.node->LocalPosition(), shown.destination) > jump)
    shown.node->SetLocalPosition(shown.destination);
  shown.node->SetLocalRotation(Euler(0, actor.angle, 0));
  // Made anew with each document, so health and target stay current. Hidden decor keeps its figure
  // and has an empty label.
  shown.label = Qz67DecorNamePolicy::Hide(actor) ? "" : LabelOf(actor, level, world);
  shown.color = LabelColor(actor, actor.id == world.targetVid);
}

// ---- Figures

Node* QzMorvSnapshotPreview::ModelOf(const QzActorSnapshot& actor, bool player) const {
  // A race without a model gives null, for which Make builds a block.
  if (player) {
    const auto model = std::ranges::find(playerModels, actor.race, &QzRaceModel::race);
    return model == playerModels.end() ? nullptr : model->model.Get();
  }
  const bool stone = actor.type == ActorType::stone, npc = actor.type == ActorType::npc;
  return (stone ? kelvorModel : npc ? npcModel : monsterModel).Get();
}

QzMorvSnapshotPreview::Shown QzMorvSnapshotPreview::Make(const QzActorSnapshot& actor, bool player) {
  Node& node = GetNode().AddChild("Qz " + std::to_string(actor.id) + ' ' + actor.name);
  // Set at once, so that a new figure doesn't glide in from the middle of the scene.
  node.SetLocalPosition(Vec3(actor.x - origin.x, 0, origin.y - actor.y) * unitsPerKelvorUnit);
  Shown shown{.node = node};
  if (const Node* model = ModelOf(actor, player)) {
    // The copy hangs below the actor's node, so later steps move and turn that node alone.
    Node& copy = model->Clone(node.Position(), node.Rotation());
    copy.SetParent(&node);
    const auto animators = copy.FindBelow<QzPreviewAnimator>();
    if (!animators.empty()) shown.animator = *animators.front();
    return shown;
  }
  Node& block = node.AddChild("Qz placeholder");
  block.SetLocalPosition({0, 1, 0});
  // The component owns the material and the renderer is just given a reference, so it must outlive
  // the block.
  auto& material =
      materials.emplace_back(std::make_unique<Material>(GetEngine().graphics.shaders.Find("Engine/Lit")));
  material->properties.Set("_Color", BlockColor(actor, player));
  auto& renderer = block.Add<MeshRenderer>();
  const bool stone = actor.type == ActorType::stone;
  renderer.mesh = stone ? *cube : *body;
  if (!stone) block.SetLocalScale({1, 2, 1});
  renderer.materials = {*material};
  return shown;
}

// More than 128 events are left out as a whole, while the rest of the document still counts.
// Function 0 stands and 1 walks; 2 is a blow, and so is 3 with argument 13 or 14, but not with 15.
void QzMorvSnapshotPreview::Move(const std::vector<QzActorMotionSnapshot>& events) {
  if (events.size() > mostMotions) return;
  motions.Each(events, [&](const QzActorMotionSnapshot& event) {
    const auto known = visible.find(event.actor);
    if (known == visible.end() || !known->second.animator) return;
    QzPreviewAnimator& animator = *known->second.animator;
    if (event.func == 0 || event.func == walks) animator.SetMoving(event.func == walks);
    if (event.func == strikes || (event.func == does && event.arg >= firstBlow && event.arg <= lastBlow))
      animator.Attack();
  });
}

// Forgets the motions together with the figures. Origin and epoch stay, so a caller that begins
// anew sets them itself.
void QzMorvSnapshotPreview::Clear() {
  for (const auto& [id, shown] : visible)
    if (shown.node) shown.node->Destroy();
  visible.clear();
  motions = {};
}

// ---- Each frame

void QzMorvSnapshotPreview::Update() {
  // Compares which document it is, not what it says. `seen` is set before Show, so a refused
  // document isn't tried again in the next frame; a session without one empties the scene.
  if (session && session->WorldSnapshot() != seen) {
    seen = session->WorldSnapshot();
    Show(seen ? *seen : QzWorldSnapshot{.stage = "idle"});
  }
  const auto delta = static_cast<float>(GetEngine().clock.Delta());
  // The share of the remaining way that is covered in this frame, independent of the frame rate:
  // at 1/60 s and 0.12 s it is 1 - e^-0.139, about 0.13. An interpolation time of 0 arrives at
  // once.
  const float way = interpolationSeconds > 0 ? 1 - std::exp(-delta / interpolationSeconds) : 1;
  for (const auto& [id, shown] : visible) {
    shown.node->SetLocalPosition(glm::mix(shown.node->LocalPosition(), shown.destination, way));
    // Such easing comes ever closer without a clear end, so less than 0.035 units left counts as
    // standing.
    if (shown.animator)
      shown.animator->SetMoving(glm::distance(shown.node->LocalPosition(), shown.destination) > moving);
  }
}

void QzMorvSnapshotPreview::OnGui() {
  if (!view || !showNameplates || !gui::Repainting()) return;
  Style style = gui::Skin().label;
  style.anchor = Anchor::LowerCenter;
  const auto height = static_cast<float>(GetEngine().input.ScreenSize().y);
  for (const auto& [id, shown] : visible) {
    const Vec3 head = QzWorldProjection::ScreenPoint(*view, shown.node->Position() + Vec3(0, labelHeight, 0));
    // Whatever lies behind the camera would otherwise get a label too.
    if (head.z <= 0) continue;
    style.normal.text = shown.color;
    // Screen points count from the bottom and the gui from the top. On a height of 1080, a head at
    // 500, 700 gives a box at 340, 330 whose lower edge, 380, is level with the head.
    gui::Label({head.x - labelSize.x / 2, height - head.y - labelSize.y, labelSize.x, labelSize.y},
               shown.label, style);
  }
}
