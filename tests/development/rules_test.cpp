/*
 * Checks the rules behind learning skills by calling them directly, with no game running. Most
 * tests walk through a table whose rows lie on both sides of a limit, so a limit moved by one
 * shows up as a failing row. The skills, bags and times are made up on the spot and handed in as
 * arguments. SkillAnswer differs from the rest in that it remembers what it was told, so its news
 * has to be given in order and each story needs an answer of its own.
 */
#include <gtest/gtest.h>

#include "development/passive_books.h"
#include "development/skill_answer.h"
#include "development/skill_rules.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"

namespace {

TEST(SkillRules, AskOnlyForWhatTheServerAllows) {
  // The defaults describe a moment when reading is just allowed: now is 5, the same as the limit
  // passed in as the last argument. A row names a time only to move away from it.
  struct Case {
    QzSkill skill;
    bool allowed;
    double now = 5;
    bool ready = true;
  };
  const QzSkill point{.canUpgrade = true, .upgradeReason = "point"},
      book{.canRead = true, .upgradeReason = "book"}, stone{.canRead = true, .upgradeReason = "stone"};
  // Points may be spent before the limit, as the row with 4 shows, while a book at 4.9 has to
  // wait. The flag and the reason must also fit together: "busy" or "pending" refuses although the
  // flag is set, and "point" without canUpgrade refuses too.
  const Case cases[] = {{point, true},
                        {point, true, 4},
                        {point, false, 5, false},
                        {book, true},
                        {stone, true},
                        {book, false, 4.9},
                        {{.canUpgrade = true, .upgradeReason = "busy"}, false},
                        {{.canRead = true, .upgradeReason = "pending"}, false},
                        {{.upgradeReason = "point"}, false}};
  for (const Case& c : cases) {
    const QzSkills skills{.ready = c.ready};
    EXPECT_EQ(QzSkillDevelopment::CanRequest(false, false, &skills, &c.skill, c.now, 5), c.allowed)
        << c.skill.upgradeReason << ' ' << c.now;
    // Either of the first two arguments is enough to refuse, even in the rows that are otherwise
    // allowed.
    EXPECT_FALSE(QzSkillDevelopment::CanRequest(true, false, &skills, &c.skill, c.now, 5));
    EXPECT_FALSE(QzSkillDevelopment::CanRequest(false, true, &skills, &c.skill, c.now, 5));
  }
}

TEST(SkillRules, TellWhyASkillWaits) {
  EXPECT_EQ(QzSkillDevelopment::Reason("no_points", true),
            "No unused skill points. Level up to obtain more.");
  // An empty or unknown reason falls back to the text about waiting for current data instead of
  // showing nothing.
  for (const char* unknown : {"", "another"})
    EXPECT_EQ(QzSkillDevelopment::Reason(unknown, false), "Aktuális karakter- és képességadatokra várunk.");
}

TEST(SkillRules, ReadBooksBeforeSoulStones) {
  struct Case {
    int level;
    bool book, stone;
  };
  // Levels 19, 20, 29 and 30 are the edges: neither at 19, books from 20 to 29, a soul stone at
  // 30. Book and stone are never both possible in these rows. Naming Case once is enough for the
  // type of the whole list.
  for (const Case& c : {Case{19, false, false}, {20, true, false}, {29, true, false}, {30, false, true}}) {
    EXPECT_EQ(CanReadFrom({.level = c.level}, ReadFrom::Book), c.book) << c.level;
    EXPECT_EQ(CanReadFrom({.level = c.level}, ReadFrom::SoulStone), c.stone) << c.level;
  }
}

TEST(SkillRules, KnowTheSkillsOfTheClass) {
  // The pairs stand mostly at the edges of the ranges, such as 6 and 7 or 175 and 176, where a
  // wrong comparison would show.
  for (const auto& [skill, main] : {std::pair(1, true),
                                    {6, true},
                                    {7, false},
                                    {111, true},
                                    {121, false},
                                    {137, true},
                                    {141, false},
                                    {175, true},
                                    {176, false}})
    EXPECT_EQ(QzPcSkillPagesV146::MainPage(skill), main) << skill;
}

TEST(PassiveBooks, FitTheLevel) {
  std::vector<QzItemState> bags;
  // The books lie in cells 0 to 5, and not in order of their numbers, so Find can't pass by taking
  // the first one: skill 122 has to get 50305 although 50304 lies before it.
  for (int cell = 0; const int book : {50304, 50305, 50301, 50302, 50315, 50600})
    bags.push_back({.window = ItemWindow::carried, .cell = cell++, .vnum = book, .count = 1});
  struct Case {
    int skill, level, characterLevel, book;
  };
  // A book of 0 means that nothing fits. Skill 121 changes from 50301 to 50302 at level 20, and
  // skill 129 at level 20 needs a character of level 25, since 24 finds nothing.
  const Case cases[] = {{121, 0, 1, 50301}, {121, 19, 1, 50301}, {121, 20, 1, 50302},  {121, 30, 1, 0},
                        {122, 0, 1, 50305}, {122, 1, 1, 50305},  {122, 2, 1, 0},       {124, 39, 1, 50600},
                        {124, 40, 1, 0},    {129, 20, 24, 0},    {129, 20, 25, 50315}, {129, 10, 99, 0},
                        {126, 0, 1, 0}};
  for (const Case& c : cases) {
    const QzItemState* found = QzReaderBooks207::Find(c.skill, c.level, c.characterLevel, bags);
    EXPECT_EQ(found ? found->vnum : 0, c.book) << c.skill << " at " << c.level;
  }
  // The cells become 225 to 230 while the window stays the same, so the cell alone decides that
  // these books no longer count.
  for (QzItemState& item : bags) item.cell += 225;
  EXPECT_EQ(QzReaderBooks207::Find(121, 0, 1, bags), nullptr) << "only the main bag counts";
}

TEST(SkillAnswer, IsWhatTheServerTellsOfTheSkillLater) {
  using enum SkillAnswer::State;
  struct Told {
    int revision, level;
    const char* reason;
    SkillAnswer::State state;
  };
  // The reading begins at level 20. A higher level without "pending" is Raised, even if "pending"
  // was never seen. The same level is Unchanged only after "pending" was seen, and Unheard before
  // that. In the last story revision 5 is told twice, and the repetition brings nothing new.
  const std::vector<Told> stories[] = {
      {{4, 20, "book", Unheard}, {5, 20, "pending", Goes}, {6, 21, "book", Raised}},
      {{5, 20, "book", Unheard}, {6, 20, "pending", Goes}, {7, 20, "book", Unchanged}},  // other news first
      {{5, 20, "book", Unheard}, {7, 21, "book", Raised}},  // the server was quick
      {{5, 21, "pending", Goes},
       {5, 21, "pending", Unheard},
       {6, 22, "pending", Goes}}};  // it reads on and on
  for (const auto& story : stories) {
    // The answer carries what it has seen from one step to the next, so each story starts with a
    // new one.
    SkillAnswer answer({.id = 2, .level = 20});
    for (const Told& told : story) {
      const QzSkills skills{.revision = told.revision,
                            .skills = {{.id = 2, .level = told.level, .upgradeReason = told.reason}}};
      EXPECT_EQ(answer.Observe(skills), told.state) << told.revision << ' ' << told.reason;
    }
  }
}

}  // namespace
