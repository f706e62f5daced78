/*
 * Hands a world listener one view whose ear is on and another whose ear is off, and checks that it
 * silences the ear of the view it is given and restores the former one to how it was. The
 * listening centre is the player's place when the last argument is true, and the camera node's
 * place when it is false.
 */
#include "audio/world_listener.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "engine/sound/audio_listener.h"

TEST(WorldListener, GivesHearingBackAsItWas) {
  Engine engine({.draw = false, .time = Clock::Mode::Steady});
  struct View {
    explicit View(Engine& engine, bool hears)
        : node(engine.scene.AddNode("view")), camera(node.Add<Camera>()), ears(node.Add<AudioListener>()) {
      ears.SetEnabled(hears);
      node.SetPosition({0, 5, -9});
    }
    Node& node;
    Camera& camera;
    AudioListener& ears;
  } hearing(engine, true), deaf(engine, false);
  auto& world = engine.scene.AddNode("game").Add<QzAudioListenerV174>();
  const Vec3 player{3, 0, 4};

  world.Configure(&hearing.camera, player, true);
  EXPECT_FALSE(hearing.ears.Enabled());
  EXPECT_EQ(world.Centre(), player);
  world.Configure(&deaf.camera, player, true);
  EXPECT_TRUE(hearing.ears.Enabled()) << "another camera shows the world";
  world.Configure(&deaf.camera, player, false);
  EXPECT_FALSE(deaf.ears.Enabled());
  EXPECT_EQ(world.Centre(), deaf.node.Position());
  // A place that isn't a number can't be a centre, so the view gets its own ear back.
  world.Configure(&hearing.camera, {NAN, 0, 0}, true);
  EXPECT_TRUE(hearing.ears.Enabled()) << "nobody knows where the player is";
}
