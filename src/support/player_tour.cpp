/*
 * Leads the player through the elements on the screen, one card at a time. The poll decides in
 * each frame whether to begin, suspend or pass over a step, while the overlay row draws the
 * current one and takes its buttons. The steps whose elements were there at the beginning are
 * listed by their place in the table; progress.Index counts in that list, but what is stored is
 * the place in the table. Step may therefore be called only when the list has an entry at that
 * index.
 */
#include "support/player_tour.h"

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/device/preferences.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "quests/quests.h"
#include "session/skills_document.h"
#include "session/world_document.h"
#include "support/quiet_moment.h"
#include "support/support.h"
#include "support/tour_layout.h"
#include "support/tour_rules.h"
#include "support/tour_steps.h"
#include "ui/ui.h"

namespace {

using Layout = QzPlayerTourLayoutV165;
using Content = QzPlayerTourContent200;

constexpr double settling = 1.2, calm = 15, glance = 0.25, screenClears = 0.1;  // s
constexpr LinearColor ground{0.028f, 0.038f, 0.055f, 0.99f}, accent{1, 0.78f, 0.3f};

}  // namespace

// ---- When

void PlayerTour::PlayerTourPollV165(bool offers) {
  const double now = game.GetEngine().clock.Now();
  const int64_t owner = moment.Owner();
  if (playerTourReadyAtV165 == 0) playerTourReadyAtV165 = now + settling;
  // Damage is looked at before anything else, so not even a tour the player asked for begins in
  // that frame. A hit at 100 s puts off the tour's own offer to 115 s; max keeps a later time that
  // is already set.
  if (moment.Hurt()) {
    playerTourReadyAtV165 = std::max(playerTourReadyAtV165, now + calm);
    if (!progress.Running) return;
    progress.Suspend();
    game.LetGo();
    return LogInfo("QZ_TOUR165_SUSPEND reason=damage");
  }
  if (asked && game.panel.empty() && now > askedAt + screenClears) {
    PlayerTourBeginV165(owner, 0, true);
    // The request is dropped only once the tour runs. If none of the elements was on the screen,
    // it stays and the next poll tries again.
    asked = !progress.Running;
    return;
  }
  if (progress.Running) {
    // Only a tour that began by itself is bound to the capital and to being on foot; one the
    // player asked for goes on elsewhere.
    if (!manualTour245 && (!InCapital(game) || game.state->main->mountVnum != 0))
      progress.Suspend();
    else if (PlayerTourVisibleV165() && SeesButtons() && !PlayerTourTargetV165(Step()))
      PlayerTourMoveV165(1);
    return;
  }
  if (!offers || now < playerTourReadyAtV165 || !moment.PlayerTourOwnReadyV165() || Over() ||
      !moment.PlayerTourIdleV165() || !moment.SafeTourOffer245())
    return;
  PlayerTourBeginV165(owner, Content::Saved(game.GetEngine().preferences, owner), false);
}

void PlayerTour::ForgetPlayer() {
  // Nothing is stored here, so the place kept for the character remains for their next visit.
  progress.Reset();
  asked = false;
  spotlight.Release();
  playerTourReadyAtV165 = 0;
}

void PlayerTour::Ask() {
  asked = true;
  askedAt = game.GetEngine().clock.Now();
}

bool PlayerTour::Over() const {
  const Preferences& preferences = game.GetEngine().preferences;
  // Below completed, the number is a place to resume at; from there upwards the tour counts as
  // over.
  return Content::Saved(preferences, moment.Owner()) >= Content::completed;
}

void PlayerTour::PlayerTourBeginV165(int64_t owner, int resume, bool manual) {
  manualTour245 = manual;
  // A supplement offers just the one special step. A tour the player asked for always shows the
  // full list.
  const bool supplement = !manual && Content::Supplement(game.GetEngine().preferences, owner);
  playerTourStepsV165.clear();
  for (int i = 0; i < Content::steps; ++i)
    if ((!supplement || i == Content::SpecialIndex) && PlayerTourTargetV165(TourStepsV165[size_t(i)]))
      playerTourStepsV165.push_back(i);
  if (playerTourStepsV165.empty()) return;
  // The loop above adds the places in ascending order, which lower_bound needs. With the list 0,
  // 2, 5 and a resume at 3, the tour begins at 5, which is index 2.
  const auto first = std::ranges::lower_bound(playerTourStepsV165, manual ? 0 : resume);
  progress.Begin(owner, int(first - playerTourStepsV165.begin()), Count());
  // Keep takes its owner from progress, so it must come after Begin. Place 0 replaces the former
  // mark, and what is stored then speaks of this run.
  if (manual) Keep(0);
  playerTourActionAtV165 = game.GetEngine().clock.Now() + glance;
  game.LetGo();
  LogInfo(std::string("QZ_TOUR165_BEGIN source=") + (manual ? "manual" : "automatic") +
          " steps=" + std::to_string(Count()));
  LogStep();
}

void PlayerTour::LogStep() const {
  if (progress.Running)
    LogInfo("QZ_TOUR165_STEP id=" + std::string(Step().id) + " number=" + std::to_string(progress.Index + 1));
}

