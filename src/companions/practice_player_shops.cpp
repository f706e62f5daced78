/*
 * Runs a market of keepers' shops together with the player's own, and tells the client about both
 * through one document, told. Requests are checked against the revision the client last saw,
 * marked as pending, and answered after a delay with a new revision. Enter has to come first,
 * since it finds the player's own shop and fills the keepers' stock. Purchases and work in the own
 * shop are tried on copies of the belongings, which replace the real ones on success.
 */
#include <algorithm>
#include <cmath>
#include <functional>
#include <span>

#include "companions/market_goods.h"
#include "companions/market_places.h"
#include "companions/practice_inventory.h"
#include "companions/practice_own_shop.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "companions/windows_1250.h"
#include "engine/json/record.h"
#include "session/offline_shop_document.h"
#include "session/session.h"

namespace {

using namespace market_goods;

constexpr double answering = 0.35, checking = 6;  // s; who isn't sure counts everything again
constexpr int64_t firstOwner = PracticeOwnShop::owner + 1, firstStall = 90'001;  // of the keepers

// Owners and stalls are numbered in step: the third keeper, firstOwner + 2, has stall 90'003. The
// player's own shop comes just before the keepers and so has 90'000. Browse reckons the other way
// round.
constexpr int64_t StallOf(int64_t owner) { return firstStall + owner - firstOwner; }

// Both records that the client reads from it.
struct MarketDocument {
  int64_t actor = 0, worldEpoch = 0;
  // Counts changes to the stalls standing in the village. The other revision covers the list, the
  // open shop, purchases and management.
  int entityRevision = 1, cityTab = 0;
  bool connected = false;
  std::vector<QzShopEntity197> entities;

  int revision = 1;
  bool listReady = false, listPending = false, openPending = false;
  std::vector<QzOfflineRow> shops;
  QzOfflineOpen open;
  QzOfflinePurchase purchase;
  QzOfflineManagement management;
};

}  // namespace

// A market where players have left their shops, and the player's own. Buyers come as time passes.
class PracticePlayerShops : public PracticeAddition {
 public:
  explicit PracticePlayerShops(PracticeSession& session);
  void Enter() override;
  void LetLive() override;

 private:
  using Numbers = std::span<const int32_t>;
  using Bytes = std::span<const uint8_t>;

  void ListStalls();
  bool Browse(int seen, std::string_view action, int owner);
  bool Show(int64_t owner, bool inCity);
  void Look(bool MarketDocument::*pending, std::function<void()> answer);
  void ListShops();
  void Open(int64_t owner, bool inCity);
  bool Buy(Numbers a);
  void Deliver(int64_t owner, int64_t item);

  bool Manage(int seen, int bags, const std::string& action, Bytes title, Numbers a);
  void TellOwn();

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  // Null until the first Enter, which is why LetLive asks before using it.
  PracticeOwnShop* own = nullptr;                 // of who is in the world
  std::vector<std::vector<QzOfflineItem>> stock;  // of the keepers
  MarketDocument told;
};

const PartOfVillage<PracticePlayerShops> added;

PracticePlayerShops::PracticePlayerShops(PracticeSession& session) : PracticeAddition(session) {
  server.On("offlineShop", [this] { return server.Playing() ? WriteRecord(told) : std::string("{}"); });
  server.On("offlineShopAction", [this](int32_t seen, std::string_view action, int32_t owner) {
    return Browse(seen, action, owner);
  });
  server.On("offlineManage",
            [this](int32_t seen, int32_t bags, std::string_view action, Bytes title, Numbers numbers) {
              return Manage(seen, bags, std::string(action), title, numbers);
            });
  // The document's revision, that of the bags, the owner and the thing.
  server.OnAction("offline_buy", [this](Numbers a) { return a.size() == 4 && Buy(a); });
}

void PracticePlayerShops::Enter() {
  own = &server.OfCharacter<PracticeOwnShop>();
  // The stock is built anew on each entry, so what was bought or sold out before is on offer
  // again.
  stock.clear();
  // Runs on through all keepers, so an id is unique in the whole market and not just within one
  // shop.
  int64_t id = 1;
  for (const Keeper& keeper : keepers) {
    std::vector<QzOfflineItem>& items = stock.emplace_back();
    // The keeper's list has already been appended, hence the - 1: the first keeper gets firstOwner
    // itself.
    const int64_t owner = firstOwner + static_cast<int64_t>(stock.size()) - 1;
    for (const Ware& ware : keeper.wares)
      items.push_back({.ownerId = owner,
                       .itemId = id++,
                       .vnum = ware.vnum,
                       .count = ware.count,
                       .yang = ware.yang,
                       .sockets = {0, 0, 0}});
  }
  // Replaces the whole document, but carries both revisions on instead of restarting them.
  // Otherwise a number from before could fit the new document by chance. ListStalls raises the one
  // for the stalls.
  told = {.actor = world.hero.Actor().id,
          .worldEpoch = world.hero.Epoch(),
          .entityRevision = told.entityRevision,
          .connected = true,
          .revision = told.revision + 1};
  ListStalls();
}

