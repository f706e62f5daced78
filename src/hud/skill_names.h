#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// How far a skill has come. Those that are cast have a ladder of their own; the phone knows the grades of the
// others.
struct QzSkillProgress279 {
  static constexpr int highest = 116;

  static bool Active(int skill);                     // it is cast
  static std::string Label(int level);               // "M1"
  static std::string Next(int level, bool english);  // what comes after it
};

struct QzSkillNames236 {
  static std::string_view English(int skill);  // empty: it has none
};
