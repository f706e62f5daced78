#pragma once
#include <cstdint>
#include <string>

#include "assets/fixed_effects.h"
#include "combat/accepted_impacts.h"
#include "engine/base/math.h"

class QzMorvGame;
struct Actor;

// The flash where a strike meets a body.
class HitFlashes {
 public:
  explicit HitFlashes(QzMorvGame& game) : game(game) {}

  struct Hit {
    int serial = 0, group = 0;  // of the strike, which flashes once on each victim
    Mat4 frame{1};              // from `QzPcHitEffect`
    float age = 0;              // s
    std::string file{hitFlash};
  };
  // Shows a hit at once, or in one of the next frames when this one has had its share. True: at once.
  bool Show(const Actor& victim, const Hit& hit);
  // At once or not at all, whatever the frame's share. True: it has begun.
  bool PresentOriginalImpact(const Actor& victim, const Mat4& frame, float age, const std::string& file);

  void PresentQueuedImpactsV138();  // each frame, after the contacts of this one
  void Reset() { acceptedImpactsV138.Reset(); }

 private:
  int Share();  // what is left of it in this frame
  bool IsNear(const Actor& victim) const;
  void Start(const Actor& victim, const Mat4& frame, float age, const std::string& file);

  struct HitFxV170 {
    Mat4 frame;
    std::string file;
    int race;  // of the victim
  };

  QzMorvGame& game;
  QzAcceptedImpactQueueV138<HitFxV170> acceptedImpactsV138{0.35};
  int contactFxFrame = -1, contactFxCount = 0;  // the frame, and how many flashes it had
  double nextImpactWarningV170 = 0;             // s
};
