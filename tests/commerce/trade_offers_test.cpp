/*
 * Checks the rules of an exchange as plain functions, with no server or screen: when an offer may
 * be edited or accepted, which slot is free, which typed amounts count, and what becomes of a gift
 * that waits. The states are built by hand, mostly from one open exchange with partner 7, Lili.
 */
#include "commerce/trade_offers.h"

#include <gtest/gtest.h>

namespace {

constexpr QzExchange Open(bool self = false, bool peer = false) {
  return {.revision = 5, .open = true, .selfAccepted = self, .peerAccepted = peer, .peer = 7, .name = "Lili"};
}

TEST(TradeOffers, ChangeOnlyWhileNobodyHasAccepted) {
  QzExchange pending = Open(), uncertain = Open();
  pending.pending = uncertain.uncertain = true;
  struct Case {
    const char* what;
    QzExchange exchange;
    bool editable, acceptable;
  };
  // The partner's acceptance blocks editing but still lets the player accept; the player's own
  // blocks both.
  const Case cases[] = {{"closed", {}, false, false},
                        {"open", Open(), true, true},
                        {"the partner has accepted", Open(false, true), false, true},
                        {"the player has accepted", Open(true), false, false},
                        {"the server still works", pending, false, false},
                        {"nobody knows what it did", uncertain, false, false}};
  for (const Case& c : cases) {
    EXPECT_EQ(Editable(c.exchange), c.editable) << c.what;
    EXPECT_EQ(Acceptable(c.exchange), c.acceptable) << c.what;
  }
}

TEST(TradeOffers, ThingsLieInSlots) {
  // Slot 2 is the lowest gap, though 4 is free too.
  std::vector<QzExchangeItem> offer{{.slot = 0}, {.slot = 1}, {.slot = 3}, {.slot = 5}, {.slot = 5}};
  EXPECT_EQ(FreeSlot(offer), 2);
  EXPECT_EQ(ItemIn(offer, 3), &offer[2]);
  EXPECT_EQ(ItemIn(offer, 5), nullptr) << "two claim it";
  EXPECT_EQ(ItemIn(offer, 4), nullptr);
  offer.clear();
  for (int slot = 0; slot < offerSlots; ++slot) offer.push_back({.slot = slot});
  EXPECT_EQ(FreeSlot(offer), -1);
}

TEST(TradeOffers, YangIsAWholeNumberThatThePlayerHas) {
  // 25001 is one more than the player has, and the last number doesn't fit into 64 bits. The five
  // billion below pass only if nothing is cut to 32 bits.
  for (const char* typed : {"", "0", "-5", "+7", "1 000", "25001", "99999999999999999999"})
    EXPECT_FALSE(OfferedGold(typed, 25'000)) << typed;
  EXPECT_EQ(OfferedGold("25000", 25'000), 25'000);
  EXPECT_EQ(OfferedGold("5000000000", 6'000'000'000), 5'000'000'000);
}

TEST(TradeOffers, AGiftWaitsForItsPartner) {
  QzExchange pending = Open();
  pending.pending = true;
  struct Case {
    const char* what;
    QzExchange exchange;
    bool asking;
    HandOff next;
  };
  const Case cases[] = {{"no answer yet", {}, true, HandOff::Waits},
                        {"the player has closed the window", {}, false, HandOff::Ends},
                        {"the server still works", pending, true, HandOff::Waits},
                        {"they trade", Open(), true, HandOff::IsOffered},
                        {"the partner has accepted", Open(false, true), true, HandOff::Ends}};
  for (const Case& c : cases) EXPECT_EQ(NextHandOff(c.exchange, 7, "Lili", c.asking), c.next) << c.what;
  // Number and name must both match, so each is wrong once.
  EXPECT_EQ(NextHandOff(Open(), 8, "Lili", true), HandOff::Ends) << "somebody else trades";
  EXPECT_EQ(NextHandOff(Open(), 7, "Panni", true), HandOff::Ends);
}

}  // namespace
