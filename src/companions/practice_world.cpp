#include "companions/practice_world.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"

namespace {

constexpr double welcome = 8;                         // s
constexpr double corpseLies = 8;                      // s
constexpr float leash = 2500;                         // cm from home, where beasts give up
constexpr float biteReach = 180, biteDistance = 130;  // cm
constexpr double lookAgain = 0.3;                     // s until a hunter follows its prey's new place
constexpr double biteMeets = 0.3;                     // s from a bite's beginning
constexpr int attacks = 2;                            // the function of such a motion
constexpr int experienceOrb = 1, levelPoint = 1;      // types of events

}  // namespace

double PracticeWorld::Now() const { return clock.Now(); }

void PracticeWorld::Enter(const QzCharacterSlot& character) {
  hero.Enter(character);
  target = 0;
  later.Clear();
  happened = {};
  entered = Now();
  beings = Villagers(hero.Actor().id + 1, Now());
  nextId = hero.Actor().id + 1 + std::ssize(beings);
}

void PracticeWorld::Leave(QzCharacterSlot& character) {
  hero.Leave(character);
  beings.clear();
}

void PracticeWorld::LetLive() {
  later.LetHappen();
  hero.LetRest();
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
  if (!being.Fights() || !hero.Acts() || glm::distance(being.home, hero.Place()) > leash) return false;
  return being.angry || glm::distance(being.Place(Now()), hero.Place()) < being.kind.sight;
}

void PracticeWorld::Hunt(PracticeBeing& being) {
  const Vec2 way = hero.Place() - being.Place(Now());
  if (glm::length(way) < biteReach) return Bite(being);
  being.WalkTo(hero.Place() - glm::normalize(way) * biteDistance, Now());
  being.next = Now() + lookAgain;
}

void PracticeWorld::Bite(PracticeBeing& being) {
  being.Stop(Now());
  being.Turn(hero.Place());
  being.next = Now() + being.kind.bitePause;
  Happens(happened.motions, {.actor = being.actor.id, .func = attacks});
  After(biteMeets, [this, id = being.actor.id] {
    const PracticeBeing* biter = Find(id);
    if (biter && hero.Acts() && glm::distance(biter->to, hero.Place()) < biteReach)
      HurtHero(chance.Whole(biter->kind.harm / 2, biter->kind.harm));
  });
}

PracticeBeing* PracticeWorld::Find(int64_t id) {
  const auto found = std::ranges::find_if(
      beings, [&](const PracticeBeing& being) { return being.actor.id == id && !being.actor.dead; });
  return found != beings.end() ? &*found : nullptr;
}

std::vector<int64_t> PracticeWorld::Foes(Vec2 place, float distance) {
  std::vector<std::pair<float, int64_t>> near;
  for (const PracticeBeing& being : beings) {
    const float away = glm::distance(being.Place(Now()), place);
    if (being.Mortal() && !being.actor.dead && away <= distance) near.emplace_back(away, being.actor.id);
  }
  std::ranges::sort(near);
  std::vector<int64_t> ids;
  for (const auto& [away, id] : near) ids.push_back(id);
  return ids;
}

void PracticeWorld::TellHarm(const QzActorSnapshot& victim, Vec2 place, int harm, int flags) {
  QzDamageEvent event{.victim = victim.id, .value = harm, .flags = flags, .x = place.x, .y = place.y};
  event.positionKnown = true;
  Happens(happened.damage, event);
}

void PracticeWorld::HurtHero(int harm) {
  TellHarm(hero.Actor(), hero.Place(), harm, 0);
  hero.TakeLife(harm);
}

void PracticeWorld::Hurt(PracticeBeing& being, int harm, int flags) {
  TellHarm(being.actor, being.Place(Now()), harm, flags);
  being.actor.hp = std::max<int64_t>(0, being.actor.hp - harm);
  if (being.actor.hp == 0) return Die(being);
  if (!being.Fights() || being.angry) return;
  being.angry = true;
  being.next = Now();
}

void PracticeWorld::Die(PracticeBeing& being) {
  being.Stop(Now());
  being.actor.dead = true;
  being.died = Now();
  being.next = Now() + being.kind.returns;
  if (target == being.actor.id) target = 0;
  const QzActorSnapshot& player = hero.Actor();
  Happens(happened.gathers,
          {.from = being.actor.id, .to = player.id, .type = experienceOrb, .x = being.to.x, .y = being.to.y});
  if (hero.Gain(being.kind.experience)) Happens(happened.points, {.actor = player.id, .point = levelPoint});
  for (const auto& follows : deaths) follows(being);
}

bool PracticeWorld::Target(int64_t id) {
  if (id != 0 && !Find(id)) return false;
  target = id;
  return true;
}

void PracticeWorld::Describe(QzWorldSnapshot& state) const {
  hero.Describe(state);
  for (const PracticeBeing& being : beings) {
    if (being.actor.dead && Now() > being.died + corpseLies) continue;
    state.actors.push_back(being.Look(Now()));
    if (being.actor.id == target) state.targetHp = 100 * being.actor.hp / being.actor.maxHp;
  }
  state.targetVid = target;
  state.targetHpKnown = target != 0;
  state.damageEvents = happened.damage.Tell(Now());
  state.actorMotionEvents = happened.motions.Tell(Now());
  state.gatherEvents222 = happened.gathers.Tell(Now());
  state.pointEffectEvents = happened.points.Tell(Now());
  if (Now() < entered + welcome)
    state.notice = "[LC;Üdv a gyakorlófaluban!;Welcome to the practice village!]";
}
