/*
 * Turns the part numbers and glows of an actor's snapshot into a list of pieces, then makes a
 * scene node for each piece as time and room allow. Wardrobe looks the numbers up in the
 * catalogues and fills the list without touching the scene. ShowOptionalAppearances goes through
 * view.worn, which holds such pieces, and keeps each one's node and retry state in the piece
 * itself. PlaceOptionalAppearances then moves wings and auras with the back of the figure, while
 * item effects get the model and the actor's node to follow by themselves.
 */
#include "actors/optional_appearances.h"

#include <algorithm>
#include <glm/gtc/type_ptr.hpp>

#include "actors/actor.h"
#include "assets/catalogues.h"
#include "assets/fixed_effects.h"
#include "assets/item_effects.h"
#include "effects/aura.h"
#include "effects/effects.h"
#include "effects/season_wing.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/attachment_pose.h"
#include "models/model_kit.h"
#include "models/original_model.h"

namespace {

constexpr size_t wingPart = 4, auraPart = 5, shiningSlots = 5, weaponSlots = 3;
constexpr std::string_view seasonModels = "appearance/models/v259/";
using Kind = OptionalAppearance::Kind;

// The server sends only what is left when the usual beginning is taken off.
int WingItem(int part) {
  // Part 5 becomes 85005 and part 1005 becomes 85005, too. Zero, negative numbers and those from
  // 85000 on stay as they are.
  if (1 <= part && part <= 1000) return part + 85000;
  return 1001 <= part && part <= 84999 ? part + 84000 : part;
}
const std::string* AuraFile(const Catalogues& tables, int item) {
  // This is 14 * 65536, so it restores a number that was cut to its low 16 bits: 917604 arrives as
  // 100, and 100 + 917504 is 917604 again. A number that is known as it came wins over the
  // restored one.
  constexpr int beyond16Bits = 917504;
  auto known = tables.auras.find(item);
  if (known == tables.auras.end() && 1 <= item && item <= UINT16_MAX)
    known = tables.auras.find(item + beyond16Bits);
  return known != tables.auras.end() ? &known->second : nullptr;
}

// Collects the pieces in its constructor. The weapon and its subtype have to be set before the Add
// methods run, since hands and glow variants depend on them. The order of the calls is also the
// order in which pieces are tried later, so wings and aura come first.
class Wardrobe {
 public:
  Wardrobe(QzMorvGame& game, const Actor& view) : tables(*game.catalogues), actor(view.state) {
    weapon = Part(actor.parts, weaponPart);
    subtype = game.models->weaponTypes.WeaponSubtype(weapon);
    AddWings();
    AddAura();
    AddWeapon();
    if (!actor.shiningKnown) return;
    for (size_t slot = 0; slot < std::min(actor.shining.size(), shiningSlots); ++slot)
      AddShining(actor.shining[slot], slot);
  }

  std::vector<OptionalAppearance> worn;

 private:
  void AddWings() {
    const int item = WingItem(Part(actor.parts, wingPart));
    if (const Appearance* wings = SeasonWing259(tables, item, actor.race))
      worn.push_back({.kind = Kind::Wings, .item = item, .wings = wings});
  }

  void AddAura() {
    const int item = Part(actor.parts, auraPart);
    // An item effect for the aura takes the place of the aura file; the two are never worn
    // together.
    if (AddEffect("aura", item, auraBone)) return;
    if (const std::string* file = AuraFile(tables, item))
      worn.push_back({.kind = Kind::Aura, .item = item, .aura = *file});
  }

  void AddWeapon() {
    AddEffect("weapon", weapon, subtype == bow ? leftHand : rightHand);
    // Daggers are held in both hands. The bone differs, so the second call isn't taken for a
    // duplicate of the first.
    if (subtype == dagger) AddEffect("weapon", weapon, leftHand);
  }

  // The slot matters only for a glow without variants: slots 0 to 2 belong to the weapon and glow
  // at the right hand, slots 3 and 4 at the figure's own place.
  void AddShining(int id, size_t slot) {
    if (IsInAny(seasonGlows, id)) return AddSeasonShine(id);
    const auto variants = GlowVariants(id, subtype);
    for (std::string_view variant : variants) AddEffect("shining", id, GlowBone(id, variant), variant);
    if (variants.empty()) AddEffect("shining", id, slot < weaponSlots ? rightHand : "");
  }

