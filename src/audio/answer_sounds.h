#pragma once
#include <cstdint>
#include <string_view>

struct QzRefineSnapshot;

// What the server answers is heard when it comes in good time. Times are seconds of the game's clock, and an
// empty path means no sound.

// How a refinement ended that the player has asked for.
class QzRefineSoundV158 {
 public:
  bool Sent(int64_t player, int64_t epoch, const QzRefineSnapshot& offer, double now);
  std::string_view Observe(int64_t player, int64_t epoch, const QzRefineSnapshot& refine, double now);
  void Reset() { pending = false; }

 private:
  bool pending = false;
  int64_t owner = 0, world = 0, source = 0;  // the last is the item
  int cell = 0, revision = 0;
  double sentAt = 0;
};

class QzLoginSoundV158 {
 public:
  void Sent(double now);
  std::string_view Observe(std::string_view stage, double now);
  void Reset() { pending = false; }

 private:
  bool pending = false;
  double started = 0;
};
