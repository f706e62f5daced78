/*
 * Fills the catalogues that tell which effect belongs to which skill, weapon, armour or buff, and
 * writes each as a record under skills/effects. Each catalogue has a function that returns its
 * text, and MakeEffectCatalogues stores it. Skills are listed per race through ForEachSkill, with
 * a SkillArtist supplying their events. Most functions merely name the effect files they refer to,
 * but Buffs also writes its own.
 */
#include "assets/content_path.h"
#include "assets/effect_records.h"
#include "assets/fixed_catalogues.h"
#include "assets/fixed_effects.h"
#include "attire_files.h"
#include "catalogues.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "hit_effects.h"
#include "skill_arts.h"
#include "winter_effects.h"

namespace {

constexpr int weapons = 1'200'000;  // numbers that no other weapon has

std::string File(std::string_view folder, int id, std::string_view ending) {
  return HashName(folder, id, fileDigits, ending);
}

template <class Use>
void ForEachSkill(Use use) {
  // Races come first, then skills in the order of SkillArts. Races that differ by a multiple of
  // the size of classSkills have the same skills.
  for (int race = 0; race <= playerRaces.last; ++race)
    for (const SkillArt& art : SkillArts())
      if (classSkills[race % classSkills.size()].Contains(art.id)) use(race, art.id);
}

std::string CastEvents(const SkillArtist& artist) {
  QzCompleteEffectCatalog casts{castVersion, {}, {}};
  ForEachSkill([&](int race, int skill) {
    // Grade 0 asks for the events of the cast itself; SkillBanks asks for grades from 1 upwards.
    for (QzSkillFxEvent& event : artist.EventsOf(race, skill, 0)) casts.events.push_back(std::move(event));
  });
  // This sets the exact length: it fills up a short list, but would also cut off a longer one
  // without a word.
  casts.events.resize(castEvents, {.skill = 1});  // one is missing, and shows nothing
  for (int point = 1; point <= int(progressEvents); ++point)
    casts.progression.push_back({.point = point, .file = PointEffect(point)});
  return WriteRecord(casts);
}

// There is no room for the last two; they look alike at all grades.
std::string SkillBanks(const SkillArtist& artist) {
  QzSkillBankDocumentV128 banks{skillBankSchema, {}};
  ForEachSkill([&](int race, int skill) {
    // The limit is tested before each entry, so the order of ForEachSkill decides what drops out:
    // the last grades of the last skill.
    for (int grade = 1; grade <= skillGrades && banks.banks.size() < skillBanks; ++grade)
      banks.banks.push_back({race, skill, grade, SecondsOf(skill), SkillClip(race, skill),
                             artist.EventsOf(race, skill, grade)});
  });
  return WriteRecord(banks);
}

std::string WeaponModels() {
  std::vector<QzItemFxEntry> entries;
  // Each weapon has its own mesh, but the sources repeat: weapon 0 and weapon
  // weaponParticleSources both name practice/0. WeaponParticles must build the same ids and source
  // strings, or the two catalogues no longer match.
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
    // The file is numbered by source, not by weapon, so weapons with one source share one particle
    // file.
    const int source = i % int(weaponParticleSources);
    catalogue.entries.push_back(
        {weapons + i, "practice/" + std::to_string(source), File(weaponParticleFolder, source, ".qzs"), {1}});
  }
  return WriteRecord(catalogue);
}

std::string Glows() {
  std::vector<QzItemFxEntry> entries;
  // The file depends on the id alone, so all forms of one glow share it. The loop count is in
  // parentheses on purpose: std::vector(3, 1) is three ones, while braces would make it the two
  // numbers 3 and 1.
  const auto add = [&](int id, int index, const Glow& glow, std::string_view bone) {
    entries.push_back({.kind = "shining",
                       .id = id,
                       .variant = std::string(glow.variant),
                       .bone = std::string(bone),
                       .particles = File(glowFolder, id, ".qzs"),
                       .loopLayers = std::vector(armourGlows.Contains(id) ? 2 : 3, 1),
                       .visualIndex = index});
  };
  // A weapon glow gets one entry for each form, an armour glow just one.
  for (int id = weaponGlows.first; id <= weaponGlows.last; ++id)
    for (const Glow& glow : weaponGlowForms)
      add(id, id - weaponGlows.first, glow, glow.bone == rightHand ? "PART_WEAPON" : "PART_WEAPON_LEFT");
  for (int id = armourGlows.first; id <= armourGlows.last; ++id)
    add(id, id - armourGlows.first, armourGlowForm, armourGlowForm.bone);
  return WriteRecord(QzItemFxCatalog{glowVersion, entries});
}

