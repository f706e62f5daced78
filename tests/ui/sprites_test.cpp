/*
 * Reads sprite catalogues from texts that the tests supply in place of files. `ContentText` hands
 * over the table and `ContentPicture` notes which picture is asked for, so the tests see both what
 * a row turns into and what gets drawn. They cover which rows are taken, which of two rows with
 * one key counts, and when a table that couldn't be read is tried again.
 */
#include "ui/sprites.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "tests/ui/screen.h"

namespace {

constexpr const char* table = "ui/emotions-v052/catalog.tsv";

TEST(SpriteCatalogue, TakesOnlySoundRowsOfItsOwnFolder) {
  const std::string file = "\tui/emotions-v052/a.png\t";
  struct Case {
    std::string row;
    bool taken;
    Rect part{};
  };
  // The numbers are left, top, right and bottom, while a part holds a width and a height: 0, 4,
  // 8192, 20 becomes {0, 4, 8192, 16}. Spaces, fractions and exponents are read, so " 1.0" to
  // "+2e1" is 19 wide. A part without width, a number above 8192 or below 0, or a seventh field
  // loses the row.
  const Case cases[] = {
      {"up" + file + "0\t4\t8192\t20\r", true, {0, 4, 8192, 16}},
      {"up" + file + "0\t0\t0\t0", true},  // the whole picture
      {"up" + file + "0\t0\t8193\t20", false},
      {"up" + file + "-1\t0\t20\t20", false},
      {"up" + file + " 1.0\t0\t+2e1\t20", true, {1, 0, 19, 20}},
      {"up" + file + "x\t0\t20\t20", false},
      {"up" + file + "20\t0\t20\t20", false},
      {"up" + file + "0\t0\t20\t20\t1", false},
      {"#up" + file + "0\t0\t20\t20", false},
      {file + "0\t0\t20\t20", false},
      {"up\tui/other/a.png\t0\t0\t20\t20", false},
      {"up\tui/emotions-v052/../a.png\t0\t0\t20\t20", false},
      {"up\tui/emotions-v052/..\\a.png\t0\t0\t20\t20", false},
  };
  for (const Case& c : cases) {
    Screen screen;
    // A good row follows each case, for a bad one must not spoil the rest of the table.
    screen.ui.questions.ContentText = [&](const std::string&) {
      return c.row + "\nother" + file + "0\t0\t9\t9\n";
    };
    SpriteCatalogue art{{.file = table, .warning = "NONE", .folder = "ui/emotions-v052/"}};
    const AtlasSprite* sprite = art.Find("up");
    EXPECT_EQ(sprite != nullptr, c.taken) << c.row;
    // The row of four zeros also gives an empty part, so `taken` is what tells it from a refused
    // one.
    EXPECT_EQ(sprite ? sprite->part : Rect(), c.part) << c.row;
    EXPECT_TRUE(art.Find("other")) << c.row;
  }
}

TEST(SpriteCatalogue, ReadsTablesAndRecordsAlike) {
  struct Case {
    std::string file, text;
    bool firstCounts;
    std::string drawn;
  };
  const std::string rows = "up\ta.png\t0\t0\t20\t20\nup\tb.png\t0\t0\t20\t20\n",
                    record = R"({"schema":1,"sprites":[{"key":"up","file":"a.png","right":20,"bottom":20},
                                 {"key":"up","file":"b.png","right":20,"bottom":20}]})";
  // The last row with a key counts unless `firstCounts` is set. The record leaves out left and
  // top, which is allowed.
  for (const Case& c : {Case{"catalog.tsv", rows, false, "b.png"}, Case{"catalog.tsv", rows, true, "a.png"},
                        Case{"catalog.json", record, false, "b.png"}}) {
    Screen screen;
    Texture picture(1, 1);
    std::string read;
    screen.ui.questions.ContentText = [&](const std::string&) { return c.text; };
    screen.ui.questions.ContentPicture = [&](const std::string& file, const Rect&) {
      // Names are appended, so a picture asked for twice, or one asked for on behalf of "down",
      // would show in the comparison.
      read += file;
      return &picture;
    };
    SpriteCatalogue art{{.file = c.file, .warning = "NONE", .firstCounts = c.firstCounts}};
    screen.Show([&] {
      EXPECT_TRUE(art.Draw("up", {0, 0, 40, 40}));
      EXPECT_FALSE(art.Draw("down", {0, 0, 40, 40}));
    });
    EXPECT_EQ(read, c.drawn);
  }
}

// A phone whose files aren't ready yet.
TEST(SpriteCatalogue, IsReadAgainAfterAWhileWhenThatFailed) {
  Screen screen;
  const LogCapture log;
  int reads = 0;
  screen.ui.questions.ContentText = [&](const std::string& path) -> std::string {
    // The kit's own texts must not be counted as reads of the catalogue.
    if (path != "catalog.tsv") return R"({"schema":222,"rows":[]})";
    if (++reads < 3) throw InputOutputError(path);
    return "up\ta.png\t0\t0\t0\t0\n";
  };
  SpriteCatalogue art{{.file = "catalog.tsv", .warning = "QZ_EMOTION_ART_UNAVAILABLE"}};
  // `Find` runs in each frame from here on, so the count stays at 1 only because a failure is
  // followed by a pause.
  screen.Show([&] { art.Find("up"); });
  EXPECT_EQ(reads, 1);
  screen.Seconds(3);
  // Two failures and one success. The frames after the success read nothing more, and both
  // failures share one warning.
  EXPECT_EQ(reads, 3);
  EXPECT_TRUE(art.Find("up"));
  EXPECT_EQ(log.Count("QZ_EMOTION_ART_UNAVAILABLE"), 1);
}

}  // namespace
