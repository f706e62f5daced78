/*
 * Computes where bag cells are, both as cell numbers and as rectangles on the canvas, and gives
 * the names of bags and worn places. It keeps no state. Both windows lay out their cells with
 * SlotAt and differ in corner, cell size and paging: the main one shows pages in pairs, the
 * special one a single page. A place that doesn't exist gives -1 or an empty rectangle, so callers
 * can ask first and check the answer.
 */
#include "inventory/bag_layout.h"

#include <algorithm>

#include "ui/language_pick.h"

namespace {

constexpr int pageCells = QzInventorySlots::pageCells, columns = QzMorvInventoryLayout::columns,
              rows = QzMorvInventoryLayout::rows;

// The position is the bag's number, with the main bag at 0, so the order must stay. BagName reads
// it without a range check and needs a bag that exists.
constexpr Wording bagNames[] = {{"Leltár", "Inventory"},
                                {"Könyvek", "Books"},
                                {"Kövek", "Stones"},
                                {"Fejlesztőanyagok", "Upgrade materials"},
                                {"Ládák", "Chests"},
                                {"Kosztümök", "Costumes"},
                                {"Frizurák", "Hairstyles"},
                                {"Szárnyak", "Wings"},
                                {"Fegyverkosztümök", "Weapon costumes"},
                                {"Hátasok", "Mounts"}};

constexpr std::string_view otherWear = "További viselet";
// The position is the offset from the first worn cell. Offsets 11 to 18 are filled with the common
// name to keep body costume at 19; those from 27 on are past the end, and WearName gives them the
// same name.
constexpr std::string_view wearNames[] = {"Vért",
                                          "Sisak",
                                          "Cipő",
                                          "Karkötő",
                                          "Fegyver",
                                          "Nyaklánc",
                                          "Fülbevaló",
                                          "Egyedi I",
                                          "Egyedi II",
                                          "Nyílvessző",
                                          "Pajzs",
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          otherWear,
                                          "Testkosztüm",
                                          "Hajkosztüm",
                                          "Fegyverkosztüm",
                                          "Szárny / vállszalag",
                                          "Gyűrű I",
                                          "Gyűrű II",
                                          "Öv",
                                          "Aura"};

// In a grid with `size` units for each cell; empty: the item reaches beyond the page.
Rect SlotAt(Vec2 corner, Vec2 size, float gap, int index, int height) {
  // The item's last row has to be on the page. Index 40 is in row 8, the last: height 1 gives 9
  // and fits, height 2 gives 10 and doesn't.
  if (index < 0 || index >= pageCells || height < 1 || height > 3 || index / columns + height > rows)
    return {};
  // A tall item also covers the gaps between its rows: with rows of 52, height 2 gives 102 units.
  return {corner.x + size.x * static_cast<float>(index % columns),
          corner.y + size.y * static_cast<float>(index / columns), size.x - gap,
          size.y * static_cast<float>(height) - 2};
}

}  // namespace

int QzMorvInventoryLayout::Pages(int bag) {
  if (bag < 0 || bag >= QzInventorySlots::bags) return 0;
  return bag == 0 ? 5 : 8;
}

int QzMorvInventoryLayout::Cell(int bag, int page, int index) {
  // An unknown bag has 0 pages, so it fails here and Start isn't asked about it. With 45 cells on
  // a page, index 7 of page 2 is the bag's start plus 97.
  if (page < 0 || page >= Pages(bag) || index < 0 || index >= pageCells) return -1;
  return QzInventorySlots::Start(bag) + pageCells * page + index;
}

std::string_view QzMorvInventoryLayout::WearName(int offset) {
  if (offset < 0) return {};
  return offset < int(std::size(wearNames)) ? wearNames[offset] : otherWear;
}

std::string_view QzMorvInventoryLayout::BagName(int bag, bool english) { return LL(bagNames[bag], english); }

