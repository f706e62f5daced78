#include "inventory/equipment_move.h"

#include <algorithm>
#include <ranges>

namespace {

constexpr double patience = 8;  // s

const QzItemState* LastAt(const QzInventory& inventory, int cell) {
  const auto backwards = inventory.items | std::views::reverse;
  const auto found = std::ranges::find(backwards, cell, &QzItemState::cell);
  return found != backwards.end() ? &*found : nullptr;
}

// But for its place
bool Same(const QzItemState& item, const QzItemState* other) {
  if (!other) return false;
  QzItemState there = *other;
  there.window = item.window;
  there.cell = item.cell;
  return there == item;
}

}  // namespace

QzEquipmentMoveV150::QzEquipmentMoveV150(const BagsNow& sent, QzItemState source, int target)
    : sent(sent), source(std::move(source)), target(target) {}

void QzEquipmentMoveV150::Poll(const BagsNow& now, const QzInventory& inventory) {
  if (!Waiting()) return;
  if (now.owner != sent.owner || now.epoch != sent.epoch || !now.available)
    return Stop("Megváltozott a játékhelyzet. Ellenőrizd a friss leltárat.");
  if (Same(source, LastAt(inventory, target)) && !Same(source, LastAt(inventory, source.cell)))
    Stop("A felszerelés mozgatását a szerver visszaigazolta.");
  else if (now.time - sent.time >= patience)
    Stop("Nem érkezett egyértelmű visszaigazolás. A kérést nem ismételtem meg.");
}

void QzEquipmentMoveV150::Stop(std::string_view why) {
  if (Waiting()) message = why;
}
