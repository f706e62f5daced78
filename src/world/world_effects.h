#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "assets/effect_records.h"
#include "engine/base/math.h"

// What a map's file tells of the small things that live on it: smoke, sparks, butterflies.

struct QzWorldEffectDefinition {
  int64_t crc = 0;                        // its key
  std::string file;                       // of its particles
  std::string source;                     // what it was made from
  int maximum = 0;                        // particles; 0: it has meshes instead
  int triangles = 0;                      // at once
  std::optional<std::vector<int>> loops;  // 1 for each layer of particles that never ends
  std::optional<std::vector<QzItemFxMeshSpec>> meshes;

  bool HasParticles() const { return maximum > 0; }
};

struct QzWorldEffectPlacement {
  int64_t crc = 0;
  std::vector<double> position;  // cm, in the files' axes
  std::vector<double> rotation;  // degrees

  Vec3 Point() const;  // m, on the map
  Quat Rotation() const;
};

// What `ParseWorldEffects` gives has all its lists.
struct QzWorldEffectCatalogue {
  int schema = 0;
  std::string map;
  std::vector<QzWorldEffectDefinition> definitions;
  std::optional<std::vector<QzWorldEffectPlacement>> placements;

  const QzWorldEffectDefinition* Find(int64_t crc) const;
};

QzWorldEffectCatalogue ParseWorldEffects(const std::string& text, std::string_view map);

// How much of it a phone shows at once. `workload` is 1 when it has power to spare.
struct QzWorldEffectBudget {
  static float Radius(int tier);  // m
  static int Maximum(int tier, float workload);
  static int MaximumMeshes(int tier, float workload);
  static int MeshTriangles(int tier, float workload);

  // Places in the catalogue, the nearest first.
  static std::vector<int> Select(const QzWorldEffectCatalogue& catalogue, Vec3 focus, int tier,
                                 float workload);
};
