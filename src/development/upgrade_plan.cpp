/*
 * Shows the recipes that start from one item and leads the player to where each is carried out.
 * `source` names the item, and `branch` and the materials' page say which part of its plan is on
 * view. Each interface pass looks the recipes up again from `source`, draws the selected one and
 * its materials, and then handles the buttons. The weapon itself is searched for only when a
 * button needs it, so a plan may stay open although the item has moved.
 */
#include "development/upgrade_plan.h"

#include <algorithm>

#include "development/bag_guide.h"
#include "development/equipment_catalogue.h"
#include "development/equipment_change.h"
#include "game/game.h"
#include "inventory/bag_layout.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "inventory/refining.h"
#include "session/inventory_document.h"
#include "support/support.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

// Serves as the title and also as the key by which the panel is opened, registered and recognised,
// so all of these change together.
constexpr std::string_view panel = "Fejlesztési terv";
constexpr Rect window{130, 70, 1020, 600};
constexpr Color better{0.4f, 1, 0.7f};

}  // namespace

void UpgradePlan::OpenUpgrade278() {
  // With no weapon worn, an item from an earlier opening stays the source and its plan opens
  // again. The message comes only if there has been none.
  if (const QzItemState* weapon = game.items->ItemAt(wornWeaponCell)) source = weapon->vnum;
  if (source == 0)
    return SetMessage(LL("Előbb vedd fel a fejleszthető fegyvered, vagy válaszd ki a leltárból.",
                         "Equip your upgradable weapon first, or select it in your inventory."));
  branch = materials.page = 0;
  OpenPanel(panel);
}

void UpgradePlan::Changed(int64_t previous) {
  // Zero has to be ruled out separately: without a plan `source` is 0 as well, and the two would
  // match.
  if (previous == 0 || previous != source) return;
  source = 0;
  if (game.panel == panel) DropPanel();
}

PanelRow UpgradePlan::Row() {
  // The callback keeps `this`, so the plan has to outlive the row it hands out.
  return {.names = {panel},
          .draw = [this] { UpgradeGUI278(); },
          .ownWindow = true,
          .bounds = [] { return window; }};
}

void UpgradePlan::UpgradeGUI278() {
  Frame(window, panel);
  // The close button comes before the recipes are looked up, so the panel can be closed even when
  // there are none.
  if (UiButtonV158({1093, 82, 42, 38}, "×")) {
    TryCloseJourneyPanel();
    return;
  }
  const EquipmentBook* book = equipment.Get();
  // Without a book the list is empty, which leads to the same text as an item without recipes.
  const auto recipes = book ? book->RecipesFrom(source) : std::span<const QzRecipe273>();
  if (recipes.empty())
    return Text({165, 165, 950, 155},
                LL("Ehhez a tárgyhoz nincs további igazolt fejlesztési recept. A többi felszerelésedet a "
                   "leltárban nézheted meg.",
                   "No further verified upgrade recipe is listed for this item. Inspect your other equipment "
                   "in the inventory."),
                20, Anchor::MiddleCenter);
  // The number of recipes can differ from when `branch` was set. The clamp needs at least one
  // recipe, which the return above ensures.
  branch = std::clamp(branch, 0, static_cast<int>(recipes.size()) - 1);
  const QzRecipe273& recipe = recipes[static_cast<size_t>(branch)];
  DrawRecipe(recipe);
  DrawMaterials(recipe);
  // Comes after the drawing, so a click changes what the next pass shows; `recipe` still refers to
  // the one drawn in this pass.
  StepButtons(static_cast<int>(recipes.size()), materials.Count(recipe.materials.size()));
  LeadOn(recipe);
}

void UpgradePlan::DrawRecipe(const QzRecipe273& recipe) const {
  // There is nothing to click here, so the passes that do not paint can skip all of it.
  if (!gui::Repainting()) return;
  game.items->ItemIcon(recipe.source, {170, 139, 70, 95});
  game.items->ItemIcon(recipe.target, {680, 139, 70, 95});
  Text({254, 145, 385, 75}, Phrase(LL("MOST\n{}", "NOW\n{}"), game.items->ItemName(recipe.source)), 20);
  Text({764, 145, 345, 75}, Phrase(LL("KÖVETKEZŐ\n{}", "NEXT\n{}"), game.items->ItemName(recipe.target)), 20);
  const auto changes = QzChange273::Compare(equipment.Find(recipe.source), equipment.Find(recipe.target));
  if (!changes.empty()) {
    // Just the first change is shown, so the order in which Compare returns them decides which one
    // the player sees.
    const QzChange273& first = changes[0];
    // A change without an applyId words itself; one with an applyId is worded as a bonus, with the
    // value after the upgrade and not the gain. The gain follows in brackets if the change has a
    // percentage.
    std::string text = first.applyId == 0
                           ? first.Text(game)
                           : game.items->BonusText(first.applyId, static_cast<int64_t>(first.after));
    if (first.Percent()) text += " (" + Percentage(first.Difference()) + ')';
    gui::Label({165, 248, 945, 44}, text, MallTextV155(22, better, Anchor::MiddleLeft));
  }
  Text({165, 294, 945, 55},
       LL("A tárgy alapértékei; az optok és ellenfélvédelmek külön számítanak. A végleges ár, sikeresély és "
          "eredmény mindig a szerveré.",
          "Item base values only; random attributes and enemy defence are separate. The final price, chance "
          "and outcome are always server-controlled."),
       14, Anchor::MiddleCenter);
  Text({165, 511, 950, 44},
       Phrase(LL("Szükséges szint: {} · Yang: {} · Alapesély: {}%",
                 "Required level: {} · Yang: {} · Base chance: {}%"),
              recipe.level, recipe.gold, recipe.chance),
       16, Anchor::MiddleCenter);
}

