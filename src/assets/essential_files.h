#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

// What no installation may lack. The practice content is made from the same numbers.
inline constexpr int essentialsSchema = 272, essentialChest = 987500;  // an item
inline constexpr size_t criticalFiles = 17;
inline constexpr std::string_view arcticFolder = "actors/arctic-v268/";
inline constexpr int32_t firstArcticFox = 65004, lastArcticFox = 65008;  // races
