// A player and their membership, Uriel's archive, and the people who answer from anywhere.
#include <gtest/gtest.h>

#include "actors/actors.h"
#include "commerce/account_policy.h"
#include "commerce/remote_npc_policy.h"
#include "companions/item_list.h"
#include "companions/practice_coins.h"
#include "companions/practice_inventory.h"
#include "tests/commerce/customer.h"
#include "tests/support/touches.h"
#include "ui/panels.h"

namespace {

using Policy = QzAccountPolicy267;

// What the cases below start from: both parts known and no membership yet, so that each case
// changes only what it is about.
QzAccount267 Sound() {
  return {.vipKnown = true, .archiveKnown = true, .price = 50000, .normalPrice = 62500, .archiveNpc = 9};
}

struct Account : Customer {
  explicit Account(int64_t coins = 60'000) { server->OfAccount<PracticeCoins>().dragon = coins; }

  // Told is what the game has heard; Coins and Seals read what the server holds. A purchase is
  // proved by the latter.
  const QzAccount267& Told() const { return game.systems->account267; }
  int64_t Coins() const { return server->OfAccount<PracticeCoins>().dragon; }
  int64_t Seals() const { return server->Get<PracticeInventory>().Own().Count(practice_items::elementSeal); }
  void Open(std::string_view panel) {
    OpenPanel(panel);
    // Long enough for the server's answer and for the pause without which a press is taken for a
    // hasty one.
    Seconds(1.5);
  }
  void VisitUriel() {
    // Finds the actor by race, who must be among those the game knows. After the reply the archive
    // opens by itself, which the 3 seconds allow for.
    TalkTo(std::ranges::find(game.state->actors, 20011, &QzActorSnapshot::race)->id);
    Reply("2.   Mutasd a régi kincseidet!");
    Seconds(3);
  }
};

TEST(VipPolicy, TakesOnlySoundAccountsAndWhatCanBePaid) {
  struct Case {
    const char* what;
    void (*change)(QzAccount267& account);
    bool valid, vip, dear, cheap;  // dear: a reward for 80 seals, cheap: for 60
  };
  const Case cases[] = {
      {"79 seals", [](QzAccount267& a) { a.archiveBalance = 79; }, true, true, false, true},
      {"80 seals", [](QzAccount267& a) { a.archiveBalance = 80; }, true, true, true, true},
      {"another price", [](QzAccount267& a) { a.price = 49999; }, false, false, false, false},
      {"an unknown result", [](QzAccount267& a) { a.vipResult = 6; }, false, false, false, false},
      {"a member",
       [](QzAccount267& a) {
         // A member can't buy the membership again, but still has the archive: 60 seals pay for
         // the cheap reward and not for the dear one.
         a.vipActive = true;
         a.archiveBalance = 60;
       },
       true, false, false, true},
      {"an exchange is under way",
       [](QzAccount267& a) {
         // 500 seals would pay for either reward, so it is the exchange under way that blocks
         // both. The membership can still be bought.
         a.archivePending = true;
         a.archiveBalance = 500;
       },
       true, true, false, false},
  };
  for (const Case& c : cases) {
    QzAccount267 account = Sound();
    c.change(account);
    EXPECT_EQ(Policy::Valid(account), c.valid) << c.what;
    EXPECT_EQ(Policy::Vip(account), c.vip) << c.what;
    // Reward 2 stands for those at 80 seals and reward 3 for those at 60.
    EXPECT_EQ(Policy::Archive(account, 2), c.dear) << c.what;
    EXPECT_EQ(Policy::Archive(account, 3), c.cheap) << c.what;
  }
  EXPECT_FALSE(Policy::Archive(Sound(), 12)) << "there is no such reward";
}

TEST(Vip, IsBoughtOnceByWhoConfirmsIt) {
  Account client;
  client.Open("VIP tagság");
  client.Press("VIP megvásárlása · 50 000 SÉ");
  TapHastily(client, "Jóváhagyom · 50 000 SÉ");
  // The hasty tap bought nothing, and by now the confirmation has lapsed. Buying has to start
  // again from the first button.
  client.Seconds(31);
  EXPECT_EQ(client.Coins(), 60'000) << "nobody has read it yet";
  client.Press("VIP megvásárlása · 50 000 SÉ");  // the review has expired
  client.Seconds(1);
  client.Press("Jóváhagyom · 50 000 SÉ");
  for (int tap = 0; tap < 3; ++tap) TapHastily(client, "VIP megvásárlása · 50 000 SÉ");
  client.Seconds(3);
  // 60,000 less the price of 50,000, paid once.
  EXPECT_EQ(client.Coins(), 10'000);
  EXPECT_TRUE(client.Told().vipActive);
  EXPECT_TRUE(client.Shows("VIP · Örökös tagság aktív"));
}

TEST(Vip, CostsNothingToWhoCannotPay) {
  // One coin less than the price.
  Account client(49'999);
  client.Open("VIP tagság");
  client.Press("VIP megvásárlása · 50 000 SÉ");
  client.Seconds(1);
  client.Press("Jóváhagyom · 50 000 SÉ");
  client.Seconds(3);
  EXPECT_EQ(client.Coins(), 49'999);
  EXPECT_TRUE(client.Shows("Nincs elegendő SÉ. Levonás nem történt."));
}

TEST(Vip, TakesNoEarlierRefusalForTheAnswer) {
  Account client;
  client.Open("VIP tagság");
  // A refusal left over from before the purchase. It must not be read as the answer to the request
  // sent below.
  client.Tell([](QzSystems& systems) { systems.account267.vipResult = 5; });
  // Takes the request and does nothing with it, so the account changes only through Tell.
  client.server->OnAction("account_buy267", [](auto) { return true; });
  client.Press("VIP megvásárlása · 50 000 SÉ");
  client.Seconds(1);
  client.Press("Jóváhagyom · 50 000 SÉ");
  // A newer revision that still carries the old result proves nothing, so the button stays
  // blocked.
  client.Tell([](QzSystems& systems) { ++systems.account267.revision; });
  EXPECT_FALSE(client.screen.FindControl("VIP megvásárlása · 50 000 SÉ")->enabled);
  // Pending that comes and goes again shows that the server has dealt with the request. Only then
  // does the result, though it is the same 5, count as its answer.
  client.Tell([](QzSystems& systems) { systems.account267.vipPending = true; });
  client.Tell([](QzSystems& systems) { systems.account267.vipPending = false; });
  client.Seconds(1);
  EXPECT_TRUE(client.screen.FindControl("VIP megvásárlása · 50 000 SÉ")->enabled) << "refused again";
}

// Nobody answers: three times in a world by itself, at least two seconds apart, and whenever somebody looks.
TEST(Vip, IsAskedForAtItsPace) {
  Account client;
  std::vector<double> times;
  // Notes when each question comes and leaves it without an answer.
  client.server->OnAction("account_status267", [&](auto) {
    times.push_back(client.engine.clock.Now());
    return true;
  });
  // An account of which nothing is known gives the game a reason to ask.
  client.Tell([](QzSystems& systems) { systems.account267 = {}; });
  // Begins a new count of questions; those asked while the client was being set up don't use it
  // up.
  client.game.ForgetWorld();
  client.Seconds(12);
  // Has to stop the test on failure, since the next line reads all three times.
  ASSERT_EQ(times.size(), 3u);
  // A little under 2, so that rounding of the clock's steps doesn't fail it.
  EXPECT_GE(std::min(times[1] - times[0], times[2] - times[1]), 1.99);
  client.Open("VIP tagság");
  // The three were only what the game asks by itself. Opening the panel and pressing the button
  // each add one at once.
  EXPECT_EQ(times.size(), 4u);
  client.Press("Frissítés");
  EXPECT_EQ(times.size(), 5u);
}

TEST(Archive, OpensOnceAndGivesWhatWasConfirmed) {
  Account client;
  client.VisitUriel();
  ASSERT_EQ(client.game.panel, "Uriel régi kincsei");
  const int64_t seals = client.Seals();
  client.Press("Beváltás ellenőrzése");
  client.Seconds(1);
  // Choosing another treasure withdraws the confirmation, so the check has to be pressed again for
  // the new one.
  client.Press("Uriel aranyszárnya");
  EXPECT_FALSE(client.Shows("Jóváhagyom a beváltást")) << "that was for another treasure";
  client.Press("Beváltás ellenőrzése");
  client.Seconds(1);
  client.Press("Jóváhagyom a beváltást");
  client.Seconds(3);
  // The price of the treasure chosen last.
  EXPECT_EQ(client.Seals(), seals - 100);
  EXPECT_TRUE(client.Shows("Uriel átadta: Uriel aranyszárnya. A raktárban találod."));
  DropPanel();
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "") << "it has opened for this call already";
}

// What the server tells meanwhile may be from before the exchange.
TEST(Archive, TellsOnlyWhatHasHappened) {
  Account client;
  client.VisitUriel();
  // Says yes but exchanges nothing, so only Tell decides what the game hears.
  client.server->OnAction("archive_buy267", [](auto) { return true; });
  client.Press("Beváltás ellenőrzése");
  client.Seconds(1);
  client.Press("Jóváhagyom a beváltást");
  // A newer revision with the same balance: the game may neither announce a success nor allow
  // another exchange.
  client.Tell([](QzSystems& systems) { ++systems.account267.revision; });
  EXPECT_EQ(client.game.ui->messageText, "");
  EXPECT_FALSE(client.screen.FindControl("Beváltás ellenőrzése")->enabled);
  client.Tell([](QzSystems& systems) {
    ++systems.account267.revision;
    // The seals that are gone are the proof that the exchange took place.
    systems.account267.archiveBalance -= 80;
  });
  EXPECT_TRUE(client.Until([&] { return client.game.ui->messageText.starts_with("Uriel átadta: "); }));
}

TEST(Farms, TakeMembersWhoAreStrongEnoughAndNear) {
  struct Case {
    const char* what;
    int level;
    bool member, near;
    int open;  // farms
  };
  // The farms ask for levels 400, 450, 450 and 500. So 399 opens none, 449 only the first and 500
  // all four, unless membership or the person who takes them there is missing.
  const Case cases[] = {{"level 399", 399, true, true, 0},
                        {"level 449", 449, true, true, 1},
                        {"level 500", 500, true, true, 4},
                        {"no member", 500, false, true, 0},
                        {"nobody takes them there", 500, true, false, 0}};
  Account client;
  PracticeWorld& world = client.server->world;
  // All cases share one world, so their order matters. Levels can only be gained, which is why
  // they never fall from case to case, and whoever is sent away doesn't come back, which is why
  // that case is last.
  for (const Case& c : cases) {
    while (world.hero.Actor().level < c.level) world.hero.Gain(1000);
    // Set at the server behind the game's back; the game learns of it only by asking.
    client.server->OfAccount<PracticeMembership>().active = c.member;
    if (!c.near) world.SendAway(world.Named("Kloé").front());
    client.Open("VIP tagság");  // which asks the server
    client.Open("VIP farmok");
    int open = 0;
    for (const char* farm : {"Biológus kutatóvidék · Lv. 400", "VIP farm · Lv. 450",
                             "Barátságos sziget · Lv. 450", "Kalózok 500-as farmja · Lv. 500"})
      open += client.screen.FindControl(farm)->enabled;
    EXPECT_EQ(open, c.open) << c.what;
  }
}

TEST(Farms, AreReachedOnce) {
  Account client;
  PracticeWorld& world = client.server->world;
  while (world.hero.Actor().level < 500) world.hero.Gain(1000);
  client.server->OfAccount<PracticeMembership>().active = true;
  client.Open("VIP tagság");
  client.Open("VIP farmok");
  const int64_t before = world.hero.Epoch();
  // Three quick taps may start only one journey.
  for (int tap = 0; tap < 3; ++tap) TapHastily(client, "Barátságos sziget · Lv. 450");
  client.Until([&] { return client.game.state->worldEpoch != before && client.game.WorldShows(); });
  client.Seconds(3);
  // Each journey begins a new epoch, so one more means that the hero travelled exactly once.
  EXPECT_EQ(world.hero.Epoch(), before + 1);
  EXPECT_EQ(SquareNear(world.hero.Place()), Vec2(coveX, coveY));
}

// ---- People who answer from anywhere

TEST(RemoteNpcPolicy, BelievesOnlyTheAnswerToItsOwnQuestion) {
  using Words = std::vector<std::string>;
  QzRemoteNpcPolicy288 policy;
  policy.Reset(7, 1);
  EXPECT_FALSE(policy.Receive(1, Words{"state", "1", "1", "1"}, 0)) << "nobody said hello";
  // 5 is the last serial seen before the question, 10 the time of asking. An answer with serial 5
  // is therefore too old, and 6 is the first that counts.
  policy.BeginHello(5, 10);
  EXPECT_FALSE(policy.Receive(5, Words{"state", "1", "1", "1"}, 11)) << "from before";
  EXPECT_TRUE(policy.Receive(6, Words{"state", "1", "1", "1"}, 11));
  EXPECT_FALSE(policy.Open(101, 12)) << "a wild dog";
  const int first = *policy.Open(9003, 12);
  EXPECT_FALSE(policy.Open(9001, 13)) << "one at a time";
  const std::string number = std::to_string(first);
  int serial = 6;
  // Another question's number, a sign before the right number, an unknown word and a missing word.
  // The serial rises each time, so it is never the reason for the refusal.
  for (const Words& other :
       {Words{"result", std::to_string(first + 1), "opened"}, Words{"result", '+' + number, "opened"},
        Words{"result", number, "anything"}, Words{"result", number}})
    EXPECT_FALSE(policy.Receive(++serial, other, 13)) << serial;
  EXPECT_TRUE(policy.Pending());
  // Serials may skip: 20 follows 10.
  EXPECT_TRUE(policy.Receive(20, Words{"result", std::to_string(first), "busy"}, 13));
  EXPECT_EQ(policy.Result(), "busy");
  EXPECT_FALSE(policy.Open(9001, 13.9)) << "two seconds after the one before";
  // The first was opened at 12, so 13.9 is too early and 14 just right. Questions are numbered one
  // after the other.
  EXPECT_EQ(policy.Open(9001, 14), first + 1);
  // 10.1 seconds after the question at 14, the wait is over.
  policy.Tick(24.1);
  EXPECT_EQ(policy.Result(), "timeout");
  EXPECT_FALSE(policy.Pending());
}

// What couldn't be sent isn't waited for: the player reads why, and nothing else later.
TEST(RemoteNpcPolicy, RefusedHelloStaysRefused) {
  QzRemoteNpcPolicy288 policy;
  policy.Reset(7, 1);
  policy.BeginHello(0, 0);
  policy.NotSent();
  // Late enough for a hello that is waited for to time out. The reason given at once must not be
  // replaced by that.
  policy.Tick(11);
  EXPECT_EQ(policy.Result(), "unavailable");
}

TEST(RemoteNpcs, AnswerMembersFromAnywhere) {
  Account client;
  client.Seconds(1);
  client.Press("VIP  ·  NPC");
  EXPECT_EQ(client.game.panel, "VIP tagság") << "who isn't a member sees what it is";
  DropPanel();
  client.server->OfAccount<PracticeMembership>().active = true;
  // Opening this panel makes the game ask, and so it learns of the membership that was set at the
  // server.
  client.Open("VIP tagság");
  DropPanel();
  client.Seconds(1);
  // Away from the village's people, so that the shop below can't be owed to standing next to its
  // keeper.
  client.WalkTo({0, 30});
  client.Press("VIP  ·  NPC");
  client.Seconds(2);
  ASSERT_TRUE(client.Shows("VIP ellenőrizve. Válassz NPC-t, majd nyisd meg a szolgáltatását."));
  client.Press("Fegyverkereskedő");
  client.Seconds(1);
  client.Press("Beszélgetés / bolt megnyitása");
  client.Seconds(2);
  // The panel makes way for the conversation; the shop opens only after the reply.
  EXPECT_EQ(client.game.panel, "");
  client.Reply("1.   Mutasd az árudat!");
  client.Seconds(2);
  EXPECT_EQ(client.game.panel, "Bolt");
}

// All ten of them can be seen, and have something to say.
TEST(RemoteNpcs, AllHaveTheirModelsAndTheirWords) {
  Account client;
  // Time for the models to load.
  client.Seconds(5);
  for (const int race : QzRemoteNpcPolicy288::Races) {
    const auto person = std::ranges::find(client.game.state->actors, race, &QzActorSnapshot::race);
    // Stops the test if nobody is found, as the next lines use the actor.
    ASSERT_NE(person, client.game.state->actors.end()) << race;
    const Actor* shown = client.game.actors->Find(person->id);
    EXPECT_TRUE(shown && shown->model) << race;
    client.server->world.TalkFromAfar(person->id);
    EXPECT_EQ(client.game.session->ReadQuest().find("Szép napot"), std::string::npos)
        << "only what anybody says: " << race;
  }
}

}  // namespace
