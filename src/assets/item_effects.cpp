/*
 * Fills one map of effects from several catalogue documents, checking entries before they are
 * stored under "kind:id" or "kind:id:variant". The order of the calls matters: AddWeaponParticles
 * completes weapons that must already be in the map, and AddSeasonEffects overwrites an equal key
 * where the other functions throw. GlowBone and GlowVariants need no map; they tell which classic
 * glows an id can have, and AddGlows checks its entries against GlowBone.
 */
#include "assets/item_effects.h"

#include <algorithm>
#include <set>

#include "assets/content_path.h"
#include "assets/fixed_effects.h"
#include "engine/base/errors.h"
#include "engine/base/find.h"
#include "engine/json/record.h"
#include "engine/text/pattern.h"
#include "engine/text/unicode.h"
#include "engine/text/utf8.h"

namespace {

constexpr size_t mostEntries = 1024, mostMeshes = 8, mostLayers = 32;
constexpr size_t longestParticles = 524'288;  // UTF-16 units

std::string KeyOf(const QzItemFxEntry& entry) { return entry.kind + ':' + std::to_string(entry.id); }
std::string VariantKeyOf(const QzItemFxEntry& entry) { return KeyOf(entry) + ':' + entry.variant; }

// emplace leaves an existing entry as it was, so a duplicate throws without changing the map.
void Add(ItemEffects& effects, const std::string& key, const QzItemFxEntry& entry) {
  if (!effects.emplace(key, entry).second) throw DuplicateKeyError(key);
}

bool HasLayers(const std::vector<int>& loopLayers) {
  return !loopLayers.empty() && loopLayers.size() <= mostLayers;
}

// Catalogues name a hand by what it holds.
std::string_view PartOf(std::string_view bone) {
  if (bone == rightHand) return "PART_WEAPON";
  if (bone == leftHand) return "PART_WEAPON_LEFT";
  return bone;
}

bool IsGlow(const QzItemFxEntry& entry) {
  // Empty for an unknown id as well as for a variant that the id doesn't have, so one test rejects
  // both.
  const std::string_view bone = GlowBone(entry.id, entry.variant);
  // visualIndex counts from the start of the id's own range: 65002 needs 2, and 65103 needs 3.
  const int first = armourGlows.Contains(entry.id) ? armourGlows.first : weaponGlows.first;
  return !bone.empty() && entry.kind == "shining" && entry.bone == PartOf(bone) &&
         entry.visualIndex == entry.id - first && IsInFolder(entry.particles, glowFolder) &&
         HasLayers(entry.loopLayers) && entry.meshes.size() <= mostMeshes;
}

bool IsBuff(const QzItemFxEntry& entry) {
  // The id is the skill's, and the flag must be the one paired with it: skill 4 needs 15.
  const auto* buff = FindIn(skillBuffs, entry.id, &SkillBuff::skill);
  return entry.kind == "skill" && buff && entry.flag == buff->flag &&
         IsInFolder(entry.particles, buffFolder) && HasLayers(entry.loopLayers) &&
         entry.meshes.size() <= mostMeshes;
}

// The prefix is tested first because substr throws if the text is shorter than the folder.
bool SeasonFxFile259(std::string_view file, std::string_view folder, std::string_view ending) {
  return file.starts_with(seasonFolder) &&
         IsHashed(file.substr(seasonFolder.size()), folder, fileDigits, {ending});
}

bool IsSeasonEffect(const QzItemFxEntry& entry) {
  // The bone is compared under its own name here, not as a PART_ name as in IsGlow. A bow glows in
  // the left hand, the other forms in the right.
  const bool glow = entry.kind == "shining" && IsInAny(seasonGlows, entry.id) && entry.normalizedWeapon &&
                    std::ranges::find(weaponForms, entry.variant) != weaponForms.end() &&
                    entry.bone == (entry.variant == "bow" ? leftHand : rightHand);
  const bool aura = entry.kind == "aura" && IsInAny(seasonAuras, entry.id) && entry.bone == auraBone;
  // Layers, particles and meshes may all be empty here, whereas glows and buffs need particles and
  // at least one layer.
  return (glow || aura) && entry.loopLayers.size() <= mostLayers && entry.meshes.size() <= mostMeshes &&
         (entry.particles.empty() || SeasonFxFile259(entry.particles, "definitions/", ".qzs")) &&
         std::ranges::all_of(entry.meshes, [](const QzItemFxMeshSpec& mesh) {
           return SeasonFxFile259(mesh.file, "meshes/", ".qzm");
         });
}

// They have to be there, from `least` to `most` of them.
std::vector<QzItemFxEntry> ReadEntries(const std::string& text, const char* failure, size_t least,
                                       size_t most, std::optional<int> version = {}) {
  // `entries` is optional so that a missing list differs from an empty one: with `least` 0 the
  // empty list passes, but the missing one still throws.
  auto catalogue = ReadRecord<QzItemFxCatalog>(text);
  if (!catalogue || !catalogue->entries || (version && catalogue->version != *version) ||
      catalogue->entries->size() < least || catalogue->entries->size() > most)
    throw FormatError(failure);
  return std::move(*catalogue->entries);
}

}  // namespace

