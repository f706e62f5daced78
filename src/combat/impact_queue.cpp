/*
 * Keeps unseen hits until a body can show them. Observe drops stale ones, adds new ones and sorts;
 * Present then offers them in that order.
 */
#include "combat/impact_queue.h"

#include <algorithm>
#include <tuple>

#include "combat/damage_feed.h"

namespace {
constexpr size_t mostPending = 64;
constexpr int mostAtOnce = 3;  // in one frame
}  // namespace

void QzImpactQueue::Observe(const std::vector<QzDamageEvent>& events, int64_t player, double now) {
  std::erase_if(pending,
                [now](const Pending& each) { return !QzDamageFeed::WhiteImpact(each.hit, now - each.born); });
  unseen.Each(events, [&](const QzDamageEvent& hit) {
    const double age = static_cast<double>(hit.ageMs) / 1000;
    if (QzDamageFeed::IsSound(hit) && QzDamageFeed::WhiteImpact(hit, age))
      pending.push_back({hit, now - age, hit.victim != player});
  });
  // False sorts before true, so the player's hits lead, then the older ones, with the serial to
  // settle ties.
  std::ranges::sort(
      pending, {}, [](const Pending& each) { return std::tuple(each.onOthers, each.born, each.hit.serial); });
  while (pending.size() > mostPending) {  // the oldest that befell another, or else the player
    const auto other = std::ranges::find(pending, true, &Pending::onOthers);
    pending.erase(other != pending.end() ? other : pending.begin());
  }
}

void QzImpactQueue::Present(const std::function<bool(const QzDamageEvent& hit)>& emit) {
  int presented = 0;
  std::erase_if(pending, [&](const Pending& each) {
    // After three were taken the others are kept without calling `emit`. A refused hit doesn't use
    // up one of the three.
    if (presented == mostAtOnce || !emit(each.hit)) return false;
    ++presented;
    return true;
  });
}
