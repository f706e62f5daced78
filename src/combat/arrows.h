#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "session/new_events.h"
#include "session/skills_document.h"

class QzMorvArrow;
class QzMorvGame;
struct Actor;

// The bow shots of players, as they are seen. The server knows already whom they hit.
class Arrows {
 public:
  explicit Arrows(QzMorvGame& game) : game(game) {}

  void ObserveArrows(const QzSkills& skills);  // each new document
  void ArrowsLate();                           // each frame: those that were observed fly off
  void ResetArrows();

 private:
  void Launch(const QzArrowEvent& event);
  void Aim(QzMorvArrow& arrow, const Actor& victim, const QzArrowEvent& event);
  void PresentArrowContactV170(const Actor& victim, const QzArrowEvent& event, Vec3 point);

  QzMorvGame& game;
  NewEvents seenArrow;
  std::vector<QzArrowEvent> pendingArrows;
  std::vector<Handle<QzMorvArrow>> arrows;  // that fly
};
