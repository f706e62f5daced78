#pragma once
#include <cstdint>
#include <string_view>

#include "support/tour_spotlight.h"
#include "ui/language_pick.h"
#include "ui/overlays.h"

class PlayerTour;
class QuietMoment;
class QzMorvGame;
struct QzItemState;

// Nine cards that follow the tour: where friends are, and what the first things in the bags are good for. It
// opens what it tells of, and uses a thing once when the player wants to try it.
class StarterGuide {
 public:
  StarterGuide(QzMorvGame& game, const QuietMoment& moment, const PlayerTour& tour)
      : game(game), moment(moment), tour(tour) {}

  OverlayRow Row();
  void GuidePoll226(bool offers);  // each frame in a world; `offers`: it may begin by itself
  void ForgetPlayer();
  void BeginAnew();  // after the next tour

 private:
  bool GuideVisible226() const;
  void GuideGUI226();
  void DrawCard(const Rect& card) const;
  void ActionButton(const Rect& rect, bool can);
  void StepButtons(const Rect& card, bool can);

  void GuideMove226(int card);
  void GuideOpen226();
  void GuideUse226(const QzItemState& item);
  const QzItemState* GuideItem226() const;  // of the card; none: it is about none, or the player has none
  bool Matches(const QzItemState& item) const;
  bool GuideActive226() const;                 // the thing does already what it can
  bool Chosen(const QzItemState* item) const;  // in the bags
  bool InPanel() const;                        // the one that the card is about is open
  Rect GuideTarget226() const;
  void Stop(double pause);
  double Now() const;

  QzMorvGame& game;
  const QuietMoment& moment;
  const PlayerTour& tour;
  TourSpotlight spotlight;
  bool guideRunning226 = false, guideSent226 = false;
  int guideIndex226 = 0;                           // the card
  double guideReady226 = 0, guideButtonAt226 = 0;  // s; not before
  Wording guideStatus226;                          // what came of the last request; empty: there was none
};
