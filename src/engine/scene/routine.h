#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

// What a routine waits for.
struct Pause {
  enum class Kind { NextFrame, Seconds, EndOfFrame, Until };
  Kind kind = Kind::NextFrame;
  double seconds = 0;             // real time, of Seconds
  std::function<bool()> ready{};  // of Until; asked once a frame

  bool await_ready() const noexcept { return false; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> routine) const {
    routine.promise().waiting = *this;
  }
  void await_resume() const noexcept {}
};
inline Pause NextFrame() { return {}; }
inline Pause Seconds(double seconds) { return {Pause::Kind::Seconds, seconds}; }
inline Pause EndOfFrame() { return {Pause::Kind::EndOfFrame}; }

// Asks once a frame. Let the condition capture by reference: a routine's variables live on while it
// waits. (The compiler destroys twice what a lambda inside a co_await expression captures by value.)
template <class Condition>
Pause Until(Condition ready) {
  static_assert(std::is_trivially_destructible_v<Condition>, "capture by reference, or plain numbers");
  return {Pause::Kind::Until, 0, ready};
}

// Work that takes several frames, written as a coroutine:
//
//   Routine QzMorvGame::Reveal(int generation) {
//     co_await EndOfFrame();
//     if (generation != revealGeneration) co_return;
//     ...
//
// Component::StartRoutine runs it frame by frame. It can also be stepped by hand:
//
//   Routine prepare = map.Prepare();
//   while (prepare.Step()) co_await prepare.Waiting();
//
// Its variables and what it takes by value live until it ends; what it takes by reference must live as
// long. The captures of a lambda don't, so a lambda that is a routine takes all it needs as arguments.
class Routine {
 public:
  struct promise_type {
    Pause waiting;
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() const noexcept { return {}; }
    std::suspend_always final_suspend() const noexcept { return {}; }
    void return_void() const {}
    void unhandled_exception() { failure = std::current_exception(); }
  };

  Routine() = default;
  Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(frame, other.frame);
    return *this;
  }
  ~Routine() {
    if (frame) frame.destroy();
  }

  // Goes on to the next pause; false once it has ended. Throws what escaped the routine.
  bool Step() {
    if (Ended()) return false;
    frame.resume();
    if (frame.promise().failure) std::rethrow_exception(std::exchange(frame.promise().failure, nullptr));
    return !frame.done();
  }
  bool Ended() const { return !frame || frame.done(); }
  const Pause& Waiting() const { return frame.promise().waiting; }

 private:
  explicit Routine(std::coroutine_handle<promise_type> frame) : frame(frame) {}
  std::coroutine_handle<promise_type> frame;
};

// Tells whether a started routine has ended; another one waits for it with `co_await started.End()`.
class StartedRoutine {
 public:
  StartedRoutine() : ended(std::make_shared<bool>(true)) {}
  explicit StartedRoutine(std::shared_ptr<const bool> ended) : ended(std::move(ended)) {}
  bool Ended() const { return *ended; }
  Pause End() const {
    return {Pause::Kind::Until, 0, [ended = ended] { return *ended; }};
  }

 private:
  std::shared_ptr<const bool> ended;
};
