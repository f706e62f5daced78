/*
 * Carries out what an owner asks of a market shop and lets buyers come as time passes.
 * WorkInOwnShop looks only at the action's name and how many numbers came with it, and returns a
 * function that does the work on a shop and its bags when it is called. A thing moves from the
 * bags into offers, and from there LetSell puts it into sold and its price into yang, while Close
 * or a removal puts it into safe. The owner then fetches yang and things back with requests of
 * their own.
 */
#include "companions/practice_own_shop.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "companions/item_list.h"
#include "companions/practice_belongings.h"
#include "engine/base/find.h"

namespace {

using Shop = PracticeOwnShop;
using Bags = PracticeBelongings;

// Who asks for more than a thing is worth waits longer; nobody pays six times as much.
double BuyerComes(const QzOfflineItem& item, double now) {
  // A price up to the worth sells after 12 s, twice the worth after 48 s, and exactly six times
  // after 432 s. Above that the time is infinite, so LetSell passes the offer over until its price
  // changes or the shop closes.
  constexpr double soonest = 12, dearest = 6;  // s; times its worth
  constexpr int64_t leastWorth = 5;            // yang
  const int64_t worth = item.count * std::max(PracticeWorth(item.vnum), leastWorth);
  const double asked = static_cast<double>(item.yang) / static_cast<double>(worth);
  return asked > dearest ? INFINITY : now + soonest * std::max(1.0, asked * asked);
}

// Joins the two halves of a 64-bit price. The low half goes through uint32_t, as a negative one
// would otherwise fill the upper bits with ones: low 705032704 and high 1 make 5000000000, low -1
// and high 0 make 4294967295.
int64_t Yang(int32_t low, int32_t high) { return static_cast<uint32_t>(low) | int64_t{high} << 32; }

// The limits themselves belong to the lower step: 1440 minutes, a whole day, still give 0, and
// 1441 give 1.
int StallFor(int minutes) {  // who stays long builds more
  return minutes > 20'000 ? 7 : minutes > 10'000 ? 6 : minutes > 1'440 ? 1 : 0;
}

int64_t IdOf(const Shop::Offer& offer) { return offer.item.itemId; }

}  // namespace

QzItemState InBags(const QzOfflineItem& item) {
  QzItemState state = PracticeItemState(item.vnum, item.count);
  state.sockets = item.sockets;
  state.attributes = item.attributeValues;
  return state;
}

std::vector<QzOfflineItem> PracticeOwnShop::Items() const {
  std::vector<QzOfflineItem> items;
  for (const Offer& offer : offers) items.push_back(offer.item);
  return items;
}

void PracticeOwnShop::Close() {
  for (const Offer& offer : offers) safe.push_back(offer.item);
  offers.clear();
  open = false;
}

// The partition keeps the unsold offers in front, in their order, and returns the others as a
// range inside the same vector. So `any` has to be worked out before the erase ends that range.
bool PracticeOwnShop::LetSell(double now) {
  const auto bought =
      std::ranges::stable_partition(offers, [now](const Offer& offer) { return offer.sold > now; });
  const bool expired = open && now >= closes, any = !bought.empty() || expired;
  for (const Offer& offer : bought) {
    sold.push_back(offer.item);
    yang += offer.item.yang;
  }
  offers.erase(bought.begin(), bought.end());
  // Comes after the sales, so that a thing whose buyer came by now is paid for even if the shop's
  // time runs out in the same call.
  if (expired) Close();
  return any;
}

// Offers the whole stack of a cell. The item is filled from `thing` before Take removes the stack,
// and its number comes from lastItem, which only grows, so that later requests can name the offer.
bool PracticeOwnShop::Add(PracticeBelongings& bags, int cell, int64_t price, double now) {
  const QzItemState* thing = bags.At(cell);
  if (!open || !thing || price < 1) return false;
  const QzOfflineItem item{.ownerId = owner,
                           .itemId = ++lastItem,
                           .vnum = thing->vnum,
                           .count = thing->count,
                           .yang = price,
                           .sockets = thing->sockets,
                           .attributeValues = thing->attributes};
  offers.push_back({item, BuyerComes(item, now)});
  bags.Take(cell, thing->count);
  return true;
}

OwnShopWork WorkInOwnShop(const std::string& action, const std::string& title,
                          std::span<const int32_t> numbers, double now) {
  // The numbers are copied because a span doesn't own them, and the returned function may run
  // after the caller's are gone.
  const std::vector<int32_t> a(numbers.begin(), numbers.end());
  // The minutes come first, then three numbers for each thing: its cell and both halves of its
  // price. Seven numbers are two things, and a shop can't be opened with none.
  if (action == "create" && a.size() >= 4 && a.size() % 3 == 1)
    return [=](Shop& shop, Bags& bags) {
      // Opened before anything is added, since Add refuses a closed shop.
      if (std::exchange(shop.open, true)) return false;
      shop.title = title;
      shop.minutes = a[0];
      shop.type = StallFor(a[0]);
      shop.closes = now + 60.0 * a[0];
      for (size_t i = 1; i < a.size(); i += 3)
        if (!shop.Add(bags, a[i], Yang(a[i + 1], a[i + 2]), now)) return false;
      return true;
    };
  if (action == "add" && a.size() == 3)
    return [=](Shop& shop, Bags& bags) { return shop.Add(bags, a[0], Yang(a[1], a[2]), now); };
  if (action == "rename")
    return [=](Shop& shop, Bags&) {
      shop.title = title;
      return shop.open;
    };
  if (action == "price" && a.size() == 3)
    return [=](Shop& shop, Bags&) {
      auto* offer = FindIn(shop.offers, a[0], IdOf);
      if (!offer) return false;
      offer->item.yang = Yang(a[1], a[2]);
      // The wait starts anew with the new price, counted from the time of the request.
      offer->sold = BuyerComes(offer->item, now);
      return true;
    };
  if (action == "remove" && a.size() == 1)
    return [=](Shop& shop, Bags&) {
      const auto offer = std::ranges::find(shop.offers, a[0], IdOf);
      if (offer == shop.offers.end()) return false;
      shop.safe.push_back(offer->item);
      shop.offers.erase(offer);
      return true;
    };
  if (action == "close_own")
    return [](Shop& shop, Bags&) {
      const bool open = shop.open;
      shop.Close();
      return open;
    };
  if (action == "take_yang" && a.size() == 2)
    return [=](Shop& shop, Bags& bags) {
      const int64_t yang = Yang(a[0], a[1]);
      if (yang < 1 || yang > shop.yang) return false;
      shop.yang -= yang;
      bags.gold += yang;
      return true;
    };
  if (action == "take_item" && a.size() == 1)
    return [=](Shop& shop, Bags& bags) {
      const auto item = std::ranges::find(shop.safe, a[0], &QzOfflineItem::itemId);
      // The thing leaves the safebox only once the bags have taken it.
      if (item == shop.safe.end() || !bags.Add(InBags(*item))) return false;
      shop.safe.erase(item);
      return true;
    };
  // Also reached when a known action has the wrong count of numbers. Calling an empty function
  // throws, so the caller has to test it first.
  return {};
}
