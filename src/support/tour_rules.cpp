/*
 * Steps an index through the tour and reads from the preferences where a character's tour left
 * off. The newer record is asked first; the older one only stands in while that is missing. Move
 * does nothing until Begin has set the tour running.
 */
#include "support/tour_rules.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/device/preferences.h"
#include "game/game.h"
#include "world/map.h"

namespace {

constexpr int lastOfOlder = 16;

std::string OlderKey(int64_t owner) {
  return owner > 0 ? "QzPlayerTourV165.halvanor-live-beta." + std::to_string(owner) : "";
}

}  // namespace

bool InCapital(const QzMorvGame& game) { return game.map && QzCombatTour245::Capital(game.map->MapName); }

void QzPlayerTourProgressV165::Begin(int64_t owner, int index, int count) {
  if (owner <= 0) throw ArgumentRangeError("owner");
  if (count <= 0) throw ArgumentRangeError("count");
  *this = {owner, std::clamp(index, 0, count - 1), true};
}

bool QzPlayerTourProgressV165::Move(int delta, int count) {
  if (count <= 0 || !Running) return false;
  // Only the sign of delta counts; at 17 of 18 a step forward gives 18, which ends the tour.
  Index = std::clamp(Index + (delta > 0) - (delta < 0), 0, count);
  Running = Index < count;
  return true;
}

void QzPlayerTourProgressV165::Finish(int count) {
  Running = false;
  Index = std::max(count, 0);
}

std::string QzPlayerTourContent200::Key(int64_t owner) {
  const std::string older = OlderKey(owner);
  return older.empty() ? older : older + ".content200";
}

int QzPlayerTourContent200::Saved(const Preferences& preferences, int64_t owner) {
  const std::string key = Key(owner);
  if (preferences.Has(key)) return std::max(0, preferences.GetInt(key));
  // An older 14 becomes 11, so that the added step isn't passed over.
  return std::clamp(preferences.GetInt(OlderKey(owner)), 0, SpecialIndex);
}

bool QzPlayerTourContent200::Supplement(const Preferences& preferences, int64_t owner) {
  return !preferences.Has(Key(owner)) && preferences.GetInt(OlderKey(owner)) > lastOfOlder;
}
