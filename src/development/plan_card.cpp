/*
 * Draws the HUD card with the next step and carries out its button. ProgressHud273 takes the place
 * from Bounds and paints either the small folded button or the open card, whose button is handled
 * by ProgressAct273. That leads to a conversion, the upgrade plan, the guide page or a sync,
 * depending on the stage and on what is worn. Whether the card is folded is cached from the
 * preferences under a key with the player's id, so Forget has to run when the player changes.
 */
#include "development/plan_card.h"

#include <algorithm>
#include <cmath>

#include "development/bag_guide.h"
#include "development/plan_requests.h"
#include "development/plan_rules.h"
#include "development/upgrade_plan.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "session/inventory_document.h"
#include "session/systems_document.h"
#include "session/world_document.h"
#include "ui/ui.h"

namespace {

constexpr float usualHeight = 48, foldedWidth = 52, openWidth = 270, openHeight = 154;
constexpr LinearColor ground{0.025f, 0.055f, 0.065f, 0.94f}, line{0.82f, 0.62f, 0.24f},
    track{0.15f, 0.2f, 0.21f}, filled{0.9f, 0.7f, 0.28f};

bool StepButton(const Rect& rect, std::string_view caption, bool allowed) {
  const gui::Keep keep;
  // Can only narrow what holds already: within a disabled GUI the button stays disabled even if
  // allowed is true.
  gui::enabled = gui::enabled && allowed;
  return Action247(rect, caption, FittingSize(caption, rect.width - 12, 17), true);
}

}  // namespace

PlanCard::PlanCard(QzMorvGame& game, PlanRequests& requests, UpgradePlan& upgrades)
    : game(game), requests(requests), upgrades(upgrades), confirmation(StepButton) {}

std::string PlanCard::Key() const {
  return "Qz.Progression273.Collapsed.live." + std::to_string(game.state->main->playerId);
}

void PlanCard::Forget() {
  collapsed.reset();
  confirmation.Forget();
}

void PlanCard::Collapse(bool on) {
  collapsed = on;
  // A question left open must not still be waiting when the card is folded or unfolded.
  confirmation.Forget();
  game.GetEngine().preferences.SetInt(Key(), on);
  game.GetEngine().preferences.Save();
}

bool PlanCard::Folded() const {
  // With nothing stored the default 1 folds the card. Arranging the HUD shows it folded too, but
  // leaves the stored choice alone.
  if (!collapsed) collapsed = game.GetEngine().preferences.GetInt(Key(), 1) != 0;
  return *collapsed || game.hud->Arranging();
}

Rect PlanCard::Bounds() const {
  const Rect place = game.hud->HudRect(element), safe = SafeCanvas();
  // A place 72 high gives scale 1.5: 78 x 72 folded, 405 x 231 open.
  const float scale = place.height / usualHeight;
  const Vec2 size = scale * (Folded() ? Vec2(foldedWidth, usualHeight) : Vec2(openWidth, openHeight));
  // Moves the card inside the safe area. With a right edge of 1280, an open card 405 wide wanted
  // at 1000 goes to 875. The max is applied last, so a card too large for the area keeps its left
  // and top edges visible.
  const Rect card{std::max(safe.x, std::min(place.x, safe.Right() - size.x)),
                  std::max(safe.y, std::min(place.y, safe.Bottom() - size.y)), size.x, size.y};
  return Folded() ? card : game.hud->BesideSkills(card);
}

void PlanCard::ProgressHud273(const QzProgress273& plan) {
  const Rect card = Bounds();
  const HudTint tint = game.hud->PaintHud(element, card);
  Fill(card, ground);
  Fill({card.x, card.y, card.width, 2}, line);
  if (!Folded()) return DrawExpanded(card, plan);
  // The extra 1 marks a step whose equipment can be had now.
  const bool ready = QzProgressionRules273::ConversionLevel(plan.stage) != 0;
  if (Action247(card, ready ? "+  1" : "+  ", static_cast<int>(17 * card.height / usualHeight), ready))
    Collapse(false);
}

