#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "assets/lazy_catalogue.h"
#include "commerce/stall_catalogue.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "session/offline_shop_document.h"

class Market;
class Node;
class QzMorvGame;

// The players' shops that stand around the player, each as a stall. Whoever taps on one visits it.
class CityStalls {
 public:
  struct Stall {
    QzShopEntity197 shop;
    Handle<Node> node;
    float height = 0;  // m from there to its banner
  };

  CityStalls(QzMorvGame& game, Market& market);

  void Poll();  // each frame in the world
  void Clear();
  const std::map<int64_t, Stall>& All() const { return stalls; }  // by vid

  bool PickShop197(const Node& tapped);  // false: it belongs to none
  void OpenCityShop197(int64_t vid);

 private:
  std::vector<const QzShopEntity197*> Near(const QzShopWorld197& city) const;  // the nearest first
  void Synchronize(const QzShopWorld197& city);
  bool Keeps(const QzShopEntity197& shop);
  void TryToBuild(const QzShopEntity197& shop);
  void Build(Stall& stall);
  void Release(const Stall& stall) const;

  QzMorvGame& game;
  Market& market;
  LazyCatalogue<QzShopModels197> models;
  std::map<int64_t, Stall> stalls;
  double nextPoll = 0;                      // s
  std::array<double, stallTypes> failed{};  // s; until then a type isn't tried again
};
