#include "assets/content_path.h"
#include "assets/effect_records.h"
#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "hit_effects.h"

namespace {

constexpr int weapons = 1'200'000;  // numbers that no other weapon has

std::string File(std::string_view folder, int id, std::string_view ending) {
  return HashName(folder, id, fileDigits, ending);
}

// Nothing is seen of casts yet.
std::string CastEvents() {
  QzCompleteEffectCatalog casts{castVersion, {}, {}};
  for (int i = 0; i < int(castEvents); ++i) {
    const int race = i % int(playerRaces.Count()), step = i / int(playerRaces.Count());
    const IdRange& skills = classSkills[race % classSkills.size()];
    casts.events.push_back({.skill = skills.first + step % int(skills.Count()), .race = race});
  }
  for (int point = 1; point <= int(progressEvents); ++point)
    casts.progression.push_back({.point = point, .file = PointEffect(point)});
  return WriteRecord(casts);
}

std::string SkillBanks() {
  QzSkillBankDocumentV128 banks{skillBankSchema, {}};
  for (int i = 0; i < int(skillBanks); ++i) {
    const int pair = i / skillGrades, race = pair % int(playerRaces.Count());
    const int skill = classSkills[race % classSkills.size()].first + pair / int(playerRaces.Count());
    const std::string folder = race < 4 ? "skills/" : "skills/races/" + std::to_string(race) + '/';
    banks.banks.push_back({.race = race,
                           .skill = skill,
                           .grade = 1 + i % skillGrades,
                           .duration = 1,
                           .motion = folder + std::to_string(skill) + ".gr2"});
  }
  return WriteRecord(banks);
}

std::string WeaponModels() {
  std::vector<QzItemFxEntry> entries;
  for (int i = 0; i < int(weaponParticles); ++i)
    entries.push_back({.kind = "weapon",
                       .id = weapons + i,
                       .meshes = {{.file = File(weaponModelFolder, i, ".qzm"), .frameDelay = 1}},
                       .source = "practice/" + std::to_string(i % int(weaponParticleSources))});
  return WriteRecord(QzItemFxCatalog{weaponModelVersion, entries});
}

std::string WeaponParticles() {
  QzWeaponParticleCatalog catalogue{weaponParticleVersion, {}};
  for (int i = 0; i < int(weaponParticles); ++i) {
    const int source = i % int(weaponParticleSources);
    catalogue.entries.push_back(
        {weapons + i, "practice/" + std::to_string(source), File(weaponParticleFolder, source, ".qzs"), {1}});
  }
  return WriteRecord(catalogue);
}

std::string Glows() {
  std::vector<QzItemFxEntry> entries;
  const auto add = [&](int id, int index, const Glow& glow, std::string_view bone) {
    entries.push_back({.kind = "shining",
                       .id = id,
                       .variant = std::string(glow.variant),
                       .bone = std::string(bone),
                       .particles = File(glowFolder, id, ".qzs"),
                       .loopLayers = {1},
                       .visualIndex = index});
  };
  for (int id = weaponGlows.first; id <= weaponGlows.last; ++id)
    for (const Glow& glow : weaponGlowForms)
      add(id, id - weaponGlows.first, glow, glow.bone == rightHand ? "PART_WEAPON" : "PART_WEAPON_LEFT");
  for (int id = armourGlows.first; id <= armourGlows.last; ++id)
    add(id, id - armourGlows.first, armourGlowForm, armourGlowForm.bone);
  return WriteRecord(QzItemFxCatalog{glowVersion, entries});
}

std::string Buffs() {
  std::vector<QzItemFxEntry> entries;
  for (int i = 0; i < int(buffEffects); ++i) {
    const SkillBuff& buff = skillBuffs[size_t(i) % std::size(skillBuffs)];  // the first comes twice
    entries.push_back({.kind = "skill",
                       .id = buff.skill,
                       .variant = i < int(std::size(skillBuffs)) ? "body" : "feet",
                       .bone = "Bip01",
                       .particles = File(buffFolder, i, ".qzs"),
                       .loopLayers = {1},
                       .flag = buff.flag});
  }
  return WriteRecord(QzItemFxCatalog{0, entries});
}

std::string SeasonEffects() {
  std::vector<QzItemFxEntry> entries;
  const std::string definitions = std::string(seasonFolder) + "definitions/";
  for (const IdRange& range : seasonGlows)
    for (int id = range.first; id <= range.last; ++id)
      for (std::string_view form : weaponForms)
        entries.push_back({.kind = "shining",
                           .id = id,
                           .variant = std::string(form),
                           .bone = std::string(form == "bow" ? leftHand : rightHand),
                           .particles = File(definitions, id, ".qzs"),
                           .loopLayers = {1},
                           .normalizedWeapon = true});
  for (const IdRange& range : seasonAuras)
    for (int id = range.first; id <= range.last; ++id)
      entries.push_back({.kind = "aura",
                         .id = id,
                         .bone = std::string(auraBone),
                         .particles = File(definitions, id, ".qzs"),
                         .loopLayers = {1}});
  return WriteRecord(QzItemFxCatalog{seasonVersion, entries});
}

}  // namespace

void MakeEffectCatalogues(const ContentFolder& assets) {
  assets.Write("skills/effects/v1/events.tsv", "\n");
  assets.Write("skills/effects/casts-v113/catalog.json", CastEvents());
  assets.Write("skills/effects/banks-v128/catalog.json", SkillBanks());
  assets.Write("skills/effects/items/catalog.json",
               WriteRecord(QzItemFxCatalog{0, std::vector<QzItemFxEntry>()}));
  assets.Write("skills/effects/items-v110/catalog.json", WeaponModels());
  assets.Write("skills/effects/items-v111/catalog.json", WeaponParticles());
  assets.Write("skills/effects/shining-v056/catalog.json", Glows());
  assets.Write("skills/effects/buffs-v090/catalog.json", Buffs());
  assets.Write("skills/effects/items-v259/catalog.json", SeasonEffects());
}
