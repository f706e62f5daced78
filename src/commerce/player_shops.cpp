/*
 * Keeps the newest record of players' shops, sends the player's requests about them and finds out
 * what came of each. Poll reads the document and follows what the player waits to see; Observe
 * follows purchases and changes to the own shop. Requests carry the revision they were based on,
 * and setting nextRead to 0 makes the next Poll read at once. `told` is null without a connection
 * or a readable document, so nearly everything here checks it first. `versions` counts the
 * accepted snapshots and shows whether an answer is newer than its request.
 */
#include "commerce/player_shops.h"

#include <algorithm>

#include "commerce/player_shop_rules.h"
#include "commerce/shop_plan.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/read_panel.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

using Own = QzOfflineManagement;

// What its owner does with a shop. The server has its own words for how that went, but what it tells of the
// shop shows whether it was done.
struct OwnChange {
  std::string_view action, hungarian, english;
  // Compares the shop at the time of the request with the newest one and tells whether the change
  // can be seen in it.
  bool (*shows)(const Own& before, const Own& now);
};

namespace {

constexpr double readingPause = 0.2;  // s between two readings
constexpr double patience = 8;        // s; then it takes long to change something
constexpr double unseen = 6;          // s left to answer; a flag that went up must have come down unseen

// True while the server works on any of the four views: list, opened shop, own shop or safebox.
bool Pending(const QzOfflineSnapshot& shops) {
  const QzOfflineManagement& own = shops.management;
  return shops.listPending || shops.openPending || own.ownPending || own.safePending;
}

// Manage looks the action up here and ToChange uses the test, so each action that can reach Manage
// needs its row.
constexpr OwnChange changes[] = {
    {"create", "Megnyílt a boltod.", "Your shop is open.",
     [](const Own&, const Own& now) { return now.ownExists; }},
    {"add", "A tárgy a boltodba került.", "The item is in your shop.",
     [](const Own& before, const Own& now) { return now.ownItems.size() > before.ownItems.size(); }},
    {"rename", "A boltod új nevet kapott.", "Your shop has its new name.",
     [](const Own& before, const Own& now) { return now.title != before.title; }},
    {"price", "Az új ár érvényes.", "The new price counts.",
     [](const Own& before, const Own& now) {
       // With an equal number of items a difference must lie in an item itself; one added or
       // removed would change the size.
       return now.ownItems.size() == before.ownItems.size() && now.ownItems != before.ownItems;
     }},
    {"remove", "A tárgy a bolti széfbe került.", "The item is in your shop's safebox.",
     [](const Own& before, const Own& now) { return now.ownItems.size() < before.ownItems.size(); }},
    {"close_own", "A boltod bezárt. Ami benne volt, a bolti széfben van.",
     "Your shop is closed. What was in it is in its safebox.",
     [](const Own&, const Own& now) { return !now.ownExists; }},
    {"take_yang", "A Yang nálad van.", "You have the Yang.",
     [](const Own& before, const Own& now) { return now.yang < before.yang; }},
    {"take_item", "A tárgy a leltáradban van.", "The item is in your inventory.",
     [](const Own& before, const Own& now) { return now.safeItems.size() < before.safeItems.size(); }},
};

}  // namespace

// ---- What the server tells

void PlayerShops::Poll() {
  const double now = game.GetEngine().clock.Now();
  // At most five readings a second, unless something has set nextRead to 0.
  if (game.offline || now < nextRead) return;
  nextRead = now + readingPause;
  // A document that can't be read takes both records away, but ObserveView still runs, so a view
  // that is awaited can still come to its end.
  try {
    Read();
  } catch (const std::exception& failure) {
    LogWarning("QZ_SHOP197_WORLD_UNAVAILABLE " + KindOf(failure));
    told = nullptr;
    city = nullptr;
  }
  ObserveView();
}

// One document holds both records.
void PlayerShops::Read() {
  std::string newest = game.session->ReadOfflineShop();
  if (newest == text) return;
  // Kept before it is parsed: if that fails, the same text isn't parsed and logged again at the
  // next reading.
  text = std::move(newest);
  const auto shops = ReadPanel<QzOfflineSnapshot>(text);
  city = ReadPanel<QzShopWorld197>(text);
  // The city's record may be new while the shops are the same. Then `versions` stays, and with it
  // the key of an open review.
  if (told && *told == *shops) return;
  // Was open, and is now neither open nor being opened. A lost connection doesn't count as
  // closing.
  const bool closed =
      told && told->open.ready && shops->connected && !shops->open.ready && !shops->openPending;
  // The player hears of it only if it is unexpected: not after leaving, while waiting for another
  // view or during a transaction.
  if (closed && !left && !view.Waiting() && !Checks())
    SetMessage(LL("Ez a bolt közben bezárt.", "This shop has just closed."));
  told = shops->connected ? shops : nullptr;
  ++versions;
}

