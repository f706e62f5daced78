/*
 * Tells what an item is: its height, type, mount race and look. The handler for one item's preview
 * and the one for a whole inventory document both rest on PracticeFact. That tries first whether
 * the item is like another, then the practice items, then what a new character can choose.
 * StarterLook supplies the look for the last of these and for the preview, from a table that is
 * read once, at the first call that needs it.
 */
#include "companions/practice_items.h"

#include "actors/appearance_preview.h"
#include "assets/catalogues.h"
#include "companions/item_list.h"
#include "companions/practice_assets.h"
#include "companions/treasury_list.h"
#include "engine/device/files.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "quests/dragon_catalogue.h"
#include "session/character_policy.h"
#include "session/inventory_document.h"

namespace {

constexpr int hairLook = 3, mountLook = 4, values = 6;  // of an item

int MountOf(int64_t seal) {  // 0: it calls none
  constexpr std::pair<int, int> mounts[] = {{practice_items::horseSeal, 20203},
                                            {practice_items::frostReindeerSeal, 18534},
                                            {practice_items::reindeerSeal, 18535}};
  for (const auto& [item, race] : mounts)
    if (item == seal) return race;
  return 0;
}

QzPreviewFactsV167 PreviewFactsOf(int item) {
  const QzItemFact known = PracticeFact(item);
  QzPreviewFactsV167 facts{.ready = true, .vnum = item, .values = std::vector<int>(values)};
  facts.type = known.type;
  facts.sub = known.sub;
  facts.mountRace = known.mountRace;
  // Only one of the six values is set: a mount's look goes into values[4], that of anything else
  // into values[3].
  facts.values[known.mountRace > 0 ? mountLook : hairLook] = StarterLook(item);
  return facts;
}

std::string FactsOf(const std::string& inventory) {
  const auto read = ReadRecord<QzInventory>(inventory);
  QzItemFacts facts{.ready = read.has_value()};
  for (const QzItemState& item : read.value_or(QzInventory()).items) {
    QzItemFact fact = PracticeFact(item.vnum);
    // One unknown item makes the whole answer not ready, and so does a document that can't be
    // read. The item is still listed, so the facts keep the order and number of the items.
    facts.ready = facts.ready && fact.size > 0;
    fact.window = item.window;
    fact.cell = item.cell;
    facts.items.push_back(fact);
  }
  return WriteRecord(facts);
}

}  // namespace

void AddPracticeItems(LocalModule& module) {
  module.On("previewFacts", [](PhoneObject, int32_t item) { return WriteRecord(PreviewFactsOf(item)); });
  module.On("inventoryFacts",
            [](PhoneObject, std::string_view inventory) { return FactsOf(std::string(inventory)); });
}

QzItemFact PracticeFact(int64_t item) {
  // Takes over all facts of the item that it is like, but keeps the number that was asked for.
  if (const int like = LikeOf(static_cast<int>(item)); like != item) {
    QzItemFact fact = PracticeFact(like);
    fact.vnum = item;
    return fact;
  }
  if (const PracticeItem* known = FindPracticeItem(item)) {
    const JournalDragonSeal* dragon = FindDragonSeal(item);
    const int mount = dragon ? dragon->race : MountOf(item);
    return {.size = known->height, .mountRace = mount, .type = known->type, .sub = known->sub, .vnum = item};
  }
  const int vnum = static_cast<int>(item), look = StarterLook(vnum);
  // With a look it counts as a costume of size 1, until the lists below make a body two high or
  // turn a mount into a thing for use.
  QzItemFact fact{.size = look != 0, .type = look != 0 ? ItemType::costume : 0, .vnum = item};
  if (QzStarterChoices::Contains("body", vnum)) fact.size = 2;
  if (QzStarterChoices::Contains("hair", vnum)) fact.sub = CostumeType::hair;
  if (QzStarterChoices::Contains("mount", vnum)) {
    fact.type = ItemType::use;
    fact.mountRace = look;
  }
  return fact;
}

int StarterLook(int item) {
  // Three numbers in a row are their own look: winterCap + 2 gives winterCap + 2, without the
  // table.
  if (item >= practice_items::winterCap && item < practice_items::winterCap + 3) return item;
  static const Catalogues tables = [] {
    Catalogues read;
    LoadStarterChoices(read, ReadFile(BuiltContent("assets/items/starter-v058.tsv")));
    return read;
  }();
  return tables.StarterShape(LikeOf(item));
}
