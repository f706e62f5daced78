#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "models/motion_clock.h"

struct QzMountedPoseBasis {
  static bool Board(uint32_t mount);  // one stands on it
};

// Who stands on a board does what people do on foot, in the time that riders take for it.
struct QzRiderMotionPolicy {
  // Clips to play instead of a rider's, the best first. None: that clip isn't a rider's.
  static std::vector<std::string> BoardCandidates(const std::string& clip, int race, int subtype);
  // `logical`: how long the rider's clip lasts; `visual`: the one that plays. None: such numbers can't be
  // played.
  static std::optional<QzMorvMotionClock> TryTiming(float logical, float visual, float rate, float age,
                                                    double now);
};
