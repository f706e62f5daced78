/*
 * Draws the full-screen item shop and leads the player between the offers, the order and the
 * fitting room. A pass draws the backdrop, then either the fitting room alone or the header,
 * sidebar and search with one pane beside them: waiting, offers or order. MallOrder holds what is
 * chosen, while the wish, the pages and inRoom are kept here. A press may change that state in the
 * middle of a pass, so later steps ask for it again. Poll() runs apart from drawing.
 */
#include "commerce/mall.h"

#include "commerce/mall_layout.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_texts.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/pager.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Itemshop", membership = "VIP tagság", searchField = "mallSearchV155";
constexpr int longestQuery = 64;
constexpr double refreshing = 2;  // s, at most
constexpr float resting = 0.25f;  // how well one sees a card that takes no press
// Has to stay negative and equal to the default of MallWish::category: Bind() filters only by
// categories from 0 up.
constexpr int all = -1;           // categories
constexpr Color band{0.025f, 0.037f, 0.052f, 0.9f}, rule{0.24f, 0.22f, 0.16f},
    chosenRow{0.13f, 0.125f, 0.095f}, iconGround{0.017f, 0.026f, 0.037f};
constexpr Color vip{0.57f, 0.055f, 0.1f}, vipResting{0.18f, 0.08f, 0.1f}, vipEdge{1, 0.48f, 0.44f};

using Paging = QzPanelGesturePolicy;

// True in the pass in which it is pressed.
bool VipMallRow267(const Rect& row) {
  // This settles only the look. Whether the row was pressed is answered by the hit area at the
  // end.
  const bool free = gui::enabled && !PanelGestureBlocksClick();
  MallFillV155(row, free ? vip : vipResting);
  MallFillV155({row.x + 1, row.y + 1, row.width - 2, Hairline()}, vipEdge);
  constexpr std::string_view caption = "VIP · SALE 20% OFF";
  gui::Label(row, caption, MallTextV155(16, free ? Color{1, 1, 1} : mallMuted, Anchor::MiddleCenter));
  return UiHitAreaV158(row, caption);
}

constexpr Pager::Look mallPager{
    [](const Rect& rect, std::string_view text, bool allowed) { return MallButtonV155(rect, text, allowed); },
    [](const Rect& rect, std::string_view text, int size) {
      MallLabelV155(rect, text, size, true, Anchor::MiddleCenter);
    }};

}  // namespace

PanelRow Mall::Row() {
  return {.names = {panel},
          .draw = [this] { ItemshopFullScreenV155(); },
          .ownWindow = true,
          .coversScreen = true,
          .bounds = SafeCanvas,
          .opened = [this](std::string_view) { Refresh(); },
          .gone =
              [this] {
                // The wish and both pages stay, so the mall opens again with the same search. Only
                // the choice is dropped.
                order.Unpin();
                inRoom = false;
              },
          .back = [this] { return order.FreshMallOffer() && std::exchange(inRoom, false); },
          .context =
              [this] {
                // inRoom counts only together with a fresh offer, here as in the back handler.
                // There the first step back from the fitting room clears inRoom and gives true,
                // and the next one finds it cleared and gives false.
                const bool chosen = order.FreshMallOffer();
                return std::string(!chosen ? "offers" : inRoom ? "fitting room" : "order");
              },
          .swipe = [this](Vec2 point) { return Swiped(point); }};
}

void Mall::Poll() {
  // The backdrop is told in each poll, also when the answer is false, so that it learns when the
  // mall is no longer in front.
  backdrop.Observe(game.panel == panel && game.WorldShows() && !game.state->main->dead);
  room.Poll();
}

// Drops what hangs on the server's offers but keeps the search and pages. Those belong to the
// player and go in ForgetPlayer().
void Mall::ForgetWorld() {
  order.ForgetWorld();
  inRoom = false;
}

void Mall::ForgetPlayer() {
  wish = {};
  categoryPage = offerPage = 0;
}

// Null without a systems document as well as with a closed shop. The pointer leads into that
// document, so don't keep it beyond the pass.
const QzMall* Mall::Open() const {
  return game.systems && game.systems->itemshop.open ? &game.systems->itemshop : nullptr;
}

void Mall::Refresh() {
  if (game.offline) return;
  if (!game.session->SystemAction("itemshop_open"))
    return SetMessage(LL("A kínálat most nem frissíthető. Várj egy pillanatot.",
                         "The offers can't be refreshed now. Wait a moment."));
  // Marked only once the request has gone out, so a refused one doesn't put the cards to rest.
  // With revision 7 on show, Renews() holds until another revision arrives or 2 s have passed.
  outdated = Open() ? Open()->revision : -1;
  outdatedUntil = game.GetEngine().clock.Now() + refreshing;
}

