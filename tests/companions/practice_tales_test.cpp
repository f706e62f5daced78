// The village's stories, each played to its end.
#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_travel.h"
#include "companions/windows_1250.h"
#include "session/letters_document.h"
#include "tests/companions/practice_player.h"

namespace {

using namespace practice_items;

// Stands in the village once built and holds both ends of the game. Answers go through the bridge
// as a player's would, while server is used to set the scene and to count things without waiting
// for a snapshot.
struct Listener : PracticePlayer {
  Listener() {
    Login();
    EnterVillage();
  }
  // Initialised after the base, which registers the module, and before the body above logs in.
  PracticeSession& server =
      static_cast<PracticeSession&>(*engine.modules.Find("hu.skelna.mobile.ClientNative"));

  int64_t Count(int64_t item) { return server.Get<PracticeInventory>().Own().Count(item); }
  // Read anew each time, since an answer needs the serial of the page that is open now.
  QzQuest Page() { return *ReadRecord<QzQuest>(bridge.ReadQuest()); }
  bool Reads(std::string_view text) { return Page().source->find(text) != std::string::npos; }

  void TalkTo(std::string_view name) {
    const PracticeBeing& being = *server.world.Find(server.world.Named(name).at(0));
    // Puts the hero right where the being stands, so that distance is no reason to refuse the
    // talk.
    server.world.hero.Put(being.Place(server.world.Now()), 0);
    EXPECT_TRUE(bridge.SystemAction("npc_interact",
                                    {LowBits(State().worldEpoch), LowBits(being.actor.id), being.kind.race}));
  }
  // Answers with the choice that contains the given words, so a test doesn't depend on the order
  // of the choices.
  void Choose(std::string_view answer) {
    const QzQuest page = Page();
    // The view points into page, which therefore has to be a variable that lives until the end.
    const std::string_view source = *page.source;
    // Searching from the first mark on keeps words of the story itself from being taken for a
    // choice. Without any mark nothing is found and the assertion below fails.
    const size_t place = source.find(answer, source.find("[CHOICE]"));
    ASSERT_NE(place, std::string::npos) << answer << " isn't among\n" << source;
    int index = -1;
    // Counts the marks before the answer. In "Hi[CHOICE]a[CHOICE]b" they begin at 2 and 11 and the
    // b is at 19, so index goes from -1 to 0 to 1, the second choice.
    for (size_t choice = 0; (choice = source.find("[CHOICE]", choice)) < place; ++choice) ++index;
    EXPECT_TRUE(bridge.QuestAnswer(page.serial, index));
  }
  void Write(std::string_view text) { EXPECT_TRUE(bridge.QuestInput(Page().serial, ToWindows1250(text))); }
  void GoOn() { EXPECT_TRUE(bridge.QuestAnswer(Page().serial, 254)); }
  // Ends a journey begun before: it takes up to 2 seconds, and then the world stays at
  // "world-loading" until the client reports it prepared.
  void Arrive() {
    Seconds(2);
    EXPECT_EQ(State().stage, "world-loading");
    bridge.MarkWorldPrepared();
    Seconds(0.2);
  }
  size_t Letters() { return ReadRecord<QzLetters>(bridge.ReadLetters())->letters->size(); }
};

}  // namespace