std::string Buffs(const ContentFolder& assets, const SkillArtist& artist) {
  std::vector<QzItemFxEntry> entries;
  // Writes the effect's file and adds the entry that names it. Without a weapon bone the buff
  // hangs on the spine, and the artist is told which of the two it is.
  const auto add = [&](const SkillBuff& buff, const std::string& variant,
                       const std::string& weaponBone = {}) {
    // The number is the count of entries so far, so it must be taken before the new one is added.
    // Reordering skillBuffs therefore renames the files.
    const int number = static_cast<int>(entries.size());
    const std::string file = File(buffFolder, number, ".qzs");
    const EffectFile effect = artist.LastingOf(buff.skill, !weaponBone.empty());
    assets.Write(file, WriteEffect(effect));
    entries.push_back({.kind = "skill",
                       .id = buff.skill,
                       .variant = variant,
                       .bone = weaponBone.empty() ? "Bip01 Spine2" : weaponBone,
                       .particles = file,
                       .loopLayers = std::vector(effect.layers.size(), 1),
                       .flag = buff.flag});
  };
  for (const SkillBuff& buff : skillBuffs) {
    if (buff.skill == 4) {  // the aura of a sword, by its kind
      // Each kind of sword gets an entry and a file of its own.
      for (const char* variant : {"onehand", "twohand"}) add(buff, variant, "equip_right_hand");
    } else {
      const bool onWeapon = buff.skill == 63 || buff.skill == 111;
      add(buff, "", onWeapon ? "equip_right" : "");
    }
  }
  return WriteRecord(QzItemFxCatalog{0, entries});
}

std::string SeasonEffects() {
  std::vector<QzItemFxEntry> entries;
  // Glows and auras take their files from the same folder by id alone, so a number that stood in
  // both ranges would mean the same file.
  const std::string definitions = std::string(seasonFolder) + "definitions/";
  for (const IdRange& range : seasonGlows)
    for (int id = range.first; id <= range.last; ++id)
      for (std::string_view form : weaponForms)
        entries.push_back({.kind = "shining",
                           .id = id,
                           .variant = std::string(form),
                           .bone = std::string(form == "bow" ? leftHand : rightHand),
                           .particles = File(definitions, id, ".qzs"),
                           .loopLayers = std::vector(winterLayers, 1),
                           .normalizedWeapon = true});
  for (const IdRange& range : seasonAuras)
    for (int id = range.first; id <= range.last; ++id)
      entries.push_back({.kind = "aura",
                         .id = id,
                         .bone = std::string(auraBone),
                         .particles = File(definitions, id, ".qzs"),
                         .loopLayers = std::vector(winterLayers, 1)});
  return WriteRecord(QzItemFxCatalog{seasonVersion, entries});
}

}  // namespace

void MakeEffectCatalogues(const ContentFolder& assets) {
  // One artist serves the casts, the banks and the buffs.
  const SkillArtist artist(assets);
  assets.Write("skills/effects/v1/events.tsv", "\n");
  assets.Write("skills/effects/casts-v113/catalog.json", CastEvents(artist));
  assets.Write("skills/effects/banks-v128/catalog.json", SkillBanks(artist));
  assets.Write("skills/effects/items/catalog.json", WornEffects());
  assets.Write("skills/effects/items-v110/catalog.json", WeaponModels());
  assets.Write("skills/effects/items-v111/catalog.json", WeaponParticles());
  assets.Write("skills/effects/shining-v056/catalog.json", Glows());
  // The buffs' own files are written while this argument is worked out, so they are there before
  // the catalogue that names them.
  assets.Write("skills/effects/buffs-v090/catalog.json", Buffs(assets, artist));
  assets.Write("skills/effects/items-v259/catalog.json", SeasonEffects());
}
