/*
 * Checks the map's zooming and pulling, first on a bare viewport with made-up fingers, then in the
 * open map of a running client. The viewport keeps the picture's place and zoom, and the fingers
 * change both step by step. The client tests turn a villager's position in the world into a point
 * on the screen, tap there and look for the text about him.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "hud/atlas_viewport.h"
#include "hud/hud.h"
#include "tests/support/in_the_village.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr Rect window{0, 0, 400, 200};

// Plays fingers on a square picture in the window. The list holds those that are down now, and
// each change is followed by one step.
struct Pulled {
  QzAtlasViewport viewport{window};
  PictureFingers fingers;
  std::vector<PictureFingers::Finger> down;

  Pulled() { viewport.SetPicture({100, 100}); }
  void Down(int id, Vec2 at) {
    down.push_back({id, at, true});
    Step();
  }
  void Move(int id, Vec2 at) {
    // The finger must be down already, as the result of the search is used unchecked.
    std::ranges::find(down, id, &PictureFingers::Finger::id)->at = at;
    Step();
  }
  void Up(int id) {
    std::erase_if(down, [id](const auto& finger) { return finger.id == id; });
    Step();
  }
  void Step() {
    fingers.Step(down, window, viewport);
    // A finger counts as begun in its first step only; later steps see it as held.
    for (auto& finger : down) finger.began = false;
  }
};

TEST(AtlasViewport, KeepsWhatLiesUnderTheFingers) {
  Pulled picture;
  // The picture of 100 by 100 is doubled to fit the height of 200 and centred: (400 - 200) / 2 =
  // 100.
  EXPECT_EQ(picture.viewport.Image(), Rect(100, 0, 200, 200));
  // The point lies 50 right of and below the picture's corner. Four times larger that is 200, so
  // the corner goes to 150 - 200 = -50 and 50 - 200 = -150.
  picture.viewport.ZoomAt({150, 50}, 4);
  EXPECT_EQ(picture.viewport.Image(), Rect(-50, -150, 800, 800));
  picture.viewport.Move({9999, 9999});
  EXPECT_EQ(picture.viewport.Image(), Rect(0, 0, 800, 800)) << "no gap at its edge";
  // Zoom ends at 8, and a value that isn't a number changes nothing.
  picture.viewport.ZoomAt({0, 0}, 100);
  EXPECT_EQ(picture.viewport.Zoom(), 8);
  picture.viewport.ZoomAt({0, 0}, NAN);
  EXPECT_EQ(picture.viewport.Zoom(), 8);
}

TEST(AtlasViewport, FollowsOneFingerAndSpreadsUnderTwo) {
  Pulled picture;
  picture.viewport.ZoomAt(window.Center(), 4);
  const Rect before = picture.viewport.Image();
  picture.Down(0, {200, 100});
  // Five units are still a tap. At ten it becomes a drag, and the picture catches up by the whole
  // ten.
  picture.Move(0, {205, 100});
  EXPECT_FALSE(picture.fingers.Dragged());
  picture.Move(0, {210, 100});
  EXPECT_TRUE(picture.fingers.Dragged());
  EXPECT_EQ(picture.viewport.Image().x, before.x + 10);

  // The fingers are 100 apart, from 210 to 310, and then 200, which doubles the zoom from 4 to 8.
  picture.Down(1, {310, 100});
  picture.Move(1, {410, 100});  // twice as far apart
  EXPECT_EQ(picture.viewport.Zoom(), 8);
  picture.Up(0);
  const Rect spread = picture.viewport.Image();
  picture.Move(1, {400, 100});
  EXPECT_EQ(picture.viewport.Image().x, spread.x - 10) << "the one that stays goes on";
  picture.Up(1);

  // 500 lies beyond the window's width of 400, so this finger pulls nothing even after it has come
  // inside.
  picture.Down(2, {500, 100});
  picture.Move(2, {300, 100});
  EXPECT_EQ(picture.viewport.Image().x, spread.x - 10) << "it began outside";
}

struct Map : InTheVillage {
  Map() {
    Seconds(0.5);
    screen.Tap(game.hud->MinimapBounds().Center());
  }
  Vec2 Local() const { return {game.local.x, game.local.z}; }
};

TEST(WorldMap, OpensFromTheMinimapAndTellsWhoIsThere) {
  Map client;
  ASSERT_EQ(client.game.panel, "Térkép");
  EXPECT_TRUE(client.Shows("100%"));
  const auto smith = std::ranges::find(client.game.state->actors, "Kovács", &QzActorSnapshot::name);
  const Vec2 place = client.game.map->Local(smith->x, smith->y);
  const std::string told = Phrase("Kovács · NPC · {}, {}", RoundHalfEven(place.x), RoundHalfEven(place.y));
  const Vec2 corner{458.5f, 201};  // of the picture
  // The picture is 389 wide on the screen. Someone in the middle of the world would be at 458.5 +
  // 194.5 = 653 and 201 + 194.5 = 395.5.
  const Vec2 onMap = corner + 389.0f * place / client.game.map->WorldSize();
  const int clicked = client.game.ui->uiClickFrameV158;
  client.screen.Drag(onMap, onMap + Vec2(20, 0));
  EXPECT_FALSE(client.Shows(told)) << "it was pulled";
  EXPECT_EQ(client.game.ui->uiClickFrameV158, clicked) << "which isn't heard";
  client.screen.Tap(onMap);
  EXPECT_TRUE(client.Shows(told));
  // Five steps of a quarter each give 1.25 to the fifth, about 3.05.
  for (int i = 0; i < 5; ++i) client.Press("+");
  EXPECT_TRUE(client.Shows("305%"));
  client.Press("Alap");
  EXPECT_TRUE(client.Shows("100%"));
}

// Its middle is the player's place.
TEST(WorldMap, ShowsTheGroundAroundThePlayerWhereThereIsNoPicture) {
  Map client;
  // Without its picture the map has to draw the surroundings instead.
  client.game.ui->pictures.classic.erase("atlas:kelvor2_map_a1");
  client.Frames(2);
  const auto smith = std::ranges::find(client.game.state->actors, "Kovács", &QzActorSnapshot::name);
  const Vec2 away = client.game.map->Local(smith->x, smith->y) - client.Local();
  // Here 389 units of the screen cover 320 of the world, measured from the player and not from the
  // world's corner.
  client.screen.Tap(Vec2(653, 395.5f) + 389.0f * away / 320.0f);
  EXPECT_TRUE(std::ranges::any_of(client.screen.Texts(),
                                  [](const std::string& text) { return text.starts_with("Kovács · NPC"); }));
}

}  // namespace
