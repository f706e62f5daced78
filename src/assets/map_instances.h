#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

// The server places some maps more than once. An instance is a copy of a map at another place of the
// server's world, which is measured in centimetres.
struct QzMapInstanceRegistry {
  // A map or an instance as a rectangle. The left and upper edges are inside, the others are not.
  struct Entry {
    // An InvalidDataError unless it is a sound rectangle of chunks.
    Entry(std::string_view name, int baseX, int baseY, int columns, int rows, float cell);

    std::string Name;
    int BaseX, BaseY;
    int Columns, Rows;  // chunks
    float Cell;         // cm; a chunk has 128 x 128 of them

    double ChunkSize() const { return double{Cell} * 128; }
    double EndX() const { return BaseX + Columns * ChunkSize(); }
    double EndY() const { return BaseY + Rows * ChunkSize(); }
    std::string Id() const;  // name@x,y
    bool Contains(double x, double y) const { return x >= BaseX && x < EndX() && y >= BaseY && y < EndY(); }
    bool Overlaps(const Entry& other) const;  // touching edges don't
    bool SameGeometry(const Entry& other) const;
  };

  static bool SafeName(std::string_view name);
  static std::vector<Entry> Parse(std::string_view text);  // all of it or an InvalidDataError
  // The instance that holds a place; none when it lies on top of a map of its own.
  static const Entry* Select(std::span<const Entry> instances, std::span<const Entry> canonical, double x,
                             double y);
};
