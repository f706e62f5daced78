#pragma once
#include <cstdint>

#include "engine/base/math.h"

class QzMorvGame;
struct QzGuideNpc;

// Takes players to somebody that the guide tells of. The server does so in the capitals, once it has answered
// a greeting.
class GuideNpcs {
 public:
  explicit GuideNpcs(QzMorvGame& game) : game(game) {}

  void GuidePoll267();  // each frame

  // "Teleport to NPC". A press asks the server and closes the open panel.
  void GuideNpcButton267(const QzGuideNpc& npc, const Rect& rect, bool english);
  bool InCapital() const;

 private:
  bool Ready() const;  // the server is
  bool CanTravel(const QzGuideNpc& npc) const;

  QzMorvGame& game;
  int64_t guideEpoch267 = 0, guidePlayer267 = 0;  // whom the greetings are for
  double guideHelloAt267 = 0;                     // s; not before
  int guideHelloTries267 = 0;
};
