/*
 * Draws the wide panel in which the player pairs a stone or another tool with a piece of equipment
 * and confirms it. The pairing can start from either side: a tool is held and equipment is listed,
 * or equipment is held and stones are listed. ApplyGUI207 decides by the state of BonusApply
 * between a notice, the list with details beside it, and the review. A pressed card hands the pair
 * to BonusApply, and a later draw then finds a target to review. The selections live there; the
 * window itself keeps only scroll positions.
 */
#include "inventory/bonus_window.h"

#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/bonus_apply.h"
#include "inventory/bonus_review.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "ui/ui.h"

namespace {

// These identify the panels, for PanelRow and OpenPanel, so they don't go through LL like the
// texts that the player reads.
constexpr std::string_view panel = "Tárgy módosítása", inventoryPanel = "Leltár";
constexpr LinearColor green{0.08f, 0.38f, 0.23f, 0.12f};

}  // namespace

PanelRow BonusWindow::Row() {
  return {.names = {panel},
          .draw = [this] { ApplyGUI207(); },
          .bounds = WideWindow,
          .back =
              [this] {
                Leave();
                return true;
              }};
}

// Every way out through this window's buttons, and the panel's back action, comes through here.
// The choice is cancelled before the bags open, so that they don't come up with a tool still
// waiting for a target.
void BonusWindow::Leave() {
  apply.CancelBonusChoiceV159();
  OpenPanel(inventoryPanel);
}

void BonusWindow::ApplyGUI207() {
  const QzItemState* tool = apply.BonusSourceV159();
  Text({44, 78, 1180, 42},
       apply.ForStone() ? LL("1. Felszerelés kiválasztva   →   2. Válassz követ   →   3. Behelyezés",
                             "1. Equipment selected   →   2. Choose stone   →   3. Insert")
                        : LL("1. Eszköz kiválasztva   →   2. Válassz felszerelést   →   3. Jóváhagyás",
                             "1. Tool selected   →   2. Choose equipment   →   3. Confirm"),
       19);
  SkinSmallFrame({44, 140, 772, 542});
  SkinSmallFrame({832, 140, 402, 542});
  // This is the side that was chosen first. It is described on the right while the list on the
  // left offers the other side.
  const QzItemState* shown = apply.ForStone() ? apply.FixedStoneTarget207() : tool;
  // This comes before the review and the list, as both would be about equipment that can't be
  // found any more.
  if (apply.ForStone() && !shown)
    return Text({66, 164, 722, 110},
                LL("A felszerelés megváltozott. Válaszd ki újra a leltárból.",
                   "The equipment changed. Select it again from inventory."),
                18, Anchor::UpperLeft);
  // If the tool has gone, the review is skipped. The player then gets the stones again if
  // equipment was chosen first, and otherwise the notice at the end.
  if (apply.Reviewing() && tool) return ApplyReview207(*tool);
  if (shown) {
    // A press in the list may change the selection, but `shown` was found before it, so this pass
    // still describes the item that it began with.
    Choices();
    return Details(*shown);
  }
  Text({66, 164, 722, 100},
       LL("Válassz követ, bónusztárgyat vagy üres foglalatos felszerelést a leltárban.",
          "Select a stone, bonus tool or equipment with an empty socket in inventory."),
       18, Anchor::UpperLeft);
  if (UiButtonV158({66, 300, 722, 54}, LL("Vissza a leltárba", "Back to inventory"))) Leave();
}

void BonusWindow::Details(const QzItemState& item) {
  ApplyIcon193(game, item, {852, 164, 80, 92});
  Text({946, 164, 264, 100}, game.items->ItemName(item.vnum), 19);
  // The scroll position is shared with the review's text. Choices resets it on a press, so that
  // the next text starts at its top.
  Description207({852, 284, 364, 220}, game.items->ItemDescription(item), applyDescription207, 16);
  Text({852, 516, 364, 92},
       LL("Kiválasztáskor nem fogy el tárgy. Behelyezés/alkalmazás csak a következő jóváhagyással történik.",
          "Selection consumes nothing. Only the final confirmation sends the application request."),
       16, Anchor::UpperLeft);
  if (UiButtonV158({852, 620, 364, 46}, LL("Mégsem · vissza a leltárba", "Cancel · back to inventory")))
    Leave();
}

