/*
 * Loads small catalogues into the static state of QzEnglish222 and checks which Hungarian texts
 * they translate. Ui takes whole rows alone, while SystemText also fits rows with placeholders and
 * carries the values over into the English text. Other tests cover the limits: refused documents,
 * costly patterns and the number of remembered results. As the state is shared by the whole
 * program, the fixture switches English on before each test and clears up after it.
 */
#include "ui/english.h"

#include <gtest/gtest.h>

#include "engine/base/errors.h"

namespace {

using std::string;

// A catalogue with these rows, for a player who reads English.
class English : public testing::Test {
 protected:
  English() { QzEnglish222::English = true; }
  // Rows and language are static and would otherwise reach tests that expect Hungarian texts.
  ~English() override {
    QzEnglish222::English = false;
    QzEnglish222::Clear();
  }

  static string Document(const string& rows, int schema = 222) {
    return R"({"schema":)" + std::to_string(schema) + R"(,"rows":[)" + rows + "]}";
  }
  // Nothing is escaped here: a quote, backslash or line break in a text would spoil the JSON.
  static string Row(const string& hungarian, const string& english) {
    return R"({"hu":")" + hungarian + R"(","en":")" + english + R"("})";
  }
};

TEST_F(English, TranslatesInterfaceTextsByWholeRowsAlone) {
  QzEnglish222::Load(
      Document(Row("Leltár", "Inventory") + "," + Row("Van %d üzeneted", "You have %d messages")));
  EXPECT_EQ(QzEnglish222::Ui("Leltár"), "Inventory");
  EXPECT_EQ(QzEnglish222::Ui("Van 3 üzeneted"), "Van 3 üzeneted");
  EXPECT_EQ(QzEnglish222::SystemText("Van 3 üzeneted"), "You have 3 messages");
  // The rows stay loaded; the flag alone brings the Hungarian texts back.
  QzEnglish222::English = false;
  EXPECT_EQ(QzEnglish222::Ui("Leltár"), "Leltár");
  EXPECT_EQ(QzEnglish222::SystemText("Van 3 üzeneted"), "Van 3 üzeneted");
}

TEST_F(English, FindsServerTextsByTheirPlaceholders) {
  struct Case {
    string hungarian, english, text, shown;
  };
  const string none;
  // A placeholder takes as little as it can while the rest still fits to the end of the text. So
  // the first %s of "Az %s és a %s közt." takes "A" and the second "B és a C", and "Szia Éva!!"
  // gives "Éva!" to its %s. A placeholder can't be empty, hold a line break or take more than 256
  // letters. Signs such as %% and $0 are copied as they stand.
  const Case cases[] = {
      {"Kaptál %d aranyat (%s).", "%d gold for you (%s).", "Kaptál -1 200,5 aranyat (Éva).",
       "-1 200,5 gold for you (Éva)."},
      {"Max. TP +%d", "Max. HP +%d", "Max. TP +2\u00a0000", "Max. HP +2\u00a0000"},
      {"Az %s és a %s közt.", "Between %s and %s.", "Az A és a B és a C közt.", "Between A and B és a C."},
      {"Így: %1$s, %2$ld", "%2$ld for %1$s", "Így: Éva, 5", "5 for Éva"},  // names must not change places
      {"Jel: %c%%", "Sign: %c%%", "Jel: ő%%", "Sign: ő%%"},
      {"Kód: %08X", "Code: %08X", "Kód: 00FF", none},  // letters are no number
      {"Ő %s itt", "%s is here", "Ő Éva itt", none},   // too little before the placeholder
      {"%s itt van", "%s is here", "Éva itt van", none},
      {"Szia %s!", "Hi %s, %d!", "Szia Éva!", none},  // they don't agree
      {"Szia %s!", "Hi %s!", "Szia Éva!!", "Hi Éva!!"},
      {"Szia %s!", "Hi %s!", "Szia Éva! Te is", none},
      {"Szia %s!", "Hi %s!", "Szia !", none},
      {"Szia %s!", "Hi %s!", "Szia É\nva!", none},
      {"Szia %s!", "Hi %s!", "Szia " + string(256, 'a') + "!", "Hi " + string(256, 'a') + "!"},
      {"Szia %s!", "Hi %s!", "Szia " + string(257, 'a') + "!", none},
      {"Ára %s$0", "It costs %s$0", "Ára 5$0", "It costs 5$0"},
      {"Nézd |Hitem:%d|h", "See |Hitem:%d|h", "Nézd |Hitem:5|h", none},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.hungarian + " <- " + c.text);
    // Each load replaces the rows of the case before.
    QzEnglish222::Load(Document(Row(c.hungarian, c.english)));
    // An empty shown stands for a text that must come back unchanged.
    EXPECT_EQ(QzEnglish222::SystemText(c.text), c.shown.empty() ? c.text : c.shown);
  }
}

