#include "companions/practice_items.h"

#include "actors/appearance_preview.h"
#include "assets/catalogues.h"
#include "companions/practice_assets.h"
#include "engine/device/files.h"
#include "engine/json/record.h"
#include "engine/modules/local_module.h"
#include "session/character_policy.h"

namespace {

constexpr int costume = 28, mount = 3;                  // types
constexpr int hairLook = 3, mountLook = 4, values = 6;  // of an item

// What a new character can choose; anything else looks like nothing.
QzPreviewFactsV167 FactsOf(int item) {
  QzPreviewFactsV167 facts{.ready = true, .vnum = item, .values = std::vector<int>(values)};
  const int look = StarterLook(item);
  if (look == 0) return facts;
  facts.type = costume;
  if (QzStarterChoices::Contains("hair", item)) {
    facts.sub = 1;
    facts.values[hairLook] = look;
  } else if (QzStarterChoices::Contains("mount", item)) {
    facts.type = mount;
    facts.mountRace = facts.values[mountLook] = look;
  }
  return facts;
}

}  // namespace

void AddPracticeItems(LocalModule& module) {
  module.On("previewFacts", [](PhoneObject, int32_t item) { return WriteRecord(FactsOf(item)); });
}

int StarterLook(int item) {
  static const Catalogues tables = [] {
    Catalogues read;
    LoadStarterChoices(read, ReadFile(BuiltContent("assets/items/starter-v058.tsv")));
    return read;
  }();
  return tables.StarterShape(item);
}