// Whatever is chosen just before the offers are renewed would be gone at once.
bool Mall::Renews() const {
  return Open() && Open()->revision == outdated && game.GetEngine().clock.Now() < outdatedUntil;
}

// A new wish may have fewer results, so it starts on the first page. Unpinning closes an open
// order, which would otherwise cover the results.
void Mall::LookFor(MallWish wanted) {
  wish = std::move(wanted);
  offerPage = 0;
  order.Unpin();
}

void Mall::Choose(const QzMallOffer& offer) {
  // Selecting comes first: it unpins the former choice and so releases the room, which EnterRoom()
  // then enters anew.
  order.SelectMallOfferV155(offer);
  EnterRoom();
}

void Mall::EnterRoom() {
  room.Enter();
  inRoom = true;
}

void Mall::BindOffers() {
  // The name lookup is handed over as a function, so names are fetched only when the list has to
  // be built again.
  offers.Bind(game.Told(&QzSystems::itemshop).items, wish, game.language,
              [this](int64_t item) { return game.items->ItemName(item); });
}

int Mall::OfferPages(const QzMallLayoutV155& layout) const {
  return Paging::Pages(int(offers.Visible().size()), layout.pageSize);
}
int Mall::CategoryPages(const QzMallLayoutV155& layout) const {
  // The extra one is the row for all items, which DrawSidebar() puts before the categories: 12
  // categories make 13 rows.
  return Paging::Pages(1 + int(offers.Categories().size()), layout.categories);
}

// Swipes turn pages only while the offers are listed. Points outside the sidebar turn the offers,
// not just those on the grid.
std::optional<SwipeSurface> Mall::Swiped(Vec2 point) {
  const QzMallLayoutV155 layout(SafeCanvas());
  if (order.FreshMallOffer()) return {};
  const auto pages = [](const Rect& rect, int& page, int count) {
    // The captured reference leads to the member categoryPage or offerPage, not to a local, so the
    // function may be called after this one has returned. The count is copied and stays as it was
    // when the swipe began.
    return SwipeSurface{.rect = rect, .pages = count, .turn = [&page, count](int step) {
                          page = Paging::Page(page, step, count);
                        }};
  };
  if (layout.sidebar.Contains(point)) return pages(layout.sidebar, categoryPage, CategoryPages(layout));
  return pages(layout.grid, offerPage, OfferPages(layout));
}

// ---- The screen

void Mall::ItemshopFullScreenV155() {
  backdrop.Draw();
  const QzMallOffer* chosen = order.FreshMallOffer();
  // Falls back to the order, or to the offers, when the choice has gone or the room has no use for
  // the item.
  inRoom = inRoom && chosen && room.Fits(chosen->vnum);
  if (inRoom) return DrawStudio(*chosen);
  const QzMallLayoutV155 layout(SafeCanvas());
  if (!DrawHeader(layout)) return;
  // Comes before the sidebar and cards, which read its lists. A wish changed further down in this
  // pass takes effect at the next binding.
  BindOffers();
  if (!DrawSidebar(layout)) return;
  DrawSearch(layout);
  if (!Open()) return DrawWaiting(layout.grid);
  // A press in the sidebar or search may have unpinned the order since the first look. The older
  // pointer would still draw it.
  chosen = order.FreshMallOffer();  // unless it was another press
  if (!chosen)
    DrawOffers(layout);
  else if (order.MallReviewV155(layout.grid, *chosen))
    EnterRoom();
  MallFooterV155(layout);
}

void Mall::DrawStudio(const QzMallOffer& offer) {
  MallFillV155(FullCanvas(), band);
  const FittingRoom::Leaves leaves = room.DrawStudio258(offer.vnum);
  // Leaving the room leads back to the order. Altogether also drops the choice, so the next pass
  // shows the offers.
  inRoom = leaves == FittingRoom::Leaves::No;
  if (leaves == FittingRoom::Leaves::Altogether) order.Unpin();
}

bool Mall::DrawHeader(const QzMallLayoutV155& layout) {
  const Rect full = FullCanvas(), &header = layout.header;
  MallFillV155({full.x, full.y, full.width, 110}, band);
  MallFillV155({header.x, header.Bottom() + 7, header.width, Hairline()}, rule);
  MallGoldLabel({header.x, header.y, 500, 22},
                std::string("HALVANOR  /  ") + std::string(LL("PRÉMIUM TÁRGYAK", "PREMIUM ITEMS")), 12);
  MallLabelV155({header.x, header.y + 22, 460, 44}, "ITEMSHOP", 32);
  const QzMall* mall = Open();
  MallSurfaceV155(layout.balance);
  MallGoldLabel(
      layout.balance,
      mall ? DragonCoins(mall->balance) : std::string(LL("Egyenleg betöltése…", "Loading balance…")), 21,
      Anchor::MiddleCenter);
  if (!MallButtonV155(layout.close, "×")) return true;
  // The rest of the pass is skipped after this press, whatever comes of the attempt to close.
  TryCloseJourneyPanel();
  return false;
}

