/*
 * Checks the zoom steps, the policy that decides when the ground is looked at again, and how
 * places are laid onto the map's sheet. The first two are called directly with numbers. The rest
 * run in a client, where taps must change the stored zoom and actors from the world document
 * become markers.
 */
#include "hud/minimap.h"

#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "hud/hud.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "world/map.h"

namespace {

// The range is 65 divided by the zoom, and a step doubles or halves the zoom. Two steps closer
// give 65 / 4 = 16.25, where it ends. A zoom that isn't a number falls back to 1.
TEST(Minimap, ShowsHalfAsMuchWithEachStepCloser) {
  EXPECT_EQ(QzMinimapZoom::Range(1), 65);
  EXPECT_EQ(QzMinimapZoom::Range(QzMinimapZoom::Step(1, false)), 130);
  const float nearest = QzMinimapZoom::Step(QzMinimapZoom::Step(1, true), true);
  EXPECT_EQ(QzMinimapZoom::Range(nearest), 16.25f);
  EXPECT_EQ(QzMinimapZoom::Step(nearest, true), nearest);
  EXPECT_EQ(QzMinimapZoom::Clamp(NAN), 1);
}

TEST(Minimap, LooksAtTheGroundNoMoreOftenThanNeeded) {
  struct Case {
    const char* what;
    std::string_view map;
    float walked;
    bool wide;
    int quality;
    double after;
    bool due;
  };
  // Somebody standing waits about one and a half seconds, somebody walking less, but longer at low
  // quality. A change of map or of width doesn't wait at all, and neither does a clock that runs
  // backwards, which could otherwise block the next look for long.
  const Case cases[] = {
      {"just now", "a", 0, false, 2, 0.1, false},
      {"standing", "a", 0, false, 2, 1.4, false},
      {"standing for long", "a", 0, false, 2, 1.6, true},
      {"walking", "a", 0.6f, false, 2, 0.31, true},
      {"walking with a weak phone", "a", 0.6f, false, 0, 0.4, false},
      {"another map", "b", 0, false, 2, 0.01, true},
      {"the world map opens", "a", 0, true, 2, 0.01, true},
      {"the clock went back", "a", 0, false, 2, -5, true},
  };
  for (const Case& c : cases) {
    // The policy remembers its last look, so each case gets a new one. Its first look, at 100
    // seconds from the origin, is due in any case.
    QzMinimapRefreshPolicy policy;
    EXPECT_TRUE(policy.Due("a", {0, 0, 0}, false, c.quality, 100));
    EXPECT_EQ(policy.Due(c.map, {c.walked, 0, 0}, c.wide, c.quality, 100 + c.after), c.due) << c.what;
  }
}

TEST(Minimap, RemembersHowNearItWasLeft) {
  InTheVillage client;
  client.Seconds(0.5);
  const Rect frame = client.game.hud->MinimapBounds();
  client.screen.Tap(QzMinimapFrame::Plus(frame).Center());
  EXPECT_EQ(client.engine.preferences.GetFloat("QzMinimapZoomV122"), 2);
  // Reading the preferences again has to restore the zoom of 2: the next tap then leads to 4, not
  // from 1 to 2 once more.
  client.game.hud->ReadPreferences();
  client.screen.Tap(QzMinimapFrame::Plus(frame).Center());
  EXPECT_EQ(client.engine.preferences.GetFloat("QzMinimapZoomV122"), 4);
  client.screen.Tap(QzMinimapFrame::Minus(frame).Center());
  EXPECT_EQ(client.engine.preferences.GetFloat("QzMinimapZoomV122"), 2);
  EXPECT_EQ(client.game.panel, "") << "the map itself wasn't tapped";
}

// Where the map shows a place, the player sees it in the world: turned so that the way up leads ahead.
TEST(Minimap, ShowsPlacesAsTheWorldDoes) {
  InTheVillage client;
  client.Frames(2);
  // At the usual zoom the sheet reaches 65 units to each side of the player, and it is 130 wide,
  // so one unit of the world is one of the sheet. The player is in the middle at (65, 65), and a
  // place 10 across and 20 ahead is at (75, 85).
  const MapSheet sheet = client.game.hud->minimap->ground.Draw({0, 0, 130, 130}, GroundPicture::Shape::Round);
  const Vec2 player{client.game.local.x, client.game.local.z};
  EXPECT_EQ(sheet.At(player), Vec2(65, 65));
  EXPECT_EQ(sheet.At(player + Vec2(10, 20)), Vec2(75, 85));
}

TEST(Minimap, TheDeadLeaveIt) {
  Playing client;
  client.world.actors = {{.id = 4, .race = 101, .type = ActorType::monster, .x = villageX, .y = villageY}};
  const Vec2 place = client.game.map->Local(villageX, villageY);
  // A sheet of the same size as the ground it shows, with the monster's place in its middle, so
  // that its marker is looked for at (50, 50).
  const MapSheet sheet{{0, 0, 100, 100}, {place.x - 50, place.y - 50, 100, 100}};
  const MapMarkers& markers = client.game.hud->minimap->markers;
  client.Tell();
  EXPECT_TRUE(markers.At(sheet, true, {50, 50}));
  // The dead monster stays in the document, so the marker has to go because of the flag and not
  // because the actor is missing.
  client.world.actors[0].dead = true;
  client.Tell();
  EXPECT_FALSE(markers.At(sheet, true, {50, 50}));
}

}  // namespace
