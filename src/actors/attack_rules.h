#pragma once
#include <cstdint>
#include <string_view>

struct QzActorSnapshot;

// The weapon of a fighter, and how far it reaches.
struct QzCombatEquipment231 {
  // `actual`: it is known what is really held; else the looks tell.
  static int64_t Weapon(const QzActorSnapshot& actor, bool actual);
  static float Range(int centimetres, bool actual, int weaponSubtype, int race);  // m
};

// What somebody does, by the number in a motion event.
namespace MotionFunction {
inline constexpr int attack = 2, combo = 3, firstSkill = 128, lastSkill = 255;
}

struct QzCombatApproachPolicy {
  // Who attacks, and whom. The distance and the reach are m.
  struct Attack {
    bool held = false, enabled = false, manualMovement = false, farm = false;
    int64_t own = 0, target = 0;
    bool alive = false;
    int type = 0;
    float distance = 0, reach = 0;
  };
  static bool CanApproach(const Attack& attack);  // walks there before striking
  static bool RemoteAction(int motionFunction);   // of others: an attack, a combo or a skill
};

// How fast blows come. A rate of 1 is the usual one.
struct QzMountCombatClock {
  static bool RateValid(float rate);
  static float AttackRate(int attackSpeed);  // 0: there is none
  static float InputInterval(float rate);    // s until the next attack may be asked for
};

// A player who was turned into a monster.
struct QzPolymorph245 {
  static bool Active(const QzActorSnapshot& actor);
  static bool OriginalAttack(std::string_view clip);  // one that a monster may have
};
