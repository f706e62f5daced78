/*
 * Draws the bags in two panels, one for the main view and one for the special bags, and lets the
 * player turn their pages. The main panel shows either one large page or two side by side, as
 * inventoryLarge207 in BagPages says. Bag and page are held there too, so both panels and both
 * views share them. Buttons, tabs, wheel and swipes change the page through BagPages, and MayTurn
 * holds them back while a move waits for the server. Each panel calls BeginPicture before it draws
 * cells.
 */
#include "inventory/inventory_window.h"

#include <algorithm>

#include "game/game.h"
#include "inventory/bag_cells.h"
#include "inventory/bag_pages.h"
#include "inventory/bag_sorting.h"
#include "inventory/chosen_item.h"
#include "inventory/equipment_column.h"
#include "inventory/inventory.h"
#include "inventory/item_column.h"
#include "inventory/item_moves.h"
#include "session/inventory_document.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view mainPanel = "Leltár", specialPanel = "Leltártípus",
                           mallStorage = "Tárgypiac-raktár";
constexpr Rect largePage{312, 130, 508, 530}, largeDetails{832, 78, 402, 610};
const LinearColor brass = Paint247(191, 157, 98);

// Five cells to a row, each 100 x 58 units with a gap of 2. Index 7 with height 2 lies in column 2
// of row 1: x is 316 + 200 = 516, y is 138 + 58 = 196, and the height is 116 - 2 = 114.
Rect LargeSlot(int index, int height) {
  return {316 + 100 * static_cast<float>(index % 5), 138 + 58 * static_cast<float>(index / 5), 98,
          58 * static_cast<float>(height) - 2};
}

// The row below the large page
constexpr Rect BagPager{316, 660, 500, 46};
constexpr Rect BagPrev{316, 660, 123, 46}, BagPages247{445, 660, 241, 46}, BagNext{692, 660, 124, 46};
// Shares the row evenly, with gaps of 3. For 5 places the width is (500 - 12) / 5 = 97.6, so place
// 1 begins at 316 + 100.6 = 416.6 and the last one ends with the row at 816.
Rect JumpTo(int place, int places) {
  const float width = (BagPager.width - 3 * static_cast<float>(places - 1)) / static_cast<float>(places);
  return {BagPager.x + (width + 3) * static_cast<float>(place), BagPager.y, width, BagPager.height};
}

}  // namespace

InventoryWindow::InventoryWindow(QzMorvGame& game)
    : game(game),
      equipment(std::make_unique<EquipmentColumn>(game)),
      column(std::make_unique<ItemColumn>(game)) {}

InventoryWindow::~InventoryWindow() = default;

std::vector<PanelRow> InventoryWindow::Rows() {
  BagPages& pages = *game.items->pages;
  // These callbacks are kept after Rows has returned. Capturing pages by reference is still right,
  // as it refers to the BagPages object that the inventory owns and not to a local.
  const auto turn = [this, &pages](int step) {
    if (MayTurn()) pages.TurnInventoryPage(step);
  };
  const auto page = [&pages] { return std::to_string(pages.Bag()); };
  return {{.names = {mainPanel},
           .draw = [this] { PcInventoryGUIV150(); },
           .bounds = WideWindow,
           .opened = [this](std::string_view) { bagJump247 = false; },
           .back =
               [this] {
                 // One step back undoes one thing: the row of page numbers first, and only if that
                 // was closed the quick choice. The second exchange is not reached when the first
                 // gives true.
                 return std::exchange(bagJump247, false) ||
                        std::exchange(game.items->chosen->inventoryQuickChoice, false);
               },
           .context = page,
           .swipe =
               [=, &pages](Vec2) {
                 // Asked for at each call, so the area to swipe follows a change between the two
                 // views.
                 return SwipeSurface{.rect = pages.inventoryLarge207 ? BagPager : QzPcInventoryLayout::Pager,
                                     .underFinger = true,
                                     .turn = turn};
               }},
          {.names = {specialPanel},
           .draw = [this] { SpecialInventoryGUIV194(); },
           .bounds = [] { return QzPcInventoryLayout::Frame; },
           .context = page,
           .swipe =
               [=](Vec2) {
                 return SwipeSurface{
                     .rect = QzSpecialInventoryV194::Pager, .underFinger = true, .turn = turn};
               }}};
}

