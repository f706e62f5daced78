/*
 * Answers a request for what a monster can drop, and rolls those same drops when a being dies. A
 * request replaces the snapshot `told` and starts a short wait, after which the answer fills in
 * one page of rows. Rolled items go to the ground, which keeps them from there on.
 */
#include <algorithm>
#include <span>

#include "companions/drop_list.h"
#include "companions/practice_belongings.h"
#include "companions/practice_ground.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"

namespace {

constexpr double answering = 0.3;  // s
// Chances are counted in millionths: 250,000 means one death in four.
constexpr int onPage = 8, lastPage = 255, certain = 1'000'000;
enum Phase { Pending = 1, Answered = 2 };
enum Code { Gone = 0, Listed = 1 };

}  // namespace

// Tells what a selected monster can drop, and drops it.
class PracticeDrops : public PracticeAddition {
 public:
  explicit PracticeDrops(PracticeSession& session);
  void Enter() override { told = {.revision = told.revision}; }
  void DescribeSystems(QzSystems& systems) const override { systems.targetLoot = told; }

 private:
  bool Ask(int64_t target, int page);
  void Answer();
  void Drop(const PracticeBeing& being);

  PracticeGround& ground = server.Get<PracticeGround>();
  Random chance{5};
  QzTargetLootSnapshot told;
};

const PartOfVillage<PracticeDrops> added;

PracticeDrops::PracticeDrops(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("target_loot", [this](auto a) { return a.size() == 2 && Ask(a[0], a[1]); });
  server.OnWorldAction("target_loot_close", [this](auto a) {
    // A close that names another target than the one shown changes nothing, yet still counts as
    // handled.
    if (a.size() == 1 && a[0] == told.vid) Enter();
    return a.size() == 1;
  });
  world.OnDeath([this](const PracticeBeing& being) { Drop(being); });
}

bool PracticeDrops::Ask(int64_t target, int page) {
  const PracticeBeing* being = world.Find(target);
  if (!being || !being->Mortal() || page < 0 || page > lastPage) return false;
  told = {.revision = told.revision + 1,
          .phase = Pending,
          .token = told.token + 1,
          .race = being->kind.race,
          .page = page,
          .level = being->kind.level,
          .epoch = world.hero.Epoch(),
          .vid = target,
          .rows{{}}};
  // The token tells requests apart. If another page is asked for within the 0.3 s, the older timer
  // finds a different token and leaves the new request alone.
  world.After(answering, [this, asked = told.token] {
    if (told.token == asked && told.phase == Pending) Answer();
  });
  return true;
}

void PracticeDrops::Answer() {
  ++told.revision;
  told.phase = Answered;
  // The monster may have gone during the wait; then no rows are listed.
  told.code = world.Find(told.vid) ? Listed : Gone;
  if (told.code == Gone) return;
  const std::vector<PracticeDrop> drops = PracticeDropsOf(told.race, told.level);
  told.total = static_cast<int>(drops.size());
  // Clamped because subspan must not begin past the end. With 20 drops, page 2 starts at 16 and
  // has 4 rows, and page 3 starts at 20 and has none.
  const auto first = std::min(drops.size(), size_t(told.page * onPage));
  for (const PracticeDrop& drop :
       std::span(drops).subspan(first, std::min(drops.size() - first, size_t(onPage))))
    told.rows->push_back({drop.vnum, 1, drop.most, drop.source, drop.chance, drop.flags});
}

// What is certain lies there already.
void PracticeDrops::Drop(const PracticeBeing& being) {
  for (const PracticeDrop& drop : PracticeDropsOf(being.kind.race, being.kind.level))
    if (drop.chance < certain && chance.Whole(1, certain) <= drop.chance)
      ground.Lay(PracticeItemState(drop.vnum, chance.Whole(1, drop.most)), being.to);
}
