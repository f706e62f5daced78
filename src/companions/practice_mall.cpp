#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_belongings.h"
#include "companions/practice_coins.h"
#include "companions/practice_mall_storage.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/starter_choices.h"

namespace {

using namespace practice_items;

constexpr double opening = 0.3, buying = 0.6;  // s

struct Offer {
  int category, vnum, count, price;
};
constexpr Offer wares[]{
    // Boosts
    {0, smallPotion, 200, 40},
    {0, bigPotion, 200, 90},
    {0, manaPotion, 200, 60},
    {0, lifeFruit, 100, 120},
    {0, clearMind, 10, 75},
    {0, sageWords, 10, 180},
    // Weapons and armour of the highest grades
    {1, 19, 1, 650},
    {1, 1009, 1, 650},
    {1, 2009, 1, 690},
    {1, 3009, 1, 890},
    {1, 5009, 1, 650},
    {1, 7009, 1, 650},
    {2, 11209, 1, 720},
    {2, 11219, 1, 1450},
    {2, 12209, 1, 290},
    {3, 13009, 1, 320},
    {3, 14009, 1, 250},
    {3, 15009, 1, 250},
    {3, 16009, 1, 360},
    {3, 17009, 1, 320},
    {3, ringOfFriends, 1, 150},
    {4, bonusScroll, 50, 200},
    {4, bonusMarble, 25, 220},
    {4, firstRoll, 10, 260},
    {4, firstRoll + 1, 10, 260},
    {4, soulStone, 20, 480},
    // Costumes
    {5, starterHairs[0], 1, 190},
    {5, starterHairs[8], 1, 190},
    {5, starterHairs[9], 1, 190},
    {5, starterHairs[17], 1, 210},
    {5, starterHairs[18], 1, 210},
    {5, starterHairs[26], 1, 230},
    {6, galaBody, 1, 1290},
    {6, starterBodies[3], 1, 340},
    {6, starterBodies[5], 1, 340},
    {6, starterBodies[8], 1, 340},
    {6, starterBodies[11], 1, 340},
    {6, starterBodies[14], 1, 340},
    {7, galaWeapon, 1, 590},
    {7, galaWeapon + 1, 1, 590},
    {7, galaWeapon + 2, 1, 590},
    {7, galaWeapon + 3, 1, 690},
    {7, galaWeapon + 4, 1, 590},
    {7, galaWeapon + 5, 1, 590},
    // Vouchers and stones
    {8, coinVoucher, 1, 100},
    {8, coinVoucher + 1, 1, 500},
    {8, coinVoucher + 2, 1, 1000},
    {9, strengthStone, 1, 140},
    {9, strengthStone + 1, 1, 140},
    {9, goldStone, 1, 310},
    // Auras, wings, and what is ridden
    {10, sunAura, 1, 980},
    {10, starAura, 1, 980},
    {11, falconWings, 1, 1150},
    {11, ravenWings, 1, 1150},
    {11, iceWings, 1, 1390},
    {15, horseSeal, 1, 450},
    {15, starterMounts[1], 1, 790},
    {15, starterMounts[6], 1, 790},
    {15, emberDragon, 1, 4900},
    {15, forestDragon, 1, 4900},
    {15, shadowDragon, 1, 12'500},
};

std::vector<QzMallOffer> Offers() {
  std::vector<QzMallOffer> offers;
  for (const Offer& ware : wares) {
    const bool another = !offers.empty() && offers.back().category == ware.category;
    offers.push_back({.category = ware.category,
                      .id = another ? offers.back().id + 1 : 1,
                      .vnum = ware.vnum,
                      .count = ware.count,
                      .price = ware.price});
  }
  return offers;
}

}  // namespace

// Sells premium things for dragon coins, and puts them into the account's storage.
class PracticeMall : public PracticeAddition {
 public:
  explicit PracticeMall(PracticeSession& session) : PracticeAddition(session) {
    server.OnAction("itemshop_open", [this](auto) { return server.Playing() && Open(); });
    server.OnAction("itemshop_buy", [this](auto a) { return a.size() == 3 && Buy(a[0], a[1], a[2]); });
  }
  void Enter() override { open = pending = false; }
  void DescribeSystems(QzSystems& systems) const override {
    systems.itemshop = {.revision = revision, .open = open, .pending = pending};
    if (!open) return;
    systems.itemshop.balance = server.OfAccount<PracticeCoins>().dragon;
    systems.itemshop.items = offers;
  }

 private:
  bool Open() {
    world.After(opening, [this] {
      if (pending) return;
      open = true;
      ++revision;
    });
    return true;
  }

  bool Buy(int seen, int category, int id) {
    const auto offer = std::ranges::find_if(
        offers, [&](const QzMallOffer& each) { return each.category == category && each.id == id; });
    if (!open || pending || seen != revision || offer == offers.end()) return false;
    pending = true;
    world.After(buying, [this, wanted = *offer] {
      int64_t& coins = server.OfAccount<PracticeCoins>().dragon;
      if (coins >= wanted.price && storage.Store(PracticeItemState(wanted.vnum, wanted.count)))
        coins -= wanted.price;
      pending = false;
      ++revision;
    });
    return true;
  }

  PracticeMallStorage& storage = server.Get<PracticeMallStorage>();
  const std::vector<QzMallOffer> offers = Offers();
  int revision = 1;
  bool open = false, pending = false;
};

const PartOfVillage<PracticeMall> added;
