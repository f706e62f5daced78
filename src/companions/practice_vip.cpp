/*
 * Sells a membership for dragon coins, exchanges seals for treasures at Uriel's archive and takes
 * members to farms. A request is checked at once and carried out a little later through
 * world.After; the outcome of a purchase shows in account, whose revision rises. The archive needs
 * an order: Show opens it, Count tells the balance and raises a token, and Exchange wants that
 * token. The membership itself is kept with the account's data, while the state in this class
 * starts anew with each world.
 */
#include <algorithm>
#include <span>

#include "commerce/account_policy.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/practice_mall_storage.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "session/systems_document.h"

namespace {

using Policy = QzAccountPolicy267;

constexpr int pirateRace = 20094;
constexpr float earshot = 2000;                                 // cm
constexpr double looking = 0.3, selling = 1.2, boarding = 1.2;  // s
// What Join leaves in vipResult when a sale fails; 0 means that it went through.
constexpr int unavailable = 4, tooPoor = 5;                     // results
constexpr int64_t loan = 50'000;                                // dragon coins

// level is the least that the hero needs. Farms may share a place, as 358, 359 and 361 do.
struct Farm {
  int id, level;
  Vec2 place;
};
constexpr Farm farms[] = {{358, 400, {huntX, huntY}},
                          {359, 450, {huntX, huntY}},
                          {360, 450, {coveX, coveY}},
                          {361, 500, {huntX, huntY}}};

}  // namespace