bool Mall::DrawSidebar(const QzMallLayoutV155& layout) {
  const Rect& r = layout.sidebar;
  MallSurfaceV155(r);
  MallLabelV155({r.x + 18, r.y + 10, r.width - 36, 34}, LL("KATEGÓRIÁK", "CATEGORIES"), 15, true);
  const int rows = layout.categories, pages = CategoryPages(layout);
  // Step 0 turns nothing. It fits the page to the present count, which may have shrunk with new
  // offers or another layout.
  categoryPage = Paging::Page(categoryPage, 0, pages);
  std::vector<int> listed = offers.Categories();
  // The first entry stands for all items and shifts the rest: with 7 rows, the second page begins
  // at index 7, the seventh category.
  listed.insert(listed.begin(), all);
  for (int row = 0; row < rows && categoryPage * rows + row < int(listed.size()); ++row)
    DrawCategory(listed[size_t(categoryPage * rows + row)], layout.Category(row));
  // This row follows the last category row on each page, so it isn't part of the page count. Once
  // another panel is opened, false ends the pass.
  if (VipMallRow267(layout.Category(rows))) {
    OpenPanel(membership);
    return false;
  }
  // Each arrow is 42 wide with a gap of 4, so the text between them gets width - 92, which is
  // r.width - 116.
  const float x = r.x + 12, y = r.Bottom() - 43, width = r.width - 24;
  Pager{{x, y, 42, 32}, {x + 46, y, r.width - 116, 32}, {x + width - 42, y, 42, 32}, Pager::Arrows, 12,
        mallPager}
      .Draw(categoryPage, pages);
  return true;
}

void Mall::DrawCategory(int category, const Rect& row) {
  const bool chosen = category == wish.category;
  if (chosen) {
    MallFillV155(row, chosenRow);
    MallFillV155({row.x, row.y, 3, row.height}, mallGold);
  }
  const std::string name =
      category == all ? std::string(LL("Összes tárgy", "All items")) : MallCategoryName(category);
  MallLabelV155({row.x + 14, row.y, row.width - 24, row.height}, name, 16, !chosen);
  // The sorting and query are kept. Pressing the row already chosen also has an effect: it goes
  // back to the first page and closes an open order.
  if (UiHitAreaV158(row, name)) LookFor({.category = category, .order = wish.order, .query = wish.query});
}

void Mall::DrawSearch(const QzMallLayoutV155& layout) {
  const Rect& r = layout.search;
  // The name has to be set right before the field. The hint below asks for it, to stay hidden
  // while the player is typing.
  gui::NameNext(searchField);
  std::string query = gui::TextField(r, wish.query, longestQuery, Theme().input);
  if (query != wish.query)
    LookFor({.category = wish.category, .order = wish.order, .query = std::move(query)});
  if (wish.query.empty() && gui::FocusedName() != searchField)
    MallLabelV155({r.x + 14, r.y, r.width - 28, r.height},
                  LL("Keresés név vagy tárgyazonosító alapján…", "Search by name or item ID…"), 16, true);
  // Indexed by the present MallSorting, so the rows must follow the order of its enumerators. Each
  // holds the caption of its own sorting and the one that a press leads to: name, cheap first,
  // dear first, then name again.
  constexpr struct {
    std::string_view hungarian, english;
    MallSorting next;
  } sortings[]{{"Név szerint", "By name", MallSorting::CheapFirst},
               {"Ár: növekvő", "Price: low first", MallSorting::DearFirst},
               {"Ár: csökkenő", "Price: high first", MallSorting::Name}};
  const auto& sorting = sortings[size_t(wish.order)];
  if (!MallButtonV155(layout.sort, LL(sorting.hungarian, sorting.english))) return;
  wish.order = sorting.next;
  // Unlike LookFor(), a new sorting leaves an open order alone. It only returns the list behind it
  // to the first page.
  offerPage = 0;
}

void Mall::DrawWaiting(const Rect& r) {
  MallSurfaceV155(r);
  MallLabelV155({r.x + 32, r.y + 35, r.width - 64, 55},
                LL("A szerver kínálatára várunk", "Waiting for server offers"), 25);
  MallLabelV155({r.x + 32, r.y + 108, r.width - 64, 100},
                LL("Itt a valódi tárgyakat, árakat és SÉ-egyenleget látod. Az ablak megnyitása nem vásárlás.",
                   "Actual items, prices and balance are provided by the server. Opening the shop never "
                   "purchases anything."),
                18, true);
  if (MallPrimaryButton({r.x + 32, r.y + 236, 290, 50}, LL("Kínálat frissítése", "Refresh offers"),
                        !game.offline))
    Refresh();
}

