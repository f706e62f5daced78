/*
 * Keeps at most one greeting and one opening request under way and matches incoming events to
 * them. BeginHello starts a wait, a fitting "state" event fills in the flags, and Open then hands
 * out numbers that a "result" event must repeat. Tick ends either wait after ten seconds, and
 * Reset must have set a positive player before Receive takes anything.
 */
#include "commerce/remote_npc_policy.h"

#include <algorithm>

#include "engine/text/numbers.h"

namespace {

constexpr double patience = 10, betweenOpenings = 2;
constexpr int lastSequence = 2'147'483'645;

bool IsFlag(std::string_view text) { return text == "0" || text == "1"; }

}  // namespace

void QzRemoteNpcPolicy288::Reset(int64_t newPlayer, int64_t newWorld) {
  // The count outlives the reset, so a late result for the former player can't carry the number of
  // the next request.
  const int count = sequence;
  *this = {};
  player = newPlayer;
  world = newWorld;
  sequence = count;
}

bool QzRemoteNpcPolicy288::Matches(int64_t nowPlayer, int64_t nowWorld) const {
  return player > 0 && player == nowPlayer && world == nowWorld;
}

bool QzRemoteNpcPolicy288::Allowed(int race) { return std::ranges::find(Races, race) != Races.end(); }

void QzRemoteNpcPolicy288::BeginHello(int floor, double now) {
  result = "waiting";
  seen = std::max(0, floor);
  hello = true;
  ForgetState();
  helloUntil = now + patience;
}

bool QzRemoteNpcPolicy288::Receive(int serial, std::span<const std::string> arguments, double now) {
  if (player <= 0 || arguments.empty() || serial <= seen) return false;
  // Even an event that is then refused uses up its serial, so events have to come in ascending
  // order.
  seen = serial;
  return arguments[0] == "state" ? ReceiveState(arguments, now) : ReceiveResult(arguments);
}

bool QzRemoteNpcPolicy288::ReceiveState(std::span<const std::string> arguments, double now) {
  // Cleared before the checks: a malformed, late or unasked "state" leaves nothing ready.
  ForgetState();
  if (!hello || now > helloUntil || arguments.size() != 4 || arguments[1] != "1" || !IsFlag(arguments[2]) ||
      !IsFlag(arguments[3]))
    return false;
  hello = false;
  ready = true;
  enabled = arguments[2] == "1";
  vip = arguments[3] == "1";
  result = !vip ? "vip" : enabled ? "ready" : "unavailable";
  return true;
}

bool QzRemoteNpcPolicy288::ReceiveResult(std::span<const std::string> arguments) {
  if (!pending || arguments.size() != 3 || arguments[0] != "result" ||
      ParseDigits<int>(arguments[1]) != sequence || std::ranges::find(Results, arguments[2]) == Results.end())
    return false;
  pending = false;
  result = arguments[2];
  if (result == "vip") vip = false;
  return true;
}

std::optional<int> QzRemoteNpcPolicy288::Open(int race, double now) {
  if (!Allowed(race) || !ready || !enabled || !vip || pending || now < nextOpen) return {};
  // After 2147483645 comes 1, which keeps the sum from overflowing.
  sequence = sequence >= lastSequence ? 1 : sequence + 1;
  result = "opening";
  pending = true;
  pendingUntil = now + patience;
  nextOpen = now + betweenOpenings;
  return sequence;
}

void QzRemoteNpcPolicy288::NotSent() {
  result = "unavailable";
  hello = pending = false;
}

void QzRemoteNpcPolicy288::Tick(double now) {
  if (hello && now > helloUntil) {
    result = "timeout";
    hello = false;
    ForgetState();
  }
  if (pending && now > pendingUntil) {
    result = "timeout";
    pending = false;
  }
}
