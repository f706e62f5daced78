/*
 * Simulates a small world around one player: beings that roam, hunt, practise or follow, and the
 * harm, rewards and talks between them and the player. LetLive drives it: it runs the callbacks
 * that are due, then lets each being whose time has come decide what to do. What happens is
 * recorded through Happens as short-lived events with one shared serial, and the Describe
 * overloads copy state and events into documents without moving anything on. Delayed effects keep
 * an id or a copy, not a pointer, because a being may die, return under another id or move within
 * the vector before they are due.
 */
#include "companions/practice_world.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/find.h"

namespace {

constexpr double noticeStays = 8;  // s
constexpr size_t mostEvents = 30;
constexpr double corpseLies = 8;                       // s
constexpr float sight = 100'000;                       // cm; maps lie farther from each other
constexpr float leash = 2500;                          // cm from home, where beasts give up
constexpr float guarded = 2000;                        // cm around a stone
// The distance walked to must stay below the reach, or a hunter would arrive and still be too far
// away to bite.
constexpr float biteReach = 140, biteDistance = 118;   // cm
constexpr double lookAgain = 0.3;                      // s until a hunter follows its prey's new place
constexpr double biteMeets = 0.45, blowMeets = 0.3;    // s from their beginning
constexpr int attacks = 2, strikes = 3, casts = 128;   // functions of such motions
constexpr int firstCombo = 14, combos = 4;             // arguments of strikes
constexpr double practicePause = 2.5;                  // s
constexpr float watched = 3000;                        // cm from the player, in which others practise
constexpr float earshot = 500;                         // cm
constexpr float heel = 260, lost = 2500, aside = 150;  // cm from the player; of who follows
constexpr int bow = 2009, bell = 5009;
constexpr int emotions = 5;
constexpr int experienceOrb = 1, levelPoint = 1;  // types of events

}  // namespace

double PracticeWorld::Now() const { return clock.Now(); }
int64_t PracticeWorld::UnixTime() const {
  return std::chrono::floor<std::chrono::seconds>(clock.UtcNow()).time_since_epoch().count();
}

// Pending callbacks and recent events are dropped so that nothing from an earlier stay befalls
// this one, while serials and lastEvent run on. Ids continue from the player's: with player id 100
// and 6 villagers, nextId becomes 107.
void PracticeWorld::Enter(const QzCharacterSlot& character) {
  hero.Enter(character);
  target = afar = 0;
  later.Clear();
  happened = {};
  Notice("[LC;Üdv a gyakorlófaluban!;Welcome to the practice village!]");
  beings = Villagers(hero.Actor().id + 1, Now());
  nextId = hero.Actor().id + 1 + std::ssize(beings);
}

void PracticeWorld::Leave(QzCharacterSlot& character) {
  hero.Leave(character);
  beings.clear();
}

// Beings and pending callbacks stay, since all maps share one list and differ only by distance;
// just the target and the distant partner are let go.
void PracticeWorld::Travel(Vec2 place) {
  hero.Travel(place);
  target = afar = 0;
}

bool PracticeWorld::InSight(Vec2 place) const { return glm::distance(place, hero.Place()) < sight; }

void PracticeWorld::Notice(std::string text) {
  notice = std::move(text);
  noticed = Now();
}

// The list is capped but the numbers are not: after the 31st event it holds 2 to 31, and the
// revision is 31.
void PracticeWorld::Tell(std::string event, std::vector<std::string> arguments) {
  if (events.size() == mostEvents) events.erase(events.begin());
  events.push_back({++lastEvent, std::move(event), std::move(arguments)});
}

void PracticeWorld::LetLive() {
  // Callbacks come before the loop because they may add or remove beings, which would invalidate
  // its iteration.
  later.LetHappen();
  hero.LetRest();
  for (PracticeBeing& being : beings) {
    // A being normally waits for its next time, but a calm beast breaks off the wait as soon as
    // the player comes into its sight. An angry one keeps to its pace, or it would bite on every
    // call.
    if (Now() >= being.next || Notices(being)) Decide(being);
    if (hero.Acts() && being.Greets(hero.Place(), Now())) Greet(being);
  }
}

