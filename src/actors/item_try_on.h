#pragma once
#include <cstdint>

#include "actors/figure_preview.h"
#include "actors/preview_facts.h"

// The player in a panel, wearing or riding something that isn't theirs.
class ItemTryOn {
 public:
  explicit ItemTryOn(QzMorvGame& game);

  // In each interface pass. False: this can't be tried on, or nobody knows yet how it looks.
  bool Draw(int64_t item, const Rect& area);
  void Release();

 private:
  void Show(const QzPreviewFactsV167& looks);

  QzMorvGame& game;
  PreviewFacts facts;
  FigurePreview figure;
  int64_t shown = 0;  // item; or it couldn't be shown
};
