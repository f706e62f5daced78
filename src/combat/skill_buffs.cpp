/*
 * Keeps the lasting skill effects on players in step with their buffs. Each frame every loaded
 * player, the own one first, is compared with the catalogue's skill entries: QzSkillBuffPolicy
 * says which are wanted, unwanted layers are destroyed and missing ones begun. A layer stays
 * listed while its effect is missing, because its retry timer spaces out the attempts.
 */
#include "combat/skill_buffs.h"

#include <algorithm>
#include <array>

#include "actors/actors.h"
#include "assets/catalogues.h"
#include "assets/fixed_effects.h"
#include "effects/effects.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/model_kit.h"
#include "models/original_model.h"

namespace {

constexpr int mostBegun = 2;  // in a frame
// Affect flags: of those who can't be seen, and of what shows only on the way.
constexpr std::array hiding{1, 18}, whileWalking{17, 24};
constexpr int swordAura = 4;  // the skill whose look depends on the weapon

template <class List, class Item>
bool IsIn(const List& list, const Item& item) {
  return std::ranges::find(list, item) != std::end(list);
}

bool IsActive(const QzItemFxEntry& entry, const QzActorSnapshot& record, const QzWorldSnapshot& state) {
  const bool own = record.id == state.main->id;
  // The sources are asked in order of preference: the own list of active buffs, then the affect
  // flags, and last the own affects, which are known for the player alone. An empty list that is
  // known still decides, so nothing is looked up further.
  if (own && state.ownSkillBuffsKnown) return IsIn(state.activeSkillBuffs, entry.id);
  if (record.affectsKnown) return QzSkillBuffPolicy::Has(record, entry.flag);
  // Only a remaining time of exactly 0 counts as over; a negative one still counts as active.
  return own && std::ranges::any_of(state.affects, [&](const QzAffect& affect) {
           return affect.type == entry.id && affect.remainingMs != 0;
         });
}

}  // namespace

// The flags are two words of 32 bits: flag 33 is bit 1 of the second word. Unknown flags or a
// number outside 0 to 63 count as not set.
bool QzSkillBuffPolicy::Has(const QzActorSnapshot& record, int bit) {
  return record.affectsKnown && record.affectFlags.size() == 2 && bit >= 0 && bit < 64 &&
         (record.affectFlags[bit / 32] >> bit % 32 & 1);
}
bool QzSkillBuffPolicy::Wanted(const QzItemFxEntry& entry, const Wearer& wearer,
                               const QzWorldSnapshot& state) {
  const QzActorSnapshot& record = wearer.record;
  const bool hidden = std::ranges::any_of(hiding, [&](int flag) { return Has(record, flag); });
  // Hidden players show nothing, except those known to be game masters.
  if (record.dead || (hidden && !(record.gmKnown && record.gm)) || !IsActive(entry, record, state))
    return false;
  if (IsIn(whileWalking, entry.flag) && !wearer.walking) return false;
  // Other skills show only entries without a variant. The sword aura shows just the one that fits
  // the weapon in hand, and none with other weapons.
  if (entry.id != swordAura) return entry.variant.empty();
  return (entry.variant == "twohand" && wearer.weaponSubtype == twoHandSword) ||
         (entry.variant == "onehand" && wearer.weaponSubtype == oneHandSword);
}

void SkillBuffs::SynchronizeSkillBuffs() {
  // Gathered once and kept as pointers, so the catalogue's entries must stay where they are. Reset
  // leaves them alone.
  if (entries.empty())
    for (const auto& [key, entry] : game.catalogues->itemEffects)
      if (entry.kind == "skill") entries.push_back(&entry);
  begun = 0;
  const Actor* own = game.actors->Own();
  // The own player goes first because the number of effects begun in a frame is limited, and
  // others would use it up.
  if (own) Dress(*own);
  for (const auto& [id, actor] : game.actors->All())
    if (&actor != own && actor.state.type == ActorType::player) Dress(actor);
  std::erase_if(layers, [&](const auto& each) { return !game.actors->Find(each.first); });
}

void SkillBuffs::Dress(const Actor& actor) {
  if (!actor.model || !actor.model->Loaded()) return;
  const QzActorSnapshot& record = actor.state;
  const bool own = &actor == game.actors->Own();
  const int64_t shown = Part(record.parts, weaponPart);
  // For the own player the equipped weapon goes before the part that is shown.
  const int64_t weapon = own && record.equippedWeapon > 0 ? record.equippedWeapon : shown;
  const QzSkillBuffPolicy::Wearer wearer{record, actor.model->Moves(),
                                         game.models->weaponTypes.WeaponSubtype(weapon)};
  std::vector<Layer>& worn = layers[record.id];
  for (const QzItemFxEntry* entry : entries) {
    auto layer = std::ranges::find(worn, entry, &Layer::entry);
    if (!QzSkillBuffPolicy::Wanted(*entry, wearer, *game.state)) {
      if (layer == worn.end()) continue;
      // The effect's node is destroyed before its layer is erased, since the layer holds the
      // handle to it.
      if (layer->effect) layer->effect->Destroy();
      worn.erase(layer);
      continue;
    }
    if (layer == worn.end()) layer = worn.insert(worn.end(), {entry});
    if (!layer->effect)
      Show(actor, *layer);
    else if (layer->retry.Due(game.GetEngine().clock.Now()))
      layer->retry.Succeeded();
  }
}

void SkillBuffs::Show(const Actor& actor, Layer& layer) {
  const double now = game.GetEngine().clock.Now();
  // The timer is asked first, so layers that are still waiting don't use up the frame's two
  // starts.
  if (!layer.retry.Due(now) || ++begun > mostBegun) return;
  // Read before the attempt is noted below, which would hide that it is the first.
  const bool isFirst = layer.retry.failures == 0;
  layer.retry.Failed(now);  // unless it lasts until then: its first step may fail, too
  const QzItemFxEntry& entry = *layer.entry;
  try {
    layer.effect = game.GetNode().AddChild("Eredeti viseleteffekt-réteg", [&](Node& node) {
      QzSkillFxEvent glow{.skill = entry.id,
                          .attach = !entry.bone.empty(),
                          .follow = true,
                          .bone = entry.bone,
                          .file = entry.particles};
      bool begins = entry.particles.empty();  // with a mesh; all goes with what began
      if (!begins)
        node.Add<QzMorvSkillEffects>(*game.assets)
            .Initialize({.descriptor = glow,
                         .model = actor.model,
                         .actorRoot = actor.node,
                         .loopLayers = entry.loopLayers,
                         .buff = true,
                         .ownBuff = &actor == game.actors->Own()});
      // Without particles the first mesh sits on the node itself. Further ones get child nodes, so
      // destroying the one node that the layer holds takes them along.
      for (const QzItemFxMeshSpec& mesh : entry.meshes)
        (std::exchange(begins, false) ? node : node.AddChild(""))
            .Add<QzMorvItemMesh>(*game.assets)
            .Initialize(mesh, actor.model.Get(), *actor.node, {entry.bone});
    });
  } catch (const std::exception& failure) {
    // Later failures in the same row stay silent.
    if (isFirst)
      LogWarning("QZ_MORV_ITEM_EFFECT_PENDING key=skill:" + std::to_string(entry.id) +
                 " reason=" + KindOf(failure));
  }
}

void SkillBuffs::Reset() {
  // The map is emptied before the effects are destroyed, so the layers are already gone from it by
  // then.
  for (auto& [id, worn] : std::exchange(layers, {}))
    for (Layer& layer : worn)
      if (layer.effect) layer.effect->Destroy();
}
