#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <list>
#include <string>
#include <unordered_map>
#include <vector>

// The ground of a map as the game's rules need it, chunk by chunk. The ones used last are kept.
class QzTerrainTileCache {
 public:
  static constexpr int heightSide = 131;     // samples, with a border of one around the chunk
  static constexpr int attributeSide = 256;  // squares of half a cell
  static constexpr size_t MaximumTiles = 64;

  struct Tile {
    std::array<uint16_t, heightSide * heightSide> Heights;
    std::array<uint8_t, attributeSide * attributeSide> Attributes;  // bit 0: nobody can walk there
  };
  // Gives the bytes of a file of a chunk, or throws.
  using ReadFile = std::function<std::string(int column, int row, const char* file)>;

  // An ArgumentError unless there is one `present` for each chunk.
  QzTerrainTileCache(int columns, int rows, std::vector<bool> present, ReadFile read);

  // None where the map has no chunk. The tile stays until MaximumTiles others were used.
  const Tile* Get(int column, int row);
  int Count() const { return static_cast<int>(recent.size()); }

 private:
  struct Held {
    int index;
    Tile tile;
  };
  void Load(int column, int row, Tile& tile) const;

  int columns, rows;
  std::vector<bool> present;
  ReadFile read;
  std::list<Held> recent;  // the one used last at the end
  std::unordered_map<int, std::list<Held>::iterator> tiles;
};

// How finely a chunk is drawn: the greater the coarser.
struct QzTerrainVisualLod {
  static constexpr int NoFocus = INT32_MIN;
  static int Detail(int requested, int x, int y, int focusX, int focusY);
};

// Which loaded chunks stay.
struct QzTerrainWindow {
  static bool Keep(int x, int y, int centreX, int centreY);
};
