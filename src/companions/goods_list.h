/*
 * Fixed tables of what can be bought, swapped and won in the practice world, written as item
 * numbers from practice_items with counts and prices. A number may be that of a higher grade,
 * which is the row's first number plus the grade. Things without stacksFlag are offered or given
 * one at a time in these tables, and new rows should keep to that. A change of numbers or prices
 * in the item list therefore reaches the rows here as well.
 */
#pragma once
#include "companions/item_list.h"
#include "session/starter_choices.h"
#include "session/systems_document.h"

// Who in the practice world has what to offer. The practice server keeps to it, and the content maker tells
// players where things come from.
namespace practice_goods {

using namespace practice_items;

// The village's merchant
struct MerchantOffer {
  // A row with a number alone stands for a single piece, not in bulk. In remedies, bulk is set for
  // just those things that have stacksFlag.
  int vnum, bundle = 1;
  bool bulk = false;
};
inline constexpr MerchantOffer remedies[] = {{smallPotion, 10, true},
                                             {bigPotion, 10, true},
                                             {manaPotion, 10, true},
                                             {lifeFruit, 1, true},
                                             {arrow, 100, true},
                                             {strengthStone},
                                             {strengthStone + 1},
                                             {goldStone},
                                             {skillBook},
                                             {woodenChest, 1, true},
                                             {bonusScroll, 1, true},
                                             {bonusMarble, 1, true},
                                             {switcher, 10, true}};
// These are first grades, but for 11216, which is the Emerald armour at +6: 11210 + 6.
inline constexpr MerchantOffer gear[] = {{10},    {1000},  {2000},  {3000},  {5000},  {11200}, {11216},
                                         {12200}, {13000}, {14000}, {15000}, {16000}, {17000}};

// The item mall, for dragon coins
struct MallWare {
  int category, vnum, count, price;
};
// Categories run from 0 to 11 and then jump to 15. The starter lists are read by position, so a
// new order there changes what is sold here. Weapons such as 19 are at +9, the last of ten grades
// (10 + 9). A voucher costs just what voucherWorth gives for it, 100, 500 or 1000; with a lower
// price here, coins would grow from nothing.
inline constexpr MallWare mallWares[]{
    // Boosts
    {0, smallPotion, 200, 40},
    {0, bigPotion, 200, 90},
    {0, manaPotion, 200, 60},
    {0, lifeFruit, 100, 120},
    {0, clearMind, 10, 75},
    {0, sageWords, 10, 180},
    // Weapons and armour of the highest grades
    {1, 19, 1, 650},
    {1, 1009, 1, 650},
    {1, 2009, 1, 690},
    {1, 3009, 1, 890},
    {1, 5009, 1, 650},
    {1, 7009, 1, 650},
    {2, 11209, 1, 720},
    {2, 11219, 1, 1450},
    {2, 12209, 1, 290},
    {3, 13009, 1, 320},
    {3, 14009, 1, 250},
    {3, 15009, 1, 250},
    {3, 16009, 1, 360},
    {3, 17009, 1, 320},
    {3, ringOfFriends, 1, 150},
    {4, bonusScroll, 50, 200},
    {4, bonusMarble, 25, 220},
    {4, firstRoll, 10, 260},
    {4, firstRoll + 1, 10, 260},
    {4, soulStone, 20, 480},
    // Costumes
    {5, starterHairs[7], 1, 190},
    {5, starterHairs[8], 1, 190},
    {5, starterHairs[9], 1, 190},
    {5, starterHairs[17], 1, 210},
    {5, starterHairs[18], 1, 210},
    {5, starterHairs[26], 1, 230},
    {6, galaBody, 1, 1290},
    {6, starterBodies[3], 1, 340},
    {6, starterBodies[5], 1, 340},
    {6, starterBodies[8], 1, 340},
    {6, starterBodies[11], 1, 340},
    {6, starterBodies[14], 1, 340},
    {7, galaWeapon, 1, 590},
    {7, galaWeapon + 1, 1, 590},
    {7, galaWeapon + 2, 1, 590},
    {7, galaWeapon + 3, 1, 690},
    {7, galaWeapon + 4, 1, 590},
    {7, galaWeapon + 5, 1, 590},
    // Vouchers and stones
    {8, coinVoucher, 1, 100},
    {8, coinVoucher + 1, 1, 500},
    {8, coinVoucher + 2, 1, 1000},
    {9, strengthStone, 1, 140},
    {9, strengthStone + 1, 1, 140},
    {9, goldStone, 1, 310},
    // Auras, wings, and what is ridden
    {10, sunAura, 1, 980},
    {10, starAura, 1, 980},
    {11, falconWings, 1, 1150},
    {11, ravenWings, 1, 1150},
    {11, iceWings, 1, 1390},
    {15, horseSeal, 1, 450},
    {15, starterMounts[1], 1, 790},
    {15, starterMounts[6], 1, 790},
    {15, emberDragon, 1, 4900},
    {15, forestDragon, 1, 4900},
    {15, shadowDragon, 1, 12'500},
};

// Sel-Vorong, beside better equipment
struct Exchange {
  int reward, count, material, needed, percent;
  const char* category;
};
// Counted with PracticeWorth, and with percent as the chance, no row gives back more than it
// takes: two stones of strength are worth 500, and 45% of a golden stone's 600 is 270. Weigh this
// again when prices change, or a swap becomes a source of yang.
inline constexpr Exchange exchanges[] = {{resin, 1, ore, 3, 100, "specials"},
                                         {pearl, 1, resin, 4, 70, "specials"},
                                         {ironChest, 1, woodenChest, 6, 100, "specials"},
                                         {bigPotion, 5, smallPotion, 20, 100, "specials"},
                                         {soulStone, 1, lifeFruit, 25, 100, "stone"},
                                         {goldStone, 1, strengthStone, 2, 45, "stone"}};

// Uriel, in his cards
struct Gift {
  int vnum, count;
};
inline constexpr Gift treasures[]{
    {bigPotion, 20}, {lifeFruit, 15}, {pearl, 2},     {resin, 6},     {soulStone, 3}, {bonusMarble, 2},
    {ironChest, 5},  {goldStone, 1},  {clearMind, 2}, {firstRoll, 1}, {skillBook, 1}, {elementSeal, 3},
};

// The gift journal: track, day, kind, count and item
inline constexpr int coinsGift = 1;
// Rows go by day, 0 to 6, and a pair of track and day comes once. Tracks 0 and 1 have a gift for
// each day, 2 and 3 just for some. With coinsGift the count is the sum of coins, and the item
// stays 0.
inline constexpr QzJournalReward journalGifts[]{
    {0, 0, 0, 50, smallPotion}, {2, 0, 0, 5, bonusScroll}, {1, 0, 0, 1, falconWings},
    {3, 0, coinsGift, 250, 0},  {0, 1, 0, 30, lifeFruit},  {1, 1, 0, 1, sunAura},
    {0, 2, 0, 3, soulStone},    {1, 2, 0, 1, frostDragon}, {3, 2, 0, 20, lifeFruit},
    {0, 3, 0, 10, ironChest},   {1, 3, coinsGift, 500, 0}, {0, 4, 0, 25, bigPotion},
    {2, 4, 0, 25, manaPotion},  {1, 4, 0, 1, iceWings},    {0, 5, 0, 40, ore},
    {1, 5, 0, 10, bonusMarble}, {0, 6, 0, 1, galaBody},    {1, 6, 0, 1, sunDragon},
    {3, 6, coinsGift, 1500, 0}};

}  // namespace practice_goods
