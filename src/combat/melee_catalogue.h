#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/melee_records.h"
#include "combat/incoming_catalogue.h"

// What is known of strikes and of those who can be hit. Filled at the start, for the whole run.
struct MeleeTables {
  std::vector<QzSweepClip> sweptClips;
  std::unordered_map<std::string, QzDefendingBody> sweptBodies;  // by the folder of the model
  QzIncomingCatalogueV154 incoming;

  const QzSweepClip* FindClip(std::string_view file) const;                   // none: there is no such strike
  const QzSweepClip* FirstStrike(int race, int subtype, bool mounted) const;  // of a combo
};

// All of these check the whole document before they change the tables; whatever is wrong is an ArgumentError.
void AddSweptCombat(MeleeTables& tables, const std::string& text);
void AddOriginalDefenders(MeleeTables& tables, const std::string& text);
void AddMissingDefenders(MeleeTables& tables, const std::string& text);

struct QzSweptCombat {
  static QzSweepData Parse(const std::string& text);
  static Vec3 RootAt(const QzSweepClip& clip, float t);  // how far it has carried who strikes, m
  // How far ahead it touches a body of that radius, m.
  static float ForwardReach(const QzSweepClip& clip, float defenderRadius, float extra);
};
