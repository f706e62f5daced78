/*
 * Replaces a rider's clip with ones made for people on foot, and fits the chosen one into the
 * rider's time. BoardCandidates only makes names; which of them exists is for the caller to find
 * out. TryTiming then needs the length of the clip that was chosen, and sets its speed so that it
 * ends when the rider's would.
 */
#include "models/rider_motions.h"

#include <algorithm>
#include <cmath>

#include "assets/actor_layers.h"
#include "assets/fixed_catalogues.h"
#include "models/motion_folders.h"

namespace {
constexpr float shortest = 0.001f, longest = 1200;        // s
constexpr float slowestPlay = 0.001f, fastestPlay = 512;  // rates
}  // namespace

bool QzMountedPoseBasis::Board(uint32_t mount) { return boardMounts.Contains(mount); }

std::vector<std::string> QzRiderMotionPolicy::BoardCandidates(const std::string& clip, int race,
                                                              int subtype) {
  const std::string riders = '/' + std::to_string(race) + "/horse_";
  const size_t place = clip.find(riders);
  if (!playerRaces.Contains(race) || !QzPcCombatPresentation::ClipAllowed(clip) || place == clip.npos)
    return {};
  // For race 2, "/2/horse_bow/" becomes "/2/bow/"; the rest of the path stays.
  const std::string onFoot =
      std::string(clip).replace(place, riders.size(), '/' + std::to_string(race) + '/');
  std::vector<std::string> candidates{onFoot};
  if (const std::string shot = QzPcCombatPresentation::BowAttackClip(race, subtype, false); !shot.empty())
    candidates.push_back(shot);
  constexpr std::string_view newer = "appearance/combos-v063/", older = "appearance/combos-v020/";
  // A clip from the newer folder gets its namesake in the older one as the next choice. Any other
  // clip is repeated here, so the list can hold the same name twice.
  candidates.push_back(onFoot.starts_with(newer) ? std::string(older) + onFoot.substr(newer.size()) : onFoot);
  candidates.push_back(std::string(newer) + std::to_string(race) + "/general/attack.gr2");
  return candidates;
}

std::optional<QzMorvMotionClock> QzRiderMotionPolicy::TryTiming(float logical, float visual, float rate,
                                                                float age, double now) {
  const auto isLength = [](float seconds) { return seconds > shortest && seconds <= longest; };
  if (!isLength(logical) || !isLength(visual) || !(rate >= slowestRate && rate <= fastestRate) ||
      !QzMorvMotionClock::ValidAge(age) || !std::isfinite(now))
    return {};
  // If the rider's clip lasts 2 s and the visible one 3 s, rate 1 plays it at 1.5 for 2 s, and
  // rate 2 at 3 for 1 s.
  const float played = visual * rate / logical, duration = logical / rate;
  if (!(played >= slowestPlay && played <= fastestPlay)) return {};
  // The clock is dated back by its age. In the example at rate 1, an age of 0.5 s means 0.75 s
  // into the visible clip; beyond its end the position stays at its length.
  const double start = now - age;
  return QzMorvMotionClock{start,    start + duration, played, std::min(visual, played * age),
                           duration, age >= duration};
}
