#pragma once
#include <optional>

#include "engine/base/math.h"

struct QzActorSnapshot;
struct QzSeasonState259;

// The rules of the winter's feast.

inline constexpr int adventDoors = 24;

struct QzSeasonPolicy259 {
  // Of the sleigh's flight, s
  static constexpr float takesOff = 7, lands = 73, ends = 80;
  // Where a ride is after so many seconds: aside and ahead from its start and above it, cm, and which way it
  // looks, degrees.
  static Vec4 Frame(float seconds, float heading, float rx, float ry);

  static bool Opened(int mask, int day);                        // that door of the calendar
  static int Receipt(const QzSeasonState259& season, int day);  // the gift behind it; 0: none is known
};

struct QzAdventPolicy256 {
  // Whether the player can open the selected door. `dialogue`: somebody talks to them.
  static bool CanAttempt(int offered, int mask, int status, int selected, int quest, bool dialogue);
  static constexpr bool Retries(int status) { return status == 5 || status == 6; }
};

// The server sends the season's clothes and weapons by short numbers. Theirs come in their place.
void DecodeSeasonParts259(QzActorSnapshot& actor);
