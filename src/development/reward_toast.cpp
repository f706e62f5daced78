#include "development/reward_toast.h"

#include <algorithm>

#include "audio/audio.h"
#include "development/plan_rules.h"
#include "engine/engine.h"
#include "game/game.h"
#include "hud/hud.h"
#include "inventory/inventory.h"
#include "platform/platform.h"
#include "ui/kit.h"
#include "ui/ui.h"

namespace {

constexpr size_t atOnce = 5;
constexpr double lasts = 6;  // s
constexpr float rowHeight = 43;
constexpr LinearColor ground{0.025f, 0.055f, 0.065f, 0.96f}, line{0.93f, 0.73f, 0.32f};

}  // namespace

void RewardToast::Add(const QzReward273& reward) {
  if (waiting.size() < QzProgressionRules273::mostReceipts) waiting.push_back(reward);
}

void RewardToast::Forget() {
  waiting.clear();
  shown.clear();
}

bool RewardToast::Poll(bool quiet) {
  if (!quiet || Covered() || game.platform->Unseen()) return !shown.empty();
  age += game.GetEngine().clock.Delta();
  if (age > lasts) shown.clear();
  if (!shown.empty() || waiting.empty()) return !shown.empty();
  const auto end = waiting.begin() + static_cast<int64_t>(std::min(atOnce, waiting.size()));
  shown.assign(waiting.begin(), end);
  waiting.erase(waiting.begin(), end);
  age = 0;
  game.audio->PlaySystemSoundV158("audio/system-v158/itemget.wav");
  return true;
}

Rect RewardToast::Box() const {
  const size_t rewards = shown.empty() ? std::min(atOnce, waiting.size()) : shown.size();
  Rect box{360, 112, 560, 79 + rowHeight * static_cast<float>(rewards)};
  for (const Rect& other : {game.hud->targetPlate, game.hud->notice})
    if (other.Overlaps(box)) box.y = other.Bottom() + 8;
  return box;
}

// The banner of a letter has the same place.
bool RewardToast::Covered() const {
  const Rect box = Box();
  for (float y = box.y; y < box.Bottom(); y += rowHeight)
    if (const OverlayRow* over = game.ui->overlays.At({box.Center().x, y});
        over && over->place < Overlay::Panel)
      return true;
  return false;
}

void RewardToast::Draw() const {
  if (shown.empty() || !gui::Repainting() || Covered()) return;
  const gui::Keep keep;
  gui::color.a *= static_cast<float>(std::clamp(4 * age, 0.0, 1.0) * std::clamp(2 * (lasts - age), 0.0, 1.0));
  const Rect box = Box();
  Fill(box, ground);
  Fill({box.x, box.y, box.width, 3}, line);
  Text({382, box.y + 12, 516, 32}, LL("JUTALOM ÁTADVA", "REWARDS DELIVERED"), 22, Anchor::MiddleCenter);
  for (float y = box.y + 57; const QzReward273& reward : shown) {
    game.items->ItemIcon(reward.vnum, {383, y, 34, 34});
    Text({430, y, 465, 36}, Phrase("{} × {}", game.items->ItemName(reward.vnum), reward.count), 15);
    y += rowHeight;
  }
}
