/*
 * Tracks the growth of the player's dragons and runs the trial that earns another seal. The
 * journal's requests choose, ride and advance a dragon or steer the trial, and each returns a word
 * for what stood in the way. Follow hears of every death and feeds both the chosen dragon's counts
 * and the trial's kills. Tell puts all of it together for the client, and Claim lets the policy
 * judge that same picture. What the keeper holds belongs to the character, while the trial starts
 * afresh on entering.
 */
#include <algorithm>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "companions/practice_inventory.h"
#include "companions/practice_journal.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "quests/dragon_catalogue.h"
#include "quests/progression_policy.h"

namespace {

using Policy = QzProgressionPolicy;

// The clock of the trial isn't stopped by anything: Capture sets its end, and Follow ignores kills
// once it is reached.
constexpr double trial = 30 * 60, breather = 60;  // s; who strikes again within a breather has fought on
constexpr int swarm = 12, dogCounts = 4;          // monsters

}  // namespace

// Keeps the player's dragons: one at a time goes along and grows with what its rider does in the village. Who
// passes a trial gets the seal of another one; for that, each wild dog stands for a few monsters of a swarm.
class PracticeNursery : public PracticeAddition {
 public:
  explicit PracticeNursery(PracticeSession& session);
  void Enter() override;
  void DescribeSystems(QzSystems& systems) const override { systems.journals.dragon = Tell(); }

 private:
  struct Dragon {
    int tier = 1;
    int monsters = 0, stones = 0;
    double fought = 0;  // s
  };
  // Kept with the character, so it outlasts a visit to the village.
  struct Keeper {
    int companion = 0;            // seal; 0: none
    std::map<int, Dragon> known;  // by seal
    int captured = 0;             // bits of the choices that were claimed
  };
  // Of the trial
  enum Phase { Waiting, FirstSwarm, Guardian = 4, Passed, Claimed, Stopped };

  QzJournalDragon Tell() const;
  std::string Choose(int seal);
  std::string Ride(int seal);
  std::string Advance();
  std::string Capture();
  std::string Return();
  std::string Claim(int choice);
  void Follow(const PracticeBeing& fallen);

  bool Has(int seal) const;
  std::vector<QzJournalTask> Tasks() const;
  int SecondsLeft() const;

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  // Set by Enter, which has to come before all that reads it.
  Keeper* keeper = nullptr;
  PracticeJournal journal;
  double lastFight = 0;
  Phase phase = Waiting;
  int kills = 0;
  double ends = 0;  // s
};

const PartOfVillage<PracticeNursery> added;

PracticeNursery::PracticeNursery(PracticeSession& session) : PracticeAddition(session) {
  auto& desk = server.Get<PracticeJournalDesk>();
  desk.OfferNews("journal_dragon_status", journal);
  desk.Offer("journal_dragon_select", journal, 1, [this](auto a) { return Choose(a[0]); });
  desk.Offer("journal_dragon_ride", journal, 1, [this](auto a) { return Ride(a[0]); });
  desk.Offer("journal_dragon_advance", journal, 0, [this](auto) { return Advance(); });
  desk.Offer("journal_dragon_clear", journal, 0, [this](auto) { return Choose(0); });
  desk.Offer("journal_dragon_capture", journal, 0, [this](auto) { return Capture(); });
  desk.Offer("journal_dragon_return", journal, 0, [this](auto) { return Return(); });
  desk.Offer("journal_dragon_claim", journal, 1, [this](auto a) { return Claim(a[0]); });
  world.OnDeath([this](const PracticeBeing& fallen) { Follow(fallen); });
}

void PracticeNursery::Enter() {
  keeper = &server.OfCharacter<Keeper>();
  journal = {};
  // Makes the first kill come at least a breather later, so that it adds no fighting time.
  lastFight = -breather;
  // Kills and end of the last trial may stay as they are, since they are told as 0 while waiting.
  phase = Waiting;
}

// ---- What it is asked for

bool PracticeNursery::Has(int seal) const { return FindDragonSeal(seal) && inventory.Own().Count(seal) > 0; }

std::string PracticeNursery::Choose(int seal) {
  if (seal != 0 && !Has(seal)) return "requirements";
  keeper->companion = seal;
  return "";
}

std::string PracticeNursery::Ride(int seal) {
  const bool rides = world.hero.Actor().mountVnum != 0;
  if (world.hero.Busy()) return "landing_blocked";
  // Getting down needs no seal. Only a rider who gets up must have it, which also means that the
  // lookup below finds it.
  if (!rides && !Has(seal)) return "requirements";
  world.hero.Ride(rides ? 0 : FindDragonSeal(seal)->race);
  return "";
}

std::string PracticeNursery::Advance() {
  Dragon& dragon = keeper->known[keeper->companion];
  const std::vector<QzJournalTask> tasks = Tasks();
  if (keeper->companion == 0 || dragon.tier == Policy::guardianTier ||
      !std::ranges::all_of(tasks, [](const QzJournalTask& task) { return task.done >= task.total; }))
    return "requirements";
  // The new tier begins with all counts at zero, so the tasks have to be done again.
  dragon = {.tier = dragon.tier + 1};
  return "";
}

