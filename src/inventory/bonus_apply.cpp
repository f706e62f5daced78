/*
 * Uses a bonus item or stone on a piece of equipment in steps: arm the tool, choose the target,
 * confirm, send. ArmBonusV159 sets the source, ApplyInventoryItemV149 the target, and
 * ConfirmButton leads to Send, which checks both against the current bags. A sent pair moves to
 * the pending fields, which hold back another use until ReadDocuments sees a change or the
 * patience runs out. PollBonusApplyV159 drops a choice that has lost its window or its tool.
 */
#include "inventory/bonus_apply.h"

#include "engine/engine.h"
#include "game/game.h"
#include "inventory/belongings.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_rules.h"
#include "inventory/multi_selection.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr std::string_view panel = "Tárgy módosítása", inventoryPanel = "Leltár";
constexpr std::string_view stoneSound = "audio/system-v158/kelvorstone_insert.wav";
constexpr double patience = 3;  // s

}  // namespace

// What fits is only known once everything in the bags is.
bool BonusApply::CanAct() const {
  return game.items->chosen->InventorySelectionCanAct() && game.items->belongings->FactsSettled();
}

// The bags show themselves where it can be used; elsewhere a window does.
bool BonusApply::ArmBonusV159(const QzItemState& tool) {
  if (!CanAct() || !QzBonusApplyV159::Tool(game.items->Known(&tool))) return false;
  // True although nothing was armed: the tap has been dealt with, and BonusTapV159 would otherwise
  // go on to try the item as a target.
  if (Pending()) {
    SetMessage(LL("A korábbi használat szerverválaszára várunk. Ne ismételd meg.",
                  "Waiting for the previous use. Do not repeat it."));
    return true;
  }
  // Clears an earlier target and stone choice too, so neither can be paired with the new tool.
  CancelBonusChoiceV159();
  if (game.items->multi->On()) game.items->multi->End();
  game.items->chosen->CaptureItem(tool);
  source.emplace(game, tool);
  if (game.panel != inventoryPanel) OpenPanel(panel);
  SetMessage(Phrase(LL("Kijelölve: {}. Húzd a felszerelésre, vagy koppints a zölddel jelölt célra. A "
                       "kijelölés nem fogyaszt tárgyat.",
                       "Selected: {}. Drag onto equipment, or tap a green target. Selecting does not "
                       "consume an item."),
                    game.items->ItemName(tool.vnum)));
  return true;
}

// The other way round: the equipment is fixed first and the stone picked afterwards, so there is
// no source yet.
void BonusApply::BeginStoneFor207(const QzItemState& item) {
  if (!CanAct() || !QzStoneApplyV193::Empty(game.items->Known(&item))) return;
  CancelBonusChoiceV159();
  stoneTarget207.emplace(game, item);
  OpenPanel(panel);
}

void BonusApply::ApplyInventoryItemV149(const QzItemState& tool, const QzItemState* item) {
  if (Pending())
    return SetMessage(LL("A korábbi használat szerverválaszára várunk.", "Waiting for the previous use."));
  if (!CanAct() || !QzBonusApplyV159::CanTarget(game.items->Known(&tool), game.items->Known(item)))
    return SetMessage(
        LL("Erre a tárgyra most nem használható. Válassz megfelelő felszerelést a friss leltárból.",
           "Cannot apply here. Choose compatible equipment from the current inventory."));
  const bool roll = QzBonusApplyV159::WeaponRoll(tool.vnum);
  // For a weapon roll a negative plan means that it can't be told which slots to roll, and the
  // choice is refused before anything is stored. Otherwise the plan is kept for Send, which checks
  // the slot against it.
  const int plan = QzBonusApplyV159::Plan(tool.vnum, *item);
  if (roll && plan < 0)
    return SetMessage(LL("Ugyanaz a kárbónusz több normál helyen szerepel. Kérj GM-segítséget!",
                         "Duplicate damage bonus in normal slots. Please contact a GM."));
  // Captured before arming but stored after it, because ArmBonusV159 clears the target. A tool
  // that is already the source isn't armed again.
  const QzItemSelection chosen(game, *item);
  if (BonusSourceV159() != &tool && !ArmBonusV159(tool)) return;
  target = chosen;
  confirmation.Forget();
  bonusPlanV159 = plan;
  // A roll still needs a slot, so the text about confirming one use doesn't suit it.
  if (roll) return;
  SetMessage(Phrase(LL("Cél kiválasztva: {}. Ellenőrizd és hagyd jóvá az 1 db bónusztárgy használatát.",
                       "Target selected: {}. Review and confirm using one bonus item."),
                    game.items->ItemName(item->vnum)));
}

// True means that the tap was used up here; false, without a choice going on, leaves it to the
// bags.
bool BonusApply::BonusTapV159(const QzItemState* item) {
  if (!source) return false;
  const QzItemState* tool = BonusSourceV159();
  if (!tool) {
    CancelBonusChoiceV159();
    SetMessage(LL("A forrástárgy megváltozott. Jelöld ki újra.", "The source changed. Select it again."));
    return true;
  }
  // While a use is being reviewed, taps are swallowed so that the target can't change under the
  // confirmation. A weapon roll still lets another item be tapped.
  if (Reviewing() && !QzBonusApplyV159::WeaponRoll(tool->vnum)) return true;
  // The tool itself only brings a hint. Another tool takes its place if it can be armed, and
  // anything else is tried as the target.
  if (item == tool)
    SetMessage(
        LL("Húzd ezt a tárgyat a felszerelésre, vagy koppints a célfelszerelésre. Megszakítás: Mégsem.",
           "Drag this tool onto equipment, or tap the target. Cancel to deselect."));
  else if (!QzBonusApplyV159::Tool(game.items->Known(item)) || !ArmBonusV159(*item))
    ApplyInventoryItemV149(*tool, item);
  return true;
}

