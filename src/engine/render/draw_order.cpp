/*
 * Decides the order in which a view's entries are drawn. After BeginView, GroupOf gives each pair
 * of material and sorting order a group, and Show files the entries under it. Arrange then ranks
 * the groups, sorts the entries by depth and gathers them by group, with the opaque ones nearest
 * first and the transparent ones farthest first.
 */
#include "engine/render/draw_order.h"

#include <algorithm>
#include <array>
#include <bit>
#include <limits>
#include <numeric>

#include "engine/render/shader.h"

namespace {

// Positive floats sort like their bits.
uint32_t SortBits(float depth) { return std::bit_cast<uint32_t>(std::max(0.0f, depth)); }

uint64_t RankOf(const DrawOrder::Group& group) {
  // Queue in the top 16 bits, sorting order in the next 16, depth in the low 32, so one comparison
  // settles them in that order. The offset keeps negative orders below positive ones: -1 becomes
  // 0x7fff, 0 becomes 0x8000.
  const auto queue = static_cast<uint64_t>(std::clamp(group.queue, 0, 0xffff));
  const auto order = static_cast<uint64_t>(std::clamp(group.sortingOrder, -0x8000, 0x7fff) + 0x8000);
  return queue << 48 | order << 32 | SortBits(group.nearest);
}

}  // namespace

void DrawOrder::BeginView() {
  static unsigned lastView = 0;  // of all engines, since their materials don't tell them apart
  // A new number makes the groups remembered in materials stale without visiting them.
  view = ++lastView;
  groups.clear();
  opaque.clear();
  transparent.clear();
}

uint32_t DrawOrder::GroupOf(const Material& material, int sortingOrder) {
  Material::Group& last = material.group;
  const auto fits = [&](const Group& group) {
    return group.material == &material && group.sortingOrder == sortingOrder;
  };
  if (last.view == view) {
    if (fits(groups[last.number])) return last.number;
    // A material used with several sorting orders has several groups, and it remembers just the
    // last. When none fits, the number equals the size of `groups` and a new one is made below.
    last.number = static_cast<uint32_t>(std::ranges::find_if(groups, fits) - groups.begin());
    if (last.number < groups.size()) return last.number;
  }
  last = {view, static_cast<uint32_t>(groups.size())};
  const Shader* shader = material.GetShader();
  const int queue = material.Queue();
  // Opaque groups start at the largest float, so Show can lower it to the nearest depth.
  // Transparent ones start at 0 and stay there as far as the rank goes, so depth never separates
  // them.
  groups.push_back({.material = &material,
                    .sortingOrder = sortingOrder,
                    .queue = queue,
                    .canBeDrawn = shader && shader->supported,
                    .throwsShadows = shader && shader->shadowPass,
                    .nearest = queue <= lastOpaqueQueue ? std::numeric_limits<float>::max() : 0,
                    .place = last.number});
  return last.number;
}

void DrawOrder::Show(const Entry& entry) {
  Group& group = groups[entry.group];
  (group.queue <= lastOpaqueQueue ? opaque : transparent).push_back(entry);
  group.nearest = std::min(group.nearest, entry.depth);
}

void DrawOrder::PlaceGroups() {
  ranked.clear();
  for (const Group& group : groups) ranked.push_back({RankOf(group), static_cast<uint32_t>(ranked.size())});
  std::ranges::sort(ranked);
  uint32_t place = 0;
  for (size_t i = 0; i < ranked.size(); ++i) {
    Group& group = groups[ranked[i].group];
    // Transparent groups of equal rank share a place, so their entries mix purely by depth. An
    // opaque group gets a place of its own, which keeps its material together.
    if (i > 0 && (group.queue <= lastOpaqueQueue || ranked[i].rank != ranked[i - 1].rank)) ++place;
    group.place = place;
  }
}

void DrawOrder::Arrange(ViewList& view) {
  PlaceGroups();
  // The depth sort must come before Grouped, which keeps the order it finds within a place.
  SortByDepth(opaque, false);
  SortByDepth(transparent, true);
  view.opaque = Grouped(opaque);
  view.transparent = Grouped(transparent);
}

// By counting, so that the entries of a group keep their order.
DrawItems DrawOrder::Grouped(const std::vector<Entry>& entries) {
  places.assign(groups.size(), 0);
  for (const Entry& entry : entries) ++places[groups[entry.group].place];
  // Turns counts into first positions: 2, 0, 3 become 0, 2, 2.
  std::exclusive_scan(places.begin(), places.end(), places.begin(), 0u);
  DrawItems items(entries.size());
  for (const Entry& entry : entries) items[places[groups[entry.group].place]++] = entry.item;
  return items;
}

// Byte after byte, from the lowest: without comparing entries, which is several times slower.
void DrawOrder::SortByDepth(std::vector<Entry>& entries, bool farthestFirst) {
  const auto byteOf = [&](const Entry& entry, uint32_t byte) {
    const uint32_t depth = SortBits(entry.depth);
    // Flipping the bits reverses the order, so the same rising sort puts the farthest first.
    return (farthestFirst ? ~depth : depth) >> byte * 8 & 0xff;
  };
  sorted.resize(entries.size());
  for (uint32_t byte = 0; byte < sizeof(float); ++byte) {
    std::array<uint32_t, 256> starts{};
    for (const Entry& entry : entries) ++starts[byteOf(entry, byte)];
    std::exclusive_scan(starts.begin(), starts.end(), starts.begin(), 0u);
    // Equal bytes must keep their order, since a pass relies on the ones before: 0x0102 and 0x0201
    // swap on the low byte and swap back on the next.
    for (const Entry& entry : entries) sorted[starts[byteOf(entry, byte)]++] = entry;
    entries.swap(sorted);
  }
}
