#pragma once
#include <string>
#include <string_view>
#include <vector>

// The models of the stalls that players' shops have in the city, one for each type.

struct QzShopModel197 {
  int type = 0;
  int race = 0;
  std::string root;    // its folder
  std::string remaps;  // other textures, as `ModelLook::overrides` has them
};

struct QzShopModels197 {
  int schema = 0;
  std::vector<QzShopModel197> entries;
};

inline constexpr int stallSchema = 197, stallTypes = 8, firstStallRace = 30000;
inline constexpr std::string_view stallFolder = "actors/shops-v197/",
                                  stallCatalogue = "actors/shops-v197/catalog.json";

QzShopModels197 ReadStallCatalogue(const std::string& text);  // throws for whatever is wrong in it
