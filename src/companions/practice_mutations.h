#pragma once
#include <span>

#include "session/systems_document.h"

class PracticeGround;
class PracticeInventory;
class PracticeSession;
class PracticeWorld;

// Gives things away: on the ground, to the merchants or for good. Each is prepared first and gets a token,
// with which the player confirms it.
class PracticeMutations {
 public:
  PracticeMutations(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory,
                    PracticeGround& ground);
  void Clear() { mutation = {}; }
  const QzMutation& Newest() const { return mutation; }

 private:
  using Arguments = std::span<const int32_t>;

  bool Prepare(Arguments item, int kind);
  bool Confirm(int32_t token, int kind);
  void GiveAway();

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
  PracticeGround& ground;
  QzMutation mutation;
  int64_t tokens = 0;
};
