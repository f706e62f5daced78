#pragma once
#include <array>
#include <string>
#include <vector>

#include "companions/asset_library/figure_file.h"
#include "engine/device/image.h"
#include "people_hair.h"
#include "people_moves.h"
#include "people_outfits.h"

// A figure and the picture that is painted on it.
struct Model {
  Figure figure;
  std::string texture;  // its content path
  Image picture;
};

inline constexpr std::array classes{"warrior",   "assassin",   "sura",   "shaman",
                                    "warrior_f", "assassin_m", "sura_f", "shaman_m"};  // by race
bool IsWoman(int race);
Looks LooksOf(int race);
// `dye`: of the clothes. `texture`: where the picture will be.
Model Player(int race, int dye, const std::string& texture);
Model PlayerHair(int race, const std::string& texture);
Model Hair(bool woman, HairStyle style, const Color& color, const std::string& texture);
enum class Make { Plain, Moonlit, Royal };  // finer weapons shine in other colours
Model Held(Weapon weapon, const std::string& texture, Make make = Make::Plain);

Model Smith(const std::string& texture);
inline constexpr int villagers = 4;
bool IsVillageWoman(int number);
Model Villager(int number, const std::string& texture);
// Those who trade, change and improve things for players, by race.
inline constexpr std::array serviceRaces{9003, 9001, 9002, 20011, 20024, 20022, 20091, 20094, 20019};
bool IsServiceWoman(int number);
Model ServicePerson(int number, const std::string& texture);

inline constexpr int polarFox = 15255;

// Where the model of one lies who isn't a player.
inline std::string ActorFolder(int race) { return "actors/base/" + std::to_string(race) + '/'; }

// The model of a skin that is complete. `side`: of its picture, pixels.
Model Finish(const Skeleton& bones, const FigureSkin& skin, const std::string& texture, int side);
