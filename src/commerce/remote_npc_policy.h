#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Asks the server for somebody of the first map from afar, one at a time, and knows which of its events are
// the answer. Times are in seconds.
class QzRemoteNpcPolicy288 {
 public:
  static constexpr std::array Races{9003, 9001, 9002, 20011, 20024, 9010, 20022, 20091, 20094, 20019};
  static constexpr std::array<std::string_view, 5> Results{"opened", "location", "busy", "inactive", "vip"};

  void Reset(int64_t player, int64_t world);  // all but the count of requests
  bool Matches(int64_t nowPlayer, int64_t nowWorld) const;
  static bool Allowed(int race);

  void BeginHello(int floor, double now);  // only later events than `floor` answer it
  bool Receive(int serial, std::span<const std::string> arguments, double now);  // false: it tells nothing
  std::optional<int> Open(int race, double now);  // the number of the request; none: it isn't allowed
  void NotSent();                                 // what was just begun
  void Tick(double now);

  bool Ready() const { return ready; }  // the server has said hello
  bool Enabled() const { return enabled; }
  bool Vip() const { return vip; }
  bool Pending() const { return pending; }
  std::string_view Result() const { return result; }  // empty: nothing was asked yet

 private:
  bool ReceiveState(std::span<const std::string> arguments, double now);
  bool ReceiveResult(std::span<const std::string> arguments);
  void ForgetState() { ready = enabled = vip = false; }

  int64_t player = 0, world = 0;
  int seen = 0, sequence = 0;
  double helloUntil = 0, pendingUntil = 0, nextOpen = 0;
  bool hello = false, ready = false, enabled = false, vip = false, pending = false;
  std::string result;
};
