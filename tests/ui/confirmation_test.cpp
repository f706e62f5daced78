/*
 * Checks that a purchase counts only if the player could read exactly what is being bought. The
 * button is drawn in every frame with the offer of that moment and returns true when it is
 * confirmed; Shop then notes the price. The tests change the offer or the pace of the taps between
 * frames, for the button with one step and for the one that asks for a review first, and look at
 * what was paid and what the player was told.
 */
#include "ui/confirmation.h"

#include <gtest/gtest.h>

#include "tests/ui/screen.h"

namespace {

struct Purchase {
  int item = 19, price = 200, revision = 1;
  bool operator==(const Purchase&) const = default;
  // Leaves out the revision. Offers that differ only there are unequal, which undoes a review, but
  // they look the same, so the player gets no message.
  bool LooksLike(const Purchase& other) const { return item == other.item && price == other.price; }
};

// A finger that taps on the button, whatever the player has read.
struct Shop {
  Screen screen;
  Confirmation<Purchase> confirmation;
  Purchase offer;
  std::vector<int> paid;

  void Tap(float x = 600) {
    screen.engine.input.TouchDown(0, screen.At(x, 320));
    screen.engine.Frame();
    screen.engine.input.TouchUp(0);
    screen.engine.Frame();
  }
};

constexpr Rect button{500, 300, 200, 44};

TEST(Confirmation, CountsOnlyOnceExactlyThatCouldBeRead) {
  Shop shop;
  shop.screen.Show([&] {
    if (shop.confirmation.Button(button, "Megveszem", shop.offer)) shop.paid.push_back(shop.offer.price);
  });
  shop.screen.Seconds(0.6);
  shop.Tap();
  EXPECT_TRUE(shop.paid.empty()) << "too soon";

  shop.screen.Seconds(0.5);
  shop.screen.engine.input.TouchDown(0, shop.screen.At(600, 320));
  shop.screen.engine.Frame();
  shop.offer.price = 20000;
  shop.screen.engine.Frame();
  shop.screen.engine.input.TouchUp(0);
  shop.screen.engine.Frame();
  EXPECT_TRUE(shop.paid.empty()) << "the price has changed under the finger";
  EXPECT_FALSE(shop.screen.ui.messageText.empty()) << "and the player is told";

  // The wait begins anew with the changed price: 0.6 s was too soon above, a full second is
  // enough.
  shop.screen.Seconds(1);
  shop.Tap();
  shop.Tap();
  EXPECT_EQ(shop.paid, std::vector{20000}) << "once, though it was tapped twice";
}

TEST(Confirmation, LooksAliveOnlyWhenItCanBePressed) {
  // The two beginnings shift the taps against the waiting time, so that they meet the button in
  // different moments, also after a purchase. Each tap has to pay exactly if the button looked
  // alive just before it.
  for (const double begins : {0.1, 0.3}) {  // s after it has come
    Shop shop;
    shop.screen.Show([&] {
      if (shop.confirmation.Button(button, "Megveszem", shop.offer)) shop.paid.push_back(shop.offer.price);
    });
    shop.screen.Seconds(begins);
    for (int tap = 0; tap < 12; ++tap) {
      const bool alive = shop.screen.probe.FindControl("Megveszem")->enabled;
      const size_t before = shop.paid.size();
      shop.Tap();
      EXPECT_EQ(shop.paid.size() > before, alive) << begins << ", tap " << tap;
      shop.screen.Seconds(0.25);
    }
  }
}

// Such as what came of the player's own purchase.
TEST(Confirmation, TellsNoChangeWhileNothingCouldBeConfirmed) {
  Shop shop;
  bool open = true;
  shop.screen.Show([&] { shop.confirmation.Button(button, "Megveszem", shop.offer, open); });
  shop.screen.Seconds(0.5);
  open = false;
  shop.screen.Seconds(0.5);
  // The price changes while the button is closed, so nobody was about to confirm the old one and
  // there is nothing to tell.
  shop.offer.price = 300;
  open = true;
  shop.screen.Seconds(0.5);
  EXPECT_EQ(shop.screen.ui.messageText, "");
}

struct TwoSteps : Shop {
  TwoSteps() {
    screen.Show([this] {
      if (confirmation.Button(button, "Ellenőrzés", "Megveszem", offer)) paid.push_back(offer.price);
    });
    screen.Seconds(0.3);
  }
};

TEST(Confirmation, InTwoStepsBeginsAgainWhenTheOfferChangesBetweenThem) {
  TwoSteps shop;
  shop.Tap();
  ASSERT_TRUE(shop.confirmation.Reviewed());
  shop.Tap();
  EXPECT_TRUE(shop.paid.empty()) << "a double tap reads nothing";
  // This undoes the review and tells the player. The tap that follows 0.5 s later doesn't review
  // the new offer either; only after another 0.9 s does one count.
  shop.offer.price = 300;
  shop.screen.Seconds(0.5);
  EXPECT_FALSE(shop.confirmation.Reviewed());
  EXPECT_FALSE(shop.screen.ui.messageText.empty());
  shop.Tap();
  EXPECT_FALSE(shop.confirmation.Reviewed()) << "that tap was still meant to buy it for 200";
  shop.screen.Seconds(0.9);
  shop.Tap();
  shop.screen.Seconds(1);
  shop.Tap();
  EXPECT_EQ(shop.paid, std::vector{300});
}

TEST(Confirmation, InTwoStepsWaitsForWhoeverTapsOn) {
  // The fingers tap at x 530, or at 530 and 670 in turn, all on the button. Sixty taps 0.3 s apart
  // take 18 s, far longer than the 0.9 s of rest that suffices afterwards, so tapping on has to
  // put off the confirmation.
  for (const auto& [pace, apart] : {std::pair{0.1, 0}, {0.3, 140}}) {  // with one thumb, and with two
    TwoSteps shop;
    for (int i = 0; i < 60; ++i) {
      shop.Tap(530.0f + static_cast<float>(i % 2 * apart));
      shop.screen.Seconds(pace);
    }
    EXPECT_TRUE(shop.paid.empty()) << pace;
    shop.screen.Seconds(0.9);
    shop.Tap();
    EXPECT_EQ(shop.paid, std::vector{200});
    // After the purchase these taps bring back the review, but don't pay again.
    for (int i = 0; i < 4; ++i) {
      shop.screen.Seconds(0.25);
      shop.Tap();
    }
    EXPECT_TRUE(shop.confirmation.Reviewed()) << "who wants another one sees it again at once";
    EXPECT_EQ(shop.paid.size(), 1);
  }
}

TEST(Confirmation, TellsNothingOfWhatPlayersDontSee) {
  TwoSteps shop;
  shop.Tap();
  ++shop.offer.revision;
  shop.screen.Seconds(0.5);
  EXPECT_FALSE(shop.confirmation.Reviewed());
  EXPECT_TRUE(shop.screen.ui.messageText.empty());
  // After a change of price a tap this early was ignored; here it reviews at once.
  shop.Tap();
  EXPECT_TRUE(shop.confirmation.Reviewed()) << "there was nothing new to read";
}

}  // namespace
