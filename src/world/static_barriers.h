#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/math.h"

class QzMorvNativeAssets;

// Names the document with the barriers of a map's models.
class QzWorldBridgeSurfaces {
 public:
  explicit QzWorldBridgeSurfaces(QzMorvNativeAssets& assets) : assets(assets) {}
  std::optional<std::string> Catalogue(std::string_view map);  // none: the map has no barriers

 private:
  QzMorvNativeAssets& assets;
  std::optional<std::set<std::string, std::less<>>> maps;  // once it was read whole
};

inline constexpr float bodyRadius = 0.65f;  // m around those who walk

// Railings, walls and posts that stand on walkable ground, in metres from the map's corner.
class QzStaticBarrierField {
 public:
  struct Quad {
    Vec3 corners[4];  // the second and third are the first one's neighbours
  };
  struct Cylinder {  // upright however its model is turned
    Vec3 bottom;
    float radius, height;
  };

  explicit QzStaticBarrierField(const std::string& document);  // a FormatError unless all of it is sound

  bool Add(std::string_view mesh, Vec3 position, Quat rotation, float scale);  // false: it has no barriers
  // Whether somebody this wide and high would run into one. Who is inside can always walk out.
  bool Blocked(Vec3 from, Vec3 to, float radius, float height) const;
  int Count() const { return static_cast<int>(shapes.size()); }

 private:
  struct Profile {
    std::vector<Quad> quads;
    std::vector<Cylinder> cylinders;
  };
  struct Shape {
    Vec3 center;
    Vec3 u, v, n;         // along a quad's edges, and across it
    float width, length;  // half of them
    float radius, height;
    bool cylinder;

    bool StopsBall(Vec3 from, Vec3 to, float ball) const;
    bool StopsBody(Vec3 from, Vec3 to, float body, float bodyHeight) const;
  };
  void Register(const Shape& shape, Vec3 low, Vec3 high);

  std::map<std::string, Profile, std::less<>> profiles;
  std::vector<Shape> shapes;
  std::unordered_map<uint64_t, std::vector<int>> bins;
  int64_t references = 0;
  mutable std::vector<unsigned> visited;  // by shape: the last question that met it
  mutable unsigned question = 0;
};
