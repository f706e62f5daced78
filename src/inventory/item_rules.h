#pragma once
#include <cstdint>

#include "session/inventory_document.h"
#include "session/item_facts.h"

struct QzActorSnapshot;

// A thing, and what is known of it. What isn't known can do nothing.
struct KnownItem {
  const QzItemState* item = nullptr;
  const QzItemFact* fact = nullptr;
  explicit operator bool() const { return item && fact; }
};

// What can be done with things.
struct QzItemActionPolicyV149 {
  static int BulkLimit(int64_t vnum);  // of one request
  static bool CanBulk(const KnownItem& item);
  static bool Applicable(const KnownItem& tool);  // it is used on something else
  static bool CanApply(const KnownItem& tool, const KnownItem& target);
  static bool Equipment(const KnownItem& item);
  // What skills are read from.
  static constexpr int64_t skillBook = 50300, soulStone = 50513;
  static bool Read(int64_t vnum) { return vnum == skillBook || vnum == soulStone; }

  static int CharacterRace(const QzActorSnapshot& player);  // whatever it has turned into
};

// Stones go into the sockets of weapons and armour.
struct QzStoneApplyV193 {
  static constexpr int none = 0, silver = 1, gold = 2, broken = 28960;  // sockets; others hold that stone

  static bool Stone(const KnownItem& item);
  static bool Owner(const KnownItem& item);                              // it may have sockets
  static bool Empty(const KnownItem& item);                              // one of its sockets is
  static int Socket(const KnownItem& stone, const QzItemState& target);  // that takes it; -1: none does
  static bool CanTarget(const KnownItem& stone, const KnownItem& target);
};

struct QzBonusApplyV159 {
  static bool WeaponRoll(int64_t vnum);  // it changes one bonus of a weapon
  static bool Tool(const KnownItem& item);
  static bool CanTarget(const KnownItem& tool, const KnownItem& target);

  // Which of a weapon's bonuses a roll will change, from 1; 0: the player chooses; -1: none.
  static int Plan(int64_t tool, const QzItemState& target);
  static bool Choice(int plan, int slot);
  static int32_t Fingerprint(const QzItemState& item);  // of what a roll may change
};
