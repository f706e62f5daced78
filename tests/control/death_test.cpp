/*
 * Checks that a dead player can always ask to rise, whatever was open, wherever the attack button
 * lies and whichever finger is free. The tests set the dead flag in the scripted world, tell it to
 * the client and count the restart calls. The script never revives anybody by itself, so a player
 * stays dead through several requests until Rise clears the flag.
 */
#include <gtest/gtest.h>

#include "hud/hud.h"
#include "tests/control/arena.h"

namespace {

struct Mortal : Arena {
  // The half second matters: a tap right after death is taken as part of the fight and asks for
  // nothing.
  void Die() {
    world.main->dead = true;
    Tell();
    Seconds(0.5);
  }
  void Rise() {
    world.main->dead = false;
    Tell();
  }
  // Flips the button's middle from canvas to touch coordinates: 600 from the top becomes 120 from
  // the bottom. It is read anew each time because layouts move the button.
  Vec2 Button() const {
    const Vec2 middle = game.hud->HudRect("attack").Center();
    return {middle.x, 720 - middle.y};
  }
  void Tap(int finger) {
    engine.input.TouchDown(finger, Button());
    Frames(2);
    engine.input.TouchUp(finger);
    Frames(2);
  }
  // Whether the server is asked, once.
  bool Asks(const std::function<void(Mortal&)>& way) {
    // Old calls are dropped first, so exactly one request must come from this way; a double one
    // fails as well.
    session->calls.clear();
    way(*this);
    return session->Calls("restart") == 1;
  }
};

TEST(Death, ClosesWhateverIsOpenAndLetsThePlayerRise) {
  Mortal client;
  client.session->Says("closeShop", false);  // nor does a panel that stays keep anybody down
  std::vector<std::string_view> panels;
  for (const PanelRow& row : client.game.ui->panels.rows) panels.push_back(row.names[0]);
  // Guards against a table that comes back nearly empty, with which the loop would pass without
  // testing much.
  EXPECT_GT(panels.size(), 20u);
  // One client goes through all panels, so whatever a death leaves behind would show up in the
  // next round too.
  for (std::string_view panel : panels) {
    OpenPanel(panel);
    client.Frames(2);
    client.Die();
    EXPECT_TRUE(client.Asks([](Mortal& c) { c.Tap(1); })) << panel;
    client.Rise();
    EXPECT_EQ(client.game.panel, "") << panel;
  }
}

TEST(Death, IsOverWithAnyFingerInAnyLayout) {
  using Step = std::function<void(Mortal&)>;
  const auto move = [](std::string_view element, Vec2 corner) {
    // Captures by value, because the step runs long after this call has returned.
    return [=](Mortal& c) {
      QzHudEntry& entry = c.game.hud->layout.EditEntry(element);
      entry.x = corner.x, entry.y = corner.y;
    };
  };
  const std::pair<const char*, Step> layouts[] = {
      {"the usual one", [](Mortal&) {}},
      {"for the left hand", [](Mortal& c) { c.game.hud->ApplyControlPreset(true); }},
      {"faded out", [](Mortal& c) { c.game.hud->layout.EditEntry("attack").hidden = 100; }},
      {"on the stick", move("attack", {31, 448})},
      {"on the minimap", move("attack", {1104, 12})},
      {"under the open tray",
       [&](Mortal& c) {
         // The tray is opened before the button is put beneath it, so the two overlap when the
         // player dies.
         c.Press("›"), c.Frames(2), move("attack", {14, 180})(c);
       }},
  };
  const std::pair<const char*, Step> ways[] = {
      {"a finger", [](Mortal& c) { c.Tap(1); }},
      {"another finger than the one that lies on a skill",
       [](Mortal& c) {
         // The first finger rests on a skill during the tap and is lifted only afterwards, so the
         // request must come from the second.
         c.engine.input.TouchDown(1, {1007, 109});
         c.Frames(2);
         c.Tap(2);
         c.engine.input.TouchUp(1);
         c.Frames(2);
       }},
      {"the mouse",
       [](Mortal& c) {
         c.engine.input.MouseMove(c.Button());
         c.engine.input.MouseDown();
         c.Frames(2);
         c.engine.input.MouseUp();
         c.Frames(2);
       }},
      {"the phone's back button", [](Mortal& c) { c.Press(Key::Escape); }},
  };
  // Each layout gets a new client, but all four ways are tried on the same dead player.
  for (const auto& [layout, arrange] : layouts) {
    Mortal client;
    arrange(client);
    client.Die();
    for (const auto& [way, rise] : ways) EXPECT_TRUE(client.Asks(rise)) << layout << ", by " << way;
  }
}

TEST(Death, AnyFingerAsksToRiseAgain) {
  Arena client;
  client.engine.input.TouchDown(1, stickMiddle);
  client.Frames(2);
  client.world.main->dead = true;
  client.Tell();
  const auto tap = [&] {
    client.engine.input.TouchDown(2, attackButton);
    client.Frames(2);
    client.engine.input.TouchUp(2);
    client.Frames(2);
  };
  // Comes at once after the death, while the player may still be hitting the button to fight.
  tap();
  EXPECT_EQ(client.session->Calls("restart"), 0) << "that was meant for the fight";
  client.Seconds(0.5);
  tap();
  EXPECT_EQ(client.session->Calls("restart"), 1) << "while the first one still lies on the stick";
  client.engine.input.TouchUp(1);
  client.Frames(2);
  client.engine.input.TouchDown(1, attackButton);
  client.Frames(2);
  client.engine.input.TouchUp(1);
  client.Frames(2);
  EXPECT_EQ(client.session->Calls("restart"), 2);
}

// The finger goes down on the page button in life and is lifted after a death. Completing that
// press would open a panel the player no longer asked for.
TEST(Death, IsTheEndOfWhatAFingerHasBegun) {
  Mortal client;
  const Vec2 pages = client.game.hud->PageAnchor254().Center();
  client.engine.input.TouchDown(1, {pages.x, 720 - pages.y});
  client.Frames(2);
  client.Die();
  client.Rise();
  client.engine.input.TouchUp(1);
  client.Frames(2);
  EXPECT_EQ(client.game.panel, "");
}

}  // namespace
