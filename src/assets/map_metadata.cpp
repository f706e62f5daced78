/*
 * Reads the description of a map's ground and turns places into chunk numbers and folders. Read
 * takes the values strictly in file order: name, bounds and scales, then layers, then the list of
 * present chunks. It stops after the first group when the map doesn't hold the place, which keeps
 * a search over many maps cheap.
 */
#include "assets/map_metadata.h"

#include <algorithm>

#include "assets/asset_reader.h"

namespace {

constexpr int mostChunks = 4096, mostLayers = 255;
// An int, the shortest name and four floats, as ReadLayers takes them.
constexpr size_t smallestLayer = 4 + smallestName + 4 * 4;  // bytes

// Pads on the left and never cuts: 7 becomes "007", 1234 stays. Column 3 and row 12 so give the
// folder "003012".
std::string ThreeDigits(int number) {
  const std::string digits = std::to_string(number);
  return std::string(digits.size() < 3 ? 3 - digits.size() : 0, '0') + digits;
}

std::map<int, QzTerrainLayer> ReadLayers(QzAssetReader& reader) {
  std::map<int, QzTerrainLayer> layers;
  for (int count = reader.Count(1, mostLayers, smallestLayer); count > 0; --count) {
    const int id = reader.Int(1, mostLayers);
    QzTerrainLayer layer{.file = reader.Name()};
    for (float* value : {&layer.us, &layer.vs, &layer.uo, &layer.vo}) *value = reader.Float();
    if (!layers.emplace(id, std::move(layer)).second) throw InvalidDataError("Ismétlődő talajréteg.");
  }
  return layers;
}

// Version 1 has no such list, so every chunk counts as present.
std::vector<bool> ReadPresence(QzAssetReader& reader, int chunks) {
  std::vector<bool> present(chunks, true);
  if (reader.Version() == 1) return present;
  // The file repeats the number of chunks; equal limits admit no other value.
  reader.Int(chunks, chunks);
  for (int i = 0; i < chunks; ++i) present[i] = reader.Int(0, 1) == 1;
  return present;
}

}  // namespace

// With 4 columns, chunks of 25,600 and a base of 0, the place 30,000, 60,000 lies in column 1, row
// 2 and gives 1 + 2 x 4 = 9. The same order is used in `present`.
int QzMapMetadata::ChunkAt(double x, double y) const {
  // The last chunk also where a division rounds up to the edge.
  const int column = std::min(static_cast<int>((x - place.BaseX) / place.ChunkSize()), place.Columns - 1);
  const int row = std::min(static_cast<int>((y - place.BaseY) / place.ChunkSize()), place.Rows - 1);
  return column + row * place.Columns;
}

std::string QzMapMetadata::ChunkFolder(int column, int row) const {
  return "world/maps/" + place.Name + "/chunks/" + ThreeDigits(column) + ThreeDigits(row) + '/';
}

std::optional<QzMapMetadata> QzMapMetadata::Read(std::string_view file, std::string_view key, double x,
                                                 double y, const QzMapInstanceRegistry::Entry* instance,
                                                 std::vector<QzMapInstanceRegistry::Entry>& seen) {
  QzAssetReader reader(file, "QZTERR1");

  const std::string map = reader.Name();
  const int baseX = reader.Int(), baseY = reader.Int(), columns = reader.Int(), rows = reader.Int();
  const float cell = reader.Float(), heightScale = reader.Float();
  if (reader.Version() < 1 || reader.Version() > 2 || map != key || columns < 1 || rows < 1 ||
      int64_t{columns} * rows > mostChunks || cell <= 0 || heightScale <= 0)
    throw InvalidDataError("Hibás pályaleírás.");

  const QzMapInstanceRegistry::Entry bounds(map, baseX, baseY, columns, rows, cell);
  // The file describes the map at its own position. An instance replaces that position alone, so
  // its size and cells must agree or places would fall into the wrong chunks.
  if (instance && !instance->SameGeometry(bounds)) throw InvalidDataError("Eltérő pályapéldány-geometria.");
  // Done before the place is tested, so maps that miss it are noted as well; QzMapSearch later
  // hands these bounds to Select. An instance is not noted, as it is no map of its own.
  if (!instance) seen.push_back(bounds);
  QzMapMetadata metadata{
      .place = instance ? *instance : bounds, .heightScale = heightScale, .version = reader.Version()};
  // Leaves before the layers are read, so the rest of such a file is not checked.
  if (!metadata.place.Contains(x, y)) return std::nullopt;

  metadata.layers = ReadLayers(reader);
  metadata.present = ReadPresence(reader, columns * rows);
  reader.Complete();
  return metadata;
}
