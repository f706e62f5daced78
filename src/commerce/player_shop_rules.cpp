/*
 * Holds the checks and small calculations that the shop code shares: which items and prices are
 * allowed, whether the city's shop record belongs to the current world, and how shops are titled
 * and labelled. The functions keep no state of their own. Two of them write to what they are
 * given: AddYang appends to the arguments, and PlaceLabel moves the label and adds it to the list.
 */
#include "commerce/player_shop_rules.h"

#include <algorithm>
#include <cmath>

#include "commerce/stall_catalogue.h"
#include "engine/text/numbers.h"
#include "engine/text/utf8.h"
#include "session/inventory_document.h"
#include "session/inventory_slots.h"
#include "session/offline_shop_document.h"
#include "session/session.h"
#include "ui/text_policy.h"

namespace {

// Either bit is enough to keep an item out of shops.
constexpr int64_t notForShops = 0x2000 | 0x10000;  // anti-flags
constexpr size_t mostShops = 4096, longestTitle = 128;
constexpr int64_t highestId = UINT32_MAX;
constexpr int banners = 5;
constexpr int labelTries = 14;
constexpr float labelStep = 52, labelGap = 2;  // units

}  // namespace

std::optional<int64_t> QzMobileShopPolicy::Amount(std::string_view typed) {
  const auto amount = ParseDigits<int64_t>(typed);
  return amount && *amount > 0 ? amount : std::nullopt;
}

// Only the first of the carried bags counts, the one with index 0.
bool QzMobileShopPolicy::SaleCell(const QzItemState& item) {
  return item.window == ItemWindow::carried && QzInventorySlots::BagOf(item.cell) == 0 && item.count > 0 &&
         !(item.antiFlags & notForShops);
}

// The low half goes first: 5000000000 becomes 705032704 and 1, since 4294967296 + 705032704 gives
// the sum again.
void QzMobileShopPolicy::AddYang(std::vector<int32_t>& arguments, int64_t yang) {
  arguments.push_back(LowBits(yang));
  arguments.push_back(LowBits(yang >> 32));
}

// The record and the world's state come separately, so both the character and the world's epoch
// must agree; a record from before a change of world fails here.
bool QzShopPolicy197::Fresh(const QzShopWorld197& world, const QzWorldSnapshot* state) {
  return world.connected && world.entities.size() <= mostShops && state && state->main &&
         state->stage == "playing" && world.actor == state->main->id && world.worldEpoch == state->worldEpoch;
}

bool QzShopPolicy197::Entity(const QzShopEntity197& shop) {
  return shop.vid >= 1 && shop.vid <= highestId && shop.type >= 0 && shop.type < stallTypes &&
         shop.banner >= 0 && shop.banner <= banners && shop.x >= 0 && shop.y >= 0 && !shop.title.empty() &&
         !IsLonger(shop.title, longestTitle);
}

// In double, so that large coordinates lose nothing in the subtraction. A shop 3000 across and
// 4000 along is 5000 away, which is beyond `sight`.
double QzShopPolicy197::Away(const QzShopEntity197& shop, float x, float y) {
  return std::hypot(shop.x - double{x}, shop.y - double{y});
}

// Keeps what follows the first '@': "Owner@Swords" gives "Swords". Without an '@', or with nothing
// after it, the whole text stays.
std::string QzShopPolicy197::Title(std::string_view text) {
  std::string title = QzTextPolicy::Plain(text);
  const size_t owner = title.find('@');
  return owner == title.npos || owner + 1 == title.size() ? title : title.substr(owner + 1);
}

bool QzShopPolicy197::PlaceLabel(Rect& label, const Rect& safe, std::vector<Rect>& others) {
  for (int i = 0; i < labelTries; ++i, label.y -= labelStep) {
    // The label only ever moves up, so once it has left the safe area no later try could succeed.
    // It stays moved even when the result is false.
    if (label.x < safe.x || label.y < safe.y || label.Right() > safe.Right() ||
        label.Bottom() > safe.Bottom())
      return false;
    // Checked with the gap around it but stored without. A label 48 high at y 300 that meets
    // another there moves to 248 and ends at 296, which leaves the gap free.
    const Rect around{label.x - labelGap, label.y - labelGap, label.width + 2 * labelGap,
                      label.height + 2 * labelGap};
    if (std::ranges::any_of(others, [&](const Rect& other) { return other.Overlaps(around); })) continue;
    others.push_back(label);
    return true;
  }
  return false;
}
