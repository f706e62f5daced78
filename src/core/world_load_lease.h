#pragma once
#include <cstdint>
#include <string_view>

struct QzWorldSnapshot;

// Who a world is being loaded for. What takes several frames tests after each pause whether it is still
// wanted: another load, a sign-out or another world overtakes it.
struct QzWorldLoadLease {
  int Generation = 0;  // every load and every reset of the world begins another one
  int64_t Epoch = 0;
  int64_t Owner = 0;  // id of the own actor

  bool Current(int generation, const QzWorldSnapshot* snapshot, std::string_view stage) const;
  bool operator==(const QzWorldLoadLease&) const = default;
};
