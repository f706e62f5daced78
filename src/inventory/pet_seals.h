#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Which items call a pet, by ranges of their numbers.
class QzPetSealCatalogue {
 public:
  explicit QzPetSealCatalogue(std::string_view text);  // an ArgumentError at its first fault
  bool Contains(int64_t item) const;

  // `level`: as the server has told it of this very seal; none: nobody knows.
  static std::string Describe(std::string_view name, std::optional<int> level,
                              const std::vector<std::string>& bonuses, int64_t count, bool english);

 private:
  struct Interval {
    int64_t first, last;
  };
  std::vector<Interval> intervals;  // by number
};
