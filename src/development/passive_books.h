#pragma once
#include <cstdint>
#include <span>
#include <string_view>

struct QzItemState;

// Which books skills are learned from that aren't cast, such as leadership. Each book serves some levels.
struct QzReaderBooks207 {
  static std::string_view Name(int skill);   // in Hungarian, if the content has none; empty: unknown
  static int RepresentativeBook(int skill);  // whose picture stands for the skill; 0: none
  static const QzItemState* Find(int skill, int level, int characterLevel,
                                 std::span<const QzItemState> items);  // to read next; none: there is none
};
