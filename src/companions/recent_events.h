/*
 * Keeps events for a little over a second, so that each Tell within that time repeats them and a
 * reader that asks late still gets them.
 */
#pragma once
#include <vector>

// Events that several documents repeat, mostly with their age.
template <class Event>
class RecentEvents {
 public:
  void Add(Event event, double now) {
    std::erase_if(events, [&](const Past& past) { return now - past.time > repeated; });
    events.push_back({std::move(event), now});
  }

  std::vector<Event> Tell(double now) const {
    std::vector<Event> told;
    for (const auto& [event, time] : events) {
      // Checked here too, since Add alone removes old events and none may have come since.
      if (now - time > repeated) continue;
      told.push_back(event);
      if constexpr (requires { told.back().ageMs; })
        told.back().ageMs = static_cast<int>((now - time) * 1000);
    }
    return told;
  }

 private:
  static constexpr double repeated = 1.1;  // s
  struct Past {
    Event event;
    double time;
  };
  std::vector<Past> events;
};
