/*
 * Fills the game's lookup tables from the text files of the content. Most readers take a file's
 * whole text and write into the shared catalogues or the actor tables, so a later reader works on
 * what earlier ones left there. Effects come first, then actors, items and appearances, then the
 * seasonal additions, combat and icons. Some results go to the combat and audio objects instead.
 * Nothing is caught here, so an exception leaves the function at once with the tables partly
 * filled, and StartUp turns it into an error state.
 */
#include "actors/actor_catalogue.h"
#include "actors/actor_sets.h"
#include "actors/equipment_visuals.h"
#include "actors/mount_tables.h"
#include "actors/pc_actor_sets.h"
#include "actors/season_actors.h"
#include "assets/actor_layers.h"
#include "assets/catalogues.h"
#include "assets/essentials.h"
#include "assets/item_effects.h"
#include "assets/item_tables.h"
#include "assets/native_assets.h"
#include "assets/season_tables.h"
#include "assets/skill_effects.h"
#include "audio/audio.h"
#include "audio/fight_sounds.h"
#include "combat/combat.h"
#include "combat/combat_actor_profiles.h"
#include "combat/combat_kernel.h"
#include "combat/melee_catalogue.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/text/utf8.h"
#include "game/game.h"
#include "ui/pictures.h"

// All tables of the content, read in one go at the start. Their order is behaviour: some replace what earlier
// ones told, others refuse it. Whatever is missing or wrong ends the start; the next try begins anew.
void QzMorvGame::ReadCatalogues() {
  // Both table sets are emptied in place, so a new try doesn't add to the remains of a failed one.
  // The references taken here stay bound to the same objects throughout.
  Catalogues& tables = *catalogues = {};
  ActorTables& actors = *actorTables = {};
  // The paths are part of the catalogues and were emptied with them.
  ActorPaths& paths = tables.actorPaths;
  const auto text = [this](const std::string& file) { return assets->Text(file); };

  LoadClassicUI();

  ReadSkillEvents(tables, text("skills/effects/v1/events.tsv"));
  LoadCompleteCastEffects(tables, text("skills/effects/casts-v113/catalog.json"));
  LoadSkillBanksV128(tables, text("skills/effects/banks-v128/catalog.json"));
  LogInfo("QZ_MORV_SKILL_FX_CATALOG events=" + std::to_string(tables.skillEffects.size()));

  // The effects also live inside the catalogues. The particle and buff counts are kept aside
  // because the size of the table in the log line covers all the entries together.
  ItemEffects& effects = tables.itemEffects;
  AddWornEffects(effects, text("skills/effects/items/catalog.json"));
  AddWeaponModels(effects, text("skills/effects/items-v110/catalog.json"));
  const size_t particles = AddWeaponParticles(effects, text("skills/effects/items-v111/catalog.json"));
  AddGlows(effects, text("skills/effects/shining-v056/catalog.json"));
  const size_t buffs = AddSkillBuffs(effects, text("skills/effects/buffs-v090/catalog.json"));
  AddSeasonEffects(effects, text("skills/effects/items-v259/catalog.json"));
  LogInfo("QZ_MORV_ITEM_EFFECTS_CATALOG entries=" + std::to_string(effects.size()) + " skill_buffs=" +
          std::to_string(buffs) + " restored_weapon_particles=" + std::to_string(particles));

  ReadMobNames(tables, text("items/mob-names.tsv"));

  // The base list is read before the appends, which all write into the same paths. Calls that also
  // get `actors` can fill the actor tables alongside, so both must be passed on in step when a set
  // is added.
  ReadActors(tables, text("actors/catalog.txt"));
  QzActorCatalogue::AppendV054(paths, text("actors/catalog-v054.txt"));
  QzActorCatalogue::AppendV055(paths, text("actors/catalog-v055.txt"));
  AppendNpcsV057(paths, actors, text("actors/catalog-v057.txt"));
  // Replaces in the midst of the appends: those above have run already, and those below start from
  // its result. Moving it changes what it finds.
  QzActorCatalogue::ReplaceV058(paths, text("actors/catalog-v058.txt"));
  QzActorCatalogue::AppendV061(paths, text("actors/catalog-v061.txt"));
  QzActorCatalogue::AppendAliasesV085(paths, text("actors/aliases-v085.tsv"));
  QzActorCatalogue::AppendOriginalsV086(paths, text("actors/catalog-v086.tsv"));
  QzActorCatalogue::AppendOriginalsV088(paths, text("actors/catalog-v088.tsv"));
  QzActorCatalogue::AppendOriginalKelvorsV093(paths, text("actors/catalog-v093.tsv"));
  QzActorCatalogue::AppendOriginalKelvorsV093Extra(paths, text("actors/catalog-v093-extra.tsv"));
  QzOriginalActorSetV100::Append(paths, actors, text("actors/aliases-v100.tsv"),
                                 text("actors/catalog-v100.tsv"));
  QzExtraCreatureCatalogue::Append(paths, actors, text("actors/extra-v101.json"));
  QzMountActorSetV108::Append(paths, actors, text("actors/catalog-v108-complete.tsv"));
  QzActorSetV122::Append(paths, actors, text("actors/pc-v122/catalog.json"));
  // The sets run in the order of their array. The revision picks both files: a set with revision
  // 130 would read actors/pc-v130/catalog.json and combat/v130/actors.json.
  for (const PcActorSet& set : pcActorSets) {
    const std::string revision = std::to_string(set.revision);
    AppendPcActors(paths, actors, set, text("actors/pc-v" + revision + "/catalog.json"),
                   text("combat/v" + revision + "/actors.json"));
  }

  ReadItems(tables, text("items/catalog.tsv"));
  ReadAppearances(tables, text("appearance/catalog.tsv"));
  ReadShapes(tables, text("appearance/items.tsv"));
  ReadItemDisplayV062(tables, text("items/catalog-v062.tsv"));
  ReadSkills(tables, text("skills/morv-names.tsv"));
  ReadWings(tables, text("attachments/v2/wings.tsv"));
  ReadAuras(tables, text("attachments/v2/auras.tsv"));
  // The three files go in as one text. The line breaks between them keep the last row of one from
  // running into the first row of the next if a file ends without one.
  QzCombatReactionCatalogue::Append(actors, text("actors/reactions-v067.tsv") + '\n' +
                                                text("actors/reactions-v088.tsv") + '\n' +
                                                text("actors/reactions-v102.tsv"));

  // The seasonal actors and aliases are handed the paths with all the sets above already in them.
  QzSeasonActors259::Append(paths, actors, text("ui/season259/actors.json"));
  QzActorCatalogue::LoadActorAliases267(paths, actors, text("ui/qz67/actor-aliases.json"));
  // This list comes through the engine's modules instead of the asset reader, and its text passes
  // through RepairUtf8 before it is parsed.
  QzArcticFoxSet268::Append(paths, actors,
                            RepairUtf8(BundledHelpRead272(GetEngine().modules, "ui/qz68/arctic-foxes.json")));
  LoadSeasonWings259(tables, text("ui/season259/wings.tsv"));
  LoadWings267(tables, text("ui/qz67/wings.json"));
  LoadSeasonNames259(tables, text("ui/season259/names.json"));
  LoadStarterChoices(tables, text("items/starter-v058.tsv"));
  // The melee tables belong to the combat object, so clearing the catalogues above doesn't reach
  // them. They need their own reset, or a second try would add to the first.
  MeleeTables& fights = *combat->melee = {};
  fights.incoming = {text("combat/v154/incoming.json"), text("combat/v154/player-bodies.json")};
  QzOmbrelCombat::RequireVersion();
  // These three calls add to the same tables, so each finds what the ones before it put there.
  AddSweptCombat(fights, text("combat/v069/melee.json"));
  AddOriginalDefenders(fights, text("combat/v102/defenders.json"));
  AddMissingDefenders(fights, text("combat/v109/defenders.json"));
  QzCombatActorProfilesV125::Append(paths, actors, text("combat/v125/actors.json"));
  ReadItemIconsV069(tables, text("items/icons-v069.tsv"));
  // The same reader runs again further down for the newer icons; each call returns its own count,
  // which is logged separately.
  const size_t icons = ReadItemIcons(tables, text("items/icons-v104.tsv"));
  LogInfo("QZ_ORIGINAL_ITEM_ICON_OVERLAY_READY entries=" + std::to_string(icons));
  LoadEquipmentV110(tables, text("appearance/catalog-v110.tsv"), text("appearance/items-v110.tsv"));
  const size_t newIcons = ReadItemIcons(tables, text("items/icons-v110-0.tsv"));
  LogInfo("QZ_PC_ITEM_ICONS_V110_READY entries=" + std::to_string(newIcons));
  ReadTreasury(tables, text("systems/treasury-v118.json"));
  // The skill sounds are handed to the audio object and not kept in the catalogues.
  audio->fight->LoadSkillSounds(text("audio/original-v071/skills.json"));
  // Mount combat and movement extend the actor tables, so they come after the actor sets have been
  // appended.
  QzMountCombatCatalogue::Append(actors, text("combat/mounts-v088.json"));
  QzMountMovementCatalogue::Append(actors, text("actors/movement-v088.json"));

  // Comes last, and so receives the catalogues with everything above in them.
  essentials->LoadEssentials272(tables);
}
