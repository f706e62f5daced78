/*
 * Owns the parts of commerce and hands each call of the game's Room interface to those it
 * concerns. It has hardly any logic of its own: what matters is which part is called in which
 * phase, and that a new part is added to each phase it needs. Trade, handing over, review and
 * market are public for other code, while the rest is reached only through the methods here.
 */
#include "commerce/commerce.h"

#include "actors/actors.h"
#include "actors/season_rides.h"
#include "commerce/advent_calendar.h"
#include "commerce/city_banners.h"
#include "commerce/handing_over.h"
#include "commerce/mall.h"
#include "commerce/mall_storage.h"
#include "commerce/market.h"
#include "commerce/npc_shop.h"
#include "commerce/pet_panel.h"
#include "commerce/remote_npcs.h"
#include "commerce/season_workshop.h"
#include "commerce/shop_review.h"
#include "commerce/system_review.h"
#include "commerce/trade.h"
#include "commerce/treasury.h"
#include "commerce/vip_account.h"
#include "game/game.h"
#include "ui/panels.h"

// Members are built in the order the header declares them, not in the order of this list.
// RemoteNpcs takes *vip, so `vip` must stay declared before it; it is then also destroyed after
// it.
Commerce::Commerce(QzMorvGame& game)
    : Room(game),
      trade(std::make_unique<Trade>(game)),
      handingOver(std::make_unique<HandingOver>(game)),
      review(std::make_unique<SystemReview>(game)),
      market(std::make_unique<Market>(game)),
      npcShop(std::make_unique<NpcShop>(game)),
      mall(std::make_unique<Mall>(game)),
      mallStorage(std::make_unique<MallStorage>(game)),
      workshop(std::make_unique<SeasonWorkshop>(game)),
      calendar(std::make_unique<AdventCalendar>(game)),
      vip(std::make_unique<VipAccount>(game)),
      remoteNpcs(std::make_unique<RemoteNpcs>(game, *vip)),
      treasury(std::make_unique<Treasury>(game)),
      pets(std::make_unique<PetPanel>(game)) {}

// Defined here because the header only forward-declares the parts, and unique_ptr needs their full
// types to delete them.
Commerce::~Commerce() = default;

const QzActorSnapshot* Commerce::Taker(int64_t id) const { return handingOver->Taker(id); }
void Commerce::HandOver(const QzItemState& item, const QzActorSnapshot& taker) {
  handingOver->Give(item, taker);
}

bool Commerce::CoversWorld() const { return mall->CoversWorld(); }
bool Commerce::TakesDialogue() const { return workshop->SeasonCaptured259(); }

void Commerce::Poll() {
  mall->Poll();
  workshop->Poll();
  vip->AccountPoll267();
}
void Commerce::Act() { market->Poll(); }

void Commerce::ReadDocuments() {
  npcShop->ObserveShopHandoff();
  trade->CommercePoll();
  handingOver->InventoryTransferPoll();
  mall->ReadDocuments();
  mallStorage->ReadDocuments();
  market->ReadDocuments();
  vip->ReadDocuments();
  remoteNpcs->RemoteNpcTick288();
  treasury->TreasuryPoll();
  pets->Observe();
}

// The ride belongs to the actors, not to a part owned here, so `game.actors` must exist by the
// time this is asked.
bool Commerce::HoldsThePlayer() const { return game.actors->seasonRides->SeasonOwnedRide259(); }

void Commerce::UseDocuments() {
  workshop->SeasonPoll259();
  calendar->Observe();
}

void Commerce::ForgetWorld() {
  workshop->ForgetWorld();
  npcShop->ForgetWorld();
  trade->ForgetWorld();
  handingOver->Forget();
  review->Drop();
  mall->ForgetWorld();
  mallStorage->ForgetWorld();
  market->ForgetWorld();
  vip->ForgetWorld();
  remoteNpcs->ForgetWorld();
  treasury->ForgetWorld();
  pets->ForgetWorld();
}

// Only the mall tells a change of player from a change of world. The VIP account uses one reset
// for both.
void Commerce::ForgetPlayer() {
  mall->ForgetPlayer();
  vip->ForgetWorld();
}

// Milder than ForgetWorld: trade, the NPC shop, the mall and the VIP account aren't touched, and
// of the market only its review is dropped.
void Commerce::Rest() {
  handingOver->Forget();
  review->Drop();
  market->review->Forget();
  mallStorage->Rest();
  workshop->Rest();
  remoteNpcs->Rest();
}

void Commerce::DrawLabels() { market->banners->ShopNames197(); }

void Commerce::DrawHud() {
  calendar->SeasonBadge259();
  remoteNpcs->RemoteNpcBadge288();
}

// Trade's rows start the list and the others are appended. A part whose row is left out here has
// no panel.
std::vector<PanelRow> Commerce::Panels() {
  std::vector<PanelRow> panels = trade->Rows();
  for (PanelRow& row : market->Rows()) panels.push_back(std::move(row));
  for (PanelRow& row : vip->Rows()) panels.push_back(std::move(row));
  panels.push_back(remoteNpcs->Row());
  panels.push_back(treasury->Row());
  panels.push_back(pets->Row());
  panels.push_back(handingOver->Row());
  panels.push_back(npcShop->Row());
  panels.push_back(review->Row());
  panels.push_back(mall->Row());
  panels.push_back(mallStorage->Row());
  panels.push_back(workshop->Row());
  panels.push_back(calendar->Row());
  return panels;
}
