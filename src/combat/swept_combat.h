#pragma once
#include <cstdint>
#include <optional>

#include "engine/base/math.h"

class QzMorvGame;
struct QzSkills;
struct QzSweepClip;

// The own strike that the server has announced, and what its weapon touches on its way.
class SweptCombat {
 public:
  explicit SweptCombat(QzMorvGame& game) : game(game) {}

  void ObserveSweptMelee(const QzSkills& skills);
  void ResetSweptCombat();

  int Serial() const { return strike.serial; }  // of the last strike; 0: none yet
  // None: no strike runs, or none that is known.
  const QzSweepClip* Clip() const { return strike.clip; }
  float SweptNow() const;  // s into its clip, or after it

  // A strike carries who strikes. `way`: m in the world, since the last time; `until`: s of the clip.
  struct RootStep {
    float until;
    Vec3 way;
  };
  std::optional<RootStep> NextRootStep() const;  // none: it stays where it is
  void TookRootStep(float until) { strike.rootAge = until; }
  bool& Blocked() { return strike.blocked; }  // something is in its way; the next strike begins without

 private:
  struct Strike {
    int serial = 0;
    const QzSweepClip* clip = nullptr;
    float facing = 0;               // degrees
    double observed = 0;            // s; when the server told of it last
    float nativeAge = 0, rate = 1;  // s that it had lasted then
    float rootAge = 0;
    bool blocked = false;
  };

  QzMorvGame& game;
  int64_t owner = -1, epoch = -1;
  Strike strike;
};
