#pragma once
#include <cstdint>

#include "session/movement_documents.h"

struct QzWorldSnapshot;

// How far the client may go ahead of the server. Places are centimetres in its world.
struct QzMovementTiming {
  static float Advance(const QzMovementWindow& window, double x, double y, float desired);  // m
  static bool CanSend(const QzMovementWindow& window, double x, double y);  // whether a move may be told
};

// Knows which of the server's words about the own place are new. They arrive by three ways, and not always in
// their order.
class QzOwnedMovement {
 public:
  void Reset(int64_t world, int64_t actor, int64_t correction);  // in a new world
  // The document moves the player to its place.
  bool TakeCorrection(const QzWorldSnapshot& state);
  // False: the window doesn't count. A `correction` moves the player into its middle.
  bool ObserveWindow(const QzMovementWindow& window, const QzWorldSnapshot& state, bool& correction);
  // Whether the answer counts; it may still be a refusal.
  bool Accept(const QzMoveReceipt& receipt, const QzWorldSnapshot& state);

 private:
  bool Owns(const QzWorldSnapshot& state) const;

  int64_t epoch = -1, owner = -1;
  int64_t revision = -1;  // of the newest place that was taken
  int64_t serial = -1;    // of the last answer
};
