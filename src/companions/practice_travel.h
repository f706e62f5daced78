#pragma once
#include <functional>
#include <string>

#include "companions/practice_addition.h"

class PracticeInventory;
struct PracticeDestination;

// Journeys to the cove, to a hunt of one's own, and back. Whoever travels keeps all they have and have done.
class PracticeTravel : public PracticeAddition {
 public:
  // Numbers of destinations, as the client knows them.
  static constexpr int capital = 0, cove = 11, jungle = 23;

  explicit PracticeTravel(PracticeSession& session);
  void Enter() override {
    underWay = false;
    paid = 0;
  }
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

  // For whoever shows the player the way: it costs nothing, and never has to wait. False: the player is dead,
  // or travels already.
  bool Send(int destination);

 private:
  bool Ask(const PracticeDestination* destination, bool closedToTheWeak);
  bool SetOut(const PracticeDestination& destination, std::function<bool()> maySetOut);
  bool Pay(const PracticeDestination& destination);
  std::string Refusal(const PracticeDestination& destination) const;  // empty: the player may go there
  int Rest(const PracticeDestination& destination) const;             // s until it is open again

  PracticeInventory& inventory;
  bool underWay = false;
  int paid = 0;  // yang, for the journey that isn't over yet
};