void BonusWindow::Choices() {
  // What fits is judged by facts about the items. Before these have settled, the list could come
  // out empty and the player would be told wrongly that nothing is compatible.
  if (!game.items->belongings->FactsSettled())
    return Text({66, 164, 722, 80}, LL("A tárgyadatok frissülnek…", "Refreshing item data…"), 18,
                Anchor::UpperLeft);
  const bool forStone = apply.ForStone();
  Text({62, 154, 736, 44},
       forStone ? LL("BEHELYEZHETŐ KÖVEK", "COMPATIBLE STONES")
                : LL("MEGFELELŐ FELSZERELÉSEK", "COMPATIBLE EQUIPMENT"),
       18, Anchor::MiddleCenter);
  const std::vector<const QzItemState*> fitting = Fitting();
  if (fitting.empty())
    return Text({66, 224, 722, 200},
                LL("Nincs megfelelő tárgy. Kőhöz üres foglalat és levett felszerelés kell. Az arany kő arany "
                   "foglalatba helyezhető. A hiányzó követ a vegyeskereskedőnél tudod beszerezni.",
                   "No compatible item. Stones require an empty socket and unequipped equipment. Gold stones "
                   "require gold sockets."),
                18, Anchor::UpperLeft);
  // The press is only noted while the cards are drawn and acted on afterwards, because applying it
  // changes the selection that DrawChoice reads for its captions.
  const QzItemState* pressed = nullptr;
  // Eight cards make four rows, which with their gaps take at most 4 × 102 + 3 × 12 = 444 units,
  // the height of the list. A ninth card starts a fifth row, and the list has to scroll.
  const bool scrolls = fitting.size() > 8;  // which takes 24 units from the cards
  applyList207.Draw({60, 214, scrolls ? 724.0f : 700.0f, 444},
                    {.count = fitting.size(),
                     .columns = 2,
                     .height = 102,
                     .gap = 10,
                     .between = 12,
                     .idOf = [&](size_t i) { return fitting[i]->cell; }},
                    [&](size_t i, const Rect& card) {
                      if (DrawChoice(card, *fitting[i])) pressed = fitting[i];
                    });
  if (!pressed) return;
  applyDescription207 = {};
  // The tool goes first and the target second, whichever side was listed. When stones are listed,
  // the pressed card is the tool; otherwise it is the target. In that second case the tool is
  // there, since ApplyGUI207 calls this only with an item to show.
  if (forStone)
    apply.ApplyInventoryItemV149(*pressed, apply.FixedStoneTarget207());
  else
    apply.ApplyInventoryItemV149(*apply.BonusSourceV159(), pressed);
}

// Built anew for each draw. The pointers lead into the inventory's own items, so they mustn't be
// kept until the inventory may have changed.
std::vector<const QzItemState*> BonusWindow::Fitting() const {
  const KnownItem tool = game.items->Known(apply.BonusSourceV159()),
                  target = game.items->Known(apply.FixedStoneTarget207());
  std::vector<const QzItemState*> fitting;
  for (const QzItemState& item : game.inventory->items) {
    const KnownItem each = game.items->Known(&item);
    // Each item plays the part that is still open: the stone if equipment was chosen first, the
    // target if a tool was. CanTarget takes the tool first in both cases. The extra test keeps
    // other tools out of a list of stones, and things that aren't equipment out of a list of
    // targets.
    const bool fits =
        apply.ForStone() ? QzStoneApplyV193::Stone(each) && QzBonusApplyV159::CanTarget(each, target)
                         : QzBonusApplyV159::CanTarget(tool, each) && QzItemActionPolicyV149::Equipment(each);
    if (fits) fitting.push_back(&item);
  }
  return fitting;
}

