/*
 * Switches elixirs on and off and lets those that are on work every two seconds. The switch is the
 * first socket of the item itself, so the periodic step only has to look through the bags. The
 * cape is used up at once and angers the foes around the hero.
 */
#include "companions/item_list.h"
#include "companions/practice_affects.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"

namespace {

using namespace practice_items;

constexpr double sip = 2, month = 30 * 24 * 3600;  // s
constexpr int sipHeals = 5;                        // percent
constexpr float heard = 1500;                      // cm

}  // namespace

// Elixirs give back life or mana for as long as they are switched on, and the cape of bravery makes monsters
// angry.
class PracticeElixirs : public PracticeAddition {
 public:
  explicit PracticeElixirs(PracticeSession& session) : PracticeAddition(session) {
    for (const int elixir : {lifeElixir, manaElixir})
      inventory.OnUse(elixir, [this](int cell) {
        return inventory.Later({cell}, [this, cell](PracticeBelongings& own) { Switch(own, cell); });
      });
    inventory.OnUse(braveryCape, [this](int cell) {
      return inventory.Later({cell}, [this, cell](PracticeBelongings& own) {
        own.Take(cell);
        for (const int64_t foe : world.Foes(world.hero.Place(), heard)) world.Find(foe)->Anger(world.Now());
      });
    });
  }

  // The time of the next sip moves on even when no elixir is on, so one just switched on may take
  // up to 2 s to work. While the hero can't act it stays put.
  void LetLive() override {
    if (world.Now() < nextSip || !world.hero.Acts()) return;
    nextSip = world.Now() + sip;
    const QzActorSnapshot& hero = world.hero.Actor();
    if (Works(lifeElixir) && hero.hp < hero.maxHp) world.hero.Heal(sipHeals);
    if (Works(manaElixir)) world.hero.Refresh();
  }

 private:
  // One that is on is enough; a second of the same kind adds nothing. An item without sockets
  // counts as off.
  bool Works(int elixir) const {
    return std::ranges::any_of(inventory.Own().bags.items, [elixir](const QzItemState& item) {
      return item.vnum == elixir && !item.sockets.empty() && item.sockets[0] == 1;
    });
  }

  void Switch(PracticeBelongings& own, int cell) {
    QzItemState& elixir = *own.At(cell);
    const int affect = elixir.vnum == lifeElixir ? PracticeAffects::lifeElixir : PracticeAffects::manaElixir;
    // The first socket must exist before it is flipped. Added sockets are zero, so the first use
    // turns the elixir on.
    elixir.sockets.resize(std::max<size_t>(3, elixir.sockets.size()));
    elixir.sockets[0] = 1 - elixir.sockets[0];
    ++own.bags.revision;
    // The month only bounds the affect; the healing goes by the socket.
    elixir.sockets[0] == 1 ? affects.Begin(affect, 0, 0, month) : void(affects.End(affect, 0));
  }

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeAffects& affects = server.Get<PracticeAffects>();
  double nextSip = 0;  // s
};

const PartOfVillage<PracticeElixirs> added;
