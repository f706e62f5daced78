#pragma once
#include "ears.h"
#include "engine/render/camera.h"
#include "tests/combat/duel.h"

// A duel to listen to.
struct HeardDuel : Duel {
  explicit HeardDuel(const Options& options = {}) : Duel(1.3f, options) {}
  Ears ears{*this};

  // Seen from the player, with the camera: x to the right, y ahead, m.
  void PutDog(Vec2 away) {
    const Vec3 right = game.view->ScreenRight(), ahead = game.view->GetNode().Forward();
    const Vec2 way = away.x * Vec2(right.x, right.z) + away.y * glm::normalize(Vec2(ahead.x, ahead.z));
    world.actors[0].x = villageX + 100 * way.x;
    world.actors[0].y = villageY + 100 * way.y;
    Tell();
    Seconds(1);
  }
  void Bite() {
    world.actorMotionEvents = {{.serial = ++serial, .actor = dog, .func = 2}};
    Tell();
  }
  void StrikeInSilence() {
    for (int blow = 1; blow <= 2; ++blow) {
      Strike();
      EXPECT_TRUE(ears.Listen(1).Silent());
      EXPECT_EQ(Contacts(), blow) << "the fight goes on";
    }
  }
  int64_t serial = 0;
};
