#pragma once
#include <string>
#include <utility>
#include <vector>

// What a new character may choose: an outfit in each dye, hair in all styles and colors, and a wolf to ride.
// The first outfit and hair are those that each class is known by.
struct Starter {
  const char* kind;  // "body", "hair" or "mount"
  int item;
  int shape;  // the number of its looks; of a mount the actor
  std::string hungarian, english;
};
std::vector<Starter> Starters();

// What a treasure of Sel-Vorong's is called, in Hungarian and English.
std::pair<std::string, std::string> TreasureName(int treasure);
