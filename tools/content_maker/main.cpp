/*
 * Fills the folder named on the command line by running every maker of content as its own task.
 * Main opens the folder with its two parts, resources and assets, and hands them to the tasks
 * through DoSideBySide. What a maker throws and reaches main ends up as a message and a failing
 * exit code.
 */
#include <iostream>

#include "arrow_mesh.h"
#include "attire_files.h"
#include "boot_picture.h"
#include "catalogues.h"
#include "character_art.h"
#include "content_folder.h"
#include "dragon_files.h"
#include "english_texts.h"
#include "entry_art.h"
#include "essentials.h"
#include "figure_sounds.h"
#include "guide_files.h"
#include "hit_effects.h"
#include "interface_art.h"
#include "lesson_pictures.h"
#include "market_files.h"
#include "mount_files.h"
#include "people_files.h"
#include "pets.h"
#include "rules_text.h"
#include "season_files.h"
#include "side_by_side.h"
#include "sound_catalogues.h"
#include "tables.h"
#include "taskbar_art.h"
#include "travel_loot_files.h"
#include "trial_files.h"
#include "winter_art.h"
#include "world.h"

namespace {

void MakeBootPictures(const ContentFolder& resources, const ContentFolder& assets) {
  // Drawn and encoded once, then written under three names; login.jpg therefore holds the same PNG
  // bytes as the others.
  const std::string harbour = WritePng(BootPicture());
  resources.Write("QzEntryLoading.png", harbour);
  assets.Write("ui/login.jpg", harbour);
  assets.Write("ui/entry-v078/loading.png", harbour);
}

// These makers run one after another within a single task, unlike those that main lists
// separately.
void MakeDocuments(const ContentFolder& content, const ContentFolder& assets) {
  assets.Write("locale/display-en-v222.json", EnglishTexts());
  assets.Write("ui/entry237/registration.json", RulesText());
  MakeEssentials(content, assets);
  MakeTables(ContentFolder(content.Path("resources")), assets);
  MakeActorCatalogues(assets);
  MakeItemCatalogues(assets);
  MakeEffectCatalogues(assets);
  MakeTravelLoot(assets);
  MakeGuide(assets);
}

}  // namespace

// Makes the client's content, its art from formulas: content_maker FOLDER
int main(int count, char** arguments) {
  // Exit codes: 2 for a wrong call, 1 when making fails, and 0 when main runs to its end.
  if (count != 2) {
    std::cerr << "usage: content_maker FOLDER\n";
    return 2;
  }
  try {
    const ContentFolder content(arguments[1]);
    const ContentFolder resources(content.Path("resources")), assets(content.Path("assets"));
    // The tasks have no order among themselves, so a maker must not read what another one in this
    // list writes, and no two may write the same path. They hold the folders by reference, so the
    // folders have to outlive them.
    DoSideBySide({[&] { MakeBootPictures(resources, assets); },
                  [&] { MakeEntryArt(resources, assets); },
                  [&] { MakeInterfaceArt(assets); },
                  [&] { MakeTaskbarArt(assets); },
                  [&] { MakeCharacterArt(assets); },
                  [&] { MakeDocuments(content, assets); },
                  [&] { MakeWorld(assets); },
                  [&] { MakePeople(assets); },
                  [&] { MakeMounts(assets); },
                  [&] { MakeDragons(assets); },
                  [&] { MakePets(assets); },
                  [&] { MakeLessonPictures(assets); },
                  [&] { MakeSeason(assets); },
                  [&] { MakeWinterArt(resources, assets); },
                  [&] { MakeAttire(assets); },
                  [&] { MakeHitEffects(assets); },
                  [&] { MakeArrowMesh(assets); },
                  [&] { MakeMarket(assets); },
                  [&] { MakeFightCatalogues(assets); },
                  [&] { MakeSounds(assets); },
                  [&] { MakeFigureSounds(assets, resources); },
                  [&] { MakeTrial(assets); }});
  } catch (const std::exception& error) {
    // Files written before the failure stay in the folder.
    std::cerr << "The content can't be made: " << error.what() << '\n';
    return 1;
  }
}
