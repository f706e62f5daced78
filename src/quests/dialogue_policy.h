#pragma once
#include <string_view>

struct QzQuestPage;

struct QzPlayabilityPolicy {
  // A page of the server waits for the player. An open shop is what came of it.
  static bool QuestOverlay(bool shopOpen, int serial, int answered, std::string_view source);
  static bool TerminalQuest(std::string_view source);  // nothing more is said
};

// What one can answer to a page; none can be read as a page without anything to do.
struct QzNpcDialogV157 {
  static constexpr int goesOn = 254, finishes = 256;  // beside the choices, which count from 0

  static bool HasAction(const QzQuestPage* page);
  static int SafeClose(
      const QzQuestPage* page);  // what leaves the talk and changes nothing; -1: nothing does
  static bool ExplicitCancel(std::string_view choice);
};
