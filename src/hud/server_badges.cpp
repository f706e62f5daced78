/*
 * Works out from a player's snapshot which marks to show beside them, and how large. The policy
 * functions turn flag bits and arena data into small numbers, and BadgesOf turns these into sized
 * pictures, leaving out one whose picture can't be had. BadgePulse is separate: it gives the
 * strength over time for badges marked as pulsing, which here is the staff one.
 */
#include "hud/server_badges.h"

#include <cmath>
#include <string>

#include "engine/render/texture.h"
#include "session/world_document.h"
#include "ui/pictures.h"

namespace {

// Bits of a player's affects.
constexpr size_t master = 0, unmarked = 1, higherMaster = 42, seniorMaster = 43, vip = 62;

constexpr float staffWidth = 110, topScale = 0.35f, vipHeight = 70.35f;  // units; of a pixel
constexpr double pulse = 2.216495;                                       // s

float Ramp(double t, double from, double to, double low, double high) {
  return static_cast<float>(low + (high - low) * (t - from) / (to - from));
}

Texture* Picture(const std::string& name) { return ContentImage("ui/mobile-v106/" + name + ".png"); }

Vec2 SizeOf(const Texture& picture) { return {picture.Width(), picture.Height()}; }

}  // namespace

// 32 bits to a word: bit 42 is bit 10 of word 1. A list that is too short counts as not set.
bool QzServerBadgePolicy::Flag(std::span<const uint32_t> flags, size_t bit) {
  return bit / 32 < flags.size() && (flags[bit / 32] >> bit % 32 & 1) != 0;
}

// Without affects, the plain game master mark decides, giving 0 or 1. With them, unmarked beats
// every rank, and the higher ranks are asked first because several bits may be set.
int QzServerBadgePolicy::Staff(const QzActorSnapshot& player) {
  const std::vector<uint32_t>& flags = player.affectFlags;
  if (!player.affectsKnown) return player.gmKnown && player.gm;
  if (Flag(flags, unmarked)) return 0;
  if (Flag(flags, seniorMaster)) return 3;
  return Flag(flags, higherMaster) ? 2 : Flag(flags, master);
}

// Unlike Vip, this needs no affects: they can only hide the place, and only once known.
int QzServerBadgePolicy::Top(const QzActorSnapshot& player) {
  const bool shown = player.arenaKnown && !(player.affectsKnown && Flag(player.affectFlags, unmarked));
  return shown && player.arenaTop >= 1 && player.arenaTop <= 3 ? player.arenaTop : 0;
}

bool QzServerBadgePolicy::Vip(const QzActorSnapshot& player) {
  return player.affectsKnown && Flag(player.affectFlags, vip) && !Flag(player.affectFlags, unmarked);
}

std::vector<ServerBadge> BadgesOf(const QzActorSnapshot& player) {
  std::vector<ServerBadge> badges;
  if (const int staff = QzServerBadgePolicy::Staff(player))
    if (Texture* picture = Picture(staff == 3 ? "sgm" : "gm")) {
      const Vec2 size = SizeOf(*picture);
      badges.push_back({picture, {staffWidth, staffWidth * size.y / size.x}, true});
    }
  // The VIP badge is made as high as the arena badge before it, so the two line up; this height
  // serves when there is none.
  float high = vipHeight;
  if (const int top = QzServerBadgePolicy::Top(player))
    if (Texture* picture = Picture("top" + std::to_string(top))) {
      badges.push_back({picture, topScale * SizeOf(*picture)});
      high = badges.back().size.y;
    }
  if (QzServerBadgePolicy::Vip(player))
    if (Texture* picture = ContentImage("ui/qz67/vip.png")) {
      const Vec2 size = SizeOf(*picture);
      badges.push_back({picture, {high * size.x / size.y, high}});
    }
  return badges;
}

// Rises to 1 at about 0.46 s, sinks slowly to 0.792, then drops to 0, where the next round starts.
// Each piece begins with the value the last one ended on, so the breakpoints must be changed in
// pairs.
float BadgePulse(double now) {
  const double t = std::fmod(now, pulse) / pulse;
  if (t < 0.10769) return Ramp(t, 0, 0.10769, 0, 0.771);
  if (t < 0.20769) return Ramp(t, 0.10769, 0.20769, 0.771, 1);
  if (t < 0.90256) return Ramp(t, 0.20769, 0.90256, 1, 0.792);
  return Ramp(t, 0.90256, 1, 0.792, 0);
}
