#pragma once

// How many actors may be built in a frame, so that a crowd that arrives at once comes over several frames.
class QzActorSpawnBudget {
 public:
  void Begin(double now);  // s of real time, which goes on inside a frame
  // The own actor once; of the others one, and a second one while the frame is young.
  bool TryTake(bool main, double now);

 private:
  double started = 0;
  int remoteCount = 0;
  bool mainTaken = false;
};
