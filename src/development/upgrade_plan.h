#pragma once
#include <cstdint>

#include "development/equipment_book.h"
#include "ui/pager.h"

class EquipmentCatalogue;
class QzMorvGame;
struct PanelRow;
struct QzItemState;

// "Fejlesztési terv": what the player's weapon can become, and what that needs. It only leads to those who do
// it.
class UpgradePlan {
 public:
  UpgradePlan(QzMorvGame& game, EquipmentCatalogue& equipment) : game(game), equipment(equipment) {}

  void OpenUpgrade278();           // of the worn weapon
  void Changed(int64_t previous);  // that item has become another one
  PanelRow Row();

 private:
  void UpgradeGUI278();
  void DrawRecipe(const QzRecipe273& recipe) const;
  void DrawMaterials(const QzRecipe273& recipe);
  void MaterialRow(const QzMaterial273& material, const QzRecipe273& recipe, float y) const;
  void StepButtons(int recipes, int pages);
  void LeadOn(const QzRecipe273& recipe) const;
  void PlanInventory278(bool offer) const;
  int64_t Owned(int64_t material, const QzRecipe273& recipe) const;

  QzMorvGame& game;
  EquipmentCatalogue& equipment;
  int64_t source = 0;  // the item whose plan is shown
  int branch = 0;      // which recipe
  Pages materials{3};
};
