#pragma once
#include <cstdint>
#include <vector>

struct QzAttribute {
  int type = 0;
  int64_t value = 0;
};

// An item's JSON text is its identity wherever two items are compared.
struct QzItemState {
  int window = 0;  // 1 carried, 2 worn, 4 mall storage, 7 bonus switcher
  int cell = 0;
  int64_t vnum = 0;
  int64_t count = 0;
  int64_t flags = 0, antiFlags = 0;
  std::vector<int> sockets;
  std::vector<QzAttribute> attributes;
};

struct QzInventory {
  int revision = 0;
  std::vector<QzItemState> items;
};
