/*
 * Takes things out of the bags in two steps. Prepare checks the request and, a moment later,
 * publishes a mutation with a new token; Confirm accepts that token for the same kind and
 * unchanged bags, and GiveAway then carries it out. There is one mutation at a time, and its state
 * tells the client how far it has come.
 */
#include <span>

#include "companions/item_list.h"
#include "companions/practice_ground.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/session.h"
#include "session/systems_document.h"

namespace {

// The client sends these numbers itself when it confirms with item_multi_confirm244.
constexpr int drop = 0, removal = 100, sale = 101;  // kinds
constexpr int prepared = 1, confirmed = 2, uncertain = 3, done = 4;
constexpr double answering = 0.2;  // s
constexpr float thrown = 120;      // cm

bool Allowed(const QzItemState& item, int kind) {
  // Removal needs a thing that may be both dropped and deleted. A sale looks at its own flag
  // alone, and quest things are refused for each kind.
  int64_t kept = noDropFlag;
  if (kind == removal) kept |= noDeletionFlag;
  if (kind == sale) kept = noSaleFlag;
  return !(item.antiFlags & kept) && PracticeFact(item.vnum).type != ItemType::quest;
}

}  // namespace

// Gives things away: on the ground, to the merchants or for good. Each is prepared first and gets a token,
// with which the player confirms it.
class PracticeMutations : public PracticeAddition {
 public:
  explicit PracticeMutations(PracticeSession& session);
  void Enter() override { mutation = {}; }
  void DescribeSystems(QzSystems& systems) const override { systems.mutation = mutation; }

 private:
  using Arguments = std::span<const int32_t>;

  bool Prepare(Arguments item, int kind);
  bool Confirm(int32_t token, int kind);
  void GiveAway();

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeGround& ground = server.Get<PracticeGround>();
  QzMutation mutation;
  // Counts on across visits, since Enter clears only the mutation; an old token therefore doesn't
  // fit a new one.
  int64_t tokens = 0;
};

const PartOfVillage<PracticeMutations> added;

PracticeMutations::PracticeMutations(PracticeSession& session) : PracticeAddition(session) {
  server.OnAction("item_drop_prepare", [this](Arguments a) { return Prepare(a, drop); });
  server.OnAction("item_delete_prepare244", [this](Arguments a) { return Prepare(a, removal); });
  server.OnAction("item_sell_prepare244", [this](Arguments a) { return Prepare(a, sale); });
  server.OnAction("item_drop_confirm", [this](Arguments a) { return a.size() == 1 && Confirm(a[0], drop); });
  server.OnAction("item_multi_confirm244",
                  [this](Arguments a) { return a.size() == 2 && Confirm(a[0], a[1]); });
  server.OnAction("item_drop_cancel", [this](Arguments) {
    mutation = {};
    return true;
  });
}

// The bags' revision, where it lies, which item, and how many.
bool PracticeMutations::Prepare(Arguments a, int kind) {
  // Once confirmed, a mutation must not be replaced before it has been carried out.
  if (a.size() != 4 || !world.hero.Acts() || mutation.state == confirmed) return false;
  const PracticeBelongings& own = inventory.Own();
  // The low 16 bits are the cell: 65541 is 0x10005 and means cell 5. Worn things lie from
  // firstWorn on and are refused below.
  const QzItemState* item = own.At(a[1] & 0xFFFF);
  if (a[0] != own.bags.revision || !item || item->cell >= PracticeBelongings::firstWorn ||
      item->vnum != a[2] || a[3] < 1 || a[3] > item->count || !Allowed(*item, kind))
    return server.Deny("[LC;Ettől nem válhatsz meg.;You can't part with this.]");
  QzMutation next{.token = ++tokens, .vnum = a[2], .count = a[3], .state = prepared};
  next.inventoryRevision = a[0];
  next.packedPosition = a[1];
  next.action244 = kind;
  world.After(answering, [this, next] { mutation = next; });
  return true;
}

bool PracticeMutations::Confirm(int32_t token, int kind) {
  // The client's numbers have 32 bits, so only the low bits of the token can be compared.
  if (mutation.state != prepared || LowBits(mutation.token) != token || mutation.action244 != kind ||
      mutation.inventoryRevision != inventory.Own().bags.revision || !world.hero.Acts())
    return false;
  // Set at once, so that a second confirmation with the same token is refused.
  mutation.state = confirmed;
  world.After(answering, [this] {
    // It stays like this if the bags have changed meanwhile; nothing is taken from them then.
    mutation.state = uncertain;
    if (mutation.inventoryRevision == inventory.Own().bags.revision) GiveAway();
  });
  return true;
}

void PracticeMutations::GiveAway() {
  inventory.Change([this](PracticeBelongings& own) {
    const int cell = mutation.packedPosition & 0xFFFF;
    // The unchanged revision means that the thing still lies in this cell. It is copied first,
    // because Take may empty the cell.
    QzItemState gone = *own.At(cell);
    gone.count = mutation.count;
    own.Take(cell, mutation.count);
    // Three things worth 10 bring 30. A removal does neither this nor the next step, so the thing
    // is simply gone.
    if (mutation.action244 == sale) own.gold += gone.count * PracticeWorth(gone.vnum);
    if (mutation.action244 == drop) ground.Lay(gone, world.hero.Ahead(thrown));
  });
  mutation.state = done;
}
