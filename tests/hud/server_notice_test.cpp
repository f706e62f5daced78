#include <gtest/gtest.h>

#include "tests/hud/playing.h"
#include "ui/panels.h"

namespace {

// The server tells it for eight seconds.
struct Told : Playing {
  explicit Told(double before) {
    world.notice = text;
    Tell();
    Seconds(before);
  }
  void TellNone() {
    world.notice.clear();
    Tell();
  }
  const std::string text = "A kereskedés megszakadt.";
};

TEST(ServerNotice, ShowsAsLongAsItIsTold) {
  Told client(8);
  EXPECT_TRUE(client.Shows(client.text));
  client.TellNone();
  EXPECT_FALSE(client.Shows(client.text));
}

TEST(ServerNotice, WaitsForWhoHasAWindowOverIt) {
  Told client(2);
  OpenPanel("Leltár");
  client.Seconds(6);
  client.TellNone();
  client.Seconds(20);
  TryCloseJourneyPanel();
  client.Seconds(5);
  EXPECT_TRUE(client.Shows(client.text));
  client.Seconds(3);
  EXPECT_FALSE(client.Shows(client.text));
}

}  // namespace