void PracticePlayerShops::ListStalls() {
  ++told.entityRevision;
  told.entities.clear();
  const auto add = [&](int64_t vid, int type, int banner, Vec2 place, std::string title) {
    told.entities.push_back({.vid = vid,
                             .type = type,
                             .banner = banner,
                             .x = villageX + static_cast<int>(100 * place.x),
                             .y = villageY + static_cast<int>(100 * place.y),
                             .title = std::move(title)});
  };
  for (size_t i = 0; i < std::size(keepers); ++i)
    add(StallOf(firstOwner + static_cast<int64_t>(i)), keepers[i].type, keepers[i].banner, marketPlaces[i],
        std::string(keepers[i].title));
  // Keepers take the places from the front and the own shop takes the last, so marketPlaces needs
  // at least one more entry than there are keepers.
  if (own->open) add(StallOf(PracticeOwnShop::owner), own->type, 1, *std::rbegin(marketPlaces), own->title);
}

// ---- Looking

void PracticePlayerShops::Look(bool MarketDocument::*pending, std::function<void()> answer) {
  // pending names the flag to raise, so that the list and an open shop can share this wait. The
  // revision rises twice, once for the waiting and once for the answer, which makes requests based
  // on either earlier state outdated.
  told.*pending = true;
  ++told.revision;
  world.After(answering, [this, pending, answer = std::move(answer)] {
    told.*pending = false;
    answer();
    ++told.revision;
  });
}

bool PracticePlayerShops::Browse(int seen, std::string_view action, int owner) {
  if (!server.Playing()) return false;
  // A click comes from the village and names a stall, so it is checked against the stalls'
  // revision and turned back into an owner: 90'003 gives firstOwner + 2.
  if (action == "click") return seen == told.entityRevision && Show(firstOwner + owner - firstStall, true);
  if (seen != told.revision) return false;
  if (action == "open") return Show(owner, false);
  if (action == "close") {
    told.open = {};
    ++told.revision;
    return true;
  }
  // Whatever is neither click, open nor close asks for the list.
  Look(&MarketDocument::listPending, [this] { ListShops(); });
  return true;
}

void PracticePlayerShops::ListShops() {
  // Going back to the list closes the shop that was open.
  told.open = {};
  told.listReady = true;
  told.shops.clear();
  const auto add = [this](int64_t owner, std::string_view title, int minutes, size_t items) {
    told.shops.push_back({owner, std::string(title), minutes, static_cast<int>(items)});
  };
  for (size_t i = 0; i < std::size(keepers); ++i)
    add(firstOwner + static_cast<int64_t>(i), keepers[i].title, 1440, stock[i].size());
  if (own->open) add(PracticeOwnShop::owner, own->title, own->minutes, own->offers.size());
}

bool PracticePlayerShops::Show(int64_t owner, bool inCity) {
  // The own shop must be open, and a keeper's number must lie within the stock. Open relies on
  // this when it uses the number as an index.
  const bool known = owner == PracticeOwnShop::owner
                         ? own->open
                         : owner >= firstOwner && owner < firstOwner + std::ssize(stock);
  if (known) Look(&MarketDocument::openPending, [=, this] { Open(owner, inCity); });
  return known;
}

// Owners who tap on their stall are led into it; on the list it is one like any other.
void PracticePlayerShops::Open(int64_t owner, bool inCity) {
  const bool isOwn = owner == PracticeOwnShop::owner;
  told.open = {};
  told.cityTab = isOwn && inCity;
  // The own stall leads to the management, and told.open stays empty. From the list, the own shop
  // opens as a view of its goods.
  if (told.cityTab) return TellOwn();
  const auto shop = static_cast<size_t>(owner - firstOwner);
  told.open = isOwn ? QzOfflineOpen{true, owner, own->title, own->Items()}
                    : QzOfflineOpen{true, owner, std::string(keepers[shop].title), stock[shop]};
}

// ---- Buying

bool PracticePlayerShops::Buy(Numbers a) {
  // The client must have seen the latest document and bags, and may buy just from the shop that is
  // open. As that shop went through Show, its owner is known to be valid.
  if (!server.Playing() || a[0] != told.revision || a[1] != inventory.Own().bags.revision ||
      told.purchase.Blocked() || !told.open.ready || told.open.ownerId != a[2])
    return false;
  // Has to come before the keeper is looked up: the own shop would give the index -1.
  if (a[2] == PracticeOwnShop::owner) {
    world.Notice("[LC;Ez a saját boltod.;This is your own shop.]");
    return false;
  }
  const bool muddled = keepers[static_cast<size_t>(a[2] - firstOwner)].muddled;
  ++told.revision;
  told.purchase = {.state = "pending", .serial = told.purchase.serial + 1, .ownerId = a[2], .itemId = a[3]};
  world.After(answering, [this, owner = a[2], item = a[3], muddled] {
    if (!muddled) return Deliver(owner, item);
    // A muddled keeper first leaves the outcome open. The real answer follows 6 s later, 6.35 s
    // after the request.
    told.purchase.state = "uncertain";
    ++told.revision;
    world.After(checking, [=, this] { Deliver(owner, item); });
  });
  return true;
}