TEST(PracticeTales, WhoBringsTheBasketBackIsThankedForTheWayItWasDone) {
  Listener friendly;
  EXPECT_EQ(friendly.Letters(), 0);
  // The letter comes by waiting alone, and it is gone again once the basket is back.
  friendly.Seconds(13);
  EXPECT_EQ(friendly.Letters(), 1);
  friendly.TalkTo("Bori");
  friendly.Choose("kosaraddal");
  friendly.Choose("békés");
  // Makes sure that there is a fruit to give. The count is taken after this, so one less means
  // that exactly one was handed over.
  friendly.server.Get<PracticeInventory>().Change(
      [](PracticeBelongings& own) { own.Add(PracticeItemState(lifeFruit)); });
  const int64_t fruits = friendly.Count(lifeFruit);
  friendly.TalkTo("Parázs");
  friendly.Choose("gyümölcsével");
  friendly.Choose("kosarat");
  EXPECT_EQ(friendly.Count(lifeFruit), fruits - 1);
  friendly.TalkTo("Bori");
  friendly.Choose("Visszahoztam");
  EXPECT_EQ(friendly.Count(ravenWings), 1);
  // The level is read from the snapshot, which needs a frame; Count asks the server and doesn't.
  friendly.Seconds(0.1);
  EXPECT_EQ(friendly.State().level, 2) << "nobody has to fight for it";
  EXPECT_EQ(friendly.Letters(), 0);

  Listener fierce;
  fierce.TalkTo("Bori");
  fierce.Choose("kosaraddal");
  fierce.Choose("Elverem");
  // The numbers are collected before the first blow, so each is looked up again and passed over if
  // nobody has it any more.
  for (const int64_t dog : fierce.server.world.Named("Vadkutya"))
    if (PracticeBeing* being = fierce.server.world.Find(dog)) fierce.server.world.Hurt(*being, 10'000);
  const int64_t chests = fierce.Count(ironChest);
  fierce.TalkTo("Bori");
  fierce.Choose("Visszahoztam");
  EXPECT_EQ(fierce.Count(ironChest), chests + 10);
}

TEST(PracticeTales, TheRiddlesAnswerOpensAChestForOneThing) {
  Listener player;
  player.TalkTo("Juli néni");
  player.Choose("levél");
  player.GoOn();
  // A wrong answer doesn't end the story but offers another try.
  player.Write("Hold");
  EXPECT_TRUE(player.Reads("Semmi"));
  player.Choose("Újra");
  // Capitals and spaces around or between the words make no difference.
  player.Write(" A  NAP ");
  const int64_t pearls = player.Count(pearl);
  player.Choose("Öt fehér gyöngy");
  EXPECT_EQ(player.Count(pearl), pearls + 5);
  EXPECT_EQ(player.Count(letter), 0) << "Juli néni keeps it";
  player.TalkTo("Juli néni");
  // The story is over, so the same talk no longer offers the chest.
  EXPECT_FALSE(player.Reads("ládába"));
}

TEST(PracticeTales, AMessageLeadsToTheCoveAndItsAnswerBack) {
  Listener player;
  const int64_t gold = player.State().gold;
  player.TalkTo("Pista bácsi");
  player.Choose("sakktáblán");
  player.Choose("Hiányzol");
  player.Choose("szekérre");
  player.Arrive();
  EXPECT_EQ(player.State().gold, gold) << "the cart costs nothing";
  player.TalkTo("Gáspár");
  player.Choose("Üzenetet hoztam");
  EXPECT_TRUE(player.Reads("vasárnap"));
  player.Choose("Indulok");
  player.Arrive();

  auto& inventory = player.server.Get<PracticeInventory>();
  inventory.Change([](PracticeBelongings& own) {
    // Fills the bags: Add returns false once there is no room, which ends the loop.
    while (own.Add(PracticeItemState(ringOfFriends))) {
    }
  });
  player.TalkTo("Pista bácsi");
  player.Choose("Gáspár üzeni");
  EXPECT_TRUE(player.Reads("tele van a táskád"));
  // Frees room for one ring. The count comes after it, so that the reward alone makes the
  // difference.
  inventory.Change([](PracticeBelongings& own) { own.TakeAll(ringOfFriends, 1); });
  const int64_t rings = player.Count(ringOfFriends);
  player.TalkTo("Pista bácsi");
  player.Choose("Gáspár üzeni");
  EXPECT_EQ(player.Count(ringOfFriends), rings + 1) << "the thanks have waited";
}

TEST(PracticeTales, AnAnswerMayLeadToSomethingElseThanAPage) {
  Listener player;
  player.TalkTo("Kalmár");
  const int asked = player.Page().serial;
  player.Choose("árudat");
  // This choice opens no new page, so the old one can still be read, but its serial has been used
  // up.
  EXPECT_EQ(player.Page().serial, asked);
  EXPECT_FALSE(player.bridge.QuestAnswer(asked, 0)) << "it was answered";
}

TEST(PracticeTales, AQuestionStaysBehindWhenThePlayerTravels) {
  Listener player;
  EXPECT_TRUE(player.bridge.SystemAction("teleport", {PracticeTravel::cove}));
  // The talk begins while the journey is already under way, so the page is open at the moment of
  // arrival. It has to be closed then, and its serial refused.
  player.TalkTo("Juli néni");
  const int asked = player.Page().serial;
  player.Arrive();
  EXPECT_EQ(player.Page().source, "[DONE]");
  EXPECT_FALSE(player.bridge.QuestAnswer(asked, 0));
}
