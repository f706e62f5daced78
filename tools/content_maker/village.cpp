#include "village.h"

#include <algorithm>
#include <cmath>
#include <thread>

#include "buildings.h"
#include "container_writer.h"
#include "content_folder.h"
#include "landscape.h"
#include "model_writer.h"
#include "noise.h"
#include "surfaces.h"
#include "tga.h"
#include "trees.h"
#include "walking.h"

namespace {

const std::string map = "kelvor2_map_a1";
// In the server's centimetres, so that the village's middle is where players start.
constexpr int baseX = 969600 - static_cast<int>(village.x * 100),
              baseY = 274800 - static_cast<int>(village.y * 100);
constexpr float cell = 200, heightScale = 0.5f;  // cm
constexpr float heightStep = heightScale / 100;  // m

struct Building {
  std::string model;
  Vec2 at;        // m from the map's corner
  float yaw = 0;  // degrees
  Vec2 size{0};   // m that nobody can walk on
  float height = 0;

  bool Covers(Vec2 place) const {
    const float turn = glm::radians(yaw);
    const Vec2 away = place - at;
    const Vec2 inside{away.x * std::cos(turn) - away.y * std::sin(turn),
                      away.x * std::sin(turn) + away.y * std::cos(turn)};
    return std::abs(inside.x) < size.x / 2 && std::abs(inside.y) < size.y / 2;
  }
};

// Writes the models, names them after what is in them, and keeps the tables that say what they are like.
class Models {
 public:
  explicit Models(const ContentFolder& assets) : assets(assets) {}

  std::string Add(const std::vector<QzStaticPart>& parts) {
    const std::string file = StaticModelFile(parts), path = "world/models/" + Sha256(file) + ".qzs";
    assets.Write(path, file);
    float radius = 0;
    for (const QzStaticPart& part : parts)
      for (Vec3 position : part.mesh->positions) radius = std::max(radius, glm::length(position));
    materials += path + '\t' + std::string(parts.size(), '0') + '\n';
    bounds += path + '\t' + std::to_string(radius) + '\n';
    return path;
  }
  // A model in another pose, which is shown in place of `path`.
  void Pose(const std::string& path, const std::vector<QzStaticPart>& parts, float radius) {
    const std::string file = StaticModelFile(parts), posedPath = "world/posed-v086/" + Sha256(file) + ".qzs";
    assets.Write(posedPath, file);
    posed += path + '\t' + posedPath + '\t' + std::to_string(radius) + '\n';
  }

  void WriteTables() const {
    assets.Write("world/materials-v073.tsv", materials);
    assets.Write("world/bounds-v077.tsv", bounds);
    assets.Write("world/posed-v086.tsv", posed);
    for (const char* later :
         {"materials-v074.tsv", "materials-v077.tsv", "materials-v084.tsv", "bounds-v084.tsv"})
      assets.Write(std::string("world/") + later, "\n");
    assets.Write("world/maps-v119/index.json", R"({"schema":119,"maps":[]})");
    assets.Write("world/patch-v151/index.json", R"({"schema":151,"maps":[]})");
  }

