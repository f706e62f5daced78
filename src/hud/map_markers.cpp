/*
 * Draws markers for the actors on a map picture and finds the one under a point. Both go through
 * ForEach, so what can be touched is just what is drawn, in the same order.
 */
#include "hud/map_markers.h"

#include <algorithm>

#include "game/game.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr float rim = 0.02f;         // of the picture, on which no marker stands
constexpr float roundReach = 0.22f;  // the square of how far from the middle one may stand

constexpr float touched = 10;  // units, from a marker's middle to each side

struct Look {
  int type;
  LinearColor color;
};
// What lies on top comes last.
constexpr Look looks[] = {{ActorType::monster, {1, 0.25f, 0.15f}},
                          {ActorType::npc, {0.3f, 1, 0.5f}},
                          {ActorType::player, {0, 1, 1}},
                          {ActorType::stone, {0.95f, 0.4f, 1}}};

}  // namespace

template <class Visit>
void MapMarkers::ForEach(const MapSheet& sheet, bool round, Visit visit) const {
  // One pass over the actors for each look keeps the types in layers. The dead and the player's
  // own actor are left out.
  for (const Look& look : looks)
    for (const QzActorSnapshot& actor : game.state->actors) {
      if (actor.type != look.type || actor.dead || actor.id == game.state->main->id) continue;
      const Vec2 at = sheet.At(game.map->Local(actor.x, actor.y));
      const Vec2 part = (at - Vec2(sheet.area.x, sheet.area.y)) / Vec2(sheet.area.width, sheet.area.height);
      const Vec2 away = glm::abs(part - 0.5f);
      // Measured in parts of the area from its middle: up to 0.48 to each side, and on a round map
      // also within about 0.47, the root of 0.22.
      if (std::max(away.x, away.y) <= 0.5f - rim && (!round || glm::dot(away, away) <= roundReach))
        visit(look, actor, at);
    }
}

void MapMarkers::NearbyMapMarkers(const MapSheet& sheet, bool round, float radius) const {
  ForEach(sheet, round, [&](const Look& look, const QzActorSnapshot&, Vec2 at) {
    Round({at.x - radius, at.y - radius, 2 * radius, 2 * radius}, look.color);
  });
}

const QzActorSnapshot* MapMarkers::At(const MapSheet& sheet, bool round, Vec2 point) const {
  const QzActorSnapshot* nearest = nullptr;
  float least = touched;
  ForEach(sheet, round, [&](const Look&, const QzActorSnapshot& actor, Vec2 at) {
    const Vec2 way = glm::abs(at - point);
    const float away = std::max(way.x, way.y);
    // An equal distance replaces the earlier find, so of two markers on one spot the upper one
    // answers. The pointer leads into the state's list of actors and holds only while that stays
    // unchanged.
    if (away > least) return;
    least = away;
    nearest = &actor;
  });
  return nearest;
}
