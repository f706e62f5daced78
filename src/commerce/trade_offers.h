#pragma once
#include <optional>
#include <string_view>

#include "session/systems_document.h"

// What the player may do with an exchange. The server holds both offers and gives them another revision with
// each change.

inline constexpr int offerSlots = 24;

bool Editable(const QzExchange& exchange);               // nobody has accepted it yet
bool Acceptable(const QzExchange& exchange);             // by the player
int FreeSlot(const std::vector<QzExchangeItem>& offer);  // -1: there is none
const QzExchangeItem* ItemIn(const std::vector<QzExchangeItem>& offer, int slot);  // none: nothing certain
std::optional<int64_t> OfferedGold(std::string_view typed, int64_t own);  // none: this can't be offered

// The player's look at both offers, without which nothing is accepted. It counts for exactly what it was
// about, and a second tap that comes too soon still belongs to the first.
class OfferReview {
 public:
  void Begin(const QzExchange& exchange, double now);
  bool Covers(const QzExchange& exchange) const;
  bool Done(const QzExchange& exchange, double now) const;  // it can be accepted

 private:
  int tradeReviewRevision = -1;
  int64_t peer = 0;
  double began = 0;  // s
};

// What becomes of a stack that the player wants to give to somebody.
enum class HandOff { Waits, IsOffered, Ends };
HandOff NextHandOff(const QzExchange& exchange, int64_t peer, std::string_view name, bool asking);