// In another way each time.
void PracticeWorld::Greet(const PracticeBeing& being) {
  // The gesture is 1 to 5, taken from the shared serial before this event raises it: serials at 7
  // give 3.
  Happens(
      happened.emotions,
      {.actor = being.actor.id, .target = hero.Actor().id, .id = static_cast<int>(1 + serials % emotions)});
}

void PracticeWorld::Decide(PracticeBeing& being) {
  // The dead get here only when the time set in Die is over, as Notices refuses them. The new id
  // keeps a pending bite of the old life from finding the returned being.
  if (being.actor.dead) being.Return(nextId++);
  if (being.kind.practises) return Practise(being);
  if (being.kind.follows) return Follow(being);
  being.angry = Hunts(being);
  if (being.angry)
    Hunt(being);
  else
    being.Roam(Now());
}

// Somebody to hunt, whatever it is about.
bool PracticeWorld::Notices(const PracticeBeing& being) const {
  return !being.actor.dead && !being.angry && Hunts(being);
}

bool PracticeWorld::Hunts(const PracticeBeing& being) const {
  // The leash runs from the beast's home to the player, not between the two. Once angry it needs
  // no sight: with the player 2400 cm from its home it hunts on, at 2600 it gives up.
  if (!being.Fights() || !hero.Acts() || glm::distance(being.home, hero.Place()) > leash) return false;
  return being.angry || glm::distance(being.Place(Now()), hero.Place()) < being.kind.sight;
}

void PracticeWorld::Hunt(PracticeBeing& being) {
  const Vec2 way = hero.Place() - being.Place(Now());
  if (glm::length(way) < biteReach) return Bite(being);
  // The way is at least biteReach long here, so normalizing it never divides by zero. The goal
  // lies on the beast's side of the player.
  being.WalkTo(hero.Place() - glm::normalize(way) * biteDistance, Now());
  being.next = Now() + lookAgain;
}

void PracticeWorld::Bite(PracticeBeing& being) {
  being.Stop(Now());
  being.Turn(hero.Place());
  being.next = Now() + being.kind.bitePause;
  Happens(happened.motions, {.actor = being.actor.id, .func = attacks});
  // Everything is checked again when the bite meets: a beast that died or was sent away is not
  // found, and a player who got out of reach is spared.
  After(biteMeets, [this, id = being.actor.id] {
    const PracticeBeing* biter = Find(id);
    if (biter && hero.Acts() && glm::distance(biter->to, hero.Place()) < biteReach)
      HurtHero(chance.Whole(biter->kind.harm / 2, biter->kind.harm));
  });
}

// On the stone, which takes no harm from it. Each does what their weapon is for.
void PracticeWorld::Practise(PracticeBeing& being) {
  // Set before the early return, so that without a living stone or a player nearby it simply tries
  // again after the pause.
  being.next = Now() + practicePause;
  const auto* stone = FindIf(beings, [&](const PracticeBeing& other) {
    return other.kind.type == ActorType::stone && !other.actor.dead;
  });
  if (!stone || glm::distance(being.to, hero.Place()) > watched) return;
  const QzActorSnapshot &actor = being.actor, &victim = stone->actor;
  being.Turn(stone->to);
  if (being.Weapon() == bell) return Happens(happened.motions, {.actor = actor.id, .func = casts + 1});
  if (being.Weapon() == bow) {
    Happens(happened.motions, {.actor = actor.id, .func = attacks});
    Happens(happened.arrows, {.shooter = actor.id, .target = victim.id, .x = stone->to.x, .y = stone->to.y});
    return;
  }
  // The counter picks the combo in turn, from 14 to 17: blow 5 gives 14 + 5 % 4 = 15. It also
  // serves as the attack's serial.
  const int blow = ++being.walks;
  Happens(happened.motions, {.actor = actor.id, .func = strikes, .arg = firstCombo + blow % combos});
  // Owner and epoch are the player's, though the attacker's place is that of the one who
  // practises.
  QzHitEventV170 hit{.owner = hero.Actor().id, .worldEpoch = hero.Epoch(), .victim = victim.id};
  hit.attackSerial = blow;
  hit.race = victim.race;
  hit.type = victim.type;
  hit.hittingType = 1;
  hit.attackerX = being.to.x;
  hit.attackerY = being.to.y;
  hit.x = stone->to.x;
  hit.y = stone->to.y;
  // The hit is captured by value, so it is told even if the stone is gone by then; it gets its
  // event serial only at that moment.
  After(blowMeets, [this, hit] { Happens(happened.hits, hit); });
}

