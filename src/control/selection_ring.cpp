/*
 * Draws a closed line around a place, each point at the height of the ground below it. The line
 * and its material are made at the first Surround and reused; Hide only switches the line off.
 */
#include "control/selection_ring.h"

#include <numbers>

#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "game/layers.h"
#include "world/map.h"

namespace {

constexpr int points = 48;
constexpr float radius = 0.85f, width = 0.045f, overGround = 0.04f;  // m
constexpr float leastMove = 0.01f;                                   // m, until it is laid anew
constexpr Color red{1, 0.06f, 0.08f, 0.92f};

}  // namespace

SelectionRing::SelectionRing(QzMorvGame& game) : game(game) {}
// Defined here, where Material is a complete type, as the unique_ptr needs for deleting it.
SelectionRing::~SelectionRing() = default;

LineRenderer& SelectionRing::Line() {
  if (npcSelectionRing) return *npcSelectionRing;
  Node& node = game.GetNode().AddChild("NPC kijelölés · csak helyi megjelenés");
  node.SetLayer(actorLayer);
  npcSelectionMaterial =
      std::make_unique<Material>(game.GetEngine().graphics.shaders.Find("Sprites/Default"));
  LineRenderer& line = node.Add<LineRenderer>();
  line.materials = {*npcSelectionMaterial};
  line.closed = true;
  line.startWidth = line.endWidth = width;
  line.startColor = line.endColor = red;
  npcSelectionRing = line;
  return line;
}

void SelectionRing::Surround(Vec3 place) {
  LineRenderer& line = Line();
  line.SetEnabled(true);
  // The centre changes only when the ring is laid anew, so small moves add up: with steps of 4 mm,
  // the third one rebuilds it. An empty line is built wherever the place is.
  if (!line.points.empty() && glm::distance(place, npcRingCentre) < leastMove) return;
  npcRingCentre = place;
  line.points.clear();
  for (int i = 0; i < points; ++i) {
    // The points lie 7.5 degrees apart; i = 12 is at 90 degrees, 0.85 m along x.
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / points;
    Vec3 point = place + radius * Vec3(std::sin(angle), 0, std::cos(angle));
    const Vec2 ground = game.map->ServerPlace(point);
    // Where the map has no height, the point takes that of the place itself.
    point.y = game.map->TryHeight(ground.x, ground.y).value_or(place.y) + overGround;
    line.points.push_back(point);
  }
}

void SelectionRing::Hide() {
  if (npcSelectionRing) npcSelectionRing->SetEnabled(false);
}
