/*
 * Feeds touches into an engine and checks how buttons, sliders and toggles answer. The function
 * given to Panel runs once for each pass of a frame, so a control is called several times and
 * reacts only in the pass of its event. Input counts y from the bottom of the 720 high screen and
 * the interface from the top, hence the 720 - y wherever input is called directly; Drag and Tap
 * take interface coordinates.
 */
#include "engine/base/log.h"
#include "tests/engine/gui/panel.h"

using gui::Event;

TEST(GuiEvents, EachInputEventIsAPassAfterALayout) {
  std::vector<Event> events;
  Panel panel([&] { events.push_back(gui::CurrentEvent()); });
  // Clears first, as the panel's constructor has already run a frame and left its passes here.
  auto frame = [&] {
    events.clear();
    panel.engine.Frame();
    return events;
  };
  Input& input = panel.engine.input;
  EXPECT_EQ(frame(), (std::vector{Event::Repaint}));
  input.TouchDown(0, {10, 10});
  EXPECT_EQ(frame(), (std::vector{Event::Layout, Event::MouseDown, Event::Repaint}));
  input.TouchMove(0, {20, 10});
  input.TouchMove(0, {30, 10});
  // Two moves within one frame are a single drag pass.
  EXPECT_EQ(frame(), (std::vector{Event::Layout, Event::MouseDrag, Event::Repaint}));
  input.TouchUp(0);
  EXPECT_EQ(frame(), (std::vector{Event::Layout, Event::MouseUp, Event::Repaint}));
  EXPECT_EQ(gui::CurrentEvent(), Event::None);
}

TEST(GuiEvents, ThePointerIsInTheUnitsOfWhereItIsAsked) {
  std::vector<Vec2> points;
  Panel panel([&] {
    gui::SetMatrix(glm::scale(glm::translate(Mat4(1), Vec3(100, 50, 0)), Vec3(2, 2, 1)));
    // Each of the other passes would add its own three points to the list.
    if (gui::CurrentEvent() != Event::MouseDown) return;
    points.push_back(gui::Pointer());
    const gui::Group group({30, 20, 500, 300});
    points.push_back(gui::Pointer());
    Vec2 position{0, 40};
    const gui::ScrollView list({10, 10, 400, 200}, position, {400, 1000});
    points.push_back(gui::Pointer());
    EXPECT_EQ(gui::FromScreen({300, 720 - 250}), gui::Pointer());
  });
  panel.engine.input.TouchDown(0, {300, 720 - 250});
  panel.engine.Frame();
  // The finger is at (300, 250) from the top. The matrix makes it (300 - 100) / 2 = 100 and (250 -
  // 50) / 2 = 100, the group takes off (30, 20), and the list takes off (10, 10) and adds the 40
  // it is scrolled by: 80 - 10 + 40 = 110.
  EXPECT_EQ(points, (std::vector<Vec2>{{100, 100}, {70, 80}, {60, 110}}));
}

TEST(GuiEvents, WithoutAFingerOrAMouseNothingIsPointedAt) {
  bool pointed = false;
  // Every pass overwrites it, so what counts is the last one, the repaint after the finger has
  // left.
  Panel panel([&] { pointed = Rect{0, 0, 1280, 720}.Contains(gui::Pointer()); });
  panel.engine.input.TouchDown(0, {300, 200});
  panel.engine.Frame();
  EXPECT_TRUE(pointed);
  panel.engine.input.TouchUp(0);
  panel.engine.Frame();
  EXPECT_FALSE(pointed);
}

TEST(Button, IsPressedByAFingerThatGoesDownAndUpOnIt) {
  int pressed = 0;
  bool enabled = true;
  Panel panel([&] {
    gui::enabled = enabled;
    pressed += gui::Button({100, 100, 50, 20}, "A");
  });
  // The button covers 100 up to but not including 150, so 149 is still on it and 150 isn't. Both
  // ends of the drag have to be on it.
  const struct {
    Vec2 from, to;
    bool enabled;
    int pressed;
  } cases[] = {
      {{120, 110}, {149, 119}, true, 1},  {{100, 100}, {100, 100}, true, 1},
      {{120, 110}, {150, 110}, true, 0},  {{99, 110}, {120, 110}, true, 0},
      {{120, 110}, {120, 110}, false, 0},
  };
  for (const auto& c : cases) {
    pressed = 0;
    enabled = c.enabled;
    panel.screen.Drag(c.from, c.to);
    EXPECT_EQ(pressed, c.pressed) << c.from.x << " to " << c.to.x;
    EXPECT_EQ(gui::HotControl(), 0);
  }
}

TEST(Button, TheFirstOfThoseThatOverlapIsPressed) {
  std::string pressed;
  Panel panel([&] {
    {
      // Puts enabled back at the end of the block, so only the first area is disabled. It must let
      // the press through to the next one.
      const gui::Keep keep;
      gui::enabled = false;
      if (gui::HitArea({0, 0, 100, 100})) pressed += "disabled ";
    }
    if (gui::HitArea({0, 0, 100, 100})) pressed += "first ";
    if (gui::HitArea({0, 0, 100, 100})) pressed += "second ";
  });
  panel.screen.Tap({50, 50});
  EXPECT_EQ(pressed, "first ");
}

