/*
 * Plays the other side of a trade. A request is answered after a while, the partner's goods are
 * laid out, and then each change or acceptance by the player makes the partner think again, until
 * the goods change hands or the trade is closed. The revision in exchange rises with every such
 * step; requests and timers carry the one they were made for and do nothing once it is out of
 * date. The player's bags stay untouched until HandOver, which changes them in one go.
 */
#include <algorithm>
#include <functional>
#include <map>
#include <set>
#include <span>

#include "companions/item_list.h"
#include "companions/practice_company.h"
#include "companions/practice_inventory.h"
#include "companions/practice_items.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "session/systems_document.h"

namespace {

using namespace practice_items;

constexpr double thinking = 1.5, answering = 0.2, looking = 0.5;  // s
constexpr float reach = 1000;                                     // cm
constexpr int slots = 24;

struct Trader {
  std::string_view name;
  // TakeBack removes from the end, so this order decides what a player who offers too little loses
  // first.
  std::vector<QzItemState> goods;  // the dearest comes last
  bool busy = false;               // until the player has asked once
};

// The list is static, so the pointer stays good for the whole run. Null means that this player
// doesn't trade.
const Trader* FindTrader(std::string_view name) {
  static const Trader traders[] = {
      {"Lili", {PracticeItemState(smallPotion, 30), PracticeItemState(pearl, 2), PracticeItemState(13002)}},
      {"Anna", {PracticeItemState(resin, 8), PracticeItemState(lifeFruit, 30)}},
      {"Bence",
       {PracticeItemState(ore, 5), PracticeItemState(strengthStone), PracticeItemState(11201)},
       true},
      {"Dorka", {PracticeItemState(arrow, 100), PracticeItemState(soulStone), PracticeItemState(2005)}}};
  const auto found = std::ranges::find(traders, name, &Trader::name);
  return found != std::end(traders) ? found : nullptr;
}

// Either of the two flags is enough to keep an item out, and so is being worn or belonging to a
// quest.
bool Allowed(const QzItemState& item) {
  return item.window == ItemWindow::carried && !(item.antiFlags & (noDropFlag | noSaleFlag)) &&
         PracticeFact(item.vnum).type != ItemType::quest;
}

// Builds a full item from what the exchange shows, for its price and for the bags. What isn't
// copied here comes from PracticeItemState.
QzItemState StateOf(const QzExchangeItem& item) {
  QzItemState state = PracticeItemState(item.vnum, item.count);
  state.sockets = item.sockets;
  state.attributes = item.attributes;
  return state;
}

QzExchangeItem InSlot(int slot, const QzItemState& item) {
  return {.slot = slot,
          .vnum = item.vnum,
          .count = item.count,
          .sockets = item.sockets,
          .attributes = item.attributes};
}

int64_t WorthOf(const std::vector<QzExchangeItem>& items) {
  int64_t worth = 0;
  for (const QzExchangeItem& item : items) worth += PriceOf(StateOf(item));
  return worth;
}

}  // namespace

// Players who have nothing else to do trade. They lay out their goods and accept when they get their worth;
// who accepts for less sees them take things back. Who rides doesn't hear any request.
class PracticeTrade : public PracticeAddition {
 public:
  explicit PracticeTrade(PracticeSession& session);
  // Emptying asked makes busy traders refuse the first request once more.
  void Enter() override {
    Clear();
    asked.clear();
  }
  void DescribeSystems(QzSystems& systems) const override { systems.exchange = exchange; }

 private:
  using Arguments = std::span<const int32_t>;

  void Clear();
  bool Ask(PracticeBeing& partner);
  void Answer();
  void Watch();
  bool MayChange(int revision) const;
  bool AddItem(Arguments item);
  bool SetGold(int revision, int64_t gold);
  bool Accept(int revision);
  bool Cancel(int revision);

  void Change(std::function<void()> offer);  // a moment later
  void Think();                              // the partner does, unless something changes meanwhile
  void Consider();
  void TakeBack();
  void HandOver();
  void Close(std::string notice);
  PracticeBeing* Partner() const;  // none: gone

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  QzExchange exchange;
  std::set<int64_t> asked;             // who has answered the player
  // HandOver compares these copies with the bags, which is how it notices that something was moved
  // or changed in the meantime. The items in exchange don't tell their cell.
  std::map<int, QzItemState> offered;  // by slot, as the player's bags hold them
};

const PartOfVillage<PracticeTrade> added;

