/*
 * Draws an arrow over the NPCs that the letters name as targets. On a repaint the targets are gone
 * through once each; Mark finds the actor, projects a point above its head to the screen and
 * leaves the arrow out if the actor is dead, too far, behind the camera or too near the edge.
 */
#include "quests/quest_markers.h"

#include <cmath>
#include <set>

#include "actors/actors.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/settings.h"
#include "session/letters_document.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/world_projection.h"

namespace {

constexpr float sight = 65;  // m
constexpr LinearColor dark{0.13f, 0.075f, 0.016f, 0.93f}, gold{1, 0.78f, 0.25f, 0.99f};

// It points down.
void DrawArrow(float x, float top) {
  Fill({x - 5, top - 4, 10, 13}, dark);
  Fill({x - 3, top - 3, 6, 12}, gold);
  for (int row = 0; row < 5; ++row) {
    // Widths 25, 21, 17, 13 and 9 form the tip, with the gold 2 narrower on either side.
    const float width = 25 - 4 * static_cast<float>(row), y = top + 7 + 2 * static_cast<float>(row);
    Fill({x - width / 2, y, width, 3}, dark);
    Fill({x - width / 2 + 2, y, width - 4, 2}, gold);
  }
}

}  // namespace

void QuestMarkers::ReadPreferences() {
  still = settings::questMarkerStill.Read(game.GetEngine().preferences);
}

void QuestMarkers::QuestMarkers235() const {
  if (!gui::Repainting() || !game.view || !game.letters || game.letters->world235 != game.state->worldEpoch)
    return;
  // The sine is raised by 1, so the arrow moves 0 to 5 upwards and never sinks below its resting
  // place.
  const float bob = still ? 0 : 2.5f * (static_cast<float>(std::sin(4 * game.GetEngine().clock.Now())) + 1);
  std::set<int64_t> marked;
  for (const auto& [npc] : game.letters->targets)
    if (marked.insert(npc).second) Mark(npc, bob);
}

void QuestMarkers::Mark(int64_t npc, float bob) const {
  const Actor* actor = game.actors->Find(npc);
  if (!actor || !actor->node || actor->state.type != ActorType::npc || actor->state.dead) return;
  const Vec3 foot = actor->node->Position();
  if (glm::distance(foot, game.local) > sight) return;
  const Vec3 head = QzWorldProjection::ScreenPoint(*game.view, foot + Vec3(0, actor->nameHeight, 0));
  // Points behind the camera would still project to somewhere on the screen.
  if (head.z <= 0) return;
  const Vec2 at = ScreenToUI(head);
  const float top = at.y - 45 - bob;
  const Rect safe = SafeCanvas();
  if (safe.Contains({at.x - 14, top - 3}) && safe.Contains({at.x + 14, top + 19})) DrawArrow(at.x, top);
}
