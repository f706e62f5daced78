#include "map_writer.h"

#include <algorithm>
#include <cmath>
#include <thread>

#include "container_writer.h"
#include "content_folder.h"

namespace {

constexpr float cell = 200, heightScale = 0.5f;  // cm
constexpr float heightStep = heightScale / 100;  // m

template <class T, class Name>
std::vector<std::string> NamesOf(const std::vector<T>& all, Name T::*name) {
  std::vector<std::string> names;
  for (const T& one : all)
    if (std::ranges::find(names, one.*name) == names.end()) names.push_back(one.*name);
  return names;
}

uint32_t NumberOf(const std::vector<std::string>& names, const std::string& name) {
  return static_cast<uint32_t>(std::ranges::find(names, name) - names.begin());
}

std::string Objects(const MapPlan& plan) {
  const std::vector<std::string> models = NamesOf(plan.things, &Thing::model);
  ContainerWriter writer;
  writer.Int(static_cast<uint32_t>(models.size()));
  for (const std::string& model : models) writer.Name(model);
  writer.Int(static_cast<uint32_t>(plan.things.size()));
  for (const Thing& thing : plan.things) {
    writer.Int(NumberOf(models, thing.model));
    writer.Position(plan.FootOf(thing));
    for (float angle : {0.f, 0.f, thing.yaw}) writer.Float(angle);
  }
  return writer.File("QZOBJ1");
}

std::string Forest(const MapPlan& plan) {
  const std::vector<std::string> species = NamesOf(plan.plants, &Plant::species);
  ContainerWriter writer;
  writer.Int(static_cast<uint32_t>(species.size()));
  for (const std::string& name : species) {
    writer.Name(name);
    writer.Int(0);  // no other textures
  }
  writer.Int(static_cast<uint32_t>(plan.plants.size()));
  for (const Plant& plant : plan.plants) {
    writer.Int(NumberOf(species, plant.species));
    writer.Int(0);
    writer.Position(plan.OnGround(plant.at));
    writer.Float(plant.size);
    writer.Float(plant.yaw);
  }
  return writer.File("QZFOREST");
}

std::string Metadata(const MapPlan& plan) {
  ContainerWriter writer;
  writer.Name(plan.key);
  for (int value : {plan.baseX, plan.baseY, plan.columns, plan.rows})
    writer.Int(static_cast<uint32_t>(value));
  writer.Float(cell);
  writer.Float(heightScale);
  const std::pair<Ground, const char*> layers[] = {{Ground::Paving, "paving"}, {Ground::Grass, "grass"},
                                                   {Ground::Earth, "earth"},   {Ground::Sand, "sand"},
                                                   {Ground::Rock, "rock"},     {Ground::Meadow, "meadow"},
                                                   {Ground::Woods, "woods"}};
  writer.Int(std::size(layers));
  for (const auto& [ground, name] : layers) {
    writer.Int(static_cast<uint32_t>(ground));
    writer.Name(std::string("world/textures/") + name + ".tga");
    const float repeats = ground == Ground::Rock ? 4 : 8;  // a picture for every 8 or 4 m
    for (float value : {repeats, repeats, 0.f, 0.f}) writer.Float(value);
  }
  return writer.File("QZTERR1");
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

std::string Water(const Land& land, Vec2 corner) {
  std::string water;
  for (uint16_t value : {5426, 128, 128}) Append(water, value);
  water += '\1';  // one height for all water
  ForEachPlace(corner, 128, 1, 2, [&](Vec2 at) {
    float lowest = land.HeightAt(at);
    for (Vec2 edge : {Vec2(-1, -1), Vec2(1, -1), Vec2(-1, 1), Vec2(1, 1)})
      lowest = std::min(lowest, land.HeightAt(at + edge));
    water += lowest < land.WaterHeight() ? '\0' : '\xFF';
  });
  Append(water, static_cast<int32_t>(std::lround(land.WaterHeight() / heightStep)));
  return water;
}

bool IsClosed(const MapPlan& plan, Vec2 at) {
  const auto covers = [&](bool walkway) {
    return std::ranges::any_of(
        plan.things, [&](const Thing& thing) { return thing.walkway == walkway && thing.Covers(at); });
  };
  return covers(false) || (plan.land.IsClosed(at) && !covers(true));
}

void WriteChunk(const ContentFolder& assets, const MapPlan& plan, int column, int row) {
  const Vec2 corner = chunkLength * Vec2(static_cast<float>(column), static_cast<float>(row));
  std::string heights, attributes(6, '\0'), layers;
  ForEachPlace(corner, 131, -2, 2, [&](Vec2 at) {
    Append(heights, static_cast<uint16_t>(std::lround(std::max(plan.land.HeightAt(at), 0.f) / heightStep)));
  });
  ForEachPlace(corner, 256, 0.5f, 1, [&](Vec2 at) { attributes += IsClosed(plan, at) ? '\1' : '\0'; });
  ForEachPlace(corner, 258, -0.5f, 1, [&](Vec2 at) { layers += static_cast<char>(plan.land.GroundAt(at)); });

  const std::string folder =
      "world/maps/" + plan.key + "/chunks/00" + std::to_string(column) + "00" + std::to_string(row) + '/';
  assets.Write(folder + "height.raw", heights);
  assets.Write(folder + "attr.atr", attributes);
  assets.Write(folder + "tile.raw", layers);
  assets.Write(folder + "water.wtr", Water(plan.land, corner));
}

}  // namespace

bool Thing::Covers(Vec2 place) const {
  const Vec2 away = place - at;
  if (glm::dot(away, away) > glm::dot(size, size) / 4) return false;
  const float turn = glm::radians(yaw);
  const Vec2 inside{away.x * std::cos(turn) - away.y * std::sin(turn),
                    away.x * std::sin(turn) + away.y * std::cos(turn)};
  return std::abs(inside.x) < size.x / 2 && std::abs(inside.y) < size.y / 2;
}

Thing Thing::At(Vec2 place, float turn) const {
  Thing other = *this;
  other.at = place;
  other.yaw = turn;
  return other;
}

void WriteMap(const ContentFolder& assets, const MapPlan& plan) {
  const std::string folder = "world/maps/" + plan.key + '/';
  assets.Write(folder + "terrain.qzm", Metadata(plan));
  assets.Write(folder + "objects.qzo", Objects(plan));
  assets.Write(folder + "forest.qzf", Forest(plan));
  std::vector<std::jthread> workers;
  for (int chunk = 0; chunk < plan.columns * plan.rows; ++chunk)
    workers.emplace_back(
        [&, chunk] { WriteChunk(assets, plan, chunk % plan.columns, chunk / plan.columns); });
}