PracticeTrade::PracticeTrade(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("trade_start", [this](Arguments a) {
    PracticeBeing* partner = Addressee(server, a);
    return partner && Ask(*partner);
  });
  // The offers' revision, that of the bags, a place there, and the slot.
  server.OnAction("trade_add", [this](Arguments a) { return a.size() == 4 && AddItem(a); });
  server.OnAction("trade_gold", [this](Arguments a) {
    // The amount comes in two halves of 32 bits, the lower first. Without the cast to unsigned, a
    // negative lower half would fill the upper one with ones; so -1 and 0 give 4294967295, and 0
    // and 1 give 4294967296.
    return a.size() == 3 && SetGold(a[0], static_cast<uint32_t>(a[1]) | int64_t(a[2]) << 32);
  });
  server.OnAction("trade_accept", [this](Arguments a) { return a.size() == 1 && Accept(a[0]); });
  server.OnAction("trade_cancel", [this](Arguments a) { return a.size() == 1 && Cancel(a[0]); });
}

// Everything starts afresh but the revision, which goes on rising, so that a Change or Think still
// waiting finds another number and lets go.
void PracticeTrade::Clear() {
  exchange = {.revision = exchange.revision + 1};
  offered.clear();
}

// The notice is a string of its own, so callers may build it from exchange.name, which Clear
// empties.
void PracticeTrade::Close(std::string notice) {
  Clear();
  world.Notice(std::move(notice));
}

// Looks the partner up anew by number each time, as the being may have gone since. Null also when
// the two are more than 1000 cm apart or the player can't act.
PracticeBeing* PracticeTrade::Partner() const {
  PracticeBeing* partner = world.Find(exchange.peer);
  const bool near = partner && glm::distance(partner->Place(world.Now()), world.hero.Place()) <= reach;
  return near && world.hero.Acts() ? partner : nullptr;
}

// ---- How it begins and ends

bool PracticeTrade::Ask(PracticeBeing& partner) {
  if (exchange.open || exchange.pending) return false;
  // The request counts as handled though it gets no answer, and exchange stays free for another
  // one.
  if (partner.kind.rides != 0) return true;
  exchange = {.revision = exchange.revision + 1, .pending = true, .peer = partner.actor.id};
  world.After(thinking, [this] { Answer(); });
  return true;
}

void PracticeTrade::Answer() {
  const PracticeBeing* partner = Partner();
  if (!partner) return Clear();
  const std::string& name = partner->actor.name;
  const Trader* trader = FindTrader(name);
  // The insertion succeeds only the first time, so Bence refuses one request and accepts the next,
  // while Lili trades at once. Someone who isn't a trader refuses every time and isn't noted in
  // asked.
  if (!trader || (asked.insert(exchange.peer).second && trader->busy))
    return Close("[LC;" + name + " most nem ér rá kereskedni.;" + name + " has no time to trade now.]");
  exchange.name = name;
  exchange.open = true;
  exchange.pending = false;
  ++exchange.revision;
  for (const QzItemState& item : trader->goods)
    exchange.peerItems.push_back(InSlot(static_cast<int>(exchange.peerItems.size()), item));
  Watch();
}

// The partner stays as long as the player does.
void PracticeTrade::Watch() {
  // This ends the chain of looks after a trade. A new trade opens 1.5 s after its request at the
  // earliest, and the old chain's last look is at most 0.5 s away, so two chains never run
  // together; looking has to stay shorter than thinking for that.
  if (!exchange.open) return;
  PracticeBeing* partner = Partner();
  if (!partner)
    return Close("[LC;Túl messze vagytok egymástól a cseréhez.;You are too far apart to go on trading.]");
  partner->Stop(world.Now());
  partner->Turn(world.hero.Place());
  // Twice the interval, so that the next look moves it on before it is due.
  partner->next = world.Now() + 2 * looking;
  world.After(looking, [this] { Watch(); });
}

bool PracticeTrade::Cancel(int revision) {
  // A change still under way doesn't prevent this, but a request that hasn't been answered yet
  // can't be cancelled.
  if (!exchange.open || revision != exchange.revision) return false;
  Clear();
  return true;
}

// ---- What the player offers

bool PracticeTrade::MayChange(int revision) const {
  return exchange.open && !exchange.pending && revision == exchange.revision && !exchange.selfAccepted &&
         !exchange.peerAccepted;
}

