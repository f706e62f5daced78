/*
 * Remembers for a short time which contacts were already shown, so that the damage told later can
 * be matched to them. Record adds a contact, Contains asks for one, and Suppress ties a hit to one
 * by its serial.
 */
#include "combat/shown_hits.h"

#include <algorithm>

namespace {

constexpr size_t most = 128;
constexpr double receiptWindow = 0.8, early = 0.05;  // s that damage may come after its contact, or before
constexpr int oldestHit = 250;                       // ms

}  // namespace

void QzContactPresentation::Expire(double now) {
  std::erase_if(entries, [&](const Entry& entry) { return now - entry.born > receiptWindow; });
}

bool QzContactPresentation::Contains(int64_t victim, const Strike& strike, double now) {
  Expire(now);
  return std::ranges::any_of(
      entries, [&](const Entry& entry) { return entry.victim == victim && entry.strike == strike; });
}

void QzContactPresentation::Record(int64_t victim, const Strike& strike, double now, bool felt) {
  Expire(now);
  // Entries are added at the end, so the first is the oldest.
  if (entries.size() == most) entries.erase(entries.begin());
  entries.push_back({victim, strike, now, felt});
}

bool QzContactPresentation::Suppress(const QzDamageEvent& hit, double now) {
  if (hit.serial <= 0 || hit.ageMs < 0 || hit.ageMs > oldestHit) return false;
  Expire(now);
  const auto find = [&](auto fits) {
    return std::ranges::find_if(
        entries, [&](const Entry& entry) { return entry.victim == hit.victim && fits(entry); });
  };
  // A hit that is told again finds the contact it took before and doesn't use up a second one.
  auto contact = find([&](const Entry& entry) { return entry.receipt == hit.serial; });
  if (contact == entries.end()) {
    // A hit told at 10 s with an age of 100 ms fell at 9.9 s. It fits free contacts born from 9.2
    // s, where Expire cuts off, to 9.95 s.
    const double time = now - static_cast<double>(hit.ageMs) / 1000;
    contact = find([&](const Entry& entry) {
      return entry.receipt == 0 && time >= entry.born - early && time - entry.born <= receiptWindow;
    });
  }
  if (contact == entries.end()) return false;
  contact->receipt = hit.serial;
  return contact->felt;
}