void InventoryWindow::PcInventoryGUIV150() {
  // Stands before the early return, so a new picture is begun even when there are no bags to draw.
  game.items->cells->BeginPicture();
  if (!game.inventory) {
    if (game.items->pages->inventoryLarge207)
      Text({316, 150, 880, 70}, LL("Leltáradatok betöltése…", "Loading inventory…"), 18, Anchor::UpperLeft);
    else
      Text({316, 160, 650, 70}, LL("A leltár szerveradatainak betöltése…", "Loading inventory data…"), 18,
           Anchor::UpperLeft);
    return;
  }
  equipment->Draw();
  // Leaves at once, so no bags are drawn or handled in the call that opens the other panel.
  if (UiButtonV158({44, 612, 256, 48}, LL("Tárgypiac-raktár", "Itemshop storage")))
    return OpenPanel(mallStorage);
  if (game.items->pages->inventoryLarge207)
    InventoryLarge207();
  else
    TwoPages();
}

// To the other bags, under the name of the one that shows.
void InventoryWindow::BagButton(const Rect& rect, std::string_view mainBag, std::string_view after) const {
  const int bag = game.items->pages->Bag();
  const std::string name = std::string(game.items->pages->InventoryBagName(bag)).append(after);
  // Bag 0 shows the caller's own text alone; the ending is seen only behind the name of a special
  // bag.
  if (UiButtonV158(rect, bag == 0 ? mainBag : std::string_view(name))) OpenPanel(specialPanel);
}

// What is on its way stays in view until the server has answered.
bool InventoryWindow::MayTurn() const { return !game.items->moves->MoveWaits(); }

void InventoryWindow::UseWheel(const Rect& bags) const {
  // While a move waits, the event is not used either. Otherwise one notch turns one page, forward
  // for a positive motion.
  if (gui::CurrentEvent() != gui::Event::Scroll || !bags.Contains(gui::Pointer()) || !MayTurn()) return;
  game.items->pages->TurnInventoryPage(gui::PointerMotion().y > 0 ? 1 : -1);
  gui::Use();
}

// ---- One large page

void InventoryWindow::InventoryLarge207() {
  BagPages& pages = *game.items->pages;
  BagButton({316, 78, 304, 44}, LL("Speciális leltár ›", "Special inventory ›"));
  if (UiButtonV158({628, 78, 188, 44}, LL("Kétoldalas nézet", "Two-page view"))) {
    // Both flags change before the page is set, so SetInventoryPage already runs under the
    // two-page view. The jump row belongs to the large view alone and must not be open when the
    // player comes back to it.
    bagJump247 = pages.inventoryLarge207 = false;
    return pages.SetInventoryPage(pages.Page());
  }
  SkinSmallFrame(largePage);
  game.items->cells->DrawPage(pages.Bag(), pages.Page(), LargeSlot);
  UseWheel(largePage);
  BagPager247();
  SkinSmallFrame(largeDetails);
  column->Wide();
}

void InventoryWindow::BagPager247() {
  BagPages& pages = *game.items->pages;
  // The page numbers take the same place as the pager, so just one of the two may be drawn.
  if (bagJump247) return BagJump();
  const int page = pages.Page(), count = pages.Pages();
  const gui::Keep keep;
  // The state is read once, before a button overwrites it. If each button read gui::enabled
  // itself, the disabled one for the previous page would disable the next two on page 0 as well.
  const auto button = [on = gui::enabled && MayTurn()](const Rect& rect, std::string_view text,
                                                       bool allowed) {
    gui::enabled = on && allowed;
    return Action247(rect, text, 16);
  };
  if (button(BagPrev, LL("‹ Előző", "‹ Previous"), page > 0)) pages.TurnInventoryPage(-1);
  if (button(BagPages247, Phrase(LL("Oldal  {} / {}", "Page  {} / {}"), page + 1, count), count > 1))
    bagJump247 = true;
  // Three bars, 12, 8 and 4 wide, each 2 lower and 2 further in, make a small arrow pointing down
  // at x 662 to 674.
  for (const float step : {0.0f, 1.0f, 2.0f})
    Fill({BagPages247.Right() - 24 + 2 * step, BagPages247.y + 20 + 2 * step, 12 - 4 * step, 2}, brass);
  if (button(BagNext, LL("Következő ›", "Next ›"), page + 1 < count)) pages.TurnInventoryPage(1);
}

