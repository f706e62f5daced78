#pragma once
#include <cstdint>
#include <vector>

struct QzAttribute {
  int type = 0;
  int64_t value = 0;

  bool operator==(const QzAttribute&) const = default;
};

namespace ItemWindow {
inline constexpr int carried = 1, worn = 2, mallStorage = 4, bonusSwitcher = 7;
}

// Whatever changes of an item makes it another one for all who have chosen it.
struct QzItemState {
  int window = 0;  // of ItemWindow
  int cell = 0;
  int64_t vnum = 0;
  int64_t count = 0;
  int64_t flags = 0, antiFlags = 0;
  std::vector<int> sockets;
  std::vector<QzAttribute> attributes;

  bool operator==(const QzItemState&) const = default;
};

struct QzInventory {
  int revision = 0;
  std::vector<QzItemState> items;
};
