#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <string_view>

#include "assets/id_range.h"
#include "session/character_policy.h"

// What the strict catalogues hold: exactly these things, or exactly so many. The client demands it at its
// start, and the practice content is made from it.

// Wings that were fitted to each race.
inline constexpr int fittedWingSchema = 267, fittedWingBones = 43;
inline constexpr IdRange fittedWings{85320, 85337}, playerRaces{0, characterRaces - 1};
inline constexpr size_t fittedWingCount = fittedWings.Count() * playerRaces.Count();
inline constexpr std::string_view wingFolder = "appearance/models/v267/",
                                  wingTextureFolder = "appearance/textures/v267/",
                                  wingSourceFolder = "d:/dovra work/qz_wings_r244/";
// The season's, which are of two halves.
inline constexpr IdRange seasonWings{85200, 85295};
inline constexpr std::string_view seasonWingFolder = "appearance/models/v259/",
                                  seasonWingTextures = "appearance/textures/v259/";

// Items
inline constexpr std::array displayItemsV062{978123, 978261, 978262, 978263, 978264, 978265, 978266, 978267};
inline constexpr std::string_view displayIconFolder = "items/pc-journal-v062/icons/";
inline constexpr int treasurySchema = 1;
inline constexpr int treasuryCategories = 5;
inline constexpr size_t treasuryOffers = 65;

// How monsters are knocked down
inline constexpr int knockDownSchema = 223;
inline constexpr std::string_view knockDownFolder = "actors/reactions-v223/",
                                  knockDownCatalogue = "actors/reactions-v223/catalog.json";
