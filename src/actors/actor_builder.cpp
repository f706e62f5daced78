/*
 * Makes the node, model, mount and tap capsule by which an actor is shown. CreateActor and
 * CreateEntryPreviewActor both go through BuildModel, but only the first catches its failures: it
 * clears away what was half built, tries StandIn and has Report tell of it.
 * ConfigureActorCombat231 is a step of BuildModel that can also be called later, and does nothing
 * while weapon and mount stay the same.
 */
#include "actors/actor_builder.h"

#include <algorithm>

#include "actors/actor_tables.h"
#include "actors/attack_rules.h"
#include "actors/mounts.h"
#include "actors/npc_hit_bounds.h"
#include "assets/catalogues.h"
#include "engine/base/log.h"
#include "engine/physics/collider.h"
#include "engine/render/renderers.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/original_model.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr float tapRadius = 0.65f, tapHeight = 2.2f;                   // m
constexpr float playerName = 2.5f, riderName = 4.2f;                   // m above the ground
constexpr float overHead = 0.3f, lowestName = 0.5f, highestName = 20;  // m, of all others

// Players get a fixed height, by whether the state names a mount. For others it is the top of
// their highest part plus 0.3, within 0.5 and 20: a top of 1.8 gives 2.1, one of 0.1 gives 0.5.
// Without a part above the ground it is 2.5.
float NameHeight(const Actor& view, bool own) {
  if (own || view.state.type == ActorType::player) return view.state.mountVnum ? riderName : playerName;
  const float ground = view.node->Position().y;
  float top = 0;
  // `top` has to be the first argument: std::max returns the first when the comparison with NaN
  // fails.
  for (const Renderer* part : view.node->FindBelow<Renderer>())
    top = std::max(top, part->WorldBounds().High().y - ground);  // never what isn't a number
  return top > 0 ? std::clamp(top + overHead, lowestName, highestName) : playerName;
}

}  // namespace

Actor ActorBuilder::CreateActor(const QzActorSnapshot& actor, bool own) {
  Actor view;
  view.node = game.GetScene().AddNode("Qz " + actor.name);
  view.state = actor;
  try {
    BuildModel(view, own);
  } catch (const std::exception& failure) {
    if (view.model) {
      view.model->Release();  // not only at the frame's end: something else may stand in
      view.model->Destroy();
    }
    if (view.mount) view.mount->GetNode().Destroy();
    view.model = view.mount = nullptr;
    view.renderable = !own && StandIn(view);
    Report(actor.race, view.renderable, failure.what());
  }
  // Added even when nothing is shown. Its centre lies at half its height, so it reaches from the
  // node's origin up to 2.2.
  view.node->Add<CapsuleCollider>(Vec3(0, tapHeight / 2, 0), tapRadius, tapHeight);
  if (actor.type == ActorType::npc) QzNpcHitBounds245::Configure(*view.node);
  view.node->SetLayerBelow(actorLayer);
  view.nameHeight = NameHeight(view, own);
  view.signature = view.visualIdentity.Get(actor);
  return view;
}

Actor ActorBuilder::CreateEntryPreviewActor(Node& parent, const QzActorSnapshot& actor, bool own) {
  Actor view;
  view.node = parent.AddChild("Qz " + actor.name);
  view.state = actor;
  BuildModel(view, own);
  return view;
}

// The order counts: the overrides belong to the look before it is loaded, and the mount has to be
// there before the combat clips are chosen, which depend on it.
void ActorBuilder::BuildModel(Actor& view, bool own) {
  const int race = view.state.race;
  const ActorTables& tables = *game.actorTables;
  const bool human = HumanModel(view.state.type, race, own);
  ModelLook look = LookOf(view.state, own, *game.catalogues);
  if (!human) look.overrides = tables.RemapsOf(race);
  view.model = view.node->Add<QzMorvOriginalModel>(*game.models);
  view.model->Load(look);
  LoadActorMount(game, view);
  ConfigureActorCombat231(view, own);
  if (human) view.worn = OptionalAppearancesOf(game, view);
  if (!human) {
    if (const auto motions = tables.MotionOf(race, look.basePath)) view.model->ConfigureNpc(*motions);
    view.model->UseOriginalBindIdle(tables.BindIdle(race));
  }
  view.renderable = true;
  view.visualReady = view.model->AppearanceComplete && HasItsMount(view);
}

void ActorBuilder::ConfigureActorCombat231(Actor& view, bool own) const {
  const QzActorSnapshot& actor = view.state;
  if (!HumanModel(actor.type, actor.race, own)) return;
  const int64_t held = QzCombatEquipment231::Weapon(actor, own && !game.offline);
  // A mount counts only once it is built. Until then the pair holds 0, so a call after the mount
  // has appeared sees a change and chooses the clips anew.
  const uint32_t mount = view.mount ? actor.mountVnum : 0;
  if (view.clipsFor == std::pair(held, mount)) return;
  view.clipsFor = {held, mount};
  view.model->ReleaseEquipmentMelee231();  // it was made for the weapon before
  view.model->ConfigureCombat(actor.race, held, mount);
}

// A shape without bones, which lies beside some models.
bool ActorBuilder::StandIn(Actor& view) {
  const auto folder = game.catalogues->actorPaths.find(view.state.race);
  if (folder == game.catalogues->actorPaths.end() || !game.map) return false;
  // Declared outside the try, so that a copy which fails halfway can still be removed.
  Handle<Node> shape;
  try {
    shape = game.map->MeshModel(folder->second + "fallback.qzs", false).Clone(Vec3(0), noRotation);
    shape->SetParent(view.node.Get());
    shape->SetActive(true);
    // Starts at 0, so a shape is only ever lifted: a lowest point of -0.4 raises it by 0.4, while
    // one that begins above 0 stays where it is.
    float lowest = 0;
    for (const Renderer* part : shape->FindBelow<Renderer>())
      lowest = std::min(lowest, part->WorldBounds().Low().y);
    shape->SetLocalPosition({0, -lowest, 0});
    return true;
  } catch (const std::exception&) {  // the report tells what was wrong with the model
    if (shape) shape->Destroy();
    return false;
  }
}

// One warning for each race in a world: ten actors of the same broken race give one line. A
// changed epoch empties the set, and the race is reported again. The player is told only if
// nothing stands in.
void ActorBuilder::Report(int race, bool standsIn, const std::string& reason) {
  const int64_t epoch = game.state->worldEpoch;
  if (std::exchange(missingVisualEpoch, epoch) != epoch) missingVisualRaces.clear();
  if (!missingVisualRaces.insert(race).second) return;
  LogWarning("QZ_MORV_MODEL_FALLBACK race=" + std::to_string(race) +
             " static=" + (standsIn ? "True" : "False") + " reason=" + reason);
  if (!standsIn) SetMessage("Egy eredeti modell nem tölthető be. A részletek a diagnosztikában szerepelnek.");
}
