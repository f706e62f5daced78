#pragma once
#include <cstdint>
#include <vector>

#include "session/world_document.h"

// Hits that were shown when weapons touched, before the server told of their damage. The damage that follows
// is matched to them, so that no body feels a hit twice.
class QzContactPresentation {
 public:
  struct Strike {
    int serial = 0, group = 0;  // which touches each victim once
    bool operator==(const Strike&) const = default;
  };
  bool Contains(int64_t victim, const Strike& strike, double now);
  void Record(int64_t victim, const Strike& strike, double now, bool felt);  // `felt`: its body moved
  // Whether the body has felt this hit already. Each contact stands for one hit.
  bool Suppress(const QzDamageEvent& hit, double now);

 private:
  void Expire(double now);

  struct Entry {
    int64_t victim;
    Strike strike;
    double born;  // s
    bool felt;
    int64_t receipt = 0;  // the hit that it stands for; 0: none yet
  };
  std::vector<Entry> entries;  // the oldest first
};
