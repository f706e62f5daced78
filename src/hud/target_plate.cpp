/*
 * Draws the plate of the current target at the top of the screen and handles its buttons. Draw
 * takes a player chosen for social actions first, and otherwise looks up the HUD's target; the two
 * have different frames and contents. It gives back the rectangle it used, or an empty one if
 * there is no target or a window hides the plate. The health comes from the game state, which
 * holds that of one target at a time, so it is matched by id before it is shown.
 */
#include "hud/target_plate.h"

#include <algorithm>

#include "actors/actors.h"
#include "control/control.h"
#include "game/game.h"
#include "hud/hud.h"
#include "quests/quests.h"
#include "session/session.h"
#include "session/world_document.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/social_frame.h"
#include "ui/text_policy.h"
#include "ui/ui.h"

namespace {

constexpr float leastTop = 58, belowAffects = 6;

struct QzClarity247 {
  // At most 494 wide, with 6 free at either side. The top is kept 4 inside the area: in one 720
  // high that starts at 0, a wish for 58 stays 58 and one for 700 becomes 640. Where both limits
  // clash, the upper one wins.
  static Rect Target(const Rect& safe, float top) {
    const float width = std::min(safe.width - 12, 494.0f), height = 76;
    return {safe.Center().x - width / 2, std::max(safe.y + 4, std::min(top, safe.Bottom() - 80)), width,
            height};
  }
  static Rect Dismiss(const Rect& frame) { return {frame.Right() - 56, frame.y + 8, 48, 48}; }
  // It is clamped while it still has 64 bits, so a huge number cannot wrap when it becomes an int.
  // 250 gives 100, and -5 gives 0.
  static int ClampedPercent(int64_t value) { return static_cast<int>(std::clamp<int64_t>(value, 0, 100)); }
  // It ends 64 before the right edge, which leaves 8 between it and the dismiss button.
  static Rect Drops(const Rect& frame) { return {frame.Right() - 166, frame.y + 8, 102, 48}; }
  static std::string Percent(int64_t value) { return std::to_string(ClampedPercent(value)) + '%'; }
};

std::string_view Kind(int type) {
  switch (type) {
    case ActorType::npc:
      return "NPC";
    case ActorType::stone:
      return LL("Kelvorkő", "Kelvor stone");
    default:
      return LL("Célpont", "Target");
  }
}

// A level of 0 or less is left out. A stone of level 45 reads "Kelvor stone  ·  Lv 45".
std::string Details(const QzActorSnapshot& target) {
  std::string details(Kind(target.type));
  if (target.level > 0) details.append("  ·  Lv ").append(std::to_string(target.level));
  if (target.type == ActorType::npc)
    details.append("  ·  ").append(LL("Koppints a beszélgetéshez", "Tap to talk"));
  return details;
}

// ---- Of a selected player

void PlayerTargetMeter247(const Rect& area, bool known, int64_t percent) {
  // The bar leaves 66 at the right: 60 for the number and 6 between them.
  Track247({area.x, area.Center().y - 4, area.width - 66, 8}, Meter::Health, known,
           static_cast<float>(QzClarity247::ClampedPercent(percent)) / 100);
  MeterLabel236({area.Right() - 60, area.y - 3, 60, area.height + 6},
                known ? QzClarity247::Percent(percent) : "—", 16, Anchor::MiddleRight);
}

}  // namespace

// A window lies over part of it. The rest would only peep out.
bool TargetPlate::Hidden(const Rect& frame) const {
  // Only a window whose row says that it covers the HUD counts, and only if it overlaps the frame.
  const PanelRow* window = game.ui->panels.Row();
  return window && window->coversHud && PanelBounds().Overlaps(frame);
}

Rect TargetPlate::Draw(const Rect& affects) const {
  const float below = affects.Bottom() + belowAffects;
  if (const Actor* player = game.control->selection.SocialActorV166()) {
    // The number of actions and the room for health shape the frame. PlayerTargetHUDV166 works out
    // both again for the buttons, so the two must use the same sources.
    const int actions = static_cast<int>(game.social->actions.Actions257(player->state).size());
    Rect r = QzSocialUiV166::Target(SafeCanvas(), actions, HasHealth(player->state));
    // This plate moves down only if the affects overlap it. The other one below starts under them
    // in any case, but not above 58: affects that end at 40 give 58, those that end at 70 give 76.
    if (affects.Overlaps(r)) r.y = below;
    if (Hidden(r)) return {};
    PlayerTargetHUDV166(player->state, r);
    return r;
  }
  const Actor* target = game.actors->Find(game.hud->UiTargetVid());
  if (!target) return {};
  const Rect r = QzClarity247::Target(SafeCanvas(), std::max(leastTop, below));
  if (Hidden(r)) return {};
  Target247(target->state, r);
  return r;
}

// Without the comparison of ids, a newly chosen target would show the health of the one before it.
bool TargetPlate::HealthKnown(const QzActorSnapshot& target) const {
  return game.state->targetHpKnown && game.state->targetVid == target.id;
}

