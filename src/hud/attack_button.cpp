/*
 * Draws the attack button, or in its place the button to rise again while the own character is
 * dead. The living one's picture shrinks and changes its tint while an attack is held or runs by
 * itself, and small lights count the combo's strikes. Control and combat are just read here,
 * except that a tap on the restart button sends the request.
 */
#include "hud/attack_button.h"

#include <cmath>

#include "assets/melee_records.h"
#include "combat/combat.h"
#include "combat/swept_combat.h"
#include "control/control.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr char picture[] = "ui/premium-v109/attack.png";
constexpr float inset = 0.025f, pressedInset = 0.055f;  // parts of the width
constexpr LinearColor pressedTint{1.15f, 0.83f, 0.58f};

constexpr int comboStrikes = 4;
constexpr float firstLight = 225, betweenLights = 30;  // degrees, against the clock from the right
constexpr float lightsAway = 0.365f;                   // of the width, from the middle
constexpr LinearColor lit{1, 0.72f, 0.3f}, unlit{0.19f, 0.18f, 0.15f};

constexpr LinearColor rim{0.52f, 0.34f, 0.1f, 0.98f}, ground{0.15f, 0.045f, 0.012f, 0.97f};

}  // namespace

void AttackButton::Draw() const {
  const Rect r = game.hud->HudRect("attack");
  const HudTint tint = game.hud->PaintHud("attack", r);
  if (game.state->main->dead)
    RestartGUI(r);
  else
    PremiumAttackArt(r, game.control->ManualAttackPressed() || game.control->autoAttack.Running());
}

void AttackButton::PremiumAttackArt(const Rect& r, bool pressed) const {
  // On a button 100 wide the picture measures 95, or 89 while pressed. The combo lights are placed
  // from the same inner rectangle, so they move with it.
  const float in = r.width * (pressed ? pressedInset : inset);
  const Rect inside{r.x + in, r.y + in, r.width - 2 * in, r.height - 2 * in};
  {
    // The block ends the tint before the lights are drawn.
    const gui::Keep keep;
    if (pressed) gui::color = gui::color * pressedTint;
    if (Texture* art = ContentImage(picture)) gui::Picture(inside, art, gui::Fit::Inside);
  }
  DrawCombo(inside);
}

// A light for each strike of the combo that runs.
void AttackButton::DrawCombo(const Rect& art) const {
  const SweptCombat& strike = *game.combat->swept;
  const QzSweepClip* clip = strike.Clip();
  // Steps count from 0, so step 1 lights two. Once the clip's duration is over, all go dark.
  const int struck = clip && strike.SweptNow() < clip->duration ? clip->step + 1 : 0;
  for (int i = 0; i < comboStrikes; ++i) {
    const float angle = glm::radians(firstLight - betweenLights * static_cast<float>(i));
    // The sine is negated because y grows downwards. The lights thus climb the left side, from 225
    // degrees at the lower left to 135 at the upper left.
    const Vec2 light = art.Center() + lightsAway * art.width * Vec2(std::cos(angle), -std::sin(angle));
    Round({light.x - 2, light.y - 2, 4, 4}, i < struck ? lit : unlit);
  }
}

void AttackButton::RestartGUI(const Rect& r) const {
  Round(r, rim);
  Round({r.x + 4, r.y + 4, r.width - 8, r.height - 8}, ground);
  gui::Label(r, LL("Újraéledés", "Rise again"), Caption(18, Anchor::MiddleCenter));
  const gui::Keep keep;
  // This can only narrow what the caller allows. It comes after the label, which is drawn with the
  // caller's state.
  gui::enabled = gui::enabled && game.control->death.RestartEnabled();
  if (UiHitAreaV158(r)) game.control->death.RequestPlayerRestartV171();
}
