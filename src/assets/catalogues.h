#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/math.h"

class QzMorvNativeAssets;

struct ItemInfo {
  std::string name;
  std::string icon;  // content path
  std::string type;  // such as "WEAPON"
};

struct Appearance {
  std::string file;       // of the model
  std::string overrides;  // other textures for it
  int side = 0;
};

struct SkillIcon {
  std::string file;
  Rect crop;  // pixels from the upper left
};

// The tables that start-up fills and that stay for the whole run. Rows of another shape are passed over.
struct Catalogues {
  std::unordered_map<int32_t, std::string> mobNames;
  std::unordered_map<int32_t, std::string> actorPaths;  // folder of the model, by race
  std::unordered_map<int64_t, ItemInfo> items;
  std::unordered_map<std::string, Appearance> appearances;  // "W:id" of a weapon, else "kind:side:id"
  std::vector<std::array<int64_t, 3>> shapes;

  std::unordered_map<int32_t, std::string> skillNames;
  std::unordered_map<int32_t, float> skillDurations;  // s
  std::unordered_map<int32_t, SkillIcon> skillIcons;
  std::unordered_map<std::string, int32_t> skillMotions;  // skills by two fields that name their motion

  std::unordered_map<int32_t, Appearance> wings;
  std::unordered_map<int32_t, std::string> auras;  // their effects

  // Begins anew each time. Throws when a file is missing.
  void Load(QzMorvNativeAssets& assets);

 private:
  void ReadActors(QzMorvNativeAssets& assets);
  void ReadItems(QzMorvNativeAssets& assets);
  void ReadAppearances(QzMorvNativeAssets& assets);
  void ReadSkills(QzMorvNativeAssets& assets);
  void ReadAttachments(QzMorvNativeAssets& assets);
  void LoadItemIconsV069(QzMorvNativeAssets& assets);
};
