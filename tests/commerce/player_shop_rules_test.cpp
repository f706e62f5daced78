/*
 * Checks the rules of player shops one at a time: how typed amounts are read, which things may be
 * sold, how long a plan holds, when news of the city counts, and how titles and banners are shown.
 * The rules are called directly with small values, so no client or server has to run. Several
 * tests begin with something that is accepted and then spoil a single field of a copy, so that a
 * refusal can have only that one cause.
 */
#include "commerce/player_shop_rules.h"

#include <gtest/gtest.h>

#include "commerce/shop_plan.h"
#include "session/inventory_document.h"
#include "session/offline_shop_document.h"
#include "session/world_document.h"

namespace {

TEST(PlayerShopRules, AnAmountIsAWholeNumberAboveZero) {
  // An empty result means refused. The whole text must be digits: signs, spaces and letters spoil
  // it, and so does a number too large for 64 bits. Leading zeros do no harm.
  const std::pair<const char*, std::optional<int64_t>> cases[] = {{"0", {}},
                                                                  {"-5", {}},
                                                                  {"1 000", {}},
                                                                  {"+7", {}},
                                                                  {"", {}},
                                                                  {"12a", {}},
                                                                  {"99999999999999999999", {}},
                                                                  {"007", 7},
                                                                  {"5000000000", 5'000'000'000}};
  for (const auto& [typed, amount] : cases) EXPECT_EQ(QzMobileShopPolicy::Amount(typed), amount) << typed;
  std::vector<int32_t> arguments{3};
  QzMobileShopPolicy::AddYang(arguments, 5'000'000'000);
  // The amount is added behind what is there as two 32-bit halves, the lower first: 5 000 000 000
  // is 1 × 4 294 967 296 + 705 032 704.
  EXPECT_EQ(arguments, (std::vector{3, 705'032'704, 1}));
}

TEST(PlayerShopRules, OnlyWhatLiesInTheMainBagIsSold) {
  // Cells count from zero and 224 is the last one allowed. The flag set here doesn't forbid the
  // sale, which shows that only certain flags do.
  const QzItemState thing{
      .window = ItemWindow::carried, .cell = 224, .vnum = 10, .count = 1, .antiFlags = 0x100};
  EXPECT_TRUE(QzMobileShopPolicy::SaleCell(thing));
  // Changes one thing in a fresh copy, so the cases don't add up.
  const auto refuses = [&](auto change) {
    QzItemState other = thing;
    change(other);
    return !QzMobileShopPolicy::SaleCell(other);
  };
  EXPECT_TRUE(refuses([](auto& item) { item.cell = 225; }));
  EXPECT_TRUE(refuses([](auto& item) { item.window = ItemWindow::worn; }));
  EXPECT_TRUE(refuses([](auto& item) { item.antiFlags = 0x10000; }));
  EXPECT_TRUE(refuses([](auto& item) { item.antiFlags = 0x2000; }));
  EXPECT_TRUE(refuses([](auto& item) { item.count = 0; }));
}

TEST(PlayerShopRules, APlanEndsWithWhatItWasMadeFrom) {
  // Made at 100 and good for 30 seconds, with the end included: 130 still counts and 130.01
  // doesn't. A time before it was made is refused as well.
  QzMobileShopPlan plan{.key = "as it was", .created = 100};
  EXPECT_TRUE(plan.Fresh("as it was", 130));
  EXPECT_FALSE(plan.Fresh("as it was", 130.01));
  EXPECT_FALSE(plan.Fresh("as it was", 99));
  EXPECT_FALSE(plan.Fresh("otherwise", 101));
  EXPECT_FALSE(plan.Fresh({}, 101));
  // Key and time are fine here, so it is the sending alone that uses the plan up.
  plan.sent = true;
  EXPECT_FALSE(plan.Fresh("as it was", 101));
}

TEST(PlayerShopRules, OnlyTheCityOfThisWorldCounts) {
  QzWorldSnapshot state{.stage = "playing", .worldEpoch = 4};
  // The player has to be in the world, as the city is compared with their id as well as with the
  // epoch.
  state.main.emplace().id = 7;
  const QzShopWorld197 city{.actor = 7, .worldEpoch = 4, .connected = true};
  EXPECT_TRUE(QzShopPolicy197::Fresh(city, &state));
  const auto refuses = [&](auto change) {
    QzShopWorld197 other = city;
    change(other);
    return !QzShopPolicy197::Fresh(other, &state);
  };
  EXPECT_TRUE(refuses([](auto& world) { world.actor = 8; }));
  EXPECT_TRUE(refuses([](auto& world) { world.worldEpoch = 3; }));
  EXPECT_TRUE(refuses([](auto& world) { world.connected = false; }));
  EXPECT_TRUE(refuses([](auto& world) { world.entities.resize(4097); }));
  EXPECT_FALSE(QzShopPolicy197::Fresh(city, nullptr));
}

TEST(PlayerShopRules, ATitleDoesntSayWhoItBelongsTo) {
  // The name before the first @ is dropped together with colour codes, while any later @ belongs
  // to the title. If nothing follows the @, the text stays as it is.
  const std::pair<const char*, const char*> cases[] = {{"Lili@Bájitalok", "Bájitalok"},
                                                       {"|cffc0ffeeLili@Bájitalok|r", "Bájitalok"},
                                                       {"Lili@a@b", "a@b"},
                                                       {"Csak ennyi@", "Csak ennyi@"},
                                                       {"Kardok", "Kardok"}};
  for (const auto& [text, title] : cases) EXPECT_EQ(QzShopPolicy197::Title(text), title);
}

TEST(PlayerShopRules, BannersMakeRoomForEachOther) {
  const Rect safe{0, 0, 1280, 720};
  std::vector<Rect> taken;
  for (int i = 0; i < 14; ++i) {
    // Each banner asks for the same place and is moved up until it is free. Even if they touch,
    // the thirteenth has its top at 640 - 12 × 50 = 40, and the next would begin at -10, above the
    // screen.
    Rect label{600, 690 - 50, 200, 50};
    const bool there = QzShopPolicy197::PlaceLabel(label, safe, taken);
    EXPECT_EQ(there, i < 13) << "there is room for 13 of them, one above the other";
    // A banner that was placed is the last one in the list, so the comparison stops before it.
    for (size_t other = 0; there && other + 1 < taken.size(); ++other)
      EXPECT_FALSE(taken[other].Overlaps(label));
  }
  // Reaches to 1400 on a screen 1280 wide. It is refused, not pushed inside.
  Rect outside{1200, 300, 200, 50};
  EXPECT_FALSE(QzShopPolicy197::PlaceLabel(outside, safe, taken));
}

}  // namespace
