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

// What the player accepts. It counts for exactly these offers, though only some of it can be seen.
struct Agreement {
  QzExchange offers;
  bool operator==(const Agreement&) const = default;
  bool LooksLike(const Agreement& other) const;
};

// Whether the server has done what the player asked of their own side.
bool OwnSideDiffers(const QzExchange& before, const QzExchange& now);

// What becomes of a stack that the player wants to give to somebody.
enum class HandOff { Waits, IsOffered, Ends };
HandOff NextHandOff(const QzExchange& exchange, int64_t peer, std::string_view name, bool asking);
