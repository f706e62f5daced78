#pragma once
#include <memory>

#include "game/room.h"

class GuideNpcs;
class HelpGuidance;
class Helper;
class HelperPanel;
class Knowledge;

// Who answers questions: the tour and the guide, the helper, and the game's staff.
class Support : public Room {
 public:
  explicit Support(QzMorvGame& game);
  ~Support() override;

  const std::unique_ptr<Knowledge> knowledge;
  const std::unique_ptr<GuideNpcs> npcs;

  const std::unique_ptr<HelpGuidance> guidance;
  const std::unique_ptr<Helper> helper;

  void Poll() override;
  void Act() override;
  void DrawHud() override;
  std::vector<PanelRow> Panels() override;

 private:
  const std::unique_ptr<HelperPanel> helperPanel;
};
