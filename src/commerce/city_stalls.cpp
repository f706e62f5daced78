/*
 * Keeps one built stall in the scene for each player shop near the player, and opens a shop when
 * its stall or its name is tapped. Poll compares the city's shops with the map `stalls` five times
 * a second at most: Synchronize removes the stalls that are gone, Keeps refreshes those that stay,
 * and TryToBuild makes the new ones. CityBanners reads the same map through All, and both ways of
 * tapping end in OpenCityShop197.
 */
#include "commerce/city_stalls.h"

#include <algorithm>

#include "assets/native_assets.h"
#include "commerce/market.h"
#include "commerce/player_shop_rules.h"
#include "commerce/player_shop_window.h"
#include "commerce/player_shops.h"
#include "control/control.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/physics/collider.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "game/layers.h"
#include "models/original_model.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/ui.h"
#include "world/map.h"

namespace {

constexpr double pollPause = 0.2, leftOut = 1.5;  // s
constexpr size_t mostStalls = 128;
constexpr int mostTries = 3;                                         // of building one, at once
constexpr float raised = 0.1f, smallestBox = 0.8f;                   // m
constexpr float lowestBanner = 0.5f, overStall = 0.1f, pole = 0.7f;  // m; the simplest type has no pole

}  // namespace

CityStalls::CityStalls(QzMorvGame& game, Market& market)
    : game(game), market(market), models("QZ_SHOP197_CATALOGUE_PENDING", [&game] {
        return ReadStallCatalogue(game.assets->Text(std::string(stallCatalogue)));
      }) {}

void CityStalls::Poll() {
  const double now = game.GetEngine().clock.Now();
  if (now < nextPoll) return;
  nextPoll = now + pollPause;
  if (const QzShopWorld197* city = market.shops->City())
    Synchronize(*city);
  else
    Clear();
}

void CityStalls::Clear() {
  for (const auto& [vid, stall] : stalls) Release(stall);
  stalls.clear();
}

// Leaves the entry in the map, so callers erase it themselves or clear the map. The model is
// released while its node still exists.
void CityStalls::Release(const Stall& stall) const {
  if (!stall.node) return;
  if (auto* model = stall.node->Find<QzMorvOriginalModel>()) model->Release();
  stall.node->Destroy();
}

// ---- Who stands there

std::vector<const QzShopEntity197*> CityStalls::Near(const QzShopWorld197& city) const {
  const QzActorSnapshot& own = *game.state->main;
  std::vector<std::pair<double, const QzShopEntity197*>> near;
  for (const QzShopEntity197& shop : city.entities)
    if (const double away = QzShopPolicy197::Away(shop, own.x, own.y);
        away <= QzShopPolicy197::sight && QzShopPolicy197::Entity(shop))
      near.emplace_back(away, &shop);
  // Shops equally far away keep the document's order. Sorting comes before the cut to 128, so it
  // is the farthest that are dropped.
  std::ranges::stable_sort(near, {}, &std::pair<double, const QzShopEntity197*>::first);
  near.resize(std::min(near.size(), mostStalls));
  std::vector<const QzShopEntity197*> shops;
  for (const auto& [away, shop] : near) shops.push_back(shop);
  return shops;
}

void CityStalls::Synchronize(const QzShopWorld197& city) {
  const std::vector<const QzShopEntity197*> near = Near(city);
  std::erase_if(stalls, [&](const auto& stall) {
    const bool stays = std::ranges::find(near, stall.first, &QzShopEntity197::vid) != near.end();
    // The entry holds the handle to the node, so the node has to go before the entry does.
    if (!stays) Release(stall.second);
    return !stays;
  });
  const double now = game.GetEngine().clock.Now();
  int tries = 0;
  for (const QzShopEntity197* shop : near) {
    // Keeps runs first, so a stall whose shop has moved is removed even while its type is waiting
    // after a failure. Neither a kept stall nor a waiting type uses up a try.
    if (Keeps(*shop) || now < failed[size_t(shop->type)]) continue;
    // Three stalls are tried in one poll and the fourth ends it; the rest wait for the next poll,
    // 0.2 s later. As the list begins with the nearest, those appear first.
    if (tries++ == mostTries) return;
    TryToBuild(*shop);
  }
}

