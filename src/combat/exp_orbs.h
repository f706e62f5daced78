#pragma once
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "session/new_events.h"
#include "session/world_document.h"

class PresentationEffects;
class QzMorvGame;
class QzMorvGather222;
struct Actor;
struct QzExpSpec222;

// Experience flies from the fallen to the victor, and bursts there.
class ExpOrbs {
 public:
  ExpOrbs(QzMorvGame& game, PresentationEffects& effects) : game(game), effects(effects) {}

  void PollGather223();  // each frame
  void ResetGather();

 private:
  struct WaitingSoul223 {
    QzGatherEvent222 value;
    double born;  // s
  };
  bool Start(const WaitingSoul223& soul);  // false: it has to wait
  void Fly(const WaitingSoul223& soul, const Actor& victor, Vec3 center, const QzExpSpec222& spec);
  void Burst(Vec3 place);

  QzMorvGame& game;
  PresentationEffects& effects;
  NewEvents gatherSeen222;
  std::vector<WaitingSoul223> waitingSouls223;  // for the victor to be shown, or for others to arrive
  std::vector<Handle<QzMorvGather222>> gatherFlights222;
  int gatherStarted223 = 0;     // so many so far
  double gatherWarning223 = 0;  // s; when the next one may come
};
