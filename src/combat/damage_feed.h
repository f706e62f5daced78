#pragma once
#include <string>
#include <vector>

#include "session/new_events.h"
#include "session/world_document.h"

// The damage of the last moment, as the numbers that rise above the victims show it.
class QzDamageFeed {
 public:
  static constexpr double Life = 1.15;  // s that a number is seen
  struct Entry {
    QzDamageEvent hit;
    double born;  // s
  };

  void Observe(const std::vector<QzDamageEvent>& events, double now);  // of the newest state, each frame
  const std::vector<Entry>& Entries() const { return entries; }        // the oldest first

  static bool IsSound(const QzDamageEvent& hit);  // what it tells can be so
  static std::string Text(const QzDamageEvent& hit);
  static bool Missed(const QzDamageEvent& hit) { return hit.flags & 12; }
  static bool Critical(const QzDamageEvent& hit) { return hit.flags & 32; }
  static bool Poison(const QzDamageEvent& hit) { return hit.flags & 2; }
  static bool WhiteImpact(const QzDamageEvent& hit, double age);  // the body feels it, and only just now

 private:
  NewEvents unseen;
  std::vector<Entry> entries;
};
