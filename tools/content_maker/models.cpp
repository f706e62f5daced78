/*
 * Stores models under the hash of their bytes and gathers rows about them in memory. Add,
 * AddThing, Pose and AddFloor may come in any mixture, but the tables reach the disk only in
 * WriteTables, so that call has to be the last. Equal models share a path, and callers use this
 * path as the key in every table.
 */
#include "models.h"

#include <algorithm>

#include "content_folder.h"
#include "engine/device/hash.h"
#include "engine/json/record.h"
#include "map_writer.h"
#include "model_writer.h"

std::string Models::Add(const std::vector<QzStaticPart>& parts) {
  const std::string file = StaticModelFile(parts), path = "world/models/" + Sha256(file) + ".qzs";
  // The same parts a second time give the known path and no second row in the tables.
  if (!known.insert(path).second) return path;
  assets.Write(path, file);
  // Measured from the model's origin, not from its middle, so a model that stands off its origin
  // gets a larger radius.
  float radius = 0;
  for (const QzStaticPart& part : parts)
    for (Vec3 position : part.mesh->positions) radius = std::max(radius, glm::length(position));
  // One digit for each part: a model of three parts gets "000".
  materials += path + '\t' + std::string(parts.size(), '0') + '\n';
  bounds += path + '\t' + std::to_string(radius) + '\n';
  return path;
}

Thing Models::AddThing(const std::vector<QzStaticPart>& parts) {
  constexpr float tallest = 1.9f;  // m
  // Infinite limits let the first corner set both. Some corner has to be below `tallest`, or they
  // stay infinite.
  Vec2 low{INFINITY}, high{-INFINITY};
  for (const QzStaticPart& part : parts)
    for (Vec3 corner : part.mesh->positions)
      if (corner.y < tallest) {
        low = glm::min(low, Vec2(corner.x, corner.z));
        high = glm::max(high, Vec2(corner.x, corner.z));
      }
  // Walls from x = -3 to 5 give a width of 8 and a middle of 1. Eaves at 1.9 m or higher do not
  // count.
  return {.model = Add(parts), .size = high - low, .middle = (low + high) / 2.0f};
}

void Models::Pose(const std::string& path, const std::vector<QzStaticPart>& parts, float radius) {
  // Not checked against `known`: each call writes the file and adds a row.
  const std::string file = StaticModelFile(parts), posedPath = "world/posed-v086/" + Sha256(file) + ".qzs";
  assets.Write(posedPath, file);
  posed += path + '\t' + posedPath + '\t' + std::to_string(radius) + '\n';
}

void Models::AddFloor(const std::string& path, const std::vector<QzStaticPart>& parts,
                      const std::string& texture) {
  Floor floor{path, {}};
  for (const QzStaticPart& part : parts)
    if (part.texture == texture)
      for (uint32_t index : part.mesh->indices) {
        // Corners are written out in the order of the indices, so each three in the list are a
        // triangle and no indices are needed.
        const Vec3 corner = part.mesh->positions[index];
        floor.vertices.push_back({corner.x, corner.y, corner.z});
      }
  floors.profiles.push_back(std::move(floor));
}

void Models::WriteTables() const {
  assets.Write("world/materials-v073.tsv", materials);
  assets.Write("world/bounds-v077.tsv", bounds);
  assets.Write("world/posed-v086.tsv", posed);
  assets.Write("world/height-v079/surfaces.json", WriteRecord(floors));
  // These tables are written with just an empty line and so hold no rows.
  for (const char* later :
       {"materials-v074.tsv", "materials-v077.tsv", "materials-v084.tsv", "bounds-v084.tsv"})
    assets.Write(std::string("world/") + later, "\n");
  assets.Write("world/maps-v119/index.json", R"({"schema":119,"maps":[]})");
  assets.Write("world/patch-v151/index.json", R"({"schema":151,"maps":[]})");
}
