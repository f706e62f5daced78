/*
 * Plays the social features through in a village whose people respond by themselves, from a
 * greeting to a friendship, a party and a handshake. InCompany finds people by name and reads
 * friends, party and message from the game's state. Answers come in their own time, so the tests
 * wait for a state with Until and leave another half second before they read the message about it.
 */
#include <algorithm>

#include "actors/actors.h"
#include "hud/hud.h"
#include "models/original_model.h"
#include "session/party_document.h"
#include "session/systems_document.h"
#include "social/social.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

// A player among the village's people.
struct InCompany : InTheVillage {
  // The name must be among the actors, as the search result is used unchecked. The reference
  // points into the present state, so copy what has to outlast further frames.
  const QzActorSnapshot& Find(std::string_view name) const {
    return *std::ranges::find(game.state->actors, name, &QzActorSnapshot::name);
  }
  void Select(std::string_view name) {
    // The state can name somebody before the scene has an actor for them, and the tap needs both.
    Until([&] { return game.actors->Find(Find(name).id) != nullptr; });
    game.control->selection.PlayerTappedV166(Find(name));
    Seconds(0.5);
  }
  bool IsFriend(std::string_view name) const {
    const auto& friends = game.systems->social224->friends;
    return std::ranges::find(friends, name, &QzFriend224::name) != friends.end();
  }
  // The player counts as a member, so a party with one other has 2. No party at all gives 0.
  size_t Members() const {
    const QzPartySnapshot* party = game.social->party.Told();
    return party ? party->members->size() : 0;
  }
  const std::string& Told() const { return game.ui->messageText; }
};

TEST(InCompany, WhoIsGreetedBowsAndAsksToBeAFriend) {
  InCompany client;
  OpenPanel("Érzelmek");
  client.Seconds(0.5);
  client.Press("Érzelem lejátszása");
  TryCloseJourneyPanel();
  ASSERT_TRUE(client.Until([&] { return client.Shows("Elfogadom"); }));
  // Who responds isn't fixed in advance, so the name is read from the request, and before it is
  // accepted, since an answered request may leave the list.
  const std::string name = client.game.systems->social224->invites.at(0).name;
  // A question that has just appeared ignores taps, so it must have stood for a while.
  client.Seconds(1);
  client.Press("Elfogadom");
  ASSERT_TRUE(client.Until([&] { return client.IsFriend(name); }));
  client.Seconds(0.5);
  EXPECT_EQ(client.Told(), name + " mostantól a barátod.");
  ASSERT_TRUE(client.Until([&] { return client.Shows("Csoportmeghívás !"); }));
}

TEST(InCompany, AFriendshipIsToldOnceItBegins) {
  InCompany client;
  client.WalkTo({6, 1});
  client.Select("Anna");
  client.Press("Barát");
  ASSERT_TRUE(client.Until([&] { return client.IsFriend("Anna"); }));
  client.Seconds(0.5);
  EXPECT_EQ(client.Told(), "Anna mostantól a barátod.");
}

TEST(InCompany, ThePartyWalksAndFightsWithThePlayer) {
  InCompany client;
  client.Select("Bence");
  client.Press("Csoport");
  ASSERT_TRUE(client.Until([&] { return client.Members() == 2; }));
  client.Seconds(0.5);
  EXPECT_EQ(client.Told(), "Bence csatlakozott a csoportodhoz.");
  client.WalkTo({0, 26});
  // Time for Bence to catch up after the walk.
  client.Seconds(3);
  const QzActorSnapshot& bence = client.Find("Bence");
  EXPECT_LT(glm::distance(Vec2(bence.x, bence.y), client.game.control->ServerPlace()), 900);
  client.Select("Bence");
  // The same button that invited him now opens the party's page, as he already belongs to it.
  client.Press("Csoport");
  EXPECT_EQ(client.game.panel, "Csoport");
  client.Seconds(0.5);
  client.Press("Csoport elhagyása");
  client.Seconds(1);
  // Leaving takes a second press on another label, and the pause before it lets that button accept
  // a tap.
  client.Press("Megerősítem · kilépek a csoportból");
  ASSERT_TRUE(client.Until([&] { return client.Members() == 0; }));
  client.Seconds(0.5);
  EXPECT_EQ(client.Told(), "Kiléptél a csoportból.");
}

TEST(InCompany, AGestureIsPerformedFromAQuickSlot) {
  InCompany client;
  OpenPanel("Érzelmek");
  client.Seconds(0.5);
  client.Press("Meghajlás");
  client.Seconds(0.5);
  // The places are kept as points because the controls change beneath them. A second tap on the
  // same point must not act on whatever has just appeared there: first a slot, later the button
  // that performs the gesture.
  const Vec2 button = client.screen.FindControl("Gyorshelyhez rendelés ›")->rect.Center();
  client.screen.Tap(button);
  client.Seconds(0.45);
  TapHastily(client, button);  // by now a slot lies there
  client.Seconds(0.5);
  const Vec2 slot = client.screen.FindControl("A / 3")->seen.Center();
  TapHastily(client, slot);
  client.Seconds(0.5);
  TapHastily(client, slot);  // by now the button that performs it lies there
  client.Seconds(1);
  // This message would mean that the repeated tap had set off the gesture.
  EXPECT_NE(client.Told(), "Érzelem elküldve.");
  TryCloseJourneyPanel();
  client.Seconds(0.5);
  // The index starts at 0, so 2 is the third slot, the one chosen as "A / 3".
  client.screen.Tap(client.game.hud->QuickRect257(2).Center());
  const QzMorvOriginalModel& own = *client.game.actors->Own()->model;
  EXPECT_TRUE(client.Until([&] { return own.Playback().PlaybackClip() == "motions/emotions/0/2.gr2"; }));
}

TEST(InCompany, TwoShakeHands) {
  InCompany client;
  client.WalkTo({6, 1});
  // A copy, because the state is replaced while the test waits and her id is needed afterwards.
  const QzActorSnapshot anna = client.Find("Anna");
  ASSERT_TRUE(client.game.session->PerformEmotion(6, static_cast<int>(anna.id)));
  const auto shown = [&](int64_t actor) {
    return std::ranges::any_of(client.game.systems->emoteEvents, [&](const QzEmotionEvent& event) {
      return event.actor == actor && event.id == 6;
    });
  };
  // Both events must be there at the same moment, one for Anna and one for the player.
  EXPECT_TRUE(client.Until([&] { return shown(anna.id) && shown(client.game.state->main->id); }));
  // She is looked up again for her present place: the two must have ended up close together.
  const QzActorSnapshot& near = client.Find("Anna");
  EXPECT_LT(glm::distance(Vec2(near.x, near.y), client.game.control->ServerPlace()), 150);
}

}  // namespace