// At heel, and never under the player's feet.
void PracticeWorld::Follow(PracticeBeing& being) {
  being.next = Now() + lookAgain;
  // Home moves along with the player because Describe shows beings by their home; otherwise a
  // companion would vanish after a journey.
  being.home = hero.Place();
  const Vec2 way = hero.Place() - being.Place(Now());
  // Beyond 2500 cm it is set beside the player at once, beyond 260 it walks, and nearer it stays.
  // From 400 cm away it walks 250, to stop 150 short. The division is safe from zero, as away
  // exceeds heel there.
  const float away = glm::length(way);
  if (away > lost)
    being.from = being.to = hero.Place() + Vec2(aside, 0);
  else if (away > heel)
    being.WalkTo(hero.Place() - way / away * aside, Now());
}

// Adding may move the whole vector, so pointers and references to beings do not outlast this call;
// the id returned does.
int64_t PracticeWorld::Join(PracticeBeing companion) {
  companion.actor.id = nextId++;
  companion.home = hero.Place();
  companion.from = companion.to = hero.Place() + Vec2(aside, 0);
  companion.Turn(hero.Place());
  beings.push_back(std::move(companion));
  return beings.back().actor.id;
}

void PracticeWorld::SendAway(int64_t id) {
  if (target == id) target = 0;
  std::erase_if(beings, [id](const PracticeBeing& being) { return being.actor.id == id; });
}

PracticeBeing* PracticeWorld::Find(int64_t id) {
  return FindIf(beings,
                [&](const PracticeBeing& being) { return being.actor.id == id && !being.actor.dead; });
}

std::vector<int64_t> PracticeWorld::Named(std::string_view name) const {
  std::vector<int64_t> ids;
  for (const PracticeBeing& being : beings)
    if (being.actor.name == name && !being.actor.dead) ids.push_back(being.actor.id);
  return ids;
}

