#pragma once
#include <map>
#include <string>
#include <string_view>

class QzMorvNativeAssets;

// Later releases of the content replace the buildings and trees of single maps. This is one list of them.
class QzWorldObjectOverlay {
 public:
  struct Entry {
    std::string map;
    bool objects = false, forest = false;  // which of them this release replaces
  };
  struct Release {
    std::string folder;
    int schema;
    const char *badIndex, *badEntry;  // what the errors say
  };
  QzWorldObjectOverlay(QzMorvNativeAssets& assets, const Release& release)
      : assets(assets), release(release) {}

  // The release's own file of the map, or else the path that was given.
  std::string Objects(std::string_view map, std::string path);
  std::string Forest(std::string_view map, std::string path);
  bool HasObjects(std::string_view map);

 private:
  using Index = std::map<std::string, Entry, std::less<>>;
  const Entry& Find(std::string_view map);
  Index Load() const;

  QzMorvNativeAssets& assets;
  Release release;
  Index index;  // read at the first use that succeeds
  bool loaded = false;
};

// Which files describe a map's buildings, trees and walking heights.
class QzWorldScenePatch {
 public:
  explicit QzWorldScenePatch(QzMorvNativeAssets& assets);

  static bool Contains(std::string_view map);
  static bool IsolatedRoomMaterials(std::string_view map);

  std::string Objects(std::string_view map);
  std::string Forest(std::string_view map);
  static std::string Heights(std::string_view map);
  // Rows that the map adds to its tables of materials and bounds.
  std::string Materials(std::string_view map) { return Rows(map, "materials.tsv"); }
  std::string Bounds(std::string_view map) { return Rows(map, "bounds.tsv"); }

 private:
  std::string Rows(std::string_view map, const std::string& file);

  QzMorvNativeAssets& assets;
  QzWorldObjectOverlay overlay, patch;  // the patch is the later one
};

// A key that may stand in a content path.
bool MapNameSafe(std::string_view map);
