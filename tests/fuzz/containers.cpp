// Reads the content's binary files with random damage in them. `ninja fuzz` begins with those of the
// practice content and goes on for a minute; whatever a reader lets through ends the run.
#include <cstring>

#include "assets/effect_mesh_file.h"
#include "assets/map_metadata.h"
#include "assets/model_files.h"
#include "assets/placements.h"
#include "companions/asset_library/figure_file.h"
#include "engine/base/errors.h"
#include "engine/device/hash.h"
#include "engine/device/image.h"
#include "world/water_grid.h"

namespace {

void ReadGround(std::string_view file) {
  std::vector<QzMapInstanceRegistry::Entry> seen;
  QzMapMetadata::Read(file, "kelvor2_map_a1", 969600, 274800, nullptr, seen);
}
void ReadForest(std::string_view file) {
  QzMapForest forest;
  ReadMapForest(file, forest);
}

const struct {
  std::string_view magic;
  void (*read)(std::string_view file);
} readers[] = {{"QZTERR1", ReadGround},
               {"QZOBJ1", [](std::string_view file) { ReadMapObjects(file); }},
               {"QZFOREST", ReadForest},
               {"QZMESH1", [](std::string_view file) { ReadStaticModel(file); }},
               {"QZTREE1", [](std::string_view file) { ReadTreeModel(file); }},
               {"QZIMSH1", [](std::string_view file) { ReadEffectMesh(file); }},
               {"QZFIGURE", [](std::string_view file) { ReadFigure(file); }},
               {"\x32\x15", [](std::string_view file) { QzWaterGrid{file}; }},
               {"", [](std::string_view file) { ReadImage(file); }}};

// Damage is meant to get behind the checksum.
void Seal(std::string& file) {
  const auto put = [&](size_t at, uint32_t word) { std::memcpy(&file[at], &word, sizeof word); };
  if (file.starts_with("QZFIGURE") && file.size() >= 12)
    return put(8, Fnv1a32(std::string_view(file).substr(12)));
  if (!file.starts_with("QZ") || file.size() < 20) return;
  put(12, static_cast<uint32_t>(file.size() - 20));
  put(16, Fnv1a32(std::string_view(file).substr(20)));
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string file(reinterpret_cast<const char*>(data), size);
  Seal(file);
  for (const auto& [magic, read] : readers) {
    if (!file.starts_with(magic)) continue;
    try {
      read(file);
    } catch (const Error&) {
    }
    break;
  }
  return 0;
}
