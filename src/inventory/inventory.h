#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/handle.h"
#include "game/room.h"
#include "inventory/quick_slots.h"

class BagCells;
class BagFingers;
class BagPages;
class BagSorting;
class BatchActions;
class Belongings;
class BonusApply;
class BonusWindow;
class ChosenItem;
class EffectsPanel;
class InspectionPanel;
class InventoryWindow;
class ItemDrop;
class ItemMoves;
class ItemSheet;
class ItemTexts;
class ItemUse;
class MultiSelection;
class QuickDesk;
class Refining;
class Texture;
struct KnownItem;
struct QzItemFact;
struct QzItemState;
struct Rect;

// What the player owns: bags, equipment, items and what is done with them.
class Inventory : public Room {
 public:
  explicit Inventory(QzMorvGame& game);
  ~Inventory() override;

  // Of any item, in the player's language
  std::string ItemName(int64_t item) const;              // never empty
  std::string ItemDescription(const QzItemState& item);  // may still be on its way
  std::string BonusText(int type, int64_t value);        // such as "Strength +12"
  Texture* Icon(int64_t item) const;                     // none: it has no picture
  void ItemIcon(int64_t item, const Rect& rect) const;   // draws it, if there is one

  // What the player has; `belongings` tells more.
  const QzItemState* ItemAt(int cell) const;              // none: nothing certain lies there
  const QzItemFact* Fact(const QzItemState& item) const;  // none: it isn't known (yet)
  KnownItem Known(const QzItemState* item) const;         // both together, for inventory/item_rules.h

  // Reads them anew: things in there may change each second, and the server does nothing for who doesn't
  // know. What was found before has to be found again.
  int NewestRevision();

  void Poll() override;
  void ReadDocuments() override;
  void ForgetWorld() override;
  void ForgetPlayer() override;
  void Rest() override;
  void LetGo() override;
  void DrawOverPanels() override;
  std::vector<PanelRow> Panels() override;

  const std::unique_ptr<ItemTexts> texts;
  const std::unique_ptr<Belongings> belongings;
  const std::unique_ptr<ChosenItem> chosen;
  const std::unique_ptr<BagPages> pages;
  const std::unique_ptr<BagSorting> sorting;
  const std::unique_ptr<BagCells> cells;
  const std::unique_ptr<BagFingers> fingers;
  const std::unique_ptr<InspectionPanel> inspection;
  const std::unique_ptr<ItemSheet> sheet;
  // What the player does with them
  const std::unique_ptr<ItemMoves> moves;
  const std::unique_ptr<ItemUse> use;
  const std::unique_ptr<ItemDrop> drop;
  const std::unique_ptr<MultiSelection> multi;
  const std::unique_ptr<BatchActions> batches;
  const std::unique_ptr<BonusApply> apply;
  const std::unique_ptr<Refining> refining;
  QuickSlots quickSlots;
  const std::unique_ptr<QuickDesk> quickDesk;

 private:
  Texture* FindIcon(int64_t item) const;

  mutable std::unordered_map<int64_t, Handle<Texture>> icons;  // that were asked for
  const std::unique_ptr<InventoryWindow> window;
  const std::unique_ptr<BonusWindow> bonusWindow;
  const std::unique_ptr<EffectsPanel> effects;
};
