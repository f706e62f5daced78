#pragma once
#include <memory>

#include "core/room.h"

class SkillShow;

// The fight: blows, hits, skills and arrows, as the player sees them.
class Combat : public Room {
 public:
  explicit Combat(QzMorvGame& game);
  ~Combat() override;

  const std::unique_ptr<SkillShow> skills;  // how casts look: combat/skill_show.h
};
