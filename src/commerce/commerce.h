#pragma once
#include <cstdint>
#include <memory>

#include "game/room.h"

class AdventCalendar;
class HandingOver;
class Mall;
class MallStorage;
class Market;
class NpcShop;
class PetPanel;
class RemoteNpcs;
class SeasonWorkshop;
class SystemReview;
class Trade;
class Treasury;
class VipAccount;
struct QzActorSnapshot;
struct QzItemState;

// What the player buys, sells and trades.
class Commerce : public Room {
 public:
  explicit Commerce(QzMorvGame& game);
  ~Commerce() override;

  const std::unique_ptr<Trade> trade;
  const std::unique_ptr<HandingOver> handingOver;
  const std::unique_ptr<SystemReview> review;
  const std::unique_ptr<Market> market;

  // Who is near and could take something; none: nobody by that id can now.
  const QzActorSnapshot* Taker(int64_t id) const;
  void HandOver(const QzItemState& item, const QzActorSnapshot& taker);  // once the player has confirmed it

  bool CoversWorld() const;    // which needn't be drawn then
  bool TakesDialogue() const;  // the present question of a talk is answered here

  void Poll() override;
  void Act() override;
  void ReadDocuments() override;
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void Rest() override;
  void UseDocuments() override;
  void DrawLabels() override;
  void DrawHud() override;
  std::vector<PanelRow> Panels() override;
  bool HoldsThePlayer() const override;  // who flies in the feast's sleigh

 private:
  const std::unique_ptr<NpcShop> npcShop;
  const std::unique_ptr<Mall> mall;
  const std::unique_ptr<MallStorage> mallStorage;
  const std::unique_ptr<SeasonWorkshop> workshop;
  const std::unique_ptr<AdventCalendar> calendar;
  const std::unique_ptr<VipAccount> vip;
  const std::unique_ptr<RemoteNpcs> remoteNpcs;
  const std::unique_ptr<Treasury> treasury;
  const std::unique_ptr<PetPanel> pets;
};