// Panels leave out buttons in some events, so the one that is held must be known without its neighbours.
TEST(Button, IsKnownAgainWhenOthersVanishWhileItIsHeld) {
  std::string pressed;
  bool othersShown = true, shown = true;
  Panel panel([&] {
    for (int i = 0; othersShown && i < 3; ++i)
      if (gui::Button({0, float(i) * 50, 100, 40}, "other")) pressed += "other ";
    if (shown && gui::Button({0, 150, 100, 40}, "held")) pressed += "held ";
  });
  // Puts the finger down on the button at y 150 in one frame, makes the change, and lifts it in
  // the next. Whatever changed, nothing may stay held.
  auto hold = [&](auto change) {
    panel.engine.input.TouchDown(0, {50, 720 - 170});
    panel.engine.Frame();
    EXPECT_NE(gui::HotControl(), 0);
    change();
    panel.engine.input.TouchUp(0);
    panel.engine.Frame();
    EXPECT_EQ(gui::HotControl(), 0);
  };
  hold([&] { othersShown = false; });
  EXPECT_EQ(pressed, "held ");
  hold([&] { othersShown = true; });
  EXPECT_EQ(pressed, "held held ");
  // The held button is missing when the finger goes up, so nobody answers the release. It must not
  // count as a press once the button is back.
  hold([&] { shown = false; });
  shown = true;
  panel.engine.Frame();
  EXPECT_EQ(pressed, "held held ");
  hold([] { gui::ReleaseHotControl(); });
  EXPECT_EQ(pressed, "held held ");
}

TEST(Button, DoesNotSeeAnEventThatWasUsed) {
  bool pressed = false, swallow = false;
  Panel panel([&] {
    // Uses up the event before the button is asked. The button misses the release, yet its hold
    // has to end.
    if (swallow) gui::Use();
    pressed |= gui::Button({0, 0, 100, 40}, "A");
  });
  panel.engine.input.TouchDown(0, {50, 710});
  panel.engine.Frame();
  swallow = true;
  panel.engine.input.TouchUp(0);
  panel.engine.Frame();
  EXPECT_FALSE(pressed);
  EXPECT_EQ(gui::HotControl(), 0);
}

TEST(GuiState, IsPutBackWhateverAHookLeavesBehind) {
  Panel panel([] {
    gui::enabled = false;
    gui::color = {0, 0, 0, 0};
    gui::SetMatrix(glm::scale(Mat4(1), Vec3(3)));
    // Still open when the exception flies. Were this group, the scale or the colour to stay, the
    // second hook's button would be out of reach or unseen.
    const gui::Group group({500, 500, 10, 10});
    throw std::runtime_error("a hook that fails");
  });
  const LogCapture log;
  bool pressed = false;
  panel.engine.scene.AddNode("second").Add<Panel::Hook>().draw = [&] {
    pressed |= gui::Button({0, 0, 100, 40}, "A");
    try {
      // Has to restore enabled while the exception unwinds the block, too.
      const gui::Keep keep;
      gui::enabled = false;
      throw 1;
    } catch (int) {
    }
    EXPECT_TRUE(gui::enabled);
  };
  panel.engine.Frame();
  panel.screen.Press("A");
  EXPECT_TRUE(pressed);
  EXPECT_EQ(panel.screen.FindText("A")->color.a, 1);
}

TEST(Slider, ItsThumbFollowsTheFinger) {
  float value = 0.5f;
  Style track, thumb;
  track.padding = {18, 18, 0, 0};
  thumb.fixedWidth = 36;
  Panel panel([&] { value = gui::Slider({100, 100, 236, 44}, value, 0, 10, track, thumb); });
  // The middle of the thumb travels from 118 to 318, 20 units for each step of the value. A touch
  // at 168 gives (168 - 118) / 20 = 2.5. At 5 the middle is at 218; held at 223 and moved by 20,
  // the value grows by 1 and the 5 between finger and middle stay.
  const struct {
    Vec2 from, to;
    float before, after;
  } cases[] = {
      {{168, 120}, {168, 120}, 0, 2.5f},  // beside the thumb: it jumps there
      {{223, 120}, {243, 120}, 5, 6},     // held off its middle, it doesn't jump
      {{218, 120}, {900, 120}, 5, 10},    // the finger may leave the track
      {{500, 120}, {168, 120}, 5, 5},     // but not come from elsewhere
  };
  for (const auto& c : cases) {
    value = c.before;
    panel.screen.Drag(c.from, c.to);
    EXPECT_NEAR(value, c.after, 1e-4) << c.from.x << " to " << c.to.x;
  }
}

TEST(Toggle, ChangesWhenItIsPressed) {
  bool on = false;
  Panel panel([&] { on = gui::Toggle({0, 0, 200, 30}, on, "Zene"); });
  panel.screen.Press("Zene");
  EXPECT_TRUE(on);
  panel.screen.Press("Zene");
  EXPECT_FALSE(on);
}
