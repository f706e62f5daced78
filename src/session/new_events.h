#pragma once
#include <cstdint>
#include <vector>

// The server repeats its events in several documents. Their serials grow, so that each is taken once.
class NewEvents {
 public:
  template <class Event, class Take>
  void Each(const std::vector<Event>& events, Take take) {
    for (const Event& event : events) {
      if (event.serial <= seen) continue;
      seen = event.serial;
      take(event);
    }
  }

 private:
  int64_t seen = 0;  // the highest serial
};
