#pragma once
#include "engine/base/math.h"

class Node;
class QzMorvGame;
struct Actor;

// What the player taps on in the world.
class WorldPicking {
 public:
  explicit WorldPicking(QzMorvGame& game) : game(game) {}

  void Pick(Vec2 pixel);
  const Actor* ActorAt(Vec2 pixel) const;  // none: nobody is there, or something is in front

 private:
  void Fight(int64_t target);
  const Node* Tapped(Vec2 pixel) const;
  const Node* Next(Ray& ray) const;
  const Actor* ActorOf(const Node* node) const;

  QzMorvGame& game;
};
