#pragma once
#include <cstdint>

#include "engine/base/math.h"

class QzMorvGame;

// The way to the next level as four points, one for each quarter of it.
struct QzExperienceGauge {
  static constexpr int points = 4;

  QzExperienceGauge(int64_t current, int64_t maximum);

  bool Known() const { return Maximum > 0; }
  float Fill(int point) const;  // 0..1
  double Percent() const;       // of a known one
  int64_t Current, Maximum;
};

// It stands beside the vitals; a tap tells the exact numbers.
class Experience {
 public:
  explicit Experience(QzMorvGame& game) : game(game) {}

  void ExperienceHUD() const;
  static Rect Box();

 private:
  QzMorvGame& game;
};
