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
constexpr double firstPause = 0.35, nextPause = 0.125;  // s, between requests while a finger holds

bool Pending(const QzCharacterInfo& info) {
  return !info.pending.kind.empty() && info.pending.kind != "none";
}

}  // namespace

bool QzStatAllocationRepeatV135::PointReady(const QzCharacterInfo& info, int stat) {
  return info.ready && info.statPoints > 0 && !Pending(info) && stat >= 0 &&
         stat < QzPcCharacterLayoutV135::stats &&
         info.canAllocate.size() == size_t(QzPcCharacterLayoutV135::stats) && info.canAllocate[size_t(stat)];
}

bool QzStatAllocationRepeatV135::Begin(int finger, int stat, double now, int64_t player, int64_t world) {
  if (Captured()) return false;
  Reset();
  Finger = finger;
  Index = stat;
  owner = player;
  epoch = world;
  next = now;
  return true;
}

void QzStatAllocationRepeatV135::Pointer(int finger, bool inside, bool ended) {
  if (finger == Finger && (!inside || ended)) Reset();
}

bool QzStatAllocationRepeatV135::Ready(double now, int64_t player, int64_t world,
                                       const QzCharacterInfo& info) {
  if (!Captured()) return false;
  if (player != owner || world != epoch) {
    Reset();
    return false;
  }
  if (Awaiting) {
    if (!info.ready || info.revision <= sentRevision || Pending(info)) return false;
    Awaiting = false;
    if (info.statPoints >= beforePoints) Reset();  // it wasn't spent
  }
  if (info.ready && info.statPoints <= 0) Reset();
  return Captured() && now >= next && PointReady(info, Index);
}

void QzStatAllocationRepeatV135::MarkSent(double now, const QzCharacterInfo& info) {
  beforePoints = info.statPoints;
  sentRevision = info.revision;
  Awaiting = true;
  next = now + (sent ? nextPause : firstPause);
  sent = true;
}

// ---- The player's fingers

bool StatAllocation::StatUiAllowedV135() const {
  return !game.offline && game.development->ShowsStats() && game.control->automation.AutoPanelAllowedV155() &&
         !game.ui->overlays.HoldPlayer() && !PanelGestureBlocksClick();
}

void StatAllocation::StatDevelopmentPollV135() {
  if (!StatUiAllowedV135()) return statRepeatV135.Reset();
  FollowPointers();
  const double now = game.GetEngine().clock.Now();
  const QzCharacterInfo& info = game.state->character;
  if (!statRepeatV135.Ready(now, game.state->main->id, game.state->worldEpoch, info)) return;
  if (game.session->SystemAction("stat_add", {info.revision, statRepeatV135.Index}))
    statRepeatV135.MarkSent(now, info);
  else
    statRepeatV135.Reset();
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
  if (!input.FindTouch(statRepeatV135.Finger)) statRepeatV135.Reset();
}

void StatAllocation::Follow(const Touch& touch) {
  const Vec2 point = ScreenToUI(touch.position);
  if (touch.phase == TouchPhase::Began && !statRepeatV135.Captured() &&
      !game.ui->overlays.Covered(point, Overlay::Panel))
    for (int stat = 0; stat < QzPcCharacterLayoutV135::stats; ++stat)
      if (QzPcCharacterLayoutV135::StatPlus(stat).Contains(point) &&
          QzStatAllocationRepeatV135::PointReady(game.state->character, stat))
        statRepeatV135.Begin(touch.finger, stat, game.GetEngine().clock.Now(), game.state->main->id,
                             game.state->worldEpoch);
  const Rect held = QzPcCharacterLayoutV135::StatPlus(statRepeatV135.Index);
  statRepeatV135.Pointer(touch.finger, held.Contains(point), touch.Lifted());
}
