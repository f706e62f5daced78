/*
 * Shows things on the ground as bags in the scene and as names on the interface, and asks the
 * server for one when its name is tapped. GroundRows picks the things for both, so bags and names
 * agree on which ones count. Lay adds and removes bags to match; Labels works out the rectangles
 * anew for drawing and for GroundHitPoint. PickUp changes nothing by itself: a bag goes when Lay
 * no longer finds its thing among the rows.
 */
#include "control/ground_items.h"

#include <algorithm>

#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "game/game.h"
#include "inventory/inventory.h"
#include "models/original_model.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"
#include "world/map.h"
#include "world/world_projection.h"

namespace {

constexpr size_t mostShown = 12;
constexpr int64_t highestNumber = 4294967295;  // of items
constexpr float raised = 0.35f;                // m over the ground
constexpr float reach = 300;                   // cm
constexpr Rect shownWithin{210, 145, 740, 440};
constexpr Vec2 size{240, 28};
constexpr float gap = 2;
constexpr LinearColor ground{0.025f, 0.019f, 0.008f, 0.82f};
constexpr Color gold{1, 0.84f, 0.37f};

bool Valid(int64_t number) { return number > 0 && number <= highestNumber; }

}  // namespace

std::vector<const QzGroundItem*> GroundItems::GroundRows() const {
  // The pointers lead into the state's own list, so they hold only until that list changes.
  std::vector<const QzGroundItem*> rows;
  for (const QzGroundItem& item : game.state->groundItems)
    if (Valid(item.id) && Valid(item.vnum)) rows.push_back(&item);
  // Sorted before the cut, so that the farthest are left out: of 15 things the 3 farthest get
  // neither bag nor name.
  std::ranges::sort(rows, {}, [&](const QzGroundItem* item) { return Away(*item); });
  if (rows.size() > mostShown) rows.resize(mostShown);
  return rows;
}

void GroundItems::Lay() {
  const std::vector<const QzGroundItem*> rows = GroundRows();
  std::erase_if(bags, [&](const auto& bag) {
    const bool lies = std::ranges::find(rows, bag.first, &QzGroundItem::id) != rows.end();
    // The handle may be empty by now, while its entry still has to go.
    if (!lies && bag.second) bag.second->Destroy();
    return !lies;
  });
  for (const QzGroundItem* item : rows) {
    if (bags.contains(item->id)) continue;
    Node& bag = game.GetScene().AddNode("Földön lévő tárgy");
    bags[item->id] = bag;  // first: one that can't be read isn't tried again
    bag.Add<QzMorvOriginalModel>(*game.models).Load({.basePath = "items/ground/"});
    // The id turns the bag, so neighbours don't all lie alike and a bag keeps its angle: id 1
    // gives 70 degrees, id 2 gives 140.
    bag.SetLocalPlace(game.map->Position(item->x, item->y), Euler(0, static_cast<float>(item->id * 70), 0));
    bag.SetLocalScale({-1, 1, 1});  // as the models are made
  }
}

void GroundItems::Forget() {
  for (const auto& [id, bag] : bags)
    if (bag) bag->Destroy();
  // Without this, Lay would take an id that turns up again for one that already has its bag.
  bags.clear();
}

float GroundItems::Away(const QzGroundItem& item) const {
  const QzActorSnapshot& own = *game.state->main;
  return std::hypot(item.x - own.x, item.y - own.y);
}

std::optional<Rect> GroundItems::GroundItemRect(const QzGroundItem& item) const {
  const Vec3 place = game.map->Position(item.x, item.y) + Vec3(0, raised, 0);
  const Vec3 pixel = QzWorldProjection::ScreenPoint(*game.view, place);
  if (pixel.z <= 0) return {};
  const Vec2 point = ScreenToUI(pixel);
  // Tests the middle of the name, not its edges. With the middle at x 210 the name is still shown
  // and reaches from 90 to 330.
  if (!shownWithin.Contains(point)) return {};
  return Rect{point.x - size.x / 2, point.y - size.y / 2, size.x, size.y};
}

// Where several things lie together, their names stand above each other.
std::vector<GroundItems::Label> GroundItems::Labels() const {
  std::vector<Label> labels;
  if (game.offline || Modal()) return labels;
  for (const QzGroundItem* item : GroundRows()) {
    std::optional<Rect> rect = GroundItemRect(*item);
    if (!rect) continue;
    const auto covered = [&] {
      return std::ranges::find_if(labels, [&](const Label& other) { return other.rect.Overlaps(*rect); });
    };
    // Moving up may run into another name, so it looks again until the place is free. With names
    // at y 300 and 270, a third one at 300 goes to 270 and then to 240. The rows come nearest
    // first, so the nearest thing keeps its own place.
    for (auto other = covered(); other != labels.end(); other = covered())
      rect->y = other->rect.y - rect->height - gap;
    labels.push_back({item, *rect});
  }
  return labels;
}

bool GroundItems::GroundHitPoint(Vec2 point) const {
  return std::ranges::any_of(Labels(), [&](const Label& label) { return label.rect.Contains(point); });
}

void GroundItems::GroundItemsGUI() {
  const gui::Keep keep;
  gui::enabled = gui::enabled && !game.state->main->dead;
  for (const Label& label : Labels()) {
    const gui::Item item(label.rect, label.item->id);  // it moves with the view, even under a finger
    constexpr Rect inside{0, 0, size.x, size.y};
    Fill(inside, ground);
    MeterLabel236(inside, game.items->ItemName(label.item->vnum), 13, Anchor::MiddleCenter, gold);
    // Returning here ends the pass, so one tap asks for one thing at most.
    if (UiHitAreaV158(inside)) return PickUp(*label.item);
  }
}

void GroundItems::PickUp(const QzGroundItem& item) {
  // Checked here first, so the player learns what to do about it: at 301 cm nothing is sent, at
  // 300 cm the request goes out.
  if (Away(item) > reach)
    SetMessage("Menj közelebb a földön lévő tárgyhoz.");
  else if (game.session->SystemAction(
               "ground_pickup", {LowBits(game.state->worldEpoch), LowBits(item.id), LowBits(item.vnum)}))
    SetMessage("Felvételi kérés elküldve; a szerver válaszára várunk.");
  else
    SetMessage("A tárgy már nincs ott, nem elérhető, vagy még várnod kell a következő kérésig.");
}
