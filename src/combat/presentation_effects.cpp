/*
 * Starts combat effects by their source name. StartFx222 looks the name up in a catalogue that is
 * loaded on demand, translates its own options into those of the skill effects, and hangs a new
 * node with the effect under the game's node. Callers get that node's handle, or an empty one if
 * the effect can't be shown.
 */
#include "combat/presentation_effects.h"

#include "assets/fixed_effects.h"
#include "assets/native_assets.h"
#include "effects/effects.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "models/original_model.h"

PresentationEffects::PresentationEffects(QzMorvGame& game)
    : game(game), combat222("QZ_COMBAT222_CATALOG_PENDING", [&game] {
        return ParseCombatPresentation(game.assets->Text(std::string(presentationCatalogue)));
      }) {}

const QzCombatCatalog222* PresentationEffects::Catalogue() {
  return combat222.Get(game.GetEngine().clock.Now());
}

Handle<Node> PresentationEffects::StartFx222(const std::string& source, const Options& options) {
  const QzCombatCatalog222* catalogue = Catalogue();
  const QzPresentationFx222* known = catalogue ? catalogue->Find(source) : nullptr;
  // Also the way out while the catalogue isn't there yet, so a caller may simply ask again later.
  if (!known || !options.root) return {};
  QzMorvSkillEffects::Options effect{.model = options.model,
                                     .actorRoot = options.root,
                                     .gather = options.persistent && !options.stone,
                                     .stone = options.stone,
                                     .initialAge = options.age};
  // Without a bone the effect isn't attached, but it still follows the root.
  effect.descriptor.attach = !options.bone.empty();
  effect.descriptor.follow = true;
  effect.descriptor.bone = options.bone;
  effect.descriptor.file = known->file;
  // Only a lasting effect gets the endless layers; one that plays once has to run out.
  if (options.persistent) effect.loopLayers = known->loops;
  try {
    return game.GetNode().AddChild("Original PC presentation 222", [&](Node& node) {
      node.Add<QzMorvSkillEffects>(*game.assets).Initialize(effect);
    });
  } catch (const std::exception& failure) {
    LogWarning("QZ_FX222_PENDING " + KindOf(failure));
    return {};
  }
}
