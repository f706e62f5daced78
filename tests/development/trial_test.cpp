/*
 * Checks the trial's wheel, die, cups and cards at three levels. The moving parts are sampled
 * every thirtieth of a second and compared with the number, face or slot they have to end on.
 * TrialShow and the rules get states made by hand, to see that an outcome is held back until it
 * has been shown. The last tests drive a whole client: taps become requests, the server's state
 * comes back through Told(), and the pauses leave time for the answer and its animation.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/trial_list.h"
#include "development/trial_rules.h"
#include "development/trial_show.h"
#include "session/session.h"
#include "tests/hud/playing.h"
#include "tests/support/in_the_village.h"
#include "tests/support/touches.h"
#include "ui/phrase.h"

namespace {

namespace Step = TrialStep;

constexpr double frame = 1.0 / 30;

// ---- What moves

TEST(TrialWheel, RunsOutOnItsNumberWhateverItWasDoing) {
  for (int number = 1; number <= TrialWheel::fields; ++number)
    for (const double answerTakes : {0.0, 0.3, 4.7}) {
      TrialWheel wheel;
      wheel.Push(1);
      const double told = 1 + answerTakes;
      wheel.StopAt(number, told);
      float before = wheel.Angle(told), step = 1000;
      for (double now = told + frame; now < wheel.Rests() + 1; now += frame) {
        const float moved = wheel.Angle(now) - std::exchange(before, wheel.Angle(now));
        EXPECT_LE(moved, step + 0.01f) << "it never gets faster again";
        EXPECT_GE(moved, 0);
        step = moved;
      }
      // Field 1 lies at 0 degrees and each next one a field further. The remainder folds the sum
      // into -180 to 180, so that 359.95 counts as -0.05 and not as far off.
      const float atPointer =
          std::remainder(before + TrialWheel::field * static_cast<float>(number - 1), 360.0f);
      EXPECT_NEAR(atPointer, 0, 0.1f) << number;
    }
}

TEST(TrialDie, ShowsTheRolledFaceOnTop) {
  for (int face = 1; face <= 6; ++face) {
    TrialDie die;
    die.Take(1);
    die.Throw(face, 1.6);
    const TrialDie::Place lies = die.At(die.Rests());
    // Turns the face's direction from the die's own space into the world; a y of 1 means that it
    // points straight up.
    EXPECT_NEAR((lies.turn * TrialDie::Direction(face)).y, 1, 0.001f) << face;
    EXPECT_NEAR(glm::length(lies.position), 0, 0.001f);
  }
}

TEST(TrialCups, NeverMoveFasterThanEyesCanFollow) {
  // The last three swaps are odd on purpose: a cup with itself, and numbers 99 and -1, which
  // aren't among the twelve. They mustn't disturb the others.
  const QzTrialState trial{.round = 3, .swaps = {{0, 11}, {5, 6}, {11, 3}, {3, 3}, {2, 99}, {-1, 4}}};
  std::vector<Vec3> before = TrialCupGame::Places(trial, 0);
  for (double time = 0; time < TrialCupGame::lasts; time += frame) {
    const std::vector<Vec3> places = TrialCupGame::Places(trial, time);
    for (size_t i = 0; i < places.size(); ++i) EXPECT_LT(glm::distance(places[i], before[i]), 0.6f) << time;
    before = places;
  }
  // Slots works out from the swaps alone where each cup ends. The moving cups have to arrive
  // exactly there, or the player would follow the chest to another cup than the one that counts.
  const std::vector<int> slots = TrialCupGame::Slots(12, trial.swaps);
  for (int cup = 0; cup < 12; ++cup)
    EXPECT_EQ(before[size_t(cup)], TrialCupGame::Slot(slots[size_t(cup)], 12));
}

// ---- What is seen when

TEST(TrialShow, ShowsEachOutcomeBeforeTheNextStep) {
  struct Case {
    QzTrialState before, after;
    bool good;
  };
  // Each case has the state before a step, the one after it and whether it went well. In the
  // fourth the die shows 3 both times, so only the fall from 2 rolls to 1 tells that it was
  // thrown.
  const Case cases[] = {
      {{.stage = Step::quiz, .question = 4}, {.stage = Step::quiz, .question = 5, .questionNumber = 1}, true},
      {{.stage = Step::quiz}, {.stage = Step::quiz, .questionNumber = 1, .mistakes = 1}, false},
      {{.stage = Step::wheel}, {.stage = Step::die, .rolls = 7}, true},
      {{.stage = Step::die, .rolls = 2, .die = 3}, {.stage = Step::die, .rolls = 1, .die = 3}, false},
      {{.stage = Step::die, .rolls = 1}, {.stage = Step::over, .die = 2}, false},
      {{.stage = Step::die, .rolls = 1}, {.stage = Step::cups, .die = 5}, true},
      {{.stage = Step::cups}, {.stage = Step::cups, .round = 1}, true},
      {{.stage = Step::cups, .round = 3}, {.stage = Step::cards, .round = 3}, true},
      {{.stage = Step::cups}, {.stage = Step::over}, false}};
  for (const auto& [before, after, good] : cases) {
    TrialShow show;
    show.Follow(before, 1);
    show.Do(0, 20);
    // The old state is told once more after the player's move, and that mustn't be taken for the
    // outcome.
    show.Follow(before, 20.5);
    show.Follow(after, 21);
    EXPECT_EQ(show.Shown().stage, before.stage);
    EXPECT_TRUE(show.Plays(21));
    std::optional<bool> went;
    double now = 21;
    // Where the stage stays the same, as from question to question, Chosen() keeps the loop going
    // until the move is done with. Went() may be empty in a frame, so the last answer is kept.
    for (; show.Shown().stage != after.stage || show.Chosen() >= 0; now += frame) {
      ASSERT_LT(now, 30);
      if (const auto seen = show.Went(now)) went = seen;
      show.Follow(after, now);
    }
    EXPECT_EQ(went, good) << before.stage << " to " << after.stage;
  }
}

TEST(TrialShow, TurnsACardOnceItsRewardIsKnown) {
  TrialShow show;
  QzTrialState trial{.stage = Step::cards, .mask = 1 << 4};
  show.Follow(trial, 1);
  EXPECT_EQ(show.Table(3).cards[4].turned, 0);
  // Bit 4 of the mask has already said that card 4 was taken, but it turns only from here on. Card
  // 77 isn't on the table and has to be passed over.
  trial.rewards = {{.card = 4, .vnum = 27001, .count = 1}, {.card = 77}};
  show.Follow(trial, 3);
  EXPECT_LT(show.Table(3.1).cards[4].turned, 0.5f);
  EXPECT_EQ(show.Table(4).cards[4], (TrialTable::Card{1, 27001}));
}

// ---- The rules

TEST(TrialRules, LetNothingBeDoneWithAnOldOrUnreadyState) {
  const QzTrialState good{.stage = Step::die, .ready = true, .age = 1, .wait = 0.5, .left = 60};
  EXPECT_TRUE(TrialAllowed(good, 1));
  EXPECT_FALSE(TrialAllowed(good, 0.2)) << "it has to wait";
  EXPECT_FALSE(TrialAllowed(good, 9)) << "too old";
  for (const auto spoil : {+[](QzTrialState& t) { t.ready = false; }, +[](QzTrialState& t) { t.busy = true; },
                           +[](QzTrialState& t) { t.left = 0; }}) {
    QzTrialState spoilt = good;
    spoil(spoilt);
    EXPECT_FALSE(TrialAllowed(spoilt, 1));
  }
  EXPECT_TRUE(TrialAllowed({.stage = Step::over, .ready = true}, 0)) << "another round";
  EXPECT_FALSE(CanStartTrial({.tokens = 4}));
  EXPECT_TRUE(CanStartTrial({.tokens = 5}));
  // Nine tokens would do, but one reward is not delivered yet, and that alone forbids a new round.
  EXPECT_FALSE(CanStartTrial({.tokens = 9, .rewards = {{.delivered = true}, {.delivered = false}}}));
}

TEST(TrialRules, TellThatTheDieFailed) {
  const QzTrialState failed{.stage = Step::over, .questionNumber = 5, .die = 3, .left = 20};
  EXPECT_TRUE(QzTrialDice257::IsDiceFailure(failed));
  // A failed die needs all of this at once: no mistakes, an empty mask, a face below 4 and time
  // left. Each change takes one of them away.
  for (const auto other : {+[](QzTrialState& t) { t.mistakes = 1; }, +[](QzTrialState& t) { t.mask = 4; },
                           +[](QzTrialState& t) { t.die = 4; }, +[](QzTrialState& t) { t.left = 0; }}) {
    QzTrialState changed = failed;
    other(changed);
    EXPECT_FALSE(QzTrialDice257::IsDiceFailure(changed));
  }
  EXPECT_EQ(QzTrialDice257::Hint(-2), "Maradt: 0 dobás · 4-es, 5-ös vagy 6-os szükséges.");
}

// ---- As a player

struct Tried : InTheVillage {
  Tried() {
    TalkTo("Uriel", "Tegyél próbára!");
    Seconds(1);
  }
  const QzTrialState& Told() const { return game.systems->trial; }
  int64_t Seals() const { return server->Get<PracticeInventory>().Own().Count(practice_items::elementSeal); }
  void Begin() {
    Seconds(1);
    Press("Új menet indítása · 5 pecsét");
    Seconds(2.5);
  }
  void Answer(bool right) {
    const PracticeRiddle& riddle = practiceRiddles[Told().question];
    // (right + 1) % 3 is one of the wrong options: after the last, 2, it goes back to 0.
    Press(riddle.options[size_t(right ? riddle.right : (riddle.right + 1) % 3)].hungarian);
    Seconds(3);
  }
};

TEST(Trial, CanBePlayedToItsTreasures) {
  Tried client;
  EXPECT_EQ(client.game.panel, "Uriel próbái") << "Uriel opens it";
  int rounds = 0;
  const int64_t seals = client.Seals();
  // Goes by the stage the server has told, since the die may end a round early. The default covers
  // the first start as well as a lost round, up to six starts in all.
  while (client.Told().stage != Step::cards) {
    switch (client.Told().stage) {
      case Step::quiz:
        client.Answer(true);
        break;
      case Step::wheel:
        client.Press("Megpörgetem a kereket");
        client.Seconds(7);
        EXPECT_TRUE(client.Shows(QzTrialDice257::Hint(client.Told().rolls)));
        break;
      case Step::die:
        client.Press("Dobok a kockával");
        client.Seconds(4);
        break;
      case Step::cups: {
        client.Seconds(TrialCupGame::lasts);
        const int cups = TrialCups(client.Told().round);
        // initial is where the chest stood before the swaps, and Slots says where that cup is now.
        // The labels count from 1.
        const int chest = TrialCupGame::Slots(cups, client.Told().swaps)[size_t(client.Told().initial)];
        client.Press(Phrase("{}. pohár", chest + 1));
        client.Seconds(4);
        break;
      }
      default:
        ASSERT_LT(rounds++, 6);
        client.Begin();
    }
  }
  EXPECT_EQ(client.Seals(), seals - 5 * rounds);
  EXPECT_EQ(client.Told().earned, 10);
  client.Seconds(1);
  client.Press("3. lap");
  client.Seconds(2);
  client.Press("12. lap");
  client.Seconds(4);
  EXPECT_EQ(client.Told().stage, Step::overWithCards);
  EXPECT_TRUE(std::ranges::all_of(client.Told().rewards, &QzTrialReward::delivered));
}

TEST(Trial, TakesTheSealsOnceFromWhoeverTapsOn) {
  Tried client;
  const int64_t seals = client.Seals();
  client.Seconds(1);
  for (int tap = 0; tap < 6; ++tap) TapHastily(client, "Új menet indítása · 5 pecsét");
  client.Seconds(2);
  EXPECT_EQ(client.Seals(), seals - 5);
}

TEST(Trial, TakesOneAnswerFromWhoeverTapsOn) {
  Tried client;
  client.Begin();
  const PracticeRiddle& riddle = practiceRiddles[client.Told().question];
  // Found once, before the first answer, so that the later taps land on the same spot, where the
  // next question's options may be.
  const Vec2 place = client.screen.FindControl(riddle.options[size_t(riddle.right)].hungarian)->seen.Center();
  for (int tap = 0; tap < 60; ++tap) TapHastily(client, place);
  EXPECT_EQ(client.Told().questionNumber, 1);
  EXPECT_EQ(client.Told().mistakes, 0);
}

TEST(Trial, OpensAlsoForWhoComesBackFromTheCharacters) {
  InTheVillage client;
  for (int visit = 0; visit < 2; ++visit) {
    client.TalkTo("Uriel", "Tegyél próbára!");
    EXPECT_TRUE(client.Until([&] { return client.game.panel == "Uriel próbái"; })) << visit;
    ASSERT_TRUE(client.game.session->SystemAction("character_select"));
    ASSERT_TRUE(client.Until([&] { return client.Shows("Belépés a világba"); }));
    client.Press("Belépés a világba");
    ASSERT_TRUE(client.Until([&] { return client.game.WorldShows(); }));
    client.Seconds(1);
  }
}

TEST(Trial, OpensOnceWhenUrielWantsIt) {
  Playing client;
  const auto tell = [&] {
    client.session->Says("systems", QzSystems{.worldEpoch = client.world.worldEpoch,
                                              .community226 = QzCommunity226(),
                                              .social224 = QzFriends224(),
                                              .trial = {.openSerial = 3, .ready = true}});
    client.Seconds(1);
  };
  tell();
  ASSERT_EQ(client.game.panel, "Uriel próbái");
  TryCloseJourneyPanel();
  ++client.world.worldEpoch;
  client.Tell();
  client.Until([&] { return client.game.WorldShows(); });
  // The new world first comes without a wish, and only then is serial 3 told again. The panel has
  // to stay shut, so the serial must be remembered past a state that lacks it.
  client.session->Says("systems", QzSystems{.worldEpoch = client.world.worldEpoch,
                                            .community226 = QzCommunity226(),
                                            .social224 = QzFriends224()});
  client.Seconds(1);
  tell();
  EXPECT_EQ(client.game.panel, "") << "after a journey it is the same wish, even if it is told late";
  ++client.world.main->playerId;
  client.Tell();
  tell();
  EXPECT_EQ(client.game.panel, "Uriel próbái") << "he has asked the next character, too";
}

TEST(Trial, AsksASilentServerOnlyOnce) {
  Tried client;
  client.Begin();
  for (int i = 0; i < 5; ++i) client.Answer(true);
  ASSERT_EQ(client.Told().stage, Step::wheel);
  client.server->lateness = INFINITY;
  client.Seconds(0.5);  // what it has said so far is read
  client.Press("Megpörgetem a kereket");
  client.Seconds(9);
  // The first press is still unanswered, and this one mustn't ask again. Once the server answers,
  // the wheel has to run out on its number before the hint appears.
  client.Press("Megpörgetem a kereket");
  client.server->lateness = 0;
  client.Seconds(3);
  EXPECT_TRUE(client.Shows("Megpörgetem a kereket")) << "the wheel still runs out";
  client.Seconds(5);
  EXPECT_TRUE(client.Shows(QzTrialDice257::Hint(client.Told().rolls)));
}

}  // namespace
