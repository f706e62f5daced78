#include "inventory/bonus_card.h"

#include "game/game.h"
#include "inventory/bonus_apply.h"
#include "inventory/bonus_review.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/item_texts.h"
#include "ui/ui.h"

namespace {

constexpr Color present{0.66f, 0.48f, 0.22f}, later{0.09f, 0.15f, 0.18f};
constexpr LinearColor tile{0.015f, 0.025f, 0.032f};
constexpr float iconSide = 58, tileEdge = 5;

void ApplyStep193(const Rect& column, float y, int number, std::string_view text, bool active) {
  MallFillV155({column.x, y, 25, 25}, active ? present : later);
  Text({column.x, y, 25, 25}, std::to_string(number), 15, Anchor::MiddleCenter);
  Text({column.x + 34, y - 9, column.width - 34, 43}, text, 17);
}

}  // namespace

void BonusCard::BonusChoiceGUIV193(const Rect& r) {
  BonusApply& apply = *game.items->apply;
  const QzItemState& tool = *apply.BonusSourceV159();
  Text({r.x, 87, r.width, 44},
       QzStoneApplyV193::Stone(game.items->Known(&tool)) ? LL("KŐ BEHELYEZÉSE", "INSERT SPIRIT STONE")
                                                         : LL("BÓNUSZ MÓDOSÍTÁSA", "APPLY BONUS ITEM"),
       18, Anchor::MiddleCenter);
  const bool roll = QzBonusApplyV159::WeaponRoll(tool.vnum);
  if (apply.Reviewing() && !roll) return BonusReviewGUIV193(r, tool);
  ApplyStep193(r, 139, 1, LL("Eszköz kiválasztva", "Tool selected"), true);
  DrawItem({r.x, 176, r.width, 62}, tool, Pieces(tool.count));
  ApplyStep193(r, 251, 2, LL("Válassz felszerelést", "Choose equipment"), !apply.Reviewing());
  if (apply.Reviewing())
    ReviewRoll(r);
  else
    Choose(r, tool);
  if (!UiButtonV158({r.x, 594, r.width, 48}, LL("Mégsem · kijelölés vége", "Cancel · deselect"))) return;
  apply.CancelBonusChoiceV159();
  game.items->chosen->Forget();
}

void BonusCard::Choose(const Rect& r, const QzItemState& tool) const {
  Text({r.x, 287, r.width, 92},
       LL("Koppints a zöld keretes felszerelésre, vagy húzd rá ezt az eszközt.",
          "Tap a green-outlined item, or drag this tool onto it."),
       17, Anchor::UpperLeft);
  if (QzStoneApplyV193::Stone(game.items->Known(&tool)))
    Text({r.x, 383, r.width, 104},
         LL("Csak üres foglalatba. A viselt felszerelést előbb vedd le. Arany kőhöz arany foglalat kell.",
            "An empty socket is required. Unequip the target first. Gold stones require a gold socket."),
         16, Anchor::UpperLeft);
  ApplyStep193(r, 495, 3, LL("Ellenőrzés és jóváhagyás", "Review and confirm"), false);
  if (PagedButton({r.x, 538, r.width, 48}, LL("Más művelet…", "Other actions…"), true))
    game.items->apply->CancelBonusChoiceV159();  // it stays chosen, as any other thing
}

void BonusCard::ReviewRoll(const Rect& r) const {
  BonusApply& apply = *game.items->apply;
  const int plan = apply.Plan();
  if (const QzItemState* target = apply.Target()) DrawItem({r.x, 287, r.width, 62}, *target);
  Text({r.x, 357, r.width, 120},
       plan > 0
           ? Phrase(LL("Érintett bónuszhely: {}\nA többi bónusz megmarad. 1 db forgató fogy el.",
                       "Affected bonus slot: {}\nOther bonuses are retained. Consumes one scroll."),
                    plan)
           : std::string(LL("Az öt normál bónuszhely megtelt. Válaszd ki, hogy a 4. vagy az 5. hely "
                            "cserélődjön. A többi bónusz megmarad.",
                            "All five normal slots are full. Choose slot 4 or 5 to replace. Other bonuses "
                            "are retained.")),
       16, Anchor::UpperLeft);
  if (!apply.ConfirmButton({r.x, 482, r.width, 48},
                           plan > 0 ? LL("Forgatás · 1 db", "Roll · 1 item")
                                    : LL("4. hely cseréje · 1 db", "Replace slot 4 · 1 item"),
                           true) &&
      plan == 0)
    apply.ConfirmButton({r.x, 538, r.width, 48}, LL("5. hely cseréje · 1 db", "Replace slot 5 · 1 item"),
                        true, 5);
}

void BonusCard::BonusReviewGUIV193(const Rect& r, const QzItemState& tool) {
  BonusApply& apply = *game.items->apply;
  const bool stone = QzStoneApplyV193::Stone(game.items->Known(&tool)), fresh = apply.Fresh();
  const QzItemState* target = apply.Target();
  ApplyStep193(r, 138, 1, LL("Felhasználás: 1 db", "Consume: one item"), false);
  DrawItem({r.x, 172, r.width, 58}, tool);
  ApplyStep193(r, 240, 2, LL("Célfelszerelés", "Target equipment"), false);
  BonusReview review{std::string(LL("A tárgy megváltozott. Válaszd ki újra.",  //
                                    "The item changed. Select it again.")),
                     true};
  if (target) DrawItem({r.x, 274, r.width, 58}, *target);
  if (target && fresh) review = BonusReview::Of(game, tool, *target);
  Description207({r.x, 342, r.width, 116}, review.text, bonusReviewScrollV163, 16);
  Text({r.x, 462, r.width, 70},
       stone ? LL("A behelyezés sikertelen is lehet. A követ és az eredményt a szerver kezeli.",
                  "Insertion may fail. The server determines the stone consumption and outcome.")
             : LL("A bónusz megváltozhat. Az eredményt a szerver adja; csak jóváhagyás után küldünk kérést.",
                  "Bonuses may change. Only confirmation sends a request; the server determines the result."),
       14, Anchor::UpperLeft);
  const std::string_view confirm = !review.ready ? LL("Tulajdonságok betöltése…", "Loading item properties…")
                                   : stone       ? LL("Kő behelyezése · 1 db", "Insert stone · 1 item")
                                           : LL("Bónusz alkalmazása · 1 db", "Apply bonus · 1 item");
  if (!apply.ConfirmButton({r.x, 536, r.width, 50}, confirm, review.ready) &&
      UiButtonV158({r.x, 594, r.width, 48}, LL("Másik felszerelés / vissza", "Other equipment / back")))
    apply.OtherTarget();
}

void BonusCard::DrawItem(const Rect& r, const QzItemState& item, std::string_view detail) const {
  const Rect icon{r.x, r.y, iconSide, r.height};
  Fill(icon, tile);
  game.items->ItemIcon(item.vnum, {icon.x + tileEdge, icon.y + tileEdge, icon.width - 2 * tileEdge,
                                   icon.height - 2 * tileEdge});
  std::string text = game.items->ItemName(item.vnum);
  if (!detail.empty()) text += '\n' + std::string(detail);
  Text({icon.Right() + 9, r.y, r.width - iconSide - 9, r.height}, text, 16);
}