bool BonusWindow::DrawChoice(const Rect& card, const QzItemState& item) const {
  SkinSmallFrame(card);
  Fill(card, green);
  ApplyIcon193(game, item, {card.x + 8, card.y + 10, 58, 76});
  Text({card.x + 76, card.y + 7, 256, 64}, game.items->ItemName(item.vnum), 16, Anchor::UpperLeft);
  // Stones show how many there are, as they may come in stacks; equipment shows only the
  // invitation to choose it.
  Text({card.x + 76, card.y + 70, 256, 24},
       apply.ForStone() ? Pieces(item.count) + std::string(LL(" · kiválasztás", " · select"))
                        : std::string(LL("Kiválasztás ›", "Select ›")),
       14, Anchor::MiddleCenter);
  // The whole card takes the press, so the caption at its foot is not a button of its own.
  return UiHitAreaV158(card, game.items->ItemName(item.vnum));
}

// ---- The review

void BonusWindow::ApplyReview207(const QzItemState& tool) {
  const bool stone = QzStoneApplyV193::Stone(game.items->Known(&tool));
  const QzItemState* target = apply.Target();
  Text({64, 156, 730, 50},
       LL("ELLENŐRZÉS · még nem használtunk fel semmit", "REVIEW · nothing has been consumed"), 19,
       Anchor::MiddleCenter);
  ApplyIcon193(game, tool, {70, 232, 76, 86});
  Text({164, 232, 600, 64}, game.items->ItemName(tool.vnum) + std::string(LL(" · 1 db", " · one item")), 19);
  // Without a target there is nothing to read, so this stays false and both confirming buttons are
  // told so.
  bool ready = false;
  if (target) {
    ApplyIcon193(game, *target, {70, 338, 76, 90});
    Text({164, 338, 600, 64}, game.items->ItemName(target->vnum), 20);
    const BonusReview review = BonusReview::Of(game, tool, *target);
    Description207({66, 452, 728, 206}, review.text, applyDescription207, 17);
    ready = review.ready;
  }
  Text({852, 164, 364, 74},
       stone ? LL("KŐ BEHELYEZÉSE", "INSERT STONE") : LL("BÓNUSZ MÓDOSÍTÁSA", "APPLY BONUS"), 22,
       Anchor::MiddleCenter);
  Text({852, 254, 364, 176}, Warning(stone), 17, Anchor::UpperLeft);
  // Plan 0 means that the normal slots are full and the player picks the one to replace. The first
  // button then stands for slot 4, the default of ConfirmButton, and a second one for slot 5.
  const bool choice = apply.Plan() == 0;
  const std::string_view confirm = stone    ? LL("Behelyezem a követ · 1 db", "Insert stone · one item")
                                   : choice ? LL("4. hely cseréje · 1 db", "Replace slot 4 · 1 item")
                                            : LL("Alkalmazom · 1 db", "Apply · one item");
  // The second button is reached only if the first sent nothing, so one pass sends one request at
  // most. After sending, the window closes at once and the way back below isn't drawn.
  if (apply.ConfirmButton({852, 456, 364, 64}, confirm, ready) ||
      (choice && apply.ConfirmButton({852, 532, 364, 54},
                                     LL("5. hely cseréje · 1 db", "Replace slot 5 · one item"), ready, 5)))
    return Leave();
  if (UiButtonV158({852, 612, 364, 54}, LL("Másik felszerelés / vissza", "Other equipment / back")))
    apply.OtherTarget();
}

std::string_view BonusWindow::Warning(bool stone) const {
  // A changed item comes first, since the other notices describe an outcome that this pair can no
  // longer have.
  if (!apply.Fresh())
    return LL("A tárgy állapota megváltozott. Válaszd ki újra.", "The item changed. Select it again.");
  if (stone)
    return LL("A behelyezés sikertelen is lehet. A szerver kezeli a kő fogyását és a végeredményt.",
              "Insertion may fail. The server determines consumption and outcome.");
  if (apply.Plan() == 0)
    return LL("Válaszd ki: a 4. vagy 5. normál bónusz helyét cseréljük. A többi megmarad.",
              "Choose normal bonus slot 4 or 5 to replace; the other bonuses stay.");
  return LL("Pontosan 1 eszköz használatát kérjük. A bónuszokat és a fogyást a szerver igazolja.",
            "Requests exactly one tool. The server confirms bonuses and consumption.");
}
