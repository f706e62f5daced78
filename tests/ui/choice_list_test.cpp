/*
 * Checks that a list remembers what was chosen by its id and not by its row, while rows come, go
 * and move between frames. Letters draws the list and, beside it, the letter at the index that the
 * list returns. The tests change the letters or press a row, and then Reads and ReadsNone draw a
 * frame and look for that text.
 */
#include "ui/choice_list.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "tests/ui/screen.h"

namespace {

// Letters that can be read at the right, and thrown away in the list.
struct Letters {
  Screen screen;
  std::vector<int> letters{10, 20, 30, 40};
  bool told = true;
  ChoiceList list;

  Letters() {
    screen.Show([this] { Draw(); });
  }
  void Draw() {
    const auto chosen = list.Draw(
        {282, 213, 310, 412}, {.count = letters.size(), .idOf = [this](size_t i) { return letters[i]; }},
        {.empty = "Nincs leveled.", .known = told}, [this](size_t i, const Rect& row, bool) {
          // This empties the rows while the list is still drawing them, so it must not ask for a
          // further one. The row returns false because it wasn't chosen.
          if (UiButtonV158({row.Right() - 60, 0, 60, row.height}, "×")) return letters.clear(), false;
          Text(row, std::to_string(letters[i]), 17);
          return UiHitAreaV158(row);
        });
    if (!chosen) return;
    // The index has to fit the rows as they are after drawing, when a press may have removed some.
    ASSERT_LT(*chosen, letters.size());
    Text({604, 213, 420, 412}, "Levél: " + std::to_string(letters[*chosen]), 17);
  }
  bool Reads(int letter) {
    screen.engine.Frame();
    return screen.probe.Shows("Levél: " + std::to_string(letter));
  }
  bool ReadsNone() {
    screen.engine.Frame();
    return std::ranges::none_of(screen.probe.Texts(),
                                [](const auto& text) { return text.starts_with("Levél"); });
  }
};

TEST(ChoiceList, KeepsWhatIsChosenWhileOthersComeGoAndChangePlaces) {
  Letters panel;
  EXPECT_TRUE(panel.Reads(10)) << "the first";
  panel.screen.probe.Press("30");
  EXPECT_TRUE(panel.Reads(30));
  panel.letters = {50, 40, 30};
  EXPECT_TRUE(panel.Reads(30));
  // 30 moves from index 2 to index 0 here, so a remembered index would show 50.
  panel.letters = {30, 50};
  EXPECT_TRUE(panel.Reads(30));
  panel.letters = {50, 60};
  EXPECT_TRUE(panel.ReadsNone()) << "no other one takes its place under the finger";
  panel.letters = {};
  EXPECT_TRUE(panel.ReadsNone());
  // The id was kept while 30 was missing, so it is chosen again without a press.
  panel.letters = {50, 30};
  EXPECT_TRUE(panel.Reads(30)) << "the document was only late";
}

TEST(ChoiceList, TellsWhyItHasNoRows) {
  const std::string none = "Nincs leveled.", waiting = "A szerver adataira várunk…";
  struct Case {
    std::vector<int> letters;
    bool told;
    std::string said;
  };
  // Rows that are there are shown even if the list isn't known yet; then neither text appears.
  for (const Case& c : {Case{{}, true, none}, Case{{}, false, waiting}, Case{{1}, false, ""}}) {
    Letters panel;
    panel.letters = c.letters;
    panel.told = c.told;
    panel.screen.engine.Frame();
    for (const std::string& text : {none, waiting})
      EXPECT_EQ(panel.screen.probe.Shows(text), text == c.said) << text;
  }
}

TEST(ChoiceList, APressMayChangeTheRows) {
  Letters panel;
  panel.screen.probe.Press("×");
  EXPECT_TRUE(panel.letters.empty());
  EXPECT_TRUE(panel.ReadsNone());
}

}  // namespace
