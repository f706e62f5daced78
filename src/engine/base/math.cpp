/*
 * Calculates colours, boxes, rotations and matrices as plain functions; the only kept state is a
 * table of 256 colour values, built at first use. Degenerate input gets a defined answer:
 * Normalized gives zero for too short a vector, and the rotation functions test for that zero and
 * fall back. RotationOf and ScaleOf split a matrix in the form that Transform joins again.
 */
#include "engine/base/math.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>

namespace {
constexpr float shortestVector = 0.00001f;
constexpr Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};

uint8_t ToByte(float channel) {
  return static_cast<uint8_t>(RoundHalfEven(std::clamp(channel, 0.0f, 1.0f) * 255.0));
}

float Curve(float gamma) {
  return gamma <= 0.04045f ? gamma / 12.92f : std::pow((gamma + 0.055f) / 1.055f, 2.4f);
}

std::array<float, 256> CurveOfBytes() {
  std::array<float, 256> curve;
  for (int i = 0; i < 256; ++i) curve[i] = Curve(static_cast<float>(i) / 255);
  return curve;
}
}  // namespace

Color Lerp(const Color& a, const Color& b, float t) {
  return {std::lerp(a.r, b.r, t), std::lerp(a.g, b.g, t), std::lerp(a.b, b.b, t), std::lerp(a.a, b.a, t)};
}

// Nearly all colours of the interface are given in bytes, and each text and fill asks for its own.
float ToLinear(float gamma) {
  // Built once, and thread-safe as a local static; it saves a pow for each colour given in bytes.
  static const auto bytes = CurveOfBytes();
  const float byte = gamma * 255;
  // Negated so that NaN fails it too, and never becomes an index.
  if (!(byte >= 0 && byte <= 255)) return Curve(gamma);
  const int nearest = static_cast<int>(byte + 0.5f);
  // 128 / 255 comes back as about 128 and takes entry 128; 0.5 gives 127.5, half a step from 128,
  // and is calculated.
  return std::abs(byte - static_cast<float>(nearest)) < 0.0001f ? bytes[nearest] : Curve(gamma);
}

float ToGamma(float linear) {
  return linear <= 0.0031308f ? linear * 12.92f : 1.055f * std::pow(linear, 1 / 2.4f) - 0.055f;
}

Color ToLinear(const Color& gamma) {
  return {ToLinear(gamma.r), ToLinear(gamma.g), ToLinear(gamma.b), gamma.a};
}

Color ToGamma(const Color& linear) {
  return {ToGamma(linear.r), ToGamma(linear.g), ToGamma(linear.b), linear.a};
}

Color32 ToColor32(const Color& color) {
  return {ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)};
}

Color ToColor(Color32 color) {
  return {color.r / 255.0f, color.g / 255.0f, color.b / 255.0f, color.a / 255.0f};
}

// A default Bounds is a point at the origin, which stays inside; begin with Of(p, p) to hold only
// given points.
void Bounds::Include(Vec3 point) { *this = Of(glm::min(Low(), point), glm::max(High(), point)); }

void Bounds::Include(const Bounds& other) {
  *this = Of(glm::min(Low(), other.Low()), glm::max(High(), other.High()));
}

Bounds Bounds::Transformed(const Mat4& by) const {
  // Absolute values make the new box enclose the turned one: extents (2, 1, 1), turned 90 degrees
  // about z, become (1, 2, 1).
  Vec3 reach = glm::abs(Vec3(by[0])) * extents.x + glm::abs(Vec3(by[1])) * extents.y +
               glm::abs(Vec3(by[2])) * extents.z;
  return {TransformPoint(by, center), reach};
}

bool IsFinite(Vec3 v) { return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z); }
bool IsFinite(const Mat4& matrix) {
  for (int column = 0; column < 4; ++column)
    if (!IsFinite(Vec3(matrix[column])) || !std::isfinite(matrix[column].w)) return false;
  return true;
}

Vec3 Normalized(Vec3 v) {
  float length = glm::length(v);
  return length > shortestVector ? v / length : Vec3(0);
}

Quat Euler(float x, float y, float z) {
  return AngleAxis(y, up) * AngleAxis(x, right) * AngleAxis(z, forward);
}

