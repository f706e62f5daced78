/*
 * Keeps a character's progress in a campaign of daily gifts with a free and a paid track, and
 * answers the journal desk's requests to claim a gift or unlock the paid track. Tell builds the
 * document that is shown, and Claim judges by that same document. Progress belongs to the
 * character and is looked up on Enter, while the coins belong to the account. Claim and Unlock
 * return an empty text on success, otherwise the reason for refusing.
 */
#include "companions/practice_chronicle.h"

#include "companions/goods_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "quests/progression_policy.h"

namespace {

using namespace practice_items;

constexpr int campaign = 12, premiumPrice = 7500;           // of the latter, dragon coins
// 200,000 s are two days of 86,400 s and 27,200 s more, so the third day is running at the start.
constexpr int64_t began = 1'700'000'000, passed = 200'000;  // s; since then, when the program starts
// Three fallen monsters fill the task: 1488 + 3 * 4 = 1500.
constexpr int monstersWanted = 1500, monstersBefore = 1488, dogCounts = 4;

}  // namespace

const PartOfVillage<PracticeChronicle> added;

PracticeChronicle::PracticeChronicle(PracticeSession& session)
    : PracticeAddition(session), inventory(server.Get<PracticeInventory>()) {
  auto& desk = server.Get<PracticeJournalDesk>();
  desk.OfferNews("journal_gift_status", journal);
  desk.Offer("journal_gift_claim", journal, 2, [this](auto a) { return Claim(a[0], a[1]); });
  desk.Offer("journal_gift_premium", journal, 1,
             [this](auto a) { return a[0] == campaign ? Unlock() : "campaign_changed"; });
  world.OnDeath([this](const PracticeBeing& fallen) {
    if (fallen.kind.type == ActorType::monster) reader->monsters += dogCounts;
  });
}

void PracticeChronicle::Enter() {
  // The other methods use this pointer without a check, so Enter has to come before them.
  reader = &server.OfCharacter<Reader>();
  journal = {};
}

std::string PracticeChronicle::Claim(int day, int premium) {
  if (QzProgressionPolicy::StatusOf(Tell(), day, premium != 0, 0, false) != GiftStatus::Available)
    return "not_ready";
  // Gifts go into a copy first, so a bag that fills up halfway leaves the real belongings and the
  // coins as they were.
  PracticeBelongings with = inventory.Own();
  int paid = 0;
  for (const QzJournalReward& reward : practice_goods::journalGifts) {
    // Even tracks are free and odd ones paid.
    if (reward.day != day || reward.track % 2 != premium) continue;
    if (reward.kind == practice_goods::coinsGift)
      paid += reward.count;
    else if (!with.Add(PracticeItemState(reward.vnum, reward.count)))
      return "inventory_full";
  }
  inventory.Change([&](PracticeBelongings& own) { own = with; });
  // Coins are paid and the day's bit is set only after everything found a place; day 2 sets bit 4,
  // which Tell then reports as claimed.
  server.OfAccount<PracticeCoins>().dragon += paid;
  (premium ? reader->paid : reader->free) |= 1 << day;
  return "";
}

std::string PracticeChronicle::Unlock() {
  if (reader->premium) return "requirements";
  int64_t& purse = server.OfAccount<PracticeCoins>().dragon;
  if (purse < premiumPrice) return "insufficient_coins";
  purse -= premiumPrice;
  reader->premium = true;
  return "";
}

QzJournalGift PracticeChronicle::Tell() const {
  auto gift = journal.Begin<QzJournalGift>(world.Now());
  if (!gift.ready) return gift;
  gift.campaign = campaign;
  gift.premium = reader->premium;
  gift.freeMask = reader->free;
  gift.premiumMask = reader->paid;
  gift.started = began;
  gift.now = began + passed + static_cast<int64_t>(world.Now());
  gift.rewards.assign(std::begin(practice_goods::journalGifts), std::end(practice_goods::journalGifts));
  // The second number is what is done, the third what is wanted. Only the monsters and the lessons
  // move here, and the monsters stop at their goal.
  gift.tasks = {{18, 3, 3},
                {17, std::min(monstersWanted, monstersBefore + reader->monsters), monstersWanted},
                {12, reader->lessons, 1},
                {6, 4, 10},
                {9, 1800, 7200},
                {2, 3, 10},
                {16, 42, 80}};
  return gift;
}
