/*
 * Draws the window of players' shops and decides what to ask the server for so that its page can
 * be filled. Poll runs in each frame and sends a pending request once the server is free, while
 * Draw shows the snapshot that PlayerShops holds. The page, shopSold and the opened shop together
 * choose between the list and a shelf of cards. Tabs and buttons change that state or ask
 * PlayerShops; single items, offers and changes go on to the market's other panels. `requests` and
 * `refused` carry a wish from a click to a later Poll.
 */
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
constexpr LinearColor priceGround{0.015f, 0.025f, 0.035f, 0.92f};

// 610 and 342 are half of the width and height, so the four numbers have to change together. With
// the middle at (960, 540) the window starts at (350, 198).
Rect Window() {
  const Vec2 middle = SafeCanvas().Center();
  return {middle.x - 610, middle.y - 342, 1220, 684};
}
Rect At(const Rect& r) {  // in the window
  const Rect window = Window();
  return {window.x + r.x, window.y + r.y, r.width, r.height};
}

void Note(const Rect& rect, std::string_view text) { Text(At(rect), text, 18, Anchor::UpperLeft); }

void Heading(const Rect& rect, std::string_view text) {
  // The style is needed twice, as the text is shortened to the width in the same bold type that it
  // is drawn in.
  Style style = Caption(23, Anchor::UpperLeft);
  style.bold = true;
  gui::Label(At(rect), LoginEllipsis(text, style, rect.width), style);
}

void DrawPager(Pages& pages, size_t count) {
  DrawResults({At({240, 610, 184, 46}), At({440, 610, 540, 46}), At({996, 610, 184, 46}), Pager::Next, 19},
              pages, count);
}

std::string_view RowPicture(const Rect& row) {
  // The result becomes part of a file name in ListRowBackground, so each of the three words needs
  // its picture.
  if (!row.Contains(gui::Pointer())) return "default";
  return UiKit::Now().GetEngine().input.GetMouse().Held() ? "down" : "over";
}

void ListRowBackground(const Rect& row) {
  const std::string file =
      "ui/offline-shop-v134/offlineshop_shoplist_shoplist_element_" + std::string(RowPicture(row)) + ".png";
  // Without the picture the row still gets a frame, so the list stays readable.
  if (Texture* picture = ContentImage(file))
    gui::Picture(row, picture);
  else
    SkinSmallFrame(row);
}

}  // namespace

// Takes the reference from the market, which must therefore have its PlayerShops before this
// window is made and must outlive it.
PlayerShopWindow::PlayerShopWindow(QzMorvGame& game, Market& market)
    : game(game), market(market), shops(*market.shops) {}

PanelRow PlayerShopWindow::Row() {
  return {.names = {panel},
          .draw = [this] { Draw(); },
          .bounds = Window,
          .opened = [this](std::string_view requested) { Opened(requested); },
          .closed =
              [this] {
                // A visited shop is closed on the server too when the window closes, and isn't
                // shown again until it is opened anew.
                shops.Leave();
                return true;
              },
          .swipe = [this](Vec2) { return Swiped(); }};
}

// `refused` needs no reset: it is read only while `requests` is set, and whatever sets that sets
// `refused` as well.
void PlayerShopWindow::Forget() {
  page = Page::Others;
  cityShopPending197 = 0;
  shopSold = requests = false;
  shopSearch.clear();
  shopWithdraw.clear();
  Restart();
}

void PlayerShopWindow::Opened(std::string_view requested) {
  // Opened under its other name, the panel goes to the own page; under the usual one it keeps the
  // page that was last shown.
  if (requested == ownShop) {
    page = Page::Own;
    shopSold = false;
    cityShopPending197 = 0;
    Restart();
  }
  // Nothing is sent here. Poll does it as soon as no other answer is awaited, and a former refusal
  // no longer holds it back.
  requests = true;
  refused = -1;
}

// The visit has already been asked for elsewhere, so this only prepares the page for its answer.
void PlayerShopWindow::ShowVisited(int64_t vid) {
  page = Page::Others;
  shopSearch.clear();
  Restart();
  OpenPanel(panel);
  // These two have to follow OpenPanel, because the panel's Opened hook turns `requests` on. Left
  // on, Poll could ask for the list while the shop is being opened.
  cityShopPending197 = vid;
  requests = false;
}

// ---- What the server is asked for

