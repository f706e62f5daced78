#pragma once
#include <string>

#include "combat/skill_timelines.h"
#include "combat/skill_visual_witness.h"

struct QzActorMotionSnapshot;

// How casts look: the clip that the caster plays, and what glows around it.
class SkillShow {
 public:
  explicit SkillShow(QzMorvGame& game) : game(game), timelines(game) {}

  // The own cast, in this order. `before` and `after` are the skills document's `castSerial`.
  void RememberSkillVisualV128(int skill, int before);           // before it is asked for
  void AcceptSkillVisualV128(int skill, int before, int after);  // the server has performed it
  void PresentSkillAnimation(int skill);

  // Of somebody else. False: it can't be played yet.
  bool PlayRemoteSkill(const QzActorMotionSnapshot& motion, const Actor& caster);

  void PresentTimelines() { timelines.Present(); }  // each frame
  void Reset() { timelines.Reset(); }

 private:
  QzOwnSkillVisualWitnessV128::Visual OwnSkillVisualV128(int skill) const;
  std::string SkillMotionV128(int race, int skill, int grade) const;
  float DurationOf(int race, int skill, int grade) const;  // s; 0: as long as the clip

  QzMorvGame& game;
  QzOwnSkillVisualWitnessV128 skillVisualWitnessV128;
  SkillTimelines timelines;
};
