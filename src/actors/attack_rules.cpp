/*
 * Rules of fighting that keep no state: each answer follows from the arguments alone. They cover
 * which weapon counts and how far it reaches, when to walk up to a target, how fast blows may
 * follow each other, and who fights in a monster's shape. Numbers out of range get a fallback
 * instead of an error.
 */
#include "actors/attack_rules.h"

#include <algorithm>

#include "actors/looks.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "models/motion_clock.h"
#include "models/weapon_types.h"
#include "session/world_document.h"

namespace {

constexpr int nearestRange = 100, farthestRange = 10'000;                 // cm
constexpr float usualReach = 2.8f, sureReach = 0.15f, farthestWalk = 35;  // m
constexpr int fastestAttack = 1100;                                       // percent
constexpr float inputInterval = 0.09f;                                    // s

bool ShootsBows(int race) { return race == 1 || race == 5; }

}  // namespace

int64_t QzCombatEquipment231::Weapon(const QzActorSnapshot& actor, bool actual) {
  return actual ? actor.equippedWeapon : Part(actor.parts, weaponPart);
}

float QzCombatEquipment231::Range(int centimetres, bool actual, int weaponSubtype, int race) {
  // Outside 100 to 10,000 cm the number is not believed: 150 gives 1.5 m, but 50 gives the usual
  // 2.8 m.
  const bool told = nearestRange <= centimetres && centimetres <= farthestRange;
  const float range = told ? static_cast<float>(centimetres) / 100 : usualReach;
  const bool shoots = weaponSubtype == bow && ShootsBows(race);
  // Where the real weapon is known, only a bow in the hands of a race that shoots reaches beyond
  // 2.8 m; a sword told as 500 cm is cut down to that.
  return actual && !shoots ? std::min(range, usualReach) : range;
}

bool QzCombatApproachPolicy::CanApproach(const Attack& attack) {
  using namespace ActorType;
  const bool wanted = attack.held && attack.enabled && !attack.manualMovement && !attack.farm;
  const bool possible = attack.own > 0 && attack.target > 0 && attack.own != attack.target && attack.alive &&
                        (attack.type == monster || attack.type == stone);
  // Walking goes on until 0.15 m inside the reach: with 2.8 m, from 35 m down to 2.65 m. Stopping
  // right at the edge would leave no margin for the blow.
  return wanted && possible && attack.reach > 0 && attack.distance > attack.reach - sureReach &&
         attack.distance <= farthestWalk;
}

bool QzCombatApproachPolicy::RemoteAction(int motionFunction) {
  using namespace MotionFunction;
  return motionFunction == attack || motionFunction == combo ||
         (firstSkill <= motionFunction && motionFunction <= lastSkill);
}

bool QzMountCombatClock::RateValid(float rate) { return rate >= slowestRate && rate <= fastestRate; }

float QzMountCombatClock::AttackRate(int attackSpeed) {
  // 150 percent gives 1.5; 0 or 1,101 gives 0.
  return 1 <= attackSpeed && attackSpeed <= fastestAttack ? static_cast<float>(attackSpeed) / 100 : 0;
}

float QzMountCombatClock::InputInterval(float rate) {
  // Only faster blows change the interval: a rate of 1.5 gives 0.06 s, while 0.8 or an invalid
  // rate keeps 0.09 s.
  return RateValid(rate) && rate >= 1 ? inputInterval / rate : inputInterval;
}

bool QzPolymorph245::Active(const QzActorSnapshot& actor) { return actor.race > playerRaces.last; }

bool QzPolymorph245::OriginalAttack(std::string_view clip) {
  return IsInFolder(clip, "actors/") && (clip.ends_with("/attack.gr2") || clip.ends_with("/attack1.gr2"));
}