// Then both have to accept anew.
void PracticeTrade::Change(std::function<void()> offer) {
  exchange.pending = true;
  // A change takes two steps: from revision 7 it goes to 8 while pending, and to 9 when the offer
  // is in. The first step also voids a Think that was waiting, and a trade closed in between drops
  // the offer.
  ++exchange.revision;
  world.After(answering, [this, number = exchange.revision, offer = std::move(offer)] {
    if (number != exchange.revision) return;
    offer();
    exchange.pending = exchange.selfAccepted = exchange.peerAccepted = false;
    ++exchange.revision;
    Think();
  });
}

bool PracticeTrade::AddItem(Arguments a) {
  // The lower sixteen bits of the place are the cell.
  const QzItemState* item = inventory.Own().At(a[2] & 0xFFFF);
  if (!MayChange(a[0]) || a[1] != inventory.Own().bags.revision || !item || a[3] < 0 || a[3] >= slots ||
      offered.contains(a[3]))
    return false;
  // A cell can be offered once, or the same things would count twice towards the worth.
  if (!Allowed(*item) ||
      std::ranges::any_of(offered, [&](const auto& each) { return each.second.cell == item->cell; }))
    return server.Deny("[LC;Ezt nem ajánlhatod fel.;You can't offer this.]");
  // Takes copies, as the bags may change before the offer is put in.
  Change([this, slot = a[3], item = *item] {
    offered[slot] = item;
    exchange.selfItems.push_back(InSlot(slot, item));
  });
  return true;
}

// The new amount replaces the earlier one and isn't added to it. As it has to be at least 1, gold
// once offered can't go back to nothing within the same trade.
bool PracticeTrade::SetGold(int revision, int64_t gold) {
  if (!MayChange(revision)) return false;
  if (gold < 1 || gold > inventory.Own().gold)
    return server.Deny("[LC;Nincs ennyi Yangod.;You don't have that much Yang.]");
  Change([this, gold] { exchange.selfGold = gold; });
  return true;
}

// The player may accept before the partner or after; either way the partner's next thought settles
// it.
bool PracticeTrade::Accept(int revision) {
  if (!exchange.open || exchange.pending || exchange.selfAccepted || revision != exchange.revision)
    return false;
  exchange.selfAccepted = true;
  ++exchange.revision;
  Think();
  return true;
}

// ---- What the partner makes of it

void PracticeTrade::Think() {
  world.After(thinking, [this, number = exchange.revision] {
    if (number == exchange.revision) Consider();
  });
}

void PracticeTrade::Consider() {
  // Equal worth is enough. With enough offered, the partner accepts, or hands over if the player
  // already has; with too little, the partner takes goods back if the player has accepted, and
  // otherwise waits for a better offer.
  const bool enough = exchange.selfGold + WorthOf(exchange.selfItems) >= WorthOf(exchange.peerItems);
  if (!enough) return exchange.selfAccepted ? TakeBack() : void();
  if (exchange.selfAccepted) return HandOver();
  exchange.peerAccepted = true;
  ++exchange.revision;
}

void PracticeTrade::TakeBack() {
  // If the goods are worth 100, 300 and 500 and the offer is 400, the last one goes and the rest,
  // worth just 400, stays. For an offer of 50 all of them go, and the trade is closed.
  const int64_t worth = exchange.selfGold + WorthOf(exchange.selfItems);
  while (WorthOf(exchange.peerItems) > worth) exchange.peerItems.pop_back();
  if (exchange.peerItems.empty())
    return Close("[LC;" + exchange.name + " ennyiért nem cserél.;" + exchange.name +
                 " wants more than that.]");
  // The player accepted another set of goods, so they have to agree to this one anew.
  exchange.selfAccepted = false;
  ++exchange.revision;
  Think();
}

void PracticeTrade::HandOver() {
  // All is tried on a copy, so that a return halfway leaves the real bags as they were.
  PracticeBelongings after = inventory.Own();
  for (const auto& [slot, item] : offered) {
    const QzItemState* there = after.At(item.cell);
    if (!there || *there != item || after.gold < exchange.selfGold)
      return Close("[LC;A felajánlott dolgok már nincsenek nálad.;You no longer have what you offered.]");
    // What the player gives is taken out before the partner's goods come in, so its cells are free
    // for them.
    after.Take(item.cell, item.count);
  }
  after.gold -= exchange.selfGold;
  for (const QzExchangeItem& item : exchange.peerItems)
    if (!after.Add(StateOf(item)))
      return Close("[LC;Nincs elég hely a leltáradban a cseréhez.;Your bags have no room for the trade.]");
  inventory.Change([&](PracticeBelongings& own) { own = after; });
  Clear();
}