void InventoryWindow::BagJump() {
  BagPages& pages = *game.items->pages;
  const int count = pages.Pages();
  // Drawn before the buttons are disabled, so the row can be closed even while a move waits. It
  // takes place 0, which is why there are count + 1 places and page 0 sits at place 1.
  if (Action247(JumpTo(0, count + 1), "×", 21)) bagJump247 = false;
  const gui::Keep keep;
  gui::enabled = gui::enabled && MayTurn();
  for (int page = 0; page < count; ++page) {
    if (!Action247(JumpTo(page + 1, count + 1), std::to_string(page + 1), 16, false, page == pages.Page()))
      continue;
    bagJump247 = false;
    // A tap on the page that already shows just closes the row.
    if (page != pages.Page()) pages.SetInventoryPage(page);
  }
}

// ---- Two pages

void InventoryWindow::TwoPages() {
  BagPages& pages = *game.items->pages;
  if (UiButtonV158({44, 666, 256, 32}, LL("Nagy leltárnézet", "Large inventory"))) {
    // Set before the page, so that SetInventoryPage already runs under the large view.
    pages.inventoryLarge207 = true;
    return pages.SetInventoryPage(pages.Page());
  }
  BagButton({316, 78, 430, 44}, LL("Leltár · speciális táskák ›", "Inventory · special bags ›"), "  >");
  if (UiButtonV158({754, 78, 212, 44}, LL("Alapleltár", "Main bag"))) pages.ShowMainBag();
  for (const int pane : {0, 1}) DrawPane(pane);
  UseWheel(QzPcInventoryLayout::Bags);
  PairPager();
  SkinSmallFrame(QzPcInventoryLayout::Details);
  column->Narrow();
}

void InventoryWindow::DrawPane(int pane) const {
  // The panes call DrawPage on repainting only, while the large page and the special bags call it
  // on every event.
  if (!gui::Repainting()) return;
  const BagPages& pages = *game.items->pages;
  // Below 0 means that the pane has no page to show, as on the right of the last pair when the
  // number of pages is odd. It then keeps its frame and says so.
  const int page = QzPcInventoryLayout::VisiblePage(pages.Page(), pane, pages.Pages());
  const float x = QzPcInventoryLayout::Page(pane).x;
  SkinSmallFrame({x - 2, 124, 324, 488});
  Text({x, 124, 322, 18},
       page < 0 ? std::string(LL("Nincs további oldal", "No further page"))
                : Phrase(LL("Oldal {}", "Page {}"), page + 1),
       13, Anchor::MiddleCenter);
  if (page >= 0)
    game.items->cells->DrawPage(pages.Bag(), page, [pane](int index, int height) {
      return QzPcInventoryLayout::Slot(pane, index, height);
    });
}

void InventoryWindow::PairPager() const {
  BagPages& pages = *game.items->pages;
  // The first page counts from 0 and is the left one of the pair that shows.
  const int count = pages.Pages(), first = QzPcInventoryLayout::FirstPage(pages.Page(), count);
  if (PagedButton({316, 618, 64, 44}, "‹", MayTurn() && first > 0)) pages.TurnInventoryPage(-1);
  for (int pair = 0; 2 * pair < count; ++pair) {
    // Counts from 1 as the player does. With 5 pages the tabs read 1–2, 3–4 and 5: for the last,
    // left is 5, which is not below the count, so there is no right page to name.
    const int left = 2 * pair + 1;
    const std::string name =
        left < count ? std::to_string(left) + "–" + std::to_string(left + 1) : std::to_string(left);
    if (SystemTab(QzPcInventoryLayout::PairTab(pair, count), name, 2 * pair == first, MayTurn()))
      pages.SetInventoryPage(2 * pair);
  }
  // With 5 pages the pair at 2 can still go on, as 4 < 5, but the one at 4 can't, as 6 is not.
  if (PagedButton({902, 618, 64, 44}, "›", MayTurn() && first + 2 < count)) pages.TurnInventoryPage(1);
}

// ---- The special bags

