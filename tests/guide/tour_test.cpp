// How new players are shown around.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "engine/device/preferences.h"
#include "hud/hud.h"
#include "session/inventory_document.h"
#include "support/support.h"
#include "support/tour_layout.h"
#include "support/tour_rules.h"
#include "support/tour_steps.h"
#include "tests/support/in_the_village.h"
#include "ui/canvas.h"
#include "ui/panels.h"

namespace {

using Layout = QzPlayerTourLayoutV165;

// The places in the preferences where progress is kept. For the tour 18 means seen to the end and
// 19 skipped, while smaller numbers name a step; the first steps end with 9.
constexpr const char *tourKey = "QzPlayerTourV165.halvanor-live-beta.1.content200",
                     *olderKey = "QzPlayerTourV165.halvanor-live-beta.1",
                     *starterKey = "QzStarterGuide226.live.1";

struct Newcomer : InTheVillage {
  explicit Newcomer(const Options& options = {}) : InTheVillage(options) {}

  // Switches the offers on and waits; false means that nothing came in time. The offers stay on
  // afterwards, so a test that wants quiet after the tour has to switch them off itself.
  bool ShownAround() {  // the tour or the first steps lie over all
    game.support->offers = true;
    return Until([this] { return Touring(); });
  }
  // Recognised by the button for skipping, in either language, which the tour and the first steps
  // share.
  bool Touring() const { return Shows("Kihagyás") || Shows("Skip"); }
  // -1 tells that nothing has been kept yet, since 0 is the first step.
  int Kept(const char* key) const { return engine.preferences.GetInt(key, -1); }
  // The tests leave a card at least 0.4 seconds before they press on it; keep to that when adding
  // steps.
  void Next() {
    Seconds(0.4);
    Press("Tovább ›");
    Frames(2);
  }
};

TEST(PlayerTour, ShowsAllThatIsThereOnceAndLeavesTheScreenFree) {
  Newcomer client;
  ASSERT_TRUE(client.ShownAround());
  EXPECT_TRUE(client.Shows("Mozgás"));
  const Vec2 before = client.Place();
  client.engine.input.KeyDown(Key::W);
  client.Seconds(0.5);
  client.engine.input.KeyUp(Key::W);
  EXPECT_EQ(client.Place(), before) << "nobody walks off meanwhile";
  std::set<std::string_view> seen;
  // Twenty steps at most, so that a tour without an end fails instead of hanging. The last card
  // ends the loop before its text is noted, so its step can't be asked for in the list below.
  for (int step = 0; step < 20 && !client.Shows("Befejezés ✓"); ++step) {
    for (const TourStepV165& known : TourStepsV165)
      if (client.Shows(known.bodyHu)) seen.insert(known.id);
    client.Next();
  }
  for (const char* always :
       {"joystick", "attack", "quick0", "vitals", "experience", "minimap", "farm", "autoAttack", "pickup",
        "inventory", "specialInventory", "character", "chat", "systemsToggle"})
    EXPECT_TRUE(seen.contains(always)) << always;
  client.Seconds(0.4);
  client.game.support->offers = false;  // the first steps would follow
  client.Press("Befejezés ✓");
  EXPECT_EQ(client.Kept(tourKey), 18);
  client.Seconds(0.5);
  // Taps where the button is drawn instead of pressing a text: anything left of the tour above it
  // would catch the tap.
  client.screen.Tap(client.game.hud->HudRect("inventory").Center());
  EXPECT_EQ(client.game.panel, "Leltár");
}

TEST(PlayerTour, CanBeLeftAtEachStepAndGoesOnWhereItWas) {
  Newcomer client;
  ASSERT_TRUE(client.ShownAround());
  client.Next();
  client.Next();
  EXPECT_GT(client.Kept(tourKey), 0);
  // What is kept is the index of the step in TourStepsV165, which is used below to tell which card
  // has to come back.
  const int kept = client.Kept(tourKey);
  client.server->world.HurtHero(1);
  client.Seconds(0.5);
  EXPECT_FALSE(client.Touring()) << "never in danger";
  // One wound keeps the tour away for more than 13 seconds although offers are still on;
  // ShownAround then waits for the rest.
  client.Seconds(13);
  EXPECT_FALSE(client.Touring());
  ASSERT_TRUE(client.ShownAround());
  EXPECT_TRUE(client.Shows(TourStepsV165[size_t(kept)].hu));
  client.Seconds(0.4);
  // Otherwise the first steps would follow, and Touring would be true again because of them.
  client.game.support->offers = false;
  client.Press("Kihagyás");
  EXPECT_EQ(client.Kept(tourKey), 19);
  EXPECT_FALSE(client.Touring());
}

TEST(PlayerTour, WaitsUntilPlayersAreFree) {
  Newcomer client;
  OpenPanel("Leltár");
  client.game.support->offers = true;
  client.Seconds(4);
  EXPECT_FALSE(client.Touring());
  // Offers go off before the panel does, or the tour could begin on the way to the dogs and spoil
  // the second half.
  client.game.support->offers = false;
  DropPanel();
  client.WalkTo({0, 33});  // among dogs
  client.game.support->offers = true;
  client.Seconds(3);
  EXPECT_FALSE(client.Touring());
}

TEST(PlayerTour, FollowsTheElementsToWhereverThePlayerHasPutThem) {
  Newcomer client;
  // The changes are made before the tour starts, and the two frames let the layout take them over.
  client.game.hud->layout.EditEntry("joystick").x = 700;
  client.game.hud->layout.EditEntry("attack").hidden = 100;
  client.Frames(2);
  ASSERT_TRUE(client.ShownAround());
  const Rect stick = *client.game.hud->Drawn("joystick");
  // Makes sure that the stick really moved; at its old place the comparison with the card would
  // prove nothing.
  EXPECT_GT(stick.x, 600);
  const GuiItem* card = client.screen.FindText("Csak bemutató · a háttér gombjai most nem működnek");
  ASSERT_TRUE(card);
  EXPECT_FALSE(card->rect.Overlaps(stick));
  // The joystick's card comes first. The next would be about attacking, but a hidden element has
  // its step passed over.
  client.Next();
  EXPECT_FALSE(client.Shows("Támadás")) << "it can't be seen";
}

TEST(PlayerTour, WhoKnowsTheOlderOneIsShownOnlyWhatIsNew) {
  Newcomer client;
  client.engine.preferences.SetInt(olderKey, 17);
  // 17 in the older tour leaves a single new step, so its card is the first and the last at once.
  ASSERT_TRUE(client.ShownAround());
  EXPECT_TRUE(client.Shows("Speciális leltár"));
  EXPECT_TRUE(client.Shows("Befejezés ✓"));
  // Older numbers and the steps to go on from: 5 stays 5, 14 becomes 11 because the steps are
  // numbered differently now, and a negative one starts from 0.
  const std::pair<int, int> resumed[] = {{5, 5}, {14, 11}, {-3, 0}};
  for (const auto& [older, step] : resumed) {
    // Fresh preferences with the older number alone, so a newer one can't take precedence.
    Preferences preferences("");
    preferences.SetInt(olderKey, older);
    EXPECT_EQ(QzPlayerTourContent200::Saved(preferences, 1), step) << older;
  }
}

TEST(PlayerTour, ItsCardHidesNothingThatItTellsOf) {
  // Screen sizes with the part that is free to use. The second has 120 at each side: 120 + 2160 =
  // 2280, which leaves 120 of 2400.
  const std::pair<IVec2, Rect> screens[] = {{{1280, 720}, {0, 0, 1280, 720}},
                                            {{2400, 1080}, {120, 0, 2160, 1080}},
                                            {{1024, 768}, {0, 0, 1024, 768}},
                                            {{2048, 1536}, {0, 0, 2048, 1536}},
                                            {{640, 360}, {0, 0, 640, 360}}};
  for (const auto& [size, area] : screens) {
    const QzCanvasLayout::Frame frame(size, area);
    const Rect safe = QzAndroidCanvas::Safe(frame), full = QzAndroidCanvas::Full(frame);
    // Moves a square of 160 over the whole safe area in steps of 40. Taking 160 off the far edges
    // keeps it inside, so the corners, where the card has least choice, are tried too.
    for (float x = safe.x; x <= safe.Right() - 160; x += 40)
      for (float y = safe.y; y <= safe.Bottom() - 160; y += 40) {
        const Rect focus = Layout::Focus({x, y, 160, 160}, full), card = Layout::Card(focus, safe);
        EXPECT_FALSE(card.Overlaps(focus)) << size.x << ' ' << x << ' ' << y;
        EXPECT_GE(card.x, safe.x);
        EXPECT_LE(card.Right(), safe.Right());
        EXPECT_GE(card.y, safe.y);
        EXPECT_LE(card.Bottom(), safe.Bottom());
      }
  }
}

TEST(PlayerTour, IsShownAgainToWhoAsksForIt) {
  Newcomer client;
  client.engine.preferences.SetInt(tourKey, 18);
  // Offers aren't switched on here: who asks gets the tour without them, from step 0, although 18
  // says that it was finished.
  client.game.support->RestartPlayerTourV165();
  client.Seconds(0.5);
  EXPECT_TRUE(client.Shows("Mozgás"));
  EXPECT_EQ(client.Kept(tourKey), 0);
}

// ---- The first steps

TEST(StarterGuide, OpensChoosesAndUsesAThingOnce) {
  Newcomer client;
  // The tour counts as skipped and the first steps stand at 4, the one about the elixir, so it
  // comes up at once.
  client.engine.preferences.SetInt(tourKey, 19);
  client.engine.preferences.SetInt(starterKey, 4);
  ASSERT_TRUE(client.ShownAround());
  EXPECT_TRUE(client.Shows("TP-elixír · életerő"));
  client.Seconds(0.5);
  client.Press("Megnyitom ›");
  client.Seconds(0.5);
  EXPECT_EQ(client.game.panel, "Leltár");
  client.Press("Használat · saját tárgy");
  client.Seconds(1.5);
  const GuiItem* action = client.screen.FindText("Már aktív ✓");
  ASSERT_TRUE(action) << "another press would stop it";
  EXPECT_GT(action->rect.x, 828) << "the bags beside it are whole";
  // The card's text alone could be wrong, so the thing itself is looked up: 1 in its first socket
  // is the state after one use.
  const auto elixir =
      std::ranges::find(client.game.inventory->items, practice_items::lifeElixir, &QzItemState::vnum);
  EXPECT_EQ(elixir->sockets[0], 1);
  client.Next();
  EXPECT_EQ(client.game.panel, "");
  EXPECT_EQ(client.Kept(starterKey), 5);
  client.Seconds(0.5);
  client.Press("Kihagyás");
  EXPECT_EQ(client.Kept(starterKey), 9);
  // Offers are still on, so it is the kept 9 that holds the first steps back.
  client.Seconds(5);
  EXPECT_FALSE(client.Touring());
}

TEST(StarterGuide, FollowsTheTourAndShowsThePagesOfFriends) {
  Newcomer client;
  ASSERT_TRUE(client.ShownAround());
  client.Seconds(0.4);
  client.Press("Kihagyás");
  // Offers were left on here on purpose: skipping the tour must lead on to the first steps,
  // beginning with the friends.
  ASSERT_TRUE(client.Until([&] { return client.Shows("Barátlista"); }));
  client.Seconds(0.5);
  client.Press("Megnyitom ›");
  client.Seconds(0.5);
  EXPECT_EQ(client.game.panel, "Barátok");
  EXPECT_TRUE(client.Shows("Megnyitva ✓"));
}

}  // namespace
