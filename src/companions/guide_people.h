#pragma once
#include <string_view>

// Who in the practice village players are taken to by the guide. The content maker tells of them, and the
// practice server knows the way.
struct GuidePerson {
  int race, route;
  std::string_view hungarian, english;
};
namespace guide_people {

inline constexpr GuidePerson smith{20016, 1, "Kovács", "Blacksmith"}, merchant{9010, 2, "Kalmár", "Merchant"},
    exchanger{20091, 3, "Sel-Vorong", "Sel-Vorong"}, uriel{20011, 4, "Uriel", "Uriel"},
    yonah{20005, 5, "Yonah", "Yonah"}, bori{9004, 6, "Bori", "Bori"},
    juli{20128, 7, "Juli néni", "Juli néni"}, pista{20040, 8, "Pista bácsi", "Pista bácsi"},
    kloe{20094, 9, "Kloé", "Kloé"};
inline constexpr GuidePerson all[]{smith, merchant, exchanger, uriel, yonah, bori, juli, pista, kloe};

}  // namespace guide_people
