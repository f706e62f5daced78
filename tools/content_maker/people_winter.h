#pragma once
#include "people.h"

// What people wear at the winter's feast.
enum class WinterSuit { Santa, SnowKing, Elf };
inline constexpr int winterSuits = 3;
Model WinterCoat(WinterSuit suit, int race, const std::string& texture);
Model WinterCap(WinterSuit suit, int race, const std::string& texture);  // with the hair
Model Candied(Weapon weapon, const std::string& texture);                // striped where it is metal

Model Santa(const std::string& texture);  // himself