void PlanCard::DrawExpanded(const Rect& card, const QzProgress273& plan) {
  // Everything below is laid out for a card 154 high. At 231, d is 1.5, and the fold button at
  // (232, 6) sits 348 right and 9 down from the corner, 45 wide.
  const float d = card.height / openHeight;
  const auto part = [&](float x, float y, float width, float height) {
    return Rect{card.x + x * d, card.y + y * d, width * d, height * d};
  };
  const auto size = [d](float usual) { return static_cast<int>(usual * d); };
  Text(part(12, 7, 215, 22), LL("KÖVETKEZŐ LÉPÉSED", "YOUR NEXT STEP"), size(13));
  if (Action247(part(232, 6, 30, 30), "−", size(17))) return Collapse(true);
  // While the conversion waits for its confirmation, the title gives way to a question naming the
  // item that would be used up.
  const bool converts = confirmation.Reviewed();
  const std::string worn = converts ? game.items->ItemName(ConversionOf(plan.stage).worn) : std::string();
  Text(part(12, 40, 246, 43),
       converts ? Phrase(LL("Átváltod ezt: {}?", "Convert this: {}?"), worn)
                : std::string(QzProgressionRules273::Title(plan.stage)),
       size(13));
  // A target of 0 has no bar, which also avoids dividing by it. 30 of 50 fills 0.6 of the 246
  // units, 147.6.
  if (plan.target > 0) {
    const float done = static_cast<float>(plan.current) / static_cast<float>(plan.target);
    Fill(part(12, 89, 246, 4), track);
    Fill(part(12, 89, 246 * std::clamp(done, 0.0f, 1.0f), 4), filled);
  }
  const auto stage = PlanStage(plan.stage);
  if (stage == PlanStage::RoyalArmour || stage == PlanStage::NextWeapon ||
      QzProgressionRules273::UpgradeAction(plan.stage)) {
    // One full wave takes 2 s; the green behind the button swings between 0.35 and 0.45.
    const auto pulse = static_cast<float>(std::sin(game.GetEngine().clock.Now() * 3.14159));
    Fill(part(9, 104, 252, 41), {0.12f, 0.4f + 0.05f * pulse, 0.26f});
  }
  ProgressAct273(part(10, 105, 250, 39), plan.stage);
}

PlanCard::Conversion PlanCard::ConversionOf(int stage) const {
  // Only the armour and weapon stages use up something worn. The result pairs stage with vnum, so
  // it compares unequal once the step moves on or a different item is worn.
  const int cell = PlanStage(stage) == PlanStage::RoyalArmour  ? wornArmourCell
                   : PlanStage(stage) == PlanStage::NextWeapon ? wornWeaponCell
                                                               : -1;
  const QzItemState* worn = game.items->ItemAt(cell);
  return {stage, worn ? worn->vnum : 0};
}

void PlanCard::ProgressAct273(const Rect& button, int stage) {
  const std::string_view action = QzProgressionRules273::Action(stage);
  if (requests.Converts()) {
    StepButton(button, LL("Ellenőrzöm az átváltást…", "Checking the conversion…"), false);
  } else if (const Conversion conversion = ConversionOf(stage); conversion.worn != 0) {
    if (confirmation.Button(button, action, LL("Igen, átváltom", "Yes, convert it"), conversion))
      requests.Convert(stage);
  } else if (StepButton(button, action, true)) {
    // Reached by the level-99 set, which uses up nothing worn, and by an empty armour or weapon
    // slot, for which Convert tells the player what to put on.
    if (QzProgressionRules273::ConversionLevel(stage) != 0) return requests.Convert(stage);
    if (QzProgressionRules273::UpgradeAction(stage)) return upgrades.OpenUpgrade278();
    if (PlanStage(stage) != PlanStage::Gifts) return OpenPanel("Következő felszerelés");
    // Left over is the gifts stage, where a new record shows whether they have been delivered.
    requests.Ask("progression_sync273");
  }
}
