/*
 * Draws each entry of the damage feed as a text that rises and fades over its victim.
 * ObserveDamage fills the feed from the game state; DamageGUI only reads it, and works out place,
 * height and opacity anew from the entry's age at each repaint. Nothing about a number's movement
 * is stored, so a skipped repaint doesn't slow it.
 */
#include "combat/damage_numbers.h"

#include <algorithm>

#include "actors/actors.h"
#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "ui/ui.h"
#include "world/map.h"
#include "world/world_projection.h"

namespace {

constexpr float farthest = 35;             // m from the player
constexpr float overGround = 2;            // m, where the victim isn't shown
constexpr float width = 144, height = 32;  // canvas units, as all below
constexpr float rising = 53;               // each second
constexpr int columns = 5;                 // side by side, so that several hits can be read
constexpr float columnWidth = 15;
constexpr float fading = 1 / 3.f;  // s
constexpr int usualSize = 22, criticalSize = 25;
constexpr Color usual{1, 0.94f, 0.69f}, critical{1, 0.63f, 0.18f}, poison{0.45f, 1, 0.33f},
    own{1, 0.24f, 0.22f}, shadow{0, 0, 0};

// The order matters: the player's own wounds keep their colour even when poisoned or critical, and
// poison goes before critical.
Color ColorOf(const QzDamageEvent& hit, int64_t player) {
  if (hit.victim == player) return own;
  if (QzDamageFeed::Poison(hit)) return poison;
  return QzDamageFeed::Critical(hit) ? critical : usual;
}

}  // namespace

void DamageNumbers::ObserveDamage() {
  damageFeed.Observe(game.state->damageEvents, game.GetEngine().clock.Now());
}

void DamageNumbers::DamageGUI() const {
  if (!gui::Repainting() || Modal()) return;
  // Draw changes gui::color, which outlives the call, so this has to stand before the first one.
  const gui::Keep keep;
  for (const QzDamageFeed::Entry& entry : damageFeed.Entries()) Draw(entry);
}

std::optional<Vec2> DamageNumbers::PlaceOf(const QzDamageEvent& hit) const {
  const Actor* victim = game.actors->Find(hit.victim);
  // A victim that moves takes its numbers along; one that isn't shown leaves them where it was
  // hit.
  const Vec3 anchor = victim && victim->node ? victim->node->Position() + Vec3(0, victim->nameHeight, 0)
                                             : game.map->Position(hit.x, hit.y) + Vec3(0, overGround, 0);
  if (glm::distance(anchor, game.local) > farthest) return {};
  const Vec3 point = QzWorldProjection::ScreenPoint(*game.view, anchor);
  // A point behind the camera would still give screen coordinates, so it is left out by its depth.
  if (point.z <= 0) return {};
  return ScreenToUI(Vec2(point));
}

void DamageNumbers::Draw(const QzDamageFeed::Entry& entry) const {
  const double age = game.GetEngine().clock.Now() - entry.born;
  const std::optional<Vec2> place = PlaceOf(entry.hit);
  if (age >= QzDamageFeed::Life || !place) return;
  // Serials 10 to 14 give columns -2 to 2, which is 30 units to the left up to 30 to the right.
  const float column = static_cast<float>(entry.hit.serial % columns - columns / 2);
  const Rect box{place->x - width / 2 + column * columnWidth,
                 place->y - 22 - rising * static_cast<float>(age), width, height};

  Style style = Caption(QzDamageFeed::Critical(entry.hit) ? criticalSize : usualSize, Anchor::MiddleCenter);
  style.bold = true;
  // Opaque until the last third of a second; with 0.1 s left the alpha is 0.3.
  gui::color.a = std::min(1.f, static_cast<float>(QzDamageFeed::Life - age) / fading);
  const std::string text = QzDamageFeed::Text(entry.hit);
  const auto write = [&](Vec2 shift, const Color& color) {
    style.normal.text = color;
    gui::Label({box.x + shift.x, box.y + shift.y, box.width, box.height}, text, style);
  };
  // The shadow goes first so that the coloured text lies over it.
  write({1, 1}, shadow);
  write({0, 0}, ColorOf(entry.hit, game.state->main->id));
}