std::string_view GlowBone(int id, std::string_view variant) {
  if (armourGlows.Contains(id)) return variant == armourGlowForm.variant ? armourGlowForm.bone : "";
  if (!weaponGlows.Contains(id)) return {};
  const auto* form = FindIn(weaponGlowForms, variant, &Glow::variant);
  return form ? form->bone : "";
}

// Each variant completes a key of AddGlows: id 65002 with subtype 1 leads to
// "shining:65002:dagger_right" and "shining:65002:dagger_left". Armour ignores the subtype, and an
// unknown id or subtype gives an empty list.
std::vector<std::string_view> GlowVariants(int id, int weaponSubtype) {
  if (armourGlows.Contains(id)) return {armourGlowForm.variant};
  if (!weaponGlows.Contains(id)) return {};
  switch (weaponSubtype) {
    case 0:
    case 3:
      return {"sword"};
    case 1:
      return {"dagger_right", "dagger_left"};
    case 2:
      return {"bow"};
    case 4:
      return {"bell"};
    case 5:
      return {"fan"};
    default:
      return {};
  }
}

// Entries of another kind, or without a positive id, are passed over; a wrong entry in the later
// documents throws instead.
void AddWornEffects(ItemEffects& effects, const std::string& text) {
  for (const QzItemFxEntry& entry : ReadEntries(text, "Hiányos viselhetőeffekt-katalógus.", 0, mostEntries))
    if (entry.id > 0 && (entry.kind == "weapon" || entry.kind == "aura" || entry.kind == "shining"))
      Add(effects, KeyOf(entry), entry);
}

void AddWeaponModels(ItemEffects& effects, const std::string& text) {
  for (const QzItemFxEntry& entry :
       ReadEntries(text, "Hiányos új fegyvermodell-katalógus.", 0, mostEntries, weaponModelVersion)) {
    const bool sound = entry.kind == "weapon" && entry.id > 0 && !entry.meshes.empty() &&
                       entry.meshes.size() <= mostMeshes &&
                       std::ranges::all_of(entry.meshes, [](const QzItemFxMeshSpec& mesh) {
                         return IsInFolder(mesh.file, weaponModelFolder);
                       });
    if (!sound) throw FormatError("Hibás új animált fegyvermodell.");
    // Worn effects use the same "weapon:id" keys, so a model for a weapon that is already there
    // throws.
    Add(effects, KeyOf(entry), entry);
  }
}

