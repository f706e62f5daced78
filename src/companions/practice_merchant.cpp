/*
 * Runs the shops of the village's merchants on top of their conversations. Choosing to see the
 * goods remembers the villager, and Shop then builds the tabs anew from that villager's race
 * whenever it is asked. Buy and Take both go through Agree, which lets one deal at a time through
 * and carries it out a moment later inside a change of the inventory. A request must name the
 * revision that the client last saw, and opening a shop or finishing a deal raises it. Whether the
 * shop is open isn't stored but follows from the distance and the hero's state.
 */
#include <functional>
#include <string>

#include "commerce/shop_grid.h"
#include "companions/goods_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "engine/json/record.h"
#include "engine/text/numbers.h"
#include "session/shop_document.h"

namespace {

using namespace practice_goods;

constexpr float earshot = 600;     // cm
constexpr double answering = 0.2;  // s
// A thing worth 10 is offered at 40 and bought back at 10.
constexpr int profit = 4;          // times what is paid for the same thing

constexpr MerchantOffer fineWeapons[] = {{13}, {1003}, {2003}, {3003}, {5003}, {7003},
                                         {16}, {1006}, {2006}, {3006}, {5006}, {7006}};
constexpr MerchantOffer fineArmour[] = {{11203}, {11213}, {12203}, {13003}, {14003}, {15003},
                                        {16003}, {17003}, {11206}, {11216}, {12206}, {13006},
                                        {14006}, {15006}, {16006}, {17006}};
constexpr int weaponMerchant = 9001, armourMerchant = 9002, generalMerchant = 9003;  // races

// As many cells lie from one row of a tab to the next as its highest things need.
QzShopTab Tab(int number, std::string name, std::span<const MerchantOffer> offers, int rowHeight,
              int64_t gold) {
  // The balance is the gold at the moment of asking, since tabs are built for each answer and not
  // kept.
  QzShopTab tab{.name = std::move(name), .currencyKnown = true, .balance = gold};
  constexpr int columns = QzPcShopGrid::columns;
  for (int i = 0; i < int(offers.size()); ++i) {
    const auto& [vnum, bundle, bulk] = offers[size_t(i)];
    tab.items.push_back(
        {.position = QzPcShopGrid::tabPositions * number + columns * rowHeight * (i / columns) + i % columns,
         .vnum = vnum,
         .count = bundle,
         .price = profit * bundle * PracticeWorth(vnum),
         .bulkAllowed = bulk,
         .sockets = {0, 0, 0}});
  }
  return tab;
}

// Each language gets the amount in its own way of writing numbers.
std::string Receipt(std::string hungarian, std::string english, int64_t yang) {
  return "[LC;" + hungarian + ' ' + Whole(yang, hungarianNumbers) + " Yangért.;" + english + " for " +
         Whole(yang, englishNumbers) + " Yang.]";
}

}  // namespace

// The village's merchant sells remedies and gear, and buys what players bring. The shop is open while one
// stands near.
class PracticeMerchant : public PracticeAddition {
 public:
  explicit PracticeMerchant(PracticeSession& session);
  void Enter() override {
    merchant = 0;
    busy = false;
  }

 private:
  using Deal = std::function<std::string(PracticeBelongings& own)>;  // tells what came of it

  void Open(int64_t villager);
  bool IsOpen() const;
  QzShop Shop() const;
  bool Buy(int seen, int position, int requested);
  bool Take(int seen, int bags, int cell, int64_t vnum, int64_t count);
  bool Agree(int seen, Deal deal);

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  // 0 when there is nobody. It stays set when the player walks away, so coming back into earshot
  // opens the same shop again.
  int64_t merchant = 0;  // who is talked to
  // Raised by Open and by each finished deal, so that a request made from an older view is turned
  // down.
  int revision = 1;
  // True from an accepted deal until it is carried out; the shop tells it as not ready.
  bool busy = false;
  // What came of the last deal, success or not. It is told only while the shop is open.
  std::string message;
};

const PartOfVillage<PracticeMerchant> added;

PracticeMerchant::PracticeMerchant(PracticeSession& session) : PracticeAddition(session) {
  server.On("shop", [this] { return WriteRecord(Shop()); });
  server.On("buyShop", [this](int32_t seen, int32_t position) { return Buy(seen, position, 1); });
  // The second number isn't used; the position alone finds the offer.
  server.On("buyShopBulk", [this](int32_t seen, int32_t, int32_t position, int32_t requested) {
    return Buy(seen, position, requested);
  });
  server.On("sellShop", [this](int32_t seen, int32_t bags, int32_t cell, int64_t vnum, int64_t count) {
    return Take(seen, bags, cell, vnum, count);
  });
  auto& stories = server.Get<PracticeStories>();
  stories.Greets("Kalmár", {"Kalmár vagyok, és nálam minden kapható. Na jó, majdnem minden. Nézz körül!",
                            "I'm the merchant, and I have everything. Well, nearly. Look around!"});
  stories.Greets("Vegyeskereskedő",
                 {"Ital, gyümölcs, könyv, láda: ami kell, az van. Ami nincs, az nem is kell.",
                  "Potions, fruit, books, chests: I have what you need. You don't need the "
                  "rest."});
  stories.Greets("Fegyverkereskedő", {"Csak a markolatánál fogd meg! Mind éles.",
                                      "Only take it by the grip! All of them are sharp."});
  stories.Greets("Fegyverzetkereskedő", {"Egy jó vért többet ér, mint tíz orvosság. Próbáld fel!",
                                         "Good armour is worth more than ten remedies. Try it on!"});
  // The reference to the stories outlives this constructor because the session hands it out. The
  // partner is asked for when the choice is made, not here.
  for (const char* merchant : {"Kalmár", "Vegyeskereskedő", "Fegyverkereskedő", "Fegyverzetkereskedő"})
    stories.Add({.who = merchant,
                 .choice = {"Mutasd az árudat!", "Show me your goods!"},
                 .follows = [this, &stories] { Open(stories.Partner()); }});
  server.On("closeShop", [this] {
    merchant = 0;
    return true;
  });
}

