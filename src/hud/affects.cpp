/*
 * Lays out the own character's affects as up to 32 icons in two rows and opens the panel for a
 * tapped one. The list is gathered anew at each call from the world's state, and the same placing
 * rule serves for drawing, tapping and the area reported back.
 */
#include "hud/affects.h"

#include <algorithm>

#include "game/game.h"
#include "hud/affect_rules.h"
#include "hud/hud.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr size_t most = 32, inRow = 16;
constexpr float side = 40, step = 44, corner = 12, inset = 3;
constexpr float badges = 4 * step;  // which have the beginning of the second row

// Before Place adjusts it, icon 17 is in row 1, column 1: x is 12 + 44 + 176 = 232 and y is 56.
Rect AffectRect241(size_t i) {
  const auto row = static_cast<float>(i / inRow);
  const Rect place{corner + step * static_cast<float>(i % inRow) + badges * row, corner + step * row, side,
                   side};
  return QzAndroidCanvas::Place("affects", place, SafeCanvas());
}

}  // namespace

// The pointers lead into the world's list, so they mustn't be kept once it changes. Of several
// affects with one key the first is shown.
std::vector<const QzAffect*> Affects::VisibleAffects241() {
  std::vector<const QzAffect*> visible;
  const auto key = [](const QzAffect* affect) {
    return QzMorvAffectPolicy::Key(affect->type, affect->apply);
  };
  for (const QzAffect& affect : game.state->affects)
    if (visible.size() < most && affect.remainingMs != 0 && looks.VisibleHudAffect(affect) &&
        std::ranges::find(visible, key(&affect), key) == visible.end())
      visible.push_back(&affect);
  return visible;
}

Rect Affects::ActiveAffectsHUD() {
  const std::vector<const QzAffect*> visible = VisibleAffects241();
  for (size_t i = 0; i < visible.size(); ++i) {
    const QzAffect& affect = *visible[i];
    const Rect r = AffectRect241(i);
    const HudTint tint = game.hud->PaintHud("affects", r);
    if (gui::Repainting()) {
      SkinSmallFrame(r);
      looks.DrawAffect241(affect, {r.x + inset, r.y + inset, side - 2 * inset, side - 2 * inset});
    }
    const gui::Item item(r, QzMorvAffectPolicy::Key(affect.type, affect.apply));  // others end before it
    if (UiHitAreaV158({0, 0, side, side}) && game.panel.empty() && !game.ui->overlays.HoldPlayer()) {
      panel.OpenAffect241(affect);
      break;
    }
  }
  // Leaves before `size() - 1` could wrap around.
  if (visible.empty()) return {};
  const Rect first = AffectRect241(0), last = AffectRect241(visible.size() - 1);
  // Either row may reach further right. With 20 icons the first ends at 712 and the second at 360;
  // with 32 the second ends at 888.
  const float right = std::max(AffectRect241(std::min(visible.size(), inRow) - 1).Right(), last.Right());
  return {first.x, first.y, right - first.x, last.Bottom() - first.y};
}