std::vector<int64_t> PracticeWorld::Foes(Vec2 place, float distance) {
  std::vector<std::pair<float, int64_t>> near;
  for (const PracticeBeing& being : beings) {
    const float away = glm::distance(being.Place(Now()), place);
    if (being.Mortal() && !being.actor.dead && away <= distance) near.emplace_back(away, being.actor.id);
  }
  // Pairs sort by distance first and by id where distances are equal.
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

// With a sight of 0 the distance test in Hunts never succeeds, but a beast that is hurt still gets
// angry and fights back. Beings added later are not affected.
void PracticeWorld::Tame(int race) {
  for (PracticeBeing& being : beings)
    if (being.kind.race == race) being.kind.sight = 0;
}

void PracticeWorld::HurtHero(int harm) {
  // Parried first, so that the number shown is the harm actually passed on to the player's life.
  harm = hero.Parry(harm);
  TellHarm(hero.Actor(), hero.Place(), harm, 0);
  hero.TakeLife(harm);
}

void PracticeWorld::Hurt(PracticeBeing& being, int harm, int flags) {
  // The full harm is told even if less life is left: 80 against 30 shows 80 and leaves 0. Death
  // returns early, so Crack only sees stones with life left.
  TellHarm(being.actor, being.Place(Now()), harm, flags);
  being.actor.hp = std::max<int64_t>(0, being.actor.hp - harm);
  if (being.actor.hp == 0) return Die(being);
  if (being.kind.type == ActorType::stone) Crack(being);
  if (being.Fights() && !being.angry) being.Anger(Now());
}

// The more of its life is gone, the thicker is its smoke; it bursts with each quarter.
void PracticeWorld::Crack(PracticeBeing& stone) {
  constexpr uint32_t smoke[] = {0, 1 << 1, 1 << 4, 1 << 7};  // affects
  const int64_t lost = stone.kind.life - stone.actor.hp;
  // Integer division gives the quarter: with 400 of 1000 lost, 1600 / 1000 = 1. As some life is
  // left, lost stays below the whole and the index ends at 3. The same quarter again changes
  // nothing and calls nobody.
  const std::vector<uint32_t> affects{smoke[4 * lost / stone.kind.life], 0};
  if (affects == stone.actor.affectFlags) return;
  stone.actor.affectFlags = affects;
  Happens(happened.motions, {.actor = stone.actor.id, .func = attacks});
  CallHelp(stone);
}

// One beast more comes each time, unless all are tame.
void PracticeWorld::CallHelp(const PracticeBeing& stone) {
  // Foes lists only the living, so Find cannot return null here. The nearest calm, untamed beast
  // is angered and the search ends.
  for (const int64_t id : Foes(stone.to, guarded))
    if (PracticeBeing& beast = *Find(id); beast.Fights() && beast.kind.sight > 0 && !beast.angry)
      return beast.Anger(Now());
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
  Earn(being.kind.experience);
  // Last, when the being is marked dead and its experience is credited; Find no longer returns it
  // to these callbacks.
  for (const auto& follows : deaths) follows(being);
}

// The higher one stands, the more it is worth: an hour's fights lead to the highest levels.
void PracticeWorld::Earn(int64_t experience) {
  const QzActorSnapshot& player = hero.Actor();
  // A being worth 50 gives 1500 to a player of level 30. The effect is shown only if Gain reports
  // true.
  if (hero.Gain(experience * player.level))
    Happens(happened.points, {.actor = player.id, .point = levelPoint});
}

bool PracticeWorld::Target(int64_t id) {
  // An unknown or dead id leaves the former target in place.
  if (id != 0 && !Find(id)) return false;
  target = id;
  return true;
}

bool PracticeWorld::Reaches(const PracticeBeing& being, float distance) const {
  // The distant partner counts as near at any distance until another talk, a journey or a new
  // entry replaces it.
  return being.actor.id == afar || glm::distance(being.Place(Now()), hero.Place()) <= distance;
}

bool PracticeWorld::TalkTo(int64_t id) {
  PracticeBeing* being = Find(id);
  if (!being || being->kind.type != ActorType::npc || !hero.Acts() ||
      glm::distance(being->Place(Now()), hero.Place()) > earshot)
    return false;
  afar = 0;
  being->Turn(hero.Place());
  return Begin(*being);
}

bool PracticeWorld::TalkFromAfar(int64_t id) {
  PracticeBeing* being = Find(id);
  if (!being || !hero.Acts()) return false;
  afar = id;
  return Begin(*being);
}

bool PracticeWorld::Begin(PracticeBeing& partner) {
  for (const auto& follows : talks) follows(partner);
  return true;
}

void PracticeWorld::Describe(QzWorldSnapshot& state) const {
  hero.Describe(state);
  for (const PracticeBeing& being : beings) {
    // A corpse stays visible for corpseLies seconds, though its return may take longer.
    if (!InSight(being.home) || (being.actor.dead && Now() > being.died + corpseLies)) continue;
    state.actors.push_back(being.Look(Now()));
    // Whole percent, rounded down: 45 of 200 gives 22.
    if (being.actor.id == target) state.targetHp = 100 * being.actor.hp / being.actor.maxHp;
  }
  state.targetVid = target;
  state.targetHpKnown = target != 0;
  state.damageEvents = happened.damage.Tell(Now());
  state.actorMotionEvents = happened.motions.Tell(Now());
  state.gatherEvents222 = happened.gathers.Tell(Now());
  state.pointEffectEvents = happened.points.Tell(Now());
  state.potionSoundEvents = happened.potions.Tell(Now());
  state.gradeEffectEvents267 = happened.grades.Tell(Now());
  state.pushEvents223 = happened.pushes.Tell(Now());
  if (Now() < noticed + noticeStays) state.notice = notice;
}

void PracticeWorld::Describe(QzSystems& systems) const {
  systems.emoteEvents = happened.emotions.Tell(Now());
  systems.events = events;
  systems.revision = lastEvent;
}

void PracticeWorld::Describe(QzSkills& skills) const {
  skills.projectiles = happened.arrows.Tell(Now());
  skills.contacts = happened.hits.Tell(Now());
}
