#include "companions/practice_world.h"

#include <cmath>

#include "engine/base/clock.h"

namespace {

constexpr float freeDistance = 400;                   // that a player may walk between two moves, cm
constexpr double movePause = 0.05;                    // s
constexpr double welcome = 8;                         // s
constexpr double corpseLies = 8;                      // s
constexpr float leash = 2500;                         // cm from home, where beasts give up
constexpr float biteReach = 180, biteDistance = 130;  // cm
constexpr double lookAgain = 0.3;                     // s until a hunter follows its prey's new place
constexpr double biteMeets = 0.3;                     // s from a bite's beginning
constexpr int attacks = 2;                            // the function of such a motion
constexpr int weapons[] = {19, 1009, 19, 5009};       // items, by class: swords, daggers and a bell

}  // namespace

double PracticeWorld::Now() const { return clock.Now(); }

void PracticeWorld::Enter(const QzCharacterSlot& character) {
  open = false;
  ++epoch;
  target = 0;
  busyUntil = 0;
  later.Clear();
  happened = {};
  const int weapon = weapons[static_cast<size_t>(character.race % 4)];
  main = {.id = 1, .playerId = character.id, .equippedWeapon = weapon, .race = character.race};
  main.type = ActorType::player;
  main.x = static_cast<float>(character.x);
  main.y = static_cast<float>(character.y);
  main.name = character.name;
  main.level = character.level;
  main.parts = {0, weapon, 0, 0, 0, 0};
  main.hp = main.maxHp = 760;
  main.mp = main.maxMp = 260;
  main.moveSpeed = 150;
  main.attackSpeed = 100;
  entered = Now();
  beings = Villagers(main.id + 1, Now());
  nextId = main.id + 1 + std::ssize(beings);
}

void PracticeWorld::Leave(QzCharacterSlot& character) {
  open = false;
  character.x = static_cast<int>(main.x);
  character.y = static_cast<int>(main.y);
  main = {};
  beings.clear();
}

void PracticeWorld::LetLive() {
  later.LetHappen();
  for (PracticeBeing& being : beings)
    if (Now() >= being.next) Decide(being);
}

void PracticeWorld::Decide(PracticeBeing& being) {
  if (being.actor.dead) {  // another one comes
    being.actor.id = nextId++;
    being.actor.dead = being.angry = false;
    being.actor.hp = being.kind.life;
    being.from = being.to = being.home;
  }
  being.angry = Hunts(being);
  if (being.angry)
    Hunt(being);
  else
    being.Roam(Now());
}

bool PracticeWorld::Hunts(const PracticeBeing& being) const {
  if (!being.Fights() || !Acts() || glm::distance(being.home, PlayerPlace()) > leash) return false;
  return being.angry || glm::distance(being.Place(Now()), PlayerPlace()) < being.kind.sight;
}

void PracticeWorld::Hunt(PracticeBeing& being) {
  const Vec2 way = PlayerPlace() - being.Place(Now());
  if (glm::length(way) < biteReach) return Bite(being);
  being.WalkTo(PlayerPlace() - glm::normalize(way) * biteDistance, Now());
  being.next = Now() + lookAgain;
}

void PracticeWorld::Bite(PracticeBeing& being) {
  being.WalkTo(being.Place(Now()), Now());  // it stops
  being.Turn(PlayerPlace());
  being.next = Now() + being.kind.bitePause;
  Happens(happened.motions, {.actor = being.actor.id, .func = attacks});
  later.After(biteMeets, [this, id = being.actor.id] {
    const PracticeBeing* biter = Find(id);
    if (biter && Acts() && glm::distance(biter->to, PlayerPlace()) < biteReach)
      HurtPlayer(chance.Whole(biter->kind.harm / 2, biter->kind.harm));
  });
}

PracticeBeing* PracticeWorld::Find(int64_t id) {
  const auto found = std::ranges::find_if(
      beings, [&](const PracticeBeing& being) { return being.actor.id == id && !being.actor.dead; });
  return found != beings.end() ? &*found : nullptr;
}

