/*
 * Writes the tables from which items are known: names, icons, sizes, who may use them, the
 * treasury's offers, costumes, pets' seals and wings. The lists of practice items, starters and
 * treasures are the source, and each table is put together as text or as a record and then written
 * whole. MakeItemCatalogues is the way in. Icons are written along with the rows that name them,
 * either under a hash of their content or under the item's number.
 */
#include "assets/catalogues.h"
#include "assets/content_path.h"
#include "assets/fixed_catalogues.h"
#include "attire_files.h"
#include "catalogues.h"
#include "companions/treasury_list.h"
#include "content_folder.h"
#include "engine/json/record.h"
#include "equipment_files.h"
#include "icons.h"
#include "item_icons.h"
#include "season_files.h"
#include "starters.h"

namespace {

// Numbers that nothing else has.
constexpr int costume = 1'102'000;

// An icon whose file is named after what it holds.
std::string HashedIcon(const ContentFolder& assets, const std::string& folder, const Image& image) {
  // The name comes from the finished PNG, so equal pictures share one file and a changed picture
  // gets a new path.
  const std::string picture = WritePng(image), path = folder + Sha256(picture) + ".png";
  assets.Write(path, picture);
  return path;
}

std::string MakeTreasury(const ContentFolder& assets) {
  // Ids are split into category and place by division, which is right only while kinds times
  // treasures of a kind is the number of offers.
  static_assert(treasureKinds == treasuryCategories &&
                treasureKinds * treasuresOfAKind == int(treasuryOffers));
  constexpr const char* kinds[]{"MOUNT", "COSTUME", "COSTUME", "COSTUME", "WEAPON"};
  const std::vector<Starter> starters = Starters();
  QzTreasuryCatalogue catalogue{treasurySchema, {}};
  for (int id = firstTreasure; id < firstTreasure + int(treasuryOffers); ++id) {
    // With n treasures of a kind, the offer numbered n + 2 has category 1 and place 2.
    const int number = id - firstTreasure, category = number / treasuresOfAKind, like = LikeOf(id);
    const auto starter = std::ranges::find(starters, like, &Starter::item);
    const PracticeItem* item = FindPracticeItem(like);
    // The starter is read only if no practice item was found, so each treasure must look like one
    // or the other.
    const Image picture = item ? ItemPicture(*item) : StarterPicture(*starter);
    // Categories count from 1 in the record but from 0 in kinds. Prices start again at 50 in each
    // category and rise by 50: 50, 100, 150.
    catalogue.offers.push_back({.id = id,
                                .category = category + 1,
                                .price = 50 * (number % treasuresOfAKind + 1),
                                .name = TreasureName(id).first,
                                .icon = HashedIcon(assets, "items/icons/v118/", picture),
                                .kind = kinds[category]});
  }
  return WriteRecord(catalogue);
}

// What kind each is, and who can't use it.
std::string Equipment() {
  // One bit for each class, so that sets of users can be joined with | and turned round with ^.
  constexpr int warrior = 1, ninja = 2, sura = 4, shaman = 8, everybody = 15;
  // Indexed by a weapon's sub, which therefore must lie in 0..6.
  constexpr int weapons[] = {warrior | ninja | sura, ninja, ninja, warrior, shaman, shaman, ninja};
  std::string rows;
  const auto add = [&](int first, int more, const PracticeItem& item) {
    const bool weapon = item.type == ItemType::weapon;
    const int users = weapon ? weapons[item.sub] : everybody;
    // The last value lists who can't use the item, moved up by two bits. For ninja alone it is 15
    // ^ 2 = 13, written as 52; for everybody it is 0.
    for (const int value : {first, more, weapon ? 1 : 2, item.sub, (everybody ^ users) << 2})
      rows += std::to_string(value) + '\t';
    rows += "0\n";
  };
  // One row covers an item and its further grades: the first number and how many follow it.
  for (const PracticeItem& item : practice_items::all)
    if (item.type == ItemType::weapon || item.type == ItemType::armour) add(item.vnum, item.grades - 1, item);
  // The last kind of treasure borrows type and sub from the item it looks like. That item must
  // exist, as the pointer is used unchecked.
  for (int i = 0; i < treasuresOfAKind; ++i)
    add(firstTreasure + (treasureKinds - 1) * treasuresOfAKind + i, 0,
        *FindPracticeItem(treasures[treasureKinds - 1][i]));
  return rows;
}

std::string IconPath(int item) { return "items/icons/practice/" + std::to_string(item) + ".png"; }

void WriteItems(const ContentFolder& assets) {
  std::string choices, items, heights;
  // Writes the picture and returns its path, so a row can't name an icon that was not written.
  const auto icon = [&assets](int vnum, const Image& picture) {
    const std::string path = IconPath(vnum);
    assets.Write(path, WritePng(picture));
    return path;
  };
  for (const Starter& starter : Starters()) {
    const std::string item = std::to_string(starter.item), shape = std::to_string(starter.shape);
    choices += std::string(starter.kind) + '\t' + item + '\t' + shape + '\n';
    items +=
        item + '\t' + starter.hungarian + '\t' + icon(starter.item, StarterPicture(starter)) + "\tCOSTUME\n";
  }
  for (const PracticeItem& item : practice_items::all) {
    const char* kind = item.type == ItemType::weapon   ? "WEAPON"
                       : item.type == ItemType::armour ? "ARMOR"
                                                       : "USE";
    const bool portrayed = std::ranges::find(practicePets, item.vnum, &PracticePet::seal) !=
                           std::end(practicePets);  // while the pet itself is made
    // For a pet's seal only the path is noted; drawing the icon here as well would write the same
    // file twice.
    const std::string picture = portrayed ? IconPath(item.vnum) : icon(item.vnum, ItemPicture(item));
    // Grades have a row and a name each but share the picture of the first.
    for (int vnum = item.vnum; item.Has(vnum); ++vnum)
      items +=
          std::to_string(vnum) + '\t' + item.Name(item.hungarian, vnum) + '\t' + picture + '\t' + kind + '\n';
    heights += std::to_string(item.vnum) + '\t' + std::to_string(item.grades - 1) + '\t' +
               std::to_string(item.height) + '\n';
  }
  // Treasures that look like a starter's choice get no row here, since only practice items carry a
  // height.
  for (int id = firstTreasure; id < firstTreasure + int(treasuryOffers); ++id)
    if (const PracticeItem* item = FindPracticeItem(LikeOf(id)))
      heights += std::to_string(id) + "\t0\t" + std::to_string(item->height) + '\n';
  assets.Write("items/equipment-v090.tsv", Equipment());
  assets.Write("items/starter-v058.tsv", choices);
  assets.Write("items/catalog.tsv", items);
  assets.Write("items/details.tsv", heights);
}

// Builds the JSON by hand: the first label opens the brace and later ones begin with a comma.
// Nothing is escaped, so a label must hold no quotes or backslashes.
void WriteBonusLabels(const ContentFolder& assets) {
  std::string labels;
  for (const auto& bonus : practice_items::bonuses)
    labels += (labels.empty() ? "{\"" : ",\n\"") + std::to_string(bonus.type) + "\": \"" +
              std::string(bonus.hungarian) + '"';
  assets.Write("items/info/bonus-labels-v163.json", labels + "}\n");
}

std::string FittedWings() {
  QzWingCatalogue267 wings{fittedWingSchema, {}};
  for (int id = fittedWings.first; id <= fittedWings.last; ++id)
    for (int race = playerRaces.first; race <= playerRaces.last; ++race) {
      // The hash depends on the wing alone, so entries for different races point to the same model
      // and texture. The same string also fills sourceSha256.
      const std::string hash = HashName("", id, fileDigits, "");
      wings.entries.push_back({.id = id,
                               .race = race,
                               .bones = fittedWingBones,
                               .model = std::string(wingFolder) + hash + ".gr2",
                               .remap = std::string(wingSourceFolder) + "practice/detail_surface.tga=" +
                                        HashName(wingTextureFolder, id, fileDigits, ".dds"),
                               .sourceSha256 = hash,
                               .animationSeconds = 2});
    }
  return WriteRecord(wings);
}

}  // namespace

