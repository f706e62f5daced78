#pragma once

class QzMorvGame;

// What the player wears, under three tabs, and the purse below.
class EquipmentColumn {
 public:
  explicit EquipmentColumn(QzMorvGame& game) : game(game) {}
  void Draw();

 private:
  void CostumeShortcut243() const;
  void DrawSection() const;
  void DrawEquipment() const;
  void DrawCostumes() const;
  void DrawOther() const;
  void DrawWallet() const;
  void ShopShortcut() const;  // to the player's own one

  QzMorvGame& game;
};
