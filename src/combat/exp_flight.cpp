/*
 * Moves one flight in fixed steps, without nodes or drawing. The constructor turns the spec into a
 * starting orientation, velocity and acceleration; each Step then steers, moves and tests for the
 * end. Spun and Waving are derived from the current state for display and don't feed back into the
 * path.
 */
#include "combat/exp_flight.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/base/random.h"

namespace {

constexpr Vec3 ahead{0, 0, 1}, up{0, 1, 0};
constexpr float metre = 100;         // of the content's units
constexpr float longestFlight = 12;  // s
constexpr float leastWay = 1e-6f;    // m; less has no direction

// Degrees around the way ahead; the content counts them the other way round.
Quat Roll(float degrees) { return AngleAxis(-degrees, ahead); }

// The sum of two fractions makes small angles likelier than large ones: 0.25 and 0.5 give -0.25,
// thus 15 degrees aside of at most 60. The same seed gives the same direction.
Quat Spread(uint32_t seed) {
  Random random(seed);
  const float aside = random.Fraction() + random.Fraction() - 1;
  return Roll(-360 * random.Fraction()) * AngleAxis(60 * aside, up);
}

// Of a move, the place nearest to the target.
float Missed(Vec3 from, Vec3 move, Vec3 target) {
  // This is the squared length, hence the squared limit below. For a move of 0.2 m and a target
  // 0.15 m along it and 0.05 m beside it, part is 0.03 / 0.04 = 0.75 and the result 0.05 m.
  const float length = glm::dot(move, move);
  const float part =
      length > leastWay * leastWay ? glm::clamp(glm::dot(target - from, move) / length, 0.f, 1.f) : 0;
  return glm::distance(from + part * move, target);
}

}  // namespace

QzGatherFlight222::QzGatherFlight222(const QzExpSpec222& spec, Vec3 way, uint32_t seed) : spec(spec) {
  // The rightmost rotation acts first: spread, cone and roll are set around the forward axis
  // before the whole is turned towards the target.
  Orientation = (glm::length(way) > leastWay ? FromTo(ahead, glm::normalize(way)) : noRotation) *
                Roll(spec.roll - 90) * AngleAxis(spec.cone, up) *
                (spec.spreading ? Spread(seed) : noRotation);
  Velocity = Orientation * ahead * (spec.velocity / metre);
  // The minus makes a positive acceleration in the spec slow the orb down at first.
  Acceleration = Orientation * ahead * (-spec.acceleration / metre);
}

void QzGatherFlight222::Step(Vec3 target) {
  if (Age > spec.homingStart) Home(target - Position);
  Velocity += Acceleration * step;
  const Vec3 from = Position, move = Velocity * step;
  Position += move;
  Travelled += glm::length(move);
  Age += step;
  // The whole move is tested, not just its end, or a fast orb could jump over the target between
  // two steps.
  Arrived = Missed(from, move, target) < spec.bombRange / metre;
  Expired = !IsFinite(Position) || Travelled > spec.range / metre || Age > longestFlight;
}

// Turns by a limited angle each step, so the path bends instead of snapping to the target.
// Velocity, acceleration and orientation get the same turn and keep their angles to each other.
// With no speed or no distance there is no direction to turn to.
void QzGatherFlight222::Home(Vec3 way) {
  if (glm::length(Velocity) < leastWay || glm::length(way) < leastWay) return;
  const Quat turn =
      RotateTowards(noRotation, FromTo(glm::normalize(Velocity), glm::normalize(way)), 2 * spec.homingAngle);
  Velocity = turn * Velocity;
  Acceleration = turn * Acceleration;
  Orientation = turn * Orientation;
}

Quat QzGatherFlight222::Spun() const { return Orientation * Roll(Age * spec.angularVelocity); }

// An amplitude of 50 and a period of 1 s give a shift of 0.5 m at 0.25 s. It isn't added to
// Position, so homing and arrival ignore it.
Vec3 QzGatherFlight222::Waving() const {
  constexpr int waves = 2;
  if (spec.attachType != waves || spec.period <= 0) return Vec3(0);
  const float size = spec.amplitude / metre * std::sin(glm::two_pi<float>() * Age / spec.period);
  const float angle = glm::radians(spec.roll);
  return Spun() * (-size * Vec3(std::sin(angle), std::cos(angle), 0));
}
