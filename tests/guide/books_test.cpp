// What the guide reads: its book, and where things come from.
#include <gtest/gtest.h>

#include "companions/item_list.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"
#include "support/controls_guide.h"
#include "support/guide_book.h"
#include "support/item_sources.h"
#include "tests/support/content.h"

namespace {

QzGuideTopic Topic(std::string key) {
  return {
      .key = std::move(key), .titleHu = "Cím", .titleEn = "Title", .linesHu = {"sor"}, .linesEn = {"line"}};
}

// The smallest book that passes Valid: one topic, one person and one upgrade, so that a case has
// to spoil just one value. The list of upgrades has to exist before push_back can reach through
// chains.
QzMobileGuideData Book() {
  QzMobileGuideData book{.schema = 1, .sourceDate = "2025", .topics = {Topic("horse")}, .chains{{}}};
  book.topics[0].npcs = {{.race = 9, .route = 10, .nameHu = "Ő", .nameEn = "He"}};
  book.chains->push_back({.from = 10,
                          .to = 13,
                          .fromName = "Éjfélvért+0",
                          .toName = "Éjfélvért+3",
                          .kind = "Vért",
                          .source = "cube",
                          .classes = {3, 2, 1, 0},
                          .materials = {{30003, 2}}});
  return book;
}

// Each case changes one thing in a sound book. The case that changes nothing proves the book
// itself sound, so a refusal elsewhere is due to the change alone.
TEST(GuideBook, IsRefusedForAnyFault) {
  const struct {
    const char* what;
    bool sound;
    void (*change)(QzMobileGuideData& book);
  } cases[] = {
      {"nothing", true, [](QzMobileGuideData&) {}},
      {"schema", false, [](QzMobileGuideData& b) { b.schema = 2; }},
      {"no list of upgrades", false, [](QzMobileGuideData& b) { b.chains.reset(); }},
      {"a capital in a key", false, [](QzMobileGuideData& b) { b.topics[0].key = "Horse"; }},
      {"the same key again", false, [](QzMobileGuideData& b) { b.topics.push_back(Topic("horse")); }},
      {"257 topics", false,
       [](QzMobileGuideData& b) {
         // Adds 256 topics to the one in the book. Their keys all differ (i = 0 gives "aa", 25
         // "az", 26 "aaa", 255 ten times a and then v), so the number of topics is the only fault.
         for (int i = 0; i < 256; ++i)
           b.topics.push_back(Topic(std::string(1 + i / 26, 'a') + char('a' + i % 26)));
       }},
      {"a tab and a new line", true, [](QzMobileGuideData& b) { b.topics[0].linesHu = {"a\tb\nc"}; }},
      {"a carriage return", false, [](QzMobileGuideData& b) { b.topics[0].linesHu = {"a\r"}; }},
      {"an unknown action", false, [](QzMobileGuideData& b) { b.topics[0].action = "fly"; }},
      {"an empty place", false, [](QzMobileGuideData& b) { b.topics[0].npcs[0].location = ""; }},
      {"route 11", false, [](QzMobileGuideData& b) { b.topics[0].npcs[0].route = 11; }},
      {"a class twice", false,
       [](QzMobileGuideData& b) {
         // 0 is a good class by itself, so what is refused here is the repetition.
         b.chains->at(0).classes = {0, 0};
       }},
      {"class 4", false, [](QzMobileGuideData& b) { b.chains->at(0).classes = {4}; }},
      {"another source", false, [](QzMobileGuideData& b) { b.chains->at(0).source = "Cube"; }},
      {"no materials", false, [](QzMobileGuideData& b) { b.chains->at(0).materials.clear(); }},
  };
  for (const auto& [what, sound, change] : cases) {
    // A new book for each case, or the fault of one would stay in for the next.
    QzMobileGuideData book = Book();
    change(book);
    EXPECT_EQ(book.Valid(), sound) << what;
  }
}

TEST(GuideBook, IsSearchedWithoutAccentsAndCapitals) {
  const QzMobileGuideData book = Book();
  // The name in the book is "Éjfélvért+0"; it is found by its beginning, with neither accents nor
  // case counting. Class and kind have to fit as well, as the lines below show.
  EXPECT_EQ(book.Links(1, "Vért", "EJFELVERT").size(), 1);
  EXPECT_EQ(book.Links(1, "Vért", "").size(), 1);
  EXPECT_EQ(book.Links(1, "Fegyver", "").size(), 0);
  // The upgrade is for classes 0 to 3, so even an empty search finds nothing for 4.
  EXPECT_EQ(book.Links(4, "Vért", "").size(), 0);
  // The words are spread over the title "Cím" and the line "sor" of the same topic.
  EXPECT_EQ(book.Topics("CIM SOR", false).size(), 1);
  EXPECT_EQ(book.Topics("cim sor", true).size(), 0) << "the English words count";
}

TEST(GuideBook, BeginsWithHowToPlayOnAPhone) {
  QzMobileGuideData book = Book();
  book.topics.push_back(Topic("mobile_help_start"));
  const QzMobileGuideData guide = QzMobileControlsGuide254::Extend(book);
  // Six topics of the controls guide and "horse". The book's "mobile_help_start" gives way to the
  // guide's own, or there would be eight.
  ASSERT_EQ(guide.topics.size(), 7);
  EXPECT_EQ(guide.topics[0].titleEn, "Mobile: start here!") << "the book's own one is dropped";
  EXPECT_EQ(guide.topics[6].key, "horse");
  // The book now has 252 topics. Without its own "mobile_help_start" and with the guide's six that
  // makes 257, the number refused in the first test.
  for (int i = 0; i < 250; ++i)
    book.topics.push_back(Topic(std::string(2 + i / 26, 'a') + char('a' + i % 26)));
  EXPECT_THROW(QzMobileControlsGuide254::Extend(book), InvalidDataError) << "there is no room for them";
}

TEST(ItemSources, AreRefusedForAnyFault) {
  // One row only, so 0 is the one index that items may name; 1 and -1 both point outside.
  const auto book = [](std::string_view detail, std::string_view items) {
    return R"({"schema":267,"rows":[{"titleHu":"a","titleEn":"a","detailHu":")" + std::string(detail) +
           R"(","detailEn":"a","source":"a"}],"items":)" + std::string(items) + "}";
  };
  // In raw strings \n and \t stay two characters, which the JSON reader turns into a new line and
  // a tab. Unlike the lines of the guide's topics, a detail may not hold a tab.
  const std::pair<std::string, bool> cases[] = {
      {book("a", R"([{"vnum":7,"rows":[0,0]}])"), true},
      {book(R"(a\nb)", "[]"), true},
      {book(R"(a\tb)", "[]"), false},
      {book("   ", "[]"), false},
      {book("a", "null"), false},
      {book("a", R"([{"vnum":7,"rows":[1]}])"), false},
      {book("a", R"([{"vnum":7,"rows":[-1]}])"), false},
      {book("a", R"([{"vnum":7,"rows":[]}])"), false},
      {book("a", R"([{"vnum":7,"rows":[0]},{"vnum":7,"rows":[0]}])"), false},
      {"", false},
  };
  for (const auto& [text, sound] : cases) {
    // The braces in ItemSources{text} matter: as a statement of its own, ItemSources(text); would
    // declare a new variable called text and read nothing.
    if (sound)
      EXPECT_NO_THROW(ItemSources{text}) << text;
    else
      EXPECT_THROW(ItemSources{text}, FormatError) << text;
  }
  // A row named twice is listed twice, and a thing that nobody mentions gives an empty list
  // instead of an error.
  EXPECT_EQ(ItemSources(cases[0].first).Of(7).size(), 2);
  EXPECT_EQ(ItemSources(cases[0].first).Of(8).size(), 0);
}

