/*
 * Measures the weapon in a hand by its vertices: Tip finds the one farthest from the hand,
 * FitWeapon a box that is turned along the blade. Points gathers the vertices of one side and
 * brings them into the hand's space, MainAxes finds three directions for them, and FitWeapon
 * measures along each. HeldWeapons keeps the results by side and has no call to drop them, so
 * another weapon needs a fresh object.
 */
#include "models/held_weapons.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <vector>

#include "engine/scene/node.h"
#include "models/model_surfaces.h"

namespace {

constexpr float shortestTrace = 0.05f, longestTrace = 50;  // m
constexpr size_t enoughPoints = 3000;                      // of each surface, for its fit

constexpr float farthestPoint = 7, longestSide = 4, shortestBlade = 0.12f;  // m
constexpr float leastLength = 0.18f, leastWidth = 0.04f;                    // m
constexpr size_t fewestPoints = 4;
constexpr Vec3 usualBox{14, 105, 9};  // cm
constexpr std::array<Vec3, 5> boxes{{{12, 49, 8}, {54, 120, 10}, {27, 170, 11}, {23, 50, 20}, {45, 54, 9}}};

using Vec = glm::dvec3;

Vec NormalizedOr(Vec v, Vec otherwise) {
  const double square = glm::dot(v, v);
  return square > 1e-8 ? v / std::sqrt(square) : otherwise;
}

Mat4 UsualBox(int subtype) {
  const Vec3 size = subtype >= 1 && subtype <= 5 ? boxes[static_cast<size_t>(subtype - 1)] : usualBox;
  // The middle lies at 0.35 of the length, not at half: a box of 105 cm reaches from about 16 cm
  // behind the hand to 89 cm before it.
  return Transform({0, size.y * 0.0035f, 0}, noRotation, size);
}

// The sum isn't divided by the number of points, since only its directions are used. There must be
// at least one point for the center.
glm::dmat3 Spread(std::span<const Vec3> points) {
  Vec center(0);
  for (Vec3 point : points) center += Vec(point);
  center /= static_cast<double>(points.size());
  glm::dmat3 spread(0);
  for (Vec3 point : points) spread += glm::outerProduct(Vec(point) - center, Vec(point) - center);
  return spread;
}

// Of the weapon in that hand, evenly over all its parts; in m from the hand.
std::vector<Vec3> Points(ModelSurfaces& surfaces, size_t side, const Mat4& toHand, size_t enoughOfPart) {
  // Without this the vertices could be of an older pose than `toHand`.
  surfaces.RefreshNativeSurfaces();
  std::vector<Vec3> points;
  for (const ModelSurface& surface : surfaces.All()) {
    if (surface.weaponSide != static_cast<int>(side)) continue;
    // Rounded down, so a part gives at least enoughOfPart points if it has them, and at times
    // almost twice as many: 10,000 vertices with 3,000 wanted make a step of 3 and 3,334 points.
    const size_t count = surface.mesh->VertexCount(), step = std::max<size_t>(1, count / enoughOfPart);
    for (size_t i = 0; i < count; i += step)
      points.push_back(TransformPoint(toHand, surface.mesh->PositionAt(i)));
  }
  return points;
}

struct Reach {
  float low, high;
};

Reach Along(std::span<const Vec3> points, Vec3 axis) {
  Reach reach{glm::dot(points[0], axis), glm::dot(points[0], axis)};
  for (Vec3 point : points) {
    reach.low = std::min(reach.low, glm::dot(point, axis));
    reach.high = std::max(reach.high, glm::dot(point, axis));
  }
  return reach;
}

// The directions in which the points reach farthest: first along the blade, away from the hand.
std::array<Vec3, 3> MainAxes(std::span<const Vec3> points) {
  const glm::dmat3 spread = Spread(points);
  Vec along(0.391, 0.785, -0.478);
  // Each round turns the vector further towards the direction of the greatest spread. If all
  // points coincide, the spread is 0 and y is taken.
  for (int i = 0; i < 22; ++i) along = NormalizedOr(spread * along, {0, 1, 0});

  // The helper must not be nearly parallel to the blade, or too little would be left of it once
  // the blade's share is taken off.
  const Vec helper = std::abs(along.x) < 0.9 ? Vec(1, 0, -0.13) : Vec(0, 0.3, -0.95);
  Vec across = NormalizedOr(helper - along * glm::dot(along, helper), {1, 0, 0});
  for (int i = 0; i < 20; ++i) {
    const Vec next = spread * across;
    // The blade's share has to go in each round, or `across` would turn towards the blade as well.
    // For points on one line nothing is left, and it stays as it was.
    across = NormalizedOr(next - along * glm::dot(along, next), across);
  }

  // The hand is at 0. Points from -0.9 to 0.2 along the axis mean that the blade leads the other
  // way.
  if (const Reach reach = Along(points, along); std::abs(reach.low) > std::abs(reach.high)) along = -along;
  // Made after the turn above, and with the minus, so that across, along and third are
  // right-handed as x, y and z are; a mirrored set would be no rotation.
  const Vec third = -NormalizedOr(glm::cross(along, across), {0, 0, 1});
  return {Vec3(across), Vec3(along), Vec3(third)};
}

}  // namespace

std::optional<Mat4> FitWeapon(std::span<const Vec3> points, int subtype) {
  // A single point that is broken or too far refuses the whole weapon, even when there are too few
  // points for a fit.
  for (Vec3 point : points)
    if (!IsFinite(point) || glm::length(point) > farthestPoint) return {};
  if (points.size() < fewestPoints) return UsualBox(subtype);

  const std::array<Vec3, 3> axes = MainAxes(points);
  Vec3 center(0), size(0);
  for (int i = 0; i < 3; ++i) {
    const Vec3 axis = axes[static_cast<size_t>(i)];
    const auto [low, high] = Along(points, axis);
    const float length = high - low;
    const bool blade = i == 1;
    if (length > longestSide || (blade && length < shortestBlade)) return {};
    // Thin weapons are widened, in cm: a blade of 0.15 m becomes 18 long, while one of 0.1 m was
    // refused above.
    size[i] = std::max(length, blade ? leastLength : leastWidth) * 100;
    center += axis * (low + high) / 2.0f;
  }
  return Transform(center, LookRotation(axes[2], axes[1]), size);
}

bool HeldWeapons::Any(const ModelSurfaces& surfaces) const {
  return std::ranges::any_of(surfaces.All(),
                             [](const ModelSurface& surface) { return surface.weaponSide >= 0; });
}

std::optional<Vec3> HeldWeapons::Tip(ModelSurfaces& surfaces, size_t side, const Mat4& toHand) {
  if (!tips[side]) {
    const std::vector<Vec3> points = Points(surfaces, side, toHand, SIZE_MAX);
    if (points.empty()) return {};
    tips[side] = *std::ranges::max_element(points, {}, [](Vec3 point) { return glm::length(point); });
  }
  const float length = glm::length(*tips[side]);
  // Put this way round, a length that is NaN fails as well.
  if (!(length >= shortestTrace && length <= longestTrace)) return {};
  return *tips[side];
}

std::optional<Mat4> HeldWeapons::Fit(ModelSurfaces& surfaces, size_t side, const Mat4& toHand, int subtype) {
  // The outer optional tells whether a fit was tried, the inner one whether it worked, so a weapon
  // that doesn't fit isn't measured again.
  if (!fits[side]) fits[side] = FitWeapon(Points(surfaces, side, toHand, enoughPoints), subtype);
  return *fits[side];
}
