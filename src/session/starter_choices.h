/*
 * Compile-time tables of item numbers for body, hair and mount, whose sizes follow from their
 * lists.
 */
#pragma once
#include <array>

// The items that a new character may start with.
inline constexpr std::array starterBodies{979100, 979101, 979102, 979103, 979120, 979121, 979122, 979123,
                                          979124, 979125, 979126, 979127, 979128, 979129, 979130, 979131};
// The numbers have gaps and mix two ranges, so a choice has to be looked up, not compared with a
// first and last one.
inline constexpr std::array starterHairs{170411, 170412, 170413, 170414, 170415, 170416, 170417,
                                         170418, 170419, 170420, 170421, 170422, 170423, 170424,
                                         170425, 170426, 170427, 170428, 979150, 979151, 170431,
                                         170432, 170433, 170452, 979152, 170456, 170460};
inline constexpr std::array starterMounts{979110, 979111, 979112, 979113, 979114, 979115, 979116, 979117};
// 16 + 27 + 8 = 51; follows when a list changes.
inline constexpr size_t starterCount = starterBodies.size() + starterHairs.size() + starterMounts.size();
