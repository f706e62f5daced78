#pragma once
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

#include "session/world_document.h"

class QzMorvGame;
struct Actor;

// What others have begun to do, until they are seen doing it. The server repeats its events, and may tell
// them in any order.
class QzRemoteMotionInbox {
 public:
  void Observe(const std::vector<QzActorMotionSnapshot>& events, int64_t own, double now);
  // `play` gets each with its present age, and says whether it is done. What isn't is tried again in the next
  // frame, until it is too old.
  void Present(double now, const std::function<bool(const QzActorMotionSnapshot& motion)>& play);

 private:
  struct Motion {
    QzActorMotionSnapshot event;
    double born, observed;  // s
  };
  std::unordered_map<int64_t, Motion> pending;  // the newest of each actor
  int64_t watermark = 0;                        // the highest serial so far
};

// How others strike.
class RemoteMotions {
 public:
  explicit RemoteMotions(QzMorvGame& game) : game(game) {}

  void PresentRemoteMotions();  // each frame
  void Reset() { remoteMotions = {}; }

 private:
  bool PlayRemoteMotion(const QzActorMotionSnapshot& motion) const;

  QzMorvGame& game;
  QzRemoteMotionInbox remoteMotions;
};
