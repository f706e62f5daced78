#include "hud/map_markers.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

#include "actors/actors.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr float rim = 0.02f;         // of the picture, on which no marker stands
constexpr float roundReach = 0.22f;  // the square of how far from the middle one may stand

struct Look {
  int type;
  std::string_view sprite;
  LinearColor color;  // of the disc that stands in for it
};
// What lies on top comes last.
constexpr Look looks[] = {{ActorType::monster, "map:monster", {1, 0.25f, 0.15f}},
                          {ActorType::npc, "map:npc", {0.3f, 1, 0.5f}},
                          {ActorType::player, "map:player", {0, 1, 1}},
                          {ActorType::stone, "map:stone", {0.95f, 0.4f, 1}}};

Rect Around(Vec2 middle, float size) { return {middle.x - size / 2, middle.y - size / 2, size, size}; }

}  // namespace

template <class Visit>
void MapMarkers::ForEach(const MapSheet& sheet, bool round, Visit visit) const {
  for (const Look& look : looks)
    for (const QzActorSnapshot& actor : game.state->actors) {
      if (actor.type != look.type || actor.dead || actor.id == game.state->main->id) continue;
      const Vec2 at = sheet.At(game.map->Local(actor.x, actor.y));
      const Vec2 part = (at - Vec2(sheet.area.x, sheet.area.y)) / Vec2(sheet.area.width, sheet.area.height);
      const Vec2 away = glm::abs(part - 0.5f);
      if (std::max(away.x, away.y) <= 0.5f - rim && (!round || glm::dot(away, away) <= roundReach))
        visit(look, actor, at);
    }
}

void MapMarkers::NearbyMapMarkers(const MapSheet& sheet, bool round, float size) const {
  const Look* last = nullptr;
  Texture* picture = nullptr;
  ForEach(sheet, round, [&](const Look& look, const QzActorSnapshot&, Vec2 at) {
    if (std::exchange(last, &look) != &look) picture = ClassicTexture(look.sprite);
    if (picture)
      gui::Picture(Around(at, size), picture);
    else
      Round(Around(at, 0.6f * size), look.color);
  });
}

const QzActorSnapshot* MapMarkers::Nearest(const MapSheet& sheet, bool round, Vec2 point, float reach) const {
  const QzActorSnapshot* nearest = nullptr;
  ForEach(sheet, round, [&](const Look&, const QzActorSnapshot& actor, Vec2 at) {
    const float away = glm::distance(at, point);
    if (away > reach) return;
    reach = away;
    nearest = &actor;
  });
  return nearest;
}

// Turned to where the character looks.
void MapMarkers::DrawPlayer(const MapSheet& sheet, float size) const {
  const Vec2 at = sheet.At({game.local.x, game.local.z});
  const Actor* own = game.actors->Own();
  if (!own || !own->node || !ClassicTexture("map:self")) return Round(Around(at, 0.6f * size), {});
  const Vec3 ahead = own->node->Forward();
  const gui::Keep keep;
  gui::SetMatrix(gui::Matrix() * glm::rotate(glm::translate(Mat4(1), Vec3(at, 0)),
                                             std::atan2(ahead.x, -ahead.z), Vec3(0, 0, 1)));
  Classic("map:self", Around({0, 0}, size));
}
