#pragma once
#include <cstdint>
#include <string_view>

#include "ui/confirmation.h"

class QzMorvGame;

// Whether the player may fight others without a duel, as the server says. Who wants to has to confirm it.
class CombatMode {
 public:
  explicit CombatMode(QzMorvGame& game) : game(game) {}
  void ModeSetting257(const Rect& row);

 private:
  int Mode();  // the server's; -1: not known
  std::string_view Offer(int mode) const;
  void Ask(int mode);

  QzMorvGame& game;
  double pkReviewUntil257 = 0, pkWaitUntil257 = 0;  // s; the player confirms, and the server answers
  int64_t pkOwner257 = -1, pkEpoch257 = -1;         // whose times these are
  Reading reading;                                  // of the question
};
