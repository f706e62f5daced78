#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// How many cells items cover from top to bottom, by ranges of their numbers.
class ItemSizes {
 public:
  explicit ItemSizes(std::string_view table);  // a FormatError when no row counts
  int Height(int64_t item) const;              // 1 where nothing is said

 private:
  struct Range {
    int64_t first;
    int span, height;
  };
  std::vector<Range> ranges;  // the first that holds an item counts
};
