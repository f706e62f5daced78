#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "session/offline_shop_document.h"

class PlayerShops;
class QzMorvGame;
class ShopReview;
struct PanelRow;
struct QzItemState;

// Where in somebody's shop a thing lies.
enum class ShopShelf { Others, Own, Safe, Sold };
const std::vector<QzOfflineItem>& ItemsOn(ShopShelf shelf, const QzOfflineSnapshot& told);

// "Bolti tárgy": one thing of a player's shop, and what can be done with it there.
class PlayerShopItem {
 public:
  PlayerShopItem(QzMorvGame& game, PlayerShops& shops, ShopReview& review)
      : game(game), shops(shops), review(review) {}

  void Open(const QzOfflineItem& item, ShopShelf shelf);
  void Forget() { offlineInspect.reset(); }
  PanelRow Row();

 private:
  const QzOfflineItem* Found() const;  // none: it isn't what it was
  void Draw();
  void DrawOthers(const QzOfflineItem& item);
  void DrawOwn(const QzOfflineItem& item);
  void BuyButton(const QzOfflineItem& item);
  void OwnButtons(const QzOfflineItem& item);
  void TakeButton(const QzOfflineItem& item);
  void ReviewPurchase(const QzOfflineItem& item);
  std::string Stack(const QzOfflineItem& item) const;  // its name, and how many there are

  QzMorvGame& game;
  PlayerShops& shops;
  ShopReview& review;
  std::optional<QzOfflineItem> offlineInspect;
  ShopShelf shelf = ShopShelf::Others;
  std::string shopPrice;  // as the player types it
  Vec2 scroll{0};
};

QzItemState StateOf(const QzOfflineItem& item);  // as if it lay in the bags
