/*
 * Turns the server's states and the player's choices into a table that can be drawn for any
 * moment. Follow compares the told state with the shown one; on a difference PlayOutcome may start
 * a timed outcome, and while that runs `shown` stays as it was. The first Follow after its end
 * takes over whatever state is newest by then. Do and GiveUp set and clear the choice in between,
 * and Table works from the shown state, the choice and the clock without changing anything.
 */
#include "development/trial_show.h"

#include <algorithm>

#include "development/trial_rules.h"

namespace {

namespace Step = TrialStep;

constexpr double answerSeen = 0.9, numberSeen = 1.2, faceSeen = 1, cupSeen = 2.2;  // s
constexpr double cupRises = 0.4, otherCupLater = 0.8, cardTurns = 0.7;             // s
constexpr float touched = 0.1f;  // of the way, by what the player has chosen

}  // namespace

void TrialShow::Follow(const QzTrialState& told, double now) {
  // A state told during an outcome is not stored, so Follow has to be called again after the end,
  // and steps that came and went meanwhile are not seen.
  if (outcome && now < outcome->until) return;
  if (outcome || !SameTurn(told)) {
    if (!outcome && PlayOutcome(told, now)) return;
    // Has to run before `shown` is replaced, because it compares the old stage with the new one.
    Show(told, now);
  }
  shown = told;
  if (shown.stage != Step::cards && shown.stage != Step::overWithCards) return;
  // try_emplace keeps the first moment at which a card was seen turned, so later states do not
  // start its turning again.
  for (const QzTrialReward& reward : shown.rewards)
    if (HasTrialCard(shown, reward.card)) revealed.try_emplace(reward.card, now);
}

bool TrialShow::SameTurn(const QzTrialState& told) const {
  const auto turn = [](const QzTrialState& trial) {
    return std::tuple(trial.stage, trial.questionNumber, trial.question, trial.mistakes, trial.rolls,
                      trial.die, trial.round, trial.mask);
  };
  return turn(told) == turn(shown);
}

// False: there is nothing to be seen of how it went.
bool TrialShow::PlayOutcome(const QzTrialState& told, double now) {
  // The times are absolute. A cup chosen well or badly at now = 10 is told at 10.4 and seen until
  // 12.6.
  const auto play = [&](bool good, double tells, double seen) {
    outcome = {good, now, tells, tells + seen};
    return true;
  };
  switch (shown.stage) {
    case Step::quiz:
      return chosen >= 0 &&
             play(told.stage != Step::over && told.mistakes == shown.mistakes, now, answerSeen);
    case Step::wheel:
      if (told.stage != Step::die || told.rolls < 1 || told.rolls > TrialWheel::fields) return false;
      // The wheel must get its target before Rests is asked, since the outcome's times are counted
      // from that moment.
      wheel.StopAt(told.rolls, now);
      return play(true, wheel.Rests(), numberSeen);
    case Step::die:
      if (told.die < 1 || told.die > 6) return false;
      die.Throw(told.die, now);
      return play(told.die >= QzTrialDice257::enough, die.Rests(), faceSeen);
    case Step::cups:
      return chosen >= 0 &&
             play(told.stage == Step::cups || told.stage == Step::cards, now + cupRises, cupSeen);
    default:
      return false;
  }
}

void TrialShow::Show(const QzTrialState& told, double now) {
  if (told.stage != shown.stage && told.stage == Step::die) die.Show(told.die);
  if (told.stage != Step::cards && told.stage != Step::overWithCards) revealed.clear();
  outcome.reset();
  chosen = -1;
  began = now;
}

void TrialShow::Do(int choice, double now) {
  chosen = choice;
  if (shown.stage == Step::wheel) wheel.Push(now);
  if (shown.stage == Step::die) die.Take(now);
}

void TrialShow::GiveUp(double now) {
  // Once an outcome runs, the answer has come and there is nothing left to take back.
  if (outcome || chosen < 0) return;
  if (shown.stage == Step::wheel) wheel.StopBetween(now);
  if (shown.stage == Step::die) die.PutBack(now);
  chosen = -1;
}

bool TrialShow::Plays(double now) const {
  return outcome || (shown.stage == Step::cups && Since(now) < TrialCupGame::shuffled);
}

std::optional<bool> TrialShow::Went(double now) const {
  if (!outcome || now < outcome->told) return {};
  return outcome->good;
}

// ---- What lies there

TrialTable TrialShow::Table(double now) const {
  TrialTable table{.step = shown.stage, .question = shown.question};
  if (shown.stage == Step::wheel) table.turn = wheel.Angle(now);
  if (shown.stage == Step::die) table.die = die.At(now);
  if (shown.stage == Step::cups) PlaceCups(table, now);
  if (shown.stage == Step::cards || shown.stage == Step::overWithCards) PlaceCards(table, now);
  return table;
}

void TrialShow::PlaceCups(TrialTable& table, double now) const {
  using namespace TrialCupGame;
  const double time = Since(now);
  for (const Vec3& place : Places(shown, time)) table.cups.push_back({place});
  const int count = static_cast<int>(table.cups.size());
  // slots[i] is the slot in which cup i ends after the swaps, whereas `chosen` is a slot. With
  // slots {2, 0, 1}, a choice of 0 finds cup 1.
  const std::vector<int> slots = Slots(count, shown.swaps);
  const auto at = [&](int slot) -> TrialTable::Cup& {
    return table.cups[size_t(std::ranges::find(slots, slot) - slots.begin())];
  };
  const bool knows = shown.initial >= 0 && shown.initial < count;
  if (time < showsChest && knows) {
    TrialTable::Cup& cup = table.cups[size_t(shown.initial)];
    cup.lifted = Lift(time, showsChest);
    table.chest = cup.place;
  }
  if (chosen < 0 || chosen >= count) return;
  if (!outcome) {
    at(chosen).lifted = touched;
    return;
  }
  // The server's word counts: the chest is where it says.
  const double since = now - outcome->since;
  at(chosen).lifted = std::max(touched, Lift(since, cupSeen + 1));
  // A good outcome puts the chest under the chosen cup, whatever the swaps say. A bad one puts it
  // under the cup it began in, if that is known; should that be the chosen cup as well, no chest
  // is shown.
  const int hidden = outcome->good || !knows ? chosen : slots[size_t(shown.initial)];
  if (!outcome->good && hidden == chosen) return;
  table.chest = Slot(hidden, count);
  if (hidden != chosen) at(hidden).lifted = Lift(since - otherCupLater, cupSeen + 1);
}

void TrialShow::PlaceCards(TrialTable& table, double now) const {
  table.cards.resize(trialCards);
  // A card revealed at 10 s is half turned at 10.35 and lies open from 10.7.
  for (const auto& [card, since] : revealed)
    table.cards[size_t(card)].turned = SmoothStep(static_cast<float>((now - since) / cardTurns));
  for (const QzTrialReward& reward : shown.rewards)
    if (revealed.contains(reward.card)) table.cards[size_t(reward.card)].vnum = reward.vnum;
  if (chosen >= 0 && chosen < trialCards && !revealed.contains(chosen))
    table.cards[size_t(chosen)].turned = touched;
}
