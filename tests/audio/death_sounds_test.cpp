/*
 * Lets first a neighbour and then the player die in a simulated duel, and tells from the power in
 * either ear that the first cry comes from the left and the second from the middle.
 */
#include <gtest/gtest.h>

#include "heard_duel.h"

// A neighbour and the player fall; each cries out once.
TEST(DeathSounds, TellWhoFalls) {
  HeardDuel duel;
  QzActorSnapshot& other = duel.world.actors[0];
  other.type = ActorType::player;
  other.race = 4;
  duel.PutDog({-6, 0});
  EXPECT_TRUE(duel.ears.Listen(1).Silent());
  other.dead = true;
  duel.Tell();
  duel.ears.Listen(2.5);
  EXPECT_GT(duel.ears.Left(), 3 * duel.ears.Right());
  EXPECT_GT(duel.ears.Left(), 1);
  // The neighbour is still dead in the state, so a cry repeated for it would be heard here.
  EXPECT_TRUE(duel.ears.Listen(2).Silent());

  duel.world.main->dead = true;
  duel.Tell();
  duel.ears.Listen(2.5);
  EXPECT_NEAR(duel.ears.Left() / duel.ears.Right(), 1, 0.05) << "the own voice has no side";
  EXPECT_TRUE(duel.ears.Listen(2).Silent());
}
