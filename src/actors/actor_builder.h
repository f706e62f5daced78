#pragma once
#include "actors/actor.h"

class QzMorvGame;

// Builds what an actor is shown by.
class ActorBuilder {
 public:
  explicit ActorBuilder(QzMorvGame& game) : game(game) {}

  Actor CreateActor(const QzActorSnapshot& actor, bool own);

 private:
  QzMorvGame& game;
};
