#pragma once
#include <vector>

#include "actors/remote_path.h"

// How another actor is seen to go. Its ways are told one after the other, each a little after it began, and
// by documents that may be late or older than the last one; some servers tell only places. So the actor is
// seen as it was a moment ago, goes evenly from where one way began to where the next did, and small
// differences are made up for on the way: nobody jumps or stumbles. Times are seconds of the game's clock,
// places centimetres in the server's world.
class RemoteWalk {
 public:
  // Each frame, in this order
  Vec2 Follow(const QzActorSnapshot& actor, double receivedAt, double now);  // where it is seen
  float Turn(float told, double now);                                        // where it looks, degrees
  bool Walking(double now) const;

 private:
  struct Way {
    QzRemotePath told;
    double since = 0;  // not quite as told, which depends on how late the document was
    Vec2 next{0};      // where the next one goes on,
    double until = 0;  // and when; 0: it isn't known yet

    Vec2 Start() const { return told.Sample(told.Since()); }
    Vec2 Sample(double time) const;
    bool Walking(double time) const;
  };
  void Observe(const QzActorSnapshot& actor, double receivedAt);
  void LeadTo(Way& next);  // from the one that was told last
  void BeginNext();
  void Shift(Vec2 by);
  Vec2 Beside(double now) const;

  std::vector<Way> ways;    // that on which it is seen, and those that come after it
  double pace = 0;          // cm each s; 0: it isn't known, or stands
  double observedAt = NAN;  // when the last document came
  double lag = 0;           // s; so much later it is seen
  double seenAt = 0;        // in the frame before
  Vec2 beside{0};           // the way it was, at that time
  double besideSince = 0;
  float facing = NAN;  // as it was seen
  double facedAt = 0;
};
