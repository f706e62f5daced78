/*
 * Decides from the server's state alone what the trial allows and whether it was the die that
 * ended it.
 */
#include "development/trial_rules.h"

#include <algorithm>

#include "session/systems_document.h"
#include "ui/language_pick.h"
#include "ui/phrase.h"

namespace {

constexpr double growsOld = 10;  // s
constexpr int questions = 5;

}  // namespace

bool QzTrialDice257::IsDiceFailure(const QzTrialState& trial) {
  // Time left, all questions done and no round of cups begun leave the die as the cause.
  return trial.stage == TrialStep::over && trial.left > 0 && trial.questionNumber == questions &&
         trial.rolls == 0 && trial.die >= 1 && trial.die < enough && trial.round == 0 &&
         trial.mistakes == 0 && trial.mask == 0;
}

std::string QzTrialDice257::Hint(int rolls) {
  return Phrase(
      LL("Maradt: {} dobás · 4-es, 5-ös vagy 6-os szükséges.", "Rolls left: {} · you need 4, 5 or 6."),
      std::max(0, rolls));
}

int TrialCups(int round) {
  constexpr int cups[] = {3, 6, 8, 12};
  // Rounds count from 0; one beyond 3 keeps 12 cups.
  return cups[std::clamp<int>(round, 0, std::size(cups) - 1)];
}

bool HasTrialCard(const QzTrialState& trial, int card) {
  // A mask of 5 holds cards 0 and 2.
  return card >= 0 && card < trialCards && (trial.mask >> card & 1) != 0;
}

bool TrialAllowed(const QzTrialState& trial, double since) {
  // An idle or ended trial needs no time left, or none could be started.
  const bool runs = trial.stage > TrialStep::idle && trial.stage < TrialStep::over;
  // An age of 4 s, read 7 s ago, makes 11: too old.
  return trial.ready && !trial.busy && trial.age + since < growsOld && trial.wait <= since &&
         (!runs || trial.left > 0);
}

bool CanStartTrial(const QzTrialState& trial) {
  // Without rewards the second condition holds.
  return trial.tokens >= trialPrice && std::ranges::all_of(trial.rewards, &QzTrialReward::delivered);
}
