#pragma once
#include <array>
#include <cstdint>
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

// The world is left-handed: x right, y up, z forward, in metres; angles are degrees.
// Matrices work on column vectors, with the translation in the last column.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using IVec2 = glm::ivec2;
using Quat = glm::quat;
using Mat4 = glm::mat4;

inline constexpr Quat noRotation{1, 0, 0, 0};  // the constructor takes w first, then x, y, z

// A rectangle with its origin where the user of it says: top left in the interface,
// bottom left in textures and on the screen.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  float Right() const { return x + width; }
  float Bottom() const { return y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  // The left and top edges are inside, the right and bottom ones are not.
  bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Bottom(); }
  bool Overlaps(const Rect& o) const {
    return x < o.Right() && o.x < Right() && y < o.Bottom() && o.y < Bottom();
  }
  bool operator==(const Rect&) const = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
};
inline Color operator*(const Color& a, const Color& b) {
  return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
Color Lerp(const Color& a, const Color& b, float t);
float ToLinear(float gamma);  // one sRGB channel, 0..1
float ToGamma(float linear);
Color ToLinear(const Color& gamma);  // alpha stays
Color ToGamma(const Color& linear);

struct Color32 {
  uint8_t r = 255, g = 255, b = 255, a = 255;
  bool operator==(const Color32&) const = default;
};
Color32 ToColor32(const Color& color);  // halves round to even
Color ToColor(Color32 color);

struct Bounds {
  Vec3 center{0}, extents{0};  // extents: half the size

  static Bounds Of(Vec3 low, Vec3 high) { return {(low + high) * 0.5f, (high - low) * 0.5f}; }
  Vec3 Low() const { return center - extents; }
  Vec3 High() const { return center + extents; }
  Vec3 Size() const { return extents * 2.0f; }
  void Include(Vec3 point);
  void Include(const Bounds& other);
  Bounds Transformed(const Mat4& by) const;
};

struct Ray {
  Vec3 origin{0}, direction{0, 0, 1};
  Vec3 At(float distance) const { return origin + direction * distance; }
};

struct Plane {
  Vec3 normal{0, 1, 0};
  float distance = 0;
  float Side(Vec3 p) const { return glm::dot(normal, p) + distance; }  // > 0 on the normal's side
};

bool IsFinite(Vec3 v);
bool IsFinite(const Mat4& matrix);
Vec3 Normalized(Vec3 v);                // none of a length up to 0.00001: zero
Quat Euler(float x, float y, float z);  // turned by z, then x, then y
Quat AngleAxis(float degrees, Vec3 axis);
Quat LookRotation(Vec3 forward, Vec3 up = {0, 1, 0});
Quat FromTo(Vec3 from, Vec3 to);  // the shortest turn
Quat RotateTowards(Quat from, Quat to, float mostDegrees);
float AngleBetween(Quat a, Quat b);
// The parts of a place without shear. A mirrored one is taken to be mirrored in x.
Quat RotationOf(const Mat4& matrix);
Vec3 ScaleOf(const Mat4& matrix);
bool IsMirrored(const Mat4& matrix);
Mat4 Transform(Vec3 position, Quat rotation, Vec3 scale);
Vec3 TransformPoint(const Mat4& by, Vec3 point);
Vec3 TransformDirection(const Mat4& by, Vec3 direction);  // with scale, without translation
int RoundHalfEven(double value);
float MoveTowards(float from, float to, float most);
float SmoothStep(float t);  // t is clamped to 0..1
