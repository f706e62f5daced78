#pragma once
#include <string_view>

// Where and when new players are shown around.
struct QzCombatTour245 {
  static constexpr bool Capital(std::string_view map) {  // one of the three, where they are at home
    return map == "kelvor2_map_a1" || map == "kelvor2_map_b1" || map == "kelvor2_map_c1";
  }
};
