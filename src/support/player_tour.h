#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "support/tour_rules.h"
#include "support/tour_spotlight.h"
#include "ui/overlays.h"

class QuietMoment;
class QzMorvGame;
struct TourStepV165;

// Shows new players what lies on their screen, one thing after the other. It begins by itself in a quiet
// moment, once for each character, and ends for good when the player has seen all or wants no more.
class PlayerTour {
 public:
  PlayerTour(QzMorvGame& game, const QuietMoment& moment) : game(game), moment(moment) {}

  OverlayRow Row();
  void PlayerTourPollV165(bool offers);  // each frame in a world; `offers`: it may begin by itself
  void ForgetPlayer();
  void Ask();  // for all of it, as soon as the screen is free
  bool Running() const { return progress.Running; }
  bool Over() const;  // the character has seen it, or didn't want to

 private:
  void PlayerTourBeginV165(int64_t owner, int resume, bool manual);
  bool PlayerTourVisibleV165() const;
  void PlayerTourGUIV165();
  void DrawCard(const Rect& card);
  void DrawButtons(const Rect& card);
  std::optional<Rect> PlayerTourTargetV165(const TourStepV165& step) const;  // none: it isn't there now
  const TourStepV165& Step() const;
  int Count() const { return static_cast<int>(playerTourStepsV165.size()); }
  bool SeesButtons() const;  // the player has had time to

  void PlayerTourMoveV165(int delta);
  void PlayerTourFinishV165(bool skip);
  void Keep(int value);
  void LogStep() const;

  QzMorvGame& game;
  const QuietMoment& moment;
  TourSpotlight spotlight;
  QzPlayerTourProgressV165 progress;
  std::vector<int> playerTourStepsV165;       // those that there are, by their place in the table
  bool asked = false, manualTour245 = false;  // the player wants it, or has wanted it
  double askedAt = 0;                         // s
  double playerTourReadyAtV165 = 0;           // s; not before; 0: the player has just come
  double playerTourActionAtV165 = 0;          // s; not before
};
