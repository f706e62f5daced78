/*
 * Types into a text field beside a button and checks text, caret and who has the keyboard. The
 * field gets its text anew in every pass and returns the changed one, so a test can also alter it
 * between frames, as a caller would that refuses an input.
 */
#include "tests/engine/gui/panel.h"

namespace {

struct Field {
  std::string text;
  int longest = 10;
  Rect rect{100, 100, 200, 40};
  bool shown = true;
  // Stays below the members that its function reads, since the panel draws a frame while it is
  // being made.
  Panel panel{[this] {
    gui::NameNext("search");
    if (shown) text = gui::TextField(rect, text, longest);
    gui::Button({400, 100, 100, 40}, "Másik");
  }};
  Engine& engine = panel.engine;
  GuiProbe& screen = panel.screen;

  void Press(std::initializer_list<Key> keys) {
    for (Key key : keys) {
      engine.input.KeyDown(key);
      engine.input.KeyUp(key);
    }
    engine.Frame();
  }
};

}  // namespace

TEST(TextField, TakesWhatIsTypedWhileItHasTheKeyboard) {
  Field field;
  field.screen.Type("x");
  EXPECT_EQ(field.text, "");
  field.screen.Tap({150, 120});
  EXPECT_EQ(gui::FocusedName(), "search");
  EXPECT_TRUE(field.engine.input.VisibleKeyboard());
  field.screen.Type("őz\n😀");
  EXPECT_EQ(field.text, "őz😀");
  // Left steps over the smile, Backspace takes the z, Home goes to the front and Delete takes the
  // ő.
  field.Press({Key::Left, Key::Backspace, Key::Home, Key::Delete});
  EXPECT_EQ(field.text, "😀");
  field.screen.Type("123456789");  // the smile counts for two
  EXPECT_EQ(field.text, "12345678😀");
  field.screen.Press("Másik");
  EXPECT_FALSE(gui::HasKeyboard());
  EXPECT_FALSE(field.engine.input.VisibleKeyboard());
}

TEST(TextField, ReplacesWhatIsSelected) {
  Field field;
  field.text = "Kardforgató";
  field.longest = 20;
  // Selects from right to left, and the finger may end outside the field.
  field.screen.Drag({290, 120}, {60, 120});
  field.screen.Type("ő");
  EXPECT_EQ(field.text, "ő");
}

TEST(TextField, AChangeCanBeRefused) {
  Field field;
  field.screen.Tap({150, 120});
  field.screen.Type("őő");
  field.text = "ab";
  field.screen.Type("c");
  EXPECT_EQ(field.text, "abc");
  // The caret has to move back to the end of the two bytes that are left, not into or behind them.
  field.text = "ű";  // the caret stood behind three bytes
  field.screen.Type("z");
  EXPECT_EQ(field.text, "űz");
}

TEST(TextField, KeepsTheKeyboardByItsName) {
  Field field;
  field.screen.Tap({150, 120});
  field.rect.width = 150;  // makes room for a button beside it
  field.screen.Type("a");
  EXPECT_EQ(field.text, "a");
  field.shown = false;
  field.engine.Frame();
  EXPECT_FALSE(gui::HasKeyboard());
  field.shown = true;
  // Asked for before the field is drawn again, so the name has to wait for it.
  gui::Focus("search");
  field.engine.Frame();
  field.screen.Type("b");
  EXPECT_EQ(field.text, "ab");
  field.engine.input.VisibleKeyboard()->Close(ScreenKeyboard::Status::Done);
  field.engine.Frame();
  EXPECT_FALSE(gui::HasKeyboard());
}
