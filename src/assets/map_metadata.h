#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "assets/map_instances.h"

class QzMorvNativeAssets;

struct QzTerrainLayer {
  std::string file;      // its texture
  float us = 1, vs = 1;  // the texture repeats every 16 cells over these
  float uo = 0, vo = 0;  // shifts it, in its own lengths
};

// What the content says about the ground of a map.
struct QzMapMetadata {
  QzMapInstanceRegistry::Entry place;
  float heightScale = 0;  // cm for one step of a height value
  int version = 0;
  std::vector<bool> present;             // by column + row * columns
  std::map<int, QzTerrainLayer> layers;  // by the numbers in the chunks' layer maps

  int ChunkAt(double x, double y) const;  // of a place that the map contains
  std::string ChunkFolder(int column, int row) const;

  // None when the map, or this instance of it, doesn't contain the place; the chunk there may still be
  // missing. `seen` gets the map's own bounds.
  static std::optional<QzMapMetadata> Read(std::string_view file, std::string_view key, double x, double y,
                                           const QzMapInstanceRegistry::Entry* instance,
                                           std::vector<QzMapInstanceRegistry::Entry>& seen);
};

// Finds the map that holds a place of the server's world.
class QzMapSearch {
 public:
  // `season` is that of the game's date; one map has ground for each.
  QzMapSearch(QzMorvNativeAssets& assets, std::string season) : assets(assets), season(std::move(season)) {}

  // None when the map `key`, or this instance of it, doesn't hold the place. Throws when it isn't sound.
  std::optional<QzMapMetadata> Metadata(const std::string& key, double x, double y,
                                        const QzMapInstanceRegistry::Entry* instance = nullptr);
  std::optional<QzMapMetadata> ReadMetadata(std::string_view file, std::string_view key, double x, double y,
                                            const QzMapInstanceRegistry::Entry* instance = nullptr);
  // For when no map of the index holds the place. Failures are logged and give none.
  std::optional<QzMapMetadata> InstanceMetadata(std::span<const std::string_view> names, double x, double y);

 private:
  QzMorvNativeAssets& assets;
  std::string season;
  std::vector<QzMapInstanceRegistry::Entry> canonicalBounds;  // of the maps that were looked at
};
