/*
 * Draws the card on which one thing is used on another, in a column that the caller places.
 * BonusChoiceGUIV193 stores the column's left edge and width first, since Row and the other
 * methods place everything by them. It then goes by the state of BonusApply: without a target it
 * asks for one, a roll under review keeps the numbered steps and gets its own text, and another
 * tool under review gets a full page. The card keeps no selection of its own, only its layout and
 * a scroll position. Its buttons call BonusApply, whose new state shows at the next draw.
 */
#include "inventory/bonus_card.h"

#include "game/game.h"
#include "inventory/bonus_apply.h"
#include "inventory/bonus_review.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "ui/ui.h"

namespace {

constexpr Color present{0.66f, 0.48f, 0.22f}, later{0.09f, 0.15f, 0.18f};

}  // namespace

// `from` moves the left edge and shortens the row by as much, so the right edge stays where it is.
// With x 100, width 300 and from 69, the row runs from 169 to 400.
Rect BonusCard::Row(float y, float height, float from) const { return {x + from, y, width - from, height}; }

void BonusCard::ApplyStep193(float y, int number, std::string_view text, bool active) const {
  MallFillV155({x, y, 25, 25}, active ? present : later);
  Text({x, y, 25, 25}, std::to_string(number), 14, Anchor::MiddleCenter);
  Text(Row(y - 1, 30, 34), text, 14);
}

// Call this only while BonusSourceV159() finds the tool, because the result is dereferenced
// without a test.
void BonusCard::BonusChoiceGUIV193(float left, float across) {
  x = left;
  width = across;
  BonusApply& apply = *game.items->apply;
  const QzItemState& tool = *apply.BonusSourceV159();
  Text(Row(87, 44),
       QzStoneApplyV193::Stone(game.items->Known(&tool)) ? LL("KŐ BEHELYEZÉSE", "INSERT SPIRIT STONE")
                                                         : LL("BÓNUSZ MÓDOSÍTÁSA", "APPLY BONUS ITEM"),
       16, Anchor::MiddleCenter);
  const bool roll = QzBonusApplyV159::WeaponRoll(tool.vnum);
  // This has to return before the steps are drawn: that review fills the same column from top to
  // bottom, and its own button at 602 stands where the cancel button would be.
  if (apply.Reviewing() && !roll) return BonusReviewGUIV193(tool);
  ApplyStep193(139, 1, LL("Eszköz kiválasztva", "Tool selected"), true);
  ApplyIcon193(game, tool, {x, 177, 58, 58});
  Text(Row(177, 60, 69), game.items->ItemName(tool.vnum) + '\n' + Pieces(tool.count), 14, Anchor::UpperLeft);
  // Choosing equipment is the active step only until there is a target. During the review of a
  // roll it goes dark, while the first step stays lit.
  ApplyStep193(251, 2, LL("Válassz felszerelést", "Choose equipment"), !apply.Reviewing());
  if (apply.Reviewing())
    ReviewRoll();
  else
    Choose(tool);
  if (UiButtonV158(Row(602, 48), LL("Mégsem · kijelölés vége", "Cancel · deselect")))
    apply.CancelBonusChoiceV159();  // it stays chosen, as any other thing
}

void BonusCard::Choose(const QzItemState& tool) const {
  Text(Row(293, 93),
       LL("Koppints a zöld keretes felszerelésre, vagy húzd rá ezt az eszközt.",
          "Tap a green-outlined item, or drag this tool onto it."),
       16, Anchor::UpperLeft);
  // Stones alone have conditions about sockets, so other tools leave this space empty.
  if (QzStoneApplyV193::Stone(game.items->Known(&tool)))
    Text(Row(393, 84),
         LL("Csak üres foglalatba. A viselt felszerelést előbb vedd le. Arany kőhöz arany foglalat kell.",
            "An empty socket is required. Unequip the target first. Gold stones require a gold socket."),
         13, Anchor::UpperLeft);
  // Step 3 is only announced here. It stays dark, as nothing can be confirmed before there is a
  // target.
  ApplyStep193(495, 3, LL("Ellenőrzés és jóváhagyás", "Review and confirm"), false);
  Text(Row(537, 52), LL("A kijelölés még nem használ fel tárgyat.", "Selecting an item does not consume it."),
       13, Anchor::UpperLeft);
}

