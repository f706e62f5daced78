/*
 * Checks that a second finger can use the interface while the first one steers or turns the
 * camera. TwoHanded fills the screen with things to press, puts finger 1 down and leaves it there;
 * everything afterwards is done with finger 2. The last two tests deal with the farming window,
 * which must catch touches meant for it and must count as occupying the hands while somebody
 * types.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "hud/hud.h"
#include "hud/minimap_policy.h"
#include "session/chat_document.h"
#include "tests/control/arena.h"

namespace {

// While the first finger is busy in the world.
struct TwoHanded : Arena {
  // The bonus, the whisper, the skill and the selected player are there to be touched later. The
  // first finger starts on the stick or on open ground, then moves 40 up; the closing check makes
  // sure that it really steers or doesn't.
  explicit TwoHanded(bool steers) {
    world.affects = {{516, 19, 5, 120'000}};
    QzChat chat{.sessionId = 5};
    chat.whispers = {{.serial = 1, .peer = "Anna", .direction = "incoming"}};
    session->Says("chat", chat);
    session->Says(
        "skills",
        QzSkills{.worldEpoch = 7, .ready = true, .skills = {{.id = 4, .level = 1, .canUse = true}}});
    Tell();
    Tap(lili);
    Seconds(0.5);
    const Vec2 from = steers ? stickMiddle : Vec2(500, 300);
    engine.input.TouchDown(1, from);
    Frames(1);
    engine.input.TouchMove(1, from + Vec2(0, 40));
    Seconds(0.5);
    EXPECT_EQ(game.control->Walking(), steers);
  }
  // The start is given in canvas coordinates and flipped here, but the way is added afterwards and
  // so counts in touch pixels, upwards positive. Without a way it is a plain tap.
  void Touch(Vec2 from, Vec2 way = {}) {
    const Vec2 pixel{from.x, 720 - from.y};
    engine.input.TouchDown(2, pixel);
    Frames(2);
    if (way != Vec2()) {
      engine.input.TouchMove(2, pixel + way);
      Frames(2);
    }
    engine.input.TouchUp(2);
    Frames(2);
  }
  float Zoom() const { return engine.preferences.GetFloat("QzMinimapZoomV122", 1); }
  // A missing control ends only this helper, not the test that called it.
  void Touch(std::string_view text) {
    const GuiItem* control = screen.FindControl(text);
    ASSERT_TRUE(control) << text;
    Touch(control->seen.Center());
  }
};

TEST(Fingers, PressWhatTheFirstOneWould) {
  struct Case {
    const char* what;
    std::function<void(TwoHanded&)> tap;
    std::function<bool(TwoHanded&)> done;
  };
  const auto opens = [](std::string_view panel) {
    return [=](TwoHanded& c) { return c.game.panel == panel; };
  };
  const Case cases[] = {
      {"a selected player's button", [](auto& c) { c.Touch("Suttogás"); }, opens("Privát üzenetek")},
      {"an envelope", [](auto& c) { c.Touch("Anna"); }, opens("Privát üzenetek")},
      {"a bonus", [](auto& c) { c.Touch(Vec2(32, 32)); }, opens("Aktív bónusz")},
      {"a shortcut", [](auto& c) { c.Touch(c.game.hud->HudRect("inventory").Center()); }, opens("Leltár")},
      {"the minimap's +",
       [](auto& c) { c.Touch(QzMinimapFrame::Plus(c.game.hud->MinimapBounds()).Center()); },
       [](auto& c) { return c.Zoom() > 1; }},
      {"its −", [](auto& c) { c.Touch(QzMinimapFrame::Minus(c.game.hud->MinimapBounds()).Center()); },
       [](auto& c) { return c.Zoom() < 1; }},
      {"the tray", [](auto& c) { c.Touch("›"); }, [](auto& c) { return c.Shows("‹"); }},
      {"a swipe on its rail",
       [](auto& c) {
         c.Touch("›");
         c.Seconds(0.5);
         // Drags 80 to the left across the open rail. It must turn to the second page and not
         // press the shortcut under the finger.
         c.Touch(Vec2(150, 210), {-80, 0});
       },
       [](auto& c) { return c.game.panel.empty() && c.Shows("2/3 ›"); }},
  };
  // Eight cases with both uses of the first finger make 16 runs, each with a new client because a
  // tap leaves panels or settings changed.
  for (bool steers : {true, false})
    for (const Case& c : cases) {
      TwoHanded client(steers);
      c.tap(client);
      EXPECT_TRUE(c.done(client)) << c.what << (steers ? ", steering" : ", turning the camera");
    }
}

TEST(Fingers, ReachNothingThroughTheFarmingWindow) {
  TwoHanded client(true);
  // Puts a shortcut partly behind the farming window. Pressing the start button must not reach it,
  // while a touch on the part below the window still opens it.
  client.game.hud->layout.EditEntry("quickpage") = {.id = "quickpage", .x = 960, .y = 300};
  client.Touch("Automatikus farmolás");
  client.Seconds(0.5);
  client.Touch("Indítás");
  EXPECT_EQ(client.game.panel, "");
  EXPECT_EQ(client.LastAction("auto_kelvor_start"), "[7 100])");
  client.Touch(Vec2(984, 345));
  EXPECT_EQ(client.game.panel, "Gyorslap") << "it ends below the window";
}

TEST(Fingers, WhoTypesHasNoHandsFree) {
  Arena client;
  client.Seconds(0.5);
  EXPECT_TRUE(HandsFree());
  client.screen.Press("Automatikus farmolás");
  client.Seconds(0.5);
  const Rect window = client.game.control->farmWindow.AutoFarmBounds();
  // Lands in the window's input field. From then on automatic things must treat the player as
  // busy.
  client.screen.Tap({window.x + 155, window.y + 54});
  client.Frames(2);
  EXPECT_FALSE(HandsFree());
}

}  // namespace