void PracticeWorld::TakeLife(QzActorSnapshot& victim, Vec2 place, int harm, int flags) {
  QzDamageEvent event{.victim = victim.id, .value = harm, .flags = flags, .x = place.x, .y = place.y};
  event.positionKnown = true;
  Happens(happened.damage, event);
  victim.hp = std::max<int64_t>(0, victim.hp - harm);
  victim.dead = victim.hp == 0;
}

void PracticeWorld::HurtPlayer(int harm) {
  TakeLife(main, PlayerPlace(), harm, 0);
  if (main.dead) died = Now();
}

void PracticeWorld::Hurt(PracticeBeing& being, int harm, int flags) {
  TakeLife(being.actor, being.Place(Now()), harm, flags);
  if (being.actor.dead) {
    being.WalkTo(being.Place(Now()), Now());
    being.died = Now();
    being.next = Now() + being.kind.returns;
    if (target == being.actor.id) target = 0;
  } else if (being.Fights() && !being.angry) {
    being.angry = true;
    being.next = Now();
  }
}

// The player rises on the square.
bool PracticeWorld::Restart() {
  if (!open || !main.dead) return false;
  main.dead = false;
  main.hp = main.maxHp / 2;
  main.x = villageX;
  main.y = villageY;
  ++jumps;
  return true;
}

void PracticeWorld::Put(Vec2 place, float angle) {
  main.x = place.x;
  main.y = place.y;
  main.angle = angle;
}

bool PracticeWorld::Target(int64_t id) {
  if (id != 0 && !Find(id)) return false;
  target = id;
  return true;
}

std::string_view PracticeWorld::Refusal(int x, int y, float angle) const {
  if (!Window().ready) return "not_ready";
  if (!std::isfinite(angle)) return "invalid";
  if (Now() < lastMove + movePause) return "rate";
  if (glm::distance(Vec2(x, y), PlayerPlace()) > freeDistance) return "step";
  return "";
}

QzMoveReceipt PracticeWorld::Move(int x, int y, float angle) {
  const std::string_view refusal = Refusal(x, y, angle);
  if (refusal.empty()) {
    Put({x, y}, angle);
    lastMove = Now();
  }
  QzMoveReceipt receipt{.known = main.id > 0, .accepted = refusal.empty(), .serial = ++moves};
  receipt.reason = refusal.empty() ? "accepted" : refusal;
  receipt.worldEpoch = epoch;
  receipt.id = main.id;
  receipt.positionRevision = jumps;
  receipt.x = static_cast<int>(main.x);
  receipt.y = static_cast<int>(main.y);
  return receipt;
}

QzMovementWindow PracticeWorld::Window() const {
  QzMovementWindow window{.known = main.id > 0, .ready = Acts() && Now() >= busyUntil, .worldEpoch = epoch};
  window.id = main.id;
  window.positionRevision = jumps;
  window.x = static_cast<int>(main.x);
  window.y = static_cast<int>(main.y);
  window.limitCm = freeDistance;
  return window;
}

void PracticeWorld::Describe(QzWorldSnapshot& state) const {
  state.worldEpoch = epoch;
  state.positionRevision = jumps;
  state.level = main.level;
  state.main = main;
  if (main.dead) state.main->deathAgeMs = static_cast<int>((Now() - died) * 1000);
  for (const PracticeBeing& being : beings) {
    if (being.actor.dead && Now() > being.died + corpseLies) continue;
    state.actors.push_back(being.Look(Now()));
    if (being.actor.id == target) state.targetHp = 100 * being.actor.hp / being.actor.maxHp;
  }
  state.targetVid = target;
  state.targetHpKnown = target != 0;
  state.damageEvents = happened.damage.Tell(Now());
  state.actorMotionEvents = happened.motions.Tell(Now());
  if (open && Now() < entered + welcome)
    state.notice = "[LC;Üdv a gyakorlófaluban!;Welcome to the practice village!]";
}
