/*
 * Checks what is written above the heads of actors. Placement, badges and rank titles are pure
 * policies and are tried with tables of input and result. The last two tests gather a crowd in the
 * arena and read the names back from the screen, to see how many are shown and that they keep off
 * the notice and the chat. A crowd needs a few seconds to be built before its names can be
 * counted.
 */
#include <gtest/gtest.h>

#include "hud/name_placement.h"
#include "hud/rank_titles.h"
#include "hud/server_badges.h"
#include "session/chat_document.h"
#include "tests/control/arena.h"

namespace {

TEST(NamePlacement, NamesNeverCoverEachOther) {
  // Two boxes that other writing has taken, one above the other with a gap of 10 between them.
  constexpr Rect safe{0, 0, 1280, 720}, taken{600, 300, 80, 20}, above{600, 270, 80, 20};
  struct Case {
    const char* what;
    Rect rect;
    bool hostile;
    std::vector<Rect> reserved;
    std::optional<float> lift;
  };
  // The result is how far a name is lifted, or nothing when it isn't shown. A monster's starts 26
  // higher: from 326 it would be at 300, on the taken box, so it rises to 274 and ends 6 above it,
  // a lift of 52. With the second box at 270 it must go on to 244, a lift of 82. Names close to an
  // edge are dropped even if they would still fit, as the one that ends at 1279 of 1280.
  const Case cases[] = {
      {"a villager's stays where it is", {600, 330, 80, 20}, false, {taken}, 0},
      {"or goes", {600, 310, 80, 20}, false, {taken}, {}},
      {"a monster's is always a little higher", {600, 400, 80, 20}, true, {taken}, 26},
      {"and goes over others", {600, 326, 80, 20}, true, {taken}, 52},
      {"even several", {600, 326, 80, 20}, true, {taken, above}, 82},
      {"but not too far", {600, 500, 80, 20}, true, {{600, 275, 80, 200}}, {}},
      {"at the left edge", {1, 300, 80, 20}, false, {}, {}},
      {"at the right edge", {1199, 300, 80, 20}, false, {}, {}},
      {"at the top", {600, 25, 80, 20}, true, {}, {}},
      {"above the lower bar", {600, 640, 80, 20}, false, {}, {}},
  };
  for (const Case& c : cases)
    EXPECT_EQ(QzNameplatePlacement::TryPlace(c.rect, c.hostile, safe, c.reserved), c.lift) << c.what;
}

TEST(ServerBadges, FollowTheServersFlags) {
  struct Case {
    std::vector<uint32_t> flags;
    int staff, top;
    bool vip;
  };
  // The first number holds flags 0 to 31, the second those from 32 on, and either may be missing.
  // The higher staff badge wins when two are set, as in the third case. In the last one nothing is
  // shown, not even the place in the arena which all the others keep.
  const Case cases[] = {{{}, 0, 2, false},
                        {{1}, 1, 2, false},
                        {{1, 1u << 11}, 3, 2, false},
                        {{0, 1u << 10 | 1u << 30}, 2, 2, true},
                        {{3, ~0u}, 0, 0, false}};
  for (const Case& c : cases) {
    QzActorSnapshot player{.affectsKnown = true, .affectFlags = c.flags, .arenaKnown = true, .arenaTop = 2};
    EXPECT_EQ(QzServerBadgePolicy::Staff(player), c.staff);
    EXPECT_EQ(QzServerBadgePolicy::Top(player), c.top);
    EXPECT_EQ(QzServerBadgePolicy::Vip(player), c.vip);
  }
  EXPECT_EQ(QzServerBadgePolicy::Staff({.gmKnown = true, .gm = true}), 1) << "while affects aren't known";
}

TEST(Ranks, HaveTitlesAndColors) {
  struct Case {
    int64_t points;
    const char *hungarian, *english;
    uint32_t color;
  };
  // Most of these lie on a border between ranks: -400,000 still has a title and -399,999 has none,
  // 49,999 has none and 50,000 has one. The smallest and largest int64_t make sure that the
  // outermost ranks have no end.
  const Case cases[] = {{INT64_MIN, "Kegyetlen", "Cruel", 0xFF0000},
                        {-400'000, "Agresszív", "Aggressive", 0xFFB400},
                        {-399'999, "", "", 0xFFFFFF},
                        {49'999, "", "", 0xFFFFFF},
                        {50'000, "Jó", "Good", 0x40FF59},
                        {100'000, "Vad Harcos I", "Wild Warrior I", 0x33E6FF},
                        {2'100'000, "Vad Bajnok I", "Wild Champion I", 0xFF6659},
                        {50'050'000, "Bátor Harcos II", "Brave Warrior II", 0xFF59D9},
                        {199'999'999, "Végső Isten IV", "Ultimate God IV", 0x738CFF},
                        {200'000'000, "Fenomenális", "Phenomenal", 0xFF33B8},
                        {220'000'000, "Kitartó Kalóz I", "Persistent Pirate I", 0xA6FF40},
                        {499'999'999, "Brutális Kalóz IV", "Brutal Pirate IV", 0x40FFBF},
                        {INT64_MAX, "Legendás Kalóz", "Legendary Pirate", 0xFF33B8}};
  for (const Case& c : cases) {
    EXPECT_EQ(QzPcRankV156::DisplayTitle(c.points, false), c.hungarian);
    EXPECT_EQ(QzPcRankV156::DisplayTitle(c.points, true), c.english);
    EXPECT_EQ(QzPcRankV156::ColorRgb(c.points), c.color) << c.points;
  }
}

struct Crowded : Arena {
  // Replaces the crowd by rows of ten actors, the first row 3 ahead of the player. With a distance
  // of 2, number 12 stands at -6 across and 5 ahead. A negative distance makes the later rows lead
  // backwards, past the player.
  void Gather(int count, int type, int race, float apart) {
    world.actors.clear();
    for (int i = 0; i < count; ++i) {
      QzActorSnapshot one =
          Someone(100 + i, type, race, {apart * float(i % 10 - 5), 3 + apart * float(i / 10)});
      one.name = "Név" + std::to_string(i);
      world.actors.push_back(one);
    }
    Tell();
    Seconds(4);  // until all are built
  }
  // The names of the crowd that are on the screen now. They are told from other texts by their
  // common beginning, so no other text in these tests may start with it.
  std::vector<std::string> Names() const {
    std::vector<std::string> names = screen.Texts();
    std::erase_if(names, [](const std::string& text) { return !text.starts_with("Név"); });
    return names;
  }
};

TEST(NamePlates, TellTheNearestMonsters) {
  Crowded client;
  // There are fifteen monsters, but only nine of them may have their names shown.
  client.Gather(15, ActorType::monster, 101, 2);
  EXPECT_EQ(client.Names().size(), 9u);
  // One monster dies and another gets a race that has no name plate. Both stay in the document, so
  // they must be left out for what they are.
  client.world.actors[0].dead = true;
  client.world.actors[1].race = 31330;
  client.Tell();
  client.Seconds(1);
  for (const std::string& name : client.Names()) EXPECT_TRUE(name != "Név0" && name != "Név1");
}

TEST(NamePlates, KeepOffWhatIsWrittenOnTheWorld) {
  Crowded client;
  client.world.notice = "A szerver hajnalban újraindul, és utána mindenki kap egy ajándékot.";
  const std::string said = "Gyertek velem a hídhoz, mert ott vár ránk a többi játékos is!";
  client.session->Says("chat", QzChat{.sessionId = 5, .messages = {{.text = said}}});
  for (const float apart : {3.0f, -2.5f}) {  // before the player, and behind
    client.Gather(40, ActorType::player, 0, apart);
    // If the crowd had no names at all, the comparison below would prove nothing.
    EXPECT_FALSE(client.Names().empty());
    for (const std::string& text : {client.world.notice, said}) {
      // The drawn letters are compared, not the boxes laid out for them, which may be wider.
      const Rect letters = client.screen.FindText(text)->pixels;
      for (const std::string& name : client.Names())
        EXPECT_FALSE(letters.Overlaps(client.screen.FindText(name)->pixels)) << name;
    }
  }
}

}  // namespace