void PlayerShopWindow::Poll() {
  const QzShopWorld197* city = shops.City();
  // One thing at a time: while a view is awaited nothing more is asked, and without a snapshot
  // there is no revision to ask with.
  if (shops.Waits() || !shops.Told()) return;
  if (cityShopPending197 != 0 && city && city->cityTab == 1) {  // it is the player's own
    page = Page::Own;
    cityShopPending197 = 0;
  }
  // After a refusal at revision 12 nothing is sent until the revision is another one; otherwise
  // the same request would go out in each frame.
  if (requests && game.panel == panel && !shops.Checks() && shops.Told()->revision != refused) Request();
}

void PlayerShopWindow::Request() {
  const QzOfflineSnapshot& told = *shops.Told();
  // The list needs no request when it is there or a shop is opened in its place. The own shop and
  // the safebox are asked for each time.
  const bool known = page == Page::Others && (told.listReady || shops.Opened());
  // Stays true only if a request was needed and couldn't be made, so Poll tries again later. What
  // is known isn't asked for, because && ends there.
  requests = !known &&
             !(page == Page::Others ? shops.Browse("list") : shops.Ask(page == Page::Own ? "owner" : "safe"));
  refused = requests ? told.revision : -1;
}

void PlayerShopWindow::Turn(Page to) {
  page = to;
  cityShopPending197 = 0;
  Restart();
  // An opened shop has to be closed before the list can show. The result may be ignored, since
  // Poll still asks for the list if it isn't there afterwards.
  if (to == Page::Others) shops.Browse(shops.Opened() ? "close" : "list");
  requests = true;
  refused = -1;
}

// Asks again for what is before the player: the own page or safebox, the city's shop that was
// clicked, the shop opened from the list, or else the list. It needs a snapshot, which Draw has
// checked before the button appears.
void PlayerShopWindow::Refresh() {
  const QzOfflineSnapshot& told = *shops.Told();
  if (page != Page::Others)
    Request();
  else if (cityShopPending197 != 0)
    shops.Visit(cityShopPending197, shops.Opened());
  else if (shops.Opened() && told.listReady)
    shops.Open(told.open.ownerId);
  else
    shops.Browse("list");
}

// ---- On the screen

void PlayerShopWindow::Draw() {
  // All drawing below uses Told() without another check, so this has to come first.
  if (!shops.Told())
    return Note({240, 150, 910, 200}, LL("A bolti adatok betöltése…", "Loading shop information…"));
  // A click has changed the page or sent a request, so what would follow belongs to the former
  // state; the next frame draws the new one.
  if (DrawTabs()) return;
  const Rect note{250, 170, 890, 180};
  // The order is that of importance, and the page comes last: its buttons are out of reach while
  // an answer is awaited, a change is checked or the server is silent.
  if (shops.Waits())
    Note(note, LL("A kiválasztott bolt szerverválaszára várunk…", "Waiting for the selected shop…"));
  else if (shops.Checks())
    Note(note,
         LL("A bolti művelet ellenőrzése folyamatban van. Nem ismételjük meg a vásárlást vagy a kivételt.",
            "A shop transaction is being checked. Purchase and withdrawal are not repeated."));
  else if (shops.Silent())
    Note(note, LL("A szerver nem válaszolt. Frissítsd a bolti adatokat.",
                  "The server didn't answer. Refresh the shop information."));
  else
    DrawPage();
}

bool PlayerShopWindow::DrawTabs() {
  const bool allowed = !shops.Waits() && !shops.Told()->purchase.Blocked();
  const struct {
    Page page;
    std::string_view name;
  } tabs[] = {{Page::Own, LL("Saját bolt", "My shop")},
              {Page::Others, LL("Boltlista", "Shop list")},
              {Page::Safe, LL("Bolti széf", "Shop safebox")}};
  float y = 65;
  for (const auto& tab : tabs) {
    if (SystemTab(At({18, y, 184, 50}), tab.name, tab.page == page, allowed)) {
      Turn(tab.page);
      return true;
    }
    y += 58;
  }
  if (!PagedButton(At({18, 250, 184, 44}), LL("Frissítés", "Refresh"), allowed)) return false;
  Refresh();
  return true;
}

// Has to agree with Shelf(): DrawCards takes its value unchecked, so the case without a shelf must
// end in the list.
void PlayerShopWindow::DrawPage() {
  if (page == Page::Own) return DrawOwn();
  if (page == Page::Safe) return DrawSafe();
  if (!shops.Opened()) return ShopList197();
  DrawCards(QzShopPolicy197::Title(shops.Opened()->title));
}

