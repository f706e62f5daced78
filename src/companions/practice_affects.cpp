#include "companions/practice_affects.h"

#include <algorithm>
#include <cmath>

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/world_document.h"

namespace {
constexpr int speed = 19, monsters = 53, morePremium = 116;  // points
constexpr double minute = 60, month = 30 * 24 * 60 * minute;
}  // namespace

PracticeAffects::PracticeAffects(PracticeSession& server, PracticeWorld& world) : world(world) {
  server.OnWorldAction("affect_cancel241",
                       [this](auto affect) { return affect.size() == 3 && Cancel(affect[0], affect[1]); });
}

void PracticeAffects::Welcome() {
  affects.clear();
  refusal = {};
  Begin(premium, morePremium, 10, month);
  Begin(learning, 0, 0, 10 * minute);
  Begin(drink, speed, 20, 5 * minute);
  Begin(elixir, monsters, 10, minute);
}

void PracticeAffects::Begin(int type, int point, int64_t value, double seconds) {
  std::erase_if(affects, [&](const Affect& affect) { return affect.type == type && affect.point == point; });
  affects.push_back({type, point, value, world.Now() + seconds});
}

bool PracticeAffects::Cancel(int type, int point) {
  const bool mayEnd = type == drink || type == elixir || (type == premium && point == morePremium);
  if (!mayEnd || !std::erase_if(affects, [&](const Affect& affect) {
        return affect.type == type && affect.point == point;
      }))
    refusal = {.type = type,
               .apply = point,
               .worldEpoch = world.hero.Epoch(),
               .serial = refusal.serial + 1,
               .status = "denied"};
  return true;
}

void PracticeAffects::Describe(QzWorldSnapshot& state) const {
  for (const auto& [type, point, value, ends] : affects)
    if (const double left = ends - world.Now(); left > 0)
      state.affects.push_back({.type = type,
                               .apply = point,
                               .value = value,
                               .remainingMs = std::llround(std::ceil(left * 1000))});
}

void PracticeAffects::Describe(QzSystems& systems) const { systems.affect241 = refusal; }