 private:
  const ContentFolder& assets;
  std::string materials, bounds, posed;
};

std::vector<Building> PlaceBuildings(const ContentFolder& assets, Models& models) {
  const struct {
    Vec2 size;
    std::string model;
  } houses[] = {{{8, 6}, models.Add(House(8, 6, 1))},
                {{9, 7}, models.Add(House(9, 7, 2))},
                {{11, 7}, models.Add(House(11, 7, 2))}};
  // Around the square, from the middle: how far, and in which direction.
  constexpr Vec2 places[] = {{24, 2},  {25, 40},  {24, 140}, {26, 180}, {23, 220}, {24, 318},
                             {44, 20}, {46, 160}, {47, 201}, {45, 236}, {44, 303}, {46, 341}};
  std::vector<Building> buildings;
  int next = 0;
  for (Vec2 place : places) {
    const float angle = glm::radians(place.y);
    const Vec2 way{std::cos(angle), std::sin(angle)};
    const auto& house = houses[next++ % 3];
    buildings.push_back(
        {house.model, village + place.x * way, glm::degrees(std::atan2(way.x, way.y)), house.size});
  }
  const std::string well = models.Add(Well(false));
  models.Pose(well, Well(true), 4);
  buildings.push_back({well, village + Vec2(-8, 7), 20, {2, 2}});
  const float gateZ = village.y - 62;
  const std::string gate = models.Add(Gate()), bridge = models.Add(Bridge());
  buildings.push_back({gate, {RoadX(gateZ), gateZ}});
  buildings.push_back({bridge, BridgeMiddle(), 0, {}, waterHeight + 1.1f});
  WriteWalking(assets, map, bridge, gate);
  for (Building& building : buildings)
    if (building.height == 0) building.height = HeightAt(building.at);
  return buildings;
}

void WriteObjects(const ContentFolder& assets, const std::vector<Building>& buildings) {
  std::vector<std::string> models;
  for (const Building& building : buildings)
    if (std::ranges::find(models, building.model) == models.end()) models.push_back(building.model);
  ContainerWriter writer;
  writer.Int(static_cast<uint32_t>(models.size()));
  for (const std::string& model : models) writer.Name(model);
  writer.Int(static_cast<uint32_t>(buildings.size()));
  for (const Building& building : buildings) {
    writer.Int(static_cast<uint32_t>(std::ranges::find(models, building.model) - models.begin()));
    writer.Position({building.at.x, building.height, building.at.y});
    for (float angle : {0.f, 0.f, building.yaw}) writer.Float(angle);
  }
  assets.Write("world/maps/" + map + "/objects.qzo", writer.File("QZOBJ1"));
}

void WriteForest(const ContentFolder& assets, const std::vector<Building>& buildings) {
  const char* species[] = {"oak-1.qzt", "oak-2.qzt", "poplar.qzt"};
  assets.Write(std::string("world/vegetation/") + species[0], TreeModelFile(BroadTree(5)));
  assets.Write(std::string("world/vegetation/") + species[1], TreeModelFile(BroadTree(8)));
  assets.Write(std::string("world/vegetation/") + species[2], TreeModelFile(Poplar(3)));

  ContainerWriter trees;
  uint32_t count = 0;
  constexpr int spacing = 9;  // m
  constexpr int places = static_cast<int>(mapLength) / spacing;
  for (int i = 0; i < places * places; ++i) {
    const int column = i % places, row = i / places;
    const Vec2 at = float{spacing} * (Vec2(static_cast<float>(column), static_cast<float>(row)) +
                                      Vec2(Random(column, row, 81), Random(column, row, 82)));
    const float wooded = Layered(at.x / 70, at.y / 70, 3, 83) + (glm::length(at - village) < 60 ? -0.12f : 0);
    const auto isClose = [&](const Building& building) { return glm::length(building.at - at) < 10; };
    if (Random(column, row, 84) > 2.6f * (wooded - 0.34f) || GroundAt(at) != Ground::Grass ||
        glm::length(at - village) < 17 || std::ranges::any_of(buildings, isClose))
      continue;
    ++count;
    const float kind = Random(column, row, 85);
    trees.Int(kind < 0.4f ? 0 : kind < 0.8f ? 1 : 2);
    trees.Int(0);
    trees.Position({at.x, HeightAt(at), at.y});
    trees.Float(0.75f + 0.6f * Random(column, row, 86));
    trees.Float(360 * Random(column, row, 87));
  }

  ContainerWriter writer;
  writer.Int(std::size(species));
  for (const char* name : species) {
    writer.Name(name);
    writer.Int(0);  // no other textures
  }
  writer.Int(count);
  writer.Append(trees);
  assets.Write("world/maps/" + map + "/forest.qzf", writer.File("QZFOREST"));
}

void WriteMetadata(const ContentFolder& assets) {
  ContainerWriter writer;
  writer.Name(map);
  for (int value : {baseX, baseY, mapColumns, mapRows}) writer.Int(static_cast<uint32_t>(value));
  writer.Float(cell);
  writer.Float(heightScale);
  const std::pair<Ground, const char*> layers[] = {
      {Ground::Grass, "grass"}, {Ground::Earth, "earth"}, {Ground::Sand, "sand"}, {Ground::Rock, "rock"}};
  writer.Int(std::size(layers));
  for (const auto& [ground, name] : layers) {
    writer.Int(static_cast<uint32_t>(ground));
    writer.Name(std::string("world/textures/") + name + ".tga");
    for (float value : {8.f, 8.f, 0.f, 0.f}) writer.Float(value);  // a picture for every 4 m
  }
  assets.Write("world/maps/" + map + "/terrain.qzm", writer.File("QZTERR1"));
}

template <class T>
void Append(std::string& bytes, T value) {
  bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// Calls `write` for each place of a square grid over a chunk, row by row.
template <class Write>
void ForEachPlace(Vec2 corner, int side, float first, float step, Write write) {
  for (int i = 0; i < side * side; ++i)
    write(corner + first + step * Vec2(static_cast<float>(i % side), static_cast<float>(i / side)));
}

std::string Water(Vec2 corner) {
  std::string water;
  for (uint16_t value : {5426, 128, 128}) Append(water, value);
  water += '\1';  // one height for all water
  ForEachPlace(corner, 128, 1, 2, [&](Vec2 at) {
    float lowest = HeightAt(at);
    for (Vec2 edge : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)})
      lowest = std::min(lowest, HeightAt(at + edge));
    water += lowest < waterHeight ? '\0' : '\xFF';
  });
  Append(water, static_cast<int32_t>(std::lround(waterHeight / heightStep)));
  return water;
}

