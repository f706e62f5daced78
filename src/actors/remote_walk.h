#pragma once
#include "actors/remote_path.h"

// How another actor is seen to go. Its ways are told one after the other, each a little after it began, and
// by documents that may be late or older than the last one. So the actor is seen as it was a moment ago, and
// small differences are made up for on the way: nobody jumps or stumbles. Times are seconds of the game's
// clock, places centimetres in the server's world.
class RemoteWalk {
 public:
  // Each frame, in this order
  Vec2 Follow(const QzActorSnapshot& actor, double receivedAt, double now);  // where it is seen
  float Turn(float told, double now);                                        // where it looks, degrees
  bool Walking(double now) const;

 private:
  void Observe(const QzActorSnapshot& actor, double receivedAt);
  void Begin();
  void Shift(Vec2 by);
  Vec2 Beside(double now) const;

  QzRemotePath path, next;  // on which it is seen, and the newest
  bool coming = false;      // the newest hasn't begun yet
  double observedAt = NAN;  // when the last document came
  double lag = 0;           // s; so much later it is seen
  double seenAt = 0;        // in the frame before
  Vec2 beside{0};           // the path it was, at that time
  double besideSince = 0;
  float facing = NAN;  // as it was seen
  double facedAt = 0;
};