void MakeItemCatalogues(const ContentFolder& assets) {
  std::string display;
  for (int id : displayItemsV062)
    display +=
        std::to_string(id) + "\tKalóznapló\t" + std::string(displayIconFolder) + "journal.png\tQUEST\t0\t1\n";
  assets.Write("items/catalog-v062.tsv", display);

  // The table is named after the whole revision, the icon's folder after its first four
  // characters: v110-0 writes icons-v110-0.tsv but puts the picture under v110.
  const auto writeIcon = [&](const std::string& revision, int vnum) {
    const PracticeItem& item = *FindPracticeItem(vnum);
    assets.Write("items/icons-" + revision + ".tsv",
                 std::to_string(vnum) + '\t' + std::string(item.hungarian) + "\tUSE\t" +
                     HashedIcon(assets, "items/icons/" + revision.substr(0, 4) + '/', ItemPicture(item)) +
                     "\t1\n");
  };
  writeIcon("v104", practice_items::smallPotion);
  writeIcon("v110-0", practice_items::bigPotion);
  assets.Write("systems/treasury-v118.json", MakeTreasury(assets));

  const std::string item = std::to_string(costume);
  assets.Write("appearance/catalog-v110.tsv",
               "W\t0\t" + item + '\t' + HashName("appearance/models/v110/", costume, fileDigits, ".gr2") +
                   "\t\n" + GalaLooks() + WinterLooks());
  const std::string gala = std::to_string(galaBody);
  // Pairs each costume with the number of its shape: the first has shape 1, the gala body its own
  // number.
  std::string shapes = item + "\t1\n" + gala + '\t' + gala + '\n';
  // Winter coats are numbered on from firstWinterLook in the order of the list, so a new coat in
  // the middle would shift the looks after it.
  for (int look = firstWinterLook; const int coat : winterCoats)
    shapes += std::to_string(coat) + '\t' + std::to_string(look++) + '\n';
  assets.Write("appearance/items-v110.tsv", shapes);
  std::string petSeals;
  // Spans let both lists of pets pass through one loop, whatever their lengths.
  for (const std::span<const PracticePet> pets : {std::span<const PracticePet>(practicePets), {winterPets}})
    for (const PracticePet& pet : pets)
      petSeals += std::to_string(pet.seal) + '\t' + std::to_string(pet.seal) + '\n';
  assets.Write("ui/pet-presentation-v018/seals.tsv", petSeals);
  WriteItems(assets);
  WriteBonusLabels(assets);
  assets.Write("ui/qz67/wings.json", FittedWings());
  assets.Write("ui/qz73/equipment.json", EquipmentList());
}
