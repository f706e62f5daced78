/*
 * Checks the flight of experience from a fallen actor to the victor, first as bare arithmetic,
 * then in a running game, and last with a catalogue that can't be used. In the game the flights
 * are counted both as nodes and in the shared budget of effects, which has to be given back when
 * they end.
 */
#include <gtest/gtest.h>

#include "assets/fixed_effects.h"
#include "combat/exp_flight.h"
#include "combat/exp_orb.h"
#include "effects/effects.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"
#include "tests/combat/fight.h"
#include "tests/support/content.h"
#include "tests/support/logged_in.h"
#include "tools/content_maker/content_folder.h"

TEST(Experience, AlwaysFindsTheVictor) {
  const QzExpSpec222 spec = ParseCombatPresentation(PracticeFile(std::string(presentationCatalogue))).exp;
  // Fifty seeds for each distance, from no distance at all to 12 m, because the path depends on
  // the seed. The loop ends on expiry too, so a flight that misses fails the test and doesn't hang
  // it.
  for (float away : {0.f, 0.5f, 3.f, 12.f})
    for (uint32_t seed = 0; seed < 50; ++seed) {
      QzGatherFlight222 flight(spec, {away, 1, 0}, seed);
      while (!flight.Arrived && !flight.Expired) flight.Step({away, 1, 0});
      EXPECT_TRUE(flight.Arrived) << away << " m, " << seed;
      EXPECT_LT(flight.Age, 4);
    }
}

TEST(Experience, FliesOnceFromTheFallen) {
  Fight fight;
  const auto flying = [&] { return fight.game.GetNode().FindBelow<QzMorvGather222>().size(); };
  const int64_t own = fight.game.state->main->id;
  const auto gain = [&](QzWorldSnapshot& state) {
    // Only the first of these flies: the second is of another type and the third is 2100 ms old.
    // They are told in three frames running, and still there is one flight.
    state.gatherEvents222 = {{.serial = 1'000'001, .from = own + 1, .to = own, .type = 1},
                             {.serial = 1'000'002, .from = own + 1, .to = own, .type = 2},
                             {.serial = 1'000'003, .from = own + 1, .to = own, .type = 1, .ageMs = 2100}};
  };
  fight.Tell(gain, 3);
  EXPECT_EQ(flying(), 1u);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Gather222), 1);
  EXPECT_TRUE(fight.Until([&] { return flying() == 0; }));
  // One more frame, after which the flight's place in the budget is free and the burst has taken
  // one among the skills.
  fight.Frames(1);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Gather222), 0);
  EXPECT_EQ(QzMorvSkillEffects::Budget().Count(QzEffectClass::Skill), 1);  // it bursts
}

TEST(Experience, ThatCannotFlyHoldsUpNothingElse) {
  const ScratchFolder downloaded;
  const std::string file(presentationCatalogue);
  // A tail of size 0 makes the catalogue unusable for flights.
  ContentFolder(downloaded / "").Write(file, Spoilt(PracticeFile(file), "\"tailSize\":6", "\"tailSize\":0"));
  LoggedIn client;
  client.Download(downloaded / "");
  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
  world.main = {.id = 1, .type = ActorType::player, .x = villageX, .y = villageY};
  world.main->parts = {0, 0, 0, 0, 0, 0};
  world.gatherEvents222 = {{.serial = 1, .from = 2, .to = 1, .type = 1}};
  const LogCapture log;
  client.session->Says("tick", world);
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  client.Seconds(1);
  // The world shows and frames go on for a second, yet the failure is logged once and not in each
  // frame.
  EXPECT_EQ(log.Count("ENGINE_CALL_FAILED"), 1);
}