// ---- What it needs

int64_t UpgradePlan::Owned(int64_t material, const QzRecipe273& recipe) const {
  const QzItemState* weapon = game.items->ItemAt(wornWeaponCell);
  // A recipe can ask for its own source item as material, and then the worn weapon counts as well.
  // With 2 in the belongings and 1 worn, 3 are shown. Other materials get no such addition.
  const bool worn = weapon && material == recipe.source && weapon->vnum == material;
  return game.items->belongings->OwnedCount(material) + (worn ? weapon->count : 0);
}

void UpgradePlan::DrawMaterials(const QzRecipe273& recipe) {
  if (recipe.materials.empty())
    return Text({165, 370, 940, 65},
                LL("A recept nem kér további alapanyagot.", "This recipe requires no extra material."), 18,
                Anchor::MiddleCenter);
  const auto [first, end] = materials.Of(recipe.materials.size());
  // Rows are numbered from the start of the page, so each page begins at the same height. Three
  // rows stand at 355, 404 and 453 and end at 496, above the line with the price at 511.
  for (size_t i = first; i < end; ++i)
    MaterialRow(recipe.materials[i], recipe, 355 + 49 * static_cast<float>(i - first));
}

void UpgradePlan::MaterialRow(const QzMaterial273& material, const QzRecipe273& recipe, float y) const {
  const int64_t owned = Owned(material.vnum, recipe);
  game.items->ItemIcon(material.vnum, {168, y, 36, 39});
  Text({217, y, 660, 43}, Phrase("{}   {} / {}", game.items->ItemName(material.vnum), owned, material.count),
       16);
  const Rect button{890, y, 210, 41};
  // If the material is the weapon itself and the player has one, the button leads to that item and
  // not to the guide. It passes false, so it never begins a refinement.
  if (material.vnum == recipe.source && owned > 0) {
    if (UiButtonV158(button, LL("Mutasd a fegyverem", "Show my weapon"))) PlanInventory278(false);
  } else if (UiButtonV158(button, LL("Hol találom?", "Where to find?"))) {
    game.support->ShowInGuide(material.vnum);
  }
}

void UpgradePlan::StepButtons(int recipes, int pages) {
  const auto step = [&](int by) {
    // Adding `recipes` keeps the sum from going below zero: from 0 back by 1 among 3 gives (0 - 1
    // + 3) % 3 = 2. The page starts over because the next recipe may have fewer materials.
    branch = (branch + by + recipes) % recipes;
    materials.page = 0;
  };
  if (recipes > 1) {
    if (UiButtonV158({165, 569, 64, 43}, "‹")) step(-1);
    if (UiButtonV158({238, 569, 64, 43}, "›")) step(1);
  }
  if (pages > 1 && UiButtonV158({323, 569, 185, 43}, LL("További anyagok", "More materials")))
    materials.page = (materials.page + 1) % pages;
}

// ---- Who does it

void UpgradePlan::LeadOn(const QzRecipe273& recipe) const {
  const Rect button{540, 569, 560, 50};
  // Refining works on the player's own item, so it has to be found first. For other methods the
  // guide opens at the target, whether or not the item is still there.
  if (recipe.method == "refine") {
    if (UiButtonV158(button, LL("Kovács-ajánlat / fegyver megmutatása", "Blacksmith offer / show weapon")))
      PlanInventory278(true);
    return;
  }
  if (!UiButtonV158(button, LL("Mutasd Sel-Vorongot és a receptet", "Show Sel-Vorong and recipe"))) return;
  game.support->ShowInGuide(recipe.target);
  SetMessage(
      LL("Átváltás: Sel-Vorong. A receptet és az NPC-helyszínt a katalógus mutatja; a végrehajtást külön "
         "hagyod jóvá.",
         "Conversion: Sel-Vorong. The catalogue shows the recipe and NPC location; you approve execution "
         "separately."));
}

void UpgradePlan::PlanInventory278(bool offer) const {
  // The item may have been moved, used up or changed since the plan was opened, so it is searched
  // for by `source` at the moment of the click.
  const QzItemState* found = FindOwned(game, source);
  if (!found)
    return SetMessage(LL("Ez a tárgy már elmozdult. Nyisd meg újra a friss fejlesztési tervet.",
                         "The item changed. Reopen the current upgrade plan."));
  // A copy, so that the calls below do not depend on the pointer staying valid while they work.
  const QzItemState item = *found;
  // An item that cannot be refined as it is falls through and is merely shown, with advice on what
  // to do next.
  if (offer && game.items->refining->RefineEligible(item)) return game.items->refining->BeginRefine(item);
  // If it cannot be shown, the method ends without a text, as the messages below speak of an item
  // the player now sees.
  if (!ShowInBags(game, item)) return;
  SetMessage(
      QzMorvInventoryLayout::Worn(item.cell)
          ? LL("Ez a saját, viselt fegyvered. Fejlesztéshez előbb vedd le. A terv megnyitása nem költ el "
               "semmit; a végrehajtást külön hagyod jóvá.",
               "This is your currently equipped weapon. Unequip it before upgrading. Opening the plan spends "
               "nothing; execution needs separate approval.")
          : LL("Ez a saját fegyvered. A terv szerinti kovácsnál vagy Sel-Vorongnál fejlesztheted; a "
               "költséget és a végrehajtást külön hagyod jóvá.",
               "This is your weapon. Upgrade at the blacksmith or Sel-Vorong shown in the plan; costs and "
               "execution require separate approval."));
}
