#pragma once
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/base/handle.h"

class Node;
class PresentationEffects;
class QzMorvGame;
struct Actor;
struct QzActorSnapshot;
struct QzStoneFx222;

// Kelvor stones smoke the more the worse they fare, strike with a burst, and fall apart with another.
class StoneEffects {
 public:
  StoneEffects(QzMorvGame& game, PresentationEffects& effects) : game(game), effects(effects) {}

  void PollCombat222();                                // each frame
  void StoneAttack222(const Actor& stone, float age);  // it strikes, since `age` s
  void Reset();

  static int SmokePhase222(const std::vector<uint32_t>& affectFlags);

 private:
  void ObserveStoneDeath223(const QzActorSnapshot& stone);
  void PlayDeaths();
  void PollSmoke();
  void Smoke(const Actor& stone, const QzStoneFx222& smoke);

  QzMorvGame& game;
  PresentationEffects& effects;

  struct StoneLive222 {
    Handle<Node> stone, smoke;
    int phase;
  };
  std::unordered_map<int64_t, StoneLive222> smoke222;  // by the stone
  double nextSmoke222 = 0;                             // s

  struct Death {
    int64_t stone;        // 0: it got up meanwhile
    Handle<Node> anchor;  // where it fell; goes when all is over
    double began;         // s
    size_t shown = 0;     // cues
  };
  std::vector<Death> deaths;
};
