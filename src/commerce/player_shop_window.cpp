#include "commerce/player_shop_window.h"

#include "commerce/market.h"
#include "commerce/own_shop_offers.h"
#include "commerce/player_shop_rules.h"
#include "commerce/player_shops.h"
#include "commerce/shop_review.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/text/unicode.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Játékosboltok", ownShop = "Offline bolt";  // the same, on the own page
constexpr int longestSearch = 48, longestAmount = 19;
constexpr Rect content{252, 78, 982, 606};
constexpr Rect note{content.x, 200, content.width, 120};
constexpr LinearColor priceGround{0.015f, 0.025f, 0.035f, 0.92f};

constexpr Rect Side(float y, float height) { return {44, y, 192, height}; }

void Note(std::string_view text) { Text(note, text, 21, Anchor::MiddleCenter); }

std::string_view RowPicture(const Rect& row) {
  if (!row.Contains(gui::Pointer())) return "default";
  return UiKit::Now().GetEngine().input.GetMouse().Held() ? "down" : "over";
}

void ListRowBackground(const Rect& row) {
  const std::string file =
      "ui/offline-shop-v134/offlineshop_shoplist_shoplist_element_" + std::string(RowPicture(row)) + ".png";
  if (Texture* picture = ContentImage(file))
    gui::Picture(row, picture);
  else
    SkinSmallFrame(row);
}

}  // namespace

PlayerShopWindow::PlayerShopWindow(QzMorvGame& game, Market& market)
    : game(game), market(market), shops(*market.shops) {}

PanelRow PlayerShopWindow::Row() {
  return {.names = {panel},
          .draw = [this] { Draw(); },
          .bounds = WideWindow,
          .opened = [this](std::string_view requested) { Opened(requested); },
          .closed =
              [this] {
                shops.Leave();
                return true;
              }};
}

void PlayerShopWindow::Forget() {
  page = Page::Others;
  cityShopPending197 = 0;
  shopSold = requests = false;
  shopSearch.clear();
  shopWithdraw.clear();
}

void PlayerShopWindow::Opened(std::string_view requested) {
  if (requested == ownShop) {
    page = Page::Own;
    shopSold = false;
    cityShopPending197 = 0;
  }
  list = {};
  requests = true;
  refused = -1;
}

void PlayerShopWindow::ShowVisited(int64_t vid) {
  page = Page::Others;
  shopSearch.clear();
  OpenPanel(panel);
  cityShopPending197 = vid;
  requests = false;
}

// ---- What the server is asked for

void PlayerShopWindow::Poll() {
  const QzShopWorld197* city = shops.City();
  if (shops.Waits() || !shops.Told()) return;
  if (cityShopPending197 != 0 && city && city->cityTab == 1) {  // it is the player's own
    page = Page::Own;
    cityShopPending197 = 0;
  }
  if (requests && game.panel == panel && !shops.Checks() && shops.Told()->revision != refused) Request();
}

void PlayerShopWindow::Request() {
  const QzOfflineSnapshot& told = *shops.Told();
  const bool known = page == Page::Others && (told.listReady || told.open.ready);
  requests = !known &&
             !(page == Page::Others ? shops.Browse("list") : shops.Ask(page == Page::Own ? "owner" : "safe"));
  refused = requests ? told.revision : -1;
}

void PlayerShopWindow::Turn(Page to) {
  page = to;
  cityShopPending197 = 0;
  list = {};
  if (to == Page::Others) shops.Browse(shops.Told()->open.ready ? "close" : "list");
  requests = true;
  refused = -1;
}

void PlayerShopWindow::Refresh() {
  const QzOfflineSnapshot& told = *shops.Told();
  if (page != Page::Others)
    Request();
  else if (cityShopPending197 != 0)
    shops.Visit(cityShopPending197);
  else if (told.open.ready && told.listReady)
    shops.Open(told.open.ownerId);
  else
    shops.Browse("list");
}

// ---- On the screen