// Sells membership that lasts, gives Uriel's old treasures for seals, and takes members to the farms.
class PracticeVip : public PracticeAddition {
 public:
  explicit PracticeVip(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override { systems.account267 = account; }

 private:
  using Arguments = std::span<const int32_t>;

  PracticeMembership& Mine() const { return server.OfAccount<PracticeMembership>(); }
  void Begin();
  bool Tell();
  bool Join(int revision, int price);
  void Show(int64_t uriel);
  bool Count(int npc);
  bool Exchange(int npc, int token, int reward);
  bool Sail(int64_t pirate, int farm);
  void Explain();

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeMallStorage& warehouse = server.Get<PracticeMallStorage>();
  PracticeStories& stories = server.Get<PracticeStories>();
  QzAccount267 account;
  int64_t epoch = 0;  // of the world that it is told in
};

const PartOfVillage<PracticeVip> added;

PracticeVip::PracticeVip(PracticeSession& session) : PracticeAddition(session) {
  server.OnWorldAction("account_status267", [this](Arguments a) { return a.empty() && Tell(); });
  server.OnWorldAction("account_buy267", [this](Arguments a) { return a.size() == 2 && Join(a[0], a[1]); });
  server.OnWorldAction("archive_status267", [this](Arguments a) { return a.size() == 1 && Count(a[0]); });
  server.OnWorldAction("archive_buy267",
                       [this](Arguments a) { return a.size() == 3 && Exchange(a[0], a[1], a[2]); });
  server.OnWorldAction("farm_enter267", [this](Arguments a) { return a.size() == 2 && Sail(a[0], a[1]); });
  stories.Add({.who = "Uriel",
               .choice = {"Mutasd a régi kincseidet!", "Show me your old treasures!"},
               .follows = [this] { Show(stories.Partner()); }});
  stories.Greets("Kloé",
                 {"Ahoj! A hajóm gyors, a kutyáim vadak. Csak tagokat viszek, azokat messzire.",
                  "Ahoy! My ship is fast and my hounds are wild. I only take members, but those far."});
  stories.Add({.who = "Kloé",
               .choice = {"Mi az az örökös VIP?", "What is a permanent VIP?"},
               .follows = [this] { Explain(); }});
}

void PracticeVip::Enter() { Begin(); }

// What opens by itself counts anew in each world.
void PracticeVip::LetLive() {
  if (epoch != world.hero.Epoch()) Begin();
}

void PracticeVip::Begin() {
  epoch = world.hero.Epoch();
  // Everything else falls back to its defaults, so the client has to ask for its status again. The
  // revision goes on, which outdates requests from the world before.
  account = {.revision = account.revision + 1, .price = Policy::price, .normalPrice = Policy::normalPrice};
}

// Returning true only says that the question was taken; the answer shows in account 0.3 s later.
bool PracticeVip::Tell() {
  world.After(looking, [this] {
    account.vipKnown = true;
    account.vipActive = Mine().active;
    ++account.revision;
  });
  return true;
}

bool PracticeVip::Join(int revision, int price) {
  // The client sends back the price it was shown, and the sale is refused if that isn't the price
  // asked here.
  if (revision != static_cast<int32_t>(account.revision) || price != Policy::price || !Policy::Vip(account))
    return false;
  account.vipPending = true;
  // Turns away a second purchase that was sent with the same revision.
  ++account.revision;
  world.After(selling, [this] {
    int64_t& coins = server.OfAccount<PracticeCoins>().dragon;
    account.vipPending = false;
    // Checked only now, since the hero may have spent coins or become unable to act in the 1.2 s
    // since the request.
    account.vipResult = !world.hero.Acts() ? unavailable : coins < Policy::price ? tooPoor : 0;
    if (account.vipResult == 0) {
      // coins is a reference, so this takes the price out of the account's own purse.
      coins -= Policy::price;
      Mine().active = account.vipActive = true;
    }
    ++account.revision;
  });
  return true;
}

void PracticeVip::Explain() {
  if (Mine().active)
    return stories.Say(
        {.text = {"Te már tag vagy! Gyere 400-as szinten, és elviszlek a farmokra.",
                  "But you are a member! Come at level 400, and I'll take you to the farms."}});
  stories.Say(
      {.text =
           {"Aki egyszer megveszi, örökre az, minden karakterével: erősebb, többet talál, és tíz embert "
            "bárhonnan elér. 50 000 SÉ az ára. Ha szűkében vagy, kisegítelek, egyszer.",
            "Who buys it once has it for good, with every character: more strength, more loot, and ten "
            "people who answer from anywhere. It costs 50,000 SÉ. If you're short, I'll help you out, once."},
       .choices = {{{"Kisegítenél?", "Would you help me out?"},
                    [this] {
                      // exchange returns the old value: false the first time, which goes on to the
                      // loan, and true from then on.
                      if (std::exchange(Mine().borrowed, true))
                        return stories.Say({.text = {"Egyszer, azt mondtam!", "Once, I said!"}});
                      server.OfAccount<PracticeCoins>().dragon += loan;
                      stories.Say({.text = {"Nesze, 50 000 SÉ. A tenger úgyis visszahozza.",
                                            "Here, 50,000 SÉ. The sea will bring it back anyway."}});
                    }},
                   {{"Majd meggondolom.", "I'll think about it."}}}});
}

// ---- Uriel's archive

void PracticeVip::Show(int64_t uriel) {
  account.archiveNpc = static_cast<int>(uriel);
  // The balance counts as unknown until Count has looked.
  account.archiveKnown = false;
  ++account.archiveOpenSerial;
  ++account.revision;
}

bool PracticeVip::Count(int npc) {
  // Only the archive that Show opened last may be counted, and 0 is refused even if archiveNpc is
  // 0 as well.
  if (npc != account.archiveNpc || npc == 0) return false;
  world.After(looking, [this] {
    account.archiveKnown = true;
    account.archiveBalance = static_cast<int>(inventory.Own().Count(practice_items::elementSeal));
    // A trade needs the latest token, so the balance has to be told before it.
    ++account.archiveToken;
    ++account.revision;
  });
  return true;
}

bool PracticeVip::Exchange(int npc, int token, int reward) {
  const PracticeBeing* uriel = world.Find(npc);
  // reward counts from 1 in the request but from 0 in the policy: reward 3 is Rewards[2].
  if (npc != account.archiveNpc || token != static_cast<int32_t>(account.archiveToken) ||
      !Policy::Archive(account, reward - 1))
    return false;
  if (!uriel || !world.Reaches(*uriel, earshot))
    return server.Deny("[LC;Uriel túl messze van.;Uriel is too far away.]");
  account.archivePending = true;
  ++account.revision;
  world.After(selling, [this, choice = reward - 1] {
    const int cost = Policy::Cost(choice);
    inventory.Change([&](PracticeBelongings& own) {
      // The order matters: the seals are counted, then the item is stored, and only then are the
      // seals taken. With too few seals or a storage that refuses, nothing is paid.
      if (own.Count(practice_items::elementSeal) >= cost &&
          warehouse.Store(PracticeItemState(Policy::Rewards[size_t(choice)].item)))
        own.TakeAll(practice_items::elementSeal, cost);
    });
    account.archivePending = false;
    account.archiveBalance = static_cast<int>(inventory.Own().Count(practice_items::elementSeal));
    // Changes whether or not the trade succeeded, so the next one needs the token that goes with
    // this balance.
    ++account.archiveToken;
    ++account.revision;
  });
  return true;
}

// ---- The farms

bool PracticeVip::Sail(int64_t pirate, int id) {
  const PracticeBeing* being = world.Find(pirate);
  // An id that isn't in the table gives std::end, which is turned away before farm is read.
  const Farm* farm = std::ranges::find(farms, id, &Farm::id);
  // Membership is read from the account's data, so it counts even before the client has asked for
  // its status.
  if (farm == std::end(farms) || !Mine().active || !world.hero.Acts()) return false;
  if (!being || being->kind.race != pirateRace || !world.Reaches(*being, earshot))
    return server.Deny("[LC;Kloé túl messze van.;Kloé is too far away.]");
  // Level 450 is enough for 358, 359 and 360, but not for 361.
  if (world.hero.Actor().level < farm->level)
    return server.Deny("[LC;Ehhez még nem vagy elég erős.;You aren't strong enough for this yet.]");
  world.After(boarding, [this, place = farm->place] {
    // The hero has to be able to act at departure as well, not just when asking.
    if (world.hero.Acts()) server.Travel(place);
  });
  return true;
}
