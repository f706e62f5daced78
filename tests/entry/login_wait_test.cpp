/*
 * Runs a table of cases through QzLoginWait. Each wait begins at second 100, is then told one
 * stage at one later time, and must still wait, be answered or be too late. An answer counts even
 * after the time is over.
 */
#include "entry/login_wait.h"

#include <gtest/gtest.h>

using Operation = QzLoginWait::Operation;

TEST(LoginWait, EndsWithTheAnswerOrWithTheTime) {
  enum Outcome { Waits, Answered, TooLate };
  struct Case {
    Operation operation;
    const char* stage;
    bool loadsWorld;
    double seconds;
    Outcome outcome;
  };
  // The bound itself is too late: 39.9 seconds still wait, 40 don't, and a probe has 20. "select"
  // answers an account's wait but not a character's.
  const Case cases[] = {
      {Operation::Account, "connecting", false, 39.9, Waits},
      {Operation::Account, "connecting", false, 40, TooLate},
      {Operation::Account, "connecting", false, -1, TooLate},  // the clock was set back
      {Operation::Account, "select", false, 50, Answered},
      {Operation::Account, "characters", false, 50, Answered},
      {Operation::Account, "error", false, 50, Answered},
      {Operation::Account, "world-loading", true, 50, Answered},  // the player was in a world
      {Operation::Character, "select", false, 10, Waits},
      {Operation::Character, "select", false, 40, TooLate},
      {Operation::Character, "world-loading", true, 50, Answered},
      {Operation::Character, "playing", false, 50, Answered},
      {Operation::Probe, "connecting", false, 19.9, Waits},
      {Operation::Probe, "connecting", false, 20, TooLate},
      {Operation::Probe, "checked", false, 50, Answered},
  };
  for (const Case& c : cases) {
    QzLoginWait wait;
    ASSERT_TRUE(wait.Begin(c.operation, 100));
    EXPECT_FALSE(wait.Begin(Operation::Probe, 100));  // one thing at a time
    // Expired also takes in the stage, so Active is read after it. "select" at 150 gives false and
    // ends an account's wait; "connecting" at 140 gives true and leaves it active.
    EXPECT_EQ(wait.Expired(c.stage, c.loadsWorld, 100 + c.seconds), c.outcome == TooLate)
        << c.stage << ' ' << c.seconds;
    EXPECT_EQ(wait.Active() == Operation::None, c.outcome == Answered) << c.stage << ' ' << c.seconds;
  }
}