void PlayerShopWindow::Draw() {
  if (DrawTabs()) return;
  if (!shops.Told())
    Note(LL("A bolti adatok betöltése…", "Loading shop information…"));
  else if (shops.Waits())
    Note(LL("A kiválasztott bolt szerverválaszára várunk…", "Waiting for the selected shop…"));
  else if (shops.Checks())
    Note(LL("A bolti művelet ellenőrzése folyamatban van. Nem ismételjük meg a vásárlást vagy a kivételt.",
            "A shop transaction is being checked. Purchase and withdrawal are not repeated."));
  else if (shops.Silent())
    Note(LL("A szerver nem válaszolt. Frissítsd a bolti adatokat.",
            "The server didn't answer. Refresh the shop information."));
  else
    DrawPage();
}

bool PlayerShopWindow::DrawTabs() {
  const bool allowed = shops.Told() && !shops.Waits() && !shops.Told()->purchase.Blocked();
  const struct {
    Page page;
    std::string_view name;
  } tabs[] = {{Page::Own, LL("Saját bolt", "My shop")},
              {Page::Others, LL("Boltlista", "Shop list")},
              {Page::Safe, LL("Bolti széf", "Shop safebox")}};
  float y = content.y;
  for (const auto& tab : tabs) {
    if (SystemTab(Side(y, 50), tab.name, tab.page == page, allowed)) {
      Turn(tab.page);
      return true;
    }
    y += 58;
  }
  if (!PagedButton(Side(y + 8, 46), LL("Frissítés", "Refresh"), allowed)) return false;
  Refresh();
  return true;
}

void PlayerShopWindow::DrawPage() {
  const QzOfflineOpen& open = shops.Told()->open;
  if (page == Page::Own) return DrawOwn();
  if (page == Page::Safe) return DrawSafe();
  if (!open.ready) return ShopList197();
  DrawCards(QzShopPolicy197::Title(open.title), open.items, ShopShelf::Others);
}

// ---- The list

void PlayerShopWindow::ShopList197() {
  Text({content.x, content.y, 440, 44}, LL("Nyitott játékosboltok", "Open player shops"), 23);
  const Rect search{content.x + 452, content.y, content.width - 452, 44};
  shopSearch = gui::TextField(search, shopSearch, longestSearch, Theme().input);
  if (shopSearch.empty())
    Txt238({search.x + 14, search.y, search.width - 28, search.height}, LL("Keresés…", "Search…"), 17,
           faded238);
  std::vector<const QzOfflineRow*> rows;
  for (const QzOfflineRow& shop : shops.Told()->shops)
    if (ContainsIgnoringCase(shop.title, shopSearch)) rows.push_back(&shop);
  if (rows.empty())
    return Text(note, LL("Nincs a keresésnek megfelelő nyitott bolt.", "No open shops match your search."),
                20, Anchor::MiddleCenter);
  const auto id = [&](size_t i) { return rows[i]->ownerId; };
  list.Draw({content.x, content.y + 56, content.width, content.height - 56},
            {.count = rows.size(), .height = 58, .idOf = id},
            [&](size_t i, const Rect& row) { DrawShop(*rows[i], row); });
}

void PlayerShopWindow::DrawShop(const QzOfflineRow& shop, const Rect& row) {
  ListRowBackground(row);
  Text({row.x + 16, row.y + 4, row.width - 370, row.height - 8}, QzShopPolicy197::Title(shop.title), 19);
  Text({row.Right() - 340, row.y + 4, 160, row.height - 8}, Things(shop.itemCount), 17);
  if (!PagedButton({row.Right() - 168, row.y + 6, 160, row.height - 12}, LL("Megnyitás", "Open"), true))
    return;
  cityShopPending197 = 0;
  shopSearch.clear();
  shops.Open(shop.ownerId);
}

// ---- What the player has

