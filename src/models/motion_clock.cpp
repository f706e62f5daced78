/*
 * Turns a clip's length, speed and age into start and end times, follows how far a loop has come
 * while its rate changes, and remembers the last committed sample to tell whether a new pose is
 * due. Numbers that are out of range or not finite are turned away before they can spoil the
 * stored times.
 */
#include "models/motion_clock.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float longest = 1200, shortest = 0.1f;  // s
constexpr float slowestPhase = 0.1f;              // rate below which a loop doesn't get

}  // namespace

bool QzMorvMotionClock::ValidAge(float seconds) { return seconds >= 0 && seconds <= longest; }

std::optional<QzMorvMotionClock> QzMorvMotionClock::TryCreate(float authored, float requested, float speed,
                                                              float age, double now) {
  const bool sound = std::isfinite(authored) && authored > 0 && std::isfinite(requested) &&
                     std::isfinite(now) && ValidAge(age) && speed >= slowestRate && speed <= fastestRate;
  if (!sound) return {};
  const float length = std::clamp(requested > 0 ? requested : authored, shortest, longest);
  // With authored 2, requested 0, speed 2 and age 0.5, the duration is 1, the start lies 0.5 s
  // before now, the end 0.5 s after it, and play begins 1 s into the clip.
  const float duration = length / speed;
  const double start = now - age;
  return QzMorvMotionClock{start, start + duration, speed, speed * age, duration, age >= duration};
}

void QzLocomotionPhase::Reset(double now, double initialPhase) {
  *this = {};
  if (!std::isfinite(now) || !std::isfinite(initialPhase) || initialPhase < 0) return;
  phase = total = initialPhase;
  lastTime = now;
  initialized = true;
}

double QzLocomotionPhase::Sample(double now, float rate, float duration) {
  if (!std::isfinite(now) || !std::isfinite(rate) || !(duration > 0 && duration <= longest)) return phase;
  if (!initialized) {
    Reset(now, 0);
    return phase;
  }
  // When the clock runs backwards, lastTime stays, so that the same stretch isn't counted twice
  // later.
  if (now < lastTime) return phase;
  const double advance = (now - lastTime) * std::clamp(rate, slowestPhase, fastestRate);
  total += advance;
  // At phase 1.8, duration 2 and rate 1, another 0.5 s makes 2.3 and so 0.3; the total isn't
  // wrapped.
  phase = std::fmod(phase + advance, duration);
  lastTime = now;
  return phase;
}

void QzPoseSampleGateV172::Commit(const Sample& sample) {
  // A sample that is refused leaves the gate empty, so that Due is true for whatever comes next.
  last.reset();
  if (std::isfinite(sample.now) && std::isfinite(sample.speed) && sample.speed > 0) last = sample;
}
