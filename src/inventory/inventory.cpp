#include "inventory/inventory.h"

#include "assets/catalogues.h"
#include "core/game.h"
#include "engine/gui/gui.h"
#include "inventory/bag_cells.h"
#include "inventory/bag_fingers.h"
#include "inventory/bag_pages.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inspection_panel.h"
#include "inventory/inventory_window.h"
#include "inventory/item_texts.h"
#include "ui/kit.h"
#include "ui/pictures.h"

Inventory::Inventory(QzMorvGame& game)
    : Room(game),
      texts(std::make_unique<ItemTexts>(game)),
      belongings(std::make_unique<Belongings>(game)),
      chosen(std::make_unique<ChosenItem>(game)),
      pages(std::make_unique<BagPages>(game)),
      cells(std::make_unique<BagCells>(game)),
      inspection(std::make_unique<InspectionPanel>(game)),
      quickSlots(game),
      fingers(std::make_unique<BagFingers>(game)),
      window(std::make_unique<InventoryWindow>(game)) {
  game.ui->panels.whenClosed.push_back([this] { pages->ShowMainBag(); });
}

Inventory::~Inventory() = default;

std::string Inventory::ItemName(int64_t item) const { return texts->ItemName(item); }
std::string Inventory::ItemDescription(const QzItemState& item) { return texts->ItemDescription(item); }
std::string Inventory::BonusText(int type, int64_t value) { return texts->BonusText(type, value); }

Texture* Inventory::Icon(int64_t item) const {
  const auto known = game.catalogues->items.find(item);
  if (known == game.catalogues->items.end() || known->second.icon.empty()) return nullptr;
  return ContentImage(known->second.icon);
}

void Inventory::ItemIcon(int64_t item, const Rect& rect) const {
  if (Texture* icon = Icon(item)) gui::Picture(rect, icon, gui::Fit::Inside);
}

const QzItemState* Inventory::ItemAt(int cell) const { return belongings->ItemAt(cell); }
const QzItemFact* Inventory::Fact(const QzItemState& item) const { return belongings->Fact(item); }

void Inventory::Poll() { fingers->InventoryPointersV150(); }
void Inventory::ReadDocuments() { belongings->ResolveInventoryFacts(); }

void Inventory::ForgetWorld() {
  belongings->ForgetWorld();
  chosen->Forget();
  fingers->Cancel();
}

void Inventory::LetGo() { fingers->Cancel(); }

std::vector<PanelRow> Inventory::Panels() {
  std::vector<PanelRow> panels = window->Rows();
  panels.push_back(inspection->Row());
  return panels;
}
