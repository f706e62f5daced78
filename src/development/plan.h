#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "development/cube_upgrade.h"
#include "development/equipment_receipts.h"
#include "development/plan_card.h"
#include "development/plan_requests.h"
#include "development/reward_toast.h"
#include "development/starter_hint.h"
#include "development/upgrade_plan.h"
#include "session/systems_document.h"

class EquipmentCatalogue;
struct OverlayRow;
struct PanelRow;

// The server leads each character from its first gifts to the last equipment. This follows it: it knows the
// present step, tells what the player was given and what has become better, and asks for what they want.
class ProgressionPlan {
 public:
  ProgressionPlan(QzMorvGame& game, EquipmentCatalogue& equipment);

  void ProgressTick273();  // each frame in the world
  void ReadDocuments();
  void DrawHud();
  OverlayRow CardRow();
  Rect Card() const { return plan ? card.Bounds() : Rect(); }  // where it lies on the HUD; empty: nowhere
  Rect Rewards() const { return ProgressQuiet273() ? rewards.Box() : Rect(); }  // of what has just come
  void DrawOverPanels() { hint.StarterInventoryGuide278(); }
  std::vector<PanelRow> Rows();
  void ForgetWorld();
  void ForgetPlayer();

  // False: nothing is shown of it.
  bool QueueRefineReceipt278(const QzRefineSnapshot& refine);
  CubeUpgrade cube;

 private:
  bool ProgressQuiet273() const;
  void Adopt();
  void Take(const QzReward273& receipt);
  void Synchronize();
  void Present();
  bool OfferPickup();

  QzMorvGame& game;
  PlanRequests requests;
  EquipmentReceipts changes;
  RewardToast rewards;
  UpgradePlan upgrades;
  StarterHint hint;
  PlanCard card;

  uint32_t seen = 0;  // the last receipt
  uint32_t reportedDrops = 0;

  std::shared_ptr<const QzSystems> read;  // the newest documents that were
  std::optional<QzProgress273> plan;      // none: not told yet in this world
  struct Acknowledged {
    uint32_t revision;
    int level;  // the player's, when it came
  };
  std::optional<Acknowledged> acknowledged;
  std::optional<uint32_t> asked;        // own drops, when the player was asked about picking up
  double nextSync = 0, nextReport = 0;  // s
};
