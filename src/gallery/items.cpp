/*
 * Leads the bag and the things in it through choosing, moving, applying, refining, selling and
 * riding, one picture after another. Items are looked up by vnum in the current inventory, then
 * handed to the part of the game that deals with them. Panels, marks and the page layout carry
 * over between entries, so several of them first undo what an earlier one left. The refine offer
 * is made up through Pretend, with numbers chosen here.
 */
#include <algorithm>

#include "actors/actors.h"
#include "actors/mount_requests.h"
#include "engine/base/find.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "gallery/moments.h"
#include "game/game.h"
#include "inventory/bag_pages.h"
#include "inventory/batch_actions.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory.h"
#include "inventory/item_drop.h"
#include "inventory/item_moves.h"
#include "inventory/item_sheet.h"
#include "inventory/item_use.h"
#include "inventory/multi_selection.h"
#include "inventory/refining.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "ui/canvas.h"
#include "ui/kit.h"
#include "ui/panels.h"

namespace {

// Choose takes a null result as a missing item and does nothing. The entries that dereference the
// result need the item to be in the inventory. Each looks it up again instead of keeping the
// pointer over frames.
const QzItemState* Find(const QzMorvGame& game, int64_t vnum) {
  return FindIn(game.inventory->items, vnum, &QzItemState::vnum);
}

void Choose(QzMorvGame& game, int64_t vnum) {
  if (const QzItemState* item = Find(game, vnum)) game.items->chosen->CaptureItem(*item);
}

// A finger pulls a thing there, and rests. On the canvas.
void Pull(QzMorvGame& game, Vec2 from, Vec2 to) {
  constexpr int longEnough = 8;  // frames
  Engine& engine = game.GetEngine();
  // Takes a point on the canvas to a pixel for the input, which counts height from the bottom. On
  // a screen 1080 high, a point whose pixel is 200 from the top becomes 880.
  const auto pixel = [&engine](Vec2 point) {
    const Vec3 below = TransformPoint(CurrentUICanvas().Matrix(), Vec3(point, 0));
    return Vec2(below.x, static_cast<float>(engine.input.ScreenSize().y) - below.y);
  };
  engine.input.TouchDown(0, pixel(from));
  // The finger rests for eight frames before it moves; without them the touch would be a plain
  // swipe.
  for (int frame = 0; frame < longEnough; ++frame) engine.Frame();
  // The finger is not lifted here. SaveMoments releases the input after the picture, so the thing
  // is still held when it is taken.
  engine.input.TouchMove(0, pixel(to));
}

constexpr int vest = 11203, potion = 1'101'001, chest = 50012, stone = 28430, sword = 13, horseSeal = 71114,
              roll = 89083;
constexpr double serverAnswers = 1, toRead = 1;  // s

const Moment moments[] = {
    {"items-bag", [](QzMorvGame&) { OpenPanel("Leltár"); }},
    {"items-pulled",
     [](QzMorvGame& game) {
       Pull(game, {765, 398}, {688, 600});
     }},
    {"items-chosen", [](QzMorvGame& game) { Choose(game, vest); }},
    {"items-potion", [](QzMorvGame& game) { Choose(game, potion); }},
    {"items-quick-slot", [](QzMorvGame& game) { game.items->chosen->inventoryQuickChoice = true; }},
    {"items-split", [](QzMorvGame& game) { game.items->chosen->ChooseMoveV150(100); }},
    {"items-marked",
     [](QzMorvGame& game) {
       // Marking is begun first, then the two items are toggled one by one. It lasts until the
       // next entry ends it.
       game.items->multi->Begin();
       for (const int vnum : {vest, potion}) game.items->multi->ToggleMulti244(*Find(game, vnum));
     }},
    {"items-two-pages",
     [](QzMorvGame& game) {
       game.items->multi->End();
       // The layout stays like this until items-tool-beside-one-page sets it back.
       game.items->pages->inventoryLarge207 = false;
     }},
    {"items-two-pages-chosen", [](QzMorvGame& game) { Choose(game, vest); }, toRead},
    {"items-inspection",
     [](QzMorvGame& game) {
       game.items->inspection->InspectItem(QzItemInspection::Inventory(game, *Find(game, vest)));
     }},
    {"items-sheet", [](QzMorvGame& game) { game.items->sheet->SelectItem(*Find(game, potion)); }, toRead},
    {"items-move",
     [](QzMorvGame& game) {
       game.items->moves->BeginInventoryMove(*Find(game, potion), QzInventorySlots::pageCells, 100);
     }},
    {"items-many", [](QzMorvGame& game) { game.items->use->BeginBulkUseV149(*Find(game, chest)); }, toRead},
    {"items-roll",
     [](QzMorvGame& game) {
       OpenPanel("Leltár");
       game.items->apply->ApplyInventoryItemV149(*Find(game, roll), Find(game, sword));
       OpenPanel("Leltár");
     },
     toRead},
    {"items-tool",
     [](QzMorvGame& game) {
       // The tool is first shown with no panel open; two entries later the same tool is shown with
       // the bag open.
       DropPanel();
       game.items->apply->ArmBonusV159(*Find(game, stone));
     }},
    {"items-tool-review",
     [](QzMorvGame& game) {
       // The tool is passed by reference and must exist, while the target goes as a pointer.
       game.items->apply->ApplyInventoryItemV149(*Find(game, stone), Find(game, sword));
     },
     toRead},
    {"items-tool-in-bags",
     [](QzMorvGame& game) {
       // Goes back from the review to choosing a target, so that the same stone and sword can be
       // reviewed again, this time from the bag.
       game.items->apply->OtherTarget();
       OpenPanel("Leltár");
     }},
    {"items-tool-in-bags-review",
     [](QzMorvGame& game) {
       game.items->apply->ApplyInventoryItemV149(*Find(game, stone), Find(game, sword));
     },
     toRead},
    {"items-tool-beside-one-page",
     [](QzMorvGame& game) {
       game.items->apply->OtherTarget();
       // Undoes the change made in items-two-pages.
       game.items->pages->inventoryLarge207 = true;
     }},
    {"items-stones", [](QzMorvGame& game) { game.items->apply->BeginStoneFor207(*Find(game, sword)); }},
    {"items-stones-review", [](QzMorvGame& game) { Press(game, "Stone of strength"); }, toRead},
    {"items-drop", [](QzMorvGame& game) { game.items->drop->BeginDrop(*Find(game, potion), 5); },
     serverAnswers + toRead},
    {"items-smith", [](QzMorvGame& game) { game.items->refining->BeginRefine(*Find(game, sword)); }},
    {"items-offer",
     [](QzMorvGame& game) {
       // The offer names the revision of the present inventory, so that the two belong together.
       // Both materials suffice: 2 stones of 3 owned and 20 potions of 200. The result is the vnum
       // after the sword's, 14.
       Pretend(game, [&](QzSystems& systems) {
         systems.refine = {.revision = 9,
                           .phase = 2,
                           .inventory = game.inventory->revision,
                           .probability = 70,
                           .src = sword,
                           .result = sword + 1,
                           .cost = 12'000,
                           .materials = {{.vnum = stone, .count = 2, .owned = 3},
                                         {.vnum = potion, .count = 20, .owned = 200}}};
       });
       OpenPanel("Tárgyfejlesztés");
     }},
    {"items-glows", [](QzMorvGame&) { OpenPanel("Effektek"); }},
    {"items-costumes",
     [](QzMorvGame& game) {
       OpenPanel("Leltár");
       Press(game, "Costumes");
     }},
    {"items-sell",
     [](QzMorvGame& game) {
       // items-drop-several marks nothing itself, so it depends on the marks made here.
       game.items->multi->Begin();
       for (const int vnum : {vest, potion}) game.items->multi->ToggleMulti244(*Find(game, vnum));
       game.items->batches->BeginMulti244(QzBatchAction244::Operation::Sell);
     },
     toRead},
    {"items-drop-several", [](QzMorvGame& game) { game.items->batches->BeginBatchDrop(); }, toRead},
    {"items-quick-desk", [](QzMorvGame&) { OpenPanel("Gyorshely"); }},
    {"items-quick-desk-review", [](QzMorvGame& game) { Press(game, "Storm sword+3"); }, toRead},
    {"items-special",
     [](QzMorvGame& game) {
       OpenPanel("Leltártípus");
       game.items->pages->SelectSpecialBagV194(1);
       // The page is selected before the stone is chosen. If the stone is missing, Choose does
       // nothing and the picture shows the page alone.
       Choose(game, stone);
     }},
    {"items-mounts", [](QzMorvGame&) { OpenPanel("Hátasok"); }},
    {"items-mount", [](QzMorvGame& game) { Press(game, "Seal of the bay horse"); }, 1.5},
    {"items-mounting", [](QzMorvGame& game) { game.actors->riding->UseMountSeal(*Find(game, horseSeal)); },
     serverAnswers},
};

}  // namespace

std::span<const Moment> ItemMoments() { return moments; }
