#pragma once
#include <vector>

#include "hud/affect_looks.h"
#include "hud/affect_panel.h"
#include "session/world_document.h"

// What works on the own character for a while: icons at the upper left, and a panel about the tapped one.
class Affects {
 public:
  explicit Affects(QzMorvGame& game) : game(game), looks(game), panel(game, looks) {}

  Rect ActiveAffectsHUD();  // gives the place that the icons take
  void Poll() { panel.AffectPoll241(); }
  void OpenAffect241(const QzAffect& affect) { panel.OpenAffect241(affect); }
  PanelRow Panel() { return panel.Panel(); }

 private:
  std::vector<const QzAffect*> VisibleAffects241();

  QzMorvGame& game;
  AffectLooks looks;
  AffectPanel panel;
};
