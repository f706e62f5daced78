#pragma once
#include <cstdint>
#include <string>
#include <string_view>

class Preferences;
class QzMorvGame;

// Where and when new players are shown around.
struct QzCombatTour245 {
  static constexpr bool Capital(std::string_view map) {  // one of the three, where they are at home
    return map == "kelvor2_map_a1" || map == "kelvor2_map_b1" || map == "kelvor2_map_c1";
  }
  static constexpr bool MayOffer(std::string_view map, int64_t mount, bool nearbyEnemy, bool recentAttack) {
    return Capital(map) && mount == 0 && !nearbyEnemy && !recentAttack;
  }
};

bool InCapital(const QzMorvGame& game);  // the player is there now

// How far the tour is, among the steps that there are.
class QzPlayerTourProgressV165 {
 public:
  int64_t Owner = 0;  // the character's player id; 0: nobody
  int Index = 0;
  bool Running = false;

  void Reset() { *this = {}; }
  void Begin(int64_t owner, int index, int count);
  bool Move(int delta, int count);  // a step; past the last one it ends. False: it doesn't run
  void Finish(int count);
  void Suspend() { Running = false; }
};

// What is kept of it, for each character. An older tour had fewer steps.
struct QzPlayerTourContent200 {
  static constexpr int SpecialIndex = 11;  // the step that was added
  static constexpr int steps = 18, completed = steps, skipped = steps + 1;

  static std::string Key(int64_t owner);                            // empty: there is no such character
  static int Saved(const Preferences& preferences, int64_t owner);  // the step to go on with, or how it ended
  // The older one was finished, so only the new step is shown.
  static bool Supplement(const Preferences& preferences, int64_t owner);
};
