/*
 * Takes a copy of an item in the inventory, a shop or the cube and can tell later whether its
 * source is unchanged. The three public factories describe the place and go through Of, which
 * reads it with See and adds the player and the world epoch. Current reads the same place again
 * and compares the content as text. Whatever can't be found or isn't unique gives an empty result.
 */
#include "inventory/item_inspection.h"

#include <algorithm>

#include "engine/json/record.h"
#include "game/game.h"
#include "session/shop_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"

namespace {

constexpr int64_t lastItem = 2'000'000;

// Two things at one place leave open which of them is meant.
template <class Things, class Wanted>
auto TheOnly(const Things& things, const Wanted& wanted) -> decltype(&*things.begin()) {
  // Goes on searching behind the first match, so two entries for one cell give null. The pointer
  // leads into the container, and the callers copy from it before they return.
  const auto first = std::ranges::find_if(things, wanted);
  if (first == things.end() || std::any_of(first + 1, things.end(), wanted)) return nullptr;
  return &*first;
}

template <class Row>
std::string Content(int revision, int group, const Row& row) {
  // The separators keep neighbouring numbers apart: 1 and 23 give "1|23|", 12 and 3 give "12|3|".
  // With the revision in the text, a new revision outdates a copy even if its row is the same.
  return std::to_string(revision) + '|' + std::to_string(group) + '|' + WriteRecord(row);
}

}  // namespace

std::optional<QzItemInspection::Seen> QzItemInspection::SeeInventory(const QzMorvGame& game,
                                                                     const Place& place) {
  if (!game.inventory) return {};
  const QzItemState* item = TheOnly(game.inventory->items, [&](const QzItemState& other) {
    return other.window == place.group && other.cell == place.position;
  });
  if (!item) return {};
  return Seen{.item = *item, .content = Content(game.inventory->revision, place.group, *item)};
}

std::optional<QzItemInspection::Seen> QzItemInspection::SeeShop(const QzMorvGame& game, const Place& place) {
  const QzShop* shop = game.shop.get();
  if (!shop || !shop->open || !shop->ready || place.group < 0 || place.group >= std::ssize(shop->tabs))
    return {};
  const QzShopTab& tab = shop->tabs[size_t(place.group)];
  const QzShopItem* offer =
      TheOnly(tab.items, [&](const QzShopItem& other) { return other.position == place.position; });
  if (!offer) return {};
  return Seen{.item = {.vnum = offer->vnum,
                       .count = offer->count,
                       .sockets = offer->sockets,
                       .attributes = offer->attributes},
              .content = Content(shop->revision, tab.coin, *offer),
              .price = offer->price,
              .currency = tab.coin};
}

std::optional<QzItemInspection::Seen> QzItemInspection::SeeCube(const QzMorvGame& game, const Place& place) {
  if (!game.systems) return {};
  const QzCubeState& cube = game.systems->cube;
  // Since `result` is -1, this refuses only what lies below it. The upper bound needs the recipe
  // and follows there: with three materials, -1 to 2 are valid.
  if (!cube.open || !cube.ready || place.material < result) return {};
  const QzCubeRecipe* recipe =
      TheOnly(cube.rows, [&](const QzCubeRecipe& other) { return other.index == place.position; });
  if (!recipe || place.material >= std::ssize(recipe->materials)) return {};
  // Written from the whole recipe, so a change to one material also outdates a copy of another or
  // of the reward.
  Seen seen{.content = Content(cube.revision, cube.npc, *recipe)};
  if (place.material == result) {
    seen.item.vnum = recipe->reward;
    seen.item.count = recipe->count;
    seen.copiesBonuses = recipe->copy > 0;
  } else {
    const QzRefineMaterial& material = recipe->materials[size_t(place.material)];
    seen.item.vnum = material.vnum;
    seen.item.count = material.count;
  }
  return seen;
}

std::optional<QzItemInspection::Seen> QzItemInspection::See(const QzMorvGame& game, const Place& place) {
  switch (place.kind) {
    case Source::Inventory:
      return SeeInventory(game, place);
    case Source::Shop:
      return SeeShop(game, place);
    // Both cube sources end here; SeeCube tells them apart by the material, not by the kind.
    default:
      return SeeCube(game, place);
  }
}

std::optional<QzItemInspection> QzItemInspection::Of(const QzMorvGame& game, const Place& place) {
  auto seen = See(game, place);
  // `seen` is tested first because the rest reads from it. Without a main character there is no
  // owner to record, so nothing is returned then either.
  if (!seen || seen->item.vnum < 1 || seen->item.vnum > lastItem || seen->item.count <= 0 || !game.state ||
      !game.state->main)
    return {};
  QzItemInspection inspection;
  inspection.place = place;
  inspection.seen = std::move(*seen);
  inspection.player = game.state->main->id;
  inspection.epoch = game.state->worldEpoch;
  return inspection;
}

std::optional<QzItemInspection> QzItemInspection::Inventory(const QzMorvGame& game, const QzItemState& item) {
  auto inspection = Of(game, {.kind = Source::Inventory, .group = item.window, .position = item.cell});
  // The place alone isn't enough: if another item or count lies there by now, the caller's copy
  // differs and no inspection is made.
  return inspection && inspection->seen.item == item ? inspection : std::nullopt;
}

std::optional<QzItemInspection> QzItemInspection::Shop(const QzMorvGame& game, int tab, int position) {
  return Of(game, {.kind = Source::Shop, .group = tab, .position = position});
}

std::optional<QzItemInspection> QzItemInspection::Cube(const QzMorvGame& game, int recipe, int material) {
  const Source kind = material == result ? Source::CubeResult : Source::CubeMaterial;
  return Of(game, {.kind = kind, .position = recipe, .material = material});
}

bool QzItemInspection::Current(const QzMorvGame& game) const {
  // Checked before the content, because an equal item at the same place doesn't count for another
  // character or in another world epoch.
  if (!game.state || !game.state->main || game.state->main->id != player || game.state->worldEpoch != epoch)
    return false;
  const auto now = See(game, place);
  return now && now->content == seen.content;
}
