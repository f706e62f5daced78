#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <unordered_map>

#include "actors/npc_motions.h"

using ActorPaths = std::unordered_map<int32_t, std::string>;  // folder of the model, by race

// What the catalogues tell of those who aren't players, besides the folders of their models.
struct ActorTables {
  NpcMotions motions;
  std::unordered_map<int32_t, std::string> remaps;       // other textures: "source=target", parted by "|"
  std::unordered_map<int32_t, int32_t> actorAliases267;  // whose looks the actors of the farms have

  int32_t SourceActor267(int32_t id) const;  // the actor itself when it borrows nothing
  // `root`: the folder of its model. None: it only has "wait.gr2".
  std::optional<QzNpcMotionPolicy::Entry> MotionOf(int32_t race, const std::string& root) const;
  std::string RemapsOf(int32_t race) const;
};
