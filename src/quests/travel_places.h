#pragma once
#include <string>
#include <string_view>
#include <vector>

struct QzDestination;
struct QzSystems;

// The places that the server takes players to, as three panels show them.

struct QzTravelCategoryPolicy {
  static std::vector<const QzDestination*> Rows(std::string_view panel, const QzSystems& systems);
  static bool Catacomb(std::string_view key);
};

struct QzDungeonPresentation {
  static std::string_view Name(int id, std::string_view otherwise, bool english);
  static bool NpcEntry(int id);  // somebody lets players in, and no journey leads there
};

std::string TravelName(const QzDestination& destination, bool dungeon);  // in the player's language
