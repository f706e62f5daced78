#pragma once
#include <memory>
#include <vector>

#include "engine/base/math.h"

class CityBanners;
class CityStalls;
class Node;
class OwnShopOffers;
class PlayerShopItem;
class PlayerShopWindow;
class PlayerShops;
class QzMorvGame;
class ShopReview;
struct PanelRow;

// The shops of players: how they stand in the city, what is bought in them, and the player's own.
class Market {
 public:
  explicit Market(QzMorvGame& game);
  ~Market();

  const std::unique_ptr<PlayerShops> shops;
  const std::unique_ptr<ShopReview> review;
  const std::unique_ptr<PlayerShopItem> item;
  const std::unique_ptr<OwnShopOffers> offers;
  const std::unique_ptr<PlayerShopWindow> window;
  const std::unique_ptr<CityStalls> stalls;
  const std::unique_ptr<CityBanners> banners;

  void Poll();           // each frame in the world
  void ReadDocuments();  // after the bags'
  void ForgetWorld();
  std::vector<PanelRow> Rows();
};
