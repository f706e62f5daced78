#include "commerce/commerce.h"

#include "commerce/handing_over.h"
#include "commerce/npc_shop.h"
#include "commerce/system_review.h"
#include "commerce/trade.h"
#include "ui/panels.h"

Commerce::Commerce(QzMorvGame& game)
    : Room(game),
      npcShop(std::make_unique<NpcShop>(game)),
      trade(std::make_unique<Trade>(game)),
      handingOver(std::make_unique<HandingOver>(game)),
      review(std::make_unique<SystemReview>(game)) {}

Commerce::~Commerce() = default;

void Commerce::ReadDocuments() {
  npcShop->ObserveShopHandoff();
  trade->CommercePoll();
  handingOver->InventoryTransferPoll();
}

void Commerce::ForgetWorld() {
  npcShop->ForgetWorld();
  trade->ForgetWorld();
  handingOver->Forget();
  review->Drop();
}

void Commerce::Rest() { handingOver->Forget(); }

std::vector<PanelRow> Commerce::Panels() {
  std::vector<PanelRow> panels = trade->Rows();
  panels.push_back(handingOver->Row());
  panels.push_back(npcShop->Row());
  panels.push_back(review->Row());
  return panels;
}