  void AddSeasonShine(int id) {
    // The subtype is an index into weaponForms below, so one outside the table gets no season
    // glow.
    if (subtype < 0 || subtype >= static_cast<int>(weaponForms.size())) return;
    const std::string_view form = weaponForms[static_cast<size_t>(subtype)];
    AddEffect("shining", id, subtype == bow ? leftHand : rightHand, form);
    if (subtype == dagger) AddEffect("shining", id, leftHand, form);
  }

  // Looks up "kind:id" or "kind:id:variant" and adds one piece for all the particles and one for
  // each mesh: an entry with particles and two meshes gives three pieces. False means that there
  // is nothing to show, which lets AddAura fall back to its file. An entry that is already worn at
  // the same bone counts as true.
  bool AddEffect(std::string_view kind, int id, std::string_view bone, std::string_view variant = {}) {
    std::string key = std::string(kind) + ':' + std::to_string(id);
    if (!variant.empty()) key.append(":").append(variant);
    const auto known = id > 0 ? tables.itemEffects.find(key) : tables.itemEffects.end();
    if (known == tables.itemEffects.end()) return false;
    // The pieces keep this address, so the catalogue entry has to outlive them.
    const QzItemFxEntry& entry = known->second;
    const auto isSame = [&](const auto& piece) { return piece.effect == &entry && piece.bone == bone; };
    if (std::ranges::any_of(worn, isSame)) return true;  // two slots may hold the same glow
    OptionalAppearance piece{
        .kind = Kind::Particles, .item = id, .effect = &entry, .bone = std::string(bone)};
    if (!entry.particles.empty()) worn.push_back(piece);
    piece.kind = Kind::Mesh;
    // piece.mesh is the loop's counter as well as the index that each copy keeps.
    for (; piece.mesh < entry.meshes.size(); ++piece.mesh) worn.push_back(piece);
    return !entry.particles.empty() || !entry.meshes.empty();
  }

  const Catalogues& tables;
  const QzActorSnapshot& actor;
  int weapon, subtype;
};

Node& Wear(QzMorvGame& game, const Actor& view, const OptionalAppearance& piece) {
  return view.node->AddChild("Eredeti szárny", [&](Node& node) {
    auto& model = node.Add<QzMorvOriginalModel>(*game.models);
    model.Load(
        {.basePath = "attachments/v2/", .body = piece.wings->file, .overrides = piece.wings->overrides});
    if (piece.wings->file.starts_with(seasonModels)) {
      const auto* rigs = game.models->seasonWingRigs259.Get(game.GetEngine().clock.Now());
      // Without rigs the wings fail as a whole instead of appearing stiff. The caller catches this
      // and tries again later.
      if (!rigs) throw FormatError("Season wing rig");
      node.Add<QzMorvSeasonWing>().ConfigureSeasonWing259(rigs->at(static_cast<size_t>(view.state.race)));
    }
    node.SetLayerBelow(view.node->Layer());
  });
}

Node& Glow(QzMorvGame& game, const Actor& view, const OptionalAppearance& piece, Handle<Camera> preview) {
  return view.node->AddChild("Eredeti aura", [&](Node& node) {
    auto& aura = node.Add<QzMorvAura>(*game.assets);
    aura.preview = preview;
    aura.Load(piece.aura);
    node.SetLayerBelow(view.node->Layer());
  });
}

Node& ShowEffect(QzMorvGame& game, const Actor& view, const OptionalAppearance& piece,
                 Handle<Camera> preview) {
  const QzItemFxEntry& entry = *piece.effect;
  const EffectBone bone{piece.bone, piece.bone == rightHand || piece.bone == leftHand,
                        entry.normalizedWeapon};
  // This node hangs below the game's node, not the figure's. The effect therefore gets the model
  // and the actor's node to follow, and has to be destroyed by itself, as HideGlows does.
  return game.GetNode().AddChild("Eredeti viseleteffekt-réteg", [&](Node& node) {
    if (piece.kind == Kind::Mesh) {
      auto& mesh = node.Add<QzMorvItemMesh>(*game.assets);
      mesh.PreviewCamera259 = preview;
      mesh.Initialize(entry.meshes[piece.mesh], view.model.Get(), *view.node, bone);
      return;
    }
    auto& particles = node.Add<QzMorvSkillEffects>(*game.assets);
    particles.PreviewCamera259 = preview;
    particles.Initialize({.descriptor = {.skill = entry.id,
                                         .attach = !bone.name.empty(),
                                         .follow = true,
                                         .weaponSocket = bone.weaponSocket,
                                         .normalizedWeapon259 = entry.normalizedWeapon,
                                         .bone = bone.name,
                                         .file = entry.particles},
                          .model = view.model,
                          .actorRoot = view.node,
                          .loopLayers = entry.loopLayers});
    if (preview) node.SetLayerBelow(view.node->Layer());
  });
}

Node& Show(QzMorvGame& game, const Actor& view, const OptionalAppearance& piece, Handle<Camera> preview) {
  if (piece.kind == Kind::Wings) return Wear(game, view, piece);
  if (piece.kind == Kind::Aura) return Glow(game, view, piece, preview);
  return ShowEffect(game, view, piece, preview);
}

// Only so many may glow at once on a phone; the others wait for their turn.
bool HasRoom(const OptionalAppearance& piece) {
  return piece.kind != Kind::Particles || QzMorvSkillEffects::Budget().Available(QzEffectClass::Persistent);
}

void Report(const OptionalAppearance& piece, const std::exception& failure) {
  const std::string item = std::to_string(piece.item);
  // Wings and aura files have no effect entry, so they must be reported before piece.effect is
  // read below.
  if (piece.kind == Kind::Wings || piece.kind == Kind::Aura)
    return LogWarning((piece.kind == Kind::Wings ? "QZ_MORV_WING_PENDING id=" : "QZ_MORV_AURA_PENDING id=") +
                      item + " reason=" + failure.what());
  LogWarning("QZ_MORV_ITEM_EFFECT_PENDING key=" + piece.effect->kind + ':' + item +
             " component=" + (piece.kind == Kind::Particles ? "-1" : std::to_string(piece.mesh)) +
             " reason=" + KindOf(failure));
}

// Takes away particles and meshes alone. Wings and auras that come from a file have no effect
// entry and stay on the body.
void HideGlows(Actor& view) {
  for (OptionalAppearance& piece : view.worn)
    if (piece.effect && piece.node) piece.node->Destroy();
}

}  // namespace

