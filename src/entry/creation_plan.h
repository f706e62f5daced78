#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "session/world_document.h"

// A new character, as the player has looked it over. It is sent once, and only while the list of characters
// is as it was then.
struct QzCharacterCreationPlan {
  int Slot = 0, Race = 0;
  int Mount = 0, Body = 0, Hair = 0;  // items
  std::string Name;
  std::vector<uint8_t> nameBytes;  // in the server's encoding
  std::string Roster;              // the list's key
  bool Sent = false;

  bool operator==(const QzCharacterCreationPlan&) const = default;
  bool Valid() const;  // the server may take it
  bool CanSend(std::string_view stage, std::string_view roster, bool occupied) const;

  static bool CanReview(std::string_view stage, int slot, bool occupied, std::string_view name, int mount,
                        int body, int hair);
  static bool ValidateText(std::string_view name);  // as the player types it
  static int RaceFor(int job, bool female);         // -1: there is no such class
};

std::string RosterKey(std::span<const QzCharacterSlot> characters);  // another text for another list

struct QzFirstCharacter235 {
  // The server refuses the attempt that followed the one with the number `baseline`.
  static bool Rejected(int baseline, const QzSelectionState233& selection);
};