void InventoryWindow::SpecialInventoryGUIV194() {
  game.items->cells->BeginPicture();
  BagPages& pages = *game.items->pages;
  // Comes before anything is drawn or sorted: until the special bag is ready, the pages may still
  // stand at another bag. Only the waiting text is shown then.
  if (!pages.PrepareSpecialBagV194()) {
    Text({316, 160, 650, 90},
         LL("A tárgymozgatás visszaigazolására várunk. A speciális leltár ezután megnyílik.",
            "Waiting for the item move confirmation before opening the special inventory."),
         18, Anchor::UpperLeft);
    return;
  }
  // DrawBagSummary reads the inventory without a check of its own and relies on this one.
  if (!game.inventory) {
    Text({316, 160, 650, 80},
         LL("A speciális leltár szerveradataira várunk…", "Waiting for special inventory data…"), 18,
         Anchor::UpperLeft);
    return;
  }
  DrawBagSummary();
  game.items->sorting->SpecialSortGUIV194();
  DrawCategories();
  SkinSmallFrame({312, 76, 268, 476});
  game.items->cells->DrawPage(pages.Bag(), pages.Page(), QzSpecialInventoryV194::Slot);
  UseWheel(QzSpecialInventoryV194::Grid);
  for (int page = 0; page < pages.Pages(); ++page)
    if (SystemTab(QzSpecialInventoryV194::Page(page), std::to_string(page + 1), page == pages.Page(),
                  MayTurn()))
      pages.SetInventoryPage(page);
  SkinSmallFrame(QzPcInventoryLayout::Details);
  column->Narrow();
  // The main panel draws whichever bag is selected, so without ShowMainBag it would go on showing
  // the special one.
  if (UiButtonV158({62, 586, 220, 48}, LL("‹ Alapleltár", "‹ Main inventory"))) {
    game.items->sorting->Close();
    pages.ShowMainBag();
    OpenPanel(mainPanel);
  }
}

void InventoryWindow::DrawBagSummary() const {
  if (!gui::Repainting()) return;
  const BagPages& pages = *game.items->pages;
  // Counts entries by the bag of their own cell, so a stack is one, whatever its count. Worn
  // things and those with a count of 0 are left out.
  const auto there = std::ranges::count_if(game.inventory->items, [&](const QzItemState& item) {
    return item.window == ItemWindow::carried && item.count > 0 &&
           QzInventorySlots::BagOf(item.cell) == pages.Bag();
  });
  SkinSmallFrame({44, 78, 256, 570});
  Text({58, 96, 228, 60}, pages.InventoryBagName(pages.Bag()), 24, Anchor::MiddleCenter);
  GoldRule(62, 165, 220);
  // Categories, pages and slots are written out in the text, so they have to be changed here too
  // when the layout changes.
  Text({62, 189, 220, 105},
       Phrase(LL("9 kategória · 8 oldal\n45 tárgyhely oldalanként\n\nKiválasztott oldal: {} / 8",
                 "9 categories · 8 pages\n45 slots per page\n\nSelected page: {} / 8"),
              pages.Page() + 1),
       16, Anchor::UpperLeft);
  Text({62, 310, 220, 46},
       Phrase(LL("{} foglalt hely ebben a kategóriában",
                 there == 1 ? "{} occupied slot in this category" : "{} occupied slots in this category"),
              there),
       14, Anchor::MiddleCenter);
}

void InventoryWindow::DrawCategories() const {
  BagPages& pages = *game.items->pages;
  for (int category = 0; category < QzSpecialInventoryV194::categories; ++category) {
    const Rect r = QzSpecialInventoryV194::Category(category);
    // Categories count from 0 but special bags from 1, since bag 0 is the main one: category 0 is
    // bag 1, and so is its name below.
    PremiumCardV194(r, category + 1 == pages.Bag());
    if (Texture* picture = ContentImage("ui/special-v194/category-" + std::to_string(category) + ".tga"))
      gui::Picture({r.x + 9, r.y + 7, 40, 40}, picture, gui::Fit::Inside);
    Text({r.x + 62, r.y, r.width - 75, r.height}, pages.InventoryBagName(category + 1), 17);
    if (!UiHitAreaV158(r)) continue;
    // Sorting is closed before the bag changes, so it does not stay open over another category.
    game.items->sorting->Close();
    pages.SelectSpecialBagV194(category);
  }
}
