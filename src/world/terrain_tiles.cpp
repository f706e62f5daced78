/*
 * Loads the height samples and attributes of a map's chunks on demand, keeps those used last, and
 * decides by distance in chunks how finely a chunk is drawn and whether it stays. Get looks a
 * chunk up in `tiles`, which points into the list `recent`, and calls Load on a miss. The two
 * containers must change together.
 */
#include "world/terrain_tiles.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>

#include "engine/base/errors.h"

static_assert(std::endian::native == std::endian::little);

namespace {

constexpr int64_t mostChunks = 4096;
constexpr size_t attributeHeader = 6;  // bytes
constexpr int finestDetailNearby = 3;

int64_t Apart(int x, int y, int otherX, int otherY) {  // in chunks, along the longer way
  return std::max(std::abs(int64_t{x} - otherX), std::abs(int64_t{y} - otherY));
}

}  // namespace

QzTerrainTileCache::QzTerrainTileCache(int columns, int rows, std::vector<bool> present, ReadFile read)
    : columns(columns), rows(rows), present(std::move(present)), read(std::move(read)) {
  // Multiplied in 64 bits, so that huge sides can't wrap round the limit; below it, Get's index
  // fits an int.
  const int64_t chunks = int64_t{columns} * rows;
  if (columns <= 0 || rows <= 0 || chunks > mostChunks ||
      this->present.size() != static_cast<size_t>(chunks) || !this->read)
    throw ArgumentError("Original terrain rectangle");
}

const QzTerrainTileCache::Tile* QzTerrainTileCache::Get(int column, int row) {
  if (column < 0 || row < 0 || column >= columns || row >= rows) return nullptr;
  const int index = column + row * columns;
  if (!present[index]) return nullptr;
  if (const auto known = tiles.find(index); known != tiles.end()) {
    // Splicing moves the node and not the tile, so iterators in `tiles` and pointers handed out
    // stay good.
    recent.splice(recent.end(), recent, known->second);
    return &known->second->tile;
  }

  // Made in a list of its own: if Load throws, the cache is unchanged.
  std::list<Held> made(1);
  made.front().index = index;
  Load(column, row, made.front().tile);
  tiles[index] = made.begin();
  recent.splice(recent.end(), made);
  if (recent.size() > MaximumTiles) {
    tiles.erase(recent.front().index);
    recent.pop_front();
  }
  return &recent.back().tile;
}

void QzTerrainTileCache::Load(int column, int row, Tile& tile) const {
  const std::string heights = read(column, row, "height.raw"), attributes = read(column, row, "attr.atr");
  if (heights.size() != sizeof tile.Heights || attributes.size() != attributeHeader + sizeof tile.Attributes)
    throw InvalidDataError("A pályarész magasság- vagy ütközési adata hiányos.");
  std::memcpy(tile.Heights.data(), heights.data(), sizeof tile.Heights);
  std::memcpy(tile.Attributes.data(), attributes.data() + attributeHeader, sizeof tile.Attributes);
}

int QzTerrainVisualLod::Detail(int requested, int x, int y, int focusX, int focusY) {
  // With 5 requested, a chunk beside the focus gets 3 and one two chunks away keeps 5; a request
  // of 2 stays 2.
  if (focusX == NoFocus || Apart(x, y, focusX, focusY) > 1) return requested;
  return std::min(requested, finestDetailNearby);
}

bool QzTerrainWindow::Keep(int x, int y, int centreX, int centreY) {
  // Distances 0 to 2 pass: at most 5 x 5 chunks round the centre.
  return Apart(x, y, centreX, centreY) < 3;
}