void WriteChunk(const ContentFolder& assets, int column, int row, const std::vector<Building>& buildings) {
  const Vec2 corner = chunkLength * Vec2(static_cast<float>(column), static_cast<float>(row));
  std::string heights, attributes(6, '\0'), layers;
  ForEachPlace(corner, 131, -2, 2, [&](Vec2 at) {
    Append(heights, static_cast<uint16_t>(std::lround(std::max(HeightAt(at), 0.f) / heightStep)));
  });
  ForEachPlace(corner, 256, 0.5f, 1, [&](Vec2 at) {
    const auto covers = [&](const Building& building) { return building.Covers(at); };
    attributes += IsWater(at) || std::ranges::any_of(buildings, covers) ? '\1' : '\0';
  });
  ForEachPlace(corner, 258, -0.5f, 1, [&](Vec2 at) { layers += static_cast<char>(GroundAt(at)); });

  const std::string folder =
      "world/maps/" + map + "/chunks/00" + std::to_string(column) + "00" + std::to_string(row) + '/';
  assets.Write(folder + "height.raw", heights);
  assets.Write(folder + "attr.atr", attributes);
  assets.Write(folder + "tile.raw", layers);
  assets.Write(folder + "water.wtr", Water(corner));
}

void WriteTextures(const ContentFolder& assets) {
  const struct {
    const char* name;
    Image (*paint)();
  } textures[] = {{"textures/grass", GrassTexture},     {"textures/earth", EarthTexture},
                  {"textures/sand", SandTexture},       {"textures/rock", RockTexture},
                  {"textures/plaster", PlasterTexture}, {"textures/wood", WoodTexture},
                  {"textures/stone", StoneTexture},     {"textures/tiles", TileTexture},
                  {"textures/window", WindowTexture},   {"vegetation/bark", BarkTexture},
                  {"vegetation/leaves", LeafTexture}};
  for (const auto& [name, paint] : textures)
    assets.Write(std::string("world/") + name + ".tga", WriteTga(paint()));
}

}  // namespace

void MakeVillage(const ContentFolder& assets) {
  WriteTextures(assets);
  Models models(assets);
  const std::vector<Building> buildings = PlaceBuildings(assets, models);
  models.WriteTables();
  WriteObjects(assets, buildings);
  WriteForest(assets, buildings);
  WriteMetadata(assets);
  assets.Write("world/maps/index.txt", map + '\n');
  // The same village once more, where the self-tests of looks and maps take the player.
  assets.Write("world/maps/instances-v056.txt",
               "QZMAPINSTANCES\t1\n" + map + "\t542294\t64911\t" + std::to_string(mapColumns) + '\t' +
                   std::to_string(mapRows) + '\t' + std::to_string(static_cast<int>(cell)) + '\n');
  std::vector<std::jthread> workers;
  for (int chunk = 0; chunk < mapColumns * mapRows; ++chunk)
    workers.emplace_back(
        [&, chunk] { WriteChunk(assets, chunk % mapColumns, chunk / mapColumns, buildings); });
}