TEST_F(English, TheFirstRowThatFitsCounts) {
  // "Megvan: 5" fits both rows with a placeholder, and the earlier one wins. "Megvan: 7" is a
  // whole row, which goes before placeholders even though it is loaded last.
  QzEnglish222::Load(Document(Row("Megvan: %s", "Found: %s") + "," + Row("Megvan: %d", "Number found: %d") +
                              "," + Row("Megvan: 7", "Seven!")));
  EXPECT_EQ(QzEnglish222::SystemText("Megvan: 5"), "Found: 5");
  EXPECT_EQ(QzEnglish222::SystemText("Megvan: 7"), "Seven!");
}

TEST_F(English, AnEvilTextTakesNoLongerThanOthers) {
  // Seven %s can share 1500 letters in a huge number of ways, and each fails only at the end,
  // where %d finds a letter instead of a number. Trying them all would never end in practice.
  string gaps;
  for (int i = 0; i < 7; ++i) gaps += "a%s";
  gaps += "a%d";
  QzEnglish222::Load(Document(Row("aaa" + gaps + "b", gaps)));
  const string text = string(1500, 'a') + "b";  // nearly fits in ever so many ways
  // Compared inside EXPECT_TRUE so that a failure doesn't print both long texts.
  EXPECT_TRUE(QzEnglish222::SystemText(text) == text);
}

TEST_F(English, ShownTextsOutliveManyNewOnesButNotAll) {
  QzEnglish222::Load(Document(Row("Most %d", "Now %d")));
  // The view points into remembered results, so it holds only while its entry is kept. It must
  // survive 600 newer texts, but after the 5000 below it may dangle and isn't read again.
  std::string_view shown = QzEnglish222::SystemText("Most 0");
  for (int i = 1; i <= 600; ++i) QzEnglish222::SystemText("Most " + std::to_string(i));
  EXPECT_EQ(shown, "Now 0");
  for (int i = 0; i < 5000; ++i) QzEnglish222::SystemText("Most " + std::to_string(i));
  EXPECT_LE(QzEnglish222::Remembered(), 1024u);
}

TEST_F(English, RefusesABadDocumentButKeepsTheRowsBeforeABadOne) {
  QzEnglish222::Load(Document(Row("Bolt", "Shop")));
  // The row "0" and the 40,000 of the loop make 40,001, one of the four reasons here to refuse a
  // document as a whole. The rows loaded earlier then stay in use.
  string many = Row("0", "0");
  for (int i = 1; i <= 40'000; ++i) many += "," + Row(std::to_string(i), "x");
  for (const string& bad : {string(), string("{\"schema\":222}"), Document("", 221), Document(many)}) {
    EXPECT_THROW(QzEnglish222::Load(bad), FormatError);
    EXPECT_EQ(QzEnglish222::Ui("Bolt"), "Shop");
  }
  // A bad row is one with a Hungarian text seen before, an empty side, 8193 letters or no object
  // at all. Loading stops there with an error: "Tárgy" before it counts, "Bolt" after it doesn't,
  // hence one row.
  for (const string& bad :
       {Row("Tárgy", "Thing"), Row("", "x"), Row("x", ""), Row(string(8193, 'x'), "x"), string("null")}) {
    EXPECT_THROW(QzEnglish222::Load(Document(Row("Tárgy", "Item") + "," + bad + "," + Row("Bolt", "Shop"))),
                 FormatError);
    EXPECT_EQ(QzEnglish222::Count(), 1u);
    EXPECT_EQ(QzEnglish222::Ui("Tárgy"), "Item");
  }
}

}  // namespace
