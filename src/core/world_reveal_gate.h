#pragma once
#include "core/world_load_lease.h"

// Keeps a new world covered until it can be seen whole: its map is prepared, the own character can be drawn,
// and one frame with all of it has been rendered behind the cover.
class QzWorldRevealGateV139 {
 public:
  struct View {
    bool playing = false, mapReady = false;
    bool ownRenderable = false, cameraReady = false;
  };

  void Begin(const QzWorldLoadLease& lease);
  void Prepared(const QzWorldLoadLease& lease);
  // Each frame; true once: this frame is to be rendered whole. `now` in seconds.
  bool Observe(const QzWorldLoadLease& lease, const View& view, double now);
  bool CompleteFrame(const QzWorldLoadLease& lease);  // true: it was rendered, and the cover is gone
  void Resume() { actorsSince = -1; }                 // nobody was there to wait
  void Fail();
  void Reset() { *this = {}; }

  bool Covered() const { return state != State::Open; }
  bool Priming() const { return state == State::Priming; }  // the world is drawn, still behind the cover
  bool Failed() const { return state == State::Failed; }    // it stays covered

 private:
  enum class State { Open, Covered, Priming, Failed };

  State state = State::Open;
  QzWorldLoadLease identity;
  bool mapPrepared = false;
  double actorsSince = -1;  // since when only the own character is missing; -1: not yet
};
