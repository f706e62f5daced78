#include "hud/attack_button.h"

#include "control/control.h"
#include "core/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr char picture[] = "ui/premium-v109/attack.png";
constexpr float inset = 0.025f, pressedInset = 0.055f;  // parts of the width
constexpr LinearColor pressedTint{1.15f, 0.83f, 0.58f};

constexpr LinearColor rim{0.52f, 0.34f, 0.1f, 0.98f}, ground{0.15f, 0.045f, 0.012f, 0.97f};

}  // namespace

void AttackButton::Draw() const {
  const Rect r = game.hud->HudRect("attack");
  const HudTint tint = game.hud->PaintHud("attack", r);
  if (game.state->main->dead)
    RestartGUI(r);
  else
    PremiumAttackArt(r, game.control->ManualAttackPressed());
}

void AttackButton::PremiumAttackArt(const Rect& r, bool pressed) const {
  const gui::Keep keep;
  if (pressed) gui::color = gui::color * pressedTint;
  const float in = r.width * (pressed ? pressedInset : inset);
  if (Texture* art = ContentImage(picture))
    gui::Picture({r.x + in, r.y + in, r.width - 2 * in, r.height - 2 * in}, art, gui::Fit::Inside);
}

void AttackButton::RestartGUI(const Rect& r) const {
  Round(r, rim);
  Round({r.x + 4, r.y + 4, r.width - 8, r.height - 8}, ground);
  MeterLabel236(r, LL("Újraéledés", "Rise again"), 20, Anchor::MiddleCenter);
  const gui::Keep keep;
  gui::enabled = gui::enabled && game.control->death.RestartEnabled();
  if (UiHitAreaV158(r)) game.control->death.RequestPlayerRestartV171();
}
