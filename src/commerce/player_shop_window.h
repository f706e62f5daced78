#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "commerce/player_shop_item.h"
#include "ui/pager.h"
#include "ui/panels.h"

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
  void Restart() { rows.page = cards.page = 0; }
  bool DrawTabs();  // true: it has changed something

  void Draw();
  void DrawPage();
  std::vector<const QzOfflineRow*> Found() const;  // what the player looks for in the list
  void ShopList197();
  void DrawShop(const QzOfflineRow& shop, const Rect& row);
  void DrawOwn();
  void DrawSafe();
  std::optional<ShopShelf> Shelf() const;  // whose things show; none: the list
  void DrawCards(std::string_view title);
  void ShopCard243(const QzOfflineItem& item, ShopShelf shelf, const Rect& card);
  std::optional<SwipeSurface> Swiped();

  QzMorvGame& game;
  Market& market;
  PlayerShops& shops;
  Page page = Page::Others;
  int64_t cityShopPending197 = 0;        // the shop of the city that is being opened; 0: none
  bool requests = false;                 // what the page shows, as soon as the server can be asked
  int refused = -1;                      // revision at which it couldn't
  bool shopSold = false;                 // the own page shows what was sold
  std::string shopSearch, shopWithdraw;  // as the player types them
  Pages rows{7}, cards{6};
};
