/*
 * Goes through the lessons and the quiz of the practice village and checks how right and wrong
 * answers lead from one phase to the next. Pupil reads all the pages while it is constructed, so
 * each test begins at the first question.
 */
#include <algorithm>

#include "engine/json/record.h"
#include "session/systems_document.h"
#include "tests/companions/practice_player.h"

namespace {

// Both lists are compared with or sent as plain numbers, so their order matters.
enum Phase { Lesson, Quiz, Warning, Rest, Passed };
enum Step { Next, True, False, Sorry };

struct Pupil : PracticePlayer {
  Pupil() {
    Login();
    EnterVillage();
    const auto& actors = State().actors;
    const auto yonah = std::ranges::find(actors, 20005, &QzActorSnapshot::race);
    const int32_t epoch = LowBits(State().worldEpoch);
    EXPECT_TRUE(bridge.SystemAction("npc_interact", {epoch, LowBits(yonah->id), 20005}));
    AnswerTalk(0);
    bridge.SystemAction("journal_gift_status", {epoch});
    Seconds(0.5);
    for (int page = 0; page < 5; ++page) {
      // Turning a page at once is refused; after twelve seconds it is granted.
      Take(Next);
      EXPECT_EQ(Yonah().error, "not_ready");
      Seconds(12);
      Take(Next);
    }
  }
  QzProgressionSnapshot Journals() { return ReadRecord<QzSystems>(bridge.ReadSystems())->journals; }
  QzJournalYonah Yonah() { return Journals().yonah; }
  void Take(int step) {
    bridge.SystemAction("journal_yonah_step", {LowBits(State().worldEpoch), Yonah().serial, step});
    Seconds(1);
  }
  // True is right for questions 0 to 4 and False for the rest. For question 7 a right answer
  // compares false with true and sends False.
  void Answer(bool right) { Take((Yonah().question < 5) == right ? True : False); }
};

}  // namespace

TEST(PracticeLessons, FiveRightAnswersCompleteTheTask) {
  Pupil player;
  player.Answer(false);
  EXPECT_EQ(player.Yonah().phase, Warning);
  player.Take(Sorry);
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(player.Yonah().phase, Quiz);
    player.Answer(true);
  }
  EXPECT_EQ(player.Yonah().phase, Passed);
  EXPECT_EQ(player.Journals().gift.tasks.at(2).done, 1);
}

TEST(PracticeLessons, ThreeMistakesMeanAnHoursRest) {
  Pupil player;
  for (int i = 0; i < 3; ++i) {
    player.Answer(false);
    player.Take(Sorry);
  }
  EXPECT_EQ(player.Yonah().phase, Rest);
  // Counted in seconds: an hour is 3600, less the little time since the last mistake.
  EXPECT_GT(player.Yonah().retry, 3500);
}
