/*
 * Keeps recent damage events together with the time of each hit on the local clock. Observe first
 * drops the entries that have outlived Life, then takes in events that pass IsSound and are still
 * young enough. The static functions hold no state and read a hit's value and flag bits for
 * whoever shows it.
 */
#include "combat/damage_feed.h"

#include <cmath>
#include <limits>

#include "ui/phrase.h"

namespace {

constexpr size_t mostNumbers = 24;
constexpr int64_t mostDamage = std::numeric_limits<int32_t>::max();
constexpr double longestImpact = 0.25;  // s

}  // namespace

void QzDamageFeed::Observe(const std::vector<QzDamageEvent>& events, double now) {
  std::erase_if(entries, [now](const Entry& entry) { return now - entry.born >= Life; });
  unseen.Each(events, [&](const QzDamageEvent& hit) {
    const double age = static_cast<double>(hit.ageMs) / 1000;
    if (!IsSound(hit) || age >= Life) return;
    // A 25th number pushes out the one that was added first.
    if (entries.size() == mostNumbers) entries.erase(entries.begin());
    // A hit that is 300 ms old at 10 s is born at 9.7 s, so it ends at 10.85 s.
    entries.push_back({hit, now - age});
  });
}

bool QzDamageFeed::IsSound(const QzDamageEvent& hit) {
  return hit.victim > 0 && hit.value >= 0 && hit.value <= mostDamage && hit.flags >= 0 && hit.flags <= 255 &&
         hit.ageMs >= 0 && hit.positionKnown && std::isfinite(hit.x) && std::isfinite(hit.y);
}

std::string QzDamageFeed::Text(const QzDamageEvent& hit) {
  return Missed(hit) ? "Miss" : Phrase("{}", hit.value);
}

bool QzDamageFeed::WhiteImpact(const QzDamageEvent& hit, double age) {
  return hit.positionKnown && hit.value > 0 && age >= 0 && age <= longestImpact && !Missed(hit) &&
         !Poison(hit);
}
