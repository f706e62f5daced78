#pragma once
#include <string>

struct QzTrialState;

// The steps of a round, as the server counts them.
namespace TrialStep {
inline constexpr int idle = 0, quiz = 1, wheel = 2, die = 3, cups = 4, cards = 5, over = 6, overWithCards = 7;
}

struct QzTrialDice257 {
  static constexpr int enough = 4;                       // eyes from which a throw counts
  static bool IsDiceFailure(const QzTrialState& trial);  // the round is over because none came
  static std::string Hint(int rolls);
};

inline constexpr int trialPrice = 5;  // seals
inline constexpr int trialCards = 12;
int TrialCups(int round);
bool HasTrialCard(const QzTrialState& trial, int card);  // it was turned

// Whether something can be done. `since`: s since the server's state was read.
bool TrialAllowed(const QzTrialState& trial, double since);
bool CanStartTrial(const QzTrialState& trial);  // has the seals, and the last rewards
