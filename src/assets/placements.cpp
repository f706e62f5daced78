/*
 * Decodes a map's binary files of buildings and trees with QzAssetReader. The reader moves forward
 * through the bytes, so the order of the reads is the file format. In both files the models come
 * first, and the placements after them refer to those by index.
 */
#include "assets/placements.h"

#include "assets/asset_reader.h"

namespace {

constexpr int mostModels = 4096, mostRemaps = 4096, mostPlacements = 1'000'000;
constexpr float largestScale = 1000;
// The least bytes one entry can take, handed to Count. A placement is seven values of four bytes:
// model, three coordinates, three angles.
constexpr size_t placementSize = 28, smallestSpecies = smallestName + 4;  // bytes

QzObjectPlacement ReadPlacement(QzAssetReader& reader, int models) {
  QzObjectPlacement placement{.model = reader.Int(0, models - 1), .position = reader.Position()};
  const float roll = reader.Float(), pitch = reader.Float(), yaw = reader.Float();
  // Quaternions apply from the right: the turn about y comes first, then x, then z.
  placement.rotation = AngleAxis(-roll, {0, 0, 1}) * AngleAxis(pitch, {1, 0, 0}) * AngleAxis(yaw, {0, 1, 0});
  return placement;
}

QzTreeSpecies ReadSpecies(QzAssetReader& reader) {
  QzTreeSpecies species{.model = reader.Name()};
  for (int count = reader.Count(0, mostRemaps, 2 * smallestName); count > 0; --count) {
    // Read in a statement of its own: within one assignment the right side would be read first,
    // and the two names would change places.
    std::string from = reader.Name();
    species.remaps[std::move(from)] = reader.Name();
  }
  return species;
}

QzTreePlacement ReadTree(QzAssetReader& reader, int species) {
  QzTreePlacement tree{.species = reader.Int(0, species - 1)};
  // Still has to be read, or the position would be taken from the wrong bytes.
  reader.Int();  // nobody uses it
  tree.position = reader.Position();
  tree.scale = reader.Float();
  tree.yaw = reader.Float();
  if (tree.scale <= 0 || tree.scale > largestScale) throw InvalidDataError("Hibás fa.");
  return tree;
}

}  // namespace

QzMapObjects ReadMapObjects(std::string_view file) {
  QzAssetReader reader(file, "QZOBJ1");
  QzMapObjects objects;
  const int models = reader.Count(0, mostModels, smallestName);
  for (int i = 0; i < models; ++i) objects.models.push_back(reader.Name());
  const int placements = reader.Count(0, mostPlacements, placementSize);
  objects.placements.reserve(placements);
  for (int i = 0; i < placements; ++i) objects.placements.push_back(ReadPlacement(reader, models));
  return objects;
}

void ReadMapForest(std::string_view file, QzMapForest& forest) {
  QzAssetReader reader(file, "QZFOREST");
  const int species = reader.Count(0, mostModels, smallestSpecies);
  for (int i = 0; i < species; ++i) forest.species.push_back(ReadSpecies(reader));
  const int trees = reader.Int(0, mostPlacements);  // more than the file holds is a fault after the last one
  // Trees go straight into the caller's list, so those before a fault stay.
  for (int i = 0; i < trees; ++i) forest.trees.push_back(ReadTree(reader, species));
}