void PracticePlayerShops::Deliver(int64_t owner, int64_t wanted) {
  const auto shop = static_cast<size_t>(owner - firstOwner);
  std::vector<QzOfflineItem>& items = stock[shop];
  const auto item = std::ranges::find(items, wanted, &QzOfflineItem::itemId);
  // Cleared first, so that an unknown item or a failed purchase ends without a result. Success
  // alone sets "done" below.
  told.purchase.state.clear();
  ++told.revision;
  if (item != items.end()) {
    // Items in stock don't carry the mark, so the ware is recognised by its vnum and price.
    const bool gone = std::ranges::any_of(keepers[shop].wares, [&](const Ware& ware) {
      return ware.gone && ware.vnum == item->vnum && ware.yang == item->yang;
    });
    // Add may change the bags, so it works on a copy. If gold or room is lacking, the copy is
    // dropped and nothing has happened.
    PracticeBelongings after = inventory.Own();
    if (gone) {
      world.Notice("[LC;Valaki gyorsabb volt: ez már elkelt.;Somebody was quicker: this is sold.]");
    } else if (after.gold < item->yang || !after.Add(InBags(*item))) {
      world.Notice("[LC;Ehhez nincs elég helyed vagy Yangod.;You don't have enough room or Yang for this.]");
      // The item stays in stock, and the open shop needs no update.
      return;
    } else {
      after.gold -= item->yang;
      inventory.Change([&](PracticeBelongings& all) { all = after; });
      told.purchase.state = "done";
      told.purchase.inventoryObserved = told.purchase.goldObserved = true;
      told.purchase.yang = item->yang;
    }
    // Reached by goods that were bought and by those that somebody else got first. item is invalid
    // from here on.
    items.erase(item);
  }
  // The open shop holds a copy of the stock. If the player has gone to another shop meanwhile,
  // that one is left alone.
  if (told.open.ready && told.open.ownerId == owner) told.open.items = items;
}

// ---- The own shop

void PracticePlayerShops::TellOwn() {
  // Copies the shop as it is now, but leaves the pending flags and the state of a request to the
  // callers.
  QzOfflineManagement& management = told.management;
  management.title = own->title;
  management.duration = own->minutes;
  management.ownReady = management.safeReady = true;
  management.ownExists = own->open;
  management.yang = own->yang;
  management.ownItems = own->Items();
  management.offerCount = static_cast<int>(own->offers.size());
  management.sold = own->sold;
  management.safeItems = own->safe;
}

bool PracticePlayerShops::Manage(int seen, int bags, const std::string& action, Bytes title, Numbers a) {
  QzOfflineManagement& management = told.management;
  if (!server.Playing() || seen != told.revision || management.Blocked()) return false;
  if (action == "owner" || action == "safe") {
    // Refers to a member of told, which outlives this call, so the timer can still clear the flag.
    bool& pending = action == "owner" ? management.ownPending : management.safePending;
    pending = true;
    ++told.revision;
    world.After(answering, [this, &pending] {
      pending = false;
      TellOwn();
      ++told.revision;
    });
    return true;
  }
  const OwnShopWork work =
      WorkInOwnShop(action, server.Character().name + '@' + FromWindows1250(title), a, world.Now());
  // Empty work means that the action was refused. The bags must also be those the client saw,
  // since numbers in the request may refer to them.
  if (!work || bags != inventory.Own().bags.revision) return false;
  management.state = "pending";
  management.action = action;
  ++management.serial;
  ++told.revision;
  world.After(answering, [this, work] {
    PracticeOwnShop shop = *own;
    PracticeBelongings after = inventory.Own();
    // Works on copies of both shop and bags, which are taken over together or not at all. Goods
    // and money thus can't change on one side alone.
    const bool done = work(shop, after);
    if (done) {
      *own = shop;
      inventory.Change([&](PracticeBelongings& all) { all = after; });
      // The work may have opened, closed or renamed the shop, which changes its stall.
      ListStalls();
    }
    told.management.state = done ? "observed" : "";
    TellOwn();
    ++told.revision;
  });
  return true;
}

void PracticePlayerShops::LetLive() {
  // Selling pauses while a request of the owner is under way, and the document is touched just
  // when LetSell reports a change.
  if (!own || told.management.Blocked() || !own->LetSell(world.Now())) return;
  // The management is refreshed if the client has been told of it before; otherwise it waits until
  // asked for.
  if (told.management.ownReady) TellOwn();
  ListStalls();
  ++told.revision;
}