std::optional<SwipeSurface> PlayerShopWindow::Swiped() {
  if (!shops.Told()) return {};
  // Swipes turn the pages of whatever is drawn, so they count the same items, or the same search
  // results, as the drawing does.
  if (const auto shelf = Shelf())
    return cards.Swiped(At({224, 132, 968, 444}), ItemsOn(*shelf, *shops.Told()).size());
  return rows.Swiped(At({240, 160, 940, 420}), Found().size());
}

// ---- The list

std::vector<const QzOfflineRow*> PlayerShopWindow::Found() const {
  // Searches the full title with its owner, though the row shows only the part after the '@'; so a
  // shop can be found by its owner, too. The pointers lead into the snapshot and are good for this
  // frame.
  std::vector<const QzOfflineRow*> found;
  for (const QzOfflineRow& shop : shops.Told()->shops)
    if (ContainsIgnoringCase(shop.title, shopSearch)) found.push_back(&shop);
  return found;
}

void PlayerShopWindow::ShopList197() {
  Heading({240, 59, 900, 34}, LL("Nyitott játékosboltok", "Open player shops"));
  shopSearch = gui::TextField(At({240, 104, 940, 40}), shopSearch, longestSearch, Theme().input);
  const std::vector<const QzOfflineRow*> found = Found();
  // Seven rows to a page: of 15 shops the third page shows only index 14. Subtracting `first` puts
  // that one at the top, at y 160.
  const auto [first, end] = rows.Of(found.size());
  for (size_t i = first; i < end; ++i)
    DrawShop(*found[i], At({240, 160 + 60 * static_cast<float>(i - first), 940, 53}));
  if (found.empty())
    Note({240, 240, 940, 70},
         LL("Nincs a keresésnek megfelelő nyitott bolt.", "No open shops match your search."));
  DrawPager(rows, found.size());
}

void PlayerShopWindow::DrawShop(const QzOfflineRow& shop, const Rect& row) {
  ListRowBackground(row);
  const std::string title = QzShopPolicy197::Title(shop.title);
  Text({row.x + 14, row.y + 5, 600, 42}, LoginEllipsis(title, Caption(18, Anchor::UpperLeft), 590), 18,
       Anchor::UpperLeft);
  Text({row.x + 615, row.y + 5, 160, 40}, Things(shop.itemCount), 14, Anchor::UpperLeft);
  // The rows have buttons with the same label, and the owner's id tells them apart. The button's
  // rectangle is relative to this one, so the object has to live until the button is drawn.
  const gui::Item thisShop({row.Right() - 158, row.y + 4, 150, 45}, shop.ownerId);
  if (!EntryButton({0, 0, 150, 45}, LL("Megnyitás", "Open"))) return;
  // Otherwise Refresh would visit the city's shop again instead of this one.
  cityShopPending197 = 0;
  shopSearch.clear();
  Restart();
  shops.Open(shop.ownerId);
}

// ---- What the player has

void PlayerShopWindow::DrawOwn() {
  const QzOfflineManagement& own = shops.Told()->management;
  // Not loaded and not there are different things: only a loaded answer can say that the player
  // has no shop, and only then is one offered.
  if (!own.ownReady)
    return Note({250, 170, 880, 120}, LL("Kérd le a saját boltod adatait a Frissítés gombbal.",
                                         "Use Refresh to load your own shop."));
  if (!own.ownExists) {
    Note({250, 170, 880, 100}, LL("Még nincs saját boltod.", "You do not have a shop yet."));
    if (EntryButton(At({400, 305, 500, 54}), LL("Új bolt összeállítása", "Create a shop"), true))
      market.offers->Open();
    return;
  }
  if (PagedButton(At({18, 315, 184, 42}),
                  shopSold ? LL("Eladó tárgyak", "Items for sale") : LL("Eladott tárgyak", "Sold items"),
                  true)) {
    shopSold = !shopSold;
    // The other shelf has its own number of pages, so it starts at the first.
    return Restart();
  }
  if (PagedButton(At({18, 364, 184, 42}), LL("Tárgy hozzáadása", "Add an item"), true))
    return market.offers->Open();
  // Rename gets the title without its owner, as the player sees it.
  if (PagedButton(At({18, 413, 184, 42}), LL("Átnevezés", "Rename"), true))
    return market.offers->Rename(QzShopPolicy197::Title(own.title));
  if (PagedButton(At({18, 462, 184, 42}), LL("Bolt bezárása…", "Close shop…"), true))
    return market.review->Open(
        {.action = "close_own",
         .description = std::string(
             LL("A saját bolt bezárása. Az eladatlan tárgyak és a bevétel a bolti széfbe kerülnek.",
                "Close your own shop. Unsold items and proceeds go to its safebox."))});
  DrawCards(QzShopPolicy197::Title(own.title));
}

