/*
 * Keeps tap combat going on the current target while the switch is on. BindAttack238 decides anew
 * each frame: Target says whom to strike, Attacks gets it as if it had been tapped, and the server
 * is told again from time to time. Once Target gives 0, Stop takes both back but leaves the switch
 * on, so the attack resumes by itself when it may.
 */
#include "control/auto_attack.h"

#include "actors/actors.h"
#include "control/automation_policy.h"
#include "control/control.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr double tellPause = 0.25;  // s
constexpr Rect button{358, 662, 48, 52};
constexpr float canvasBottom = 720;
constexpr LinearColor onBar{0.65f, 0.9f, 0.3f};

}  // namespace

int64_t AutoAttack::Target() const {
  const Control& control = *game.control;
  if (!wanted.On() || !control.automation.AutoPanelAllowedV155() || control.ManualMoveDemandV135() ||
      control.selection.SelectedNpc() || control.selection.SocialActorV166() || control.farm.Requested())
    return 0;
  const Actor* actor = game.actors->Find(control.targets.Wanted());
  return actor && QzAutomationPolicy::Eligible(game.state->main->id, actor->state) ? actor->state.id : 0;
}

void AutoAttack::BindAttack238() {
  const int64_t wants = Target();
  if (!wants) return Stop();
  target = wants;
  // Repeated each frame, because Attacks drops its target by itself, for instance at an obstacle.
  game.control->attacks.BeginTapCombatV182(target);
  TellServer();
}

void AutoAttack::TellServer() {
  const double now = game.GetEngine().clock.Now();
  if (now < autoPanelNextV155) return;
  // At most four times a second, and a failed attempt waits as well.
  autoPanelNextV155 = now + tellPause;
  autoPanelSentV155 = game.session->SystemAction(
      "combat_panel_v155", {LowBits(game.state->worldEpoch), LowBits(game.state->main->id), 1});
}

void AutoAttack::Stop() {
  // Stop runs each frame while there is no target, so it disarms only what was begun here and
  // leaves the player's own tap alone.
  if (std::exchange(target, 0)) game.control->attacks.Disarm();
  autoPanelNextV155 = 0;
  if (!std::exchange(autoPanelSentV155, false) || game.offline || !game.state || !game.state->main) return;
  game.session->SystemAction("combat_panel_v155",
                             {LowBits(game.state->worldEpoch), LowBits(game.state->main->id), 0});
}

void AutoAttack::SwitchOff() {
  wanted.Set(false);
  Stop();
}

// Keeps the distance to the bottom edge: if that is at 800 instead of 720, y becomes 662 + 80 =
// 742.
Rect AutoAttack::Box() {
  return {button.x, button.y + SafeCanvas().Bottom() - canvasBottom, button.width, button.height};
}

void AutoAttack::AutoAttackGUI() {
  if (game.state->main->dead) return;
  const Rect r = Box();
  const HudTint tint = game.hud->PaintHud("autoAttack", r);
  const bool on = wanted.On();
  const gui::Keep keep;
  gui::enabled = gui::enabled && !game.offline && !game.control->farm.Requested();
  SkinSmallFrame(r);
  if (Texture* art = PcTaskbarTexture(on ? "mouse_auto_01" : "mouse_attack_01"))
    gui::Picture({r.x + 7, r.y + 7, 36, 36}, art, gui::Fit::Inside);
  else
    gui::Label(r, on ? "A" : "⚔", Caption(22, Anchor::MiddleCenter));
  if (on) Fill({r.x + 8, r.Bottom() - 6, 34, 3}, onBar);
  if (!UiHitAreaV158(r)) return;
  // The old state is still in on, so the messages below look reversed. Attacks is let go by the
  // next BindAttack238.
  wanted.Set(!on);
  SetMessage(on ? LL("Kézi támadás", "Manual attack")
                : LL("Automatikus támadás bekapcsolva · válassz szörnyet vagy kelvorkövet.",
                     "Auto attack on · select a monster or stone."));
}
