/*
 * Spends stat points by turning taps and holds on the plus buttons into "stat_add" requests, one
 * under way at a time. Each poll settles the last request, follows the pointers, lets a held
 * finger queue another point and sends the front of `wanted`. The repeat object only keeps time
 * for one captured finger; the queue and the snapshot `before` keep count of what is still
 * unanswered.
 */
#include "development/stat_allocation.h"

#include "control/control.h"
#include "development/development.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "game/game.h"
#include "session/session.h"
#include "session/world_document.h"
#include "ui/character_layout.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr int mouseFinger = INT32_MAX;
// Begin at 10.0 s allows a repeat from 10.35 s; each sending then puts the next at least 0.125 s
// later.
constexpr double firstPause = 0.35, nextPause = 0.125;  // s, between requests while a finger holds

bool Pending(const QzCharacterInfo& info) {
  return !info.pending.kind.empty() && info.pending.kind != "none";
}

}  // namespace

bool QzStatAllocationRepeatV135::PointReady(const QzCharacterInfo& info, int stat) {
  // The size is compared before indexing, so a list of another length refuses every stat.
  return info.ready && info.statPoints > 0 && !Pending(info) && stat >= 0 &&
         stat < QzPcCharacterLayoutV135::stats &&
         info.canAllocate.size() == size_t(QzPcCharacterLayoutV135::stats) && info.canAllocate[size_t(stat)];
}

bool QzStatAllocationRepeatV135::Begin(int finger, int stat, double now) {
  if (Captured()) return false;
  Finger = finger;
  Index = stat;
  next = now + firstPause;
  return true;
}

void QzStatAllocationRepeatV135::Pointer(int finger, bool inside, bool ended) {
  // Sliding off the button ends the hold for good: coming back doesn't resume it without a new
  // press.
  if (finger == Finger && (!inside || ended)) Reset();
}

// The larger one counts, so sending the first point at 10.02 s doesn't shorten the first pause:
// max(10.35, 10.145) stays 10.35.
void QzStatAllocationRepeatV135::MarkSent(double now) { next = std::max(next, now + nextPause); }

// ---- The player's fingers

bool StatAllocation::StatUiAllowedV135() const {
  return !game.offline && game.development->ShowsStats() && game.control->automation.AutoPanelAllowedV155() &&
         !game.ui->overlays.HoldPlayer() && !PanelGestureBlocksClick();
}

void StatAllocation::Drop() {
  statRepeatV135.Reset();
  wanted.clear();
}

void StatAllocation::StatDevelopmentPollV135() {
  // Comes before the check below, so that a request is settled even after the window has closed.
  ObserveAnswer();
  if (game.development->ShowsStats() && !game.ui->overlays.HoldPlayer()) reading.Look(true);
  if (!StatUiAllowedV135()) return Drop();
  FollowPointers();
  // A hold adds a point only to an empty queue; slow answers therefore can't pile up repeats.
  if (wanted.empty() && !request.Waiting() && statRepeatV135.Ready(game.GetEngine().clock.Now()))
    wanted.push_back(statRepeatV135.Index);
  if (!wanted.empty() && !request.Waiting()) Ask();
}

// As far as one knows: until the server has answered, what it told before the request counts.
bool StatAllocation::Takes(int stat) const {
  const QzCharacterInfo& info = request.Waiting() ? before : game.state->character;
  // With 3 points, one request out and one stat queued, 3 > 2 still takes a tap; the next finds 3
  // > 3 and is refused.
  const int spoken = int(wanted.size()) + request.Waiting();
  return reading.Done() && QzStatAllocationRepeatV135::PointReady(info, stat) && info.statPoints > spoken;
}

void StatAllocation::Ask() {
  const QzCharacterInfo& info = game.state->character;
  const int stat = wanted.front();
  // The stat was queued under older news, so it is tested again against the present character.
  if (!QzStatAllocationRepeatV135::PointReady(info, stat)) return Drop();
  if (!game.session->SystemAction("stat_add", {info.revision, stat})) return Drop();
  SetMessage({});
  wanted.erase(wanted.begin());
  before = info;
  begun = false;
  request.Begin(game, {});
  statRepeatV135.MarkSent(game.GetEngine().clock.Now());
}

// Other news of the character, such as more experience, is no answer. What is refused, or isn't answered,
// ends without a word.
void StatAllocation::ObserveAnswer() {
  if (!request.Waiting()) return;
  const QzCharacterInfo& told = game.state->character;
  begun = begun || Pending(told);
  const bool spent = told.ready && told.statPoints < before.statPoints;
  // Spent points answer at once. If they are unchanged, work must have been seen to begin and end,
  // which then means a refusal.
  const bool answered = !Pending(told) && (spent || begun);
  if (!answered && request.Left(game) > 0) return;
  request.Forget();
  if (!answered || !spent) Drop();
}

void StatAllocation::FollowPointers() {
  const Input& input = game.GetEngine().input;
  const Mouse& mouse = input.GetMouse();
  if (input.Touches().empty())
    return Follow({mouseFinger,
                   mouse.Pressed() ? TouchPhase::Began
                   : mouse.Held()  ? TouchPhase::Moved
                                   : TouchPhase::Ended,
                   mouse.position});
  for (const Touch& touch : input.Touches()) Follow(touch);
  // Also frees a finger that vanished without an end, and the mouse once real touches appear.
  if (!input.FindTouch(statRepeatV135.Finger)) statRepeatV135.Reset();
}

void StatAllocation::Follow(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began && !statRepeatV135.Captured() &&
      !game.ui->overlays.Covered(point, Overlay::Panel))
    for (int stat = 0; stat < QzPcCharacterLayoutV135::stats; ++stat)
      if (QzPcCharacterLayoutV135::StatPlus(stat).Contains(point) && Takes(stat) &&
          statRepeatV135.Begin(touch.finger, stat, game.GetEngine().clock.Now()))
        wanted.push_back(stat);
  const Rect held = QzPcCharacterLayoutV135::StatPlus(statRepeatV135.Index);
  // Lifting stops only the repeat; a point already in `wanted` is still asked for.
  statRepeatV135.Pointer(touch.finger, held.Contains(point), touch.Lifted());
}
