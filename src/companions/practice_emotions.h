#pragma once
#include <cstdint>
#include <functional>
#include <vector>

#include "companions/practice_addition.h"

struct PracticeBeing;

// Gestures of the player. Somebody near bows back, and whoever is asked for one that takes two comes for it.
class PracticeEmotions : public PracticeAddition {
 public:
  explicit PracticeEmotions(PracticeSession& session);

  bool Perform(int emotion, int64_t partner);
  // What follows from a gesture that players have seen, the nearest of them first.
  using Witnesses = std::vector<const PracticeBeing*>;
  void OnSeen(std::function<void(const Witnesses&)> follows) { seen.push_back(std::move(follows)); }

 private:
  void Show(int64_t actor, int64_t target, int emotion);
  void BowBack();
  bool Join(int emotion, PracticeBeing& partner);

  std::vector<std::function<void(const Witnesses&)>> seen;
};
