#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/json/json_type.h"
#include "session/told_id.h"

// The state of the session as the server last reported it. Positions are centimetres in the server's world,
// angles degrees, ages and durations milliseconds.
//
// Events repeat in several documents; their serials grow, so that each is shown once.

struct QzActorPath {
  bool known = false;
  bool easeOut = false;  // slower towards the end
  double fromX = 0, fromY = 0, toX = 0, toY = 0;
  double ageMs = 0;  // already spent on the way when the document was made
  int durationMs = 0;
};

// Values of QzActorSnapshot::type.
namespace ActorType {
inline constexpr int monster = 0, npc = 1, stone = 2, player = 6;
}

struct QzActorSnapshot {
  ToldId id = 0;               // in this world
  ToldId playerId = 0;         // of a player, the same in all worlds; else 0
  int64_t equippedWeapon = 0;  // item number, 0 when none
  bool gmKnown = false, gm = false;
  bool pvpEligible257 = false;
  int pvpRelation257 = 0;  // between the own character and this one
  int pkMode257 = 0;
  bool affectsKnown = false;
  std::vector<uint32_t> affectFlags;  // bits 0..31, then 32..63; what lies beyond is clear
  bool arenaKnown = false;
  int arenaTop = 0, arenaSolo = 0, arenaSquad = 0;
  int race = 0;  // class of a player, number of any other; selects the model
  bool baseRaceKnown = false;
  int baseRace = 0;  // while a transformation shows another race
  int type = ActorType::monster;
  float x = 0, y = 0;
  float angle = 0;
  bool dead = false, pushed = false;
  int deathAgeMs = 0;
  std::string name;
  int level = 0;
  uint32_t mountVnum = 0;  // 0 on foot
  std::vector<int> parts;  // looks: 0 armour, 1 weapon, 3 hair, 4 wings, 5 aura
  bool shiningKnown = false;
  std::vector<int> shining;  // one glow for each equipment slot
  std::optional<QzActorPath> path;
  int actionSerial = 0;
  int moveFunc = 0, moveArg = 0, moveDuration = 0, moveRemainingMs = 0;
  int64_t hp = 0, maxHp = 0, mp = 0, maxMp = 0;
  int64_t alignment = 0;
  bool alignmentKnown = false;
  int language = 0;
  int clientLanguage = 0;
  int moveSpeed = 0, attackSpeed = 0;  // in percent of the usual one
};

struct QzCharacterSlot {
  bool vipKnown = false, vipActive = false;
  int slot = 0;
  int level = 0;
  int race = 0;
  int armor = 0, hair = 0, sash = 0, aura = 0;
  int x = 0, y = 0;
  int strength = 0, vitality = 0, dexterity = 0, intelligence = 0;
  uint32_t mountVnum = 0, petVnum = 0, costumeArmor = 0, costumeHair = 0, costumeWeapon = 0;
  ToldId id = 0;
  int64_t playMinutes = 0;
  std::string name, guild;
};

struct QzDeletionState {
  std::string status;  // "pending" and "uncertain" lock the selection
  int slot = 0;
  ToldId id = 0;
};

struct QzSelectionState233 {
  int schema = 0;  // 233, or the record doesn't count
  int socket = 0, revision = 0, refreshAttempts = 0;
  int attempt235 = 0;    // counts the attempts to create a character
  int rejection235 = 0;  // the attempt that the server rejected
  bool ready = false;
  bool creating = false;
  bool refreshing = false;  // a character was created and the list is read again
  std::string reason;
};

struct QzCharacterStats {
  int64_t vitality = 0, intelligence = 0, strength = 0, dexterity = 0;
  int64_t exp = 0, nextExp = 0;
  int64_t attackMin = 0, attackMax = 0, defense = 0;
  int64_t attackSpeed = 0, moveSpeed = 0;
};

struct QzCharacterPending {
  std::string kind;  // empty or "none": nothing is pending
  int id = 0;
};

