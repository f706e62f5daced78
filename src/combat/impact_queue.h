#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "session/new_events.h"
#include "session/world_document.h"

// The server's hits that bodies have yet to feel. They wait as long as they are fresh; what befell the player
// goes first.
class QzImpactQueue {
 public:
  void Observe(const std::vector<QzDamageEvent>& events, int64_t player, double now);  // each frame
  // Calls `emit` until a few of them were taken. One that isn't taken stays.
  void Present(const std::function<bool(const QzDamageEvent& hit)>& emit);

 private:
  struct Pending {
    QzDamageEvent hit;
    double born;  // s
    bool onOthers;
  };
  NewEvents unseen;
  std::vector<Pending> pending;  // in the order in which they are shown
};
