/*
 * Moves, resizes and fades the controls in the layout editor as a finger would, and checks that
 * the result outlives the editor. The tests compare the live layout in the HUD with what a fresh
 * HudLayout or Preferences reads from storage. Saving is tried by the button, by a pause of the
 * application and on storage that can't be written.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "hud/hud.h"
#include "tests/engine/device/scratch_folder.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

struct Editing : InTheVillage {
  Editing() {
    OpenPanel("Elrendezés");
    Frames(2);
  }
  // Returns a copy, so a box taken before a drag keeps its old place for the comparison.
  Rect Box(std::string_view element) { return *game.hud->layout.Movable(element); }
  std::string Stored() { return engine.preferences.GetText("QzHudLayoutV062"); }
};

TEST(LayoutEditor, PullsAnElementWithAFinger) {
  Editing client;
  const Rect before = client.Box("attack");
  client.screen.Drag(before.Center(), before.Center() - Vec2(300, 150));
  EXPECT_EQ(client.Box("attack"), Rect(before.x - 300, before.y - 150, before.width, before.height));
  EXPECT_NE(client.Stored().find(R"("id":"attack")"), std::string::npos);

  const Rect stick = client.Box("joystick");
  Input& input = client.engine.input;
  // Raw touches count y from the bottom and boxes from the top, hence 720 - y.
  input.TouchDown(0, {stick.Center().x, 720 - stick.Center().y});
  client.Frames(1);
  input.TouchDown(1, {640, 300});
  client.Frames(1);
  // The first finger moves while the second is down; the stick must neither follow it nor make him
  // walk.
  input.TouchMove(0, {640, 200});
  client.Frames(2);
  EXPECT_EQ(client.Box("joystick"), stick) << "a second finger ends it";
  EXPECT_FALSE(client.game.control->Walking());
}

TEST(LayoutEditor, SetsSizeAndFade) {
  Editing client;
  Hud& hud = *client.game.hud;
  // Both drags pull a slider far to the right: the first brings the size to its limit of 1.6, the
  // second fades the button to nothing.
  client.screen.Drag({581, 102}, {760, 102});
  client.screen.Drag({493, 148}, {760, 148});
  EXPECT_FLOAT_EQ(client.Box("attack").width, 147 * 1.6f);
  EXPECT_FALSE(hud.Shown("attack"));
  // Hidden in play, the button must still take a tap in the editor, or nobody could bring it back.
  client.screen.Tap(client.Box("attack").Center());
  EXPECT_FLOAT_EQ(hud.layout.Faded("attack"), 100) << "it can still be found here";
  client.screen.Tap(client.Box("minimap").Center());
  client.Frames(1);
  EXPECT_TRUE(client.Shows("Mindig látható vezérlő"));
  // This slider's handle stands at 556 instead of 581, since the minimap has a size of its own.
  client.screen.Drag({556, 102}, {760, 102});
  EXPECT_FLOAT_EQ(client.Box("minimap").width, 320);

  client.Press("Mentés és vissza");
  EXPECT_EQ(client.game.panel, "");
  // A fresh layout knows just what was stored, so equality here proves the saving.
  HudLayout again;
  again.Load();
  EXPECT_EQ(again.HudRect("minimap"), hud.HudRect("minimap"));
  EXPECT_EQ(again.Opacity("attack"), 0);
}

TEST(LayoutEditor, KeepsWhatIsSetWhenThePhoneEndsTheApplication) {
  Editing client;
  client.screen.Drag({581, 102}, {760, 102});
  // Nobody has pressed the save button; the pause alone must store the change.
  client.game.OnPause(true);
  HudLayout again;
  again.Load();
  EXPECT_EQ(again.HudRect("attack"), client.game.hud->HudRect("attack"));
}

TEST(LayoutEditor, TellsWhenTheStorageIsFullAndKeepsItLater) {
  const ScratchFolder folder;
  // A relative target counts from the link's own folder, so the link points to itself and no file
  // below it can be opened.
  std::filesystem::create_symlink("locked", folder / "locked");  // leads nowhere
  InTheVillage client({.dataFolder = folder / "locked"});
  const std::string full = "Az elrendezés most nem menthető. Betelt a tárhely?";
  client.game.hud->ApplyControlPreset(false);
  client.Frames(1);
  EXPECT_TRUE(client.Shows(full));
  OpenPanel("Elrendezés");
  client.Frames(2);
  client.screen.Drag({581, 102}, {760, 102});
  client.Press("Mentés és vissza");
  client.engine.SetPaused(true);
  client.Seconds(10);
  client.engine.SetPaused(false);
  // Neither the ten paused seconds nor this jump of a minute may use up the time for which the
  // message shows.
  client.engine.clock.Advance(60);
  client.Frames(2);
  EXPECT_TRUE(client.Shows(full)) << "also to whom a call has interrupted";
  // Removes the link itself, which frees the name for a real folder; the pause that follows then
  // stores the layout.
  std::filesystem::remove(folder / "locked");
  client.engine.SetPaused(true);
  // Reads the file anew, past the client's preferences, which would hold the change even if it had
  // not been written.
  const Preferences kept(folder / "locked/preferences.json");
  EXPECT_NE(kept.GetText("QzHudLayoutV062").find(R"("id":"attack")"), std::string::npos);
}

TEST(LayoutEditor, OffersButtonsThatOnlyShowAtTimes) {
  Playing client;
  // The same button is looked for with no panel open and then in the editor, where it must appear
  // so that it can be placed.
  for (const auto& [panel, offered] : {std::pair("", false), {"Elrendezés", true}}) {
    OpenPanel(panel);
    client.Frames(2);
    EXPECT_EQ(client.Shows("Státusz"), offered) << "there are no points to spend";
  }
}

}  // namespace
