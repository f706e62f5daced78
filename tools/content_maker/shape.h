#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "assets/model_files.h"

// Builds a model from flat pieces, sorted by their textures. Pictures are upright on walls.
//
// Corners are given clockwise as seen from outside, from the lower left. The triangles are wound so that
// colliders are hit from outside.
class Shape {
 public:
  // `size`: how many metres one picture covers.
  void Quad(const std::string& texture, Vec3 lowLeft, Vec3 highLeft, Vec3 highRight, Vec3 lowRight,
            float size);
  void Picture(const std::string& texture, Vec3 lowLeft, Vec3 highLeft, Vec3 highRight,
               Vec3 lowRight);  // whole
  void Triangle(const std::string& texture, Vec3 left, Vec3 top, Vec3 right, float size);
  void Box(const std::string& texture, Vec3 low, Vec3 high, float size);
  // Four walls under a `Roof`. Little light reaches their feet and what is below the eaves.
  void Walls(const std::string& texture, Vec3 low, Vec3 high, float size);
  // A post, barrel or tower that stands upright, with a flat top; one radius of 0 makes it a cone.
  void Round(const std::string& texture, Vec3 foot, float radius, float height, float topRadius, int sides,
             float size);
  void Rock(const std::string& texture, Vec3 middle, Vec3 half, uint32_t seed);
  // A roof over the rectangle, whose ridge runs along x; its ends stand upright with `gable`.
  void Roof(const std::string& texture, const std::string& gable, Vec3 low, Vec3 high, float overhang,
            float size);

  std::vector<QzStaticPart> Take();  // the parts; nothing stays

 private:
  void Wall(const std::string& texture, Vec3 low, float height, Vec3 along, float size, bool eaves);
  // Bends the normals of the newest corners towards the ground, from where less light comes.
  void LookDown(const std::string& texture, std::initializer_list<float> corners);
  void Add(const std::string& texture, std::vector<Vec3> corners, float size);
  std::map<std::string, std::unique_ptr<Mesh>> parts;
};
