#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/input/keys.h"

// A keyboard's keys for the eight quick slots of the current page.
inline constexpr Key JourneyQuickKeys[] = {Key::Digit1, Key::Digit2, Key::Digit3, Key::Digit4,
                                           Key::F1,     Key::F2,     Key::F3,     Key::F4};

struct QzJourneyPresentation {
  enum class BackAction { Keyboard, Quest, Panel, Creation, Login, Settings };
  struct Open {
    bool keyboard = false;  // one for the login, a new character's name or a whisper
    bool world = false;     // the player is in it, and it is ready
    bool quest = false;     // a quest's dialogue
    bool creation = false;  // of a character
    std::string_view panel{};
  };
  static BackAction Back(const Open& open);  // what the phone's back button or Escape closes

  static std::string_view Title(std::string_view panel, bool english);  // of a panel by its Hungarian name
  static std::string Amount(int64_t amount, bool english);              // 950,000 or 1.5 M
};
