#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/preferences.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

struct Hunter : InTheVillage {
  Hunter() { engine.preferences.SetInt("Qz.AutoAttack.Character.1", 1); }

  int Alive(int type) const {
    return static_cast<int>(std::ranges::count_if(
        game.state->actors, [&](const QzActorSnapshot& actor) { return actor.type == type && !actor.dead; }));
  }
  void TargetA(int type) {
    const auto found = std::ranges::find_if(
        game.state->actors, [&](const QzActorSnapshot& actor) { return actor.type == type && !actor.dead; });
    game.session->Target(found->id);
  }
};

}  // namespace

TEST(Automation, TheTargetIsStruckUntilItFallsUnlessThePlayerSteers) {
  Hunter client;
  client.WalkTo({0, 15});  // farther dogs aren't walked up to
  client.TargetA(ActorType::monster);
  client.Until([&] { return client.game.state->targetVid != 0; });
  client.Seconds(0.3);
  EXPECT_TRUE(client.game.control->autoAttack.Running());
  client.engine.input.KeyDown(Key::W);
  client.Frames(2);
  EXPECT_FALSE(client.game.control->autoAttack.Running());
  client.engine.input.KeyUp(Key::W);
  const int before = client.Alive(ActorType::monster);
  OpenPanel("Csoport");
  EXPECT_TRUE(client.Until([&] { return client.Alive(ActorType::monster) < before; })) << "under a panel";
  client.Seconds(0.3);
  EXPECT_FALSE(client.game.control->autoAttack.Running());
}

TEST(Automation, FarmingEndsWithTheLastStoneOrWhenThePlayerSteers) {
  Hunter client;
  AutoFarm& farm = client.game.control->farm;
  farm.StartAutoFarm(1);
  EXPECT_TRUE(client.Until([&] { return farm.Counted().active; }));
  EXPECT_TRUE(client.Until([&] { return client.Alive(ActorType::stone) == 0; }));
  EXPECT_TRUE(client.Until([&] { return !farm.Requested(); }));
  EXPECT_EQ(farm.Counted().current, 1);
  EXPECT_EQ(farm.Counted().code, AutoFarm::complete);

  client.Press("Automatikus farmolás");
  client.screen.Tap({1140, 366});  // where the button to start lies over a skill
  EXPECT_TRUE(client.Until([&] { return farm.Counted().active; }));
  client.engine.input.KeyDown(Key::W);
  client.Seconds(0.5);
  EXPECT_FALSE(farm.MayStop()) << "the server knows, too";
  EXPECT_TRUE(client.Shows("Kézi mozgás: automatikus farmolás leállítva."));
}
