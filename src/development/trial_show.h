#pragma once
#include <map>
#include <optional>
#include <vector>

#include "development/trial_motions.h"
#include "session/systems_document.h"

// What lies on Uriel's table at a moment, for whoever draws it.
struct TrialTable {
  struct Cup {
    Vec3 place{0};
    float lifted = 0;  // 0..1
    bool operator==(const Cup&) const = default;
  };
  struct Card {
    float turned = 0;  // 0..1
    int64_t vnum = 0;  // what it shows then; 0: nobody knows yet
    bool operator==(const Card&) const = default;
  };
  int step = 0;
  int question = 0;
  float turn = 0;  // of the wheel, degrees
  TrialDie::Place die;
  std::vector<Cup> cups;
  std::optional<Vec3> chest;
  std::vector<Card> cards;
  bool operator==(const TrialTable&) const = default;
};

// How a round looks to the player. The server has decided before anything moves and goes on at once; here,
// each outcome is seen first, and only then comes the next step. So the step that is shown may be an earlier
// one.
class TrialShow {
 public:
  void Follow(const QzTrialState& told, double now);  // while it is seen, with the server's newest state
  void Do(int choice, double now);                    // the player has; the server's answer is on its way
  void GiveUp(double now);                            // none has come
  void Forget() { *this = {}; }

  const QzTrialState& Shown() const { return shown; }
  bool Plays(double now) const;                // there is something to be seen before the player goes on
  std::optional<bool> Went(double now) const;  // well or badly, while that is seen
  int Chosen() const { return chosen; }        // -1: nothing since the step began
  double Began() const { return began; }       // that step did then, s
  double Since(double now) const { return now - began; }  // s
  TrialTable Table(double now) const;

 private:
  bool SameTurn(const QzTrialState& told) const;
  bool PlayOutcome(const QzTrialState& told, double now);
  void Show(const QzTrialState& told, double now);
  void PlaceCups(TrialTable& table, double now) const;
  void PlaceCards(TrialTable& table, double now) const;

  QzTrialState shown{.stage = -1};
  double began = 0;
  int chosen = -1;
  struct Outcome {
    bool good;
    double since, told, until;
  };
  std::optional<Outcome> outcome;
  TrialWheel wheel;
  TrialDie die;
  std::map<int, double> revealed;  // cards, and when
};
