/*
 * Sells goods for points that the player wins when monsters and stones fall. Opening goes through
 * Reading to Ready, buying through Sent to Done, and either may end in Refused; Go makes each of
 * these steps and raises the revision that the next request must carry. The points belong to the
 * character, while the balance in treasury is what they were at the last finished step. A new
 * world resets the state shown, but not the points.
 */
#include <algorithm>
#include <span>

#include "assets/catalogues.h"
#include "assets/item_tables.h"
#include "companions/practice_assets.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "engine/device/files.h"
#include "session/systems_document.h"

namespace {

constexpr int sellerRace = 20091;
constexpr float earshot = 2000;                                 // cm
constexpr double counting = 0.5, delivery = 1.2, breather = 1;  // s
constexpr int perMonster = 5, perStone = 40;                    // points

// Reading and Sent are waits, during which no request is taken. Opening is possible from the other
// phases, buying only from Ready or Done, so after a refusal the treasury has to be opened again.
enum Phase { Reading = 1, Ready, Sent, Done = 5, Refused };
// Sent as the code of a refusal. They start at 1 because Open takes 0 to mean that nothing is
// wrong.
enum Reason { Far = 1, Unknown, Rejected, TooFast };

}  // namespace

// Sel-Vorong's treasury. Its points are won with each monster and stone.
class PracticeTreasury : public PracticeAddition {
 public:
  explicit PracticeTreasury(PracticeSession& session);
  void Enter() override { Begin(); }
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override;

 private:
  using Arguments = std::span<const int32_t>;

  // Refers to the character's own purse, so writing to it changes what the character has.
  int64_t& Points() const { return server.OfCharacter<PracticePurse>().piratePoints; }
  void Begin();
  void Go(Phase phase, int code = 0);
  bool Hurried();
  bool Open(int revision, int64_t npc);
  bool Sell(int revision, int64_t npc, int offer);
  void Deliver(const QzTreasuryOffer& offer);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  // Sell keeps a place in this list while it waits for the delivery, so the list must not change
  // after the constructor has read it.
  Catalogues tables;
  QzTreasuryState treasury;
  int64_t epoch = 0;                // of the world that it is told in
  // The start at -10 keeps the first request from counting as hurried, even at time 0.
  double counted = 0, asked = -10;  // s
};

const PartOfVillage<PracticeTreasury> added;

PracticeTreasury::PracticeTreasury(PracticeSession& session) : PracticeAddition(session) {
  ReadTreasury(tables, ReadFile(BuiltContent("assets/systems/treasury-v118.json")));
  server.OnWorldAction("treasury_open", [this](Arguments a) { return a.size() == 3 && Open(a[0], a[1]); });
  server.OnWorldAction("treasury_buy",
                       [this](Arguments a) { return a.size() == 3 && Sell(a[0], a[1], a[2]); });
  auto& stories = server.Get<PracticeStories>();
  stories.Add({.who = "Sel-Vorong",
               .choice = {"Mutasd a kincstárat!", "Show me the treasury!"},
               .follows = [this, &stories] {
                 // Leaves the phase alone: Sell still needs one that Go has set to Ready or Done.
                 treasury.npc = static_cast<int>(stories.Partner());
                 ++treasury.openSerial;
               }});
  world.OnDeath([this](const PracticeBeing& fallen) {
    // Whatever isn't a stone counts as a monster. The balance shown follows at the next finished
    // step, not here.
    Points() += fallen.kind.type == ActorType::stone ? perStone : perMonster;
  });
}

// What opens by itself counts anew in each world.
void PracticeTreasury::LetLive() {
  if (epoch != world.hero.Epoch()) Begin();
}

void PracticeTreasury::Begin() {
  epoch = world.hero.Epoch();
  // The revision goes on rising, so a request made for the state before is refused.
  treasury = {.revision = treasury.revision + 1};
}

void PracticeTreasury::DescribeSystems(QzSystems& systems) const {
  systems.treasury = treasury;
  // The age is worked out as it is asked for, and is 0 as long as no balance has been read.
  systems.treasury.age = treasury.known ? world.Now() - counted : 0;
}

void PracticeTreasury::Go(Phase phase, int code) {
  treasury.phase = phase;
  treasury.code = code;
  ++treasury.revision;
  // The waits keep the balance shown before; it is read afresh once the step has an outcome.
  if (phase == Reading || phase == Sent) return;
  treasury.known = true;
  treasury.balance = Points();
  counted = world.Now();
}

// Notes the time even when it says yes, so each request is measured from the one before: with
// requests at 10.0, 10.8 and 11.6 s, the second and third are both hurried.
bool PracticeTreasury::Hurried() { return world.Now() - std::exchange(asked, world.Now()) < breather; }

bool PracticeTreasury::Open(int revision, int64_t npc) {
  const PracticeBeing* seller = world.Find(npc);
  if (revision != treasury.revision || treasury.phase == Reading || treasury.phase == Sent || !seller ||
      seller->kind.race != sellerRace)
    return false;
  // Decided now but told after the wait. Hurried comes after the checks above, so requests that
  // fail them don't count as asking.
  const int refusal = Hurried() ? TooFast : !world.Reaches(*seller, earshot) ? Far : 0;
  treasury.npc = static_cast<int>(npc);
  Go(Reading);
  world.After(counting, [this, refusal] { Go(refusal ? Refused : Ready, refusal); });
  return true;
}

bool PracticeTreasury::Sell(int revision, int64_t npc, int id) {
  // An unknown number isn't turned away here; it goes through the wait and ends as Unknown.
  const auto offer = std::ranges::find(tables.treasury, id, &QzTreasuryOffer::id);
  if (revision != treasury.revision || npc != treasury.npc ||
      (treasury.phase != Ready && treasury.phase != Done))
    return false;
  Go(Sent);
  world.After(delivery, [this, offer] {
    // The seller is looked up again, because the player has to be near when the goods arrive, not
    // just when they are ordered.
    const PracticeBeing* seller = world.Find(treasury.npc);
    if (!seller || !world.Reaches(*seller, earshot)) return Go(Refused, Far);
    if (offer == tables.treasury.end()) return Go(Refused, Unknown);
    Deliver(*offer);
  });
  return true;
}

void PracticeTreasury::Deliver(const QzTreasuryOffer& offer) {
  // Stays false for too few points as well as for bags without room, and both are told as
  // Rejected. Change has to run its function before it returns, since the result is read right
  // after.
  bool added = false;
  if (Points() >= offer.price)
    inventory.Change([&](PracticeBelongings& own) { added = own.Add(PracticeItemState(offer.id)); });
  if (!added) return Go(Refused, Rejected);
  // Paid only once the goods are in the bags, and before Go, which reads the points for the new
  // balance: 100 points and a price of 40 show 60.
  Points() -= offer.price;
  Go(Done);
}
