#pragma once
#include <memory>
#include <vector>

#include "combat/presentation_catalogue.h"
#include "engine/base/math.h"

class Camera;
class Engine;
class Material;
class Mesh;

// The ribbon of light that a flying experience draws behind it.
class QzExpTrace232 {
 public:
  QzExpTrace232(Engine& engine, const QzExpSpec222& spec);  // throws for a ribbon that can't be
  ~QzExpTrace232();

  void Add(float time, Vec3 position);  // where it has come, in the world; `time` only grows
  void Render(Camera& camera);          // each frame

 private:
  struct Point {
    float time;  // s
    Vec3 position;
  };
  float Width(const Point& point) const;  // from the middle to an edge, m
  void AddSegment(const Point& newer, const Point& older, const Camera& camera);

  Engine& engine;
  QzExpSpec222 spec;
  std::vector<Point> points;  // the oldest first
  std::unique_ptr<Mesh> mesh;
  std::unique_ptr<Material> material;
};