// ---- The offers

void Mall::DrawOffers(const QzMallLayoutV155& layout) {
  const Rect& r = layout.grid;
  offerPage = Paging::Page(offerPage, 0, OfferPages(layout));
  // The reference stays valid throughout the loop, since a press on a card doesn't bind the offers
  // again.
  const std::vector<QzMallOffer>& visible = offers.Visible();
  if (visible.empty())
    return MallLabelV155({r.x + 30, r.y + 80, r.width - 60, 120},
                         LL("Nincs találat. Próbálj másik kategóriát vagy keresőkifejezést.",
                            "No items found. Try another category or search."),
                         23, true);
  // With 12 cards a page and 30 offers, the third page starts at 24 and ends after 6 cards.
  const int first = offerPage * layout.pageSize;
  for (int i = 0; i < layout.pageSize && first + i < int(visible.size()); ++i)
    DrawCard(visible[size_t(first + i)], layout.Card(i));
}

void Mall::DrawCard(const QzMallOffer& offer, const Rect& r) {
  MallSurfaceV155(r);
  const gui::Keep keep;
  // A choice made now would be refused while a purchase is pending, or dropped as soon as the
  // renewed offers arrive. The changes to gui apply to this card alone, as keep restores them when
  // it ends.
  if (order.Pending() || Renews()) {
    gui::enabled = false;
    gui::color.a *= resting;
  }
  const Rect box{r.x + 18, r.y + 16, 68, 68};
  MallFillV155(box, iconGround);
  if (Texture* icon = game.items->Icon(offer.vnum))
    gui::Picture({box.x + 4, box.y + 4, 60, 60}, icon, gui::Fit::Inside);
  else
    MallLabelV155(box, "?", 28, true, Anchor::MiddleCenter);
  const std::string name = game.items->ItemName(offer.vnum), price = DragonCoins(offer.price);
  MallGoldLabel({r.x + 98, r.y + 19, r.width - 124, 27}, Phrase("× {}", offer.count), 16,
                Anchor::MiddleRight);
  MallLabelV155({r.x + 18, r.y + 92, r.width - 36, 44}, name, 18);
  MallLabelV155({r.x + 18, r.y + 140, r.width - 36, 20}, MallCategoryName(offer.category), 12, true);
  MallGoldLabel({r.x + 18, r.Bottom() - 47, r.width - 105, 34}, price, 20);
  MallLabelV155({r.Right() - 82, r.Bottom() - 44, 63, 31}, LL("Megnézem", "Details"), 12, true,
                Anchor::MiddleRight);
  // The hit area covers the whole card, so the word for details above is a mere label.
  if (UiHitAreaV158(r, name + price)) Choose(offer);
}

void Mall::MallFooterV155(const QzMallLayoutV155& layout) {
  const Rect &r = layout.footer, full = FullCanvas();
  // The band begins 8 units above the footer and runs to the edge of the full canvas, beyond the
  // safe area.
  MallFillV155({full.x, r.y - 8, full.width, full.Bottom() - r.y + 8}, band);
  const int pages = OfferPages(layout);
  Pager{{r.x, r.y, 50, 44}, {r.x + 58, r.y, 150, 44}, {r.x + 216, r.y, 50, 44}, Pager::Arrows, 14, mallPager}
      .Draw(offerPage, pages,
            Phrase("{} / {}  ·  {}", offerPage + 1, pages, Things(std::ssize(offers.Visible()))));
  // Asks CanRefresh() and not Pending(): when the outcome of a purchase is uncertain, refreshing
  // is just what the note tells the player to do.
  if (MallButtonV155({r.Right() - 160, r.y, 160, 44}, LL("Frissítés", "Refresh"), order.CanRefresh()))
    Refresh();
  // Starts 20 units after the pager, which ends at 266, and stops 16 before the button of 160: 286
  // + 160 + 16 = 462.
  DrawNote({r.x + 286, r.y, r.width - 462, 44});
}

// While auto attack is on, its stop button takes the place of the note, so it can be ended without
// leaving the mall.
void Mall::DrawNote(const Rect& r) {
  AutoAttack& attack = game.control->autoAttack;
  if (!attack.On()) return MallLabelV155(r, order.Note(), 13, true);
  if (MallButtonV155({r.x, r.y, std::max(170.0f, r.width), r.height},
                     LL("AUTO TÁMADÁS · aktív  /  Leállítás", "AUTO ATTACK · active  /  Stop")))
    attack.SwitchOff();
}
