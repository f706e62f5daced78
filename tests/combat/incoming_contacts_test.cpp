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
  const int clip = duel.Model(Duel::player).Playback().PlaybackRevision();
  duel.Hurt();
  duel.Seconds(0.3);
  EXPECT_EQ(duel.Model(Duel::player).Playback().PlaybackRevision(), clip) << "it isn't felt again";
}

TEST(IncomingContacts, ADogThatIsTooFarAwayBitesTheAir) {
  Bitten duel(2.2f);
  duel.Bite();
  for (int i = 0; i < 30; ++i) {
    duel.Frames(1);
    EXPECT_FALSE(duel.Staggers());
  }
}
