/*
 * Keeps the things that lie on the ground, shows those in sight and moves them into the bags. They
 * come from deaths or from others through Lay, and leave by a timer, a single pickup or the pickup
 * of all in reach. Whether the latter reaches far is stored with the character and set in a
 * dialogue that an item opens.
 */
#include "companions/practice_ground.h"

#include <algorithm>

#include "companions/item_list.h"
#include "companions/practice_inventory.h"
#include "companions/practice_session.h"
#include "companions/practice_stories.h"
#include "companions/practice_world.h"

namespace {

constexpr double lies = 90;                    // s
constexpr float reach = 300, farReach = 2000;  // cm
// A single pickup therefore works up to 350 cm; the pickup of all does without the tolerance.
constexpr float tolerance = 50;                // cm that the player may have walked meanwhile
constexpr float scattered = 70;                // cm around who left them

struct PickupSettings {
  bool plusEnabled = false;
};

}  // namespace

const PartOfVillage<PracticeGround> added;

PracticeGround::PracticeGround(PracticeSession& session)
    : PracticeAddition(session), inventory(server.Get<PracticeInventory>()) {
  world.OnDeath([this](const PracticeBeing& being) { Drop(being); });
  server.OnWorldAction("ground_pickup", [this](auto a) { return a.size() == 2 && PickUp(a[0], a[1]); });
  server.OnWorldAction("auto_pickup_tick", [this](auto) { return PickUpAll(); });
  inventory.OnUse(practice_items::specialFunctions,
                  [this](int cell) { return inventory.Later({cell}, [this](auto&) { ShowSettings(); }); });
}

void PracticeGround::Drop(const PracticeBeing& being) {
  // The id serves as the starting angle in radians, so different beings scatter differently. Being
  // 5 leaves its things at 5, 7 and 9 radians on a circle of 70 cm.
  float angle = static_cast<float>(being.actor.id);
  for (int vnum : being.kind.leaves) {
    if (vnum == 0) continue;
    Lay(PracticeItemState(vnum), being.to + scattered * Vec2(std::cos(angle), std::sin(angle)));
    angle += 2;
  }
}

void PracticeGround::Lay(QzItemState item, Vec2 place) {
  // The parts in braces are evaluated in order, so the vnum is read before the item is moved away.
  things.push_back({{.id = ++lastId, .vnum = item.vnum, .x = place.x, .y = place.y}, std::move(item)});
  // Finds the thing by id, because places in the vector shift. If it was picked up before, nothing
  // is erased; ids go on after Enter, so an old timer can't hit a new thing.
  world.After(lies, [this, id = lastId] {
    std::erase_if(things, [&](const Thing& thing) { return thing.shown.id == id; });
  });
}

void PracticeGround::DescribeState(QzWorldSnapshot& state) const {
  for (const Thing& thing : things)
    if (world.InSight({thing.shown.x, thing.shown.y})) state.groundItems.push_back(thing.shown);
}

void PracticeGround::DescribeSystems(QzSystems& systems) const {
  systems.pickup = {.settingsKnown = true,
                    .plusEnabled = ReachesFar(),
                    .radius = static_cast<int>(ReachesFar() ? farReach : reach),
                    .batch = 1,
                    .intervalMs = 100};
}

// Hands out the stored setting itself, which is how the dialogue changes it.
bool& PracticeGround::ReachesFar() const { return server.OfCharacter<PickupSettings>().plusEnabled; }

// The only one lies as deep as on other servers, whose players know the way.
void PracticeGround::ShowSettings() {
  auto& stories = server.Get<PracticeStories>();
  const StoryChoice close{{"Bezárás", "Close"}};
  // The choices run after this method has returned, so they hold copies of `close` and of each
  // other; only the stories, which the server keeps, are held by reference.
  const auto pickup = [this, &stories, close] {
    stories.Say({.text = {"Felszedjük a távolabbi tárgyakat is?", "Shall we pick up what lies farther away?"},
                 .choices = {{{"Bekapcsolás", "Enable"}, [this] { ReachesFar() = true; }},
                             {{"Kikapcsolás", "Disable"}, [this] { ReachesFar() = false; }},
                             close}});
  };
  const auto more = [&stories, close, pickup] {
    stories.Say({.text = {"További lehetőségek", "Additional options"},
                 .choices = {{{"Autó tárgy felszedő", "Automatic item pickup"}, pickup}, close}});
  };
  stories.Say({.text = {"Speciális funkciók", "Special functions"},
               .choices = {{{"További lehetőségek", "Additional options"}, more}, close}});
}

bool PracticeGround::Near(const Thing& thing, float distance) const {
  return glm::distance(Vec2(thing.shown.x, thing.shown.y), world.hero.Place()) <= distance;
}

bool PracticeGround::Take(const Thing& thing) { return inventory.Own().Add(thing.item); }

bool PracticeGround::PickUp(int64_t id, int64_t vnum) {
  const auto thing = std::ranges::find(things, id, [](const Thing& each) { return each.shown.id; });
  // Id and vnum must both fit the thing that lies there.
  if (thing == things.end() || thing->shown.vnum != vnum || !world.hero.Acts())
    return server.Deny("[LC;Ez már nincs itt.;It isn't here any more.]");
  if (!Near(*thing, reach + tolerance)) return server.Deny("[LC;Túl messze van.;It is too far away.]");
  // With a full bag the thing stays on the ground.
  if (!Take(*thing)) return server.Deny("[LC;Megtelt a táskád.;Your bag is full.]");
  things.erase(thing);
  return true;
}

bool PracticeGround::PickUpAll() {
  if (!world.hero.Acts()) return false;
  const float distance = ReachesFar() ? farReach : reach;
  // Distance comes first, because Take already puts the item into the bag. What didn't fit returns
  // false and stays.
  std::erase_if(things, [&](const Thing& thing) { return Near(thing, distance) && Take(thing); });
  return true;
}
