/*
 * Chooses the sound for the server's answer to a refinement or a login. Sent notes the request and
 * its time; Observe is then asked with each new state and gives a path at most once for each
 * request. An answer that comes too late, or a refinement state that no longer fits the request,
 * ends the wait in silence.
 */
#include "audio/answer_sounds.h"

#include "session/snapshot_policy.h"
#include "session/systems_document.h"

namespace {

constexpr double refineLimit = 15, loginLimit = 45;                                        // s
constexpr int none = 0, offered = 2, uncertain = 4, refined = 5, broken = 6, expired = 7;  // phases

// The limit itself is still in time, but a clock that has gone back is not.
bool InTime(double since, double now, double limit) { return now >= since && now - since <= limit; }

}  // namespace

bool QzRefineSoundV158::Sent(int64_t player, int64_t epoch, const QzRefineSnapshot& offer, double now) {
  if (player <= 0 || epoch < 0 || offer.phase != offered || offer.src <= 0 || offer.cell < 0 ||
      offer.revision < 0)
    return false;
  *this = {};
  pending = true;
  owner = player;
  world = epoch;
  source = offer.src;
  cell = offer.cell;
  revision = offer.revision;
  sentAt = now;
  return true;
}

std::string_view QzRefineSoundV158::Observe(int64_t player, int64_t epoch, const QzRefineSnapshot& refine,
                                            double now) {
  if (!pending) return {};
  const int phase = refine.phase;
  const bool same = player == owner && epoch == world && refine.src == source && refine.cell == cell &&
                    refine.revision >= revision;
  pending =
      same && InTime(sentAt, now, refineLimit) && phase != none && phase != uncertain && phase != expired;
  // The offer's own revision is no answer yet: after an offer at 7, the wait goes on at 7, and a
  // result sounds from 8 on.
  if (!pending || refine.revision == revision || (phase != refined && phase != broken)) return {};
  pending = false;
  return phase == refined ? "audio/system-v158/make_soket.wav" : "audio/system-v158/jaeryun_fail.wav";
}

void QzLoginSoundV158::Sent(double now) {
  pending = true;
  started = now;
}

std::string_view QzLoginSoundV158::Observe(std::string_view stage, double now) {
  pending = pending && InTime(started, now, loginLimit);
  const bool entered = QzSnapshotPolicy::ChoosesCharacter(stage);
  if (!pending || (!entered && stage != "error")) return {};
  pending = false;
  return entered ? "audio/system-v158/loginok.wav" : "audio/system-v158/loginfail.wav";
}
