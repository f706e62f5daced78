/*
 * Runs a round of trials with Uriel as a chain of stages. Talking to him opens the game; trial_act
 * then brings the revision that the client saw, a verb and a choice. Act checks these and marks
 * the trial busy, and half a second later Decide carries the choice out and moves to the next
 * stage. LetLive ends a round whose time is up, and treasures reach the mall storage a little
 * after their cards are turned. Tell adds seals and clocks to the stored state for the client.
 */
#include <algorithm>
#include <span>
#include <vector>

#include "companions/goods_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_mall_storage.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"
#include "companions/trial_list.h"
#include "development/trial_motions.h"
#include "development/trial_rules.h"
#include "engine/base/find.h"
#include "session/systems_document.h"

namespace {

namespace Step = TrialStep;

constexpr float earshot = 850;                                                  // cm
constexpr double thinking = 0.5, delivery = 2, roundLasts = 900;                // s
constexpr int questions = 5, mostMistakes = 1, cupRounds = 4, cardsToTurn = 2;  // in a round

}  // namespace

// Uriel's trials: five riddles, of which one may go wrong, a wheel that gives rolls, a die that has to show 4
// or more, four rounds of cups, and two cards with treasures.
class PracticeTrial : public PracticeAddition {
 public:
  explicit PracticeTrial(PracticeSession& session);
  void Enter() override;
  void LetLive() override;
  void DescribeSystems(QzSystems& systems) const override { systems.trial = Tell(); }

 private:
  enum Verb { Start = 1, Answer, Spin, Roll, ChooseCup, ChooseCard };

  bool Near() const;
  bool Act(int revision, int verb, int choice);
  bool Fits(int verb, int choice) const;
  void Decide(int verb, int choice);
  void Ask();
  void Shuffle();
  void TurnCard(int card);
  void Deliver(int card);
  int Hidden() const;  // where the chest is
  void Go(int stage);
  int Draw(size_t count) { return world.chance.Whole(0, static_cast<int>(count) - 1); }
  QzTrialState Tell() const;

  PracticeInventory& inventory = server.Get<PracticeInventory>();
  PracticeMallStorage& storage = server.Get<PracticeMallStorage>();
  int64_t uriel = 0;  // whom the player has talked to
  QzTrialState trial;
  int riddle = 0;                        // the next one
  double told = 0, ends = 0, waits = 0;  // s
};

const PartOfVillage<PracticeTrial> added;

PracticeTrial::PracticeTrial(PracticeSession& session) : PracticeAddition(session) {
  server.OnAction("trial_status", [this](auto) {
    if (Near()) told = world.Now();
    return Near();
  });
  server.OnAction("trial_act", [this](auto a) { return a.size() == 3 && Act(a[0], a[1], a[2]); });
  auto& stories = server.Get<PracticeStories>();
  stories.Greets("Uriel", {"Öt próba, öt pecsét. Az ész, a szerencse és a szem dönt. Mersz játszani?",
                           "Five trials, five seals. Wits, luck and eyes decide. Do you dare to play?"});
  stories.Add(
      {.who = "Uriel", .choice = {"Tegyél próbára!", "Put me to the test!"}, .follows = [this, &stories] {
         uriel = stories.Partner();
         told = world.Now();
         trial.ready = true;
         ++trial.openSerial;
       }});
}

void PracticeTrial::Enter() {
  // The revision goes on counting instead of starting over, so an act meant for the previous trial
  // no longer matches.
  trial = {.revision = trial.revision + 1};
  uriel = 0;
}

bool PracticeTrial::Near() const {
  const PracticeBeing* being = world.Find(uriel);
  return being && world.Reaches(*being, earshot);
}

void PracticeTrial::LetLive() {
  const bool runs = trial.stage > Step::idle && trial.stage < Step::over;
  // An act that is still pending gets decided even if time runs out meanwhile; the round ends on a
  // later call.
  if (runs && !trial.busy && world.Now() >= ends) Go(Step::over);
}

// Raises the revision even when the stage stays the same, which outdates whatever the client sent
// before.
void PracticeTrial::Go(int stage) {
  trial.stage = stage;
  ++trial.revision;
}

bool PracticeTrial::Act(int revision, int verb, int choice) {
  // The time in waits keeps a cup from being chosen while the cups still move.
  if (revision != trial.revision || trial.busy || !Near() || world.Now() < waits || !Fits(verb, choice))
    return false;
  trial.busy = true;
  Go(trial.stage);
  world.After(thinking, [this, verb, choice] {
    // Enter replaces the trial and with it busy, so a choice made in the old one ends here.
    if (!std::exchange(trial.busy, false)) return;
    told = world.Now();
    Decide(verb, choice);
  });
  return true;
}