// The first table that knows the wings wins: those fitted to item and race, then the season's,
// then the plain ones, which are found by item alone. The pointer leads into the catalogue.
const Appearance* SeasonWing259(const Catalogues& tables, int item, int race) {
  const std::string key = WingKey(item, race);
  for (const auto* wings : {&tables.fittedWings267, &tables.seasonWings259})
    if (const auto known = wings->find(key); known != wings->end()) return &known->second;
  const auto known = tables.wings.find(item);
  return known != tables.wings.end() ? &known->second : nullptr;
}

std::vector<OptionalAppearance> OptionalAppearancesOf(QzMorvGame& game, const Actor& view) {
  return Wardrobe(game, view).worn;
}

// Each piece that is tried costs one of `left`, whether it works or not. Pieces that are there
// already, aren't due or find no room cost nothing, so they don't hold up the ones behind them.
void ShowOptionalAppearances(QzMorvGame& game, Actor& view, int& left, Handle<Camera> preview) {
  if (view.state.dead) return HideGlows(view);
  const double now = game.GetEngine().clock.Now();
  for (OptionalAppearance& piece : view.worn) {
    if (left <= 0) return;
    if (!piece.retry.Due(now)) continue;
    if (piece.node) {
      // Success is noted only here, when the pause after the try is over and the node still
      // exists. A piece that vanished in the meantime keeps its failure and is tried again.
      piece.retry.Succeeded();
      continue;
    }
    // This comes before the try is counted, so waiting for room doesn't lengthen the pause.
    if (!HasRoom(piece)) continue;
    --left;
    // Has to be read before Failed changes the state. Only the first failure is logged, not each
    // repetition.
    const bool isFirst = piece.retry.failures == 0;
    piece.retry.Failed(now);  // unless it lasts until then: its first step may fail, too
    try {
      piece.node = Show(game, view, piece, preview);
    } catch (const std::exception& failure) {
      if (isFirst) Report(piece, failure);
    }
  }
}

void PlaceOptionalAppearances(const Actor& view) {
  const auto carries = [](const OptionalAppearance& piece) {
    return piece.node && (piece.kind == Kind::Wings || piece.kind == Kind::Aura);
  };
  // Saves the bone lookup for figures that wear neither wings nor an aura.
  if (!view.model || std::ranges::none_of(view.worn, carries)) return;
  const auto back = view.model->BoneTransform(std::string(auraBone));
  const auto pose = back ? QzMorvAttachmentPose::TryRead({glm::value_ptr(*back), 16}) : std::nullopt;
  if (!pose) return;  // they stay where they were
  // Both kinds are children of the figure's node, so the bone's pose can be set as their local
  // place.
  for (const OptionalAppearance& piece : view.worn)
    if (carries(piece)) piece.node->SetLocalPlace(pose->position, pose->rotation);
}
