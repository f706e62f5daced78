/*
 * Checks where the elements of the HUD stand and which touches they take, in a client of a given
 * screen size. A layout comes either from the stored preference, which is read anew and then
 * drawn, or from direct edits of the layout followed by a frame. Positions are in units of a
 * canvas 720 high with y counted from the top, while raw touches count y from the bottom. Several
 * tests go through narrow and wide screens, since elements move with the edges.
 */
#include <gtest/gtest.h>

#include "control/control.h"
#include "engine/device/preferences.h"
#include "engine/render/graphics.h"
#include "hud/element_boxes.h"
#include "hud/element_captions.h"
#include "hud/hud.h"
#include "hud/system_tray.h"
#include "session/world_document.h"
#include "tests/support/in_the_village.h"

namespace {

// Wraps entries, separated by commas, into the JSON object that the layout preference holds.
std::string Stored(std::string_view entries) { return R"({"entries":[)" + std::string(entries) + "]}"; }

// A client whose player has arranged the HUD. The base has already started the game when the text
// is stored, so the preferences must be read again, and a frame drawn, before the tests look at
// the result.
struct Arranged : InTheVillage {
  explicit Arranged(const std::string& entries, const Options& options = {}) : InTheVillage(options) {
    engine.preferences.SetText("QzHudLayoutV062", Stored(entries));
    game.hud->ReadPreferences();
    Frames(1);
  }
};

TEST(HudLayout, KeepsEachElementAtItsEdgeOfTheSafeArea) {
  InTheVillage client({.size = {1600, 720}});  // 160 units more at either side
  Hud& hud = *client.game.hud;
  EXPECT_EQ(hud.HudRect("attack"), Rect(1234, 491, 147, 147));
  // The stick usually stands at x = 31. The wider screen begins 160 units further left, so it
  // moves to 31 - 160 = -129 and keeps its distance from the edge.
  EXPECT_EQ(hud.HudRect("joystick"), Rect(-129, 448, 145, 145));
  EXPECT_EQ(hud.QuickRect257(3), Rect(578, 662, 52, 52));
  EXPECT_EQ(hud.HudSkillRect(5), Rect(1357, 411, 72, 72));
  EXPECT_EQ(hud.MinimapBounds(), Rect(1264, 12, 160, 160));
  // A box at y = 700 with a height of 50 would end at 750, so it is pushed up to 670 to end at
  // 720.
  EXPECT_EQ(hud.HudRect("mine", {1300, 700, 100, 50}), Rect(1300, 670, 100, 50)) << "never beyond it";
}

TEST(HudLayout, ArrangesElementsAsThePlayerDid) {
  // All three entries break the limits on purpose. A scale of 3 becomes 1.6 for the button but 2
  // for the map (160 to 320), 0.1 becomes 0.6 for the stick (145 to 87), and x = -500 becomes 0.
  // The map is kept further inside than the bare edge would demand.
  Arranged client(R"({"id":"attack","x":900,"y":300,"scale":3,"hidden":0},
                     {"id":"joystick","x":-500,"y":448,"scale":0.1,"hidden":0},
                     {"id":"minimap","x":0,"y":700,"scale":3,"hidden":0})");
  Hud& hud = *client.game.hud;
  EXPECT_EQ(hud.HudRect("attack"), Rect(900, 300, 147 * 1.6f, 147 * 1.6f));
  EXPECT_EQ(hud.HudRect("joystick"), Rect(0, 448, 87, 87));
  EXPECT_EQ(hud.MinimapBounds(), Rect(46, 290, 320, 320)) << "with room for its neighbours";
}

TEST(HudLayout, KeepsTouchesOnItFromTheWorld) {
  Arranged client(R"({"id":"joystick","x":600,"y":100,"scale":1,"hidden":0})");
  Hud& hud = *client.game.hud;
  // The moved stick covers 600 to 745 across and 100 to 245 down, so this point is on it. The next
  // one lies where it stands by default, and must be free for the world again.
  EXPECT_TRUE(hud.PcHudReserved({670, 170}));
  EXPECT_FALSE(hud.PcHudReserved({100, 520})) << "where the stick was";
  EXPECT_TRUE(hud.PcHudReserved({20, 719})) << "the lower edge";
}

TEST(HudLayout, KnowsOnlyWhatTheNewestPictureShows) {
  InTheVillage client;
  client.Seconds(0.5);
  // The boxes are counted before and after a second pass of the GUI. If a pass added to the list
  // instead of replacing it, the count would grow.
  const size_t boxes = client.game.hud->Boxes().size();
  client.engine.graphics.BeginFrame();
  client.engine.gui.RunFrame();  // once more in the same frame
  client.engine.graphics.EndFrame();
  EXPECT_EQ(client.game.hud->Boxes().size(), boxes);
}

TEST(HudLayout, NoTwoButtonsMeet) {
  for (const IVec2& size : {IVec2(1280, 720), {2400, 1080}, {1024, 768}}) {
    InTheVillage client({.size = size});
    client.Seconds(0.5);
    // The vitals are drawn at 1.6, the scale at which a stored 3 is cut off for the attack button,
    // so that their neighbours have the least room.
    client.game.hud->layout.EditEntry("vitals").scale = 1.6f;
    client.Frames(1);
    std::vector<GuiItem> buttons = client.screen.Items();
    const Rect map = client.game.hud->MinimapBounds();
    std::erase_if(buttons, [&map](const GuiItem& item) {
      return !item.IsControl() || item.rect == map;  // its own buttons lie on its rim
    });
    // Without this the loops below would also pass on a screen that shows no buttons.
    EXPECT_GT(buttons.size(), 15u);
    // Each pair is compared once, as j stays below i; a button is never compared with itself.
    for (size_t i = 0; i < buttons.size(); ++i)
      for (size_t j = 0; j < i; ++j)
        EXPECT_FALSE(buttons[i].rect.Overlaps(buttons[j].rect))
            << size.x << ": " << buttons[i].rect.x << ' ' << buttons[i].rect.y << " and " << buttons[j].rect.x
            << ' ' << buttons[j].rect.y;
  }
}

// A press there is meant for them, whatever the player has opened.
TEST(HudLayout, NothingLiesOnTheSkills) {
  for (const IVec2& size : {IVec2(1280, 720), {2400, 1080}, {1024, 768}})
    for (const bool leftHanded : {false, true}) {
      InTheVillage client({.size = size});
      const Hud& hud = *client.game.hud;
      client.Until([&] { return client.screen.FindControl("+  "); });
      client.Press("+  ");
      client.game.hud->ApplyControlPreset(leftHanded);  // of which a message tells
      OpenPanel("Automatikus farmolás");
      hud.tray->systemTrayOpen = true;
      // From the usual size to twice that, which is as large as the map gets.
      for (const float map : {1.0f, 1.5f, 2.0f}) {
        client.game.hud->layout.SetMinimapSize(map);
        client.Frames(2);
        for (int skill = 0; skill < 6; ++skill)
          for (const Vec2& corner : {Vec2(1, 1), {71, 1}, {1, 71}, {71, 71}}) {
            // The rectangle is read anew for each size, as the layout may have moved the skill.
            // The corners lie one unit inside a button of 72 by 72, so that an overlay which
            // merely touches its edge doesn't count.
            const Rect r = hud.HudSkillRect(skill);
            EXPECT_FALSE(client.game.ui->overlays.At(Vec2(r.x, r.y) + corner))
                << size.x << (leftHanded ? " left " : " right ") << map << ' ' << skill;
          }
      }
    }
}

TEST(HudLayout, MessagesStandAboveARowOfSkills) {
  InTheVillage client;
  Hud& hud = *client.game.hud;
  // Lays the skills in a row from x = 380 at steps of 90, with their top at 560. That is right
  // across the usual message box, which begins at 569, so the box has to move up while keeping its
  // width.
  for (float x = 380; const std::string_view skill : skillElements) {
    hud.layout.EditEntry(skill) = {.id = std::string(skill), .x = x, .y = 560};
    x += 90;
  }
  const Rect usual{285, 569, 660, 66}, box = hud.MessageBox(usual);
  EXPECT_EQ(box.width, usual.width);
  EXPECT_LT(box.Bottom(), hud.HudSkillRect(0).y);
}

TEST(HudLayout, TheFarmingWindowStandsBesideAMapOnTheLeft) {
  InTheVillage client;
  Hud& hud = *client.game.hud;
  hud.ApplyControlPreset(true);
  // The preset for the left hand comes first and the map is moved afterwards, so that the edit is
  // made on top of the preset.
  hud.layout.EditEntry("minimap").x = 0;
  OpenPanel("Automatikus farmolás");
  client.Seconds(0.5);
  EXPECT_FALSE(client.game.control->farmWindow.AutoFarmBounds().Overlaps(hud.MinimapBounds()));
}

TEST(HudLayout, AFadedStickTakesNoFinger) {
  // A stick hidden to 99.8 percent can still be used; only at 100 does it let the finger through.
  for (const auto& [hidden, walks] : {std::pair{"99.8", true}, {"100", false}}) {
    Arranged client(R"({"id":"joystick","x":31,"y":448,"scale":1,"hidden":)" + std::string(hidden) + "}");
    // The stick spans 31 to 176 across and 448 to 593 down, so its middle is near (103, 521), or
    // 199 from the bottom. The move to 259 pushes it 60 units upwards.
    client.engine.input.TouchDown(0, {103, 199});
    client.Frames(1);
    client.engine.input.TouchMove(0, {103, 259});
    client.Frames(3);
    EXPECT_EQ(client.game.control->Walking(), walks) << hidden;
  }
}

TEST(HudLayout, NamesItsElements) {
  struct Case {
    const char *element, *caption;
  };
  // Ids count from 0 and captions from 1, so skill2 is the third skill. An id that isn't known
  // gets a general caption instead of an empty one.
  const Case cases[] = {{"attack", "Támadás"},      {"skill2", "3. képesség"},
                        {"quick7", "8. gyorshely"}, {"system1", "Kazamaták"},
                        {"system7", "Vezérlő"},     {"quickpage", "Gyorslap váltása"},
                        {"nobody knows", "Vezérlő"}};
  InTheVillage client;
  for (const Case& c : cases) EXPECT_EQ(HudCaption(c.element), c.caption);
  client.game.language = "en";
  EXPECT_EQ(HudCaption("skill2"), "Skill 3");
}

TEST(HudLayout, OnlyLetsTheDeadRise) {
  InTheVillage client;
  client.Seconds(0.5);
  client.game.offline = true;
  client.game.state->main->dead = true;
  // The tap falls while the player is dead, and the panel is read after the flag is cleared. A
  // panel that was merely held back until then would thus be noticed.
  client.screen.Tap(client.game.hud->MinimapBounds().Center());
  client.game.state->main->dead = false;
  EXPECT_EQ(client.game.panel, "") << "it would open once they live again";
}

}  // namespace
