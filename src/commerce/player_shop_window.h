#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "commerce/player_shop_item.h"
#include "ui/list.h"

class Market;

// "Játékosboltok": the list of players' shops and what the opened one offers, the own shop, and its safebox.
class PlayerShopWindow {
 public:
  PlayerShopWindow(QzMorvGame& game, Market& market);

  void ShowVisited(int64_t vid);  // the server is opening that shop of the city
  void Poll();                    // each frame in the world
  void Forget();
  PanelRow Row();

 private:
  enum class Page { Others, Own, Safe };

  void Opened(std::string_view requested);
  void Request();
  void Refresh();
  void Turn(Page to);
  bool DrawTabs();  // true: it has changed something

  void Draw();
  void DrawPage();
  void ShopList197();
  void DrawShop(const QzOfflineRow& shop, const Rect& row);
  void DrawOwn();
  void DrawSafe();
  void DrawCards(std::string_view title, const std::vector<QzOfflineItem>& items, ShopShelf shelf);
  void ShopCard243(const QzOfflineItem& item, ShopShelf shelf, const Rect& card);

  QzMorvGame& game;
  Market& market;
  PlayerShops& shops;
  Page page = Page::Others;
  int64_t cityShopPending197 = 0;        // the shop of the city that is being opened; 0: none
  bool requests = false;                 // what the page shows, as soon as the server can be asked
  int refused = -1;                      // revision at which it couldn't
  bool shopSold = false;                 // the own page shows what was sold
  std::string shopSearch, shopWithdraw;  // as the player types them
  ScrollList list;
};
