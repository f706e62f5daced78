#pragma once
#include <memory>
#include <string>

#include "development/skill_rules.h"
#include "engine/base/math.h"
#include "game/room.h"

class CharacterWindow;
class EquipmentCatalogue;
class CubePanel;
class PointShortcuts;
class ProgressionPlan;
class ResearchPage;
class SkillGrowth;
class SkillReader;
class SkillsPage;
class SwitchbotPanel;
class TrialPanel;
struct QzItemState;
struct QzRefineSnapshot;

// How the character grows: its strength, its skills and what they are read from, and its rank.
class Development : public Room {
 public:
  explicit Development(QzMorvGame& game);
  ~Development() override;

  void OpenReader207(ReadFrom source);                    // the panel where skills are read
  std::string_view SkillName(int skill) const;            // "Képesség" where it has none
  std::string ReaderName207(const QzSkill& skill) const;  // its number, too
  bool ShowsStats() const;                                // the player can spend points on them
  void GiveToSel(const QzItemState& item) const;          // asks for the recipe that makes it better

  bool ShowsReceipt(const QzRefineSnapshot& refine) const;  // of what the smith has made better
  Rect Rewards() const;                                     // where new ones are told; empty: nowhere

  const std::unique_ptr<EquipmentCatalogue> equipment;  // what there is, and what becomes of it
  const std::unique_ptr<ProgressionPlan> plan;          // the way to better things

  void ForgetWorld() override;
  void ForgetPlayer() override;
  void Poll() override;
  void Act() override;
  void ReadDocuments() override;
  void DrawHud() override;
  void DrawOverPanels() override;
  std::vector<PanelRow> Panels() override;
  std::vector<OverlayRow> Overlays() override;

 private:
  const std::unique_ptr<SkillGrowth> growth;
  const std::unique_ptr<SkillReader> reader;
  const std::unique_ptr<SkillsPage> skills;
  const std::unique_ptr<CharacterWindow> character;
  const std::unique_ptr<PointShortcuts> shortcuts;
  const std::unique_ptr<ResearchPage> research;
  const std::unique_ptr<SwitchbotPanel> switchbot;
  const std::unique_ptr<TrialPanel> trial;
  const std::unique_ptr<CubePanel> cube;
};
