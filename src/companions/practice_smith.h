#pragma once
#include <span>

#include "session/systems_document.h"

class PracticeInventory;
class PracticeSession;
class PracticeWorld;

// The village's smith makes weapons and armour better, for yang and materials. The better they are, the more
// often it goes wrong: then they lose a grade, or break when they have none.
class PracticeSmith {
 public:
  PracticeSmith(PracticeSession& server, PracticeWorld& world, PracticeInventory& inventory);
  void Clear() { offer = {}; }
  const QzRefineSnapshot& Offer() const { return offer; }

 private:
  using Arguments = std::span<const int32_t>;
  enum Phase { Nothing, Asked, Offered, Accepted, Unproven, Better, Worse };

  bool Ask(int revision, int cell, int64_t smith);
  bool Accept(int number, int revision, int64_t item);
  bool Decline(int number);
  bool CanPay() const;
  void Work();
  void Go(Phase phase);

  PracticeSession& server;
  PracticeWorld& world;
  PracticeInventory& inventory;
  QzRefineSnapshot offer;
};
