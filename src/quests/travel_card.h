#pragma once
#include <string>

#include "engine/base/math.h"

struct QzDestination;

// Whether a player can go to a place, or what is in the way.
enum class Passage { Open, Unavailable, ThroughNpc, UnderWay, LevelTooLow };
// `underWay`: the server is at another journey. A map's level is only advice.
Passage PassageTo(const QzDestination& destination, bool dungeon, int level, bool underWay);

// The details of a chosen place: how hard it is, whether one can go there, and the buttons that lead there
// and to what is won there.
struct TravelCard {
  enum class Wish { Nothing, Drops, Travel };

  const QzDestination& destination;
  const std::string& name;
  bool dungeon;
  int level;  // the player's; 0: not known
  bool underWay;

  Wish Draw(const Rect& card) const;

 private:
  void DrawFacts(const Rect& card, Passage passage) const;
};
