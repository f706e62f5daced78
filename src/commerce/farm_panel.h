#pragma once
#include <cstdint>

class QzMorvGame;
class VipAccount;
struct PanelRow;
struct Rect;

// The panel "VIP farmok": four hunting grounds, to which the pirate takes members who are strong enough.
class FarmPanel {
 public:
  FarmPanel(QzMorvGame& game, VipAccount& account) : game(game), account(account) {}

  PanelRow Row();

 private:
  void FarmGUI267();
  void DrawFarm(int farm, const Rect& row, int64_t pirate);

  QzMorvGame& game;
  VipAccount& account;
  double asksAgainAt = 0;  // s; until then the journey may begin
};