void PlayerShopWindow::DrawSafe() {
  const QzOfflineManagement& own = shops.Told()->management;
  if (!own.safeReady)
    return Note({250, 170, 890, 130}, LL("A széf még nem töltődött be.", "The safebox has not loaded."));
  Text(At({18, 315, 184, 52}), Phrase("{}\nYang", own.yang), 14, Anchor::MiddleCenter);
  shopWithdraw = gui::TextField(At({18, 378, 184, 42}), shopWithdraw, longestAmount, Theme().input);
  const auto amount = QzMobileShopPolicy::Amount(shopWithdraw);
  // With 5000 Yang in the safebox, 5000 may be taken but not 5001. An empty field or 0 gives no
  // amount and leaves the button off.
  if (PagedButton(At({18, 429, 184, 48}), LL("Yang kivétele…", "Withdraw Yang…"),
                  shops.MayChange() && amount && *amount <= own.yang)) {
    std::vector<int32_t> arguments;
    // No item is concerned, so the two halves of the amount are the only arguments.
    QzMobileShopPolicy::AddYang(arguments, *amount);
    return market.review->Open(
        {.action = "take_yang", .description = Phrase("{} Yang", *amount), .arguments = std::move(arguments)},
        [this] { shopWithdraw.clear(); });
  }
  DrawCards(LL("Bolti széf", "Shop safebox"));
}

// ---- Things

std::optional<ShopShelf> PlayerShopWindow::Shelf() const {
  if (page == Page::Own) return shopSold ? ShopShelf::Sold : ShopShelf::Own;
  if (page == Page::Safe) return ShopShelf::Safe;
  return shops.Opened() ? std::optional(ShopShelf::Others) : std::nullopt;
}

void PlayerShopWindow::DrawCards(std::string_view title) {
  // Holds a value because DrawPage comes here only from the own page, the safebox or an opened
  // shop.
  const ShopShelf shelf = *Shelf();
  const std::vector<QzOfflineItem>& items = ItemsOn(shelf, *shops.Told());
  Heading({240, 59, 940, 34}, title);
  Text(At({240, 98, 940, 23}),
       Things(std::ssize(items)) + std::string(LL(" · koppints a részletekhez", " · tap for details")), 14,
       Anchor::UpperLeft);
  const size_t first = cards.Of(items.size()).first;
  // The 6 has to match cards{6}. Three cards to a row: i = 4 is the middle one below, at x 547 and
  // y 354 in the window. Places without an item keep their empty frame.
  for (size_t i = 0; i < 6; ++i) {
    const Rect card =
        At({224 + 323 * static_cast<float>(i % 3), 132 + 222 * static_cast<float>(i / 3), 315, 214});
    SkinSmallFrame(card);
    if (first + i < items.size()) ShopCard243(items[first + i], shelf, card);
  }
  if (items.empty())
    Note({260, 280, 880, 60}, LL("Nincs megjeleníthető tárgy.", "There are no items to display."));
  if (shelf != ShopShelf::Safe)
    Text(At({240, 576, 940, 28}),
         LL("Teljes csomagár Yangban · koppints a részletekhez",
            "Total stack price in Yang · tap for details"),
         17);
  DrawPager(cards, items.size());
}

void PlayerShopWindow::ShopCard243(const QzOfflineItem& item, ShopShelf shelf, const Rect& card) {
  const std::string name = game.items->ItemName(item.vnum);
  game.items->ItemIcon(item.vnum, {card.x + 10, card.y + 8, 96, 144});
  Text({card.x + 120, card.y + 10, card.width - 130, 88}, name, 18, Anchor::UpperLeft);
  Text({card.x + 120, card.y + 106, card.width - 130, 36}, Pieces(item.count), 18);
  const Rect price{card.x + 7, card.y + 166, card.width - 14, 40};
  Fill(price, priceGround);
  // Safebox items show where they are instead of a price, and a price below 0 becomes a dash.
  const std::string text = shelf == ShopShelf::Safe ? std::string(LL("Bolti széf", "Shop safebox"))
                           : item.yang < 0          ? "—"
                                                    : Phrase("{} Yang", item.yang);
  Text(price, text, FittingSize(text, price.width - 8, 24), Anchor::MiddleCenter);
  // The whole card can be tapped. The item panel gets the shelf along with the item, because that
  // decides which buttons it offers.
  if (UiHitAreaV158(card, name)) market.item->Open(item, shelf);
}
