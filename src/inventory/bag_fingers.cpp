/*
 * Turns touches and mouse input on the bag cells into taps, drags and drops. Each frame
 * InventoryPointersV150 chooses the input, FollowOne narrows several touches to one, and Follow
 * carries the single `press` from Begin to its end. There it becomes a Drop, a tap or nothing, and
 * the trade, quick bar, move, bonus or use code does the rest. The press keeps a selection of the
 * item, which is looked up again with Find, so an item that has gone ends the press.
 */
#include "inventory/bag_fingers.h"

#include <algorithm>

#include "actors/actors.h"
#include "commerce/commerce.h"
#include "control/control.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/bag_cells.h"
#include "inventory/bonus_apply.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "inventory/item_moves.h"
#include "inventory/item_rules.h"
#include "inventory/item_use.h"
#include "inventory/multi_selection.h"
#include "session/inventory_slots.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int mouseFinger = -2;
// A release this far or farther from the start is no tap. A drag needs this distance and
// `dragHold` together.
constexpr float tapReach = 8;      // canvas units
constexpr double dragHold = 0.18;  // s
constexpr float lowest = 540;      // where words still have room below a finger
constexpr std::string_view pickSound = "audio/system-v158/pick.wav";

}  // namespace

void BagFingers::InventoryPointersV150() {
  // Runs in each frame without cells, so `hidden` stops at the last such moment once they show.
  // TapInventoryItem compares that time with the taps.
  if (!game.items->cells->Show()) taps.Hide(hidden = game.GetEngine().clock.Now());
  if (!game.items->cells->Show() || CanvasInputBlocked() || PanelGestureBlocksClick())
    return CancelInventoryDrag();
  const Input& input = game.GetEngine().input;
  const Mouse& mouse = input.GetMouse();
  // Touches go before the mouse, which is read when there is no free touch. The mouse is then
  // passed on as a touch with its own finger number, so both take the same path.
  if (!input.FreeTouches().empty()) {
    FollowOne(input.FreeTouches());
  } else if (mouse.Pressed() || mouse.Held() || mouse.Released()) {
    const TouchPhase phase = mouse.Pressed()    ? TouchPhase::Began
                             : mouse.Released() ? TouchPhase::Ended
                                                : TouchPhase::Moved;
    Follow({mouseFinger, phase, mouse.position});
  } else {
    // With no touch and no button, a press whose end was not seen is dropped here.
    CancelInventoryDrag();
  }
}

// The finger that came first isn't disturbed by others. Two that go down on cells together choose nothing.
void BagFingers::FollowOne(std::span<const Touch> touches) {
  const auto follows = [this](const Touch& touch) {
    return press ? touch.finger == press->finger
                 : touch.phase == TouchPhase::Began && game.items->cells->Hit(ScreenToUI(touch.position));
  };
  // Exactly one has to match. None means that the pressed finger is no longer among the touches,
  // or that nothing began on a cell; both cancel.
  if (std::ranges::count_if(touches, follows) == 1)
    Follow(*std::ranges::find_if(touches, follows));
  else
    CancelInventoryDrag();
}

void BagFingers::Begin(const Touch& touch, Vec2 point) {
  const BagCells::BagHit* hit = game.items->cells->Hit(point);
  if (!hit || game.ui->overlays.Covered(point, Overlay::Panel)) return;
  press = Press{.finger = touch.finger,
                .cell = hit->cell,
                .start = point,
                .point = point,
                .beganAt = game.GetEngine().clock.Now()};
  const QzItemState* item = game.items->ItemAt(hit->cell);
  // In these modes a tap marks something, so the press gets no item and can't become a drag. It
  // still ends as a tap. While a bonus source is set, another bonus tool can still be pulled.
  const bool marks =
      game.items->multi->On() || game.items->chosen->ChoosesPlace() ||
      (game.items->apply->BonusSourceV159() && !QzBonusApplyV159::Tool(game.items->Known(item)));
  if (item && !marks) press->item.emplace(game, *item);
}

void BagFingers::Follow(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began) return Begin(touch, point);
  if (!press || press->finger != touch.finger) return;
  // The item is looked up in each call before it is used, which is what lets the drop below
  // dereference Find.
  if (touch.phase == TouchPhase::Cancelled || (press->item && !press->item->Find(game)))
    return CancelInventoryDrag();
  press->point = point;
  press->pixel = touch.position;
  const double held = game.GetEngine().clock.Now() - press->beganAt;
  const bool away = glm::distance(point, press->start) >= tapReach;
  // Both limits count. A finger 20 units away after 0.1 s pulls nothing yet; if it is still away
  // at 0.18 s, the drag begins. Released at 0.1 s, it does nothing at all, since it is too far for
  // a tap. The test comes before that for the end, so a drag can begin and drop in one call.
  if (press->item && !press->dragging && away && held >= dragHold &&
      game.items->chosen->InventorySelectionCanAct()) {
    press->dragging = true;
    // Otherwise the tap before a drag could pair with the one after it.
    taps.Reset();
    game.ui->questions.PlaySystemSoundV158(pickSound);
  }
  if (touch.phase != TouchPhase::Ended) return;
  // The copy outlives the reset, and the code called below already finds no press.
  const Press ended = *press;
  CancelInventoryDrag();
  if (ended.dragging)
    Drop(*ended.item->Find(game), touch.position);
  else if (!away)
    HandleSlotTapV150(ended.cell, held < dragHold, ended.finger);
}

