/*
 * Compile-time tables of the wares on offer. Each entry of `keepers` looks at one of the arrays
 * before it through a span, so nothing is copied, and the arrays have to come first and live as
 * long as it does.
 */
#pragma once
#include <cstdint>
#include <span>
#include <string_view>

#include "companions/item_list.h"

// What players have left in their shops on the practice village's market.
namespace market_goods {

using namespace practice_items;

// The price is for the whole pile and not for one piece: five of lifeFruit cost 260, a hundred
// 4'800.
struct Ware {
  int vnum, count;
  int64_t yang;
  bool gone = false;  // somebody else is just buying it
};
// The title is a name, an @ and the words on the sign. The wares are only looked at, so a Keeper
// must not outlive the array it was made from.
struct Keeper {
  std::string_view title;  // with who it belongs to
  int type, banner;
  std::span<const Ware> wares;
  bool muddled = false;  // isn't sure at once whether something is sold
};

// An item may stand twice in one list, so its vnum doesn't tell an entry apart: goldStone is there
// at 1'450, already gone, and again at 1'600.
constexpr Ware oddments[]{{arrow, 100, 350}, {smallPotion, 10, 90}, {resin, 4, 180},
                          {12200, 1, 700},   {brokenStone, 1, 15},  {letter, 1, 40}},
    potions[]{{smallPotion, 50, 420},  {smallPotion, 200, 1'500}, {bigPotion, 50, 1'300},
              {bigPotion, 100, 2'400}, {manaPotion, 50, 700},     {manaPotion, 200, 2'600},
              {lifeFruit, 20, 1'100},  {clearMind, 3, 800}},
    fruits[]{{lifeFruit, 5, 260},
             {lifeFruit, 30, 1'500},
             {lifeFruit, 100, 4'800},
             {resin, 20, 900},
             {pearl, 3, 480}},
    armours[]{{11204, 1, 9'800}, {11209, 1, 24'500}, {11216, 1, 61'000}, {12203, 1, 2'900},
              {13005, 1, 4'700}, {14003, 1, 2'500},  {15006, 1, 4'400},  {galaBody, 1, 180'000}},
    weapons[]{{17, 1, 13'500},   {19, 1, 21'000},   {1006, 1, 11'800},    {2009, 1, 20'500},
              {3004, 1, 11'500}, {5008, 1, 17'900}, {arrow, 1000, 3'200}, {strengthStone, 1, 600}},
    books[]{{skillBook, 1, 750},   {skillBook, 1, 800},   {50301, 1, 420},
            {50302, 1, 900},       {50304, 1, 650},       {50314, 1, 700},
            {sageWords, 2, 1'500}, {soulStone, 1, 1'250}, {bonusScroll, 5, 1'400}},
    jewels[]{{16004, 1, 5'200},           {17003, 1, 3'700},         {pearl, 10, 2'000},
             {goldStone, 1, 1'450, true}, {goldStone, 1, 1'600},     {strengthStone + 1, 1, 640},
             {bonusMarble, 4, 1'900},     {ringOfFriends, 1, 12'000}},
    marvels[]{{falconWings, 1, 95'000}, {ravenWings, 1, 120'000}, {starAura, 1, 240'000},
              {sunAura, 1, 16'000},     {horseSeal, 1, 22'000},   {emberDragon, 1, 890'000},
              {woodenChest, 10, 1'500}, {firstRoll, 1, 1'100}};
// Eight keepers for the nine marketPlaces, the last of which is the player's own, so one more
// keeper needs one more place.
constexpr Keeper keepers[]{
    {"Zsófi@Mindenféle apróság", 0, 0, oddments}, {"Lili@Gyógyitalok olcsón", 1, 3, potions},
    {"Tamás@Friss életgyümölcs", 2, 5, fruits},   {"Vasas Kati@Vértek és sisakok", 3, 1, armours},
    {"Bence@Kardok, íjak, tőrök", 4, 2, weapons}, {"Szórakozott Samu@Könyvek", 5, 3, books, true},
    {"Réka@Ékszerek és kövek", 6, 4, jewels},     {"Luca@Csodák sátra", 7, 2, marvels}};

}  // namespace market_goods
