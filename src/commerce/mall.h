#pragma once
#include "commerce/fitting_room.h"
#include "commerce/mall_catalogue.h"
#include "commerce/mall_order.h"
#include "commerce/shop_backdrop.h"
#include "ui/panels.h"

class QzMorvGame;
struct QzMallLayoutV155;

// "Itemshop": what the server sells for Dragon Coins. Whoever has chosen an offer tries it on first, and then
// sees the order.
class Mall {
 public:
  explicit Mall(QzMorvGame& game) : game(game), room(game), order(game, room), backdrop(game) {}

  PanelRow Row();
  void Poll();
  void ReadDocuments() { order.ReadDocuments(); }
  void ForgetWorld();
  void ForgetPlayer();
  bool CoversWorld() const { return backdrop.CoversWorld(); }  // which needn't be drawn then

 private:
  const QzMall* Open() const;  // none: the server hasn't opened it yet
  void LookFor(MallWish wanted);
  void Choose(const QzMallOffer& offer);
  void EnterRoom();
  void Refresh();
  bool Renews() const;
  void BindOffers();

  void ItemshopFullScreenV155();
  void DrawStudio(const QzMallOffer& offer);
  bool DrawHeader(const QzMallLayoutV155& layout);   // false: the mall was left
  bool DrawSidebar(const QzMallLayoutV155& layout);  // the same
  void DrawCategory(int category, const Rect& row);
  void DrawSearch(const QzMallLayoutV155& layout);
  void DrawWaiting(const Rect& grid);
  void DrawOffers(const QzMallLayoutV155& layout);
  void DrawCard(const QzMallOffer& offer, const Rect& card);
  void MallFooterV155(const QzMallLayoutV155& layout);
  void DrawNote(const Rect& rect);

  int OfferPages(const QzMallLayoutV155& layout) const;
  int CategoryPages(const QzMallLayoutV155& layout) const;
  std::optional<SwipeSurface> Swiped(Vec2 point);

  QzMorvGame& game;
  FittingRoom room;
  MallOrder order;
  QzShopBackdrop288 backdrop;
  QzMallCacheV155 offers;
  MallWish wish;
  int categoryPage = 0, offerPage = 0;
  int outdated = -1;         // revision of the offers that the server was asked to renew
  double outdatedUntil = 0;  // s; then it has had time enough
  bool inRoom = false;       // the fitting room shows what is chosen
};
