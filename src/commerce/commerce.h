#pragma once
#include <memory>

#include "core/room.h"

class NpcShop;

// What the player buys, sells and trades.
class Commerce : public Room {
 public:
  explicit Commerce(QzMorvGame& game);
  ~Commerce() override;

  const std::unique_ptr<NpcShop> npcShop;

  void ReadDocuments() override;
  std::vector<PanelRow> Panels() override;
};
