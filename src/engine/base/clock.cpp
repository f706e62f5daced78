#include "engine/base/clock.h"

#include <thread>

using namespace std::chrono;

namespace {
constexpr Clock::Utc repeatableStart = sys_days(2025y / June / 2) + 10h;  // daylight, in the week, no feast
}

Clock::Clock(Mode mode) : mode(mode), started(steady_clock::now()) {}

double Clock::RealTime() const {
  return mode == Mode::Live ? moved + duration<double>(steady_clock::now() - started).count() : moved;
}

Clock::Utc Clock::UtcNow() const {
  // A phone's steady clock stands still while the phone sleeps, so the date has its own source.
  Utc base = mode == Mode::Live ? time_point_cast<microseconds>(system_clock::now()) : repeatableStart;
  return base + duration_cast<microseconds>(duration<double>(moved)) + utcShift;
}

void Clock::BeginFrame() {
  if (mode == Mode::Steady) moved += frameLength;
  double before = now;
  now = RealTime();
  delta = now - before;
  ++frame;
}

void Clock::WaitForFrame() {
  if (mode == Mode::Live) std::this_thread::sleep_for(duration<double>(now + frameLength - RealTime()));
}

void Clock::Advance(double seconds) { moved += seconds; }

void Clock::SetUtc(Utc utc) { utcShift += utc - UtcNow(); }
