#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <unordered_map>
#include <unordered_set>

#include "combat/moving_body.h"
#include "engine/base/math.h"

class QzMorvGame;
struct QzSkills;
struct QzSweepClip;
struct QzSweepGroup;

// The own strike that the server has announced, and whom its weapon touches on its way. The server is told of
// each touch, and says later what came of it.
class SweptCombat {
 public:
  explicit SweptCombat(QzMorvGame& game) : game(game) {}

  void ObserveSweptMelee(const QzSkills& skills);
  void SweptCombatLate();       // each frame, with the bones of this one
  bool TellMeleeFrame() const;  // each frame, when all of it has been shown; false: it wasn't taken
  void ResetSweptCombat();

  int Serial() const { return strike.serial; }  // of the last strike; 0: none yet
  // None: no strike runs, or none that is known.
  const QzSweepClip* Clip() const { return strike.clip; }
  float SecondsSince() const;  // its beginning
  float SweptNow() const;      // s into its clip, or after it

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
    float age = 0, rootAge = 0;     // s of the clip that are done
    bool blocked = false;
    std::array<std::unordered_set<int64_t>, 8> victims;  // by group
  };

  bool Runs() const;
  void Sweep(const Actor& view, float until);
  bool MayTouch(const Actor& view, size_t group, float until) const;
  int Touched(const MovingBody& body, const QzSweepGroup& group, float until) const;  // a sphere; -1: none
  void Touch(const Actor& victim, size_t group, Vec3 body);

  QzMorvGame& game;
  bool enabled = false;  // the server takes what is told
  Strike strike;
  std::unordered_map<int64_t, MovingBody> defenders;  // near the player
};
