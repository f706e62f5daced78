#pragma once
#include <memory>

#include "core/room.h"

class DamageNumbers;
class HitFlashes;
class HurtReactions;
class SkillShow;

// The fight: blows, hits, skills and arrows, as the player sees them.
class Combat : public Room {
 public:
  explicit Combat(QzMorvGame& game);
  ~Combat() override;

  void ForgetWorld() override;
  void Witness() override;
  void PresentPosed() override;
  void DrawLabels() override;

  const std::unique_ptr<SkillShow> skills;         // how casts look: combat/skill_show.h
  const std::unique_ptr<HitFlashes> flashes;       // where strikes meet bodies: combat/hit_flashes.h
  const std::unique_ptr<HurtReactions> reactions;  // how those who are hit move: combat/hurt_reactions.h

 private:
  const std::unique_ptr<DamageNumbers> numbers;
};
