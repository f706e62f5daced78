#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "assets/lazy_catalogue.h"
#include "engine/base/math.h"

class QzMorvGame;
struct QzAffect;

struct AffectPresentation {
  std::string hu, en, sprite;
};
using AffectPresentations = std::unordered_map<int, AffectPresentation>;  // by type

AffectPresentations ReadAffectPresentations(std::string_view text);  // what isn't a row is passed over

// What works on somebody for a while, as the player sees it.
class AffectLooks {
 public:
  explicit AffectLooks(QzMorvGame& game);

  bool VisibleHudAffect(const QzAffect& affect);
  void DrawAffect241(const QzAffect& affect, const Rect& rect);
  std::string AffectDescription(const QzAffect& affect);  // its name and how long it lasts
  std::string AffectBonus241(const QzAffect& affect) const;

 private:
  const AffectPresentation* Find(int type);  // none: the content doesn't know it

  QzMorvGame& game;
  LazyCatalogue<AffectPresentations> affectPresentation;
};

std::string TimeLeft(int64_t remainingMs);
