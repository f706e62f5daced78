#pragma once
#include "engine/base/math.h"
#include "session/world_document.h"

// Where another actor is between two documents of the server. Times are seconds of the game's clock, places
// centimetres in the server's world.
class QzRemotePath {
 public:
  void Observe(const QzActorSnapshot& actor, double receivedAt);  // each document counts once
  Vec2 Sample(double now) const;
  bool Walking(double now) const;
  double Speed() const;  // cm each s, on the whole way

  double Since() const;  // when the way began, or when the actor was told to stand there
  bool LeadsAs(const QzRemotePath& other) const;  // from and to the same places, in the same time

 private:
  static bool Valid(const QzActorPath& way);
  double Passed(double now) const;  // ms since the path began

  QzActorPath path;         // `known` when it leads somewhere
  Vec2 fallback{0};         // without a path
  double observedAt = NAN;  // when the last document came
};