// Until the server has closed it, it still tells of what the player has left.
const QzOfflineOpen* PlayerShops::Opened() const {
  return told && told->open.ready && !left ? &told->open : nullptr;
}

const QzShopWorld197* PlayerShops::City() const {
  return city && QzShopPolicy197::Fresh(*city, game.state.get()) ? city.get() : nullptr;
}

void PlayerShops::ForgetWorld() {
  // Without this, an unchanged document would count as already read and `told` would stay null.
  text.clear();
  told = nullptr;
  city = nullptr;
  nextRead = 0;
  view.Forget();
  silent = left = false;
  purchase.ForgetWorld();
  change.ForgetWorld();
}

// ---- What the player looks at

bool PlayerShops::Waits() const { return view.Waiting() || (told && Pending(*told) && !silent); }

// `known`: the player has that before them, and reads on until the server's own flag is up. `flagged`: it
// raises one while it is at it.
void PlayerShops::View(bool known, bool flagged) {
  nextRead = 0;
  // What is known stays on the screen and isn't waited for, unless the server was silent before.
  if (known && !silent) return;
  viewedVersion = versions;
  // Where no flag is to be expected, as for "close", a newer version alone is enough for an
  // answer.
  begun = !flagged;
  silent = false;
  view.Begin(game, {.uncertain = std::string(LL("A szerver nem válaszolt. Frissítsd a bolti adatokat.",
                                                "The server didn't answer. Refresh the shop information."))});
}

// Until its flag was up, the server tells of what was before.
void PlayerShops::ObserveView() {
  const bool pending = told && Pending(*told);
  // The server is busy with a view that nothing here waits for, so the waiting begins now.
  if (pending && !view.Waiting() && !silent) View(false);  // it was asked for before
  begun |= pending || view.Left(game) < unseen;
  // All three are needed: the flag is down, it was up or may have been missed, and the snapshot is
  // newer than the request. Without the last, the old data would pass for the answer.
  const bool answered = told && !pending && begun && versions != viewedVersion;
  const auto result =
      view.Observe(game, answered ? ServerRequest::Answer::Confirmed : ServerRequest::Answer::None);
  // Once the time has run out, silence lasts until an answer does come or View begins anew.
  silent = !answered && (silent || result == ServerRequest::Result::Uncertain);
}

bool PlayerShops::Browse(std::string_view action, int64_t owner) {
  if (game.offline || !told || !game.session->OfflineShopAction(told->revision, action, LowBits(owner)))
    return false;
  const bool opens = action == "open", closes = action == "close";
  // Opening the shop that is already open counts as known, and so does the list when it is ready.
  View(opens ? Opened() && Opened()->ownerId == owner : told->listReady, !closes);
  // After View, whose argument asks Opened(), which depends on `left`. "close" sets it, "open"
  // clears it and "list" keeps it.
  left = closes || (left && !opens);
  return true;
}

void PlayerShops::Leave() {
  if (game.offline || !told) return;
  // Set whatever becomes of the request, so the shop disappears at once. No view begins, as the
  // player isn't waiting for anything.
  left = true;
  game.session->OfflineShopAction(told->revision, "close", 0);
  nextRead = 0;
}

bool PlayerShops::Open(int64_t owner) { return Browse("open", owner) || TellClosed(); }

bool PlayerShops::Visit(int64_t vid, bool again) {
  const QzShopWorld197* here = City();
  if (game.offline || !here) return false;
  // Goes by the revision of the city's record, not that of the shop snapshot, because the id comes
  // from there.
  if (!game.session->OfflineShopAction(here->entityRevision, "click", LowBits(vid))) return TellClosed();
  View(again);
  left = false;
  return true;
}

bool PlayerShops::TellClosed() {
  SetMessage(LL("A bolt most nem nyitható meg. Várj egy pillanatot, majd koppints újra.",
                "The shop cannot open yet. Wait briefly and tap again."));
  return false;
}

