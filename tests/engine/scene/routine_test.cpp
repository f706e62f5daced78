/*
 * Checks when coroutines started on a component go on, and that they end with their component's
 * activity, with a failure or with their owner. Frames() steps the scene by hand and writes a bar
 * into `steps` after StepRoutines but before EndFrame. A letter before a frame's bar was thus
 * written by an ordinary step, one after it at the end of the frame.
 */
#include <gtest/gtest.h>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"

namespace {
struct Worker : Component {};

struct RoutineTest : testing::Test {
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  Worker& worker = engine.scene.AddNode("worker").Add<Worker>();
  std::string steps;

  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      engine.clock.BeginFrame();
      engine.scene.CallStartAndUpdate();
      engine.scene.StepRoutines();
      steps += '|';
      engine.scene.EndFrame();
    }
  }
  Routine Walk() {
    steps += 'a';
    co_await NextFrame();
    steps += 'b';
    co_await Seconds(0.1);
    steps += 'c';
    co_await EndOfFrame();
    steps += 'd';
    // Awaited at the end of a frame, this means the end of the next one. That puts a bar between d
    // and e.
    co_await EndOfFrame();
    steps += 'e';
  }
};

TEST_F(RoutineTest, GoesOnWhenItsPauseIsOver) {
  StartedRoutine walk = worker.StartRoutine(Walk());
  // StartRoutine itself runs the routine up to its first pause.
  EXPECT_EQ(steps, "a");
  Frames(1);
  EXPECT_EQ(steps, "ab|");
  Frames(3);  // a tenth of a second
  // The pause begins in the first frame, so c comes in the fourth. d follows behind the bar of
  // that same frame.
  EXPECT_EQ(steps, "ab|||c|d");
  EXPECT_FALSE(walk.Ended());
  Frames(1);
  EXPECT_EQ(steps, "ab|||c|d|e");
  EXPECT_TRUE(walk.Ended());
}

TEST_F(RoutineTest, WaitsForAnotherAndForACondition) {
  bool open = false;
  // What a routine needs comes in as parameters, because these are kept in the coroutine's own
  // frame. Captures would stay in the lambda object.
  auto guard = [](bool& open) -> Routine { co_await Until([&] { return open; }); };
  auto follow = [](std::string& steps, StartedRoutine first) -> Routine {
    co_await first.End();
    steps += 'x';
  };
  StartedRoutine first = worker.StartRoutine(guard(open));
  worker.StartRoutine(follow(steps, first));
  Frames(2);
  open = true;
  Frames(1);
  // The third frame ends the guard, and its follower goes on in that very frame.
  EXPECT_EQ(steps, "||x|");
}

TEST_F(RoutineTest, IsSteppedByHandWithItsOwnPauses) {
  // Step() runs the inner routine to its next pause and returns false once it has ended. Awaiting
  // Waiting() passes that pause on to the scene, so the result is the same as without the driver,
  // with no frame lost.
  auto drive = [](Routine walk) -> Routine {
    while (walk.Step()) co_await walk.Waiting();
  };
  StartedRoutine driven = worker.StartRoutine(drive(Walk()));
  Frames(5);
  EXPECT_EQ(steps, "ab|||c|d|e");
  EXPECT_TRUE(driven.Ended());
}

TEST_F(RoutineTest, EndsWithItsComponentsActivity) {
  struct Leaving {
    int& count;
    // Counts the destruction of the coroutine's frame: `stay` never returns, so its local can go
    // no other way.
    ~Leaving() { ++count; }
  };
  int left = 0;
  auto stay = [](int& left) -> Routine {
    Leaving leaving{left};
    for (;;) co_await NextFrame();
  };
  auto leave = [](Worker& worker) -> Routine {
    co_await NextFrame();
    worker.SetEnabled(false);  // ends all of the worker's routines, this one at its next pause
    co_await NextFrame();
    ADD_FAILURE();
  };
  StartedRoutine a = worker.StartRoutine(stay(left)), b = worker.StartRoutine(leave(worker));
  Frames(2);
  EXPECT_TRUE(a.Ended() && b.Ended());
  EXPECT_EQ(left, 1);
  // The refused routine never began, so its Leaving was never made. The count therefore goes from
  // 1 to just 2 below, when c ends.
  EXPECT_THROW(worker.StartRoutine(stay(left)), InvalidOperationError);

  worker.SetEnabled(true);
  StartedRoutine c = worker.StartRoutine(stay(left));
  worker.GetNode().Destroy();
  Frames(1);
  EXPECT_TRUE(c.Ended());
  EXPECT_EQ(left, 2);
}

TEST_F(RoutineTest, AFailureEndsItAndIsLogged) {
  auto fail = [](bool later) -> Routine {
    // Without the pause the failure happens inside StartRoutine, which logs it and returns an
    // ended routine instead of throwing.
    if (later) co_await NextFrame();
    throw InputOutputError("gone");
  };
  // Here the condition throws, not the routine's own body. It must end the routine all the same.
  auto badCondition = []() -> Routine { co_await Until([]() -> bool { throw ArgumentError("9"); }); };
  LogCapture log;
  StartedRoutine now = worker.StartRoutine(fail(false)), later = worker.StartRoutine(fail(true)),
                 condition = worker.StartRoutine(badCondition());
  EXPECT_TRUE(now.Ended());
  Frames(2);
  EXPECT_TRUE(later.Ended() && condition.Ended());
  EXPECT_EQ(
      log.Count("ENGINE_CALL_FAILED component=(anonymous namespace)::Worker node=\"worker\" call=routine"),
      3);
}

// The compiler has destroyed some things in awaited expressions twice.
struct Counted {
  // Back at 0 when all is gone. A missing destruction would leave it above, a second one for the
  // same object below.
  static inline int alive = 0;
  Counted() { ++alive; }
  Counted(const Counted&) { ++alive; }
  ~Counted() { --alive; }
};

Routine WaitInEveryWay(Counted given) {
  Counted own;
  StartedRoutine none;
  co_await Until([&] { return &own != &given; });
  // A StartedRoutine that stands for no routine counts as ended, so waiting for it is over at
  // once.
  co_await none.End();
  // The same kind of pause, this time kept in a variable instead of a temporary in the awaiting
  // expression.
  Pause kept = Until([&] { return true; });
  co_await kept;
}

TEST(Routine, WhatItOwnsIsDestroyedOnce) {
  // Drops the routine at every stage: 0 steps means never begun, 1 to 3 lead through its three
  // awaits, and 4 reach its end.
  for (int steps = 0; steps < 5; ++steps) {
    {
      Routine routine = WaitInEveryWay(Counted());
      for (int i = 0; i < steps && routine.Step(); ++i) EXPECT_TRUE(routine.Waiting().ready());
    }
    EXPECT_EQ(Counted::alive, 0) << steps;
  }
}
}  // namespace
