// The account's storage for what it has bought in the mall.
#include <gtest/gtest.h>

#include "commerce/storage_policy.h"
#include "companions/item_list.h"
#include "companions/practice_mall_storage.h"
#include "engine/base/log.h"
#include "engine/json/record.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"
#include "ui/panels.h"

namespace {

using namespace practice_items;

// The storage gets one stack of 100 fruits before it is opened. With false the client stays at the
// question for the password.
struct AtTheStorage : InTheVillage {
  explicit AtTheStorage(bool unlocked = true) {
    server->Get<PracticeMallStorage>().Store({.vnum = lifeFruit, .count = 100, .sockets = {0, 0, 0}});
    OpenPanel("Tárgypiac-raktár");
    // In phase 2 the server waits for the password, so it can't be typed before.
    Until([this] { return Storage().phase == 2; });
    Frames(2);
    if (unlocked) Unlock("Ab12");
  }

  const QzMallStorageV163& Storage() const { return game.systems->storage; }
  void Type(std::string_view password) {
    Press("Jelszó megadása…");
    screen.Type(password);
  }
  void Unlock(std::string_view password) {
    Type(password);
    Press("Raktár megnyitása");
    Seconds(1);
  }
  int64_t Fruits() const {
    int64_t count = 0;
    // The fruits may lie in several stacks, so their counts are added up.
    for (const QzItemState& item : game.inventory->items) count += item.vnum == lifeFruit ? item.count : 0;
    return count;
  }
  // The server tells this of the storage from now on.
  void Tell(int phase, bool revised = true) {
    QzSystems systems = *game.systems;
    // Without this the phase changes alone, which the client has to notice as well.
    if (revised) ++systems.storage.revision;
    systems.storage.phase = phase;
    // The text is written now and kept, so each later request gets this same answer until the next
    // call, whatever the practice server does meanwhile.
    server->On("systems", [text = WriteRecord(systems)] { return text; });
    Seconds(0.5);
  }
};

TEST(MallStorage, OpensWithItsPasswordAndKeepsNothingOfIt) {
  // The capture begins before the client, so that the first unlocking is searched for the
  // password, too.
  const LogCapture log;
  AtTheStorage client;
  EXPECT_TRUE(client.Storage().open);
  OpenPanel("");
  client.Seconds(1);
  OpenPanel("Tárgypiac-raktár");
  client.Seconds(1);
  // Seven letters are typed and six are kept, which is why the log is searched for the first six.
  client.Type("Xy98765");
  EXPECT_TRUE(client.Shows("●●●●●●")) << "six letters at most";
  client.Press("Raktár megnyitása");
  client.Seconds(1);
  EXPECT_TRUE(
      client.Shows("Hibás raktárjelszó. Add meg újra a tárgypiac-raktár jelszavát. A kapcsolat és a "
                   "tárgyaid megmaradtak."));
  EXPECT_TRUE(client.Shows("Jelszó megadása…")) << "the wrong one is forgotten";
  // After a wrong password the right one still works, without opening the panel again.
  client.Unlock("Ab12");
  EXPECT_TRUE(client.Storage().open);
  for (const LogLine& line : log.Lines())
    for (const char* secret : {"Ab12", "Xy9876"}) EXPECT_EQ(line.text.find(secret), line.text.npos);
}

TEST(MallStorage, OpensAgainForWhoComesBackAtOnce) {
  AtTheStorage client;
  // Answers come 2 s late, so the panel opens again while the closing is still on its way. The
  // late answer to it must not leave the player before a closed storage.
  client.server->lateness = 2;
  client.Seconds(1);
  OpenPanel("");
  client.Seconds(1);
  OpenPanel("Tárgypiac-raktár");
  client.Seconds(4);
  EXPECT_TRUE(client.Shows("Jelszó megadása…"));
}

TEST(MallStorage, TellsWhoWaitsInVain) {
  AtTheStorage client;
  OpenPanel("");
  client.Seconds(1);
  // The server takes the request and then does nothing, so the phase doesn't move. After a second
  // the panel still says that it is loading, and within nine it has given up.
  client.server->OnAction("mall_open_v163", [](auto) { return true; });
  OpenPanel("Tárgypiac-raktár");
  client.Seconds(1);
  EXPECT_TRUE(client.Shows("Raktár betöltése…"));
  client.Seconds(8);
  EXPECT_EQ(client.game.ui->messageText, "A szerver nem nyitotta meg a raktárat. Próbáld újra.");
  // Now the request itself is refused, which is told at once and in other words.
  client.server->OnAction("mall_open_v163", [](auto) { return false; });
  client.Press("Megnyitás / újrapróbálás");
  EXPECT_TRUE(client.game.ui->messageText.starts_with("A raktár most nem nyitható meg."));
}

TEST(MallStorage, TakesAStackOutOnce) {
  AtTheStorage client;
  const int64_t before = client.Fruits();
  client.Press("Élet gyümölcse");
  client.Press("Teljes halom átvétele");
  // The second press comes while the first is on its way and must not take anything more.
  client.Press("Teljes halom átvétele");
  client.Seconds(2);
  EXPECT_EQ(client.Fruits(), before + 100);
  EXPECT_TRUE(client.Shows("Átvetted: Élet gyümölcse ×100"));
  EXPECT_TRUE(client.Storage().items.empty());
}

TEST(MallStorage, TellsWhatCameOfTakingSomethingOut) {
  constexpr std::string_view uncertain =
      "Nincs biztos válasz a szervertől. Ne ismételd meg; nézd meg, mi változott.";
  struct Case {
    const char* what;
    std::vector<int> phases;  // that the server goes through
    std::string_view told;
    bool again;  // it can be tried
    bool revised = true;
  };
  // Phase 6 means done. Phase 3 means refused after 4 has been seen, as in {4, 3}, but alone it
  // tells nothing about the request, so the outcome stays uncertain. It frees the storage for
  // another try all the same, which phase 5 and silence don't.
  const Case cases[] = {
      {"done", {6}, "Átvetted: Élet gyümölcse ×100", true},
      {"done, by the phase alone", {6}, "Átvetted: Élet gyümölcse ×100", true, false},
      {"done after something else has changed", {3, 4, 6}, "Átvetted: Élet gyümölcse ×100", true},
      {"refused", {4, 3}, "A szerver elutasította a kérést. Nem történt változás.", true},
      {"uncertain", {5}, uncertain, false},
      {"only something else has changed", {3}, uncertain, true},
      {"no answer", {}, uncertain, false},
  };
  for (const Case& c : cases) {
    AtTheStorage client;
    int asked = 0;
    // This counts the requests and takes each one, but moves nothing, so the phases told below are
    // all that the client learns.
    client.server->OnAction("mall_take_v163", [&](auto) { return ++asked > 0; });
    client.Press("Élet gyümölcse");
    client.Press("Teljes halom átvétele");
    for (const int phase : c.phases) client.Tell(phase, c.revised);
    // Some outcomes are told at once. Others, such as no answer, need the client's patience to run
    // out first.
    if (!client.Shows(c.told)) client.Seconds(11);
    EXPECT_TRUE(client.Shows(c.told)) << c.what;
    client.Press("Teljes halom átvétele");
    // The first press is always sent. The second reaches the server where another try is allowed,
    // which makes 2.
    EXPECT_EQ(asked, c.again ? 2 : 1) << c.what;
  }
}

TEST(MallStorage, IsntClosedWhileSomethingIsOnItsWay) {
  AtTheStorage client;
  int closed = 0;
  client.server->OnAction("mall_close_v163", [&](auto) { return ++closed > 0; });
  // In phase 4 a request is being worked on. The panel may go, but the server must not be asked to
  // close the storage under it.
  client.Tell(4);
  OpenPanel("");
  EXPECT_EQ(closed, 0);
}

// Such as after a talk with whoever keeps it.
TEST(MallStorage, ThatTheServerOpensWaitsForFreeHands) {
  InTheVillage client;
  // The finger stays down while the server opens the storage. The panel waits for it to be lifted,
  // so that it doesn't appear under a touch meant for something else.
  client.engine.input.TouchDown(5, {640, 500});
  QzSystems systems = *client.game.systems;
  systems.storage = {.revision = 7, .phase = 2};
  client.server->On("systems", [text = WriteRecord(systems)] { return text; });
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
  client.engine.input.TouchUp(5);
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "Tárgypiac-raktár");
}

TEST(MallStorage, ThatWasLeftWithoutItsPasswordStaysClosedAfterAJourney) {
  // The password is never given, so the server may still be waiting for it when the new world
  // shows. That must not bring back a panel which the player has closed.
  AtTheStorage client(false);
  OpenPanel("");
  client.server->Travel({villageX, villageY});
  // The old world needs a moment to go, or the wait below could end before the journey has begun.
  client.Seconds(0.5);
  ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
  client.Seconds(1);
  EXPECT_EQ(client.game.panel, "");
}

// The server works out the same number.
TEST(MallStorage, KnowsThingsByTheirFingerprint) {
  // Two sockets and two attributes, one of them negative, all go in. A change to how they are
  // mixed would give a number that the server doesn't know.
  const QzItemState sword{.vnum = 13, .count = 1, .sockets = {28430, 1}, .attributes = {{72, 14}, {71, -3}}};
  EXPECT_EQ(QzMallPolicyV163::Fingerprint(sword), 1113907624);
}

}  // namespace
