#pragma once
#include <cstdint>
#include <vector>

#include "assets/effect_records.h"
#include "assets/lazy_catalogue.h"
#include "session/new_events.h"

class QzMorvGame;

struct QzGradeEffectCatalogue267 {
  int schema = 0;
  std::vector<QzItemFxEntry> entries;  // one for each tier
};
QzGradeEffectCatalogue267 ParseGradeEffects(const std::string& text);  // throws a FormatError

// What shines on those who gain something.
class GainEffects {
 public:
  explicit GainEffects(QzMorvGame& game);

  void ObservePointEffects();     // each frame: points of progress
  void ObserveGradeEffects267();  // the same: grades of skills
  void Reset() { points = grades = {}; }

 private:
  void Play(int64_t actor, int ageMs, QzSkillFxEvent effect);

  QzMorvGame& game;
  NewEvents points, grades;
  LazyCatalogue<QzGradeEffectCatalogue267> gradeCatalog267;
};
