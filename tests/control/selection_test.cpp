/*
 * Checks whom a tap selects, what the client sends for it and when the selection ends. Arena
 * supplies a world that a test edits and passes on with Tell. Results are read from Selection,
 * from the recorded actions and from the ring drawn in the scene. An NPC and a peer are held
 * apart, and choosing a peer clears the NPC.
 */
#include "control/selection.h"

#include <gtest/gtest.h>

#include "engine/render/renderers.h"
#include "engine/scene/scene.h"
#include "tests/control/arena.h"

namespace {

// Takes an enabled LineRenderer anywhere below the game's node for the ring, so another visible
// line would count too.
bool RingShows(const Client& client) {
  const auto lines = client.game.GetNode().FindBelow<LineRenderer>();
  return std::ranges::any_of(lines, &LineRenderer::Enabled);
}

TEST(Selection, OneTapsOnWhomOneWants) {
  Arena client;
  const Selection& selection = client.game.control->selection;

  client.Tap(smith);
  EXPECT_EQ(selection.SelectedNpc(), smith);
  EXPECT_EQ(client.LastAction("npc_interact"), "[7 6 20016])");
  EXPECT_TRUE(RingShows(client));
  TryCloseJourneyPanel();  // what he works on
  client.Seconds(0.5);

  client.Tap(lili);
  EXPECT_EQ(selection.SelectedNpc(), 0);
  EXPECT_EQ(selection.ExplicitPeer257(), lili);
  EXPECT_EQ(client.session->Calls("target"), 1);
  EXPECT_TRUE(RingShows(client));
  // The server now agrees on the target, so the tap on the dog has to drop a confirmed peer.
  client.world.targetVid = lili;
  client.Tell();

  client.Tap(otherDog);
  EXPECT_EQ(selection.ExplicitPeer257(), 0);
  EXPECT_FALSE(RingShows(client));
  client.Frames(1);
  EXPECT_TRUE(client.game.control->Walking()) << "towards the dog";
}

TEST(Selection, TheOwnFigureHidesNobodyUnlessItRides) {
  Arena client;
  client.game.control->Look(client.game.control->Yaw(), 12);
  client.Frames(2);
  // Asks who is hit at the pixel of the own chest. At the low pitch of 12 the dog is found through
  // the figure; once mounted, the figure itself is.
  const auto seen = [&] {
    const Vec3 chest = client.game.actors->Own()->node->Position() + Vec3(0, 1, 0);
    const Actor* actor =
        client.game.control->ActorAt(Vec2(QzWorldProjection::ScreenPoint(*client.game.view, chest)));
    return actor ? actor->state.id : 0;
  };
  EXPECT_EQ(seen(), dog);
  client.world.main->mountVnum = 20110;
  client.Tell();
  EXPECT_EQ(seen(), own);
}

TEST(Selection, EndsWithWhoIsSelected) {
  // Each change is made in a fresh Arena after the peer is selected. A new name under the same id
  // is enough to count as another person.
  const std::pair<const char*, std::function<void(Arena&)>> ends[] = {
      {"she dies", [](Arena& c) { c.Find(lili).dead = true; }},
      {"she leaves", [](Arena& c) { std::erase_if(c.world.actors, [](auto& a) { return a.id == lili; }); }},
      {"it is somebody else", [](Arena& c) { c.Find(lili).name = "Panni"; }},
      {"the own character is another", [](Arena& c) { c.world.main->id = 9; }},
      {"the player dies", [](Arena& c) { c.world.main->dead = true; }},
  };
  for (const auto& [what, end] : ends) {
    Arena client;
    client.Tap(lili);
    ASSERT_EQ(client.game.control->selection.ExplicitPeer257(), lili) << what;
    end(client);
    client.Tell();
    client.Frames(2);
    EXPECT_EQ(client.game.control->selection.ExplicitPeer257(), 0) << what;
    EXPECT_FALSE(RingShows(client)) << what;
  }
}

TEST(Selection, OnlyWhoHasAcceptedADuelIsStruck) {
  Arena client;
  client.Tap(lili);
  client.engine.input.TouchDown(1, attackButton);
  client.Seconds(0.3);
  client.engine.input.TouchUp(1);
  client.Frames(2);
  // An empty string means that no such action was sent while the button was held.
  EXPECT_EQ(client.LastAction("melee_combo"), "") << "nor the dog beside her";
  EXPECT_TRUE(client.Shows("Ez a játékos most nem támadható. A párbajt mindkét félnek el kell fogadnia."));

  client.Find(lili).pvpEligible257 = true;
  client.Tell();
  client.engine.input.TouchDown(1, attackButton);
  client.Frames(1);
  EXPECT_EQ(client.LastAction("melee_combo"), "[7 7])");
}

TEST(NearbyNpcs, AreListedByTheNamesThatStandOverThem) {
  Arena client;
  OpenPanel("Térkép");
  client.Seconds(0.5);
  client.Press("Közeli NPC-k");
  client.Frames(2);
  // The distance is followed by a line break and further text, so just the beginning is compared.
  EXPECT_TRUE(std::ranges::any_of(
      client.screen.Texts(), [](const std::string& text) { return text.starts_with("Kovács · 3,6 m\n"); }));
  client.Press("Beszélgetés");
  EXPECT_EQ(client.LastAction("npc_interact"), "[7 6 20016])");
}

}  // namespace
