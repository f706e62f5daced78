#include "inventory/bag_fingers.h"

#include <algorithm>

#include "core/game.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "inventory/bag_cells.h"
#include "inventory/chosen_item.h"
#include "inventory/inventory.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int mouseFinger = -2;
constexpr float tapReach = 8;  // units

}  // namespace

void BagFingers::InventoryPointersV150() {
  if (!game.items->cells->Show() || UiBlocked() || CanvasInputBlocked() || PanelGestureBlocksClick())
    return Cancel();
  const Input& input = game.GetEngine().input;
  const Mouse& mouse = input.GetMouse();
  if (!input.Touches().empty()) {
    if (finger >= 0 && !input.FindTouch(finger)) Cancel();
    for (const Touch& touch : input.Touches()) Follow(touch);
  } else if (mouse.Pressed() || mouse.Held() || mouse.Released()) {
    const TouchPhase phase = mouse.Pressed()    ? TouchPhase::Began
                             : mouse.Released() ? TouchPhase::Ended
                                                : TouchPhase::Moved;
    Follow({mouseFinger, phase, mouse.position});
  } else {
    Cancel();
  }
}

void BagFingers::Cancel() { finger = pressed = none; }

void BagFingers::Follow(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began) return Begin(touch, point);
  if (touch.finger != finger || !touch.Lifted()) return;
  const int cell = pressed;
  const BagCells::BagHit* hit = game.items->cells->Hit(point);
  const bool tapped =
      touch.phase == TouchPhase::Ended && hit && hit->cell == cell && glm::distance(point, start) < tapReach;
  Cancel();
  if (tapped) HandleSlotTapV150(cell);
}

// Two fingers that go down on cells choose nothing.
void BagFingers::Begin(const Touch& touch, Vec2 point) {
  const BagCells::BagHit* hit = game.items->cells->Hit(point);
  if (!hit || NoticeHit(point)) return;
  if (finger != none) return Cancel();
  finger = touch.finger;
  pressed = hit->cell;
  start = point;
}

void BagFingers::HandleSlotTapV150(int cell) {
  if (const QzItemState* item = game.items->ItemAt(cell))
    game.items->chosen->CaptureItem(*item);
  else
    game.items->chosen->Forget();
}
