/*
 * Puts together what the player reads before confirming, and says whether it is complete. For a
 * stone this is a list of the target's sockets with an arrow at the one to be filled; for other
 * tools it is the target's own description. The card and the window both take their text from
 * BonusReview::Of, so the two reviews agree.
 */
#include "inventory/bonus_review.h"

#include <algorithm>

#include "game/game.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "ui/fills.h"
#include "ui/language_pick.h"

namespace {

using Stones = QzStoneApplyV193;

constexpr LinearColor tile{0.015f, 0.025f, 0.032f};

std::string SocketName(const QzMorvGame& game, int socket) {
  switch (socket) {
    case Stones::none:
      return std::string(LL("Nincs foglalat", "No socket"));
    case Stones::silver:
      return std::string(LL("Üres · ezüst", "Empty · silver"));
    case Stones::gold:
      return std::string(LL("Üres · arany", "Empty · gold"));
    case Stones::broken:
      return std::string(LL("Törött kő", "Broken stone"));
    // A socket holds either one of the states above or the number of the item that sits in it, so
    // what is left is looked up as an item's name.
    default:
      return game.items->ItemName(socket);
  }
}

// The arrow is at the socket that takes the stone.
std::string SocketPreview193(const QzMorvGame& game, const KnownItem& stone, const QzItemState& target) {
  const int taken = Stones::Socket(stone, target);
  std::string text;
  // Lists four sockets at most, or fewer if the target has fewer. Indices count from 0 and the
  // shown numbers from 1: if `taken` is 1, the arrow stands before "2.".
  for (int i = 0; i < std::min(4, int(target.sockets.size())); ++i)
    text += (i == taken ? "→ " : "   ") + std::to_string(i + 1) + ". " +
            SocketName(game, target.sockets[size_t(i)]) + '\n';
  return text + std::string(LL("A végső kompatibilitást a szerver ellenőrzi.",
                               "The server verifies final compatibility."));
}

}  // namespace

BonusReview BonusReview::Of(QzMorvGame& game, const QzItemState& tool, const QzItemState& target) {
  const KnownItem known = game.items->Known(&tool);
  // The sockets come with the target itself, so there is nothing to wait for. A description can
  // still be incomplete, which is why its text is tested below.
  if (Stones::Stone(known)) return {SocketPreview193(game, known, target), true};
  const std::string text = game.items->ItemDescription(target);
  return {text, ReviewTextReady193(text)};
}

void ApplyIcon193(const QzMorvGame& game, const QzItemState& item, const Rect& r) {
  Fill(r, tile);
  game.items->ItemIcon(item.vnum, {r.x + 5, r.y + 5, r.width - 10, r.height - 10});
}