struct QzCharacterInfo {
  int revision = 0;
  int statPoints = 0, skillPoints = 0;  // not spent yet
  bool ready = false;
  std::vector<bool> canAllocate;  // one for each stat; of any other length than four it allows nothing
  QzCharacterStats stats;
  QzCharacterPending pending;
};

struct QzVitals {
  bool known = false;
  int64_t stamina = 0, maxStamina = 0, pirateCoins = 0;
};

struct QzAffect {
  int type = 0;
  int apply = 0;  // the bonus that it gives
  int64_t value = 0;
  int64_t remainingMs = 0;  // -1: no end
};

struct QzGroundItem {
  ToldId id = 0;
  int64_t vnum = 0;
  float x = 0, y = 0;
};

struct QzActorMotionSnapshot {
  ToldId serial = 0;
  ToldId actor = 0;
  int func = 0, arg = 0;
  int64_t ageMs = 0;
};

struct QzDamageEvent {
  ToldId serial = 0;
  ToldId victim = 0;
  int64_t value = 0;
  int64_t ageMs = 0;
  int flags = 0;  // 2 poison, 4 or 8 missed, 32 critical
  float x = 0, y = 0;
  bool positionKnown = false;
};

struct QzPointEffectEvent {
  ToldId serial = 0;
  ToldId actor = 0;
  int point = 0;
  int ageMs = 0;
};

struct QzGradeEffect267 {
  ToldId serial = 0;
  ToldId actor = 0;
  int tier = 0;  // 1..5
  int ageMs = 0;
};

struct QzGatherEvent222 {
  ToldId serial = 0;
  ToldId from = 0, to = 0;
  int type = 0;  // 1 makes an orb
  int ageMs = 0;
  float x = 0, y = 0;
};

struct QzPushEvent223 {
  ToldId serial = 0;
  ToldId victim = 0;
  float distance = 0;
  int duration = 0;
  int ageMs = 0;
};

struct QzPotionSoundEvent {
  ToldId serial = 0;
  ToldId actor = 0;
  int type = 0;  // 1..4 sound
  int ageMs = 0;
};

// A push that the client is asked to carry out.
struct QzPendingPush {
  ToldId victim = 0;
  float x = 0, y = 0;
  float dx = 0, dy = 0;  // for each centimetre
  float distance = 0;
};

struct QzWorldSnapshot {
  std::string stage;
  std::string message;  // for the player, in the stage "error"
  std::string notice;
  int64_t gold = 0;
  std::vector<QzCharacterSlot> characters;
  QzDeletionState deletion;
  QzSelectionState233 selection233;
  bool testOnly = false;
  ToldId worldEpoch = 0;  // a new one starts a world load
  ToldId positionRevision = 0;
  int level = 0;
  ToldId targetVid = 0, pendingTargetVid = 0;  // 0 when none
  bool targetHpKnown = false;
  int64_t targetHp = 0;  // in percent
  QzCharacterInfo character;
  QzVitals vitals;
  std::vector<QzAffect> affects;
  bool ownSkillBuffsKnown = false;
  std::vector<int> activeSkillBuffs;
  std::optional<QzActorSnapshot> main;  // the own actor; holds over an entry of the same id in `actors`
  std::vector<QzActorSnapshot> actors;
  std::vector<QzGroundItem> groundItems;
  std::vector<QzActorMotionSnapshot> actorMotionEvents;
  std::vector<QzDamageEvent> damageEvents;
  std::vector<QzPointEffectEvent> pointEffectEvents;
  std::vector<QzGradeEffect267> gradeEffectEvents267;
  std::vector<QzGatherEvent222> gatherEvents222;
  std::vector<QzPushEvent223> pushEvents223;
  std::vector<QzPotionSoundEvent> potionSoundEvents;
  std::vector<QzPendingPush> pushRequests;
};

extern template struct JsonTypeOf<QzWorldSnapshot>;  // described once, in documents.cpp
