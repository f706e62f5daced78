#pragma once
#include <cstdint>
#include <memory>
#include <string_view>

#include "game/room.h"

class GuideNpcs;
class HelpGuidance;
class Helper;
class HelperPanel;
class Knowledge;
class KnowledgeGuide;
class PlayerTour;
class QuietMoment;
class StarterGuide;

// Who answers questions: the tour and the guide, the helper, and the game's staff.
class Support : public Room {
 public:
  explicit Support(QzMorvGame& game);
  ~Support() override;

  const std::unique_ptr<Knowledge> knowledge;
  const std::unique_ptr<GuideNpcs> npcs;
  const std::unique_ptr<KnowledgeGuide> guide;

  void ShowInGuide(int64_t item);                          // what it is, and where it comes from
  static constexpr std::string_view tourContext = "tour";  // of touches, while the player is shown around
  void RestartPlayerTourV165();                            // or the player is told why not
  bool offers = true;  // new players are shown around, and get the guide, without asking

  const std::unique_ptr<HelpGuidance> guidance;
  const std::unique_ptr<Helper> helper;

  void Poll() override;
  void Act() override;
  void DrawHud() override;
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void Rest() override;
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;

 private:
  const std::unique_ptr<HelperPanel> helperPanel;
  const std::unique_ptr<QuietMoment> moment;
  const std::unique_ptr<PlayerTour> tour;
  const std::unique_ptr<StarterGuide> firstSteps;
};