TEST(PracticeGuideBook, TellsWhereEveryThingComesFrom) {
  const ItemSources sources(PracticeFile("ui/qz67/item-sources.json"));
  // Grades are numbered on from the thing's vnum, so one with vnum 10 needs an entry for 13 at
  // grade 3.
  for (const PracticeItem& item : practice_items::all)
    for (int grade = 0; grade < item.grades; ++grade)
      EXPECT_FALSE(sources.Of(item.vnum + grade).empty()) << item.english << '+' << grade;
}

TEST(PracticeGuideBook, TellsOnlyOfWhatThereIs) {
  const auto book = ReadRecord<QzMobileGuideData>(PracticeFile("ui/guide-v065/catalog.json"));
  // Stops the test here if the book can't be read, since all that follows reaches into it.
  ASSERT_TRUE(book && book->Valid());
  EXPECT_GT(book->topics.size(), 15);
  for (const QzGuideTopic& topic : book->topics) {
    // Both languages need the same number of lines; a line translated in only one of them shows up
    // here.
    EXPECT_EQ(topic.linesHu.size(), topic.linesEn.size()) << topic.key;
    for (const int item : topic.items) EXPECT_TRUE(FindPracticeItem(item)) << topic.key << ' ' << item;
  }
  // The empty search leaves only class and kind to decide, so each of the four classes must have
  // something to upgrade of each kind.
  for (int job = 0; job < 4; ++job)
    for (const std::string_view kind : QzMobileGuideData::kinds)
      EXPECT_FALSE(book->Links(job, kind, "").empty()) << job << ' ' << kind;
}

}  // namespace
