/*
 * Builds an effect as child nodes of the game's node, one for the particles and one for each mesh
 * that names a file, then hands the sounds to the fight audio. Show wraps the building of each
 * child, so a standard exception in one becomes a warning and the rest still goes on. The same age
 * goes to particles, meshes and sounds, which keeps them in step.
 */
#include "combat/complete_effect.h"

#include <algorithm>

#include "actors/actor.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "effects/effect_rules.h"
#include "effects/effects.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"
#include "world/map.h"

namespace {

constexpr float lookAside = 1;  // m

// Takes the normal from heights 1 m to each side. Ground that rises 0.5 m per metre towards +x
// gives (-1, 2, 0), which leans away from the rise. Where the map has no height, place.y stands
// in.
Quat SlopeAt(QzMorvMap& map, Vec3 place) {
  const auto height = [&](float x, float z) {
    const Vec2 at = map.ServerPlace(place + Vec3(x, 0, z));
    return map.TryHeight(at.x, at.y).value_or(place.y);
  };
  const Vec3 normal{height(-lookAside, 0) - height(lookAside, 0), 2 * lookAside,
                    height(0, -lookAside) - height(0, lookAside)};
  return FromTo({0, 1, 0}, glm::normalize(normal));
}

template <class Fill>
void Show(QzMorvGame& game, const char* name, const char* warning, Fill fill) {
  try {
    game.GetNode().AddChild(name, fill);
  } catch (const std::exception& failure) {
    LogWarning(std::string(warning) + ' ' + failure.what());
  }
}

}  // namespace

void PlayCompleteOriginalEffect(QzMorvGame& game, const Actor& actor, const QzSkillFxEvent& effect,
                                float age) {
  if (!actor.node || !actor.model || !QzOmbrelEffectClock::Age(age)) return;
  if (!effect.file.empty())
    Show(game, "Eredeti készség látvány", "QZ_V113_CAST_PARTICLES_PENDING", [&](Node& node) {
      node.Add<QzMorvSkillEffects>(*game.assets)
          .Initialize(
              {.descriptor = effect, .model = actor.model, .actorRoot = actor.node, .initialAge = age});
    });
  for (const QzItemFxMeshSpec& mesh : effect.meshes) {
    if (mesh.file.empty()) continue;
    Show(game, "Eredeti készség 3D-réteg", "QZ_V113_CAST_MESH_PENDING", [&](Node& node) {
      auto& shown = node.Add<QzMorvItemMesh>(*game.assets);
      shown.InitializeEvent(mesh, actor.model.Get(), *actor.node, effect, age);
      shown.slope = SlopeAt(*game.map, actor.node->Position());
      // The age comes off after the cap: an end at 3 s and an age of 0.5 s leave 2.5 s, if neither
      // limit applies.
      node.DestroyAfter(std::max(shortestEffect, std::min(shown.End(), longestEffect) - age));
    });
  }
  game.audio->fight->OriginalEffectSounds(actor, effect.sounds, age);
}
