/*
 * Queues rewards and shows them in batches of up to five, oldest first, for six seconds a batch.
 * `Poll()` drives this: it drops a batch whose time is up, has `Arrange()` place what is shown or
 * comes next, and starts a new batch when nothing is in the way. `Draw()` and `Box()` only read
 * the `shown`, `box` and `age` that it leaves behind.
 */
#include "development/reward_toast.h"

#include <algorithm>

#include "audio/audio.h"
#include "development/plan_rules.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "social/social.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr size_t atOnce = 5;
constexpr double lasts = 6;  // s
constexpr float rowHeight = 43, narrowest = 240;
constexpr LinearColor ground{0.025f, 0.055f, 0.065f, 0.96f}, line{0.93f, 0.73f, 0.32f};

float HeightOf(size_t rows) { return 79 + rowHeight * static_cast<float>(rows); }

}  // namespace

void RewardToast::Add(const QzReward273& reward) {
  // When the queue is full the new reward is dropped, and those already waiting keep their places.
  if (rewards.size() < QzProgressionRules273::mostReceipts) rewards.push_back(reward);
}

void RewardToast::Forget() {
  rewards.clear();
  shown = 0;
}

bool RewardToast::Poll(bool quiet) {
  // Of 7 rewards, 5 are shown and erased here, then the other 2 follow.
  if (Shows() && age > lasts) {
    rewards.erase(rewards.begin(), rewards.begin() + static_cast<int64_t>(shown));
    shown = 0;
  }
  if (rewards.empty()) return false;
  // This comes before `Covered()`, which tests `box`. While the toast is held back `age` stands
  // still, so a batch keeps the rest of its time.
  const size_t rows = Arrange();
  if (Shows()) shown = rows;  // the others come next
  if (!quiet || Covered() || game.platform->Unseen()) return Shows();
  age += game.GetEngine().clock.Delta();
  if (Shows()) return true;
  shown = rows;
  age = 0;
  game.audio->PlaySystemSoundV158("audio/system-v158/itemget.wav");
  return true;
}

// Below whom the player has selected and what the server says, above what people say, and beside all else.
// There is room for so many rewards.
size_t RewardToast::Arrange() {
  const size_t wanted = Shows() ? shown : std::min(atOnce, rewards.size());
  box = {360, 112, 560, HeightOf(wanted)};
  for (const Rect& other : {game.hud->targetPlate, game.hud->notice})
    if (other.Overlaps(box)) box.y = other.Bottom() + 8;
  // Rows give way until the box ends above the speech, but one stays in any case: five need a
  // height of 294, one needs 122.
  size_t rows = wanted;
  const float lowest = game.social->SpokenWords().y;
  while (rows > 1 && box.y + HeightOf(rows) > lowest) --rows;
  box.height = HeightOf(rows);
  if (const Rect free = game.hud->Free(box); free.width >= narrowest) box = free;
  return rows;
}

Rect RewardToast::Box() const { return Shows() && !Covered() ? box : Rect(); }

// The banner of a letter has the same place.
bool RewardToast::Covered() const {
  for (float y = box.y; y < box.Bottom(); y += rowHeight)
    if (const OverlayRow* over = game.ui->overlays.At({box.Center().x, y});
        over && over->place < Overlay::Panel)
      return true;
  return false;
}

void RewardToast::Draw() const {
  if (!Shows() || !gui::Repainting() || Covered()) return;
  const gui::Keep keep;
  // Fades in within 0.25 s and out during the last 0.5 s: the factor is 0.4 at 0.1 s and 0.2 at
  // 5.9 s.
  gui::color.a *= static_cast<float>(std::clamp(4 * age, 0.0, 1.0) * std::clamp(2 * (lasts - age), 0.0, 1.0));
  Fill(box, ground);
  Fill({box.x, box.y, box.width, 3}, line);
  Text({box.x + 22, box.y + 12, box.width - 44, 32}, LL("JUTALOM ÁTADVA", "REWARDS DELIVERED"), 22,
       Anchor::MiddleCenter);
  for (size_t i = 0; i < shown; ++i) {
    const float y = box.y + 57 + rowHeight * static_cast<float>(i);
    game.items->ItemIcon(rewards[i].vnum, {box.x + 23, y, 34, 34});
    Text({box.x + 70, y, box.width - 95, 36},
         Phrase("{} × {}", game.items->ItemName(rewards[i].vnum), rewards[i].count), 15);
  }
}
