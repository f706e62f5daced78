/*
 * Feeds shots straight into the combat code, runs frames and counts the arrow nodes below the
 * game's node. Hits are read from the victim's model, which plays a reaction when an arrow reaches
 * it. The fixture's base has already waited for the actors, so a victim can be picked while the
 * fixture is being built.
 */
#include "combat/arrows.h"

#include <gtest/gtest.h>

#include "combat/arrow.h"
#include "combat/combat.h"
#include "engine/scene/node.h"
#include "models/original_model.h"
#include "tests/combat/fight.h"
#include "world/map.h"

namespace {

struct Archery : Fight {
  const int64_t archer = game.state->main->id;
  const Actor& victim = Neighbour();

  const Actor& Neighbour() const {
    for (const auto& [id, actor] : game.actors->All())
      if (actor.state.name == "Anna") return actor;  // who stands, and is busy with nothing
    throw std::runtime_error("nobody is there");
  }
  // To a place that many metres from the player
  QzArrowEvent Shot(float away = 20) const {
    const Vec2 aimed = game.map->ServerPlace(game.local + Vec3(away, 0, 0));
    return {.serial = 1, .shooter = archer, .x = aimed.x, .y = aimed.y};
  }
  // The frame after the news gives the arrow time to appear before a test counts.
  void Shoot(const QzArrowEvent& shot) {
    game.combat->arrows->ObserveArrows({.projectiles = {shot}});
    Frames(1);
  }
  std::vector<QzMorvArrow*> Flying() const { return game.GetNode().FindBelow<QzMorvArrow>(); }
};

}  // namespace

TEST(Arrows, FlyOnceAndHurtWhomTheyMeet) {
  Archery test;
  QzArrowEvent shot = test.Shot();
  shot.target = test.victim.state.id;
  test.Shoot(shot);
  // The serial is the same, so no second arrow may start.
  test.Shoot(shot);  // documents repeat it
  EXPECT_EQ(test.Flying().size(), 1u);
  test.Until([&] { return test.Flying().empty(); });
  EXPECT_TRUE(test.victim.model->HitReactionPlaying());
}

TEST(Arrows, VanishWithTheirVictims) {
  Archery test;
  QzArrowEvent shot = test.Shot();
  shot.target = test.victim.state.id;
  test.Shoot(shot);
  const auto fall = [&](QzWorldSnapshot& state) {
    std::ranges::find(state.actors, shot.target, &QzActorSnapshot::id)->dead = true;
  };
  // The victim is dead for this one snapshot, which is enough to remove the arrow without a hit
  // reaction.
  test.Fight::Tell(fall);
  test.Frames(1);
  EXPECT_TRUE(test.Flying().empty());
  EXPECT_FALSE(test.victim.model->HitReactionPlaying());
}

TEST(Arrows, AreAsFarAsTheyWouldBe) {
  Archery test;
  QzArrowEvent shot = test.Shot();
  // A shot over 20 m that is 250 ms old is already halfway, about 10 m out, so it needs some half
  // a second in all and is gone a second later.
  shot.ageMs = 250;
  test.Shoot(shot);
  ASSERT_EQ(test.Flying().size(), 1u);
  EXPECT_NEAR(test.Flying()[0]->GetNode().Position().x, test.game.local.x + 10, 1);
  test.Seconds(1);
  EXPECT_TRUE(test.Flying().empty());
}

TEST(Arrows, ThatAreOldOrOfNobodyAreNotShown) {
  Archery test;
  const struct {
    int64_t shooter, ageMs;
  } cases[] = {{test.archer, 801}, {test.archer, -1}, {0, 0}, {999, 0}};
  QzArrowEvent shot = test.Shot();
  for (const auto& [shooter, age] : cases) {
    // With a new serial each case is refused for its shooter or its age, not as a repeat.
    ++shot.serial;
    shot.shooter = shooter;
    shot.ageMs = age;
    test.Shoot(shot);
    EXPECT_TRUE(test.Flying().empty()) << shooter << ' ' << age;
  }
}
