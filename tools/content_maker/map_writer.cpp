/*
 * Turns a MapPlan into the files of a map. WriteMap writes the lists for the whole map first, then
 * paints the atlas and writes the chunks side by side. For each chunk, WriteChunk samples the land
 * into two HeightGrids, and the tables for height, walking, ground and water read from these,
 * because asking the land for a height is slow. Sizes and offsets of grids and tables depend on
 * each other and must change together.
 */
#include "map_writer.h"

#include <algorithm>
#include <cmath>

#include "atlas.h"
#include "container_writer.h"
#include "content_folder.h"
#include "flat_shapes.h"
#include "side_by_side.h"

namespace {

// 200 cm is the 2 m step of the height grid in WriteChunk; the two have to agree.
constexpr float cell = 200, heightScale = 0.5f;  // cm
constexpr float heightStep = heightScale / 100;  // m
constexpr Vec2 trunk{0.1f, 0.1f};                // m; so thin that it closes no other square than its own
constexpr float shoulders = 0.35f;               // m that those who walk keep from things
constexpr float tooHigh = 0.5f;                  // m that nobody climbs
constexpr float tooSteep = 1;                    // m up for each m ahead
constexpr int heightSide = 131, layerSide = 258, attributeSide = 256, waterSide = 128;  // of a chunk's tables

// Turns by `yaw` degrees: at 90, (0, 1) becomes (1, 0). The same call with -yaw undoes it, which
// is how places on the map are brought into a thing's own frame.
Vec2 Turned(Vec2 way, float yaw) {
  const float turn = glm::radians(yaw), along = std::cos(turn), across = std::sin(turn);
  return {way.x * along + way.y * across, way.y * along - way.x * across};
}

// Keeps each name once, in the order of its first use. A name's place in this list is the number
// that the files refer to.
template <class T, class Name>
std::vector<std::string> NamesOf(const std::vector<T>& all, Name T::*name) {
  std::vector<std::string> names;
  for (const T& one : all)
    if (std::ranges::find(names, one.*name) == names.end()) names.push_back(one.*name);
  return names;
}

// An unknown name would give the list's size, a number past its end, so the list must come from
// the same things or plants.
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

// Calls `use` for each column and row of a square, row by row.
template <class Use>
void ForSquare(int side, Use use) {
  for (int i = 0; i < side * side; ++i) use(i % side, i / side);
}

// The land's heights at places that lie `step` m apart.
class HeightGrid {
 public:
  HeightGrid(const Land& land, Vec2 first, float step, int side) : first(first), step(step), side(side) {
    ForSquare(side, [&](int column, int row) { heights.push_back(land.HeightAt(Place(column, row))); });
  }
  Vec2 Place(int column, int row) const { return first + step * Vec2(column, row); }
  float At(int column, int row) const { return heights[static_cast<size_t>(row * side + column)]; }
  // The steepest way from there, m up or down for each m.
  float SteepnessAt(int column, int row) const {
    float steepest = 0;
    for (int x : {-1, 0, 1})
      for (int z : {-1, 0, 1})
        if (x != 0 || z != 0)
          steepest = std::max(steepest, std::abs(At(column + x, row + z) - At(column, row)) /
                                            (step * std::hypot(float(x), float(z))));
    return steepest;
  }

