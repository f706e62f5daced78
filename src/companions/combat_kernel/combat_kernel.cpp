// Tells whether a weapon touches a body. A library of its own, so that it can change without the client.
#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>

#include "engine/base/math.h"

#define ENTRY extern "C" __attribute__((visibility("default")))

namespace {

constexpr uint32_t version = 0x00010001, inputs = 14;
// Metres that a rider reaches farther, by the kind of weapon: those that are swung.
constexpr float riderReach[] = {0.5f, 0.5f, 0, 0.5f, 0, 0};

// Of the points of two lines, from a to b and from c to d, how near the nearest two are, squared.
float DistanceBetween(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
  const Vec3 first = b - a, second = d - c, apart = a - c;
  const float firstLength = glm::dot(first, first), secondLength = glm::dot(second, second);
  const float along = glm::dot(first, second);
  const float onFirst = glm::dot(first, apart), onSecond = glm::dot(second, apart);
  // A share of 0/0 stands for a line that is a point.
  const auto share = [](float way, float length) {
    return length > 0 ? std::clamp(way / length, 0.f, 1.f) : 0;
  };
  float s = share(along * onSecond - onFirst * secondLength, firstLength * secondLength - along * along);
  const float t = share(along * s + onSecond, secondLength);
  s = share(along * t - onFirst, firstLength);
  const Vec3 between = apart + first * s - second * t;
  return glm::dot(between, between);
}

}  // namespace

ENTRY uint32_t QzCombatKernelVersion() { return version; }

ENTRY float QzCombatMountedExtraRange(int32_t subtype, int32_t mounted) {
  const bool known = subtype >= 0 && subtype < static_cast<int32_t>(std::size(riderReach));
  return mounted && known ? riderReach[subtype] : 0;
}

// `input`: the weapon from a to b and its radius, then a sphere's way from c to d and its radius.
ENTRY int32_t QzCombatContact(const float* input, uint32_t count, int32_t flat, float extra) {
  if (!input || count != inputs) return 0;
  const std::span values(input, count);
  if (!std::ranges::all_of(values, [](float value) { return std::isfinite(value); })) return 0;
  const auto point = [&](size_t at) { return Vec3(values[at], flat ? 0 : values[at + 1], values[at + 2]); };
  const float weapon = values[6], sphere = values[13];
  if (!(weapon >= 0 && sphere >= 0 && extra >= 0) || std::isinf(extra)) return 0;
  const float reach = weapon + sphere + extra;
  return DistanceBetween(point(0), point(3), point(7), point(10)) <= reach * reach;
}
