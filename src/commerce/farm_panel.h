#pragma once
#include "game/server_request.h"

class QzMorvGame;
class VipAccount;
struct PanelRow;
struct Rect;

// The panel "VIP farmok": four hunting grounds, to which the pirate takes members who are strong enough.
class FarmPanel {
 public:
  FarmPanel(QzMorvGame& game, VipAccount& account) : game(game), account(account) {}

  void Observe();
  void ForgetWorld() { request.Forget(); }  // the player has arrived
  PanelRow Row();

 private:
  void FarmGUI267();
  void DrawFarm(int farm, const Rect& row, int64_t pirate);

  QzMorvGame& game;
  VipAccount& account;
  ServerRequest request;
};
