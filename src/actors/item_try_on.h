#pragma once
#include <cstdint>

#include "actors/figure_preview.h"
#include "actors/looks.h"
#include "actors/preview_facts.h"

// The player in a panel, wearing or riding something that isn't theirs.
class ItemTryOn {
 public:
  enum class State {
    Waiting,     // nobody knows yet how it looks
    Unknown,     // and didn't for a long time
    Unwearable,  // nobody can
    WrongForm,   // the player can't as they are now
    Missing,     // it can't be shown on this player
    Shown
  };

  static constexpr double pause = 1.0 / 24;  // s between two pictures, where nobody asks for more

  explicit ItemTryOn(QzMorvGame& game);

  // In each interface pass, before the figure is drawn.
  State Try(int64_t item);
  // From the front. False: this can't be tried on, or nobody knows yet how it looks.
  bool Draw(int64_t item, const Rect& area);
  void Release();

  FigurePreview figure;

 private:
  State Show(const QzPreviewFactsV167& looks);

  QzMorvGame& game;
  PreviewFacts facts;
  int64_t tried = 0;  // item
  ActorLooks wearer;  // the player, as they were then
  double since = 0;   // s; when that began
  State state = State::Waiting;
};
