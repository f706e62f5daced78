// What players have arranged is asked where it lies at each moment, also where there is no world.
#include <gtest/gtest.h>

#include "companions/practice_stories.h"
#include "engine/device/preferences.h"
#include "engine/modules/local_module.h"
#include "hud/hud.h"
#include "platform/platform.h"
#include "platform/settings_desk.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

// Each layout goes the whole way from the rules to the sign-out. The text at the end appears only
// if the buttons on the way still answer with the HUD parts moved like that.
TEST(KeptLayout, LetsOneStartSignInPlayAndSignOut) {
  const std::pair<const char*, const char*> layouts[] = {
      {"a large map", R"({"id":"minimap","x":1104,"y":12,"scale":2})"},
      {"a skill beside a larger map",
       R"({"id":"minimap","x":1104,"y":12,"scale":1.5},{"id":"skill5","x":1150,"y":320,"scale":1})"},
      {"the joystick below the map", R"({"id":"joystick","x":1100,"y":200,"scale":1})"},
  };
  for (const auto& [what, entries] : layouts) {
    SCOPED_TRACE(what);
    PracticeGuest player;
    // Stored before the player signs in, so it is there from the first screen on. The entries
    // carry no brackets of their own, which lets one layout hold two of them.
    player.engine.preferences.SetText("QzHudLayoutV062", R"({"entries":[)" + std::string(entries) + "]}");
    player.AcceptRules();
    player.SignIn();
    player.Seconds(1);
    player.Press("Belépés a világba");
    ASSERT_TRUE(player.Until([&] { return player.game.WorldShows(); }));
    player.Seconds(1);
    // Chooses the page of the settings before the panel opens, so that the button for signing out
    // is on it.
    player.game.platform->settings->Page246(SettingsDesk::gameplay, 2);
    OpenPanel("Beállítások");
    player.Seconds(0.2);
    player.Press("Kijelentkezés");
    player.Seconds(0.2);
    // The first button merely asks; this one confirms.
    player.Press("Folytatás");
    player.Seconds(1);
    EXPECT_TRUE(player.Shows("Belépés a játékba"));
  }
}

// The plan's card has just gone under the talk, and nobody is there whose card it could be.
TEST(KeptLayout, LetsOneLeaveATalkAtOnce) {
  InTheVillage player;
  ASSERT_TRUE(player.Until([&] { return player.Shows("+  "); }));
  const auto texts =
      std::static_pointer_cast<LocalModule>(player.engine.modules.Find("hu.skelna.mobile.MorvAssetsNative"));
  texts->On("questPage", [](PhoneObject, std::string_view) { return std::string("{}"); });
  player.server->Get<PracticeStories>().Say({{"Mi az?", "What is it?"}});
  const std::string_view leave = "Vissza a belépéshez · válasz nélkül";
  ASSERT_TRUE(player.Until([&] { return player.Shows(leave); }));
  // Pressed as soon as the text can be seen, with no frames in between to let the screen settle.
  player.Press(leave);
  player.Seconds(1);
  EXPECT_EQ(player.game.Stage(), "idle");
}

}  // namespace
