#include "inventory/bag_cells.h"

#include <algorithm>
#include <bitset>

#include "engine/base/find.h"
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

constexpr float iconInset = 4, edge = 3;
constexpr LinearColor chosenEdge{1, 0.77f, 0.22f}, targetEdge{0.35f, 0.9f, 0.55f},
    refusedEdge{1, 0.27f, 0.2f};
constexpr LinearColor marked{0.71f, 0.53f, 0.15f, 0.44f};
constexpr float countSizes[] = {17, 15, 13, 11, 9}, digitWidth = 0.6f;  // of numbers; in em

}  // namespace

void BagCells::BeginPicture() {
  if (!gui::Repainting()) return;
  if (countStyles.empty())
    for (const float size : countSizes) {
      Style& style = countStyles.emplace_back(gui::Skin().label);
      style.size = size;
      style.bold = true;
      style.anchor = Anchor::LowerRight;
      style.padding = {};
      style.normal.text = {};
      style.outline = readableOutline247;
    }
  bagHits.clear();
  bagHitFrame = game.GetEngine().clock.Frame();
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
    if (index / columns + height > rows) height = 1;
    for (int below = 1; below < height; ++below) covered.set(size_t(index + columns * below));
    DrawSlot(place(index, height), cell);
  }
}

void BagCells::DrawSlot(const Rect& r, int cell, bool framed) {
  if (!gui::Repainting()) return;
  bagHits.push_back({cell, r});
  const QzItemState* item = game.items->ItemAt(cell);
  if (framed || item) PcThemeCell(r);
  if (game.items->multi->Selected(cell)) Fill(r, marked);
  if (item) DrawItem(r, *item);
  InventorySlotOutlineV150(r, item);
}

// What is pulled, or waits for its target, shows where it may go.
void BagCells::InventorySlotOutlineV150(const Rect& r, const QzItemState* item) const {
  const BonusApply& apply = *game.items->apply;
  const QzItemState *dragged = game.items->fingers->Dragged(), *armed = apply.BonusSourceV159();
  const KnownItem tool = game.items->Known(dragged ? dragged : armed);
  const bool hovered = dragged && r.Contains(game.items->fingers->DragPoint());
  const bool applies = item && item != tool.item && QzItemActionPolicyV149::Applicable(tool);
  const bool fits = applies && QzBonusApplyV159::CanTarget(tool, game.items->Known(item));
  if (item && (item == armed || item == apply.Target() || item == game.items->chosen->Chosen()))
    gui::Border(r, edge, chosenEdge);
  else if (hovered || fits)
    gui::Border(r, edge, applies && !fits ? refusedEdge : targetEdge);
}

void BagCells::DrawItem(const Rect& r, const QzItemState& item) const {
  const Rect inside{r.x + iconInset, r.y + iconInset, r.width - 2 * iconInset, r.height - 2 * iconInset};
  if (Texture* icon = game.items->Icon(item.vnum))
    gui::Picture(inside, icon, gui::Fit::Inside);
  else
    gui::Label(inside, game.items->ItemName(item.vnum), Caption(12, Anchor::MiddleCenter));
  if (item.count <= 1) return;
  const std::string count = std::to_string(item.count);
  const float largest = (r.width - 6) / (digitWidth * static_cast<float>(count.size()));
  const auto* style = FindIf(countStyles, [=](const Style& s) { return s.size <= largest; });
  gui::Label({r.x + 2, r.Bottom() - 23, r.width - 6, 22}, count, style ? *style : countStyles.back());
}

const BagCells::BagHit* BagCells::Hit(Vec2 point) const {
  if (!Show()) return nullptr;
  for (const BagHit& hit : bagHits)
    if (hit.rect.Contains(point)) return &hit;
  return nullptr;
}

bool BagCells::Show() const { return game.GetEngine().clock.Frame() - bagHitFrame <= 1; }