// There is room for it until the server has answered, or the buttons would move under the player's finger.
bool TargetPlate::HasHealth(const QzActorSnapshot& player) const {
  // False only when the state's target is this very player and the health is still unknown. It can
  // thus be true while HealthKnown is false; the meter then shows a dash.
  return game.state->targetHpKnown || game.state->targetVid != player.id;
}

void TargetPlate::Target247(const QzActorSnapshot& target, const Rect& r) const {
  const HudTint tint = game.hud->PaintHud("target", r);
  if (gui::Repainting()) DrawTarget(target, r);
  // Leaves at once, so that the drop button is not handled for a target that has just been let go.
  if (Action247(QzClarity247::Dismiss(r), "×", 24)) return Dismiss();
  if (!game.quests->HasDrops(target.id)) return;
  const gui::Keep keep;
  // The button works only online and once the state's target is the one on the plate. What was
  // disabled before stays disabled.
  gui::enabled = gui::enabled && !game.offline && game.state->targetVid == target.id;
  if (Action247(QzClarity247::Drops(r), LL("Droplista", "Drops"), 16)) game.quests->ShowDrops();
}

void TargetPlate::DrawTarget(const QzActorSnapshot& target, const Rect& r) const {
  Surface247(r);
  const bool drops = game.quests->HasDrops(target.id);
  const float left = r.x + 13;
  // The texts end 9 before the leftmost button. In a frame 494 wide that leaves 306 beside the
  // drop button and 416 without it.
  const float width = (drops ? QzClarity247::Drops(r) : QzClarity247::Dismiss(r)).x - 9 - left;
  MeterLabel236({left, r.y + 5, width, 27}, game.hud->ActorName(target), 20, Anchor::MiddleLeft);
  const bool npc = target.type == ActorType::npc;
  // An NPC has no health here, so its details take the full width; for others the last 78 belong
  // to the percentage.
  MeterLabel236({left, r.y + 32, npc ? width : width - 78, 23}, Details(target), 15, Anchor::MiddleLeft,
                mist247);
  if (npc) return;
  const bool known = HealthKnown(target);
  const int64_t percent = game.state->targetHp;
  MeterLabel236({left + width - 78, r.y + 31, 78, 24}, known ? QzClarity247::Percent(percent) : "—", 17,
                Anchor::MiddleRight);
  Track247({left, r.Bottom() - 14, r.width - 26, 8}, Meter::Health, known,
           static_cast<float>(QzClarity247::ClampedPercent(percent)) / 100);
}

// An NPC selection is reset by itself, whether online or not. Otherwise the target is cleared in
// the state when offline, and through the session when there is a server.
void TargetPlate::Dismiss() const {
  Control& control = *game.control;
  if (control.selection.SelectedNpc())
    control.selection.ResetNpcSelection();
  else if (game.offline)
    game.state->targetVid = 0;
  else
    game.session->Target(0);
  // Reached in all three cases, so attacks are disarmed whatever was selected.
  control.attacks.Disarm();
}

void TargetPlate::PlayerTargetHUDV166(const QzActorSnapshot& player, const Rect& r) const {
  const bool health = HasHealth(player);
  const std::vector<PlayerActions::Action> actions = game.social->actions.Actions257(player);
  const int count = static_cast<int>(actions.size());
  const HudTint tint = game.hud->PaintHud("target", r);
  if (gui::Repainting()) {
    SocialFrameV166(r);
    const std::string level = player.level > 0 ? "Lv." + std::to_string(player.level) + ' ' : "";
    Style style = Caption(18, Anchor::MiddleCenter);
    style.SetText({1, 0.886f, 0.675f});
    gui::Label({r.x + 48, r.y + 5, r.width - 102, 38}, level + QzTextPolicy::Plain(player.name), style);
    if (health)
      PlayerTargetMeter247({r.x + 18, r.y + 53, r.width - 36, 16}, HealthKnown(player), game.state->targetHp);
  }
  // The cross is handled before the actions, and returning here keeps them from running for a
  // player who is no longer selected.
  if (UiButtonV158({r.Right() - 48, r.y + 3, 44, 42}, "×"))
    return game.control->selection.ClearPlayerTargetV166(true);
  const gui::Keep keep;
  gui::deliberate = true;  // who taps on at a window that has closed asks nobody for anything
  for (int i = 0; i < count; ++i) {
    const auto& [name, caption, allowed] = actions[size_t(i)];
    const Rect button = QzSocialUiV166::TargetButton(r, count, i, health);
    const gui::Item fresh(button, game.panel.empty());  // once a window has closed over it
    // Only the size is given, since the place comes from `fresh`. The return after a tap means
    // that one pass carries out one action at most.
    if (PagedButton({0, 0, button.width, button.height}, caption, allowed))
      return game.social->actions.PlayerActionV166(name);
  }
}
