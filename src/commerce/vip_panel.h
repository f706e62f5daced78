#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "game/server_request.h"
#include "ui/confirmation.h"

class QzMorvGame;
class VipAccount;
struct PanelRow;

// The panel "VIP tagság": what permanent membership brings, and its purchase.
class VipPanel {
 public:
  VipPanel(QzMorvGame& game, VipAccount& account) : game(game), account(account) {}

  void Observe();
  void ForgetWorld();
  PanelRow Row();

 private:
  struct Purchase {
    int price;
    bool active, pending;
    bool operator==(const Purchase&) const = default;
  };

  bool CanBuy() const;
  ServerRequest::Answer Came() const;
  std::string_view State() const;
  void VipGUI267();
  void DrawButtons(const Rect& area);
  void Buy();

  QzMorvGame& game;
  VipAccount& account;
  Confirmation<Purchase> confirmation;
  ServerRequest request;
  int resultBefore = 0;  // of an earlier purchase; -1: the server has begun with this one
};
