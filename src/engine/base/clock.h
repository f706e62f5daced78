#pragma once
#include <chrono>
#include <cstdint>

// Every reading of time. Nothing else asks the system for it.
class Clock {
 public:
  using Utc = std::chrono::sys_time<std::chrono::microseconds>;
  enum class Mode {
    Live,    // the machine's time
    Steady,  // each frame lasts exactly one frame's length, so that a run can be repeated
    Manual,  // stands still until a test moves it
  };

  explicit Clock(Mode mode = Mode::Live);
  bool Live() const { return mode == Mode::Live; }

  double Now() const { return now; }      // s since start-up, taken once at the frame's start
  double Delta() const { return delta; }  // s between the last two frame starts
  // The program stood still before this frame, as behind another one; otherwise none lasts as long.
  bool StoodStill() const { return delta > 1; }
  int Frame() const { return frame; }  // number of the frame being made, from 1; 0 before the first
  double RealTime() const;             // s since start-up; Live time goes on inside a frame
  Utc UtcNow() const;                  // Steady and Manual runs begin at the same date every time

  void BeginFrame();    // the engine's loop calls it
  void WaitForFrame();  // Live: sleeps for what is left of the frame's length; the program's loop calls it
  double FrameLength() const { return frameLength; }
  void SetFrameLength(double seconds) { frameLength = seconds; }  // Live ones may last longer

  // For tests: time passes without a frame; the next frame sees all of it.
  void Advance(double seconds);
  void SetUtc(Utc utc);  // it goes on from there

 private:
  Mode mode;
  std::chrono::steady_clock::time_point started;
  double moved = 0;  // s that passed by frames of fixed length and by Advance
  std::chrono::microseconds utcShift{0};
  double now = 0;
  double delta = 0;
  double frameLength = 1.0 / 30;
  int frame = 0;
};
