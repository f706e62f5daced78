#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

// Maps and models that need a treatment of their own, by map key or model path.

struct QzOriginalDungeonScenes {
  static bool Contains(std::string_view map);
  static std::string Objects(std::string_view map);  // the file of the map's buildings, of any map
};

struct QzOriginalBridgeSurfaces {
  static bool Contains(std::string_view model);
};

struct QzOriginalMapRenderPolicy {
  static bool GeometryDeferred(std::string_view map);
  static bool OriginalTerrainVisible(std::string_view map);
  static bool TerrainVisible(std::string_view map) {
    return GeometryDeferred(map) || OriginalTerrainVisible(map);
  }
};

struct QzOriginalSparseTerrain {
  static bool MaskUnassigned(std::string_view map);  // ground without a texture isn't drawn
  static bool DungeonFloor(std::string_view map);    // one walks on models, not on the ground
};

// How far the models reach from their middle.
class QzOriginalMapBounds {
 public:
  explicit QzOriginalMapBounds(std::string_view text);  // an ArgumentError when a row is wrong
  static bool VerifiedMap(std::string_view map);        // the trees must be there as well

  float Radius(std::string_view model, float scale) const;  // m; 0 when nobody knows

 private:
  std::map<std::string, float, std::less<>> radii;
};

// Models that others replace.
class QzOriginalWorldGeometry {
 public:
  explicit QzOriginalWorldGeometry(std::string_view text);  // a FormatError when a row is wrong

  std::string_view Resolve(std::string_view model) const;  // itself when nothing replaces it
  float Radius(std::string_view model) const;              // m; 0 when nothing replaces it
  int Count() const { return static_cast<int>(entries.size()); }

 private:
  struct Entry {
    std::string posed;
    float radius;
  };
  std::map<std::string, Entry, std::less<>> entries;
};
