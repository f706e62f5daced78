/*
 * Drives ScrollList with touches, keys and the wheel, and checks its position and which rows get
 * pressed. The list draws rows through a callback, and a press is noticed only there, while a
 * frame is drawn; so the helpers of Shop run a frame after each input. Rows are told apart by the
 * id from idOf, which lets tests add, move and remove offers under a finger. Later tests put other
 * controls, features and windows in the way of the list.
 */
#include "ui/list.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "tests/ui/screen.h"

namespace {

constexpr Rect viewport{300, 200, 400, 300};
// A row is 53 high with a gap of 6, so the third begins at 200 + 2 * 59 = 318 and ends at 371. As
// offers count from 0, it is offer 2.
const Vec2 onThird{400, 340};  // of the rows, while the list stands at its top
const Style& Plain() { return Theme().button; }

// 300 offers, each with a button whose price is its number.
struct Shop {
  Screen screen;
  std::vector<int> offers = std::vector<int>(300);
  ScrollList list;
  std::vector<int> bought;
  // What a row looks like and when it counts as pressed; tests replace it to try other controls.
  std::function<bool(const Rect&, const std::string&)> button = [](const Rect& row, const std::string& text) {
    return UiButtonV158(row, text, Plain());
  };

  Shop() {
    std::iota(offers.begin(), offers.end(), 0);
    // The screen keeps a function that refers to this object, so a Shop must not be copied or
    // moved.
    screen.Show([this] { Draw(); });
  }
  void Draw() {
    // The offer serves as id, not its index, so a row stays the same one when others come or go
    // before it.
    list.Draw(viewport, {.count = offers.size(), .idOf = [this](size_t i) { return offers[i]; }},
              [this](size_t i, const Rect& row) {
                if (button(row, std::to_string(offers[i]))) bought.push_back(offers[i]);
              });
  }
  float& Scroll() { return list.scroll.y; }
  void Down(Vec2 point) {
    Tell([&] { screen.engine.input.TouchDown(0, screen.At(point.x, point.y)); });
  }
  void Move(Vec2 point) {
    Tell([&] { screen.engine.input.TouchMove(0, screen.At(point.x, point.y)); });
  }
  void Up() {
    Tell([&] { screen.engine.input.TouchUp(0); });
  }
  void Press(Key key) {
    Tell([&] { screen.engine.input.KeyDown(key), screen.engine.input.KeyUp(key); });
  }
  // One frame for each input, or a touch could begin and end without the list seeing the steps
  // between.
  void Tell(const std::function<void()>& what) { what(), screen.engine.Frame(); }
};

TEST(ScrollList, ATapPressesItsRowAndAFingerThatScrollsPressesNone) {
  Shop shop;
  struct Case {
    const char* kind;
    std::function<bool(const Rect&, const std::string&)> button;
  };
  const Case cases[] = {
      {"button", shop.button},
      {"hit area", [](const Rect& row, const std::string&) { return UiHitAreaV158(row); }},
      {"list button", [](const Rect& row, const std::string& text) { return PagedButton(row, text, true); }},
      {"mall button", [](const Rect& row, const std::string& text) { return MallButtonV155(row, text); }},
      {"toggle", [](const Rect& row, const std::string& text) { return UiToggle(row, text, false); }},
      {"text field", [](const Rect& row, const std::string& text) {
         gui::TextField(row, text, 10);
         return gui::HasKeyboard();
       }}};
  for (const Case& c : cases) {
    SCOPED_TRACE(c.kind);
    shop.button = c.button;
    shop.list = {};
    shop.bought.clear();
    shop.Down(onThird);
    // The first steps are small, yet the end position is the full 15: what the finger moved before
    // it counted as scrolling isn't lost.
    for (float moved : {5, 11, 15}) shop.Move(onThird - Vec2(0, moved));
    EXPECT_EQ(shop.Scroll(), 15);
    shop.Up();
    shop.screen.Seconds(1);
    // A fresh list stands at its top again and has no glide left over.
    shop.list = {};
    shop.screen.probe.Drag(onThird, onThird + Vec2(100, 0));  // sideways, along its row
    shop.Down(onThird);
    shop.screen.engine.input.TouchDown(1, shop.screen.At(600, 340));
    // With two fingers down, the same move neither scrolls nor presses, and lifting them presses
    // nothing either.
    shop.Move(onThird - Vec2(0, 15));  // two fingers
    shop.screen.engine.input.TouchUp(1);
    shop.Up();
    EXPECT_EQ(shop.Scroll(), 0);
    EXPECT_TRUE(shop.bought.empty());

    shop.screen.probe.Tap(onThird);
    EXPECT_FALSE(shop.bought.empty());
    // A text field keeps the keyboard after the tap, and its callback then returns true for
    // whichever row is drawn. The other kinds must report offer 2 alone.
    EXPECT_TRUE(std::ranges::all_of(shop.bought, [](int offer) { return offer == 2 || gui::HasKeyboard(); }));
    // The focus belongs to the GUI, not to this list, so it has to be given up here.
    gui::ClearFocus();
  }
}

TEST(ScrollList, DrawsAndPressesOnlyWhatCanBeSeen) {
  Shop shop;
  shop.button = [](const Rect& row, const std::string& text) { return PagedButton(row, text, true); };
  // Row 100 begins 30 units above the window and row 105, at 59 * 105 - 5930 = 265, is the last to
  // begin within its 300. That makes six rows, 100 to 105.
  shop.Scroll() = 59 * 100 + 30;
  shop.screen.engine.Frame();
  const auto buttons = std::ranges::count_if(shop.screen.probe.Items(), &GuiItem::IsControl);
  EXPECT_EQ(buttons, 6);
  // Row 100 reaches up to 170 and row 105 down to 518, but their parts outside the window, 200 to
  // 500, must not take taps.
  shop.screen.probe.Tap({400, 195});  // over the list, where its first row goes on
  shop.screen.probe.Tap({400, 505});
  EXPECT_TRUE(shop.bought.empty());
  shop.screen.probe.Tap({400, 205});
  EXPECT_EQ(shop.bought, std::vector{100});
}

TEST(ScrollList, ScrollsByItsBarTheWheelAndKeys) {
  Shop shop;
  // The last row has no gap after it, hence the 6.
  const float end = 300 * 59 - 6 - viewport.height;
  // The finger ends far below the window, and the list still stops at its end.
  shop.screen.probe.Drag({680, 222}, {680, 900});  // beside the thumb, as fingers do
  EXPECT_EQ(shop.Scroll(), end);
  // Moving down by 100 goes back by 100, as in the list itself; the thumb would go the other way.
  shop.screen.probe.Drag({690, 300}, {690, 400});  // the bar without its thumb scrolls like the list
  EXPECT_EQ(shop.Scroll(), end - 100);
  shop.Press(Key::Home);
  EXPECT_EQ(shop.Scroll(), 0);
  shop.Press(Key::PageDown);
  EXPECT_GT(shop.Scroll(), viewport.height / 2);
  EXPECT_LT(shop.Scroll(), viewport.height);
  shop.Press(Key::PageUp);
  EXPECT_EQ(shop.Scroll(), 0);
  shop.Press(Key::Down);
  EXPECT_EQ(shop.Scroll(), 0) << "the player walks";
  // Arrow keys belong to walking until a panel is open.
  shop.screen.ui.panels.panel = "Bolt";
  shop.Press(Key::Down);
  EXPECT_GT(shop.Scroll(), 0);
  shop.Press(Key::End);
  EXPECT_EQ(shop.Scroll(), end);
  shop.Tell([&] { shop.screen.engine.input.MouseMove({500, 400}); });
  shop.Tell([&] { shop.screen.engine.input.MouseWheel({0, 1}); });
  EXPECT_LT(shop.Scroll(), end);
  EXPECT_TRUE(shop.bought.empty());
}

TEST(ScrollList, GlidesOnAfterAFlickUntilAFingerStopsIt) {
  Shop shop;
  shop.screen.probe.Drag({400, 450}, {400, 250});
  const float lifted = shop.Scroll();
  EXPECT_EQ(lifted, 200);
  shop.screen.Seconds(0.2);
  EXPECT_GT(shop.Scroll(), lifted + 50);
  // The finger that stops a glide has done its work: lifting it presses nothing, though it never
  // moved.
  shop.Down(onThird);
  const float stopped = shop.Scroll();
  shop.screen.Seconds(0.2);
  shop.Up();
  shop.screen.Seconds(1);
  EXPECT_EQ(shop.Scroll(), stopped);
  EXPECT_TRUE(shop.bought.empty());
}

TEST(ScrollList, KeepsItsPlaceAndItsPressesWhenRowsComeAndGo) {
  Shop shop;
  // Puts row 10 at the top, so y 340 is 590 + 140 = 730 in the list, within row 12 (708 to 761).
  shop.Scroll() = 59 * 10;
  shop.screen.Seconds(0.3);
  shop.Down({400, 340});
  shop.offers.insert(shop.offers.begin(), {1000, 1001});
  std::rotate(shop.offers.begin() + 12, shop.offers.begin() + 13, shop.offers.end());  // the tenth goes last
  shop.screen.engine.Frame();
  // Two rows came in front and one of the earlier ones left, so the list moves down by one row.
  // Offer 10, which stood at the top, went to the end and must not pull the list along.
  EXPECT_EQ(shop.Scroll(), 59 * 11) << "the others stay where they were";
  shop.Up();
  // Offer 12 now has index 13, but it is still the one under the finger, so it is pressed.
  EXPECT_EQ(shop.bought, std::vector{12});

  shop.Down({400, 340});
  // A press needs the same offer under the finger at both its beginning and end.
  std::swap(shop.offers[13], shop.offers[14]);  // another offer is under the finger now
  shop.Up();
  EXPECT_EQ(shop.bought, std::vector{12});

  // Six rows are 348 high, so the position falls back to 48; an empty list goes to 0 rather than
  // below it.
  shop.offers.resize(6);
  shop.screen.engine.Frame();
  EXPECT_EQ(shop.Scroll(), 6 * 59 - 6 - viewport.height);
  shop.offers.clear();
  shop.screen.engine.Frame();
  EXPECT_EQ(shop.Scroll(), 0);
}

TEST(ScrollList, CardsStandSideBySideAndKeepTheirPresses) {
  Shop shop;
  shop.screen.Show([&] {
    shop.list.Draw(
        viewport,
        {.count = shop.offers.size(), .columns = 3, .idOf = [&](size_t i) { return shop.offers[i]; }},
        [&](size_t i, const Rect& card) {
          if (shop.button(card, std::to_string(shop.offers[i]))) shop.bought.push_back(shop.offers[i]);
        });
  });
  // Ten rows of three cards are above the window, so card 34 is the middle one in the second row
  // that is seen.
  shop.Scroll() = 59 * 10;
  shop.screen.engine.Frame();
  const Vec2 middle = shop.screen.probe.FindControl("34")->rect.Center();
  // The cards share 400 - 24 units of width, as the right edge is left to the scroll bar.
  EXPECT_NEAR(middle.x, 300 + (400 - 24) / 2.0, 1);
  EXPECT_EQ(middle.y, 200 + 59 + 53 / 2.0f);
  shop.Down(middle);
  shop.offers.erase(shop.offers.begin());  // 34 is one card further left, and 35 under the finger
  shop.Up();
  EXPECT_TRUE(shop.bought.empty());
  shop.screen.probe.Tap(middle);
  EXPECT_EQ(shop.bought, std::vector{35});
  // A position set from outside may be far too large; the next frame brings it back to the end.
  shop.Scroll() = 1e6;
  shop.screen.engine.Frame();
  EXPECT_EQ(shop.Scroll(), 100 * 59 - 6 - viewport.height) << "299 cards fill a hundred rows";
}

TEST(ScrollList, AButtonInARowIsPressedWithoutItsRow) {
  Shop shop;
  // Rows are drawn in coordinates of their own: the tap at {400, 340} is {100, 22} within the
  // third row, so it falls on this button.
  constexpr Rect details{0, 0, 200, 53};
  const decltype(shop.button) rows[] = {[&](const Rect& row, const std::string& offer) {
                                          // The inner button is asked first. If the row took the
                                          // same tap, the offer would be bought.
                                          return !UiButtonV158(details, "Adatok", Plain()) &&
                                                 PagedButton(row, offer, true);
                                        },
                                        [&](const Rect& row, const std::string&) {
                                          return !PagedButton(details, "Adatok", true) && UiHitAreaV158(row);
                                        }};
  for (const auto& row : rows) {
    shop.button = row;
    shop.screen.probe.Tap(onThird);
    EXPECT_TRUE(shop.bought.empty());
  }
}

TEST(ScrollList, AsksOnlyAboutRowsThatAreSeen) {
  Shop shop;
  int asked = 0;
  shop.screen.Show([&] {
    shop.list.Draw(viewport, {.count = 30'000, .idOf = [&](size_t row) { return ++asked, row; }},
                   [](size_t, const Rect&) {});
  });
  // Drawing at the top has asked already; only the frame after the jump is to be counted.
  asked = 0;
  // Rows of equal height can be found by division, so even a jump over 20,000 of them needs no
  // walk through their ids.
  shop.Scroll() = 59 * 20'000;
  shop.screen.engine.Frame();
  EXPECT_LT(asked, 50);
}

TEST(ScrollList, AChatKeepsToItsEndUntilThePlayerReadsOn) {
  Shop shop;
  std::vector<int> lines(100);
  std::iota(lines.begin(), lines.end(), 0);
  // The list has already been drawn at the top of the shop; a new one starts at the end, as
  // followsEnd wants.
  shop.list = {};
  shop.screen.Show([&] {
    shop.list.Draw(viewport,
                   {.count = lines.size(),
                    .heightOf = [&](size_t i) { return lines[i] % 2 ? 50.0f : 30.0f; },
                    .gap = 0,
                    .idOf = [&](size_t i) { return lines[i]; },
                    .followsEnd = true},
                   [&](size_t i, const Rect& row) { gui::Label(row, std::to_string(lines[i]), Plain()); });
  });
  const auto say = [&] {
    lines.erase(lines.begin());  // only so many are kept
    lines.push_back(lines.back() + 1);
    shop.screen.engine.Frame();
  };
  EXPECT_TRUE(shop.screen.probe.Shows("99"));
  say();
  EXPECT_TRUE(shop.screen.probe.Shows("100"));
  // Pulls older lines into sight, after which new ones must no longer move the list to its end.
  shop.screen.probe.Drag({400, 250}, {400, 450}, 1);
  shop.screen.Seconds(3);
  const float read = shop.Scroll();
  say(), say();
  // The two lines dropped at the front are neighbours, one of 30 and one of 50, so everything
  // after them moves up by 80.
  EXPECT_EQ(shop.Scroll(), read - 80) << "the same lines are seen";
}

TEST(ScrollList, ARowThatIsPressedMayChangeTheListOrOpenAnotherPanel) {
  Shop shop;
  shop.Scroll() = 59 * 10;
  shop.button = [&](const Rect& row, const std::string& text) {
    if (!PagedButton(row, text, true)) return false;
    // Changes the offers while the list is still drawing them. The pressed row goes to the front,
    // yet the list stays with its neighbours instead of following it.
    std::rotate(shop.offers.begin(), shop.offers.begin() + 10, shop.offers.begin() + 11);  // to the front
    return true;
  };
  shop.screen.engine.Frame();
  shop.screen.probe.Tap({400, 210});
  EXPECT_EQ(shop.offers[0], 10);
  EXPECT_EQ(shop.Scroll(), 59 * 10);

  shop.screen.Show([&] {
    shop.screen.ui.panels.list.Draw(viewport, {.count = 300}, [](size_t i, const Rect& row) {
      // The panel changes in the middle of drawing a list that belongs to the panels.
      if (PagedButton(row, std::to_string(i), true)) OpenPanel("Térkép");
    });
  });
  shop.screen.probe.Tap(onThird);
  EXPECT_EQ(shop.screen.ui.panels.panel, "Térkép");
}

TEST(ScrollList, StaysWhenTheScreenTurnsUnderTheFinger) {
  Shop shop;
  shop.Down(onThird);
  shop.Move(onThird - Vec2(0, 100));
  ASSERT_EQ(shop.Scroll(), 100);
  shop.Tell([&] { shop.screen.engine.input.SetScreen({720, 1280}); });
  // Given in pixels of the turned screen. The same finger is now at quite another place, which
  // must be taken neither as scrolling nor as a press.
  shop.Tell([&] { shop.screen.engine.input.TouchMove(0, {300, 900}); });
  EXPECT_EQ(shop.Scroll(), 100);
  shop.Up();
  EXPECT_TRUE(shop.bought.empty());
}

TEST(ScrollList, ASliderInItKeepsTheFinger) {
  Shop shop;
  float volume = 0;
  shop.button = [&](const Rect& row, const std::string& offer) {
    // The finger leaves the row upwards, but the slider that took it first keeps it, so the list
    // stands still.
    if (offer == "2") volume = TouchSlider(row, volume, 0, 1);
    return false;
  };
  shop.screen.probe.Drag(onThird, onThird - Vec2(0, 100));
  EXPECT_EQ(shop.Scroll(), 0);
  EXPECT_GT(volume, 0);
}

TEST(ScrollList, AFeatureCanDragAThingOutOfIt) {
  Shop shop;
  bool dragged = false;
  double since = 0;
  // Runs after input is read and before the list can use it. A finger held for 0.18 s before it
  // moves may drag a thing, unless the list is already pulling.
  shop.screen.game.afterPoll = [&] {
    for (const Touch& touch : shop.screen.engine.input.Touches()) {
      const double now = shop.screen.engine.clock.Now();
      if (touch.phase == TouchPhase::Began) since = now;
      if (touch.phase != TouchPhase::Moved || gui::PointerPulls() || now - since < 0.18) continue;
      dragged = true;
      // Takes the finger from the list, so the moves that follow neither scroll nor press.
      gui::ReleaseHotControl();
    }
  };
  // This finger moves at once, so the list scrolls and the feature keeps out.
  shop.screen.probe.Drag(onThird, onThird - Vec2(0, 100));
  EXPECT_EQ(shop.Scroll(), 100);
  EXPECT_FALSE(dragged);
  shop.screen.Seconds(3);
  const float before = shop.Scroll();
  shop.Down(onThird);
  // Passes the 0.18 s before the first move.
  shop.screen.Seconds(0.2);
  for (float moved : {5, 15, 200, 5}) shop.Move(onThird - Vec2(0, moved));
  shop.Up();
  EXPECT_TRUE(dragged);
  EXPECT_EQ(shop.Scroll(), before);
  EXPECT_TRUE(shop.bought.empty());
}

TEST(ScrollList, AWindowOverItCoversItsRowsWhereverTheyAre) {
  Shop shop;
  shop.Scroll() = 59 * 100;
  shop.screen.ui.overlays.Add(
      {Overlay::Dialog, [] { return true; }, [](Vec2 point) { return point.y > 330; }});
  shop.screen.probe.Tap({400, 340});
  EXPECT_TRUE(shop.bought.empty());
  shop.screen.probe.Tap({400, 230});
  EXPECT_EQ(shop.bought, std::vector{100});
}

}  // namespace
