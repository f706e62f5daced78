/*
 * Leads a character through a row of researches: things are handed in one at a time, and enough
 * accepted ones earn a bonus that stays. Deliver and Claim check a request against the character's
 * progress, then pass their work to Answer, which lets one run at a time and finishes it half a
 * second later. Progress is kept per character, while revision, told and pending belong to this
 * object. DescribeSystems joins the two for the window.
 */
#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/systems_document.h"

namespace {

using namespace practice_items;

constexpr double answering = 0.5;  // s
constexpr int succeeds = 70;       // percent of what is handed in
constexpr double afterwards = 12;  // s until the next thing is taken
constexpr int life = lifeBonus, strength = 5, attack = 53, skills = 71, average = 72;

// Done after count accepted things, not after count handed in. Claim picks a reward by its place
// in the list; without choose, place 0 is the only one allowed.
struct Research {
  int vnum, count;
  bool choose;
  std::vector<QzBioReward> rewards;
};
const Research researches[] = {
    {ore, 4, false, {{life, 500}}},
    {resin, 5, true, {{strength, 12}, {attack, 40}, {life, 800}}},
    {pearl, 3, false, {{average, 5}}},
    {lifeFruit, 8, true, {{average, 8}, {skills, 8}, {life, 1500}, {attack, 80}}},
    {soulStone, 6, false, {{skills, 10}}},
};

struct Researcher {
  size_t research = 0;
  int delivered = 0;
  double rests = 0;  // s; until then nothing is taken
};

}  // namespace

// The biologist wants things from the player's bags, and isn't happy with all of them.
class PracticeBiologist : public PracticeAddition {
 public:
  explicit PracticeBiologist(PracticeSession& session);
  // Answer refuses while pending is set, so one left over from before would block further
  // requests.
  void Enter() override { told = pending = false; }
  void DescribeSystems(QzSystems& systems) const override;

 private:
  Researcher& Mine() const { return server.OfCharacter<Researcher>(); }
  // The number keeps growing while the table starts over: research 7 is 7 % 5 = 2, the pearls
  // again.
  static const Research& Of(const Researcher& mine) {
    return researches[mine.research % std::size(researches)];
  }
  bool Answer(int asked, std::function<void()> work);
  bool Deliver(int asked, int bags);
  bool Claim(int asked, int reward);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  int revision = 1;
  bool told = false, pending = false;
};

const PartOfVillage<PracticeBiologist> added;

PracticeBiologist::PracticeBiologist(PracticeSession& session) : PracticeAddition(session) {
  server.OnAction("biologist_open", [this](auto a) {
    world.After(answering, [this] { told = true; });
    return a.empty();
  });
  server.OnAction("biologist_deliver", [this](auto a) { return a.size() == 2 && Deliver(a[0], a[1]); });
  server.OnAction("biologist_claim", [this](auto a) { return a.size() == 2 && Claim(a[0], a[1]); });
}

bool PracticeBiologist::Answer(int asked, std::function<void()> work) {
  // A request must carry the current revision, which rises on acceptance and again when the work
  // is done: 1 becomes 2, then 3. A second click that still says 1 is refused.
  if (asked != revision || pending || !world.hero.Acts()) return false;
  pending = true;
  ++revision;
  world.After(answering, [this, work = std::move(work)] {
    work();
    pending = false;
    ++revision;
  });
  return true;
}

bool PracticeBiologist::Deliver(int asked, int bags) {
  const Researcher& mine = Mine();
  const Research& research = Of(mine);
  if (bags != inventory.Own().bags.revision || world.Now() < mine.rests || mine.delivered >= research.count ||
      inventory.Own().Count(research.vnum) == 0)
    return false;
  return Answer(asked, [this, &research] {
    // The bags may have changed during the wait; if nothing can be taken, no rest begins.
    // Otherwise the thing is gone and the rest runs, accepted or not.
    if (!inventory.Own().TakeAll(research.vnum, 1)) return;
    Mine().rests = world.Now() + afterwards;
    if (world.chance.Whole(1, 100) <= succeeds) ++Mine().delivered;
  });
}

bool PracticeBiologist::Claim(int asked, int reward) {
  const Researcher& mine = Mine();
  const Research& research = Of(mine);
  if (mine.delivered < research.count || reward < 0 || reward >= int(research.rewards.size()) ||
      (reward > 0 && !research.choose))
    return false;
  return Answer(asked, [this, earned = research.rewards[size_t(reward)]] {
    inventory.Change([&](PracticeBelongings& own) { own.earned.push_back({earned.type, earned.value}); });
    // Also puts delivered and rests back to 0, so the next research can begin at once.
    Mine() = {.research = Mine().research + 1};
  });
}

void PracticeBiologist::DescribeSystems(QzSystems& systems) const {
  const Researcher& mine = Mine();
  const Research& research = Of(mine);
  // The cooldown is rounded up, 11.2 s left being shown as 12, so it reads 0 only when Deliver no
  // longer refuses because of the rest.
  systems.biologist = {.revision = revision,
                       .index = static_cast<int>(mine.research),
                       .vnum = research.vnum,
                       .delivered = mine.delivered,
                       .count = research.count,
                       .cooldown = static_cast<int>(std::ceil(std::max(0.0, mine.rests - world.Now()))),
                       .ready = told,
                       .pending = pending,
                       .choose = research.choose,
                       .rewards = research.rewards};
}
