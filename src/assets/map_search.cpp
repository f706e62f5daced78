/*
 * Answers which map's ground lies at a place. Metadata picks the file, ReadMetadata parses it and
 * drops places whose chunk is absent, and InstanceMetadata tries the registered copies. Reads
 * without an instance collect bounds in `canonicalBounds`, so the ordinary maps have to be tried
 * first: InstanceMetadata can rule out only copies that overlap maps already seen.
 */
#include <algorithm>

#include "assets/map_metadata.h"
#include "assets/native_assets.h"
#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/text/unicode.h"

namespace {
constexpr std::string_view seasonalMap = "kelvor2_map_c1";
}

std::optional<QzMapMetadata> QzMapSearch::Metadata(const std::string& key, double x, double y,
                                                   const QzMapInstanceRegistry::Entry* instance) {
  const std::string name = key == seasonalMap ? "/terrain-" + season + ".qzm" : "/terrain.qzm";
  return ReadMetadata(assets.Read("world/maps/" + key + name), key, x, y, instance);
}

std::optional<QzMapMetadata> QzMapSearch::ReadMetadata(std::string_view file, std::string_view key, double x,
                                                       double y,
                                                       const QzMapInstanceRegistry::Entry* instance) {
  auto found = QzMapMetadata::Read(file, key, x, y, instance, canonicalBounds);
  // ChunkAt needs a place inside the map; Read has made sure of that whenever it returns a value.
  if (found && !found->present[found->ChunkAt(x, y)]) found.reset();
  return found;
}

std::optional<QzMapMetadata> QzMapSearch::InstanceMetadata(std::span<const std::string_view> names, double x,
                                                           double y) try {
  const auto instances = QzMapInstanceRegistry::Parse(assets.Text("world/maps/instances-v056.txt"));
  const auto* instance = QzMapInstanceRegistry::Select(instances, canonicalBounds, x, y);
  if (!instance) return std::nullopt;
  // A copy is accepted only if its map is among the names given. The throw ends in the handler
  // below, like a registry that can't be parsed.
  if (std::ranges::none_of(names, [&](std::string_view name) { return Trim(name) == instance->Name; }))
    throw InvalidDataError("Nem regisztrált pályapéldány.");
  return Metadata(instance->Name, x, y, instance);
} catch (const std::exception& failure) {
  LogWarning("QZ_MORV_MAP_INSTANCE_REJECTED type=" + KindOf(failure));
  return std::nullopt;
}
