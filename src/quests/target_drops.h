#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "quests/target_loot.h"

class QzMorvGame;
struct PanelRow;

// The panel "Droplista": what the selected monster or stone can drop, as the server tells it page by page.
class TargetDrops {
 public:
  explicit TargetDrops(QzMorvGame& game) : game(game) {}

  PanelRow Row();
  bool CanOpen(int64_t target) const;
  void OpenTargetLoot();  // of the selected target
  void TargetLootPoll();  // each frame
  void ForgetWorld();

 private:
  bool LootContext() const;                      // the list is still about the selected target
  const QzTargetLootSnapshot* LootPage() const;  // the answer to the last request; none yet
  const QzTargetLootRow* Selected() const;
  bool Rested() const;  // the server may be asked again
  bool Unanswered() const;
  bool CanRefresh() const;
  bool RequestTargetLoot(int page);
  void CloseTargetLoot();

  void TargetLootGUI();
  void DrawRows(const QzTargetLootSnapshot& page);
  void DrawDetails();
  void DrawButtons(const QzTargetLootSnapshot* page);
  std::string_view Status(const QzTargetLootSnapshot* page) const;

  QzMorvGame& game;
  QzTargetLootRequest request;
  bool opening = false;       // the first page is asked for as soon as the server can be asked again
  bool requested = false;     // the request was sent
  double lastRequest = -100;  // s
  QzTargetBrowse245 browse;
  int selected = -1;  // row; -1: none
  Vec2 detailScroll{0};
};