Rect QzPcInventoryLayout::Page(int pane) {
  if (pane < 0 || pane > 1) return {};
  // The second pane starts at 644 and ends at 966, the right edge of Bags.
  return {Bags.x + 328 * static_cast<float>(pane), Bags.y, 322, Bags.height};
}

Rect QzPcInventoryLayout::Slot(int pane, int index, int height) {
  const Rect page = Page(pane);
  // Five columns of 64.4 fill the pane's 322, and nine rows of 52 its 468.
  return page.width > 0 ? SlotAt({page.x, page.y}, {64.4f, 52}, 2, index, height) : Rect{};
}

Rect QzPcInventoryLayout::PairTab(int pair, int pages) {
  // Rounded up, so an odd last page has a tab too: 5 pages make 3 pairs, 8 make 4. The tabs share
  // 506 units, which leaves 72 free on either side of the pager.
  const int pairs = (pages + 1) / 2;
  if (pages <= 0 || pair < 0 || pair >= pairs) return {};
  const float width = 506 / static_cast<float>(pairs);
  return {388 + width * static_cast<float>(pair), Pager.y, width - 4, Pager.height};
}

Rect QzPcInventoryLayout::EquipmentTab(int index) {
  constexpr Rect tabs[] = {{44, 78, 98, 44}, {146, 78, 90, 44}, {240, 78, 60, 44}};
  return index < 0 || index >= int(std::size(tabs)) ? Rect{} : tabs[index];
}

int QzPcInventoryLayout::FirstPage(int page, int pages) {
  // Clamps first, then rounds down to an even page: of 5 pages, page 3 gives 2 and page 9 gives 4.
  // The `max` keeps the clamp's upper bound from falling below 0 when there are no pages.
  return std::clamp(page, 0, std::max(1, pages) - 1) / 2 * 2;
}

int QzPcInventoryLayout::Turn(int page, int step, int pages) {
  // Only the sign of the step matters. Of 5 pages, a step on from page 3 goes from 2 to 4, and
  // another stays at 4.
  const int way = step < 0 ? -2 : step > 0 ? 2 : 0;
  return std::clamp(FirstPage(page, pages) + way, 0, FirstPage(pages - 1, pages));
}

int QzPcInventoryLayout::VisiblePage(int page, int pane, int pages) {
  const int shown = FirstPage(page, pages) + pane;
  // With 5 pages the last pair has only its left page: pane 1 would be page 5, so it is -1.
  return pane < 0 || pane > 1 || shown >= pages ? -1 : shown;
}

int QzSpecialInventoryV194::Cell(int category, int page, int slot) {
  // Category 0 is bag 1. Without the test, category -1 would become the main bag; one that is too
  // great is refused by Cell.
  return category < 0 ? -1 : QzMorvInventoryLayout::Cell(category + 1, page, slot);
}

Rect QzSpecialInventoryV194::Slot(int slot, int height) {
  return SlotAt({Grid.x, Grid.y}, {52, 52}, 2, slot, height);
}

Rect QzSpecialInventoryV194::Page(int page) {
  if (page < 0 || page >= 8) return {};
  // Two rows of four: page 5 is second in the lower row, at 382, 604.
  return {Pager.x + 66 * static_cast<float>(page % 4), Pager.y + 50 * static_cast<float>(page / 4), 62, 44};
}

Rect QzSpecialInventoryV194::Category(int category) {
  if (category < 0 || category >= categories) return {};
  return {600, 82 + 62 * static_cast<float>(category), 366, 54};
}

std::string QzSpecialInventoryV194::SortCommand(int category, int order) {
  if (category < 0 || category >= categories || order < Sort || order > Stack) return {};
  // Both numbers count from 0, so the category is sent without the shift to a bag number. Stacking
  // category 2 gives "/command_inv_extend 2 1".
  return "/command_inv_extend " + std::to_string(category) + ' ' + std::to_string(order);
}
