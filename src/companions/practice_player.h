#pragma once
#include "engine/scene/component.h"

class QzMorvGame;

// Stands in for the player on the way in: signs in, and enters with the first character, which it creates
// when there is none. It does so once; whoever leaves the world again goes on by hand.
class PracticePlayer : public Component {
 public:
  explicit PracticePlayer(QzMorvGame& game) : game(game) {}
  void Start() override;

 private:
  Routine Enter();

  QzMorvGame& game;
};
