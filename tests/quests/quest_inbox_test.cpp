/*
 * Checks which letter's banner is shown at a given time. Observe takes in each document of
 * letters, and Present, asked with rising times, answers with a letter's id or -1 for none.
 */
#include "quests/quest_inbox.h"

#include <gtest/gtest.h>

#include "session/letters_document.h"

namespace {

struct Inbox {
  QzQuestInbox235 inbox;
  int revision = 0;

  // Ids run from 0 to count - 1, so a larger count adds letters at the end and a smaller one takes
  // them away.
  void Hear(int count, bool quiet = false) {  // of letters, from the first on
    QzLetters told{.revision = ++revision, .letters = std::vector<QzLetter>()};
    for (int i = 0; i < count; ++i) told.letters->push_back({i, "Levél"});
    inbox.Observe(told, quiet);
  }
};

}  // namespace

TEST(QuestInbox, AnnouncesWhatComesAfterTheFirstDocument) {
  Inbox of;
  of.inbox.Observe({}, false);
  of.Hear(3);
  EXPECT_EQ(of.inbox.Present(1, false), -1) << "they lay there before";
  // Ten letters are new, 3 to 12, but only 3 to 10 get their five seconds each.
  of.Hear(13);
  for (int i = 0; i < 8; ++i) {
    EXPECT_EQ(of.inbox.Present(10 + 5 * i, false), 3 + i);
    EXPECT_EQ(of.inbox.Present(14.9 + 5 * i, false), 3 + i);
  }
  EXPECT_EQ(of.inbox.Present(50, false), -1) << "eight are enough";
}

TEST(QuestInbox, ABannerWaitsWhileItIsCoveredAndGoesWithItsLetter) {
  Inbox of;
  of.Hear(1);
  of.Hear(3);
  EXPECT_EQ(of.inbox.Present(1, false), 1);
  // 4.9 s of the banner's time are used up here. Covered time doesn't count, so it is back at
  // 10.8.
  EXPECT_EQ(of.inbox.Present(5.9, true), -1);
  EXPECT_EQ(of.inbox.Present(10.8, false), 1);
  of.Hear(1);
  EXPECT_EQ(of.inbox.Present(10.9, false), -1);
}

TEST(QuestInbox, WhoWantsNoBannersGetsNoneAfterwards) {
  Inbox of;
  of.Hear(1);
  // Letters heard quietly count as known, so only letter 3 is announced later.
  of.Hear(3, true);
  of.Hear(3);
  EXPECT_EQ(of.inbox.Present(1, false), -1);
  of.Hear(4);
  EXPECT_EQ(of.inbox.Present(2, false), 3);
}
