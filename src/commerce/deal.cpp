#include "commerce/deal.h"

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/inventory.h"

void Deal::Begin(int64_t vnum, int64_t more, std::string done) {
  item = vnum;
  before = game.items->belongings->OwnedCount(item);
  expected = before + more;
  request.Begin(game, {.confirmed = std::move(done)});
}

ServerRequest::Answer Deal::Told(bool answered) const {
  if (!game.inventory) return ServerRequest::Answer::None;
  const int64_t owned = game.items->belongings->OwnedCount(item);
  if (owned == expected) return ServerRequest::Answer::Confirmed;
  if (!answered) return ServerRequest::Answer::None;
  return owned == before ? ServerRequest::Answer::Refused : ServerRequest::Answer::Uncertain;
}

void Deal::Observe(bool answered, std::string_view said) {
  request.Observe(game, Told(answered), answered ? said : std::string_view());
}
