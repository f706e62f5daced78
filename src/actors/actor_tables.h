#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>

#include "models/npc_motions.h"

struct QzDefendingBody;

using ActorPaths = std::unordered_map<int32_t, std::string>;  // folder of the model, by race

// What the catalogues tell of those who aren't players, besides the folders of their models. `root` is such a
// folder.
struct ActorTables {
  NpcMotions motions;
  std::unordered_set<int32_t> bindIdle;  // without a clip for waiting: they stand as they were made
  std::unordered_map<int32_t, std::string> remaps;       // other textures: "source=target", parted by "|"
  std::unordered_map<int32_t, int32_t> actorAliases267;  // whose looks the actors of the farms have
  std::unordered_map<int32_t, std::shared_ptr<const QzDefendingBody>> defenders;
  std::unordered_set<std::string> hurtModels;                  // folders with a clip for being hit
  std::map<std::pair<int32_t, std::string>, float> mountRuns;  // m/s, by mount and the folder of its model
  // What mounts do while their riders strike: clips by mount, motion and folder.
  std::map<std::tuple<int32_t, int, std::string>, std::string> mountStrikes;

  int32_t SourceActor267(int32_t id) const;  // the actor itself when it borrows nothing

  // None: it only has "wait.gr2".
  std::optional<QzNpcMotionPolicy::Entry> MotionOf(int32_t race, const std::string& root) const;
  bool BindIdle(int32_t race) const { return bindIdle.contains(SourceActor267(race)); }
  std::string RemapsOf(int32_t race) const;
  // Where it can be hit; none: nothing fits the model.
  const QzDefendingBody* TryDefending(int32_t race, const std::string& root) const;
  std::string TryReaction(const std::string& root) const;       // the clip; empty: there is none
  float BaseRun(int32_t mount, const std::string& root) const;  // m/s; of most mounts as of people on foot
  const std::string* MountStrike(int32_t mount, int motion, const std::string& root) const;  // none: its own
};

inline constexpr float footRun = 4.5f;  // m/s

std::string HurtClipIn(const std::string& root);
