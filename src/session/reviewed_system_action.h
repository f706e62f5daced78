#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A system action that the player confirms before it is sent, once. The confirmation holds while nothing it
// was made from has changed, and for half a minute.
class QzReviewedSystemAction {
 public:
  // `snapshot` is a key of the data that the plan was made from. An ArgumentError when something is missing.
  QzReviewedSystemAction(int64_t player, int64_t epoch, std::string action, std::vector<int32_t> arguments,
                         std::string snapshot, std::string description, double now);

  int64_t Player() const { return player; }
  int64_t Epoch() const { return epoch; }
  const std::string& Action() const { return action; }
  const std::vector<int32_t>& Arguments() const { return arguments; }
  const std::string& Description() const { return description; }  // what the player confirms
  bool Sent() const { return sent; }

  bool CanSend(std::string_view stage, int64_t nowPlayer, int64_t nowEpoch, std::string_view nowSnapshot,
               double now) const;
  void MarkSent();  // an InvalidOperationError the second time

 private:
  int64_t player, epoch;
  std::string action;
  std::vector<int32_t> arguments;
  std::string snapshot, description;
  double made;  // real time, s
  bool sent = false;
};
