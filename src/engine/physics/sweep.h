#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"

// A ray on its way through the scene, or a sphere when it has a radius.
struct Sweep {
  Vec3 origin;
  Vec3 direction;  // of length 1
  float distance;  // m
  float radius = 0;
};

// Where a sweep first touches something.
struct Contact {
  float distance;  // m that the ray or the sphere's centre has gone
  Vec3 point;
  Vec3 normal;  // away from what was touched
};

using Triangle = std::array<Vec3, 3>;  // (b - a) x (c - a) points to the side that can be touched

// A capsule around the line from a to b. One that holds the sweep's start isn't touched.
std::optional<Contact> TouchCapsule(const Sweep& sweep, Vec3 a, Vec3 b, float radius);

// For spheres only.
std::optional<Contact> TouchTriangle(const Sweep& sphere, const Triangle& triangle);
bool StartsOnTriangle(const Sweep& sphere, const Triangle& triangle);