bool PracticeTrial::Fits(int verb, int choice) const {
  const auto among = [choice](size_t count) { return choice >= 0 && static_cast<size_t>(choice) < count; };
  const int stage = trial.stage;
  switch (verb) {
    case Start:
      // The seals are counted only in the copy that Tell makes, so the rule gets that copy and not
      // trial.
      return (stage == Step::idle || stage >= Step::over) && CanStartTrial(Tell());
    case Answer:
      return stage == Step::quiz && among(std::size(practiceRiddles[0].options));
    case Spin:
      return stage == Step::wheel;
    case Roll:
      return stage == Step::die;
    case ChooseCup:
      return stage == Step::cups && among(static_cast<size_t>(TrialCups(trial.round)));
    case ChooseCard:
      return stage == Step::cards && among(trialCards) && !HasTrialCard(trial, choice);
    default:
      return false;
  }
}

void PracticeTrial::Decide(int verb, int choice) {
  switch (verb) {
    case Start: {
      // Seals are taken when the round begins, not when it is asked for, so paying can still fail.
      // Then the stage stays and only the revision changes.
      bool paid = false;
      inventory.Change(
          [&](PracticeBelongings& own) { paid = own.TakeAll(practice_items::elementSeal, trialPrice); });
      if (!paid) return Go(trial.stage);
      trial = {.revision = trial.revision, .openSerial = trial.openSerial, .ready = true};
      ends = world.Now() + roundLasts;
      // The round starts at a random riddle and Ask goes on in table order, so none comes twice if
      // the table has at least five.
      riddle = Draw(std::size(practiceRiddles));
      return Ask();
    }
    case Answer:
      // The first wrong answer makes mistakes 1, which isn't above mostMistakes, and the quiz goes
      // on; the second makes it 2 and ends the round.
      if (choice == practiceRiddles[size_t(trial.question)].right)
        ++trial.earned;
      else if (++trial.mistakes > mostMistakes)
        return Go(Step::over);
      ++trial.questionNumber;
      return trial.questionNumber < questions ? Ask() : Go(Step::wheel);
    case Spin:
      trial.rolls = 1 + Draw(TrialWheel::fields);
      return Go(Step::die);
    case Roll:
      --trial.rolls;
      trial.die = 1 + Draw(6);
      // A low die ends the round only with the last roll. A good one leads to the cups, whatever
      // rolls are left.
      if (trial.die < QzTrialDice257::enough) return Go(trial.rolls > 0 ? Step::die : Step::over);
      ++trial.earned;
      return Shuffle();
    case ChooseCup:
      if (choice != Hidden()) return Go(Step::over);
      ++trial.earned;
      // Rounds count from 0, so the fourth right cup is found in round 3 and leads to the cards.
      if (trial.round + 1 == cupRounds) return Go(Step::cards);
      ++trial.round;
      return Shuffle();
    default:
      return TurnCard(choice);
  }
}

void PracticeTrial::Ask() {
  trial.question = riddle++ % static_cast<int>(std::size(practiceRiddles));
  Go(Step::quiz);
}

// ---- The cups

void PracticeTrial::Shuffle() {
  const int cups = TrialCups(trial.round);
  trial.initial = world.chance.Whole(0, cups - 1);
  trial.swaps.clear();
  // 5 swaps in round 0, 11 in round 3.
  for (int i = 0; i < 5 + 2 * trial.round; ++i) {
    const int one = world.chance.Whole(0, cups - 1);
    // The step of 1 to cups - 1 keeps a cup from being swapped with itself: with 3 cups, one = 2
    // and a step of 2 give (2 + 2) % 3 = 1.
    trial.swaps.push_back({one, (one + world.chance.Whole(1, cups - 1)) % cups});
  }
  waits = world.Now() + TrialCupGame::lasts;
  Go(Step::cups);
}

int PracticeTrial::Hidden() const {
  // Follows the chest from its first place through the stored swaps, so there is no second record
  // of the answer to keep in step.
  return TrialCupGame::Slots(TrialCups(trial.round), trial.swaps)[size_t(trial.initial)];
}

// ---- The cards

void PracticeTrial::TurnCard(int card) {
  // riddle stays the same after the quiz, so both cards of a round count from the same place in
  // the table, wrapping at its end.
  const auto& [vnum, count] =
      practice_goods::treasures[(card + riddle) % std::size(practice_goods::treasures)];
  trial.mask |= 1 << card;
  trial.rewards.push_back({.card = card, .vnum = vnum, .count = count});
  Go(trial.rewards.size() < cardsToTurn ? Step::cards : Step::overWithCards);
  world.After(delivery, [this, card] { Deliver(card); });
}

void PracticeTrial::Deliver(int card) {
  auto* reward = FindIn(trial.rewards, card, &QzTrialReward::card);
  // Nothing is found if the trial was replaced before the delivery came.
  if (!reward || reward->delivered) return;
  reward->delivered = storage.Store(PracticeItemState(reward->vnum, reward->count));
  ++trial.revision;
}

QzTrialState PracticeTrial::Tell() const {
  QzTrialState tells = trial;
  tells.tokens = static_cast<int>(inventory.Own().Count(practice_items::elementSeal));
  tells.age = world.Now() - told;
  tells.wait = std::max(0.0, waits - world.Now());
  tells.left = trial.stage == Step::idle ? 0 : std::max(0.0, ends - world.Now());
  return tells;
}
