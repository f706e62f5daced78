#include "companions/practice_world.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/math.h"

namespace {

constexpr float freeDistance = 400;                    // that a player may walk between two moves, cm
constexpr double movePause = 0.05;                     // s
constexpr double welcome = 8;                          // s
constexpr double legTime = 6;                          // s between two walks of those who roam
constexpr double turn = 2.4;                           // between two of their places around home, radians
constexpr double turning = 0.4;                        // s that they take to look where they will walk
constexpr float walkingSpeed = 450;                    // cm/s at a speed of 100
constexpr int sword = 19, dagger = 1009, bell = 5009;  // items
using namespace ActorType;

struct Villager {
  QzActorSnapshot actor;
  float roams = 0;  // as far from home, cm
};

// `x` and `y` from the middle of the village, cm.
Villager Someone(int64_t id, int type, int race, std::string name, float x, float y, int weapon = 0,
                 float roams = 0) {
  Villager someone{{.id = id, .playerId = type == player ? 100 + id : 0, .race = race, .type = type}, roams};
  someone.actor.x = villageX + x;
  someone.actor.y = villageY + y;
  someone.actor.angle = glm::degrees(std::atan2(-x, -y));  // towards the square
  someone.actor.name = std::move(name);
  someone.actor.level = 1;
  if (type == player) someone.actor.parts = {0, weapon, 0, 0, 0, 0};
  someone.actor.hp = someone.actor.maxHp = 100;
  someone.actor.moveSpeed = someone.actor.attackSpeed = 100;
  return someone;
}

// People on the square, and what lives in the meadow before the stream.
const std::vector<Villager>& Villagers() {
  static const std::vector villagers{
      Someone(2, npc, 20016, "Kovács", -900, -500),
      Someone(10, npc, 9004, "Bori", 1150, -650),
      Someone(11, npc, 9010, "Kalmár", -1050, 350),
      Someone(3, player, 1, "Lili", 500, -400, dagger, 400),
      Someone(4, player, 2, "Bence", 0, 750, sword, 400),
      Someone(9, player, 3, "Anna", 900, 300, bell),
      Someone(5, monster, 101, "Vadkutya", 1500, 3500, 0, 400),
      Someone(6, monster, 101, "Vadkutya", -1500, 3600, 0, 400),
      Someone(7, monster, 101, "Vadkutya", -600, 4100, 0, 400),
      Someone(8, stone, 8001, "Kelvorkő", 400, 3900),
  };
  return villagers;
}

// Everybody has a place for each leg of their way, so that they walk alike in every run.
QzActorSnapshot Roaming(const Villager& villager, double now) {
  QzActorSnapshot actor = villager.actor;
  if (villager.roams <= 0) return actor;
  const double time = now + 1.7 * static_cast<double>(actor.id);  // not all at once
  const double leg = std::floor(time / legTime), legAge = time - leg * legTime;
  const auto place = [&](double number) {
    const double angle = number * turn + static_cast<double>(actor.id);
    return Vec2(actor.x, actor.y) + villager.roams * Vec2(std::cos(angle), std::sin(angle));
  };
  const Vec2 from = place(leg), to = place(leg + 1), way = to - from;
  const double walkTime = glm::length(way) / walkingSpeed, age = std::min(legAge, walkTime);
  const Vec2 here = from + way * static_cast<float>(age / walkTime);
  actor.path = {.known = true, .fromX = from.x, .fromY = from.y, .toX = to.x, .toY = to.y};
  actor.path->ageMs = age * 1000;
  actor.path->durationMs = static_cast<int>(walkTime * 1000);
  // Each way leads off from the last one at the same angle.
  const double turned = turn * std::max(0.0, 1 - (legTime - legAge) / turning);
  actor.angle = glm::degrees(std::atan2(way.x, way.y) - static_cast<float>(turned));
  actor.x = here.x;
  actor.y = here.y;
  return actor;
}

}  // namespace

void PracticeWorld::Enter(const QzCharacterSlot& character) {
  open = false;
  ++epoch;
  target = 0;
  main = {.id = 1, .playerId = character.id, .equippedWeapon = sword, .race = character.race, .type = player};
  main.x = static_cast<float>(character.x);
  main.y = static_cast<float>(character.y);
  main.name = character.name;
  main.level = character.level;
  main.parts = {0, sword, 0, 0, 0, 0};
  main.hp = main.maxHp = 760;
  main.mp = main.maxMp = 260;
  main.moveSpeed = 150;
  main.attackSpeed = 100;
  entered = clock.Now();
}

void PracticeWorld::Leave(QzCharacterSlot& character) {
  open = false;
  character.x = static_cast<int>(main.x);
  character.y = static_cast<int>(main.y);
  main = {};
}

bool PracticeWorld::Target(int id) {
  const auto& all = Villagers();
  if (id != 0 && std::ranges::none_of(all, [&](const Villager& each) { return each.actor.id == id; }))
    return false;
  target = id;
  return true;
}

std::string_view PracticeWorld::Refusal(int x, int y, float angle) const {
  if (!open) return "not_ready";
  if (!std::isfinite(angle)) return "invalid";
  if (clock.Now() < lastMove + movePause) return "rate";
  if (std::hypot(static_cast<float>(x) - main.x, static_cast<float>(y) - main.y) > freeDistance)
    return "step";
  return "";
}

QzMoveReceipt PracticeWorld::Move(int x, int y, float angle) {
  const std::string_view refusal = Refusal(x, y, angle);
  if (refusal.empty()) {
    main.x = static_cast<float>(x);
    main.y = static_cast<float>(y);
    main.angle = angle;
    lastMove = clock.Now();
  }
  QzMoveReceipt receipt{.known = main.id > 0, .accepted = refusal.empty(), .serial = ++moves};
  receipt.reason = refusal.empty() ? "accepted" : refusal;
  receipt.worldEpoch = epoch;
  receipt.id = main.id;
  receipt.x = static_cast<int>(main.x);
  receipt.y = static_cast<int>(main.y);
  return receipt;
}

QzMovementWindow PracticeWorld::Window() const {
  QzMovementWindow window{.known = main.id > 0, .ready = open, .worldEpoch = epoch, .id = main.id};
  window.x = static_cast<int>(main.x);
  window.y = static_cast<int>(main.y);
  window.limitCm = freeDistance;
  return window;
}

void PracticeWorld::Describe(QzWorldSnapshot& state) const {
  state.worldEpoch = epoch;
  state.level = main.level;
  state.main = main;
  for (const Villager& villager : Villagers()) state.actors.push_back(Roaming(villager, clock.Now()));
  state.targetVid = target;
  state.targetHpKnown = target != 0;
  state.targetHp = target != 0 ? 100 : 0;
  if (open && clock.Now() < entered + welcome)
    state.notice = "[LC;Üdv a gyakorlófaluban!;Welcome to the practice village!]";
}
