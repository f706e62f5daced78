/*
 * Draws the quick slots as buttons and tells which one was pressed; binding something to it is
 * left to the caller. Draw browses all pages and returns an index across them, while DrawNames
 * returns a place on the page that shows, so their results can't be exchanged.
 */
#include "inventory/quick_choice.h"

#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "ui/ui.h"

namespace {

using Policy = QzQuickSlotPolicy;

// Where a place lies, when they stand in so many columns.
Rect Cell(const Rect& first, Vec2 step, int columns, int place) {
  // Fills row by row: with 4 columns, place 5 lies in the second column of the second row.
  return {first.x + step.x * static_cast<float>(place % columns),
          first.y + step.y * static_cast<float>(place / columns), first.width, first.height};
}

}  // namespace

// Works on its own copy, so browsing here leaves the page of the quick bar as it is.
void QuickChoice::Begin() { page = game.items->quickSlots.quickPage; }

std::optional<int> QuickChoice::Draw(Vec2 corner) {
  QuickSlots& slots = game.items->quickSlots;
  slots.ReadQuick();
  for (int i = 0; i < Policy::pages; ++i)
    if (SystemTab({corner.x + 84 * static_cast<float>(i), corner.y, 78, 42}, Policy::pageNames[i], i == page))
      page = i;
  const QzQuickSnapshot* told = slots.Told();
  std::optional<int> pressed;
  for (int place = 0; place < Policy::places; ++place) {
    const Rect r = Cell({corner.x, corner.y + 56, 78, 52}, {84, 61}, 4, place);
    // Counts through all pages: place 2 of page 1, both from 0, is `places` + 2.
    const int slot = page * Policy::places + place;
    // Nothing can be pressed until the server has told of the slots and they may be edited.
    if (PagedButton(r, "", told && Policy::Editable(*told))) pressed = slot;
    if (told && told->slots[size_t(slot)].type != 0)
      game.hud->quickBar.DrawContent(told->slots[size_t(slot)], {r.x + 28, r.y + 3, 46, 46});
    Text({r.x + 8, r.y, 24, r.height}, std::to_string(place + 1), 18);
  }
  return pressed;
}

std::optional<int> QuickChoice::DrawNames(const Rect& first, Vec2 step, bool allowed) const {
  const std::string_view shown = Policy::pageNames[game.items->quickSlots.quickPage];
  std::optional<int> pressed;
  for (int place = 0; place < Policy::places; ++place)
    if (PagedButton(Cell(first, step, 2, place), Phrase("{} · {}", shown, place + 1), allowed))
      pressed = place;
  return pressed;
}
