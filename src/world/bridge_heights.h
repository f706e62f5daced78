#pragma once
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/math.h"

// Decks of bridges and other floors above the ground, in metres from the map's corner. All are known from the
// start, also those whose models aren't loaded.
class QzBridgeHeightField {
 public:
  explicit QzBridgeHeightField(const std::string& document);  // an ArgumentError unless all of it is sound

  bool Contains(std::string_view mesh) const { return profiles.contains(mesh); }
  bool Add(std::string_view mesh, Vec3 position, Quat rotation, float scale);  // false: it has no floor
  // Where one stands: on the highest floor, or on the ground.
  float Height(float x, float z, float ground) const;
  int Count() const { return surfaces; }  // placed models with floors

 private:
  struct Triangle {
    Vec3 a, b, c;
  };
  void Place(const Triangle& triangle);

  std::map<std::string, std::vector<Vec3>, std::less<>> profiles;  // three corners for each triangle
  std::unordered_map<uint64_t, std::vector<Triangle>> bins;        // squares of the map
  int surfaces = 0;
  int64_t references = 0;
};
