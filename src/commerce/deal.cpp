/*
 * Judges a purchase or sale by comparing pieces, Yang and bag revision with what Begin noted.
 * Observe passes Told's verdict on to the request.
 */
#include "commerce/deal.h"

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/world_document.h"

void Deal::Begin(int64_t vnum, int64_t more, std::string done, std::optional<int> paidFrom) {
  item = vnum;
  before = game.items->belongings->OwnedCount(item);
  expected = before + more;
  gold = game.state->gold;
  bags = game.inventory->revision;
  request.Begin(game, {.confirmed = std::move(done)}, paidFrom);
}

// With 5 pieces and 3 bought, 8 confirms even before an answer. Once answered, 6 with less Yang
// confirms too, 5 with the same Yang is a refusal, and the rest is uncertain. A sale that misses
// its count is never confirmed by Yang alone.
ServerRequest::Answer Deal::Told(bool answered) const {
  if (!game.inventory) return ServerRequest::Answer::None;
  const int64_t owned = game.items->belongings->OwnedCount(item);
  if (owned == expected) return ServerRequest::Answer::Confirmed;
  if (!answered) return ServerRequest::Answer::None;
  const bool buys = expected > before, paid = buys ? game.state->gold < gold : game.state->gold > gold;
  if (buys && paid) return ServerRequest::Answer::Confirmed;  // some of it is used up already
  return owned == before && !paid ? ServerRequest::Answer::Refused : ServerRequest::Answer::Uncertain;
}

// Who only renews his offers says nothing, and nothing has changed in the bags.
void Deal::Observe(bool answered, std::string_view said) {
  answered &= !said.empty() || (game.inventory && game.inventory->revision != bags);
  request.Observe(game, Told(answered), answered ? said : std::string_view());
}
