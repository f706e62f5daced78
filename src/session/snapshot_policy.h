#pragma once
#include <string_view>

struct QzSnapshotPolicy {
  static bool Stage(std::string_view stage);     // one of those that the session module tells
  static bool OnTheWay(std::string_view stage);  // into a world, or there; all others have a screen
  static bool HasWorld(std::string_view stage);  // the server has one for the player
  static bool SignsIn(std::string_view stage);
  static bool ChoosesCharacter(std::string_view stage);
  static bool Position(float x, float y);
};

// Tells when the next state document is due.
struct QzMobilePollClock {
  // `elapsed` is the caller's; it keeps at most one interval of credit, so that a long frame doesn't cause
  // a row of polls.
  static bool Due(float& elapsed, float delta, float interval);
};