// Works in two passes: the first only checks, the second writes. A document that fails anywhere
// therefore leaves all weapons unchanged.
size_t AddWeaponParticles(ItemEffects& effects, const std::string& text) {
  static const Pattern definition(R"([A-Za-z0-9/.-]+\.qzs)");
  const std::string_view bare = Trim(text);
  if (IsLonger(text, longestParticles) || !bare.starts_with('{') || !bare.ends_with('}'))
    throw InvalidDataError("Hiányos eredeti fegyvereffekt-kiegészítés.");
  const auto catalogue = ReadRecord<QzWeaponParticleCatalog>(text);
  if (!catalogue || catalogue->version != weaponParticleVersion ||
      catalogue->entries.size() != weaponParticles)
    throw InvalidDataError("Nem igazolt fegyvereffekt-katalógus.");

  std::set<std::string> sources;
  // Needed because nothing is written during this pass: the test for empty particles below can't
  // notice an id that comes twice in the document.
  std::set<int> seen;
  for (const QzWeaponParticleEntry& entry : catalogue->entries) {
    // The weapon must have meshes, the same source and no particles yet, so adding the same
    // document a second time throws.
    const auto weapon = effects.find("weapon:" + std::to_string(entry.id));
    if (entry.id <= 0 || !seen.insert(entry.id).second || weapon == effects.end() ||
        weapon->second.source != entry.source || !weapon->second.particles.empty() ||
        weapon->second.meshes.empty())
      throw InvalidDataError("A fegyvereffekt nem a csomagolt eredeti modellhez tartozik.");
    // Layers are marked 0 or 1, and at least one must be 1: {0, 1} passes, {0, 0} and {1, 2}
    // don't.
    const bool flags =
        std::ranges::all_of(entry.loopLayers, [](int loops) { return loops == 0 || loops == 1; });
    if (!IsInFolder(entry.particles, weaponParticleFolder) || !definition.Matches(entry.particles) ||
        !HasLayers(entry.loopLayers) || !flags || std::ranges::count(entry.loopLayers, 1) == 0)
      throw InvalidDataError("Hibás eredeti fegyvereffekt-réteg vagy útvonal.");
    sources.insert(entry.source);
  }
  if (sources.size() != weaponParticleSources)
    throw InvalidDataError("Hiányos eredeti fegyvereffekt-leírók.");

  for (const QzWeaponParticleEntry& entry : catalogue->entries) {
    // `at` finds the weapon, since the first pass has looked up each id.
    QzItemFxEntry& weapon = effects.at("weapon:" + std::to_string(entry.id));
    weapon.particles = entry.particles;
    weapon.loopLayers = entry.loopLayers;
  }
  return catalogue->entries.size();
}

// The count is exact: 9 weapon ids with 6 forms and 16 armour ids with one make 70. As duplicates
// throw, 70 valid entries are the full set.
void AddGlows(ItemEffects& effects, const std::string& text) {
  for (const QzItemFxEntry& entry :
       ReadEntries(text, "Hiányos eredeti fénykatalógus.", glowCount, glowCount, glowVersion)) {
    if (!IsGlow(entry)) throw FormatError("Nem igazolt eredeti viseleteffekt.");
    Add(effects, VariantKeyOf(entry), entry);
  }
}

size_t AddSkillBuffs(ItemEffects& effects, const std::string& text) {
  const std::vector<QzItemFxEntry> entries =
      ReadEntries(text, "Hiányos eredeti képességállapot-effekt.", buffEffects, buffEffects);
  for (const QzItemFxEntry& entry : entries) {
    if (!IsBuff(entry)) throw FormatError("Hibás eredeti képességállapot-effekt.");
    // The variant keeps entries of one skill apart: there are 15 entries for the 14 skills of the
    // table.
    Add(effects, VariantKeyOf(entry), entry);
  }
  return entries.size();
}

void AddSeasonEffects(ItemEffects& effects, const std::string& text) {
  for (const QzItemFxEntry& entry :
       ReadEntries(text, "Season effect catalogue", seasonEffects, seasonEffects, seasonVersion)) {
    if (!IsSeasonEffect(entry)) throw FormatError("Season effect identity");
    // An aura's key has no variant, so "aura:62300" replaces a worn effect of that id. A glow
    // keeps its form, as in "shining:62400:bow".
    effects[entry.kind == "aura" ? KeyOf(entry) : VariantKeyOf(entry)] = entry;
  }
}
