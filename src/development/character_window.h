#pragma once
#include <string_view>

#include "development/rank_page.h"
#include "development/stat_allocation.h"

class QzMorvGame;
struct PanelRow;
struct QzCharacterStats;

// The player's own character: what it is like, and its rank.
class CharacterWindow {
 public:
  explicit CharacterWindow(QzMorvGame& game) : game(game), allocation(game), rank(game) {}

  PanelRow Row();
  bool ShowsStats() const;
  void Poll() { allocation.StatDevelopmentPollV135(); }
  void ForgetWorld() { allocation.Drop(); }

 private:
  void PcCharacterStatsGUIV135();
  void DrawIdentity() const;
  void DrawExperience(const QzCharacterStats* stats) const;
  void DrawStats(const QzCharacterStats* stats) const;
  void DrawSpeeds() const;
  void PcCharacterRankButtonV156(const Rect& rect) const;

  QzMorvGame& game;
  StatAllocation allocation;
  RankPage rank;
  bool characterRankDetails = false;  // the rank's page shows
};
