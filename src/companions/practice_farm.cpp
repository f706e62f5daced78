#include "companions/practice_farm.h"

#include "companions/practice_session.h"
#include "companions/practice_world.h"

namespace {
constexpr int going = 1, stopped = 2, complete = 4;  // codes
constexpr int mostStones = 9999;
constexpr float wholeMap = 100000;  // cm
}  // namespace

PracticeFarm::PracticeFarm(PracticeSession& server, PracticeWorld& world) : world(world) {
  server.OnWorldAction("auto_kelvor_start", [this](auto a) { return a.size() == 1 && Start(a[0]); });
  server.OnWorldAction("auto_kelvor_stop", [this](auto) { return End(stopped); });
  world.OnDeath([this](const PracticeBeing& being) {
    if (active && being.kind.type == ActorType::stone) Count();
  });
}

void PracticeFarm::Tell(std::string name, std::vector<int64_t> values) {
  std::erase_if(events, [&](const QzSystemEvent& event) { return event.name == name; });
  events.push_back({++revision, std::move(name)});
  for (int64_t value : values) events.back().args.push_back(std::to_string(value));
}

bool PracticeFarm::Start(int wanted) {
  if (active || !world.hero.Acts() || wanted < 1 || wanted > mostStones) return false;
  active = true;
  fallen = 0;
  goal = wanted;
  Tell("AutoKelvorFarmState", {1, 0, goal, going});
  for (int64_t id : world.Foes(world.hero.Place(), wholeMap)) {
    const PracticeBeing& being = *world.Find(id);
    if (being.kind.type != ActorType::stone) continue;
    Tell("AutoKelvorFarmTarget", {id, static_cast<int64_t>(being.to.x), static_cast<int64_t>(being.to.y)});
    break;
  }
  return true;
}

void PracticeFarm::Count() {
  ++fallen;
  if (fallen < goal)
    Tell("AutoKelvorFarmState", {1, fallen, goal, going});
  else
    End(complete);
}

bool PracticeFarm::End(int code) {
  active = false;
  Tell("AutoKelvorFarmState", {0, fallen, goal, code});
  return true;
}

void PracticeFarm::Describe(QzSystems& systems) const {
  systems.revision = revision;
  systems.events = events;
}
