/*
 * Travels between maps and into a dungeon through the bridge's system actions. The systems
 * document tells which destinations are open, why others aren't and whether a journey is pending;
 * the world snapshot tells where the player has arrived. A journey that is taken always passes
 * through "world-loading", and Travel reports the world prepared before it returns, so that the
 * next one can begin.
 */
#include "companions/practice_travel.h"

#include <algorithm>

#include "engine/json/record.h"
#include "session/systems_document.h"
#include "tests/companions/practice_player.h"

namespace {

constexpr int desert = 41, hunt = 1095;

struct Traveller : PracticePlayer {
  Traveller() {
    Login();
    EnterVillage();
  }
  QzSystems Systems() { return *ReadRecord<QzSystems>(bridge.ReadSystems()); }
  QzDestination Map(int id) {
    // Kept in a variable because the iterator below points into it; the document that Systems
    // returns is gone after this line.
    const std::vector<QzDestination> maps = Systems().teleports;
    return *std::ranges::find(maps, id, &QzDestination::id);
  }
  QzDestination Hunt() {
    const std::vector<QzDestination> dungeons = Systems().dungeons;
    return *std::ranges::find(dungeons, hunt, &QzDestination::id);
  }
  bool Meets(std::string_view name) {
    return std::ranges::find(State().actors, name, &QzActorSnapshot::name) != State().actors.end();
  }
  void Travel(int destination, const char* action = "teleport") {
    // The status is read just when the check fails, to say why.
    EXPECT_TRUE(bridge.SystemAction(action, {destination})) << bridge.ReadActionStatus();
    EXPECT_TRUE(Systems().teleportPending);
    Seconds(2);
    EXPECT_EQ(State().stage, "world-loading");
    EXPECT_FALSE(Systems().teleportPending);
    bridge.MarkWorldPrepared();
    Seconds(0.2);
  }
  // Expects the action to be turned down at once and returns the reason given to the player.
  std::string Refused(const char* action, int destination) {
    EXPECT_FALSE(bridge.SystemAction(action, {destination}));
    return bridge.ReadActionStatus();
  }
};

}  // namespace

TEST(PracticeTravel, LeadsToTheCoveAndBackWithAllThatThePlayerHas) {
  Traveller player;
  // A copy, as State refers to the current snapshot and the journey brings others.
  const QzWorldSnapshot before = player.State();
  player.Travel(PracticeTravel::cove);
  EXPECT_EQ(player.State().stage, "playing");
  EXPECT_GT(player.State().worldEpoch, before.worldEpoch);
  EXPECT_TRUE(player.Meets("Gáspár"));
  EXPECT_FALSE(player.Meets("Lili"));
  EXPECT_EQ(player.State().gold, before.gold - 500);
  EXPECT_NE(player.State().notice.find("500 Yang"), std::string::npos);
  EXPECT_EQ(player.State().main->parts, before.main->parts);
  player.Travel(PracticeTravel::capital);
  EXPECT_TRUE(player.Meets("Lili"));
  // The way back is free: 500 have been paid for both ways together.
  EXPECT_EQ(player.State().gold, before.gold - 500);
}

TEST(PracticeTravel, RefusesWithAReason) {
  Traveller player;
  EXPECT_NE(player.Refused("dungeon", hunt).find("5."), std::string::npos);
  EXPECT_FALSE(player.Map(desert).supported);
  // The reason given on refusal has to be the one that the list already shows beside the
  // destination.
  EXPECT_EQ(player.Refused("teleport", desert), player.Map(desert).reason);

  static_cast<PracticeSession&>(*player.engine.modules.Find("hu.skelna.mobile.ClientNative"))
      .world.hero.Gain(5000);
  // The same dungeon lets the hero in after the gain above.
  player.Travel(hunt, "dungeon");
  player.Travel(PracticeTravel::capital);
  // Over 30 seconds are left after the way back, so the next try is refused; 120 seconds later the
  // dungeon is open again.
  EXPECT_GT(player.Hunt().cooldown, 30);
  EXPECT_EQ(player.Refused("dungeon", hunt), player.Hunt().reason);
  player.Seconds(120);
  EXPECT_TRUE(player.Hunt().supported);

  // Spends the gold on journeys until the cove can't be paid any more. At 500 each, 25'000 last
  // for 50, so the bound of 60 ends the loop if the price were never taken.
  for (int i = 0; player.Map(PracticeTravel::cove).supported && i < 60; ++i) {
    player.Travel(PracticeTravel::cove);
    player.Travel(PracticeTravel::capital);
  }
  EXPECT_NE(player.Refused("teleport", PracticeTravel::cove).find("500 Yang"), std::string::npos);
}
