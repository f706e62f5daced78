/*
 * Checks the parts of the interface that place or cut their content: scroll views, and the rows,
 * columns and areas that lay out controls by themselves. The scroll position belongs to the caller
 * and is passed by reference, so the tests set it, run a frame and read back what the view made of
 * it. Expected rectangles are in screen coordinates.
 */
#include "tests/engine/gui/panel.h"

TEST(ScrollView, ShowsAndPressesOnlyWhatIsInside) {
  Vec2 position{0, 0};
  int pressed = -1;
  Panel panel([&] {
    const gui::ScrollView list({100, 100, 200, 100}, position, {180, 400});
    for (int i = 0; i < 8; ++i)
      if (gui::Button({0, float(i) * 50, 180, 50}, std::to_string(i))) pressed = i;
  });
  panel.screen.Tap({150, 220});  // below the view, where the third button would be
  EXPECT_EQ(pressed, -1);
  EXPECT_FALSE(panel.screen.Shows("2"));

  position.y = 60;
  panel.engine.Frame();
  panel.screen.Press("1");
  EXPECT_EQ(pressed, 1);
  const GuiItem& cut = *panel.screen.FindControl("1");
  // The second button lies at 50 in the content, so at 100 + 50 - 60 = 90. The view begins at 100
  // and cuts off its upper 10.
  EXPECT_EQ(cut.rect, (Rect{100, 90, 180, 50}));
  EXPECT_EQ(cut.seen, (Rect{100, 100, 180, 40}));
  EXPECT_TRUE(cut.Clipped());

  position.y = 5000;
  panel.engine.Frame();
  // The content is 400 high and the view 100, so 300 is the furthest it can go.
  EXPECT_EQ(position.y, 300);
}

TEST(ScrollView, FollowsTheWheelAndItsBar) {
  Vec2 outer{0, 0}, inner{0, 0};
  Panel panel([&] {
    const gui::ScrollView list({0, 0, 400, 400}, outer, {380, 1000});
    const gui::ScrollView part({0, 0, 200, 200}, inner, {180, 400});
  });
  // Takes a point from the top and turns the wheel one step down there.
  auto turn = [&](Vec2 point) {
    panel.engine.input.MouseMove({point.x, 720 - point.y});
    panel.engine.input.MouseWheel({0, -1});
    panel.engine.Frame();
  };
  // Both lists are under the pointer; only the inner one may move.
  turn({100, 100});
  EXPECT_GT(inner.y, 0);
  EXPECT_EQ(outer.y, 0);
  turn({300, 300});
  EXPECT_GT(outer.y, 0);
  outer.y = 0;
  // The content leaves the right 20 units to the bar. Dragged past the end, it stops at 1000 - 400
  // = 600.
  panel.screen.Drag({395, 10}, {395, 700});
  EXPECT_EQ(outer.y, 600);
}

TEST(Layout, SharesWhatIsLeftAlreadyInTheFirstFrame) {
  Vec2 position{0, 0};
  Style tall = gui::Skin().button;
  tall.margin = {};
  Panel panel([&] {
    const gui::Area area({100, 100, 400, 300});
    {
      const gui::Row row;
      gui::Button("fixed", tall, {100, 40});
      gui::Button("one", tall, {0, 40});
      gui::Button("two", tall, {0, 20});
    }
    {
      const gui::ScrollColumn list(position);
      for (int i = 0; i < 10; ++i) gui::Button("item" + std::to_string(i), tall, {0, 50});
    }
    gui::Button("last", tall, {0, 40});
  });
  // No frame is run before this, so sizes must be right after the constructor's one. The fixed
  // button leaves 300 of the row's 400, 150 for each of the two without a width. The lower one is
  // centred: 100 + (40 - 20) / 2 = 110. The list takes up the rest of the height and pushes the
  // last button down to 400 - 40 = 360.
  EXPECT_EQ(panel.screen.FindControl("fixed")->rect, (Rect{100, 100, 100, 40}));
  EXPECT_EQ(panel.screen.FindControl("one")->rect, (Rect{200, 100, 150, 40}));
  EXPECT_EQ(panel.screen.FindControl("two")->rect, (Rect{350, 110, 150, 20}));
  EXPECT_EQ(panel.screen.FindControl("last")->rect, (Rect{100, 360, 400, 40}));
  position.y = 10000;
  panel.engine.Frame();
  EXPECT_FLOAT_EQ(panel.screen.FindControl("item9")->rect.Bottom(), 356);
}

TEST(Layout, WrappedTextTakesTheHeightThatItNeeds) {
  Style style = gui::Skin().label;
  style.wrap = true;
  Rect first, second;
  const std::string text = "A kérés elküldve. A szerver leltárváltozására várunk.";
  Panel panel([&] {
    const gui::Area area({0, 0, 150, 500});
    gui::Label(text, style);
    first = gui::LastPlaced();
    gui::Label("következő", style);
    second = gui::LastPlaced();
  });
  EXPECT_EQ(first.height, gui::HeightOf(text, style, 150));
  EXPECT_GT(first.height, 2 * gui::LineHeight(style));
  // Just the upper label's margin lies between the two; the lower one's isn't added.
  EXPECT_EQ(second.y, first.Bottom() + style.margin.bottom);
}
