#include "commerce/commerce.h"

#include "commerce/npc_shop.h"
#include "ui/panels.h"

Commerce::Commerce(QzMorvGame& game) : Room(game), npcShop(std::make_unique<NpcShop>(game)) {}
Commerce::~Commerce() = default;

void Commerce::ReadDocuments() { npcShop->ObserveShopHandoff(); }

std::vector<PanelRow> Commerce::Panels() { return {npcShop->Row()}; }
