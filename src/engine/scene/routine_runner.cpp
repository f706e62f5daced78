/*
 * Runs routines from pause to pause for the components that started them. Start runs one at once
 * up to its first pause; after that Step and StepAtEndOfFrame go on with those whose pause is
 * over. The ended flag is shared with StartedRoutine, so it can outlive the entry in the list.
 */
#include "engine/scene/routine_runner.h"

#include "engine/engine.h"
#include "engine/scene/contain.h"

// Frames of 1/30 s add up to a hair less than 0.1 s.
constexpr double roundingSlack = 1e-6;

StartedRoutine RoutineRunner::Start(Component& owner, Routine routine) {
  running.push_back(std::make_unique<Running>(Running{owner, std::move(routine)}));
  Running& started = *running.back();
  Continue(started);
  return StartedRoutine(started.ended);
}

// Routines that run meanwhile may start and end others, so all loops here go by index
// and ended ones stay in the list until nothing runs.
void RoutineRunner::EndAll(const Component& owner) {
  for (size_t i = 0; i < running.size(); ++i) {
    Running& one = *running[i];
    if (&one.owner != &owner || *one.ended) continue;
    *one.ended = true;
    // A coroutine can't be destroyed while it runs; Continue frees this one when it returns.
    if (!one.inside) one.routine = Routine();
  }
}

void RoutineRunner::Step() {
  // The count is taken first: a routine started meanwhile has already run to its first pause.
  for (size_t i = 0, count = running.size(); i < count; ++i)
    if (!*running[i]->ended && PauseIsOver(*running[i])) Continue(*running[i]);
  DropEnded();
}

void RoutineRunner::StepAtEndOfFrame() {
  for (size_t i = 0, count = running.size(); i < count; ++i) {
    Running& one = *running[i];
    if (!*one.ended && one.routine.Waiting().kind == Pause::Kind::EndOfFrame) Continue(one);
  }
  DropEnded();
}

bool RoutineRunner::PauseIsOver(Running& one) const {
  const Pause& pause = one.routine.Waiting();
  if (engine.clock.Frame() == one.pausedFrame) return false;
  switch (pause.kind) {
    case Pause::Kind::NextFrame:
      return true;
    case Pause::Kind::Seconds:
      return engine.clock.RealTime() - one.pausedAt >= pause.seconds - roundingSlack;
    case Pause::Kind::EndOfFrame:
      return false;
    case Pause::Kind::Until:
      break;
  }
  bool ready = false;
  if (!Contain(one.owner, "routine", [&] { ready = pause.ready(); })) *one.ended = true;
  return ready && !*one.ended;
}

void RoutineRunner::Continue(Running& one) {
  bool more = false;
  one.inside = true;
  Contain(one.owner, "routine", [&] { more = one.routine.Step(); });
  one.inside = false;
  one.pausedFrame = engine.clock.Frame();
  one.pausedAt = engine.clock.RealTime();
  // A failure leaves more false, so it ends the routine as running out does.
  if (!more) *one.ended = true;
  // EndAll may have set the flag during the step.
  if (*one.ended) one.routine = Routine();
}

void RoutineRunner::DropEnded() {
  std::erase_if(running, [](const auto& one) { return *one->ended; });
}
