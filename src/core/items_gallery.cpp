/*
 * Drives the game through a table of inventory scenes and saves a screenshot of each in Hungarian
 * and in English. The scenes share one running game, so each starts from the panels and the choice
 * that the one before left behind. When the table is through, the large inventory is switched on
 * again and the open panel is asked to close.
 */
#include "core/items_gallery.h"

#include "core/game.h"
#include "engine/device/screenshot.h"
#include "engine/engine.h"
#include "inventory/bag_pages.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "ui/panels.h"

namespace {

// An empty cell changes nothing: the item captured earlier stays the chosen one.
void Choose(QzMorvGame& game, int cell) {
  if (const QzItemState* item = game.items->ItemAt(cell)) game.items->chosen->CaptureItem(*item);
}

struct Scene {
  const char* name;
  void (*set)(QzMorvGame& game);
};
// The order counts: the first entry opens the bag that the next ones show.
const Scene scenes[] = {
    {"items-bag", [](QzMorvGame&) { OpenPanel("Leltár"); }},
    {"items-chosen", [](QzMorvGame& game) { Choose(game, 0); }},
    {"items-two-pages", [](QzMorvGame& game) { game.items->pages->inventoryLarge207 = false; }},
    {"items-two-pages-chosen", [](QzMorvGame& game) { Choose(game, 0); }},
    {"items-inspection",
     [](QzMorvGame& game) {
       if (const QzItemState* item = game.items->ItemAt(0))
         game.items->inspection->InspectItem(QzItemInspection::Inventory(game, *item));
     }},
    {"items-special",
     [](QzMorvGame& game) {
       OpenPanel("Leltártípus");
       game.items->pages->SelectSpecialBagV194(1);
       Choose(game, QzInventorySlots::Start(2));
     }},
};

}  // namespace

void SaveItemPictures(QzMorvGame& game, const std::string& folder, const std::string& handset) {
  Engine& engine = game.GetEngine();
  for (const auto& [name, set] : scenes) {
    set(game);
    for (const std::string language : {"hu", "en"}) {
      game.language = language;
      // Two whole frames follow each change, so the picture isn't the first frame drawn with it.
      engine.Frame();
      engine.Frame();
      SaveScreenshot(engine.graphics, folder + '/' + name + '-' + language + '-' + handset + ".png");
    }
  }
  game.items->pages->inventoryLarge207 = true;
  TryCloseJourneyPanel();
}