// The choice goes on in its own window and in the bags. A weapon that has changed may need another roll.
void BonusApply::PollBonusApplyV159() {
  const QzItemState* tool = BonusSourceV159();
  const bool here = game.panel == panel || game.panel == inventoryPanel,
             usable = tool && game.items->chosen->InventorySelectionCanAct(),
             otherWeapon = usable && Reviewing() && !Target() && QzBonusApplyV159::WeaponRoll(tool->vnum);
  // Outside the two panels any choice is dropped, a stone's target included. Inside them it goes
  // only if there is a source that can't be used, or a roll whose weapon is no longer what was
  // chosen.
  if (!here || (source && (!usable || otherWeapon))) CancelBonusChoiceV159();
}

bool BonusApply::Pending() const {
  // The time limit frees the player if no change is ever seen; without it, one lost answer would
  // block further uses.
  return bonusPendingSourceV159 && game.GetEngine().clock.Now() < bonusPendingUntilV159;
}

// The server has answered, once either of the two isn't what it was.
void BonusApply::ReadDocuments() {
  // Clearing the source is enough, as Pending looks at no other item.
  if (!Find(bonusPendingSourceV159) || !Find(bonusPendingTargetV159)) bonusPendingSourceV159.reset();
}

bool BonusApply::Fresh() const {
  const QzItemState *tool = BonusSourceV159(), *item = Target();
  // Asks again what was tested when the target was chosen, since the bags can change between
  // choice and confirmation.
  return tool && item && CanAct() &&
         QzBonusApplyV159::CanTarget(game.items->Known(tool), game.items->Known(item));
}

bool BonusApply::ConfirmButton(const Rect& rect, std::string_view caption, bool ready, int slot) {
  // An unready choice still draws the button, but disabled, so the layout stays the same.
  if (!ready || !source || !target) return PagedButton(rect, caption, false);
  // Source and target are confirmed as a pair. The result is true only if the use was really sent,
  // not for a mere press.
  return confirmation.Button(rect, caption, {*source, *target}, Fresh() && !Pending()) && Send(slot);
}

bool BonusApply::Send(int slot) {
  const int32_t epoch = LowBits(game.state->worldEpoch), revision = game.items->NewestRevision();
  // These refer into source and target, so they hold only until CancelBonusChoiceV159 further
  // down; the texts after it rely on the copied roll.
  const QzItemState &tool = source->Item(), &item = target->Item();
  const bool roll = QzBonusApplyV159::WeaponRoll(tool.vnum);
  if (roll && !QzBonusApplyV159::Choice(bonusPlanV159, slot)) return false;
  // Source and target are looked up once more before either action, and if one is gone nothing is
  // sent. Both requests carry epoch and revision, so they name the state the player saw; a roll
  // adds the slot and a fingerprint of the weapon.
  const bool sent =
      BonusSourceV159() && Target() &&
      (roll ? game.session->SystemAction("weapon_roll_v159",
                                         {epoch, revision, tool.cell, item.cell, LowBits(tool.vnum),
                                          LowBits(item.vnum), slot, QzBonusApplyV159::Fingerprint(item)})
            : game.session->SystemAction("item_apply_v149",
                                         {epoch, revision, tool.window, tool.cell, LowBits(tool.vnum),
                                          item.window, item.cell, LowBits(item.vnum)}));
  if (!sent) {
    SetMessage(
        roll ? LL("Nem küldhető el. Ellenőrizd a friss tárgyakat, majd próbáld újra.",
                  "Not sent. Check the current items, then try again.")
             : LL("Nem küldhető el. Ellenőrizd újra a kijelölést.", "Not sent. Review the selection again."));
    // The choice stays as it is, so the player can try again without selecting anew.
    return false;
  }
  if (QzStoneApplyV193::Stone(game.items->Known(&tool))) game.ui->questions.PlaySystemSoundV158(stoneSound);
  // The pair has to be copied before the choice is cleared, or ReadDocuments would have nothing to
  // compare with the bags.
  bonusPendingSourceV159 = source;
  bonusPendingTargetV159 = target;
  bonusPendingUntilV159 = game.GetEngine().clock.Now() + patience;
  CancelBonusChoiceV159();
  SetMessage(roll ? LL("Forgatás elküldve. A bónuszt és a tárgyfogyást a szerver igazolja vissza.",
                       "Roll sent. The server confirms bonuses and consumption.")
                  : LL("1 db használatát elküldtük. A bónusz és a mennyiség a szerver válasza után frissül.",
                       "One use requested. Bonuses and quantity update on the server reply."));
  return true;
}

// The pending pair isn't touched: cancelling a choice doesn't undo a use that was sent, and
// Pending must go on holding back the next one.
void BonusApply::CancelBonusChoiceV159() {
  source.reset();
  stoneTarget207.reset();
  target.reset();
}
