/*
 * Lists the dragon kinds with their seals, races and colours, and declares what turns the list
 * into files. Both functions walk this one table, so a new entry is enough to get a dragon its
 * files.
 */
#pragma once
#include <map>
#include <string>

#include "companions/item_list.h"
#include "dragon.h"

class ContentFolder;

// The dragons whose seals there are in the practice village.
struct DragonKind {
  // The race names the folder and is the key in StabledDragons, so no two kinds may share one.
  int seal, race;
  DragonLook look;
};
// The first entry's folder holds the motions that the others link to. Eyes are left out and keep
// their default colour.
inline constexpr DragonKind dragonKinds[]{
    {practice_items::emberDragon,
     20156,
     {{0.62f, 0.16f, 0.10f}, {0.24f, 0.07f, 0.07f}, {0.90f, 0.66f, 0.36f}, {0.80f, 0.32f, 0.12f}}},
    {practice_items::frostDragon,
     20159,
     {{0.42f, 0.64f, 0.80f}, {0.16f, 0.26f, 0.46f}, {0.90f, 0.95f, 0.98f}, {0.62f, 0.84f, 0.95f}}},
    {practice_items::forestDragon,
     20162,
     {{0.24f, 0.44f, 0.17f}, {0.13f, 0.20f, 0.09f}, {0.80f, 0.76f, 0.44f}, {0.56f, 0.58f, 0.20f}}},
    {practice_items::stormDragon,
     20475,
     {{0.32f, 0.34f, 0.44f}, {0.13f, 0.13f, 0.22f}, {0.74f, 0.76f, 0.86f}, {0.46f, 0.40f, 0.70f}}},
    {practice_items::shadowDragon,
     20476,
     {{0.15f, 0.13f, 0.18f}, {0.06f, 0.05f, 0.08f}, {0.40f, 0.34f, 0.44f}, {0.42f, 0.10f, 0.20f}}},
    {practice_items::sunDragon,
     20477,
     {{0.86f, 0.62f, 0.18f}, {0.56f, 0.28f, 0.08f}, {0.98f, 0.92f, 0.74f}, {0.95f, 0.78f, 0.36f}}},
    {practice_items::wanderingDragon,
     20460,
     {{0.78f, 0.82f, 0.88f}, {0.30f, 0.44f, 0.62f}, {0.97f, 0.97f, 0.95f}, {0.55f, 0.70f, 0.92f}}}};

void MakeDragons(const ContentFolder& assets);
std::map<int, std::string> StabledDragons();  // folders by race, of those that no other table names
