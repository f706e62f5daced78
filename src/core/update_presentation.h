#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// What the update progress panel says.
struct QzUpdateView201 {
  std::string Heading, Detail, Action, Transfer, Hint, Badge;
  bool KnownProgress = false;
  bool ShowAction = false;
  double Ratio = 0;
  int Step = 0;  // 0 check, 1 download, 2 verify, 3 apply
};

// Turns the state of an update into words and numbers.
struct QzUpdatePresentation201 {
  static bool Visible(std::string_view state);
  static QzUpdateView201 Build(std::string_view state, std::string_view error, int64_t done, int64_t total,
                               bool english, int64_t rate);  // bytes, and bytes each second
};
