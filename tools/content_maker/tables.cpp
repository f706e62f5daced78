/*
 * Writes the text tables of names, actors' folders and skills. Names come from the list below and
 * go out twice, in Hungarian alone and in both languages. The catalogue of actors is gathered in
 * one string from fixed races, the service people, the pets and the dragons, and the stable's rows
 * close it.
 */
#include "tables.h"

#include "companions/pet_list.h"
#include "content_folder.h"
#include "dragon_files.h"
#include "mount_files.h"
#include "people.h"
#include "skill_icons.h"

namespace {

// Who isn't a player, by race.
constexpr struct {
  const char *race, *hungarian, *english;
} names[] = {{"101", "Vadkutya", "Wild dog"},
             {"8001", "Kelvorkő", "Kelvor stone"},
             {"9004", "Bori", "Bori"},
             {"20005", "Yonah", "Yonah"},
             {"9010", "Kalmár", "Merchant"},
             {"20016", "Kovács", "Blacksmith"},
             {"20011", "Uriel", "Uriel"},
             {"20091", "Sel-Vorong", "Sel-Vorong"},
             {"9003", "Vegyeskereskedő", "General Merchant"},
             {"9001", "Fegyverkereskedő", "Weapon Merchant"},
             {"9002", "Fegyverzetkereskedő", "Armour Merchant"},
             {"20024", "Harang", "Harang"},
             {"20022", "Speciális Itemfejlesztő", "Special Item Upgrader"},
             {"20094", "Kloé", "Kloé"},
             {"20019", "Ősi váltómester", "Ancient Exchange Master"},
             {"31300", "Mikulás", "Santa Claus"}};

void MakeNames(const ContentFolder& resources, const ContentFolder& assets) {
  std::string inHungarian, inBoth;
  for (const auto& [race, hungarian, english] : names) {
    inHungarian += std::string(race) + '\t' + hungarian + '\n';
    // The first column is the language, 1 for Hungarian and 2 for English, so race 101 gives two
    // lines, "Vadkutya" under 1 and "Wild dog" under 2.
    inBoth += std::string("1\t") + race + '\t' + hungarian + "\n2\t" + race + '\t' + english + '\n';
  }
  assets.Write("items/mob-names.tsv", inHungarian);
  resources.Write("QzPcMobNames149.txt", inBoth);
}

}  // namespace

void MakeTables(const ContentFolder& resources, const ContentFolder& assets) {
  MakeNames(resources, assets);
  // Everybody whose looks others share has to be here.
  std::string actors;
  // A row is the race, a space and the folder. Each ends its own line, so that rows from elsewhere
  // can follow directly.
  const auto add = [&actors](int race) { actors += std::to_string(race) + ' ' + ActorFolder(race) + '\n'; };
  for (const int race : {101, 8001, 9004, 9010, 18861, 20009, 20016, 15255}) add(race);
  for (const int race : serviceRaces) add(race);
  for (const PracticePet& pet : practicePets) add(pet.race);
  // This race takes the folder of 18861 as it is written here, without asking ActorFolder. If that
  // folder moves, this row has to follow.
  actors += "20005 actors/base/18861/\n";  // Yonah
  for (const auto& [race, folder] : StabledDragons()) actors += std::to_string(race) + ' ' + folder + '\n';
  assets.Write("actors/catalog.txt", actors + StableRows());
  assets.Write("skills/morv-names.tsv", SkillTable());
  assets.Write("items/icons-v069.tsv", "\n");  // nothing has pictures of this kind
}
