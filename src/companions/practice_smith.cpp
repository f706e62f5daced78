/*
 * Runs the smith's bargain as a chain of phases: Ask checks the item and the distance, the terms
 * follow after 0.4 s, Accept compares them with the bag again, and Work takes the payment and
 * settles the outcome 1.5 s later. There is one offer at a time, and it is also what the client
 * reads. Each phase raises its revision, which the client must name to accept or decline, so an
 * answer to earlier terms is refused.
 */
#include <span>

#include "companions/equipment_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "session/systems_document.h"

namespace {

constexpr int smithRace = 20016;
constexpr float earshot = 850;                   // cm
constexpr double thinking = 0.4, working = 1.5;  // s

}  // namespace

// The village's smith makes weapons and armour better, for yang and materials. The better they are, the more
// often it goes wrong: then they lose a grade, or break when they have none.
class PracticeSmith : public PracticeAddition {
 public:
  explicit PracticeSmith(PracticeSession& session);
  void Enter() override { offer = {}; }
  void DescribeSystems(QzSystems& systems) const override { systems.refine = offer; }

 private:
  using Arguments = std::span<const int32_t>;
  // The offer carries these as numbers into the document, so their order matters to whoever reads
  // it.
  enum Phase { Nothing, Asked, Offered, Accepted, Unproven, Better, Worse };

  bool Ask(int revision, int cell, int64_t smith);
  bool Accept(int number, int revision, int64_t item);
  bool Decline(int number);
  bool CanPay() const;
  void Work();
  void Go(Phase phase);

  // The base has set `server` by now, and getting the inventory here makes it the earlier
  // addition.
  PracticeInventory& inventory = server.Get<PracticeInventory>();
  QzRefineSnapshot offer;
};

const PartOfVillage<PracticeSmith> added;

PracticeSmith::PracticeSmith(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("refine_request",
                       [this](Arguments a) { return a.size() == 3 && Ask(a[0], a[1], a[2]); });
  auto& stories = server.Get<PracticeStories>();
  stories.Greets("Kovács", {"Ide a kardot, hadd lássam! Amit én kikalapálok, az nem csorbul.",
                            "Give me that sword, let me see! What I hammer out doesn't chip."});
  stories.Add({.who = "Kovács", .choice = {"Javítanál valamit?", "Could you improve something?"}});
  // The fourth argument must be there but isn't read. No epoch is asked for, as the offer's own
  // number ties the answer to it.
  server.OnAction("refine_accept", [this](Arguments a) { return a.size() == 4 && Accept(a[0], a[1], a[2]); });
  server.OnAction("refine_cancel", [this](Arguments a) { return a.size() == 1 && Decline(a[0]); });
}

void PracticeSmith::Go(Phase phase) {
  offer.phase = phase;
  ++offer.revision;
}

bool PracticeSmith::Ask(int revision, int cell, int64_t id) {
  const PracticeBeing* smith = world.Find(id);
  const PracticeBelongings& own = inventory.Own();
  const QzItemState* item = own.At(cell);
  const PracticeItem* known = item ? FindPracticeItem(item->vnum) : nullptr;
  // A new request may replace an offer, but not one being worked on. A bag revision that is no
  // longer current is refused without a reason.
  if (offer.phase == Accepted || revision != own.bags.revision || !world.hero.Acts() || !known) return false;
  if (!smith || smith->kind.race != smithRace ||
      glm::distance(smith->Place(world.Now()), world.hero.Place()) > earshot)
    return server.Deny("[LC;A Kovács túl messze van.;The blacksmith is too far away.]");
  if (!known->Has(item->vnum + 1))
    return server.Deny("[LC;Ezen nincs mit javítani.;This can't be improved.]");
  // The number is carried over into the new offer, so it goes on rising and an old answer can't
  // fit by chance.
  const int number = offer.revision;
  offer = {
      .revision = number, .inventory = revision, .cell = cell, .src = item->vnum, .result = item->vnum + 1};
  Go(Asked);
  // The grade is the distance from the family's first number: an item three above known->vnum has
  // grade 3.
  world.After(thinking, [this, grade = static_cast<int>(item->vnum) - known->vnum] {
    if (offer.phase != Asked) return;
    const auto [chance, price, needs] = practice_equipment::SmithsWork(grade);
    offer.probability = chance;
    offer.cost = price;
    for (const auto& [material, count] : needs)
      offer.materials.push_back({.vnum = material, .count = count, .owned = inventory.Own().Count(material)});
    Go(Offered);
  });
  return true;
}

bool PracticeSmith::CanPay() const {
  return inventory.Own().gold >= offer.cost &&
         std::ranges::all_of(offer.materials, [this](const QzRefineMaterial& material) {
           return inventory.Own().Count(material.vnum) >= material.count;
         });
}

// The bag must still have the revision it had at the request, so any counted change in between
// refuses the deal. CanPay counts the materials anew instead of trusting `owned`.
bool PracticeSmith::Accept(int number, int revision, int64_t item) {
  if (offer.phase != Offered || number != offer.revision || revision != inventory.Own().bags.revision ||
      revision != offer.inventory || item != offer.src || !CanPay())
    return false;
  Go(Accepted);
  world.After(working, [this] { Work(); });
  return true;
}

void PracticeSmith::Work() {
  // With a probability of 70, a roll of 1 to 70 succeeds and 71 to 100 fails.
  const bool well = world.chance.Whole(1, 100) <= offer.probability;
  inventory.Change([&](PracticeBelongings& own) {
    own.gold -= offer.cost;
    for (const QzRefineMaterial& material : offer.materials) own.TakeAll(material.vnum, material.count);
    QzItemState* item = own.At(offer.cell);
    if (!item || item->vnum != offer.src) return;
    // Failure takes one grade off, but where the family has no lower number the item is lost.
    const bool breaks = !well && !FindPracticeItem(offer.src)->Has(offer.src - 1);
    if (breaks) return own.Take(offer.cell);
    item->vnum += well ? 1 : -1;
    // The item was changed in place, so the revision is raised here for requests about the old bag
    // to be refused.
    ++own.bags.revision;
  });
  Go(well ? Better : Worse);
}

// Once accepted, the work can't be called off.
bool PracticeSmith::Decline(int number) {
  if ((offer.phase != Asked && offer.phase != Offered) || number != offer.revision) return false;
  Go(Nothing);
  return true;
}
