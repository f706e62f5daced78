/*
 * Joins the parts that deal with the player's belongings and passes the calls of the game on to
 * them. The parts keep their own state, so what is held here is mainly the parts themselves and a
 * cache of icons. Questions about items are answered by texts and belongings, while polling,
 * reading documents, resting and forgetting are spread over the parts concerned. Panels gathers
 * the rows they offer into one list.
 */
#include "inventory/inventory.h"

#include "assets/catalogues.h"
#include "engine/gui/gui.h"
#include "game/game.h"
#include "inventory/bag_cells.h"
#include "inventory/bag_fingers.h"
#include "inventory/bag_pages.h"
#include "inventory/bag_sorting.h"
#include "inventory/batch_actions.h"
#include "inventory/belongings.h"
#include "inventory/bonus_apply.h"
#include "inventory/bonus_window.h"
#include "inventory/chosen_item.h"
#include "inventory/effects_panel.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory_window.h"
#include "inventory/item_drop.h"
#include "inventory/item_moves.h"
#include "inventory/item_rules.h"
#include "inventory/item_sheet.h"
#include "inventory/item_texts.h"
#include "inventory/item_use.h"
#include "inventory/multi_selection.h"
#include "inventory/quick_desk.h"
#include "inventory/refining.h"
#include "inventory/reward_items.h"
#include "ui/kit.h"
#include "ui/pictures.h"

// Members are built in the order in which the header declares them, whatever the order here. The
// bonus window is given *apply, so apply must stay declared above it.
Inventory::Inventory(QzMorvGame& game)
    : Room(game),
      texts(std::make_unique<ItemTexts>(game)),
      belongings(std::make_unique<Belongings>(game)),
      chosen(std::make_unique<ChosenItem>(game)),
      pages(std::make_unique<BagPages>(game)),
      sorting(std::make_unique<BagSorting>(game)),
      cells(std::make_unique<BagCells>(game)),
      fingers(std::make_unique<BagFingers>(game)),
      inspection(std::make_unique<InspectionPanel>(game)),
      sheet(std::make_unique<ItemSheet>(game)),
      moves(std::make_unique<ItemMoves>(game)),
      use(std::make_unique<ItemUse>(game)),
      drop(std::make_unique<ItemDrop>(game)),
      multi(std::make_unique<MultiSelection>(game)),
      batches(std::make_unique<BatchActions>(game)),
      apply(std::make_unique<BonusApply>(game)),
      refining(std::make_unique<Refining>(game)),
      quickSlots(game),
      quickDesk(std::make_unique<QuickDesk>(game)),
      window(std::make_unique<InventoryWindow>(game)),
      bonusWindow(std::make_unique<BonusWindow>(game, *apply)),
      effects(std::make_unique<EffectsPanel>(game)) {
  // A move or drag that was begun in a panel must not go on once that panel has closed.
  game.ui->panels.whenClosed.push_back([this] {
    chosen->CancelMove();
    fingers->CancelInventoryDrag();
  });
}

Inventory::~Inventory() = default;

std::string Inventory::ItemName(int64_t item) const { return texts->ItemName(item); }
std::string Inventory::ItemDescription(const QzItemState& item) { return texts->ItemDescription(item); }
std::string Inventory::BonusText(int type, int64_t value) { return texts->BonusText(type, value); }

Texture* Inventory::Icon(int64_t item) const {
  // The entry is made before the search, so an item without a picture is remembered too, and
  // FindIcon runs once for each number.
  const auto [icon, isNew] = icons.try_emplace(item);
  if (isNew) icon->second = FindIcon(item);
  return icon->second.Get();
}

Texture* Inventory::FindIcon(int64_t item) const {
  // Reward art goes before the catalogue. An item that has neither a path there nor an icon name
  // in the catalogue gets no picture.
  if (const std::string art = QzRewardArt245::Path(item); !art.empty()) return ContentImage(art);
  const auto known = game.catalogues->items.find(item);
  if (known == game.catalogues->items.end() || known->second.icon.empty()) return nullptr;
  return ContentImage(known->second.icon);
}

void Inventory::ItemIcon(int64_t item, const Rect& rect) const {
  if (Texture* icon = Icon(item)) gui::Picture(rect, icon, gui::Fit::Inside);
}

const QzItemState* Inventory::ItemAt(int cell) const { return belongings->ItemAt(cell); }
const QzItemFact* Inventory::Fact(const QzItemState& item) const { return belongings->Fact(item); }
// No item is a valid question: it gives an answer with both pointers empty, and Fact is not asked.
KnownItem Inventory::Known(const QzItemState* item) const { return {item, item ? Fact(*item) : nullptr}; }

int Inventory::NewestRevision() {
  try {
    // A failed read is no error for the caller, who then gets the revision of the inventory held
    // so far, or 0 if there is none.
    game.ReadInventoryNow();
  } catch (const std::exception&) {  // the last one counts
  }
  return game.inventory ? game.inventory->revision : 0;
}

void Inventory::Poll() {
  apply->PollBonusApplyV159();
  fingers->InventoryPointersV150();
}

// Gives up what is under way, yet keeps the chosen item, the pages and the quick slots, which the
// Forget calls deal with.
void Inventory::Rest() {
  moves->Rest();
  batches->Rest();
  apply->CancelBonusChoiceV159();
  refining->Forget();
}

void Inventory::ReadDocuments() {
  // Comes first because ItemAt and Fact answer out of belongings; the parts after it are called
  // once its facts have been dealt with.
  belongings->ResolveInventoryFacts();
  batches->ReadDocuments();
  drop->ReadDocuments();
  refining->ReadDocuments();
  apply->ReadDocuments();
  moves->ReadDocuments();
  quickSlots.ReadDocuments();
}

// Drops what hangs on the world, while ForgetPlayer resets pages, sorting and quick slots. The
// icons outlast both, being kept by item number.
void Inventory::ForgetWorld() {
  belongings->ForgetWorld();
  chosen->Forget();
  moves->ForgetWorld();
  use->ForgetWorld();
  drop->ForgetWorld();
  multi->End();
  batches->ForgetWorld();
  apply->CancelBonusChoiceV159();
  refining->ForgetWorld();
  fingers->CancelInventoryDrag();
}

void Inventory::ForgetPlayer() {
  pages->ForgetPlayer();
  sorting->Close();
  quickSlots.quickPage = 0;
  quickDesk->ForgetPlayer();
}
void Inventory::LetGo() { fingers->CancelInventoryDrag(); }
void Inventory::DrawOverPanels() { fingers->InventoryDragOverlay(); }

std::vector<PanelRow> Inventory::Panels() {
  std::vector<PanelRow> panels = window->Rows();
  // Elements of a braced list are const, so each row is copied out by value and the copy is moved
  // on. The rows of batches and refining come as whole lists and are moved without that copy.
  for (PanelRow row : {inspection->Row(), sheet->Row(), moves->Row(), use->Row(), drop->Row(),
                       bonusWindow->Row(), quickDesk->Row(), effects->Row()})
    panels.push_back(std::move(row));
  for (PanelRow& row : batches->Rows()) panels.push_back(std::move(row));
  for (PanelRow& row : refining->Rows()) panels.push_back(std::move(row));
  return panels;
}