 private:
  Vec2 first;
  float step;
  int side;
  std::vector<float> heights;
};

std::string Heights(const HeightGrid& grid) {
  std::string heights;
  ForSquare(heightSide, [&](int x, int z) {
    // Heights are stored in steps of 5 mm, so 14 m becomes 2800. The number is unsigned: land
    // below 0 is raised to 0, and 16 bits end at about 327 m.
    AppendBytes(heights, static_cast<uint16_t>(std::lround(std::max(grid.At(x, z), 0.f) / heightStep)));
  });
  return heights;
}

std::string Water(const Land& land, Vec2 corner, const HeightGrid& grid) {
  std::string water;
  for (int value : {5426, waterSide, waterSide}) AppendBytes(water, static_cast<uint16_t>(value));
  water += '\1';  // one height for all water
  ForSquare(waterSide, [&](int x, int z) {
    // A square of 2 m counts as water if its middle or any of its four corners lies below the
    // surface, so that narrow water and banks are not left out. The grid starts 2 m outside the
    // chunk, hence x + 1 for the square's first corner.
    float lowest = land.HeightAt(corner + 1.f + 2.f * Vec2(x, z));
    for (int edge = 0; edge < 4; ++edge)
      lowest = std::min(lowest, grid.At(x + 1 + edge % 2, z + 1 + edge / 2));
    water += lowest < land.WaterHeight() ? '\0' : '\xFF';
  });
  AppendBytes(water, static_cast<int32_t>(std::lround(land.WaterHeight() / heightStep)));
  return water;
}

std::string Layers(const Land& land, const HeightGrid& ground) {
  std::string layers;
  // The table has 258 squares a side for 256 m, one more on each side of the chunk. The slope also
  // needs the next square, so the grid has 259.
  ForSquare(layerSide, [&](int x, int z) {
    const float here = ground.At(x, z);
    const Relief relief{here, {ground.At(x + 1, z) - here, ground.At(x, z + 1) - here}};
    layers += static_cast<char>(land.GroundOn(ground.Place(x, z), relief));
  });
  return layers;
}

// A rough choice by circles, so that each square need not test everything on the map. Too many
// things only cost time, but one left out would open its squares near the chunk's border. Trunks
// join as tiny things, so plants need no rules of their own later.
std::vector<Thing> ThingsOnChunk(const MapPlan& plan, Vec2 corner) {
  constexpr float halfDiagonal = 0.71f * chunkLength;
  std::vector<Thing> things;
  std::ranges::copy_if(plan.things, std::back_inserter(things), [&](const Thing& thing) {
    return glm::length(thing.at - corner - chunkLength / 2) <
           halfDiagonal + glm::length(thing.size) / 2 + glm::length(thing.middle) + 1;
  });
  for (const Plant& plant : plan.plants)
    if (plant.HasTrunk() && glm::length(plant.at - corner - chunkLength / 2) < halfDiagonal + trunk.x)
      things.push_back({.at = plant.at, .size = trunk});
  return things;
}

// Whether a thing is in the way in a square metre. From the sides, nobody climbs up to a high walkway.
bool Hinders(const Thing& thing, Vec2 square, float ground) {
  // A cheap test that spares distant things the nine measurements below.
  if (glm::distance(thing.at, square) > glm::length(thing.size) + 2) return false;
  const bool within = thing.Distance(square) < 0;
  // Something walled closes just the squares whose middle it covers, without the margin for
  // shoulders.
  if (thing.walled) return within;
  // One may stand on a walkway, and step onto it from the side while it is less than 0.5 m above
  // the ground. A higher one goes on to the test below and blocks its sides.
  if (thing.walkway && (within || thing.height - ground < tooHigh)) return false;
  // Measures from the square's middle, edges and corners. A wall 0.8 m from the middle is 0.3 m
  // from the nearest edge and closes the square; at 0.9 m, 0.4 m remain and it stays open.
  for (float x : {-0.5f, 0.f, 0.5f})
    for (float z : {-0.5f, 0.f, 0.5f})
      if (thing.Distance(square + Vec2(x, z)) < shoulders) return true;
  return false;
}

// Grass would come out of the stone.
bool IsDoorstep(const Thing& thing, Vec2 square) {
  constexpr float halfWidth = 0.9f, clump = 1;  // m
  // The step lies before the thing's side at negative y. With a size of 6 and a doorstep of 2, its
  // middle is at -4 and it reaches from -3 to -5.
  const Vec2 middle{0, -(thing.size.y + thing.doorstep) / 2};
  return thing.doorstep > 0 &&
         Box(Turned(square - thing.at, -thing.yaw), middle, {halfWidth, thing.doorstep / 2}, 0) < clump;
}

// Where nobody can walk, and where nothing grows
std::string Attributes(const MapPlan& plan, Vec2 corner, const HeightGrid& ground) {
  const std::vector<Thing> things = ThingsOnChunk(plan, corner);
  std::string attributes(6, '\0');
  ForSquare(attributeSide, [&](int x, int z) {
    // The grid begins half a metre outside the chunk, so index x + 1 is the middle of square x.
    const Vec2 at = ground.Place(x + 1, z + 1);
    const float height = ground.At(x + 1, z + 1);
    const bool wild = plan.land.IsClosed(at, height) || ground.SteepnessAt(x + 1, z + 1) > tooSteep;
    const auto hinders = [&](const Thing& thing) { return Hinders(thing, at, height); };
    const auto leadsOn = [&](const Thing& thing) { return thing.walkway && thing.Distance(at) < 0; };
    // A walkway opens ground that is closed by nature, such as water under a bridge, but not
    // squares that some thing blocks.
    const bool closed =
        std::ranges::any_of(things, hinders) || (wild && std::ranges::none_of(things, leadsOn));
    const bool bare = std::ranges::any_of(things, [&](const Thing& thing) { return IsDoorstep(thing, at); });
    // Bit 1 closes the square and bit 2 keeps it bare; 3 means both.
    attributes += static_cast<char>(closed | bare << 1);
  });
  return attributes;
}

void WriteChunk(const ContentFolder& assets, const MapPlan& plan, int column, int row) {
  const Vec2 corner = chunkLength * Vec2(static_cast<float>(column), static_cast<float>(row));
  // One from 2 m outside; one in the middle of each square metre, with one more for the slopes.
  const HeightGrid heights(plan.land, corner - 2.f, 2, heightSide);
  const HeightGrid ground(plan.land, corner - 0.5f, 1, layerSide + 1);
  // Column 1 of row 2 gives 001002. The zeros are fixed, so the numbers keep three digits only up
  // to 9.
  const std::string folder =
      "world/maps/" + plan.key + "/chunks/00" + std::to_string(column) + "00" + std::to_string(row) + '/';
  assets.Write(folder + "height.raw", Heights(heights));
  assets.Write(folder + "attr.atr", Attributes(plan, corner, ground));
  assets.Write(folder + "tile.raw", Layers(plan.land, ground));
  assets.Write(folder + "water.wtr", Water(plan.land, corner, heights));
}

}  // namespace

Vec2 Thing::Place(Vec2 inside) const { return at + Turned(inside, yaw); }

// Negative inside. The place is turned back into the thing's own frame, so the box there is always
// straight.
float Thing::Distance(Vec2 place) const { return Box(Turned(place - at, -yaw), middle, size / 2.0f, 0); }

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
  std::vector<std::function<void()>> chunks{[&] { PaintAtlas(assets, plan); }};
  // Chunks are numbered row by row: with 3 columns, chunk 5 is column 2 of row 1. The number is
  // captured by value because the loop goes on changing it before the tasks run.
  for (int chunk = 0; chunk < plan.columns * plan.rows; ++chunk)
    chunks.push_back([&, chunk] { WriteChunk(assets, plan, chunk % plan.columns, chunk / plan.columns); });
  DoSideBySide(chunks);
}
