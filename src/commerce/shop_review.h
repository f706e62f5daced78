#pragma once
#include <functional>
#include <optional>
#include <string_view>

#include "commerce/shop_plan.h"
#include "ui/confirmation.h"

class PlayerShops;
class QzMorvGame;
struct PanelRow;

// "Bolt jóváhagyása": whatever the player changes in the own shop is confirmed here, and sent once.
class ShopReview {
 public:
  ShopReview(QzMorvGame& game, PlayerShops& shops) : game(game), shops(shops) {}

  // Of the change its action, its arguments and what describes it are known. `whenSent`: then that goes on.
  void Open(
      QzMobileShopPlan change, std::function<void()> whenSent = [] {});
  void Forget();
  PanelRow Row();

 private:
  std::optional<std::string> KeyOf(const QzMobileShopPlan& change) const;
  bool Fresh() const;
  std::string_view StateText() const;
  void Send();
  void ShopReviewGUI();

  QzMorvGame& game;
  PlayerShops& shops;
  std::optional<QzMobileShopPlan> shopPlan;
  std::function<void()> whenSent;
  Confirmation<std::string> confirmation;  // of its description
  Vec2 scroll{0};
};