void PlayerTour::Keep(int value) {
  Preferences& preferences = game.GetEngine().preferences;
  preferences.SetInt(Content::Key(progress.Owner), value);
  preferences.Save();
}

// Buttons and the poll both come through here, so one check of the wait holds for both. Running
// turning false during the move means that the last step is behind the player.
void PlayerTour::PlayerTourMoveV165(int delta) {
  if (!SeesButtons()) return;
  playerTourActionAtV165 = game.GetEngine().clock.Now() + glance;
  if (!progress.Move(delta, Count())) return;
  if (!progress.Running) return PlayerTourFinishV165(false);
  // The place in the table is stored, not the index: in the list 0, 2, 5 index 1 is kept as 2. It
  // still means the same step when other elements are on the screen next time.
  Keep(playerTourStepsV165[size_t(progress.Index)]);
  LogStep();
}

void PlayerTour::PlayerTourFinishV165(bool skip) {
  progress.Finish(Count());
  Keep(skip ? Content::skipped : Content::completed);
  game.LetGo();
  spotlight.Release();
  LogInfo(std::string("QZ_TOUR165_END reason=") + (skip ? "skip" : "complete"));
}

bool PlayerTour::SeesButtons() const { return game.GetEngine().clock.Now() >= playerTourActionAtV165; }

// ---- What

const TourStepV165& PlayerTour::Step() const {
  // Two lookups: the index gives an entry in the list, and that entry gives the step in the table.
  return TourStepsV165[size_t(playerTourStepsV165[size_t(progress.Index)])];
}

// The tour follows the elements to wherever the player has put them.
std::optional<Rect> PlayerTour::PlayerTourTargetV165(const TourStepV165& step) const {
  // Without any skills the first skill's button doesn't count as present, whatever the HUD has
  // drawn.
  if (step.id == "skill0" && (!game.skills || game.skills->skills.empty())) return {};
  return game.hud->Drawn(step.id);
}

OverlayRow PlayerTour::Row() {
  return {.place = Overlay::Tour,
          .there = [this] { return PlayerTourVisibleV165(); },
          .draw = [this] { PlayerTourGUIV165(); },
          .holdsPlayer = true,
          .context = [] { return std::string(Support::tourContext); }};
}

// A tour that isn't visible still runs: an open panel or a dialogue hides it, and the same step
// returns afterwards. The owner is compared so that one character's tour doesn't show for another.
bool PlayerTour::PlayerTourVisibleV165() const {
  return progress.Running && game.WorldShows() && !game.state->main->dead &&
         moment.Owner() == progress.Owner && game.panel.empty() && !game.quests->DialogueShows() &&
         !moment.Attacks();
}

void PlayerTour::PlayerTourGUIV165() {
  const std::optional<Rect> target = PlayerTourTargetV165(Step());
  if (!target) return;
  // The card is laid out from the focus, so the focus comes first. It may use the full canvas,
  // while the card gets the safe part.
  const Rect focus = Layout::Focus(*target, FullCanvas()), card = Layout::Card(focus, SafeCanvas());
  // The strength swings between 0.6 and 1.0, about once in 2.1 s.
  spotlight.Draw(focus, 0.8f + 0.2f * std::sin(3 * static_cast<float>(game.GetEngine().clock.Now())));
  DrawCard(card);
  DrawButtons(card);
}

void PlayerTour::DrawCard(const Rect& card) {
  // The card takes no input, so it is needed only when painting. The buttons are left out of this
  // check because they must also see the other events.
  if (!gui::Repainting()) return;
  const TourStepV165& step = Step();
  const float x = card.x + 20, width = card.width - 40;
  Fill(card, ground);
  Fill({card.x, card.y, card.width, 3}, accent);
  Text({x, card.y + 15, card.width - 110, 32}, LL(step.hu, step.en), 22);
  Text({card.Right() - 87, card.y + 18, 67, 25}, Phrase("{} / {}", progress.Index + 1, Count()), 14,
       Anchor::MiddleRight);
  Text({x, card.y + 58, width, 109}, LL(step.bodyHu, step.bodyEn), 18, Anchor::UpperLeft);
  Text({x, card.y + 167, width, 22},
       LL("Csak bemutató · a háttér gombjai most nem működnek",
          "Tutorial only · background controls are blocked"),
       12);
}

void PlayerTour::DrawButtons(const Rect& card) {
  const float y = card.Bottom() - 62;
  // Of 5 steps, index 4 is the last; the forward button then reads as finishing, but makes the
  // same move, which ends the tour.
  const bool can = SeesButtons() && !CanvasInputBlocked(), last = progress.Index + 1 == Count();
  // Each press returns at once: the step may have changed or the tour ended, and the remaining
  // buttons were worked out for the former step.
  if (PagedButton({card.x + 20, y, 96, 48}, LL("‹ Vissza", "‹ Back"), can && progress.Index > 0))
    return PlayerTourMoveV165(-1);
  if (PagedButton({card.x + 128, y, 136, 48}, last ? LL("Befejezés ✓", "Finish ✓") : LL("Tovább ›", "Next ›"),
                  can))
    return PlayerTourMoveV165(1);
  if (PagedButton({card.Right() - 120, y, 100, 48}, LL("Kihagyás", "Skip"), can)) PlayerTourFinishV165(true);
}
