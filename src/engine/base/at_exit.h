#pragma once
#include <utility>

// Does something when the scope ends, also by a failure:  const AtExit restored([&] { color = before; });
template <class Action>
class AtExit {
 public:
  explicit AtExit(Action action) : action(std::move(action)) {}
  ~AtExit() { action(); }
  AtExit(const AtExit&) = delete;
  AtExit& operator=(const AtExit&) = delete;

 private:
  Action action;
};
