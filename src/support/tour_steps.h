#pragma once
#include <array>
#include <string_view>

#include "support/tour_rules.h"

// What the tour says about an element of the HUD.
struct TourStepV165 {
  std::string_view id;  // the element's name
  std::string_view hu, en;
  std::string_view bodyHu, bodyEn;
};
extern const std::array<TourStepV165, QzPlayerTourContent200::steps> TourStepsV165;
