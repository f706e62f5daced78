/*
 * Draws the cells of a bag page with their items, counts and outlines, and tells which cell lies
 * under a point. BeginPicture has to come first on a repaint: it empties the list of hits, which
 * DrawSlot then fills with each rectangle it draws. Hit searches that list between repaints, and
 * only while it is fresh. Selection, dragging and tools that wait for a target are read from the
 * inventory's other parts, not kept here.
 */
#include "inventory/bag_cells.h"

#include <bitset>

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/bag_fingers.h"
#include "inventory/bag_layout.h"
#include "inventory/belongings.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/multi_selection.h"
#include "session/inventory_document.h"
#include "ui/ui.h"

namespace {

constexpr float iconInset = 4, edge = 2;
constexpr LinearColor chosenEdge{1, 0.77f, 0.22f}, targetEdge{0.35f, 0.9f, 0.55f},
    refusedEdge{1, 0.27f, 0.2f};
constexpr LinearColor marked{0.71f, 0.53f, 0.15f, 0.44f};

// 200 pieces, three digits, get size 12 in a cell 60 wide and 10 in one 48 wide. Eight digits or
// more get 10 and 8.
int CountSize(size_t digits, float width) {
  if (digits < 8 && width >= 54) return 12;
  return digits >= 8 && width < 54 ? 8 : 10;
}

}  // namespace

void BagCells::BeginPicture() {
  // On other passes the hits must stay, since input is matched against what was last painted.
  if (!gui::Repainting()) return;
  bagHits.clear();
  bagHitFrame = game.GetEngine().clock.Frame();
  slot = ClassicTexture("slot");
}

void BagCells::DrawPage(int bag, int page, const Place& place) {
  if (!gui::Repainting()) return;
  constexpr int columns = QzMorvInventoryLayout::columns, rows = QzMorvInventoryLayout::rows;
  std::bitset<QzInventorySlots::pageCells> covered;
  for (int index = 0; index < QzInventorySlots::pageCells; ++index) {
    if (covered[size_t(index)]) continue;
    const int cell = QzMorvInventoryLayout::Cell(bag, page, index);
    const QzItemState* item = game.items->ItemAt(cell);
    int height = item ? game.items->belongings->HeightOf(*item) : 1;
    // An item that would reach past the last row is drawn one cell high, so no cells below the
    // page are marked as covered.
    if (index / columns + height > rows) height = 1;
    // An item three high at index i hides i + columns and i + 2 * columns; the loop skips those
    // when it reaches them.
    for (int below = 1; below < height; ++below) covered.set(size_t(index + columns * below));
    DrawSlot(place(index, height), cell);
  }
}

void BagCells::DrawSlot(const Rect& r, int cell, bool framed) {
  if (!gui::Repainting()) return;
  // Recorded before the tests below, so an empty cell without a frame can still be hit.
  bagHits.push_back({cell, r});
  const QzItemState* item = game.items->ItemAt(cell);
  if (framed || item) {
    PcThemeCell(r);
    if (slot) gui::Picture(r, slot);
  }
  // Filled before the item is drawn, so the mark lies behind the icon.
  if (game.items->multi->Selected(cell)) Fill(r, marked);
  if (item) DrawItem(r, *item);
  InventorySlotOutlineV150(r, item);
}

// A tool that waits for its target shows all that it fits; one that is pulled only what lies below it.
void BagCells::InventorySlotOutlineV150(const Rect& r, const QzItemState* item) const {
  const QzItemState *dragged = game.items->fingers->Dragged(), *armed = game.items->apply->BonusSourceV159();
  const auto fits = [&](const QzItemState* tool) {
    return tool && item && QzBonusApplyV159::CanTarget(game.items->Known(tool), game.items->Known(item));
  };
  const bool hovered = dragged && r.Contains(game.items->fingers->DragPoint());
  // The first case that fits wins. Red needs an applicable tool held over an item of another vnum
  // that it does not fit; an item of the same vnum is not refused. An empty cell under the drag
  // gets the target colour.
  if (hovered && item && item->vnum != dragged->vnum &&
      QzItemActionPolicyV149::Applicable(game.items->Known(dragged)) && !fits(dragged))
    gui::Border(r, edge, refusedEdge);
  else if (item && (item == armed || item == game.items->chosen->Chosen()))
    gui::Border(r, edge, chosenEdge);
  else if (hovered || fits(armed))
    gui::Border(r, edge, targetEdge);
}

void BagCells::DrawItem(const Rect& r, const QzItemState& item) const {
  const Rect inside{r.x + iconInset, r.y + iconInset, r.width - 2 * iconInset, r.height - 2 * iconInset};
  // Without an icon, the item's name takes its place.
  if (Texture* icon = game.items->Icon(item.vnum))
    gui::Picture(inside, icon, gui::Fit::Inside);
  else
    gui::Label(inside, game.items->ItemName(item.vnum), Caption(11, Anchor::MiddleCenter));
  if (item.count <= 1) return;
  const std::string count = std::to_string(item.count);
  ReadableVitalText({r.x, r.Bottom() - 20, r.width - 4, 20}, count, CountSize(count.size(), r.width),
                    Anchor::LowerRight);
}

// The pointer leads into bagHits, so it holds only until the next repaint clears or extends the
// list.
const BagCells::BagHit* BagCells::Hit(Vec2 point) const {
  if (!Show()) return nullptr;
  for (const BagHit& hit : bagHits)
    if (hit.rect.Contains(point)) return &hit;
  return nullptr;
}

// Hits from this frame or the one before count, so input handled before the frame is painted still
// finds them. Older ones mean that the bag is no longer drawn.
bool BagCells::Show() const { return game.GetEngine().clock.Frame() - bagHitFrame <= 1; }
