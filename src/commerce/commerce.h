#pragma once
#include <memory>

#include "game/room.h"

class HandingOver;
class Mall;
class MallStorage;
class Market;
class NpcShop;
class SystemReview;
class Trade;

// What the player buys, sells and trades.
class Commerce : public Room {
 public:
  explicit Commerce(QzMorvGame& game);
  ~Commerce() override;

  const std::unique_ptr<NpcShop> npcShop;
  const std::unique_ptr<Trade> trade;
  const std::unique_ptr<HandingOver> handingOver;
  const std::unique_ptr<SystemReview> review;
  const std::unique_ptr<Mall> mall;
  const std::unique_ptr<MallStorage> mallStorage;
  const std::unique_ptr<Market> market;

  bool CoversWorld() const;  // which needn't be drawn then

  void Poll() override;
  void Act() override;
  void ReadDocuments() override;
  void ForgetWorld() override;
  void Rest() override;
  void DrawLabels() override;
  std::vector<PanelRow> Panels() override;
};
