#pragma once
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"

// What the command line asks for.
struct Options {
  bool help = false;
  std::optional<IVec2> size;    // of the screen, in pixels
  std::string language;         // "hu" or "en"; empty: as the player chose last
  std::optional<int> graphics;  // tier, -1 to 3; none: as the player chose last
  bool headless = false;
  bool steady = false;
  bool enter = false;
  bool play = false;
  bool gallery = false;       // pictures of all that there is to see, instead of the game
  std::string part;           // of the gallery, or a moment of it; empty: all
  std::optional<int> frames;  // none: until the player closes the client
  std::string pictures;       // folder; empty: none are saved

  // For the practice phone.
  std::vector<std::string> launchFlags;
  std::string updates = "none";
  int slowServer = 0;  // s
};

// Throws an ArgumentError, whose text tells the player what is wrong.
Options ReadOptions(std::span<const char* const> arguments);
std::string_view OptionsHelp();
std::string_view OptionValue(std::string_view name);  // what may follow it, as the help says; empty: nothing
