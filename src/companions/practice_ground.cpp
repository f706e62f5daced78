#include "companions/practice_ground.h"

#include <algorithm>

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "engine/json/record.h"

namespace {

constexpr double lies = 90;      // s
constexpr float reach = 300;     // cm
constexpr float tolerance = 50;  // cm that the player may have walked meanwhile
constexpr float scattered = 70;  // cm around who left them
constexpr int carried = 1;       // the bag's window
constexpr int bagCells = 180, mostOfOne = 200;

}  // namespace

PracticeGround::PracticeGround(PracticeSession& server, PracticeWorld& world) : server(server), world(world) {
  world.OnDeath([this](const PracticeBeing& being) { Drop(being); });
  server.On("inventory", [this] { return WriteRecord(bag); });
  server.OnWorldAction("ground_pickup", [this](auto a) { return a.size() == 2 && PickUp(a[0], a[1]); });
  server.OnWorldAction("auto_pickup_tick", [this](auto) { return PickUpAll(); });
}

void PracticeGround::Drop(const PracticeBeing& being) {
  float angle = static_cast<float>(being.actor.id);
  for (int vnum : being.kind.leaves) {
    if (vnum == 0) continue;
    const Vec2 place = being.to + scattered * Vec2(std::cos(angle), std::sin(angle));
    things.push_back({.id = ++lastId, .vnum = vnum, .x = place.x, .y = place.y});
    world.After(lies,
                [this, id = lastId] { std::erase_if(things, [&](auto& thing) { return thing.id == id; }); });
    angle += 2;
  }
}

QzPickupServer200 PracticeGround::Settings() {
  return {.settingsKnown = true, .radius = static_cast<int>(reach), .batch = 1, .intervalMs = 100};
}

bool PracticeGround::Near(const QzGroundItem& thing, float distance) const {
  return glm::distance(Vec2(thing.x, thing.y), world.hero.Place()) <= distance;
}

bool PracticeGround::Take(const QzGroundItem& thing) {
  const int64_t vnum = thing.vnum;
  const auto same = std::ranges::find_if(
      bag.items, [&](const QzItemState& item) { return item.vnum == vnum && item.count < mostOfOne; });
  if (same != bag.items.end()) {
    ++same->count;
  } else {
    const int cell = static_cast<int>(bag.items.size());
    if (cell == bagCells) return false;
    bag.items.push_back({.window = carried, .cell = cell, .vnum = vnum, .count = 1});
  }
  ++bag.revision;
  return true;
}

bool PracticeGround::PickUp(int64_t id, int64_t vnum) {
  const auto thing = std::ranges::find(things, id, &QzGroundItem::id);
  if (thing == things.end() || thing->vnum != vnum || !world.hero.Acts())
    return server.Deny("[LC;Ez már nincs itt.;It isn't here any more.]");
  if (!Near(*thing, reach + tolerance)) return server.Deny("[LC;Túl messze van.;It is too far away.]");
  if (!Take(*thing)) return server.Deny("[LC;Megtelt a táskád.;Your bag is full.]");
  things.erase(thing);
  return true;
}

bool PracticeGround::PickUpAll() {
  if (!world.hero.Acts()) return false;
  std::erase_if(things, [&](const QzGroundItem& thing) { return Near(thing, reach) && Take(thing); });
  return true;
}
