/*
 * Follows an exchange that turns one piece of equipment into another, and gives a receipt once it
 * has worked. Capture notes the state when the request has been sent; Observe compares it with the
 * current documents until the swap shows, or until the player, the world or the time rules it out.
 * One exchange is followed at a time.
 */
#include "development/cube_upgrade.h"

#include <algorithm>

#include "development/equipment_catalogue.h"
#include "engine/engine.h"
#include "game/game.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

namespace {

constexpr double patience = 30;  // s
constexpr int arrived = 3;       // phase of the cube

}  // namespace

QzCubeReceipt278::Outcome QzCubeReceipt278::Observe(const Now& now) const {
  if (now.player != owner || now.world != world || now.time > deadline) return Outcome::Over;
  // The phase alone isn't enough: both documents have to be newer than at sending, and the counts
  // have to show the swap, such as source 1 to 0 and target 0 to 1.
  const bool done = now.phase == arrived && now.npc == npc && now.cubeRevision > cubeRevision &&
                    now.inventoryRevision > inventoryRevision && now.source < sourceBefore &&
                    now.target > targetBefore;
  return done ? Outcome::Upgraded : Outcome::Open;
}

int64_t CubeUpgrade::OwnedCount278(int item) const {
  // Worn pieces count, too, so that putting one on or taking it off doesn't look like an exchange.
  int64_t count = 0;
  for (const QzItemState& each : game.inventory->items)
    if (each.vnum == item && (each.window == ItemWindow::carried || each.window == ItemWindow::worn))
      count += each.count;
  return count;
}

int CubeUpgrade::SourceOf(const QzCubeRecipe& recipe) const {
  int source = 0;
  const EquipmentBook* book = equipment.Get();
  if (!book || !book->Find(recipe.reward)) return 0;
  for (const QzRecipe273& known : book->Recipes()) {
    if (known.method != "cube" || known.target != recipe.reward || known.source == source) continue;
    const bool needed = std::ranges::any_of(recipe.materials, [&](const QzRefineMaterial& each) {
      return each.vnum == known.source && each.count == 1;
    });
    if (!needed) continue;
    // The source has to be unique. The same one listed again is passed over above, but a second,
    // different one among the materials gives 0, as it would be unclear which piece to follow.
    if (source != 0) return 0;
    source = known.source;
  }
  return source != 0 && book->Find(source) ? source : 0;
}

void CubeUpgrade::Capture(const QzCubeState& cube, const QzCubeRecipe& recipe, int64_t amount) {
  // The earlier exchange is dropped even if this one isn't followed.
  pending.reset();
  if (amount != 1 || recipe.count != 1 || !game.state || !game.state->main || !game.inventory) return;
  const int source = SourceOf(recipe);
  if (source == 0 || OwnedCount278(source) < 1) return;
  pending = {.owner = game.state->main->playerId,
             .world = game.state->worldEpoch,
             .source = source,
             .target = recipe.reward,
             .sourceBefore = OwnedCount278(source),
             .targetBefore = OwnedCount278(recipe.reward),
             .npc = cube.npc,
             .cubeRevision = cube.revision,
             .inventoryRevision = game.inventory->revision,
             .deadline = game.GetEngine().clock.Now() + patience};
}

std::optional<QzCubeReceipt278> CubeUpgrade::Observe() {
  // A missing document leaves the exchange pending for a later call.
  if (!pending || !game.inventory || !game.systems || !game.state) return {};
  const QzCubeState& cube = game.systems->cube;
  const auto outcome = pending->Observe({.player = game.state->main ? game.state->main->playerId : 0,
                                         .world = game.state->worldEpoch,
                                         .npc = cube.npc,
                                         .phase = cube.phase,
                                         .cubeRevision = cube.revision,
                                         .inventoryRevision = game.inventory->revision,
                                         .source = OwnedCount278(pending->source),
                                         .target = OwnedCount278(pending->target),
                                         .time = game.GetEngine().clock.Now()});
  if (outcome == QzCubeReceipt278::Outcome::Open) return {};
  // Taken out in both cases: a receipt is given once, and an exchange that is over goes without
  // one.
  const auto ended = std::exchange(pending, std::nullopt);
  return outcome == QzCubeReceipt278::Outcome::Upgraded ? ended : std::nullopt;
}
