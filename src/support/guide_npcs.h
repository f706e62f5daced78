#pragma once
#include <cstdint>

#include "actors/race_preview.h"

struct QzGuideNpc;

// Shows somebody whom the guide tells of, and takes players there. The server does so in the capitals, once
// it has answered a greeting.
class GuideNpcs {
 public:
  explicit GuideNpcs(QzMorvGame& game);

  void GuidePoll267();  // each frame
  void ForgetWorld();

  bool DrawFigure(const QzGuideNpc& npc, const Rect& area);  // false: it can't be seen
  void ReleasePreview() { figure.Release(); }
  // "Teleport to NPC". A press asks the server and closes the open panel.
  void GuideNpcButton267(const QzGuideNpc& npc, const Rect& rect, bool english);

 private:
  bool Ready() const;  // the server is
  bool CanTravel(const QzGuideNpc& npc) const;

  QzMorvGame& game;
  RacePreview figure;
  double guideHelloAt267 = 0;  // s; not before; 0: the world is new
  int guideHelloTries267 = 0;
};
