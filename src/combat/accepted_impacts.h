#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/base/errors.h"

// Accepted contacts that a frame had no room to show. They wait for the next frames, the oldest first, but no
// longer than their lifetime.
template <class T>
class QzAcceptedImpactQueueV138 {
 public:
  static constexpr size_t Maximum = 64;

  explicit QzAcceptedImpactQueueV138(double lifetime) : lifetime(lifetime) {  // s
    if (!(lifetime >= 0.05 && lifetime <= 1)) throw ArgumentRangeError("lifetime");
  }

  // `born`: when the contact was. False: it waits already.
  bool Add(int64_t victim, int serial, int group, double born, T payload) {
    const auto isSame = [&](const Entry& entry) {
      return entry.victim == victim && entry.serial == serial && entry.group == group;
    };
    if (std::ranges::any_of(entries, isSame)) return false;
    if (entries.size() == Maximum) entries.erase(entries.begin());
    entries.push_back({victim, serial, group, born, std::move(payload)});
    return true;
  }

  // Calls `emit` with the victim, the payload and its age, until `limit` of them were taken. One that isn't
  // taken stays. Gives how many were.
  template <class Emit>
  int Present(double now, int limit, Emit emit) {
    std::erase_if(entries, [&](const Entry& entry) { return now - entry.born > lifetime; });
    int presented = 0;
    std::erase_if(entries, [&](const Entry& entry) {
      if (presented >= limit || !emit(entry.victim, entry.payload, now - entry.born)) return false;
      ++presented;
      return true;
    });
    return presented;
  }

  void Reset() { entries.clear(); }

 private:
  struct Entry {
    int64_t victim;
    int serial, group;  // of the strike
    double born;        // s
    T payload;
  };
  std::vector<Entry> entries;  // the oldest first
  double lifetime;
};
