/*
 * Counts the new potion events that are the player's own, of a sounding type and recent enough.
 */
#include "audio/potion_sounds.h"

#include "assets/id_range.h"
#include "session/world_document.h"

namespace {
constexpr IdRange potions{1, 4}, inTime{0, 800};  // types that sound; ms
}

int QzPotionSoundPolicyV152::Observe(int64_t player, int64_t epoch,
                                     const std::vector<QzPotionSoundEvent>& events) {
  // The events already seen belong to one player in one world, so they are forgotten with either.
  if (player != owner || epoch != world) *this = {};
  owner = player;
  world = epoch;
  int heard = 0;
  drunk.Each(events, [&](const QzPotionSoundEvent& event) {
    heard += event.actor == player && potions.Contains(event.type) && inTime.Contains(event.ageMs);
  });
  return heard;
}
