/*
 * Handles monsters that are thrown back, in two independent ways. PollPush223 takes the server's
 * new push events and plays the clips for flying and getting up from a catalogue sorted by race.
 * CombatPushes answers the server's requests: it walks along the push on the map until something
 * is in the way and sends back the place that was reached.
 */
#include "combat/pushes.h"

#include <algorithm>
#include <cmath>

#include "actors/actors.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "assets/native_assets.h"
#include "engine/base/clock.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/physics/physics.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/original_model.h"
#include "session/session.h"
#include "world/map.h"

namespace {

constexpr size_t mostKnockDowns = 2048;
constexpr float leastKnock = 150, farthestPush = 800;   // cm; a shorter push throws nobody down
constexpr int oldestPush = 1500;                        // ms
constexpr int immovable = 2493;                         // race
constexpr float stepLength = 10;                        // cm
constexpr float bodyRadius = 0.25f, bodyHeight = 0.8f;  // m
constexpr float leastStep = 0.001f;                     // m

// Besides the folder and the ending, this refuses colons and backslashes, so the path can't name a
// drive or use Windows separators.
bool ReactionPath223(std::string_view path) {
  return IsInFolder(path, knockDownFolder) && path.ends_with(".gr2") &&
         path.find_first_of(":\\") == path.npos;
}

}  // namespace

QzReactionCatalog223 ParseKnockDowns(const std::string& text) {
  auto catalogue = ReadRecord<QzReactionCatalog223>(text);
  if (!catalogue || catalogue->schema != knockDownSchema || catalogue->rows.size() > mostKnockDowns)
    throw FormatError("Original knockdown catalogue");
  auto& rows = catalogue->rows;
  // Sorting puts equal races next to each other, which the search for neighbours below needs to
  // find duplicates.
  std::ranges::sort(rows, {}, &QzReaction223::race);
  const auto isSound = [](const QzReaction223& row) {
    return row.race > 0 && ReactionPath223(row.flying) && ReactionPath223(row.recover);
  };
  if (!std::ranges::all_of(rows, isSound) ||
      std::ranges::adjacent_find(rows, {}, &QzReaction223::race) != rows.end())
    throw FormatError("Original knockdown binding");
  return std::move(*catalogue);
}

Pushes::Pushes(QzMorvGame& game)
    : game(game), reactions223("QZ_KNOCK223_CATALOG_PENDING", [&game] {
        return ParseKnockDowns(game.assets->Text(std::string(knockDownCatalogue)));
      }) {}

void Pushes::PollPush223() {
  unseen.Each(game.state->pushEvents223, [&](const QzPushEvent223& push) { KnockDown(push); });
}

void Pushes::KnockDown(const QzPushEvent223& push) {
  // Written as a negation so that a distance that is not a number is refused as well. Exactly 150
  // throws nobody down, while exactly 800 still does.
  if (push.ageMs < 0 || push.ageMs > oldestPush || !(push.distance > leastKnock) ||
      push.distance > farthestPush)
    return;
  const Actor* victim = game.actors->Find(push.victim);
  if (!victim || victim->state.dead || victim->state.type != ActorType::monster || !victim->model) return;
  const QzReactionCatalog223* catalogue = reactions223.Get(game.GetEngine().clock.Now());
  if (!catalogue) return;
  // The age goes along in seconds, so a push that is told late, say after 300 ms, is handed over
  // as 0.3 s old.
  if (const auto* row = FindIn(catalogue->rows, victim->state.race, &QzReaction223::race))
    victim->model->Knock223(row->flying, row->recover, static_cast<float>(push.ageMs) / 1000);
}

void Pushes::CombatPushes() {
  // Each received state is answered once, though this runs each frame. The exchange comes last:
  // while offline or dead it isn't reached, and the state isn't marked as answered.
  if (game.offline || game.state->main->dead ||
      std::exchange(answeredAt, game.worldReceivedAt) == game.worldReceivedAt)
    return;
  for (const QzPendingPush& push : game.state->pushRequests) {
    if (!CanBePushed(push)) continue;
    const Vec2 end = game.map->ServerPlace(EndOf(push));
    // The world's epoch goes along with the victim and the place, which is rounded to whole
    // numbers.
    game.session->SystemAction("melee_push", {LowBits(game.state->worldEpoch), LowBits(push.victim),
                                              RoundHalfEven(end.x), RoundHalfEven(end.y)});
  }
}

// The list of actors in the state decides here, not the shown figures. Even a push of 1 cm counts,
// as this is about the place and not about falling down.
bool Pushes::CanBePushed(const QzPendingPush& push) const {
  const auto& actors = game.state->actors;
  const auto* victim = FindIn(actors, push.victim, &QzActorSnapshot::id);
  return victim && !victim->dead && victim->type == ActorType::monster && victim->race != immovable &&
         push.distance >= 1 && push.distance <= farthestPush && std::isfinite(push.x) &&
         std::isfinite(push.y) && std::isfinite(push.dx) && std::isfinite(push.dy);
}

// As far as the ground is free and nothing stands in the way.
Vec3 Pushes::EndOf(const QzPendingPush& push) const {
  QzMorvMap& map = *game.map;
  Vec3 place = map.Position(push.x, push.y);
  // Rounded up so that the rest gets a step of its own: 25 cm makes three steps, which end at 10,
  // 20 and 25.
  const int steps = static_cast<int>(std::ceil(push.distance / stepLength));
  for (int step = 1; step <= steps; ++step) {
    const float pushed = std::min(push.distance, static_cast<float>(step) * stepLength);
    const float x = push.x + pushed * push.dx, y = push.y + pushed * push.dy;
    if (map.Blocked(x, y)) break;
    const Vec3 next = map.Position(x, y), way = next - place;
    const float length = glm::length(way);
    // The sphere is swept at 0.8 m above the ground, from the last free place to the next, so it
    // follows slopes.
    const Ray body{place + Vec3(0, bodyHeight, 0), Normalized(way)};
    // A way of a millimetre or less has no useful direction, so nothing is cast for it.
    if (length > leastStep &&
        game.GetEngine().physics.CastSphere(body, bodyRadius, length, 1u << surfaceLayer))
      break;
    // Moved on only after both tests, so the result is the last free place; if the first step is
    // blocked, that is the start.
    place = next;
  }
  return place;
}
