#pragma once
#include <set>
#include <string>
#include <vector>

#include "assets/model_files.h"

class ContentFolder;
struct Thing;

// Writes the models of all maps, names them after what is in them, and keeps the tables that say what they
// are like.
class Models {
 public:
  explicit Models(const ContentFolder& assets) : assets(assets) {}

  std::string Add(const std::vector<QzStaticPart>& parts);  // its path
  Thing AddThing(const std::vector<QzStaticPart>& parts);   // as wide as it is in the way of a head
  // A model in another pose, which is shown in place of `path`.
  void Pose(const std::string& path, const std::vector<QzStaticPart>& parts, float radius);
  // The model's parts with this texture can be walked on.
  void AddFloor(const std::string& path, const std::vector<QzStaticPart>& parts, const std::string& texture);

  void WriteTables() const;

 private:
  struct Point {
    float x = 0, y = 0, z = 0;
  };
  struct Floor {
    std::string mesh;
    std::vector<Point> vertices;
  };
  struct Floors {
    int schema = 2;
    std::vector<Floor> profiles;
  };

  const ContentFolder& assets;
  std::set<std::string> known;
  std::string materials, bounds, posed;
  Floors floors;
};