void PracticeMerchant::Open(int64_t villager) {
  merchant = villager;
  message.clear();
  ++revision;
}

bool PracticeMerchant::IsOpen() const {
  // The villager is looked up each time, so the shop also closes when he is no longer there.
  const PracticeBeing* being = merchant ? world.Find(merchant) : nullptr;
  return being && world.hero.Acts() && world.Reaches(*being, earshot);
}

QzShop PracticeMerchant::Shop() const {
  const PracticeBelongings& own = inventory.Own();
  QzShop shop{.revision = revision, .inventoryRevision = own.bags.revision, .open = IsOpen(), .ready = !busy};
  // A closed shop tells its revisions but has no tabs, and so Buy finds nothing in it.
  if (!shop.open) return shop;
  shop.message = message;
  // IsOpen has just found this being, so the lookup needs no check of its own.
  const int race = world.Find(merchant)->kind.race;
  if (race == weaponMerchant)
    shop.tabs = {Tab(0, "[LC;Fegyverek;Weapons]", fineWeapons, 3, own.gold)};
  else if (race == armourMerchant)
    shop.tabs = {Tab(0, "[LC;Vértek;Armour]", fineArmour, 3, own.gold)};
  else
    shop.tabs = {Tab(0, "[LC;Vegyesáru;Goods]", remedies, 1, own.gold)};
  // The three specialists have one tab each; for any other race the gear follows the remedies as a
  // second tab.
  if (race != weaponMerchant && race != armourMerchant && race != generalMerchant)
    shop.tabs.push_back(Tab(1, "[LC;Felszerelés;Equipment]", gear, 3, own.gold));
  return shop;
}

// The bags change a moment later.
bool PracticeMerchant::Agree(int seen, Deal deal) {
  // While a deal is waiting, a second request is refused, so a double click doesn't buy twice.
  if (!IsOpen() || seen != revision || busy) return false;
  busy = true;
  world.After(answering, [this, deal = std::move(deal)] {
    busy = false;
    // Raised even if the deal then fails, because the message has changed and the client needs a
    // new view.
    ++revision;
    inventory.Change([&](PracticeBelongings& own) { message = deal(own); });
  });
  return true;
}

bool PracticeMerchant::Buy(int seen, int position, int requested) {
  for (const QzShopTab& tab : Shop().tabs)
    for (const QzShopItem& offer : tab.items) {
      // Gives no cost for an amount that the offer doesn't allow, and the offer is then passed
      // over.
      const auto cost = QzPcShopGrid::TryCost(offer, requested);
      if (offer.position != position || !cost) continue;
      // Only a bulk offer follows the requested number; others come in their fixed bundle.
      const QzItemState item = PracticeItemState(offer.vnum, offer.bulkAllowed ? requested : offer.count);
      // Item and cost are copied, since the tabs that they come from are gone when the deal runs.
      return Agree(seen, [item, cost = *cost](PracticeBelongings& own) -> std::string {
        // Checked when the deal runs and not when it is asked for, as the gold may have changed in
        // between.
        if (own.gold < cost) return "[LC;Ehhez nincs elég Yangod.;You don't have enough Yang for this.]";
        // The thing is added before the gold is taken, so full bags cost the player nothing.
        if (!own.Add(item)) return "[LC;A leltárad megtelt.;Your inventory is full.]";
        own.gold -= cost;
        return Receipt("Megvetted", "Bought", cost);
      });
    }
  return false;
}

bool PracticeMerchant::Take(int seen, int bags, int cell, int64_t vnum, int64_t count) {
  // The cell number means something only for the bags that the client saw, hence the check of
  // their revision. They may still change before the deal runs, so the deal looks at the cell
  // again.
  return bags == inventory.Own().bags.revision && Agree(seen, [=](PracticeBelongings& own) -> std::string {
           const QzItemState* item = own.At(cell);
           if (!item || item->vnum != vnum || count > item->count || (item->antiFlags & noSaleFlag))
             return "[LC;Ezt a kereskedő nem veszi meg.;The merchant doesn't buy this.]";
           const int64_t paid = count * PracticeWorth(vnum);
           own.gold += paid;
           own.Take(cell, count);
           return Receipt("Eladtad", "Sold", paid);
         });
}
