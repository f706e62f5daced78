/*
 * Walks through the practice village with stall banners in view and checks that they give way to
 * the HUD. A banner is first found on the screen, then something is laid over it or announced, and
 * its title must be gone.
 */
#include <gtest/gtest.h>

#include "commerce/city_stalls.h"
#include "commerce/commerce.h"
#include "commerce/market.h"
#include "hud/hud.h"
#include "tests/support/in_the_village.h"

namespace {

// Whether a finger is down or not, since that makes a pass before the picture.
TEST(CityBanners, NeverLieBehindTheHud) {
  InTheVillage client;
  client.game.control->Look(0, 14);
  const std::string title = "Csodák sátra";
  client.Until([&] { return client.Shows(title); });
  const Rect banner = client.screen.FindText(title)->pixels;
  HudLayout& layout = client.game.hud->layout;
  const Rect pickup = client.game.hud->HudRect("pickup");
  // Puts the button's corner 20 up and left of the banner's centre, so that it covers the middle.
  layout.StoreHudPosition(layout.EditEntry("pickup"), banner.Center() - Vec2(20), pickup);
  client.Frames(3);
  EXPECT_FALSE(client.Shows(title));
  // Touches count from the bottom of the screen, the picture from its top.
  client.engine.input.TouchDown(0, {banner.Center().x, 720 - banner.Center().y});
  for (int frame = 0; frame < 5; ++frame) {
    client.Frames(1);
    EXPECT_FALSE(client.Shows(title)) << frame;
  }
  layout.EditEntry("pickup").hidden = 100;
  client.Frames(3);
  EXPECT_TRUE(client.Shows(title));
}

TEST(CityBanners, LeaveRoomForWhatTheServerSays) {
  InTheVillage client;
  client.game.control->Look(0, 34);
  const std::string title = "Mindenféle apróság";
  ASSERT_TRUE(client.Until([&] { return client.Shows(title); }));
  client.server->world.Notice("Üdv a gyakorlófaluban!");
  client.Seconds(1);
  EXPECT_FALSE(client.Shows(title));
}

}  // namespace
