#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>

struct ItemInfo {
  std::string name;
  std::string icon;  // content path
  std::string type;  // such as "WEAPON"
};

// The tables that start-up fills and that stay for the whole run.
struct Catalogues {
  std::unordered_map<int64_t, ItemInfo> items;
  std::unordered_map<int32_t, std::string> actorPaths;  // folder of the model, by race
};
