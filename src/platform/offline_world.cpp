/*
 * Builds a fixed world in memory and has the game load it in place of one from a server. Offline
 * shapes it by the launch flags, hands it over as game.state and waits until loading ends.
 * OfflineUiFixtures then supplies skills and items, and for the appearance probe writes into that
 * same state, so it needs Offline to have set it.
 */
#include "platform/offline_world.h"

#include "core/world_load.h"
#include "engine/base/log.h"
#include "game/game.h"
#include "platform/interaction_probe.h"
#include "platform/platform.h"
#include "session/inventory_document.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "world/map.h"

namespace {

constexpr int64_t epoch = 777;
using namespace ActorType;
constexpr int skillCount = 6;
constexpr int wornWeaponCell = 3469;

// The main actor must be set here, as the functions below dereference it unchecked. The others
// stand 450 to 600 units away from it, and each id is used once; AddAttachments goes on with 5.
QzWorldSnapshot FixedWorld() {
  QzWorldSnapshot world{.stage = "playing", .worldEpoch = epoch, .level = 75};
  world.main = {.id = 1, .race = 0, .type = player, .x = 969600, .y = 274800, .name = "Morv-próba"};
  world.main->parts = {0, 19, 0, 0, 0, 0};
  world.main->hp = world.main->maxHp = 45000;
  world.main->mp = world.main->maxMp = 4000;
  world.main->moveSpeed = 150;
  world.actors = {
      {.id = 2, .race = 101, .type = monster, .x = 970050, .y = 274800, .name = "Vadkutya", .level = 1},
      {.id = 3, .race = 20016, .type = npc, .x = 969150, .y = 274800, .name = "Kovács", .level = 1},
      {.id = 4, .race = 8001, .type = stone, .x = 969600, .y = 275400, .name = "Kelvorkő", .level = 1},
  };
  return world;
}

void AddAttachments(QzWorldSnapshot& world) {
  QzActorSnapshot& main = *world.main;
  main.mountVnum = 20203;
  main.parts[4] = 85001;
  main.parts[5] = 62101;
  main.alignmentKnown = true;
  main.alignment = 220000000;
  world.actors.push_back(
      {.id = 5, .race = 34001, .type = npc, .x = 969850, .y = 274550, .name = "Kispet grafikai próba"});
}

// Replaces the whole of parts and the mount, so with both probes on it overrides those from
// AddAttachments, while the alignment stays.
void DressUp(QzActorSnapshot& main) {
  main.name = "Öltözetpróba · offline";
  main.parts = {2515, 54909, 0, 60063, 121, 62161};
  main.mountVnum = 18937;
  main.shiningKnown = true;
  main.shining = {18019, 0, 0, 0, 0};
}

// Clears the other actors because their fixed positions belong to the old place.
void MoveAlone(QzWorldSnapshot& world, float x, float y) {
  world.main->x = x;
  world.main->y = y;
  world.actors.clear();
}

std::string Said(bool yes) { return yes ? "True" : "False"; }

}  // namespace

Routine OfflineWorld::Offline() {
  const LaunchFlags& flags = game.platform->launch;
  QzWorldSnapshot world = FixedWorld();
  if (flags.attachmentProbe) AddAttachments(world);
  if (flags.appearanceProbe) DressUp(*world.main);
  // The appearance probe wins when both flags are set. Either move also removes the actor that
  // AddAttachments put in.
  if (flags.appearanceProbe)
    MoveAlone(world, 590294, 109311);
  else if (flags.milgyoProbe)
    MoveAlone(world, 553650, 67250);
  game.offline = true;
  // The world is moved away here, so changes to it must come before this line.
  game.state = std::make_shared<QzWorldSnapshot>(std::move(world));
  game.worldLoad->StartWhenWanted();
  while (game.Loading()) co_await NextFrame();
  // Loading can end without a usable map; then neither the start is logged nor the probe begun.
  if (!game.map || !game.map->Ready) co_return;
  LogInfo("QZ_MORV_OFFLINE_WORLD_STARTED attachments=" + Said(flags.attachmentProbe) +
          " appearance=" + Said(flags.appearanceProbe));
  if (flags.interactionProbe) game.StartRoutine(InteractionProbeV182(game));
}

void OfflineWorld::OfflineUiFixtures() {
  QzSkills skills;
  for (int id = 1; id <= skillCount; ++id) skills.skills.push_back({.id = id, .level = 1, .canUse = true});
  game.StandInDocuments().skills = std::make_shared<const QzSkills>(std::move(skills));
  // The item in wornWeaponCell has vnum 19, the same number as parts[1] in FixedWorld.
  game.StandInDocuments().inventory = std::make_shared<const QzInventory>(QzInventory{
      .revision = 1,
      .items = {{.window = ItemWindow::carried, .cell = wornWeaponCell, .vnum = 19, .count = 1},
                {.window = ItemWindow::carried, .cell = 2, .vnum = 71304, .count = 1}},
  });
  LogInfo("QZ_MORV_OFFLINE_UI_FIXTURES rendering_only=1 real_inventory=0");
  if (!game.platform->launch.appearanceProbe) return;
  // The 18937 here is the mountVnum that DressUp set.
  game.state->affects = {
      {515, 19, 50, -1}, {515, 40, 25, -1}, {221, 109, 18937, -1}, {19, 19, 12, 600000}, {534, 0, 4, -1}};
}
