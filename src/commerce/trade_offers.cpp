/*
 * Answers questions about an exchange without changing it: what may be done with it now, where an
 * item fits, and whether two states of it differ in what matters.
 */
#include "commerce/trade_offers.h"

#include <algorithm>
#include <tuple>

#include "engine/text/numbers.h"

bool Editable(const QzExchange& exchange) { return Acceptable(exchange) && !exchange.peerAccepted; }

bool Acceptable(const QzExchange& exchange) {
  return exchange.open && !exchange.pending && !exchange.uncertain && !exchange.selfAccepted;
}

int FreeSlot(const std::vector<QzExchangeItem>& offer) {
  for (int slot = 0; slot < offerSlots; ++slot)
    if (std::ranges::find(offer, slot, &QzExchangeItem::slot) == offer.end()) return slot;
  return -1;
}

const QzExchangeItem* ItemIn(const std::vector<QzExchangeItem>& offer, int slot) {
  // The count guards the dereference, as found may be the end.
  const auto found = std::ranges::find(offer, slot, &QzExchangeItem::slot);
  return std::ranges::count(offer, slot, &QzExchangeItem::slot) == 1 ? &*found : nullptr;
}

std::optional<int64_t> OfferedGold(std::string_view typed, int64_t own) {
  // With 500 owned, "500" passes while "0" and "501" don't.
  const auto amount = ParseDigits<int64_t>(typed);
  return amount && *amount >= 1 && *amount <= own ? amount : std::nullopt;
}

bool Agreement::LooksLike(const Agreement& other) const {
  // Leaves out the revision and both acceptances, so a change in only those still looks the same.
  const auto seen = [](const QzExchange& e) {
    return std::tie(e.peer, e.selfGold, e.peerGold, e.selfItems, e.peerItems);
  };
  return seen(offers) == seen(other.offers);
}

bool OwnSideDiffers(const QzExchange& before, const QzExchange& now) {
  const auto own = [](const QzExchange& e) { return std::tie(e.selfAccepted, e.selfGold, e.selfItems); };
  return own(before) != own(now);
}

HandOff NextHandOff(const QzExchange& exchange, int64_t peer, std::string_view name, bool asking) {
  // Closed is normal while the request is still being asked; otherwise the exchange is over.
  if (!exchange.open) return asking ? HandOff::Waits : HandOff::Ends;
  if (exchange.peer != peer || exchange.name != name) return HandOff::Ends;
  if (exchange.pending) return HandOff::Waits;
  // An acceptance by either side ends it, as nothing can be added then.
  return Editable(exchange) ? HandOff::IsOffered : HandOff::Ends;
}