const QzItemState* BagFingers::Dragged() const {
  // Null even during a drag if the item can't be found any more.
  return press && press->dragging ? press->item->Find(game) : nullptr;
}

// None: the player points at nobody who could take it.
const QzActorSnapshot* BagFingers::TakerAt(const QzItemState& item, Vec2 pixel) const {
  const Vec2 point = ScreenToUI(pixel);
  // Only things from the main bag can be handed over, and a point on the panel or the HUD doesn't
  // reach the actor behind it. Those tests use canvas units, while ActorAt takes the screen's
  // pixel.
  if (QzInventorySlots::BagOf(item.cell) != 0 || PanelBounds().Contains(point) ||
      game.hud->PcHudReserved(point))
    return nullptr;
  const Actor* there = game.control->ActorAt(pixel);
  return there ? game.commerce->Taker(there->state.id) : nullptr;
}

void BagFingers::Drop(const QzItemState& item, Vec2 pixel) {
  const Vec2 point = ScreenToUI(pixel);
  // A person goes before a quick slot, and a quick slot before a cell. A thing that isn't carried
  // passes over the quick slot and is tried on the cells.
  if (const QzActorSnapshot* taker = TakerAt(item, pixel)) return game.commerce->HandOver(item, *taker);
  if (const auto quick = game.hud->quickBar.PlaceAt(point); quick && item.window == ItemWindow::carried) {
    game.items->quickSlots.BindQuickItem(item, *quick);
    return;
  }
  const BagCells::BagHit* hit = game.items->cells->Hit(point);
  if (!hit || hit->cell == item.cell) return;
  const QzItemState* there = game.items->ItemAt(hit->cell);
  // An applicable item works on a different item that lies there. With the same vnum, or on an
  // empty cell, it is moved like anything else.
  if (there && there->vnum != item.vnum && QzItemActionPolicyV149::Applicable(game.items->Known(&item)))
    return game.items->apply->ApplyInventoryItemV149(item, there);
  // The plain move follows when the equipment code doesn't take the drop.
  if (!game.items->moves->TryEquipmentDropV150(item, hit->cell))
    game.items->moves->BeginDirectInventoryMoveV150(item, hit->cell);
}

void BagFingers::HandleSlotTapV150(int cell, bool quick, int finger) {
  const QzItemState* item = game.items->ItemAt(cell);
  // Choosing a place comes first, as the target may be an empty cell. The bonus code is asked
  // next, also with a null item, before an empty cell ends the tap.
  if (game.items->chosen->ChoosesPlace()) return game.items->chosen->PutInto(cell);
  if (game.items->apply->BonusTapV159(item)) return;
  if (!item) {
    // A click on an empty cell clears the choice; a finger's tap there leaves it.
    if (finger == mouseFinger) game.items->chosen->Forget();
    return;
  }
  if (game.items->multi->On())
    game.items->multi->ToggleMulti244(*item);
  else
    TapInventoryItem(*item, quick);
}

// A long press doesn't count as one of two taps, nor does a tap that goes on from before the bags came.
void BagFingers::TapInventoryItem(const QzItemState& item, bool quick) {
  game.ui->questions.PlaySystemSoundV158(pickSound);
  if (game.items->apply->ArmBonusV159(item)) return taps.Reset();
  const double now = game.GetEngine().clock.Now();
  // `game.ui->taps` is a different object from this class's own `taps`.
  if (!quick || game.ui->taps.Outlasts(hidden, now)) taps.Reset();
  const bool twice = taps.Tap(QzItemSelection(game, item), now);
  // UseInBags is given no item, so the choice is made before it is called.
  game.items->chosen->CaptureItem(item);
  if (twice) game.items->use->UseInBags();
}

// The quick slots lie over the window meanwhile.
void BagFingers::InventoryDragOverlay() const {
  const QzItemState* item = Dragged();
  if (!item || !gui::Repainting()) return;
  const Vec2 at = press->point;
  if (item->window == ItemWindow::carried) game.hud->quickBar.DrawSlots();
  SkinSmallFrame({at.x - 28, at.y - 28, 56, 56});
  game.items->ItemIcon(item->vnum, {at.x - 24, at.y - 24, 48, 48});
  // The same test as in Drop, with the last pixel, so the words name the person who would get the
  // item.
  const QzActorSnapshot* taker = TakerAt(*item, press->pixel);
  // At y = 300 the words begin at 360, below the finger; at y = 600 they begin at 530, above it.
  const float words = at.y > lowest ? -70 : 60;  // seen from the finger
  ReadableVitalText({at.x - 65, at.y + words, 205, 40},
                    taker ? Phrase(LL("Átadás: {}", "Hand over to {}"), taker->name)
                    : QzItemActionPolicyV149::Applicable(game.items->Known(item))
                        ? std::string(LL("Húzd a felszerelésre!", "Drop on equipment!"))
                        : std::string(LL("Húzd egy helyre!", "Drop on a slot!")),
                    15);
}
