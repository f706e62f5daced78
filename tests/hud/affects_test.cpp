/*
 * Follows the effects on a character from the raw numbers to the icons on the HUD and the panel
 * behind them. The first tests call the rules directly: the text for the time left, what may be
 * ended, which table rows count. The later ones set the affects of a made-up world, press the
 * buttons and read the calls that reach the session. Ending an affect takes a question, a
 * confirmation and the server's word, and the icon goes only when the server's list changes.
 */
#include <gtest/gtest.h>

#include "hud/affect_looks.h"
#include "hud/affect_rules.h"
#include "hud/hud.h"
#include "session/systems_document.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"

namespace {

TEST(Affects, TellHowLongTheyLast) {
  // Milliseconds, rounded up to whole seconds first: 59'001 become 60 seconds and so one minute,
  // and 1 is still a second. Above that the rest is cut off, so 3'599'000 are 59 minutes. Less
  // than zero and very long times both count as endless.
  const std::pair<int64_t, const char*> times[] = {
      {90'061'000, "1 nap 1 óra"}, {3'599'000, "59 perc"},
      {59'001, "1 perc"},          {3'600'000, "1 óra 0 perc"},
      {58'000, "58 mp"},           {600'000'000'000, "Időkorlát nélkül"},
      {-1, "Időkorlát nélkül"},    {1, "1 mp"}};
  for (const auto& [left, text] : times) EXPECT_EQ(TimeLeft(left), text);
}

TEST(Affects, OnlyWhatWasDrunkCanBeEnded) {
  struct Case {
    QzAffect affect;
    bool can;
  };
  // Each refused row differs from an accepted one in a single number: 255 is the last apply that
  // passes for 531, and a value of 0 or an endless time rules out what else could be ended.
  const Case cases[] = {{{516, 19, 5, 1000}, true},   {{531, 255, 5, 1000}, true},
                        {{531, 256, 5, 1000}, false}, {{516, 19, 0, 1000}, false},
                        {{516, 19, 5, -1}, false},    {{510, 116, 5, 1000}, true},
                        {{510, 95, 5, 1000}, false},  {{100, 19, 5, 1000}, false}};
  for (const auto& [affect, can] : cases)
    EXPECT_EQ(QzCombatPolicy241::CanCancel(affect), can) << affect.type << ' ' << affect.apply;
}

TEST(Affects, PassOverRowsThatAreNone) {
  // Only the first row is whole, and its Windows line end does no harm. The second names another
  // number in its last field, the third has the number 0 and the fourth is a field short.
  const AffectPresentations read = ReadAffectPresentations(
      "7\ta\tHét\tSeven\taffect:7\r\n8\ta\tNyolc\tEight\taffect:9\n0\ta\tb\tc\taffect:0\n9\ta\tb\taffect:"
      "9\n");
  ASSERT_EQ(read.size(), 1u);
  EXPECT_EQ(read.at(7).en, "Seven");
}

struct Affected : Playing {
  void Answers(int serial) {
    QzSystems systems{.revision = serial,
                      .affect241 = {.type = 531, .apply = 12, .worldEpoch = 7, .serial = serial}};
    systems.affect241.status = "denied";
    systems.social224.emplace();
    systems.community226.emplace();
    session->Says("systems", systems);
    Seconds(0.5);
  }
  static bool IsIcon(const GuiItem& item) {
    return item.kind == GuiItem::Kind::Button && item.rect.width == 40 && item.rect.height == 40;
  }
  size_t Icons() const { return size_t(std::ranges::count_if(screen.Items(), IsIcon)); }
};

TEST(Affects, ShowOnceWhatIsTheSame) {
  Affected client;
  // Seven affects, three icons: two of 516 that differ in their apply, and one for both rows of 3.
  // The one with no time left and the two unknown to the HUD show nothing.
  client.world.affects = {{516, 19, 5, 1000}, {516, 12, 5, 1000}, {3, 1, 5, 1000},  {3, 2, 5, 1000},
                          {516, 17, 5, 0},    {9999, 1, 1, 1000}, {221, 1, 1, 1000}};
  client.Tell();
  EXPECT_EQ(client.Icons(), 3u);
  client.world.affects.clear();
  for (int i = 1; i <= 40; ++i) client.world.affects.push_back({516, i, 5, 1000});
  client.Tell();
  EXPECT_EQ(client.Icons(), 32u);
  const Rect vip = client.game.hud->Drawn("vip-npc288-left").value();
  for (const GuiItem& item : client.screen.Items())
    EXPECT_FALSE(Affected::IsIcon(item) && item.rect.Overlaps(vip)) << "over the button below";
}

TEST(Affects, EndWhenThePlayerWantsIt) {
  Affected client;
  client.world.affects = {{516, 19, 5, 120'000}, {531, 12, 5, 60'000}};
  client.Tell();
  // The middle of the second icon: they are 40 wide and begin 44 apart, the first centred at 32.
  client.screen.Tap({76, 32});
  ASSERT_EQ(client.game.panel, "Aktív bónusz");
  EXPECT_TRUE(client.Shows("Italbónusz · 1 perc"));
  client.Press("Bónusz kikapcsolása");
  const auto sent = [&] {
    // The world's epoch, then type, apply and value of the affect, so the server can tell exactly
    // which one is meant.
    return std::ranges::count(client.session->calls, "systemAction(\"affect_cancel241\", [7 531 12 5])");
  };
  client.Seconds(1);
  EXPECT_EQ(sent(), 0) << "the player is asked first";
  client.Press("Igen, kikapcsolom");
  EXPECT_EQ(sent(), 1);
  EXPECT_TRUE(client.Shows("Kikapcsolás elküldve · szerveres visszaigazolásra várunk…"));
  client.Press("Bónusz kikapcsolása");
  EXPECT_FALSE(client.Shows("Igen, kikapcsolom")) << "while the server thinks";
  client.Seconds(6);
  EXPECT_TRUE(client.Shows("Még nincs törlési visszaigazolás. A hatás megmaradt; újra megpróbálhatod."));

  client.Press("Bónusz kikapcsolása");
  client.Seconds(1);
  client.Press("Igen, kikapcsolom");
  client.Answers(1);
  EXPECT_TRUE(client.Shows("A szerver nem engedélyezte a kikapcsolást. A bónuszt nem távolítottuk el."));
  client.Press("Bónusz kikapcsolása");
  client.Seconds(1);
  client.Press("Igen, kikapcsolom");
  // The refusal from before still stands in the systems document during this second and must not
  // be taken for the answer to the new request.
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Kikapcsolás elküldve · szerveres visszaigazolásra várunk…"))
      << "the answer was to the former request";
  client.world.affects.pop_back();
  client.Tell();
  EXPECT_TRUE(client.Shows("Ez a hatás már nem aktív. A szerver frissítette a bónuszokat."));
  // A new epoch is another world, so the panel about an affect of the old one has to close.
  client.world.worldEpoch = 8;
  client.Tell();
  EXPECT_EQ(client.game.panel, "");
}

TEST(Affects, TheVillageEndsDrinksAndNothingElse) {
  InTheVillage client;
  client.Seconds(1);
  const auto end = [&](int place) {
    client.screen.Tap({32 + 44.0f * float(place), 32});
    client.Press("Bónusz kikapcsolása");
    client.Seconds(1);
    if (client.Shows("Igen, kikapcsolom")) client.Press("Igen, kikapcsolom");
    client.Seconds(1);
  };
  const size_t before = client.game.state->affects.size();
  end(1);
  EXPECT_EQ(client.game.state->affects.size(), before);
  client.Press("Bezárás");
  client.Seconds(0.5);
  end(2);
  EXPECT_EQ(client.game.state->affects.size(), before - 1);
}

}  // namespace
