/*
 * Follows hits from the server's documents to what the player sees. The feed keeps fresh hits
 * once, the impact queue spreads them over frames, and the last test reads the numbers off the
 * screen of a running game. Times are passed to the feed and the queue as seconds, while the hits
 * carry their ages in milliseconds.
 */
#include <gtest/gtest.h>

#include "combat/damage_feed.h"
#include "combat/impact_queue.h"
#include "tests/combat/fight.h"

namespace {

constexpr int64_t player = 1, dog = 5;
constexpr int missed = 4;

QzDamageEvent Hit(int64_t serial, int64_t victim = dog, int64_t ageMs = 0) {
  return {
      .serial = serial, .victim = victim, .value = 10, .ageMs = ageMs, .x = 1, .y = 1, .positionKnown = true};
}

}  // namespace

TEST(DamageFeed, TakesEachHitOnceWhileItIsFresh) {
  QzDamageFeed feed;
  // Serial 2 comes after 3 and isn't taken, and 5 is refused at 1150 ms, where 4 is still taken at
  // 1149.
  feed.Observe({Hit(3), Hit(2), Hit(4, dog, 1149), Hit(5, dog, 1150)}, 10);
  ASSERT_EQ(feed.Entries().size(), 2u);
  EXPECT_EQ(feed.Entries()[1].hit.serial, 4);
  feed.Observe({Hit(3), Hit(4)}, 11);
  EXPECT_EQ(feed.Entries().size(), 1u);
  // Serial 3 came at 10 s, so it is 1.2 s old by now and goes, although the document still tells
  // of it.
  feed.Observe({Hit(3)}, 11.2);
  EXPECT_TRUE(feed.Entries().empty());

  std::vector<QzDamageEvent> many;
  for (int serial = 10; serial < 40; ++serial) many.push_back(Hit(serial));
  feed.Observe(many, 12);
  // Of the 30 hits from 10 to 39 the newest 24 stay, so the first one left is 16.
  EXPECT_EQ(feed.Entries().size(), 24u);
  EXPECT_EQ(feed.Entries()[0].hit.serial, 16);
}

TEST(DamageFeed, RefusesWhatCannotBe) {
  const std::function<void(QzDamageEvent&)> faults[] = {
      [](auto& hit) { hit.victim = 0; },  [](auto& hit) { hit.value = 1LL << 31; },
      [](auto& hit) { hit.value = -1; },  [](auto& hit) { hit.flags = 256; },
      [](auto& hit) { hit.ageMs = -1; },  [](auto& hit) { hit.positionKnown = false; },
      [](auto& hit) { hit.x = INFINITY; }};
  // Each case spoils one field of a good hit and gets a new feed, so nothing else can be the
  // reason for a refusal. The index in the message tells which case failed.
  for (const auto& spoil : faults) {
    QzDamageEvent hit = Hit(1);
    spoil(hit);
    QzDamageFeed feed;
    feed.Observe({hit}, 0);
    EXPECT_TRUE(feed.Entries().empty()) << &spoil - faults;
  }
}

TEST(ImpactQueue, ShowsAFewAtOnceAndThePlayersFirst) {
  QzImpactQueue queue;
  std::vector<QzDamageEvent> hits;
  for (int serial = 1; serial <= 70; ++serial) hits.push_back(Hit(serial, serial % 10 == 0 ? player : dog));
  hits.push_back(Hit(71, dog, 251));
  queue.Observe(hits, player, 0);
  std::vector<int64_t> shown;
  const auto show = [&](const QzDamageEvent& hit) {
    shown.push_back(hit.serial);
    return hit.serial != 20;  // that one isn't there yet
  };
  for (int frame = 0; frame < 3; ++frame) queue.Present(show);
  // Four are tried in a frame. The player's tens go first, and 20, which is refused, is tried
  // again at the head of the next frame. The dog's hits follow from 7 on, because 64 of the 70 fit
  // and its oldest six gave way.
  const std::vector<int64_t> first{10, 20, 30, 40, 20, 50, 60, 70, 20, 7, 8, 9};  // six others had no room
  EXPECT_EQ(shown, first);
  // What still waits is 260 ms old now and is dropped, just as serial 71 was at 251 ms.
  queue.Observe({}, player, 0.26);
  shown.clear();
  queue.Present(show);
  EXPECT_TRUE(shown.empty());
}

TEST(DamageNumbers, RiseWhereTheyCanBeSeen) {
  Fight fight;
  const auto tell = [&](QzDamageEvent hit) {
    static int64_t serial = 0;
    hit.serial = ++serial;
    hit.positionKnown = true;
    fight.Tell([&](QzWorldSnapshot& state) {
      // A hit without a place is put where the player stands, so that its number is in view.
      if (!hit.x) hit.x = state.main->x, hit.y = state.main->y;
      state.damageEvents = {hit};
    });
  };
  constexpr std::string_view million = "1\u00a0234\u00a0567";
  tell({.victim = player, .value = 1'234'567});
  const GuiItem* number = fight.screen.FindText(million);
  ASSERT_TRUE(number);
  const float height = number->rect.y;
  fight.Seconds(0.5);
  // Smaller y is higher on the screen. The number has to be still there after half a second, and
  // gone after 1.2 s.
  EXPECT_LT(fight.screen.FindText(million)->rect.y, height - 20);
  fight.Seconds(0.7);
  EXPECT_FALSE(fight.Shows(million));

  tell({.victim = player, .value = 33, .flags = missed});
  EXPECT_TRUE(fight.Shows("Miss"));
  EXPECT_FALSE(fight.Shows("33"));
  tell({.victim = 99, .value = 44, .x = villageX, .y = villageY + 3600});  // out of sight
  EXPECT_FALSE(fight.Shows("44"));
}
