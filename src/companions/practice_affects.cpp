/*
 * Keeps timed effects on the player, at most one for each pair of type and point, with the moment
 * it ends in the world's time. Enter fills the list anew, Begin replaces, and Cancel removes what
 * the player may end. Those whose time is up stay in the list, but DescribeState leaves them out.
 */
#include "companions/practice_affects.h"

#include <algorithm>
#include <cmath>

#include "companions/practice_session.h"

namespace {
constexpr int life = 6, speed = 19, attack = 95, cancellablePremium = 116;  // points
constexpr double minute = 60, month = 30 * 24 * 60 * minute;
}  // namespace

const PartOfVillage<PracticeAffects> added;

PracticeAffects::PracticeAffects(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("affect_cancel241",
                       [this](auto affect) { return affect.size() == 3 && Cancel(affect[0], affect[1]); });
}

void PracticeAffects::Enter() {
  affects.clear();
  refusal = {};
  Begin(premium, life, 500, month);
  Begin(learning, 0, 0, 10 * minute);
  Begin(drink, speed, 20, 5 * minute);
  Begin(elixir, attack, 50, minute);
}

void PracticeAffects::Begin(int type, int point, int64_t value, double seconds) {
  End(type, point);
  affects.push_back({type, point, value, world.Now() + seconds});
}

bool PracticeAffects::End(int type, int point) {
  return std::erase_if(
             affects, [&](const Affect& affect) { return affect.type == type && affect.point == point; }) > 0;
}

// True also when it is refused, as the request was understood; the refusal goes out with
// DescribeSystems.
bool PracticeAffects::Cancel(int type, int point) {
  const bool may = type == drink || type == elixir || (type == premium && point == cancellablePremium);
  if (may && End(type, point)) return true;
  // The serial counts on from the last refusal, so that the same one twice can be told apart.
  refusal = {.type = type, .apply = point, .worldEpoch = world.hero.Epoch(), .serial = refusal.serial + 1};
  refusal.status = "denied";
  return true;
}

void PracticeAffects::DescribeState(QzWorldSnapshot& state) const {
  // Rounded up, so that 0.0004 s left are told as 1 ms and not as 0.
  for (const auto& [type, point, value, ends] : affects)
    if (const double left = ends - world.Now(); left > 0)
      state.affects.push_back({.type = type,
                               .apply = point,
                               .value = value,
                               .remainingMs = std::llround(std::ceil(left * 1000))});
}
