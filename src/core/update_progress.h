#pragma once
#include "engine/base/math.h"

class QzMorvGame;

// The panel at the bottom while an update is fetched and applied.
class UpdateProgress {
 public:
  explicit UpdateProgress(QzMorvGame& game) : game(game) {}

  void DrawUpdater201(const Rect& safe, bool english);
  static Rect Updater205Bounds(bool withAction, const Rect& safe);

 private:
  void Install();
  QzMorvGame& game;
};
