#pragma once
#include <string>
#include <unordered_map>

#include "assets/effect_records.h"

using ItemEffects = std::unordered_map<std::string, QzItemFxEntry>;  // by "kind:id", or "kind:id:variant"

// What weapons, armour, auras and skills show on a player, document by document, in this order. Whatever is
// wrong throws.
void AddWornEffects(ItemEffects& effects, const std::string& text);
void AddWeaponModels(ItemEffects& effects, const std::string& text);
size_t AddWeaponParticles(ItemEffects& effects, const std::string& text);  // to those models; how many
void AddGlows(ItemEffects& effects, const std::string& text);
size_t AddSkillBuffs(ItemEffects& effects, const std::string& text);   // how many
void AddSeasonEffects(ItemEffects& effects, const std::string& text);  // may replace others