void BonusCard::ReviewRoll() const {
  BonusApply& apply = *game.items->apply;
  // A plan above 0 is the number of the slot that the roll affects, and one button is enough. At 0
  // the player has to choose between slots 4 and 5, so there are two.
  const int plan = apply.Plan();
  // The name is left out if the target can't be found any more; the text and the buttons below
  // don't depend on it.
  if (const QzItemState* target = apply.Target())
    Text(Row(291, 58), game.items->ItemName(target->vnum), 16, Anchor::MiddleCenter);
  Text(Row(351, 124),
       plan > 0
           ? Phrase(LL("Érintett bónuszhely: {}\nA többi bónusz megmarad. 1 db forgató fogy el.",
                       "Affected bonus slot: {}\nOther bonuses are retained. Consumes one scroll."),
                    plan)
           : std::string(LL("Az öt normál bónuszhely megtelt. Válaszd ki, hogy a 4. vagy az 5. hely "
                            "cserélődjön. A többi bónusz megmarad.",
                            "All five normal slots are full. Choose slot 4 or 5 to replace. Other bonuses "
                            "are retained.")),
       14, Anchor::UpperLeft);
  // The first button passes no slot and so takes the default, 4, which is the slot that its
  // caption names at plan 0. The second is reached only if the first sent nothing, so one pass
  // can't send both requests.
  if (!apply.ConfirmButton(Row(488, 48),
                           plan > 0 ? LL("Forgatás · 1 db", "Roll · 1 item")
                                    : LL("4. hely cseréje · 1 db", "Replace slot 4 · 1 item"),
                           true) &&
      plan == 0)
    apply.ConfirmButton(Row(542, 48), LL("5. hely cseréje · 1 db", "Replace slot 5 · 1 item"), true, 5);
}

void BonusCard::BonusReviewGUIV193(const QzItemState& tool) {
  BonusApply& apply = *game.items->apply;
  const bool stone = QzStoneApplyV193::Stone(game.items->Known(&tool)), fresh = apply.Fresh();
  const QzItemState* target = apply.Target();
  ApplyStep193(138, 1, LL("Felhasználás: 1 db", "Consume: one item"), false);
  ApplyIcon193(game, tool, {x, 176, 48, 48});
  Text(Row(176, 51, 58), game.items->ItemName(tool.vnum), 14, Anchor::UpperLeft);
  ApplyStep193(240, 2, LL("Célfelszerelés", "Target equipment"), false);
  // This text stays if the target is gone or has changed since it was chosen. It counts as ready
  // because nothing is being loaded: otherwise the caption below would promise properties that
  // aren't on their way.
  BonusReview review{std::string(LL("A tárgy megváltozott. Válaszd ki újra.",  //
                                    "The item changed. Select it again.")),
                     true};
  if (target) {
    ApplyIcon193(game, *target, {x, 279, 48, 57});
    Text(Row(279, 57, 58), game.items->ItemName(target->vnum), 14, Anchor::UpperLeft);
    // A target that is found but no longer fresh still shows its icon and name, but not its
    // properties, so that the player doesn't decide by a review that has lapsed.
    if (fresh) review = BonusReview::Of(game, tool, *target);
  }
  Description207(Row(350, 108), review.text, bonusReviewScrollV163, 13);
  Text(Row(467, 61),
       stone ? LL("A behelyezés sikertelen is lehet. A követ és az eredményt a szerver kezeli.",
                  "Insertion may fail. The server determines the stone consumption and outcome.")
             : LL("A bónusz megváltozhat. Az eredményt a szerver adja; csak jóváhagyás után küldünk kérést.",
                  "Bonuses may change. Only confirmation sends a request; the server determines the result."),
       12, Anchor::UpperLeft);
  // Loading is tested first, so it hides the captions for stones and bonuses alike until there is
  // something to read.
  const std::string_view confirm = !review.ready ? LL("Tulajdonságok betöltése…", "Loading item properties…")
                                   : stone       ? LL("Kő behelyezése · 1 db", "Insert stone · 1 item")
                                           : LL("Bónusz alkalmazása · 1 db", "Apply bonus · 1 item");
  // The way back is drawn only if nothing was sent in this pass. Otherwise one pass could both
  // send the request and drop its target.
  if (!apply.ConfirmButton(Row(540, 50), confirm, review.ready) &&
      UiButtonV158(Row(602, 48), LL("Másik felszerelés / vissza", "Other equipment / back")))
    apply.OtherTarget();
}