std::string PracticeNursery::Capture() {
  if (world.hero.Actor().mountVnum != 0) return "dismount_first";
  // Starts over even if a trial is already running, with no kills and the full 30 minutes.
  phase = FirstSwarm;
  kills = 0;
  ends = world.Now() + trial;
  return "";
}

std::string PracticeNursery::Return() {
  phase = Waiting;
  return "";
}

std::string PracticeNursery::Claim(int choice) {
  // This check has to come first, because the choice is used as an index below.
  if (!Policy::CaptureClaim(Tell(), choice)) return "requirements";
  bool added = false;
  inventory.Change(
      [&](PracticeBelongings& own) { added = own.Add(PracticeItemState(Policy::captureSeals[choice])); });
  // The phase and the mask are still untouched here, so the player can make room and claim again.
  if (!added) return "inventory_full";
  // Choice 2 sets bit 2, which adds 4 to the mask.
  keeper->captured |= 1 << choice;
  phase = Claimed;
  return "";
}

// ---- What the player does meanwhile

void PracticeNursery::Follow(const PracticeBeing& fallen) {
  const bool monster = fallen.kind.type == ActorType::monster;
  // Reads the time of the last fight and replaces it in one go. After kills at 100, 130 and 200 s
  // the second adds 30 s of fighting, and the third adds nothing, as 70 s is more than a breather.
  const double since = world.Now() - std::exchange(lastFight, world.Now());
  if (keeper->companion != 0) {
    Dragon& dragon = keeper->known[keeper->companion];
    // Whatever falls and isn't a monster counts as a stone.
    ++(monster ? dragon.monsters : dragon.stones);
    if (since < breather) dragon.fought += since;
  }
  if (!monster || phase < FirstSwarm || phase > Guardian || SecondsLeft() == 0) return;
  // Kills aren't reset between swarms, so the ends are 12, 24 and 36. At 4 per dog each swarm
  // takes three dogs.
  const int end = phase == Guardian ? Policy::captureKills : phase * swarm;
  // Cut off at the end, so that the comparison below is met exactly.
  kills = std::min(kills + dogCounts, end);
  if (kills == end) phase = Phase(phase + 1);
}

int PracticeNursery::SecondsLeft() const {
  // Rounded up: with 0.2 s left it still gives 1, and the trial goes on until the time is really
  // over.
  return phase == Waiting ? 0 : std::max(0, static_cast<int>(std::ceil(ends - world.Now())));
}

// The village has neither bosses nor dungeons: these tasks are always done.
std::vector<QzJournalTask> PracticeNursery::Tasks() const {
  const auto known = keeper->known.find(keeper->companion);
  // A dragon without an entry counts as a new one of tier 1. It is looked up without creating the
  // entry, as this method is const.
  const Dragon dragon = known != keeper->known.end() ? known->second : Dragon();
  // Each task has its number, what is done and what is needed. Tier 2 needs 8 monsters, 1 stone
  // and 60 s of fighting; fractions of a second are dropped, so 59.9 s isn't enough.
  return {{1, dragon.monsters, 4 * dragon.tier},
          {2, 1, 1},
          {3, dragon.stones, 1},
          {4, 1, 1},
          {5, static_cast<int>(dragon.fought), 30 * dragon.tier}};
}

QzJournalDragon PracticeNursery::Tell() const {
  auto dragon = journal.Begin<QzJournalDragon>(world.Now());
  if (!dragon.ready) return dragon;
  const auto tierOf = [this](int seal) {
    const auto known = keeper->known.find(seal);
    return known != keeper->known.end() ? known->second.tier : 1;
  };
  // One entry for each matching thing in the bags, so a seal that lies there twice is listed
  // twice.
  for (const QzItemState& item : inventory.Own().bags.items)
    if (const JournalDragonSeal* seal = FindDragonSeal(item.vnum))
      dragon.items.push_back({seal->seal, seal->race, seal->family, tierOf(seal->seal)});
  dragon.owned = keeper->companion != 0;
  if (dragon.owned) {
    const int tier = tierOf(dragon.seal = keeper->companion);
    dragon.tier = tier;
    // At tier 3 this gives 6, 750, 3, 145 and 112.
    dragon.stats = {2 * tier, 250 * tier, tier, 130 + 5 * tier, 100 + 4 * tier};
    dragon.tasks = Tasks();
  }
  dragon.catalogue = std::size(Policy::captureSeals);
  dragon.left = SecondsLeft();
  // Only the swarms and the guardian can run out of time; a trial that was passed stays passed.
  dragon.phase = phase >= FirstSwarm && phase <= Guardian && dragon.left == 0 ? Stopped : phase;
  dragon.kills = phase == Waiting ? 0 : kills;
  dragon.mask = keeper->captured;
  return dragon;
}
