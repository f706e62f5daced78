#pragma once
#include "engine/base/math.h"
#include "game/server_request.h"
#include "ui/confirmation.h"

class QzMorvGame;
class VipAccount;
struct PanelRow;

// The panel "Uriel régi kincsei": he gives one of twelve old treasures for Elemental Seals.
class ArchivePanel {
 public:
  ArchivePanel(QzMorvGame& game, VipAccount& account) : game(game), account(account) {}

  void Observe();
  void ForgetWorld();
  PanelRow Row();

 private:
  struct Exchange {
    int choice = 0, balance = 0;
    bool operator==(const Exchange&) const = default;
  };

  void Choose(int reward);
  bool CanExchange() const;
  ServerRequest::Answer Came() const;
  void ArchiveGUI267();
  void DrawReward(int reward, const Rect& tile);
  void DrawDescription(const Rect& area);
  void DrawButtons(const Rect& area);
  void Buy(const Exchange& exchange);

  QzMorvGame& game;
  VipAccount& account;
  int archiveChoice267 = 0;
  Vec2 archiveScroll267{0};
  Confirmation<Exchange> confirmation;
  ServerRequest request;
  Exchange asked;         // for which it was sent
  bool underWay = false;  // the server has begun with it
};
