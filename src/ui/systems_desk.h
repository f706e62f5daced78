#pragma once
#include <optional>
#include <string>

#include "ui/game_systems.h"
#include "ui/pager.h"
#include "ui/panels.h"
#include "ui/voyage.h"

// The compass: all systems of the game as cards, by category, to be searched. A card opens its panel.
// What was looked for last is still there when it is opened again.
class SystemsDesk {
 public:
  PanelRow Row();
  void SystemsDesk249();
  void ForgetPlayer() { LookFor({}, {}); }

 private:
  void DrawSearch(const QzVoyage249::Desk& desk);
  void DrawCategories(const QzVoyage249::Desk& desk);
  bool DrawCards(const QzVoyage249::Desk& desk);  // true: one was opened
  void DrawNoResults(const QzVoyage249::Desk& desk);
  void DrawPages(const QzVoyage249::Desk& desk);
  void LookFor(std::optional<SystemCategory> category, std::string query);

  std::string pcSystemQueryV156;
  std::optional<SystemCategory> pcSystemCategoryV156;  // none: all
  Pages pcSystemPageV156{6};
  std::vector<const QzPcSystemEntryV156*> pcSystemRowsV156 = QzPcSystemsV156::Find({}, {});
};
