/*
 * Checks that a dog's bite moves the player at the moment it touches, before the server reports
 * the damage, and that the report then doesn't move the player again. Bite sends the dog's motion
 * and Hurt the damage; both draw on one counter, so no serial is used twice. A stagger is seen on
 * the player's model, and a second one by its playback revision.
 */
#include "combat/incoming_contacts.h"

#include <gtest/gtest.h>

#include "duel.h"

namespace {

struct Bitten : Duel {
  using Duel::Duel;
  void Bite() {
    world.actorMotionEvents = {{.serial = ++serial, .actor = dog, .func = 2}};
    Tell();
  }
  void Hurt() {  // the server's word on it
    world.damageEvents = {{.serial = ++serial, .victim = player, .value = 9, .x = villageX, .y = villageY}};
    world.damageEvents[0].positionKnown = true;
    Tell();
  }
  bool Staggers() { return Model(player).HitReactionPlaying(); }
  int64_t serial = 0;
};

}  // namespace

TEST(IncomingContacts, ABiteIsFeltWhenItTouchesAndOnlyOnce) {
  Bitten duel(1.1f);
  duel.Bite();
  duel.Seconds(0.25);
  EXPECT_TRUE(duel.Model(Duel::dog).ActionPlaying());
  EXPECT_FALSE(duel.Staggers()) << "the dog still crouches";
  EXPECT_TRUE(duel.Until([&] { return duel.Staggers(); }));
  // A new stagger would start a clip and change this number.
  const int clip = duel.Model(Duel::player).Playback().PlaybackRevision();
  duel.Hurt();
  duel.Seconds(0.3);
  EXPECT_EQ(duel.Model(Duel::player).Playback().PlaybackRevision(), clip) << "it isn't felt again";
}

// The second one's is felt when the server tells of it.
TEST(IncomingContacts, OfTwoBitesAtOnceOneIsFeltWhenItTouches) {
  Bitten duel(1.1f);
  constexpr int64_t other = 3;
  duel.world.actors.push_back(duel.world.actors[0]);
  duel.world.actors[1].id = other;
  duel.Tell();
  ASSERT_TRUE(duel.Until([&] { return duel.game.actors->Find(other); }));
  duel.Seconds(0.5);
  duel.world.actorMotionEvents = {{.serial = 1, .actor = Duel::dog, .func = 2},
                                  {.serial = 2, .actor = other, .func = 2}};
  // The counter moves past the two serials used here by hand, so the next Hurt isn't taken for a
  // repeat.
  duel.serial = 2;
  duel.Tell();
  ASSERT_TRUE(duel.Until([&] { return duel.Staggers(); }));
  const auto clip = [&] { return duel.Model(Duel::player).Playback().PlaybackRevision(); };
  const int felt = clip();
  // The first report belongs to the bite that was already felt and changes nothing. The second is
  // for the other dog, and that one starts a new stagger.
  duel.Hurt();
  duel.Frames(3);
  EXPECT_EQ(clip(), felt);
  duel.Hurt();
  duel.Frames(3);
  EXPECT_NE(clip(), felt);
}

TEST(IncomingContacts, ADogThatIsTooFarAwayBitesTheAir) {
  Bitten duel(2.2f);
  duel.Bite();
  // Looks at each of the 30 frames, since a stagger might be over by the last one.
  for (int i = 0; i < 30; ++i) {
    duel.Frames(1);
    EXPECT_FALSE(duel.Staggers());
  }
}
