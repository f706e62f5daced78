#pragma once
#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "game/game.h"
#include "world/pc_world_view.h"

// Takes the camera away from the player; it comes after the game, which has just moved it there.
class Tripod : public Component {
 public:
  explicit Tripod(QzMorvGame& game) : game(game) {}
  void Stand(Vec3 from, Vec3 to) {  // m from the player
    place = from;
    target = to;
  }

  void Update() override {
    Node& camera = game.view->GetNode();
    camera.SetPosition(game.local + place);
    camera.LookAt(game.local + target);
    camera.FindOrAdd<QzPcWorldView>().Configure(true);  // it knew where the player's camera was
  }

 private:
  QzMorvGame& game;
  Vec3 place{0}, target{0};
};