void PlayerShopWindow::DrawOwn() {
  const QzOfflineManagement& own = shops.Told()->management;
  if (!own.ownReady)
    return Note(
        LL("Kérd le a saját boltod adatait a Frissítés gombbal.", "Use Refresh to load your own shop."));
  if (!own.ownExists) {
    Note(LL("Még nincs saját boltod.", "You do not have a shop yet."));
    if (EntryButton({content.x + 241, 330, 500, 54}, LL("Új bolt összeállítása", "Create a shop"), true))
      market.offers->Open();
    return;
  }
  if (PagedButton(Side(330, 46),
                  shopSold ? LL("Eladó tárgyak", "Items for sale") : LL("Eladott tárgyak", "Sold items"),
                  true)) {
    shopSold = !shopSold;
    list = {};
    return;
  }
  const bool allowed = shops.MayChange();
  if (PagedButton(Side(384, 46), LL("Tárgy hozzáadása", "Add an item"), allowed))
    return market.offers->Open();
  if (PagedButton(Side(438, 46), LL("Átnevezés", "Rename"), allowed))
    return market.offers->Rename(QzShopPolicy197::Title(own.title));
  if (PagedButton(Side(492, 46), LL("Bolt bezárása…", "Close shop…"), allowed))
    return market.review->Open(
        {.action = "close_own",
         .description = std::string(
             LL("A saját bolt bezárása. Az eladatlan tárgyak és a bevétel a bolti széfbe kerülnek.",
                "Close your own shop. Unsold items and proceeds go to its safebox."))});
  DrawCards(QzShopPolicy197::Title(own.title), shopSold ? own.sold : own.ownItems,
            shopSold ? ShopShelf::Sold : ShopShelf::Own);
}

void PlayerShopWindow::DrawSafe() {
  const QzOfflineManagement& own = shops.Told()->management;
  if (!own.safeReady) return Note(LL("A széf még nem töltődött be.", "The safebox has not loaded."));
  Text(Side(330, 52), Phrase("{}\nYang", own.yang), 18, Anchor::MiddleCenter);
  shopWithdraw = gui::TextField(Side(392, 46), shopWithdraw, longestAmount, Theme().input);
  const auto amount = QzMobileShopPolicy::Amount(shopWithdraw);
  if (PagedButton(Side(446, 50), LL("Yang kivétele…", "Withdraw Yang…"),
                  shops.MayChange() && amount && *amount <= own.yang)) {
    std::vector<int32_t> arguments;
    QzMobileShopPolicy::AddYang(arguments, *amount);
    return market.review->Open(
        {.action = "take_yang",
         .description = Phrase(
             LL("{} Yang kivétele a bolti széfből.", "Take {} Yang out of the shop's safebox."), *amount),
         .arguments = std::move(arguments)},
        [this] { shopWithdraw.clear(); });
  }
  DrawCards(LL("Bolti széf", "Shop safebox"), own.safeItems, ShopShelf::Safe);
}

// ---- Things

void PlayerShopWindow::DrawCards(std::string_view title, const std::vector<QzOfflineItem>& items,
                                 ShopShelf shelf) {
  Text({content.x, content.y, content.width, 34}, title, 23);
  Text({content.x, content.y + 34, content.width, 26},
       Things(std::ssize(items)) +
           std::string(shelf == ShopShelf::Safe
                           ? LL(" · koppints a részletekhez", " · tap for details")
                           : LL(" · a teljes csomag árával · koppints a részletekhez",
                                " · with the price of the whole stack · tap for details")),
       16);
  if (items.empty()) return Note(LL("Nincs megjeleníthető tárgy.", "There are no items to display."));
  const auto id = [&](size_t i) { return items[i].itemId; };
  list.Draw({content.x, content.y + 70, content.width, content.height - 70},
            {.count = items.size(), .columns = 3, .height = 214, .gap = 8, .idOf = id},
            [&](size_t i, const Rect& card) { ShopCard243(items[i], shelf, card); });
}

void PlayerShopWindow::ShopCard243(const QzOfflineItem& item, ShopShelf shelf, const Rect& card) {
  SkinSmallFrame(card);
  const std::string name = game.items->ItemName(item.vnum);
  game.items->ItemIcon(item.vnum, {card.x + 10, card.y + 8, 96, 144});
  Text({card.x + 120, card.y + 10, card.width - 130, 88}, name, 18, Anchor::UpperLeft);
  Text({card.x + 120, card.y + 106, card.width - 130, 36}, Pieces(item.count), 18);
  const Rect price{card.x + 7, card.y + 166, card.width - 14, 40};
  Fill(price, priceGround);
  const std::string yang = item.yang < 0 ? "—" : Phrase("{} Yang", item.yang);
  if (shelf == ShopShelf::Safe)
    Text(price, LL("Bolti széf", "Shop safebox"), 20, Anchor::MiddleCenter);
  else
    Text(price, yang, FittingSize(yang, price.width - 8, 24), Anchor::MiddleCenter);
  if (UiHitAreaV158(card, name)) market.item->Open(item, shelf);
}
