/*
 * Works out where a ray or a moving sphere first touches a capsule or a triangle. A moving sphere
 * is treated as a ray for its centre against a shape grown by the sphere's radius. TouchTriangle
 * tries the face first and then its three edges as capsules without thickness. StartsOnTriangle
 * answers separately whether the sphere already overlaps at its start, which callers need to check
 * themselves.
 */
#include "engine/physics/sweep.h"

#include <algorithm>
#include <cmath>

namespace {
// A capsule of 0.65 m seen from 150 m away needs more than single precision.
using Exact = glm::dvec3;

// The clamp holds the result between the ends; when a and b coincide, a is returned instead of
// dividing by zero.
Exact NearestOnLine(Exact a, Exact b, Exact point) {
  Exact along = b - a;
  double length2 = glm::dot(along, along);
  return length2 > 0 ? a + along * std::clamp(glm::dot(point - a, along) / length2, 0.0, 1.0) : a;
}

// Whether a point of the triangle's plane, or one above it, lies within its edges.
bool IsWithinEdges(const Triangle& t, Vec3 normal, Vec3 point) {
  for (int i = 0; i < 3; ++i)
    if (glm::dot(glm::cross(t[(i + 1) % 3] - t[i], point - t[i]), normal) < 0) return false;
  return true;
}

// How far along the ray a sphere around the centre begins; none when it is missed or behind.
std::optional<double> ReachSphere(Exact origin, Exact direction, Exact center, double radius) {
  Exact from = origin - center;
  // Solves the quadratic for a direction of length 1. A centre 5 m ahead with radius 1 gives b =
  // -5 and root = 1, so the way is 4.
  double b = glm::dot(from, direction), root = b * b - glm::dot(from, from) + radius * radius;
  if (root < 0 || -b - std::sqrt(root) < 0) return {};
  return -b - std::sqrt(root);
}

std::optional<double> ReachCapsule(Exact origin, Exact direction, Exact a, Exact b, double radius) {
  Exact axis = b - a, from = origin - a;
  double axisAxis = glm::dot(axis, axis), axisWay = glm::dot(axis, direction),
         axisFrom = glm::dot(axis, from);
  double across = axisAxis - axisWay * axisWay;  // 0: along the axis, or the axis is a point
  // For a ray along the axis this picks the end that is met first: a when it runs from a towards
  // b, otherwise b.
  double place = axisWay > 0 ? -1 : axisAxis + 1;
  if (across > 1e-12 * axisAxis) {
    double half = axisAxis * glm::dot(from, direction) - axisFrom * axisWay;
    double rest = axisAxis * (glm::dot(from, from) - radius * radius) - axisFrom * axisFrom;
    double root = half * half - across * rest;
    if (root < 0) return {};
    // First the endless cylinder around the axis. `place` is 0 at a and axisAxis at b; outside
    // that range the round end decides. For a = (0,0,0), b = (0,2,0), radius 0.5 and a ray from
    // (3,1,0) along -x, the way is 2.5 and the place 2 of 4.
    double way = (-half - std::sqrt(root)) / across;
    place = axisFrom + way * axisWay;
    if (place > 0 && place < axisAxis) return way >= 0 ? std::optional(way) : std::nullopt;
  }
  return ReachSphere(origin, direction, place <= 0 ? a : b, radius);
}
}  // namespace

std::optional<Contact> TouchCapsule(const Sweep& sweep, Vec3 a, Vec3 b, float radius) {
  Exact origin = sweep.origin, direction = glm::normalize(Exact(sweep.direction));
  double reach = radius + sweep.radius;
  if (glm::distance(origin, NearestOnLine(a, b, origin)) < reach) return {};
  std::optional<double> way = ReachCapsule(origin, direction, a, b, reach);
  if (!way || *way > sweep.distance) return {};

  Exact center = origin + direction * *way, nearest = NearestOnLine(a, b, center);
  // At the contact the centre is `reach` away from the axis, so this has length 1; `reach` must
  // not be 0.
  Exact normal = (center - nearest) / reach;
  return Contact{static_cast<float>(*way), nearest + normal * static_cast<double>(radius), normal};
}

std::optional<Contact> TouchTriangle(const Sweep& sphere, const Triangle& t) {
  Vec3 normal = Normalized(glm::cross(t[1] - t[0], t[2] - t[0]));
  float approach = -glm::dot(sphere.direction, normal), height = glm::dot(sphere.origin - t[0], normal);
  if (!(approach > 0) || height < 0) return {};  // leaves it, or comes from behind

  // The way until the sphere's surface meets the plane: from height 3 with radius 1 and approach
  // 0.5 it is 4 m. It is negative when the sphere already cuts the plane, and then the edges alone
  // can be touched.
  float way = (height - sphere.radius) / approach;
  Vec3 center = sphere.origin + sphere.direction * way;
  if (way >= 0 && IsWithinEdges(t, normal, center)) {
    // No edge can be met before the plane they lie in, so a face out of range ends the search.
    if (way > sphere.distance) return {};
    return Contact{way, center - normal * sphere.radius, normal};
  }
  std::optional<Contact> nearest;
  for (int i = 0; i < 3; ++i) {
    std::optional<Contact> edge = TouchCapsule(sphere, t[i], t[(i + 1) % 3], 0);
    if (edge && (!nearest || edge->distance < nearest->distance)) nearest = edge;
  }
  return nearest;
}

bool StartsOnTriangle(const Sweep& sphere, const Triangle& t) {
  Vec3 normal = Normalized(glm::cross(t[1] - t[0], t[2] - t[0]));
  if (std::abs(glm::dot(sphere.origin - t[0], normal)) >= sphere.radius) return false;
  // With a zero normal the edge test would pass for any point, so a triangle without area is
  // judged by its edges.
  if (normal != Vec3(0) && IsWithinEdges(t, normal, sphere.origin)) return true;
  for (int i = 0; i < 3; ++i)
    if (glm::distance(Exact(sphere.origin), NearestOnLine(t[i], t[(i + 1) % 3], sphere.origin)) <
        sphere.radius)
      return true;
  return false;
}
