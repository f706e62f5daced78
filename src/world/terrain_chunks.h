#pragma once
#include <bitset>
#include <functional>
#include <future>
#include <map>
#include <optional>
#include <string>

#include "assets/map_metadata.h"
#include "engine/base/backoff.h"
#include "engine/base/handle.h"
#include "world/terrain_surface.h"
#include "world/terrain_tiles.h"

class Clock;
class Node;
class QzMorvNativeAssets;

// How the textures of a chunk lie, from its map of layer numbers: 258 x 258 of them, with a border of one.
// Each runs over a little into layers of higher numbers.
TerrainBlend BlendLayers(std::string_view tiles, std::span<const int> layers, bool maskUnassigned);

// The ground around the player. 3 x 3 chunks are loaded, and what is farther than two chunks goes again.
class TerrainChunks {
 public:
  // `changed` is called whenever colliders come or go.
  TerrainChunks(QzMorvNativeAssets& assets, Node& node, const QzMapMetadata& metadata,
                std::function<void()> changed);

  struct Place {
    int column, row;
  };
  Place ChunkAt(double x, double y) const;  // m from the map's corner; also outside the map
  bool Contains(double x, double y) const;
  float Length() const { return length; }  // m of one chunk

  // At once. Gives what to tell the player when its files are bad; outside the map nothing happens.
  std::string LoadChunk(Place chunk);
  void Around(Place player);  // bad chunks are tried again after a while
  void Focus(Place player) { focus = player; }
  bool IsLoaded(Place chunk) const { return chunks.contains(IndexOf(chunk)); }
  int Count() const { return static_cast<int>(chunks.size()); }

  // At a place of the map, m from its corner:
  float GroundHeight(Vec2 at);                // m
  std::optional<uint8_t> Attribute(Vec2 at);  // of its square; none: the map has no ground there
  // The ground there and all around it has textures of these layers. Never where nothing is loaded.
  bool Covers(const std::bitset<256>& layers, Vec2 at) const;
  const std::map<int, QzTerrainLayer>& Layers() const { return metadata.layers; }

  void SetTerrainDetail(int error);
  void SetWetness(float value);

 private:
  struct Loaded {
    Node* node;
    std::string numbers;  // of the layers
  };
  // What is worked out about a chunk before its node is made.
  struct Draft {
    std::string numbers;
    std::vector<int> layers;
    TerrainBlend blend;
    QzMorvTerrainSurface::Heights heights;
    std::shared_ptr<const CollisionMesh> collider;
  };
  struct Started {
    Place chunk;
    std::future<std::unique_ptr<Draft>> draft;
  };
  int IndexOf(Place chunk) const { return chunk.column + chunk.row * metadata.place.Columns; }
  bool Exists(Place chunk) const;
  const QzTerrainTileCache::Tile* Tile(Place chunk) { return tiles.Get(chunk.column, chunk.row); }
  Vec2 Inside(Place chunk, Vec2 at) const;  // m from the chunk's corner
  IVec2 SquareAt(Place chunk, Vec2 at) const;
  std::string Folder(Place chunk) const;
  Vec3 Size() const;  // m of a chunk, with the range of its heights
  // Reads the files; what it gives needs no more from here and may run on another thread.
  std::function<std::unique_ptr<Draft>()> Plan(Place chunk);
  void Build(Place chunk, Draft& draft);  // adds the textures to the draft
  void Fill(Node& made, Place chunk, Draft& draft);
  bool IsDue(Place chunk) const;  // missing, and not to be left alone for a while
  // What fails is tried again later. Gives what to tell the player about it.
  template <class Step>
  std::string Try(Place chunk, Step step);
  void TrimTerrain(Place player);
  int DetailOf(Place chunk) const;
  bool SetDetail(int index, Node& chunk);  // false: nothing to do

  QzMorvNativeAssets& assets;
  Node& node;
  const Clock& clock;
  const QzMapMetadata metadata;
  const std::function<void()> changed;
  const float length;

  QzTerrainTileCache tiles;
  std::map<int, Loaded> chunks;  // by column + row * columns
  std::map<int, Backoff> retries;
  std::optional<Started> started;  // it is built once it is worked out
  Place focus{QzTerrainVisualLod::NoFocus, 0};
  int terrainError = 5;
  float groundWetness = 0;
};
