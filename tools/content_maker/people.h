#pragma once
#include <array>
#include <string>
#include <vector>

#include "companions/asset_library/figure_file.h"
#include "engine/device/image.h"
#include "people_moves.h"

// A figure and the picture that is painted on it.
struct Model {
  Figure figure;
  std::string texture;  // its content path
  Image picture;
};

inline constexpr std::array classes{"warrior",   "assassin",   "sura",   "shaman",
                                    "warrior_f", "assassin_m", "sura_f", "shaman_m"};  // by race
bool IsWoman(int race);
Model Player(int race);
Model PlayerHair(int race);
Model Held(Weapon weapon, const std::string& texture);
Model Smith();

class FigureSkin;
Model Finish(const Skeleton& bones, const FigureSkin& skin, const std::string& texture, int side);
