#pragma once
#include <memory>
#include <vector>

#include "engine/scene/routine.h"

class Component;
class Engine;

// The started routines, each with its component. A pause ends in a later frame at the earliest;
// only the pause until the end of the frame ends in the same one.
class RoutineRunner {
 public:
  explicit RoutineRunner(const Engine& engine) : engine(engine) {}

  StartedRoutine Start(Component& owner, Routine routine);
  void EndAll(const Component& owner);
  void Step();
  void StepAtEndOfFrame();

 private:
  struct Running {
    Component& owner;
    Routine routine;
    std::shared_ptr<bool> ended = std::make_shared<bool>(false);
    bool inside = false;  // on the stack, so its frame must stay
    int pausedFrame = 0;
    double pausedAt = 0;
  };
  bool PauseIsOver(Running& one) const;
  void Continue(Running& one);
  void DropEnded();

  const Engine& engine;
  std::vector<std::unique_ptr<Running>> running;
};
