/*
 * Builds the parts of the players' market and passes them the frame, new documents and the loss of
 * the world.
 */
#include "commerce/market.h"

#include "commerce/city_banners.h"
#include "commerce/city_stalls.h"
#include "commerce/own_shop_offers.h"
#include "commerce/player_shop_item.h"
#include "commerce/player_shop_window.h"
#include "commerce/player_shops.h"
#include "commerce/shop_review.h"
#include "ui/panels.h"

// Members are built in the header's order, which matters: later ones take references to earlier
// ones. The window and the stalls receive the market before it is complete.
Market::Market(QzMorvGame& game)
    : shops(std::make_unique<PlayerShops>(game)),
      review(std::make_unique<ShopReview>(game, *shops)),
      item(std::make_unique<PlayerShopItem>(game, *shops, *review)),
      offers(std::make_unique<OwnShopOffers>(game, *shops, *review)),
      window(std::make_unique<PlayerShopWindow>(game, *this)),
      stalls(std::make_unique<CityStalls>(game, *this)),
      banners(std::make_unique<CityBanners>(game, *stalls)) {}

// Defined here because the unique_ptrs need the complete types, which the header only declares.
Market::~Market() = default;

void Market::Poll() {
  shops->Poll();
  window->Poll();
  stalls->Poll();
}

void Market::ReadDocuments() { shops->Observe(); }

void Market::ForgetWorld() {
  shops->ForgetWorld();
  stalls->Clear();
  banners->Forget();
  window->Forget();
  offers->Forget();
  item->Forget();
}

std::vector<PanelRow> Market::Rows() { return {window->Row(), item->Row(), offers->Row(), review->Row()}; }
