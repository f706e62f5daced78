#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

struct QzItemState;
struct QzShopEntity197;
struct QzShopWorld197;
struct QzWorldSnapshot;

// What players may put into their shops, and for how much.
struct QzMobileShopPolicy {
  static std::optional<int64_t> Amount(std::string_view typed);        // of yang, above 0
  static bool SaleCell(const QzItemState& item);                       // it may be sold there
  static void AddYang(std::vector<int32_t>& arguments, int64_t yang);  // of a request, as two of them
};

// Players' shops in the city.
struct QzShopPolicy197 {
  static bool Fresh(const QzShopWorld197& world, const QzWorldSnapshot* state);  // it tells of this world
  static bool Entity(const QzShopEntity197& shop);                               // it can be shown
  static double Away(const QzShopEntity197& shop, float x, float y);             // cm
  static constexpr double sight = 3500;                                          // cm
  static std::string Title(std::string_view text);  // without markup, and without who it belongs to
  // Moves it up until it covers none of the others, and adds it to them. False: there is no room for it.
  static bool PlaceLabel(Rect& label, const Rect& safe, std::vector<Rect>& others);
};
