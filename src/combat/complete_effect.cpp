#include "combat/complete_effect.h"

#include <algorithm>

#include "actors/actor.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "core/game.h"
#include "effects/effect_rules.h"
#include "effects/effects.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "models/original_model.h"

namespace {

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
      node.DestroyAfter(std::max(shortestEffect, std::min(shown.End(), longestEffect) - age));
    });
  }
  game.audio->fight->OriginalEffectSounds(actor, effect.sounds, age);
}
