#pragma once
#include "actors/figure_preview.h"

// Whoever has an actor race, such as a mount or a dragon, in a panel and from the front.
class RacePreview {
 public:
  RacePreview(QzMorvGame& game, int layer);

  // In each interface pass. False: this race can't be shown, and the panel says so.
  bool Draw(int race, const Rect& area);
  void Release();

 private:
  void Show();

  FigurePreview figure;
  int shownRace = 0;  // or couldn't be shown
};
