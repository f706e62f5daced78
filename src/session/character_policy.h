#pragma once
#include <cstdint>
#include <span>
#include <string_view>

#include "session/world_document.h"

// The character list while characters are selected, created and deleted.

inline constexpr int characterSlots = 4, characterRaces = 8;

struct QzSelection233 {
  static bool Ready(const QzWorldSnapshot* world);                        // the list is settled
  static bool Match(const QzWorldSnapshot* world, int slot, int64_t id);  // and holds this character
  static std::string_view Waiting(const QzWorldSnapshot* world, bool english);
};

struct QzCharacterDeletion {
  static bool Locked(const QzDeletionState& deletion);  // the server is at it, or nobody knows how it ended
  static bool ValidCode(std::span<const uint8_t> code);
};

// The items that a new character may start with, by kind: "body", "hair" and "mount".
struct QzStarterChoices {
  static std::span<const int> Of(std::string_view kind);  // empty for another kind
  static bool Contains(std::string_view kind, int item);
  static bool Valid(int mount, int body, int hair);
};

bool ValidCharacterName(std::span<const uint8_t> name);  // in Windows-1250
