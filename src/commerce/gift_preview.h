#pragma once
#include <optional>
#include <string>

#include "actors/figure_preview.h"
#include "commerce/stage_fingers.h"

struct QzActorSnapshot;
struct QzSeasonOffer259;

// A gift of the workshop before it is chosen: the player wears or rides it, or it stands there itself.
class GiftPreview {
 public:
  explicit GiftPreview(QzMorvGame& game);

  void Draw(const QzSeasonOffer259& gift, const Rect& stage);  // in each interface pass
  void Poll() { fingers.Poll(); }                              // each frame
  void Release();

 private:
  std::optional<QzActorSnapshot> Model(const QzSeasonOffer259& gift) const;  // none: there is nothing to see
  void Show(const QzSeasonOffer259& gift);

  QzMorvGame& game;
  FigurePreview figure;
  StageFingers fingers;
  std::string shown;  // who sees which gift; empty: nothing
  std::string_view seasonFailure259;
};
