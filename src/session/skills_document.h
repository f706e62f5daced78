#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/json/json_type.h"
#include "session/told_id.h"

struct QzSkill {
  int id = 0, level = 0, grade = 0;
  bool canUse = false, canUpgrade = false, canRead = false, active = false;
  std::string useReason, upgradeReason;  // why it is refused
  int64_t remainingMs = 0;               // of the cooldown
  ToldId target = 0;
};

// A bow shot.
struct QzArrowEvent {
  ToldId serial = 0;
  ToldId shooter = 0;
  ToldId target = 0;  // 0 when none
  int64_t ageMs = 0;
  float x = 0, y = 0;  // the aimed point, in centimetres
  bool mounted = false;
};

// A contact of another attacker's strike.
struct QzHitEventV170 {
  ToldId serial = 0;
  ToldId owner = 0;
  ToldId worldEpoch = 0;
  ToldId victim = 0;
  int attackSerial = 0;
  int group = 0;           // 0..7
  int race = 0, type = 0;  // of the victim
  int hittingType = 0;
  int ageMs = 0;
  float attackerX = 0, attackerY = 0, x = 0, y = 0;  // in centimetres
};

struct QzTrainingBranch {
  int group = 0;  // 1 or 2
  std::vector<int> skills;
};

struct QzTrainingState {
  bool offered = false;
  bool canSelect = false;
  int pending = 0;     // above 0 while a choice is being processed
  std::string result;  // "timeout", "loading", "rejected" or another
  std::vector<QzTrainingBranch> branches;
};

struct QzSkills {
  int readerKind207 = 0;    // 1 skill book, 2 soul stone
  int readerSerial207 = 0;  // another one whenever the reader should open
  ToldId worldEpoch = 0;
  int revision = 0, characterRevision = 0;
  int group = 0;  // the combat branch, 0 when none
  int skillPoints = 0;
  int castSerial = 0, castId = 0, castRemainingMs = 0, castAgeMs = 0, castDurationMs = 0, castGrade = 0;
  int actionX = 0, actionY = 0;  // in centimetres
  int meleeSerial = 0, meleeAgeMs = 0, meleeSubtype = 0;
  int attackRangeCm = 0;
  bool ready = false;
  bool meleeRanged = false;
  float actionAngle = 0;  // in degrees
  float meleeRate = 0;    // how fast the strike's clip plays
  std::string meleeClip;  // empty between strikes
  std::vector<QzSkill> skills;
  std::vector<QzArrowEvent> projectiles;
  std::vector<QzHitEventV170> contacts;
  QzTrainingState training;
  std::vector<QzSkill> readerSupports207;  // what a skill book may train
};

extern template struct JsonTypeOf<QzSkills>;  // described once, in documents.cpp
