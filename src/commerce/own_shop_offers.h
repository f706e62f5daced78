#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "inventory/item_selection.h"
#include "ui/pager.h"

class PlayerShops;
class ShopReview;
struct PanelRow;

// A list's pager, which also says how long that is.
void DrawResults(const Pager& pager, Pages& pages, size_t count);

// "Bolti kínálat": what the player puts into the own shop, each thing with its price, and what the shop is
// called.
class OwnShopOffers {
 public:
  OwnShopOffers(QzMorvGame& game, PlayerShops& shops, ShopReview& review)
      : game(game), shops(shops), review(review) {}

  void Open();  // to open a shop, or to put something into it
  void Rename(std::string title);
  void Forget();
  PanelRow Row();

 private:
  struct ShopDraftRow {  // a thing of the shop that is to be opened
    QzItemState item;
    int64_t yang;  // for all of it
  };

  bool HasShop() const;
  void KeepUp();
  void ShopDraftGUI();
  void DrawName();
  void DrawPrice(const QzItemState& item);
  void DrawTerms();
  std::vector<const QzItemState*> ForSale() const;  // by where they lie
  void DrawItems();
  void DrawItem(const QzItemState& item, float y);
  const ShopDraftRow* Planned(const QzItemState& item) const;
  void Plan(const QzItemState& item, int64_t yang);
  void ReviewAdding(const QzItemState& item, int64_t yang);
  void ReviewShop();
  std::optional<std::vector<uint8_t>> Title() const;  // none: the player is told what is wrong with it

  QzMorvGame& game;
  PlayerShops& shops;
  ShopReview& review;
  bool renames = false;
  std::vector<ShopDraftRow> shopDraft;
  int shopDraftRevision = -1;                          // of the bags that it was made from
  std::optional<QzItemSelection> shopInventoryChoice;  // that gets its price
  size_t shopDuration = 0;                             // of those that there are
  std::string shopTitle, shopPrice;                    // as the player types them
  Pages pages{4};
};
