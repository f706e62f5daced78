/*
 * Pictures groups of made-up characters with their clothes, weapons, mounts, wings and glows. For
 * each group, by day and at dusk, SaveAttirePictures has Assemble replace the actors in the
 * world's snapshot, lets them settle, places the camera and passes the picture to the album. A new
 * group needs only an entry in the table.
 */
#include "gallery/attire.h"

#include "actors/actors.h"
#include "assets/fixed_effects.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "gallery/album.h"
#include "gallery/tripod.h"
#include "gallery/world.h"
#include "game/game.h"
#include "session/world_document.h"

namespace {

constexpr int64_t first = 300;  // id
constexpr int sword = 19, horse = 20203, festiveHorse = 18937, sleigh = 31327, wolf = 20261, fox = 34001;
constexpr int emberDragon = 20156, stormDragon = 20475, wanderer = 20460;
constexpr int gala = 2515, cap = 60063, sabre = 54909;

struct Someone {
  int race;
  std::vector<int> parts;  // 0 clothes, 1 weapon, 3 hair, 4 wings, 5 aura
  uint32_t mount = 0;
  std::vector<int> glows{};
  bool isPet = false;
};

struct Group {
  const char* name;
  float apart;         // m
  Vec3 place, target;  // of the camera
  float facing;        // degrees
  std::vector<Someone> people;
};
const Group groups[]{
    {"riders",
     3.2f,
     {1.5f, 3.0f, 10.5f},
     {0.5f, 1.2f, 0},
     25,
     {{0, {0, sword}, horse}, {3, {gala, 0, 0, cap}, festiveHorse}, {1, {0}, wolf}, {4, {0, sword}, sleigh}}},
    {"dragon-riders",
     4.6f,
     {2.5f, 3.4f, 12.5f},
     {0.5f, 1.5f, 0},
     30,
     {{0, {0, sword}, emberDragon}, {1, {0}, stormDragon}, {3, {gala, 0, 0, cap}, wanderer}}},
    {"worn",
     1.9f,
     {0, 2.0f, 7.6f},
     {0, 1.0f, 0},
     8,
     {{0, {gala, sabre, 0, cap}, 0, {18019}},
      {1, {gala, 0, 0, cap}},
      {2, {0, sword, 0, 0, 85001}},
      {3, {0, 0, 0, 0, 0, 62101}},
      {4, {0, sword}, 0, {weaponGlows.first + 1, armourGlows.first + 4}},
      {fox, {}, 0, {}, true}}},
    {"wings",
     2.4f,
     {0.5f, 2.3f, 7.2f},
     {0, 1.2f, 0},
     190,
     {{0, {0, 0, 0, 0, 85001}},
      {1, {0, 0, 0, 0, 85121}},
      {7, {0, 0, 0, 0, 85200}},
      {2, {0, 0, 0, 0, 0, 62161}}}}};

void Assemble(QzMorvGame& game, const Group& group, int64_t id) {
  QzWorldSnapshot& state = *game.state;
  state.actors.clear();
  // Centres the row on the player's x: four riders 3.2 apart stand from -4.8 to 4.8.
  float x = -group.apart * static_cast<float>(group.people.size() - 1) / 2;
  for (const Someone& someone : group.people) {
    QzActorSnapshot& actor = state.actors.emplace_back();
    actor.id = id++;
    actor.type = someone.isPet ? ActorType::npc : ActorType::player;
    actor.race = someone.race;
    actor.parts = someone.parts;
    // The table's lists stop at the last part that matters; the rest become 0.
    actor.parts.resize(6);
    actor.mountVnum = someone.mount;
    actor.shiningKnown = true;
    actor.shining = someone.glows;
    // The snapshot counts in hundredths of a metre, so -4.8 becomes -480. The row stands 200, or 2
    // m, away along y.
    actor.x = state.main->x + x * 100;
    actor.y = state.main->y + 200;
    actor.angle = group.facing;
    x += group.apart;
  }
}

}  // namespace

void SaveAttirePictures(Engine& engine, Album& album) {
  constexpr double frame = 0.1;  // s
  constexpr int settling = 30;   // frames
  QzMorvGame& game = VisitVillage(engine);
  Tripod& tripod = engine.scene.AddNode("tripod").Add<Tripod>(game);
  // A fixed length makes the settling last 30 x 0.1 = 3 s of game time, however fast the machine
  // is.
  engine.clock.SetFrameLength(frame);
  int64_t id = first;
  // The player's own figure would otherwise stand in the scene.
  game.actors->Own()->node->SetActive(false);
  for (const Group& group : groups)
    for (const auto& [time, hour] : {std::pair{"day", 10}, {"dusk", 19}}) {
      using namespace std::chrono;
      // Today's midnight plus the hour, so the time of day doesn't depend on when the gallery
      // runs.
      engine.clock.SetUtc(floor<days>(engine.clock.UtcNow()) + hours(hour));
      // Each scene gets fresh ids, 310 to 313 for the riders by day and 320 to 323 at dusk, so
      // nobody is taken for someone from the scene before. A group of more than ten would break
      // this.
      Assemble(game, group, id += 10);
      for (int i = 0; i < settling; ++i) engine.Frame();
      // The camera gets a frame of its own to take its place, before Save passes the one that is
      // pictured.
      tripod.Stand(group.place, group.target);
      engine.Frame();
      album.Save(engine, group.name + std::string("-") + time);
    }
}