// For "owner" or "safe". The inventory may be missing, and 0 then stands for its revision;
// changes, by contrast, need it.
bool PlayerShops::Ask(std::string_view what) {
  if (game.offline || !told) return false;
  const int bags = game.inventory ? game.inventory->revision : 0;
  if (!game.session->OfflineManage(told->revision, bags, what, {}, {})) {
    SetMessage(LL("Most nem kérhető le. Várj egy pillanatot, majd frissítsd.",
                  "It can't be asked for now. Wait a moment, then refresh."));
    return false;
  }
  SetMessage(LL("Szerverválaszra várunk…", "Waiting for the server…"));
  View(what == "owner" ? told->management.ownReady : told->management.safeReady);
  return true;
}

// ---- What the player changes

bool PlayerShops::Blocked() const { return told && (told->purchase.Blocked() || told->management.Blocked()); }

// A request waits from the moment it is sent; Blocked() covers what the server itself still has in
// hand.
bool PlayerShops::Checks() const { return purchase.Waiting() || change.Waiting() || Blocked(); }

bool PlayerShops::MayChange() const {
  return !game.offline && told && game.inventory && !Waits() && !Checks() &&
         purchase.MayAsk(told->revision) && change.MayAsk(told->revision);
}

std::optional<std::string> PlayerShops::Key() const {
  if (!MayChange() || !game.state || !game.state->main) return {};
  std::string key;
  // Character 7 in world 3 with 5000 Yang at version 42 gives "7:3:5000:42:". The colons keep 1
  // and 23 apart from 12 and 3.
  for (const int64_t part : std::initializer_list<int64_t>{game.state->main->id, game.state->worldEpoch,
                                                           game.state->gold, versions})
    key += std::to_string(part) + ':';
  return key;
}

void PlayerShops::Changes(ServerRequest& request, std::string done) {
  request.Begin(game, {.confirmed = std::move(done)}, told->revision);
  // From here Unsure counts its patience.
  changedAt = game.GetEngine().clock.Now();
  nextRead = 0;
}

void PlayerShops::HasBought(const QzOfflineItem& item) {
  // Has to be noted before a reading brings the answer, which ToPurchase knows by another serial.
  purchaseSerial = told->purchase.serial;
  Changes(purchase,
          Phrase(LL("Megvetted: {} ×{}", "Bought: {} ×{}"), game.items->ItemName(item.vnum), item.count));
}

bool PlayerShops::Manage(const QzMobileShopPlan& plan) {
  if (!MayChange() || !game.session->OfflineManage(told->revision, game.inventory->revision, plan.action,
                                                   plan.title, plan.arguments))
    return false;
  // Copied before the next reading, so it still shows the shop as it was before the change.
  ownBefore = told->management;
  changing = FindIn(changes, plan.action, &OwnChange::action);
  Changes(change, std::string(LL(changing->hungarian, changing->english)));
  return true;
}

// It may take the server long to find out what came of something. The player hears that once, and at last
// what it was.
bool PlayerShops::Unsure() {
  const auto unsure = [](const auto& record) { return record.state == "uncertain"; };
  // A change still blocked after 8 seconds counts as unsure even if the server hasn't said so.
  const bool late = Blocked() && game.GetEngine().clock.Now() >= changedAt + patience;
  const bool now = late || (told && (unsure(told->purchase) || unsure(told->management)));
  if (now && !toldUnsure)
    SetMessage(LL("A szerver még ellenőrzi, mi lett a bolti műveletből. Ne ismételd meg.",
                  "The server still checks what came of it. Don't repeat it."));
  // Remembering it keeps the message from being repeated in each frame; once things are clear
  // again, a later case is told anew.
  return toldUnsure = now;
}

void PlayerShops::Observe() {
  // While the outcome is open, neither request is given an answer, so none can be reported too
  // early.
  if (Unsure() || Blocked()) return;
  purchase.Observe(game, ToPurchase());
  change.Observe(game, ToChange());
}

ServerRequest::Answer PlayerShops::ToPurchase() const {
  using enum ServerRequest::Answer;
  if (!told || told->purchase.serial == purchaseSerial) return None;
  const bool paid = told->purchase.goldObserved;
  // Gold and inventory must agree: both changed means bought, neither means refused, and only one
  // leaves it uncertain.
  if (told->purchase.inventoryObserved != paid) return Uncertain;
  return paid ? Confirmed : Refused;
}

ServerRequest::Answer PlayerShops::ToChange() const {
  using enum ServerRequest::Answer;
  if (!changing || !told || told->management.serial == ownBefore.serial) return None;
  const Own& now = told->management;
  // The shop itself can confirm what the state doesn't: three items before and after, one with
  // another price, confirm "price".
  if (now.state == "observed" || changing->shows(ownBefore, now)) return Confirmed;
  // Nothing changed and no state given means refused; any other state leaves it uncertain.
  return now.state.empty() ? Refused : Uncertain;
}