// Its name and its banner may change; anything else makes it another stall.
bool CityStalls::Keeps(const QzShopEntity197& shop) {
  const auto stall = stalls.find(shop.vid);
  if (stall == stalls.end()) return false;
  const QzShopEntity197& before = stall->second.shop;
  if (before.type == shop.type && before.x == shop.x && before.y == shop.y) {
    stall->second.shop = shop;
    return true;
  }
  Release(stall->second);
  stalls.erase(stall);
  return false;
}

// ---- Building

// What fails for one fails for all of its type. They mustn't keep the others from being built.
void CityStalls::TryToBuild(const QzShopEntity197& shop) {
  // The node is made outside the try block, so that the catch can still remove it when Build
  // throws halfway.
  Stall stall{shop, game.GetScene().AddNode("Eredeti PC offline bolt · " + std::to_string(shop.vid))};
  try {
    Build(stall);
    stalls.emplace(shop.vid, stall);
  } catch (const std::exception& failure) {
    Release(stall);
    // Later shops of this type are skipped in the same pass too, since the time stored here lies
    // beyond the one Synchronize compares with.
    failed[size_t(shop.type)] = game.GetEngine().clock.Now() + leftOut;
    LogWarning("QZ_SHOP197_MODEL_PENDING type=" + std::to_string(shop.type) + " error=" + KindOf(failure));
  }
}

// Each failure is thrown, also when the catalogue isn't there yet, and TryToBuild turns it into a
// wait of 1.5 s for the type.
void CityStalls::Build(Stall& stall) {
  const QzShopModels197* known = models.Get(game.GetEngine().clock.Now());
  if (!known) throw InvalidOperationError("Original shop catalogue197");
  const auto* look = FindIn(known->entries, stall.shop.type, &QzShopModel197::type);
  if (!look) throw InvalidOperationError("Original shop model197");

  Node& node = *stall.node;
  const Vec2 place(stall.shop.x, stall.shop.y);
  node.SetLocalPosition(game.map->Position(place.x, place.y) + Vec3(0, raised, 0));
  node.SetLocalScale({-1, 1, 1});  // as the models are made
  auto& model = node.Add<QzMorvOriginalModel>(*game.models);
  model.Load({.basePath = look->root, .overrides = look->remaps});
  model.UseOriginalBindIdle(true);
  model.Moving(false);
  const std::optional<Bounds> seen = model.PreviewBodyBounds225();
  if (!model.AppearanceComplete || !seen) throw InvalidOperationError("Incomplete shop model197");

  // The bounds are brought into the node's own space, so position and scale must be set before
  // this. Collider and banner height are both measured there.
  const Bounds box = seen->Transformed(node.WorldToLocal());
  // A body of 0.3 by 2 by 0.5 m gets a box of 0.8 by 2 by 0.8, which is easier to tap.
  node.Add<BoxCollider>(box.center, glm::max(box.Size(), Vec3(smallestBox)));
  node.SetLayerBelow(actorLayer);
  // With its top at 2.4 m, type 1 gets 2.4 + 0.1 + 0.7 = 3.2. Type 0 with its top at 0.2 m gets
  // 0.5 + 0.1 = 0.6.
  stall.height = std::max(box.High().y, lowestBanner) + overStall + (stall.shop.type >= 1 ? pole : 0);
}

// ---- Visits

bool CityStalls::PickShop197(const Node& tapped) {
  const auto* stall = FindIf(
      stalls, [&](const auto& each) { return each.second.node && tapped.IsInside(*each.second.node); });
  if (!stall) return false;
  OpenCityShop197(stall->first);
  return true;
}

void CityStalls::OpenCityShop197(int64_t vid) {
  const bool free = game.panel.empty() || game.panel == Whispers::panel;
  const auto stall = stalls.find(vid);
  if (game.offline || !free || game.state->main->dead || stall == stalls.end()) return;
  const QzActorSnapshot& own = *game.state->main;
  // The distance is measured anew, because the player may have walked on since the last poll.
  if (QzShopPolicy197::Away(stall->second.shop, own.x, own.y) > QzShopPolicy197::sight) return;
  // Selection and window change only once Visit has accepted; otherwise the player's view stays as
  // it was.
  if (!market.shops->Visit(vid)) return;
  game.control->selection.ResetNpcSelection();
  market.window->ShowVisited(vid);
}
