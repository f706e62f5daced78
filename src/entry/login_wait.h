#pragma once
#include <string_view>

// A login is on its way: it was sent, and the server hasn't said yet whether it opens the account.
class QzLoginJourney {
 public:
  bool Begin(std::string_view stage);  // false: none can begin now
  void Observe(std::string_view stage);
  void Cancel() { pending = false; }
  bool Pending() const { return pending; }

 private:
  bool pending = false;
};

// How long the player waits for an answer of the server. One thing is waited for at a time.
class QzLoginWait {
 public:
  enum class Operation { None, Account, Character, Creation, Probe };

  bool Begin(Operation operation, double now);  // false: something else is waited for
  // No answer came in time. Once one is there, nothing is waited for any more; only what became of a creation
  // can't be told from these.
  bool Expired(std::string_view stage, bool loadsWorld, double now);
  void Restart(double now) { started = now; }
  void Cancel() { active = Operation::None; }
  Operation Active() const { return active; }

 private:
  bool Answered(std::string_view stage, bool loadsWorld) const;

  Operation active = Operation::None;
  double started = 0;  // s
};
