/*
 * Checks what is shown of stones: smoke while they stand, by distance and by damage flags, and a
 * burst when they die. The fixture rewrites the stone in the server's snapshot and lets some
 * frames pass, then the tests count running effects or look for scene nodes by name. The last test
 * feeds spoilt copies of the presentation catalogue to its parser, which has to refuse each with
 * its own message.
 */
#include <gtest/gtest.h>

#include "assets/fixed_effects.h"
#include "combat/combat.h"
#include "combat/presentation_catalogue.h"
#include "combat/stone_effects.h"
#include "effects/skill_effects.h"
#include "engine/scene/scene.h"
#include "tests/combat/duel.h"
#include "tests/combat/fight.h"
#include "tests/support/content.h"

namespace {

constexpr int64_t stone = 8;

int Running(QzEffectClass kind) { return QzMorvSkillEffects::Budget().Count(kind); }

struct Stones : testing::Test {
  Fight fight;

  // The stone, some metres away from the player, for so many frames.
  void Tell(float away, const std::function<void(QzActorSnapshot& stone)>& change, int frames = 1) {
    fight.Tell(
        [&](QzWorldSnapshot& state) {
          // The world has to hold an actor with this id, since the result is used without a check.
          QzActorSnapshot& actor = *std::ranges::find(state.actors, stone, &QzActorSnapshot::id);
          actor.x = state.main->x;
          // The distance is in metres and places are in centimetres, so 35 becomes 3500.
          actor.y = state.main->y + 100 * away;
          actor.affectFlags = {0, 0};
          // The change comes last, so that it can overrule the cleared flags and the place.
          change(actor);
        },
        frames);
  }
};

}  // namespace

// Smoke begins nearer than it ends. At 45 m none begins, at 35 m it does, then it goes on at 45 m
// and is gone at 51 m. The gap keeps it from flickering for a player who walks along the border.
TEST_F(Stones, SmokeTheMoreTheWorseTheyFare) {
  const auto smoke = [&](float away, uint32_t flags) {
    Tell(
        away,
        [&](QzActorSnapshot& actor) {
          actor.affectFlags = {flags, 0};
        },
        10);
    const Node* node = fight.engine.scene.Find("Original PC presentation 222");
    return std::pair(Running(QzEffectClass::Stone222), node);
  };
  EXPECT_EQ(smoke(51, 0).first, 0) << "it may have begun where the stone stands";
  EXPECT_EQ(smoke(45, 0).first, 0);
  const auto [count, first] = smoke(35, 0);
  EXPECT_EQ(count, 1);
  EXPECT_EQ(smoke(45, 1).second, first);  // it goes on for a while
  EXPECT_EQ(smoke(35, 1).second, first);
  // The node tells whether the smoke was begun anew: flags 0 and 1 keep the same one, flag 2
  // brings another.
  EXPECT_NE(smoke(35, 2).second, first);
  EXPECT_EQ(smoke(51, 2).first, 0);
  // The worst flag decides: 0x18 contains 0x08, which alone gives phase 1, and yet gives 2.
  for (const auto& [flags, phase] : {std::pair{0x01u, 0}, {0x08u, 1}, {0x18u, 2}, {0x90u, 3}})
    EXPECT_EQ(StoneEffects::SmokePhase222({flags}), phase);
}

TEST_F(Stones, BurstOnceWhenTheyFall) {
  const auto falls = [](int age) {
    return [age](QzActorSnapshot& actor) {
      actor.dead = true;
      actor.deathAgeMs = age;
    };
  };
  // A death first told when it is 2001 ms old is past showing. It doesn't use up the burst either,
  // for the fresh one below still comes.
  Tell(10, falls(2001));
  EXPECT_EQ(Running(QzEffectClass::Skill), 0);
  Tell(10, falls(0));
  Tell(10, falls(30), 12);
  EXPECT_EQ(Running(QzEffectClass::Skill), 2);
  // The death is told for 120 more frames, and the burst has to end without starting again.
  Tell(10, falls(1000), 120);  // the server still tells of it
  EXPECT_EQ(Running(QzEffectClass::Skill), 0);
}

TEST(StoneDeath, IsShownOnceWhileTheServerIsSilent) {
  Duel duel(10);
  duel.world.actors[0].type = ActorType::stone;
  duel.world.actors[0].dead = true;
  duel.Tell();
  const auto shown = [&] { return duel.engine.scene.Find("Original PC stone death timeline") != nullptr; };
  EXPECT_TRUE(duel.Until(shown));
  // With no more ticks the last snapshot, in which the stone is dead, stays in force. The timeline
  // has to end by its own clock and not begin again from the same snapshot.
  duel.session->Says("tick", "");
  duel.Seconds(11);
  EXPECT_FALSE(shown());
}

TEST_F(Stones, LeaveNothingBehindWithTheirWorld) {
  Tell(
      10, [](QzActorSnapshot&) {}, 10);
  // The world is left one frame after the death, so the nodes have to go with it and not by
  // running out.
  Tell(10, [](QzActorSnapshot& actor) { actor.dead = true; });
  fight.game.LeaveLoginSession();
  fight.Frames(2);
  for (const char* node : {"Original PC presentation 222", "Original PC stone death timeline"})
    EXPECT_FALSE(fight.engine.scene.Find(node)) << node;
}

TEST(PresentationCatalogue, IsTakenWholeOrNotAtAll) {
  const std::string good = PracticeFile(std::string(presentationCatalogue));
  EXPECT_EQ(FailureOf([&] { ParseCombatPresentation(good); }), "");
  // Each case replaces one piece of the good text. The list of smokes is spoilt twice: a missing
  // name breaks its shape, while the unknown smoke-9 keeps the shape and fails when it is looked
  // up.
  const struct {
    std::string_view what, with, failure;
  } cases[] = {{"223", "222", "PC combat presentation catalogue"},
               {"\"bombRange\":40", "\"bombRange\":41", "PC combat presentation catalogue"},
               {"definitions/smoke-1", "definitions/../smoke-1", "PC combat effect binding"},
               {"\"source\":\"smoke-1\"", "\"source\":\"smoke-0\"", "Duplicate PC effect"},
               {"[\"smoke-0\",", "[", "PC stone smoke binding"},
               {"[\"smoke-0\",", "[\"smoke-9\",", "PC stone smoke missing"},
               {"\"file\":\"stone-bursts\"", "\"file\":\"none\"", "Missing stone death effect"},
               {"\"bomb\":\"orb-arrives\"", "\"bomb\":\"none\"", "Missing combat effect"}};
  for (const auto& [what, with, failure] : cases)
    EXPECT_EQ(FailureOf([&] { ParseCombatPresentation(Spoilt(good, what, with)); }), failure) << with;
}
