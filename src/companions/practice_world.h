#pragma once
#include <vector>

#include "session/movement_documents.h"
#include "session/world_document.h"

class Clock;

inline constexpr int villageX = 969600, villageY = 274800;  // the middle of the village, cm
inline constexpr int coveX = 590294, coveY = 109311;        // the landing place of the fishing cove

// The practice village as a server knows it: who is there, and how far the player may walk before asking.
class PracticeWorld {
 public:
  explicit PracticeWorld(const Clock& clock) : clock(clock) {}

  void Enter(const QzCharacterSlot& character);  // in a new epoch, and at first without moving
  void Open() { open = true; }                   // the client has built the world
  void Leave(QzCharacterSlot& character);        // which keeps its place

  bool Target(int id);  // 0: none
  QzMoveReceipt Move(int x, int y, float angle);
  QzMovementWindow Window() const;
  void Describe(QzWorldSnapshot& state) const;
  int64_t Epoch() const { return epoch; }

 private:
  std::string_view Refusal(int x, int y, float angle) const;

  const Clock& clock;
  bool open = false;
  int64_t epoch = 0;
  QzActorSnapshot main;
  int64_t target = 0;
  int64_t moves = 0;  // answered
  double lastMove = -1;
  double entered = 0;
};
