#pragma once
#include <memory>

#include "game/room.h"

class GuideNpcs;
class Knowledge;

// Who answers questions: the tour and the guide, the helper, and the game's staff.
class Support : public Room {
 public:
  explicit Support(QzMorvGame& game);
  ~Support() override;

  const std::unique_ptr<Knowledge> knowledge;
  const std::unique_ptr<GuideNpcs> npcs;

  void Act() override;
};