Quat AngleAxis(float degrees, Vec3 axis) { return glm::angleAxis(glm::radians(degrees), Normalized(axis)); }

Quat LookRotation(Vec3 ahead, Vec3 above) {
  Vec3 z = Normalized(ahead);
  if (z == Vec3(0)) return noRotation;
  Vec3 x = Normalized(glm::cross(above, z));
  // Ahead and above are parallel, or above is zero, so nothing fixes the roll; the shortest turn
  // decides it.
  if (x == Vec3(0)) return FromTo(forward, z);
  return glm::normalize(glm::quat_cast(glm::mat3(x, glm::cross(z, x), z)));
}

Quat FromTo(Vec3 from, Vec3 to) {
  Vec3 a = Normalized(from), b = Normalized(to);
  float cosine = glm::dot(a, b);
  // 1 + cosine and the cross product are in the ratio of half the angle's cosine and sine, so
  // normalizing is enough: 90 degrees gives (1, axis), then 0.707 of each. For opposite vectors
  // both vanish and leave no axis. A zero vector gives no rotation.
  if (cosine > -0.999999f) return glm::normalize(Quat(1 + cosine, glm::cross(a, b)));
  Vec3 across = glm::cross(a, std::abs(a.x) < 0.9f ? right : up);  // half a turn about any of them
  return AngleAxis(180, across);
}

Quat RotateTowards(Quat from, Quat to, float mostDegrees) {
  float angle = AngleBetween(from, to);
  // Returning the target itself ends the turn exactly, and with a limit of 0 or more it keeps a
  // zero angle out of the division.
  return angle <= mostDegrees ? to : glm::slerp(from, to, mostDegrees / angle);
}

float AngleBetween(Quat a, Quat b) {
  // A quaternion and its negative are the same rotation; without the flip the long way round would
  // be measured.
  if (glm::dot(a, b) < 0) b = -b;
  // For a turn by t the two lengths are 2 sin(t/4) and 2 cos(t/4), hence the 4. Unlike an arc
  // cosine, this stays exact for tiny angles.
  return glm::degrees(4 * std::atan2(glm::length(a - b), glm::length(a + b)));
}

Quat RotationOf(const Mat4& matrix) {
  glm::mat3 axes(Normalized(matrix[0]), Normalized(matrix[1]), Normalized(matrix[2]));
  if (axes[0] == Vec3(0) || axes[1] == Vec3(0) || axes[2] == Vec3(0)) return noRotation;
  // A quaternion can't hold a mirroring. Turning x round leaves a pure rotation, and ScaleOf's
  // negative x carries the rest.
  if (IsMirrored(matrix)) axes[0] = -axes[0];
  return glm::normalize(glm::quat_cast(axes));
}

Vec3 ScaleOf(const Mat4& matrix) {
  Vec3 lengths{glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2]))};
  if (IsMirrored(matrix)) lengths.x = -lengths.x;
  return lengths;
}

bool IsMirrored(const Mat4& matrix) { return glm::determinant(glm::mat3(matrix)) < 0; }

Mat4 Transform(Vec3 position, Quat rotation, Vec3 scale) {
  glm::mat3 turned = glm::mat3_cast(rotation);
  return {Vec4(turned[0] * scale.x, 0), Vec4(turned[1] * scale.y, 0), Vec4(turned[2] * scale.z, 0),
          Vec4(position, 1)};
}

Vec3 TransformPoint(const Mat4& by, Vec3 point) {
  return Vec3(by[0]) * point.x + Vec3(by[1]) * point.y + Vec3(by[2]) * point.z + Vec3(by[3]);
}

Vec3 TransformDirection(const Mat4& by, Vec3 direction) {
  return Vec3(by[0]) * direction.x + Vec3(by[1]) * direction.y + Vec3(by[2]) * direction.z;
}

// Relies on the default rounding mode: 2.5 gives 2, 3.5 gives 4.
int RoundHalfEven(double value) { return static_cast<int>(std::nearbyint(value)); }

float MoveTowards(float from, float to, float most) {
  // Never overshoots: from 1 towards 4 by at most 2 gives 3, then exactly 4.
  return std::abs(to - from) <= most ? to : from + std::copysign(most, to - from);
}

float SmoothStep(float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}
