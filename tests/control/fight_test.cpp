// The real client against the practice server, by touches.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/preferences.h"
#include "models/original_model.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

// Walks up to the dogs first, so that every test begins within reach of them.
struct AmongDogs : InTheVillage {
  AmongDogs() { WalkTo({0, 30}); }

  bool Lives(int64_t id) const {
    return std::ranges::any_of(game.state->actors,
                               [&](const QzActorSnapshot& actor) { return actor.id == id && !actor.dead; });
  }
  // Whatever isn't of race 101 counts as infinitely far, so it can't win while there is a dog.
  // Dead dogs aren't left out. Distances are in the server's centimetres.
  int64_t NearestDog() const {
    const auto away = [&](const QzActorSnapshot& actor) {
      return actor.race == 101 ? glm::distance(Vec2(actor.x, actor.y), game.control->ServerPlace())
                               : INFINITY;
    };
    return std::ranges::min_element(game.state->actors, {}, away)->id;
  }
};

TEST(Fight, OneTapAndTheDogLiesDeadAndLeavesSomething) {
  AmongDogs client;
  const int64_t dog = client.NearestDog();
  TapOn(client, dog);
  client.Seconds(0.5);
  EXPECT_FALSE(HandsFree()) << "the player is on the way to it";
  EXPECT_TRUE(client.Until([&] { return !client.Lives(dog); }));
  client.Seconds(1);
  // The serial grows with the strikes, so finding it unchanged two seconds later proves that the
  // fight ended with this dog.
  const int strikes = client.game.skills->meleeSerial;
  client.Seconds(2);
  EXPECT_EQ(client.game.skills->meleeSerial, strikes) << "nobody else is struck";

  ASSERT_TRUE(client.Until([&] { return client.Shows("Most nem kérem"); })) << "whether it is picked up";
  client.Seconds(1);  // it is read first
  client.Press("Most nem kérem");
  // A copy, since the item leaves the document when it is picked up and is still needed for the
  // checks below.
  const QzGroundItem left = client.game.state->groundItems.at(0);
  // WalkTo wants metres from the starting place: an item 250 cm east of it becomes 2.5.
  client.WalkTo(Vec2(left.x - villageX, left.y - villageY) / 100.0f);
  // Looks for the stack by its kind, so the player must carry at least one such item already.
  const auto carried = [&] {
    return std::ranges::find(client.game.inventory->items, left.vnum, &QzItemState::vnum)->count;
  };
  const int64_t before = carried();
  client.Press("Kis gyógyital");
  client.Seconds(0.5);
  EXPECT_EQ(std::ranges::count(client.game.state->groundItems, left.id, &QzGroundItem::id), 0);
  EXPECT_EQ(carried(), before + 1);
}

// The dog must fall with the server's answers delayed, both when the tap alone leads the fight and
// when automatic attack joins in.
TEST(Fight, IsWonOnASlowServerToo) {
  for (bool automatic : {false, true}) {
    AmongDogs client;
    client.engine.preferences.SetInt("Qz.AutoAttack.Character.1", automatic);
    client.server->lateness = 1;
    client.Seconds(1);
    const int64_t dog = client.NearestDog();
    TapOn(client, dog);
    EXPECT_TRUE(client.Until([&] { return !client.Lives(dog); })) << automatic;
  }
}

// The attack button is held throughout. Walking has to break off the strike under way rather than
// wait for its end, and letting go of W brings the strikes back without a new touch.
TEST(Fight, WhoWantsToWalkFinishesNoStrike) {
  InTheVillage client;
  client.engine.input.TouchDown(1, attackButton);
  client.Seconds(0.7);
  ASSERT_TRUE(client.game.actors->Own()->model->StrikePlaying());
  client.engine.input.KeyDown(Key::W);
  client.Frames(2);
  EXPECT_TRUE(client.game.control->Walking());
  client.Seconds(1);
  EXPECT_GT(client.Told().y, 5);
  client.engine.input.KeyUp(Key::W);
  client.Seconds(0.3);
  EXPECT_TRUE(client.game.actors->Own()->model->StrikePlaying()) << "the button is still held";
}

TEST(Fight, ThePlayerFallsAndRisesAgain) {
  AmongDogs client;
  client.WalkTo({0, 36});  // they notice
  const auto dead = [&] { return client.game.state->main->dead; };
  // One wait may end before the dogs have won, so up to six are made. The second of each pair is
  // skipped when the first succeeds.
  for (int minutes = 0; minutes < 3 && !dead(); ++minutes) client.Until(dead) || client.Until(dead);
  ASSERT_TRUE(dead());
  client.engine.input.KeyDown(Key::W);
  client.Seconds(0.5);
  EXPECT_FALSE(client.game.control->Walking()) << "the dead don't";
  client.engine.input.KeyUp(Key::W);
  client.Press("Újraéledés");
  ASSERT_TRUE(client.Until([&] { return !client.game.state->main->dead; }));
  client.Frames(2);
  EXPECT_LT(glm::length(client.Place()), 1) << "on the square";
  // Rising must also give back control, so the player walks once more and the server has to
  // follow.
  client.WalkTo({0, 3});
  EXPECT_GT(client.Told().y, 2);
}

}  // namespace
