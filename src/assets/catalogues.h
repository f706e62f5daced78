#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/effect_records.h"
#include "engine/base/math.h"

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

// What the treasury sells for pirate points.
struct QzTreasuryOffer {
  int id = 0;        // of the item
  int category = 0;  // 1 mounts, 2 outfits, 3 hair, 4 weapon costumes, 5 weapons
  int price = 0;
  std::string name, icon, kind;
};

struct QzTreasuryCatalogue {
  int schema = 0;
  std::vector<QzTreasuryOffer> offers;
};

// Wings that were made for one race.
struct QzWingBinding267 {
  int id = 0, race = 0;
  int bones = 0;
  std::string model, remap;
  std::string sourceSha256;
  float animationSeconds = 0;
};
struct QzWingCatalogue267 {
  int schema = 0;
  std::vector<QzWingBinding267> entries;
};

// What an item of the season is called.
struct QzSeasonName259 {
  int id = 0;
  std::string hu, en;
};

// The tables that start-up fills, in the order of `QzMorvGame::ReadCatalogues`, and that stay for the whole
// run.
struct Catalogues {
  std::unordered_map<int32_t, std::string> mobNames;
  std::unordered_map<int32_t, std::string> actorPaths;  // folder of the model, by race

  std::unordered_map<int64_t, ItemInfo> items;
  std::unordered_map<int64_t, int> itemHeights;  // 1 to 3 cells; most items aren't here
  std::vector<QzTreasuryOffer> treasury;

  std::unordered_map<std::string, Appearance> appearances;  // "W:id" of a weapon, else "kind:side:id"
  std::unordered_map<int32_t, int32_t> bodyShapes;          // by item; the newer ones
  std::vector<std::array<int64_t, 3>> shapes;               // of the others: first item, how many more, shape
  std::unordered_map<int32_t, int32_t> starterShapes;       // by what a new character may choose

  std::unordered_map<int32_t, std::string> skillNames;
  std::unordered_map<int32_t, float> skillDurations;  // s
  std::unordered_map<int32_t, SkillIcon> skillIcons;
  std::unordered_map<std::string, int32_t> skillMotions;  // skills by two fields that name their motion

  std::unordered_map<int32_t, Appearance> wings;
  std::unordered_map<std::string, Appearance> fittedWings267;  // "id:race"; they go before the others
  std::unordered_map<std::string, Appearance> seasonWings259;  // the same, of the season
  std::unordered_map<int32_t, std::string> auras;              // their effects
  std::unordered_map<int32_t, QzSeasonName259> seasonNames259;

  std::vector<QzSkillFxEvent> skillEffects;                    // of skills that have no bank
  std::unordered_map<int, QzSkillBankEntryV128> skillBanks;    // by SkillBankKey
  std::unordered_map<int, QzPointEffectSpec> pointEffects;     // by the kind of point, 1 or 2
  std::unordered_map<std::string, QzItemFxEntry> itemEffects;  // "kind:id", or "kind:id:variant"

  int StarterShape(int64_t item) const;  // 0: a new character can't choose it
};

inline std::string WingKey(int32_t item, int race) {
  return std::to_string(item) + ':' + std::to_string(race);
}

// The plain tables. Rows of another shape are passed over.
void ReadMobNames(Catalogues& tables, std::string_view text);
void ReadActors(Catalogues& tables, std::string_view text);
void ReadAppearances(Catalogues& tables, std::string_view text);
void ReadShapes(Catalogues& tables, std::string_view text);
void ReadSkills(Catalogues& tables, std::string_view text);  // throws at a broken icon
void ReadWings(Catalogues& tables, std::string_view text);
void ReadAuras(Catalogues& tables, std::string_view text);

// These throw at the first fault.
void LoadWings267(Catalogues& tables, const std::string& text);
void LoadStarterChoices(Catalogues& tables, std::string_view text);
