/*
 * Offers the wares of a fixed table once the player has opened the shop, and sells them for the
 * account's dragon coins. Opening and buying both take effect a moment later and raise the
 * revision; a purchase must name the current one. What is bought goes to PracticeMallStorage,
 * which may refuse it.
 */
#include <algorithm>

#include "companions/goods_list.h"
#include "companions/practice_belongings.h"
#include "companions/practice_coins.h"
#include "companions/practice_mall_storage.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "engine/base/find.h"

namespace {

constexpr double opening = 0.3, buying = 0.6;  // s

std::vector<QzMallOffer> Offers() {
  std::vector<QzMallOffer> offers;
  for (const practice_goods::MallWare& ware : practice_goods::mallWares) {
    // Numbers start at 1 in each category: categories 1, 1, 2 get the ids 1, 2, 1. Wares of one
    // category must therefore stand together in the table, or an id would occur twice.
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
      // An opening that falls due during a purchase is dropped, so the revision doesn't move
      // before the purchase is settled.
      if (pending) return;
      open = true;
      ++revision;
    });
    return true;
  }

  bool Buy(int seen, int category, int id) {
    const auto* offer =
        FindIf(offers, [&](const QzMallOffer& each) { return each.category == category && each.id == id; });
    // With revision 2 on show, a purchase that names 2 is taken; when it is settled the shop
    // stands at 3, and a repeat naming 2 is refused.
    if (!open || pending || seen != revision || !offer) return false;
    pending = true;
    world.After(buying, [this, wanted = *offer] {
      int64_t& coins = server.OfAccount<PracticeCoins>().dragon;
      // The order matters: storing is tried only when the coins suffice, and they are taken only
      // when the thing found room. A full storage costs nothing.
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
