/*
 * Decides from the journals' records what the player may do now, and turns numbers into fractions
 * and clock text. No state is kept: the record, the seconds since it was read and the pending flag
 * come with the call, and a record that isn't ready and valid allows nothing.
 */
#include "quests/progression_policy.h"

#include <algorithm>
#include <cmath>

#include "engine/text/numbers.h"
#include "session/systems_document.h"

namespace {

constexpr double longestAge = 30;  // s
constexpr int days = 7, daySeconds = 86'400, advancementTasks = 5, captureSucceeded = 5;

bool Has(int mask, int bit) { return (mask >> bit & 1) != 0; }
bool Done(const QzJournalTask& task) { return task.done >= task.total; }

}  // namespace

// The limit is inclusive: an age of 20 with 10 s elapsed passes, with 11 it doesn't. A negative
// age fails, and a negative elapsed time counts as none.
bool QzProgressionPolicy::YoungEnough(double age, double elapsed) {
  return age >= 0 && age + std::max(0.0, elapsed) <= longestAge;
}

int64_t QzProgressionPolicy::ServerNow(const QzJournalGift& gift, double elapsed) {
  if (!std::isfinite(elapsed)) return gift.now;
  return gift.now + static_cast<int64_t>(std::clamp<double>(elapsed, 0, INT32_MAX));
}

// The order decides which reason is told: a claimed premium reward stays Claimed even without the
// premium right. Days count from 0, so day 2 opens 172800 s after the start.
GiftStatus QzProgressionPolicy::StatusOf(const QzJournalGift& gift, int day, bool premium, double elapsed,
                                         bool pending) {
  if (!Ready(gift) || gift.reading || day < 0 || day >= days || gift.tasks.size() != days)
    return GiftStatus::Loading;
  if (Has(premium ? gift.premiumMask : gift.freeMask, day)) return GiftStatus::Claimed;
  if (premium && !gift.premium) return GiftStatus::Premium;
  if (ServerNow(gift, elapsed) < gift.started + int64_t(day) * daySeconds) return GiftStatus::TooEarly;
  const QzJournalTask& task = gift.tasks[size_t(day)];
  if (task.total <= 0 || !Done(task)) return GiftStatus::TaskOpen;
  return pending ? GiftStatus::Pending : GiftStatus::Available;
}

bool QzProgressionPolicy::Advance(const QzJournalDragon& dragon) {
  return Ready(dragon) && !dragon.reading && dragon.owned && dragon.tier >= 1 && dragon.tier < guardianTier &&
         dragon.tasks.size() == advancementTasks && std::ranges::all_of(dragon.tasks, Done);
}

bool QzProgressionPolicy::CaptureClaim(const QzJournalDragon& dragon, int choice) {
  return Ready(dragon) && !dragon.reading && dragon.phase == captureSucceeded && choice >= 0 &&
         choice < std::min<int>(dragon.catalogue, std::size(captureSeals)) && !Has(dragon.mask, choice);
}

// Step 0 needs phase 0 and the waiting time over, steps 1 and 2 need phase 1, steps 3 and 4 need
// phase 2.
bool QzProgressionPolicy::YonahStep(const QzJournalYonah& yonah, int step, double elapsed, bool pending) {
  constexpr int phaseOfStep[] = {0, 1, 1, 2, 2};
  return step >= 0 && step < int(std::size(phaseOfStep)) && !pending && Ready(yonah) &&
         yonah.phase == phaseOfStep[step] && (step > 0 || elapsed >= yonah.wait);
}

double QzProgressionPolicy::Fraction(int current, int maximum) {
  return maximum <= 0 ? 0 : std::clamp(static_cast<double>(current) / maximum, 0.0, 1.0);
}

// Negative time shows as 0:00, and 59 s as 0:59.
std::string QzProgressionPolicy::Clock(int64_t seconds) {
  const int64_t all = std::max<int64_t>(0, seconds), hours = all / 3600;
  const int minutes = static_cast<int>(all / 60 % 60);
  return (hours > 0 ? std::to_string(hours) + ':' + TwoDigits(minutes) : std::to_string(minutes)) + ':' +
         TwoDigits(static_cast<int>(all % 60));
}
