/*
 * Runs one count of fallen stones at a time and reports it as world events. A start names one
 * stone as target, each stone that dies while the run is on raises the count, and reaching the
 * goal or a stop ends it. The flag `active` decides whether deaths matter.
 */
#include "companions/practice_session.h"
#include "companions/practice_world.h"

namespace {
constexpr int going = 1, stopped = 2, complete = 4;  // codes
constexpr int mostStones = 9999;
constexpr float wholeMap = 100000;  // cm
}  // namespace

// Automatic farming: names the stone to begin with, and counts those that fall until the player has as many
// as they wanted.
class PracticeFarm : public PracticeAddition {
 public:
  explicit PracticeFarm(PracticeSession& session);
  void Enter() override { active = false; }

 private:
  bool Start(int wanted);
  bool End(int code);
  void Count();
  void Tell(std::string event, std::initializer_list<int64_t> numbers);

  bool active = false;
  int fallen = 0, goal = 0;
};

const PartOfVillage<PracticeFarm> added;

PracticeFarm::PracticeFarm(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("auto_kelvor_start", [this](auto a) { return a.size() == 1 && Start(a[0]); });
  server.OnWorldAction("auto_kelvor_stop", [this](auto) { return End(stopped); });
  world.OnDeath([this](const PracticeBeing& being) {
    if (active && being.kind.type == ActorType::stone) Count();
  });
}

void PracticeFarm::Tell(std::string event, std::initializer_list<int64_t> numbers) {
  std::vector<std::string> arguments;
  for (const int64_t number : numbers) arguments.push_back(std::to_string(number));
  world.Tell(std::move(event), std::move(arguments));
}

bool PracticeFarm::Start(int wanted) {
  // A second start is refused during a run, so the count and goal can't be replaced halfway.
  if (active || !world.hero.Acts() || wanted < 1 || wanted > mostStones) return false;
  active = true;
  fallen = 0;
  goal = wanted;
  // The numbers are: whether it runs, how many have fallen, the goal, and the code.
  Tell("AutoKelvorFarmState", {1, 0, goal, going});
  // Only the first stone in the order of Foes is named. Without one the run still starts, just
  // without a target.
  for (int64_t id : world.Foes(world.hero.Place(), wholeMap)) {
    const PracticeBeing& being = *world.Find(id);
    if (being.kind.type != ActorType::stone) continue;
    Tell("AutoKelvorFarmTarget", {id, static_cast<int64_t>(being.to.x), static_cast<int64_t>(being.to.y)});
    break;
  }
  return true;
}

// With a goal of 3, the first two stones report 1 and 2, and the third ends the run with {0, 3, 3,
// 4}.
void PracticeFarm::Count() {
  ++fallen;
  if (fallen < goal)
    Tell("AutoKelvorFarmState", {1, fallen, goal, going});
  else
    End(complete);
}

// Also answers a stop when nothing runs, with the numbers of the last run.
bool PracticeFarm::End(int code) {
  active = false;
  Tell("AutoKelvorFarmState", {0, fallen, goal, code});
  return true;
}
