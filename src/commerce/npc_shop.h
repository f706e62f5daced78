#pragma once
#include "commerce/deal.h"
#include "commerce/shop_purchase.h"
#include "commerce/shop_sale.h"

struct PanelRow;

// "Bolt": a merchant's shop. Only the server opens it, once the player has talked to the merchant.
class NpcShop {
 public:
  explicit NpcShop(QzMorvGame& game) : game(game), deal(game), purchase(game, deal), sale(game, deal) {}

  PanelRow Row();
  void ObserveShopHandoff();  // after each reading of the shop's document
  void ForgetWorld();

 private:
  void HearMerchant();
  void ResetNpcShop();
  bool Close();
  void ShopGUI207();
  bool DrawTabs();  // true: one was pressed
  void DrawOffers(const QzShopTab& tab);

  QzMorvGame& game;
  Deal deal;
  ShopPurchase purchase;
  ShopSale sale;
  int shopTab = 0;
  bool npcSellMode = false;
  bool observedShopOpen = false;
  int closedShopRevisionV157 = -1;  // that the player has left; it doesn't open again by itself
  int toldRevision = -1;            // whose message the player has read
};
