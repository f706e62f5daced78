/*
 * Two tables that are fixed at compile time: goods with a category and a price, and one gift for
 * each of the calendar's 24 doors. Both name their items by the numbers in item_list.h, and reach
 * the later ones of a family by adding to its first.
 */
#pragma once
#include <string_view>

#include "companions/item_list.h"

// What there is to give at the winter's feast in the practice village. The content maker writes the
// workshop's catalogue from it, and the practice server hands it out.

struct WinterGift {
  std::string_view category;
  int vnum, price;  // socks
};

// The place in adventGifts is the door, so an entry put in between moves all later ones on by a
// door. An entry without a count gives one: {winterCap} is a single cap, {smallPotion, 20} twenty
// potions.
struct AdventGift {
  int vnum, count = 1;
};

namespace practice_items {

// Entries of one category stand together. The sums rely on a family's numbers following each other
// without a gap, as winterWeapon to winterWeapon + 5 for six weapons; the price is set for each by
// itself and doesn't follow the sum.
inline constexpr WinterGift winterGifts[]{
    {"shine", winterGlow, 30},
    {"shine", winterGlow + 1, 30},
    {"shine", winterGlow + 2, 30},
    {"shine", winterGlow + 3, 36},
    {"shine", winterGlow + 4, 36},
    {"shine", winterGlow + 5, 48},
    {"weapon", winterWeapon, 40},
    {"weapon", winterWeapon + 1, 40},
    {"weapon", winterWeapon + 2, 40},
    {"weapon", winterWeapon + 3, 45},
    {"weapon", winterWeapon + 4, 40},
    {"weapon", winterWeapon + 5, 40},
    {"armor", santasCoat, 60},
    {"armor", snowKingsCoat, 75},
    {"armor", elfsSuit, 50},
    {"armor", winterCap, 25},
    {"armor", winterCap + 1, 25},
    {"armor", winterCap + 2, 20},
    {"aura", winterAura, 35},
    {"aura", winterAura + 1, 35},
    {"aura", winterAura + 2, 40},
    {"aura", winterAura + 3, 40},
    {"aura", winterAura + 4, 45},
    {"aura", winterAura + 5, 55},
    {"wing", iceWings, 40},
    {"wing", winterWings, 50},
    {"wing", winterWings + 1, 50},
    {"wing", winterWings + 2, 50},
    {"wing", winterWings + 3, 60},
    {"wing", winterWings + 4, 70},
    {"pet", polarFoxSeal, 80},
    {"pet", calfSeal, 80},
    {"mount", frostReindeerSeal, 120},
    {"mount", reindeerSeal, 90},
    {"gift", bigPotion, 1},
    {"gift", lifeFruit, 2},
    {"gift", ironChest, 4},
    {"gift", pearl, 5},
    {"gift", goldStone, 12},
    {"gift", bonusScroll, 6},
    {"gift", bonusMarble, 8},
    {"gift", clearMind, 6},
    {"gift", sageWords, 10},
    {"gift", soulStone, 12},
    {"gift", skillBook, 8},
    {"gift", coinVoucher, 15},
    {"gift", coinVoucher + 1, 60},
    {"gift", coinVoucher + 2, 110},
};

// Behind the doors of the calendar, from the first to the last
inline constexpr AdventGift adventGifts[]{
    {smallPotion, 20}, {pearl, 3},      {clearMind, 2},   {lifeFruit, 5},    {ironChest, 2}, {winterCap},
    {resin, 10},       {skillBook},     {bonusScroll, 5}, {manaPotion, 30},  {goldStone},    {winterGlow + 3},
    {bigPotion, 20},   {soulStone, 3},  {sageWords, 2},   {bonusMarble, 3},  {ironChest, 4}, {winterAura},
    {coinVoucher},     {lifeFruit, 15}, {firstRoll, 2},   {coinVoucher + 1}, {elfsSuit},     {santasCoat},
};

}  // namespace practice_items
