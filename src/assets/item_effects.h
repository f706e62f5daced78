#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/effect_records.h"

using ItemEffects = std::unordered_map<std::string, QzItemFxEntry>;  // by "kind:id", or "kind:id:variant"

// The classic glows, whose look depends on the weapon.
std::string_view GlowBone(int id, std::string_view variant);  // empty: there is no such glow
std::vector<std::string_view> GlowVariants(int id, int weaponSubtype);

// What weapons, armour, auras and skills show on a player, document by document, in this order. Whatever is
// wrong throws.
void AddWornEffects(ItemEffects& effects, const std::string& text);
void AddWeaponModels(ItemEffects& effects, const std::string& text);
size_t AddWeaponParticles(ItemEffects& effects, const std::string& text);  // to those models; how many
void AddGlows(ItemEffects& effects, const std::string& text);
size_t AddSkillBuffs(ItemEffects& effects, const std::string& text);   // how many
void AddSeasonEffects(ItemEffects& effects, const std::string& text);  // may replace others
