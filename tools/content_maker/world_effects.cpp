/*
 * Builds the catalogue of living effects for one map and writes it as JSON, with particle files
 * beside it. Life goes through the plan's things, plants, ground and water. For each kind of
 * effect it first adds a definition to its Catalogue, which returns a number, and then places that
 * number wherever the effect belongs. Effects are either meshes from EffectMeshes or particle
 * layers such as Forge and Seeds. Writing comes last, as the text holds only what has been added
 * by then.
 */
#include "world_effects.h"

#include <algorithm>
#include <cmath>

#include "assets/fixed_effects.h"
#include "companions/asset_library/effect_file.h"
#include "effect_meshes.h"
#include "effect_pictures.h"
#include "engine/json/record.h"
#include "noise.h"
#include "things.h"
#include "world/world_effects.h"

namespace {

const std::string folder{worldEffectFolder};
constexpr Vec3 mirrored{-1, 1, 1};  // as the game places particles

class Catalogue {
 public:
  Catalogue(const ContentFolder& assets, const std::string& map) : assets(assets) {
    catalogue.schema = worldEffectSchema;
    catalogue.map = map;
    // Creates an empty list, which Place needs before it can append, and which a map without any
    // effects keeps.
    catalogue.placements.emplace();
  }

  // Both give the number under which it can be placed.
  int64_t Add(const std::string& name, const EffectMeshes::Made& mesh) {
    QzWorldEffectDefinition& definition = Define(name);
    definition.triangles = mesh.triangles;
    definition.meshes = mesh.specs;
    return definition.crc;
  }
  // Particle effects are written to a file at once, and the definition refers to it. The path is
  // made from the name alone, while `source` also carries the map.
  int64_t Add(const std::string& name, const EffectFile& effect) {
    QzWorldEffectDefinition& definition = Define(name);
    definition.file = folder + "definitions/" + name + ".qzs";
    for (const EffectLayer& layer : effect.layers) definition.maximum += layer.capacity;
    // Two triangles for each particle, counted as if all layers were full. The forge has room for
    // 24 + 1 + 6 + 1 + 12 + 14 = 58 particles, so 116 triangles.
    definition.triangles = 2 * definition.maximum;
    definition.loops->assign(effect.layers.size(), 1);
    assets.Write(definition.file, WriteEffect(effect));
    return definition.crc;
  }
  void Place(int64_t crc, Vec3 at, float yaw = 0) {
    // Turns metres with y up into centimetres with z up, so (1, 2, 3) becomes (100, -300, 200).
    // Going to double before multiplying keeps large coordinates exact. The yaw then belongs to
    // the third axis.
    const glm::dvec3 cm = glm::dvec3(at) * 100.0;
    catalogue.placements->push_back({crc, {cm.x, -cm.z, cm.y}, {0, 0, yaw}});
  }
  std::string Text() const { return WriteRecord(catalogue); }

 private:
  // Numbers count from 1, since the size is read after the new entry is in, and are unique only
  // within this catalogue. Finish with the returned reference before the next call, because a
  // growing list may move its entries.
  QzWorldEffectDefinition& Define(const std::string& name) {
    QzWorldEffectDefinition& definition = catalogue.definitions.emplace_back();
    definition.crc = static_cast<int64_t>(catalogue.definitions.size());
    definition.source = catalogue.map + '/' + name;
    definition.loops.emplace();
    definition.meshes.emplace();
    return definition;
  }
  const ContentFolder& assets;
  QzWorldEffectCatalogue catalogue;
};

// Coals that glow, flames, sparks, and smoke from the chimney behind.
EffectFile Forge(const ContentFolder& assets, Vec3 chimney) {
  // One picture serves the coals, the halo, the ground light and the sparks, so it is written once
  // and its path shared.
  const std::string glow = WriteEffectPicture(assets, Glow());
  EffectLayer coals{.texture = glow, .target = adds, .capacity = 6, .rate = 3, .life = {2, 3}};
  coals.area = {0.42f, 0, 0.3f};
  coals.size = {0.5f, 0.8f};
  coals.colors = {{1, 0.25f, 0.05f, 0}, {1, 0.42f, 0.1f, 0.8f}, {1, 0.2f, 0.03f, 0}};
  coals.flicker = 0.4f;
  coals.flat = true;

  EffectLayer fire{.texture = WriteEffectPicture(assets, Flames()), .pictures = flames, .target = adds};
  fire.capacity = 12;
  fire.rate = 15;
  fire.life = {0.5f, 0.75f};
  fire.place = {0, 0.16f, 0};
  fire.area = {0.26f, 0.02f, 0.18f};
  fire.velocity = {0, 0.55f, 0.12f};
  fire.size = {0.38f, 0.6f};
  fire.growth = {0.6f, 1, 0.75f, 0.35f};
  fire.colors = {{1, 0.8f, 0.6f, 0}, {1, 0.85f, 0.7f, 0.75f}, {1, 0.6f, 0.4f, 0.5f}, {1, 0.3f, 0.2f, 0}};
  fire.sway = 0.08f;

  // A steady light made of a single particle: it lives 30 seconds, and at a rate of 60 its
  // successor follows almost at once. The one colour means no fading in or out, which would show
  // as a pulse at each change. The ground light below works the same way.
  EffectLayer halo{.texture = glow, .target = adds, .capacity = 1, .rate = 60, .life = {30, 30}};
  halo.place = {0, 0.25f, -0.1f};
  halo.size = {2.6f, 2.6f};
  halo.colors = {{1, 0.45f, 0.14f, 0.3f}};
  halo.flicker = 0.3f;

  EffectLayer ground{.texture = glow, .target = adds, .capacity = 1, .rate = 60, .life = {30, 30}};
  ground.place = {0, -0.85f, -1.6f};
  ground.size = {7, 7};
  ground.colors = {{1, 0.45f, 0.16f, 0.2f}};
  ground.flicker = 0.3f;
  ground.flat = true;

  EffectLayer sparks{.texture = glow, .target = adds, .capacity = 14, .rate = 7, .life = {0.7f, 1.6f}};
  sparks.place = {0, 0.2f, 0};
  sparks.area = {0.2f, 0.05f, 0.15f};
  sparks.velocity = {0, 1.7f, 0};
  sparks.spread = {0.55f, 0.6f, 0.55f};
  sparks.pull = {0, -0.5f, 0};
  sparks.drag = 0.6f;
  sparks.sway = 0.35f;
  sparks.size = {0.035f, 0.06f};
  sparks.stretch = 0.05f;
  sparks.colors = {{1, 0.9f, 0.55f, 1}, {1, 0.6f, 0.2f, 1}, {1, 0.25f, 0.05f, 0}};
  sparks.flicker = 0.5f;

  EffectLayer smoke{.texture = WriteEffectPicture(assets, Puffs()), .pictures = puffs, .target = covers};
  smoke.capacity = 24;
  smoke.rate = 3.2f;
  smoke.life = {5.5f, 7};
  // Relative to the fire, which is the origin of the whole effect. The caller has already mirrored
  // it.
  smoke.place = {chimney.x, chimney.y, chimney.z};
  smoke.area = {0.12f, 0.05f, 0.12f};
  smoke.velocity = {0, 0.95f, 0};
  smoke.spread = {0.06f, 0.12f, 0.06f};
  smoke.pull = {0.05f, 0, 0.03f};
  smoke.drag = 0.08f;
  smoke.sway = 0.07f;
  smoke.size = {0.5f, 0.65f};
  smoke.growth = {0.7f, 1.9f, 2.9f, 3.8f};
  smoke.colors = {{0.42f, 0.4f, 0.39f, 0},
                  {0.55f, 0.53f, 0.52f, 0.4f},
                  {0.66f, 0.65f, 0.65f, 0.22f},
                  {0.75f, 0.75f, 0.76f, 0.08f},
                  {0.8f, 0.8f, 0.82f, 0}};
  smoke.turns = 25;
  return {.duration = 8, .layers = {smoke, ground, coals, halo, fire, sparks}};
}

// Seeds that drift over a meadow and catch the light.
EffectFile Seeds(const ContentFolder& assets) {
  EffectLayer seeds{.texture = WriteEffectPicture(assets, Glow()), .target = covers, .capacity = 40};
  seeds.rate = 5;
  seeds.life = {6, 9};
  seeds.place = {0, 1.2f, 0};
  seeds.area = {7, 0.9f, 7};
  seeds.velocity = {0.22f, 0.04f, 0.1f};
  seeds.spread = {0.08f, 0.05f, 0.08f};
  seeds.sway = 0.22f;
  seeds.size = {0.05f, 0.09f};
  seeds.colors = {{1, 1, 0.94f, 0}, {1, 1, 0.94f, 0.9f}, {1, 1, 0.94f, 0.9f}, {1, 1, 0.94f, 0}};
  return {.duration = 9, .layers = {seeds}};
}

// Places around the middle that fit, each some steps from the others.
template <class Fits>
std::vector<Vec2> Scatter(Vec2 middle, size_t most, float farthest, float apart, uint32_t seed, Fits fits) {
  std::vector<Vec2> found;
  // Gives up after 900 tries, so the result may hold fewer places than asked for, or none where
  // nothing fits.
  for (int i = 0; i < 900 && found.size() < most; ++i) {
    // Distances run from 14 to `farthest`; with 90, a random value of 0.5 gives 14 + 76 * 0.5 =
    // 52. They are spread evenly by distance and not by area, so places lie denser towards the
    // middle. Random takes the try and the seed as arguments, so each use of Scatter has a seed of
    // its own.
    const float angle = 6.2832f * Random(i, 0, seed), away = 14 + (farthest - 14) * Random(i, 1, seed);
    const Vec2 at = middle + away * Vec2(std::cos(angle), std::sin(angle));
    const auto crowds = [&](Vec2 other) { return glm::length(other - at) < apart; };
    if (fits(at) && std::ranges::none_of(found, crowds)) found.push_back(at);
  }
  return found;
}

// Collects the effects of one map. It keeps references to the folder and the plan, so both must
// outlive it.
class Life {
 public:
  Life(const ContentFolder& assets, const MapPlan& plan, Vec2 middle)
      : assets(assets), plan(plan), middle(middle), meshes(assets), catalogue(assets, plan.key) {}

  void Homes() {
    const EffectMeshes::Made smoke = meshes.ChimneySmoke();
    std::vector<std::pair<Vec3, int64_t>> known;  // houses with such a chimney are alike
    for (const Thing& thing : plan.things) {
      // A thing with a fire is left to Forges, whose effect brings its own smoke.
      if (!thing.lively.chimney || thing.lively.fire) continue;
      const Vec3 chimney = *thing.lively.chimney;
      // Compares the floats exactly, which works for copies of one model as they carry the same
      // numbers. Houses whose chimneys match share the window light of the first one found.
      auto home = std::ranges::find(known, chimney, &std::pair<Vec3, int64_t>::first);
      if (home == known.end()) {
        EffectMeshes::Made made = meshes.WindowLight(thing.lively.windows, chimney);
        // Smoke and window light become one definition, so a single placement brings both. The
        // triangles must be added along with the mesh.
        made.specs.push_back(smoke.specs[0]);
        made.triangles += smoke.triangles;
        known.push_back({chimney, catalogue.Add("home-" + std::to_string(known.size() + 1), made)});
        // Appending may have moved the list, so the old iterator cannot be used any more.
        home = known.end() - 1;
      }
      // Placed at the chimney and not at the foot of the house; WindowLight was given the chimney
      // too, for the same origin.
      catalogue.Place(home->second, On(thing, chimney), thing.yaw);
    }
  }

  void Forges() {
    for (const Thing& thing : plan.things) {
      if (!thing.lively.fire) continue;
      // A thing with a fire must have a chimney as well, since it is read here without a check.
      // The subtraction makes it relative to the fire.
      const Vec3 fire = *thing.lively.fire, chimney = *thing.lively.chimney - fire;
      // The mirroring turns an offset of (1, 4, -2) into (-1, 4, -2).
      catalogue.Place(catalogue.Add("forge", Forge(assets, chimney * mirrored)), On(thing, fire), thing.yaw);
    }
  }

  void Lamps() {
    const int64_t light = catalogue.Add("lamp", meshes.LampLight(lantern.y));
    for (const Thing& thing : plan.things) {
      if (thing.lively.lantern) catalogue.Place(light, On(thing, *thing.lively.lantern));
      if (thing.lively.beacon)
        catalogue.Place(catalogue.Add("beacon", meshes.Beacon()), On(thing, *thing.lively.beacon));
    }
  }

  void Meadows() {
    int64_t butterflies[3];
    for (uint32_t i = 0; i < 3; ++i)
      butterflies[i] = catalogue.Add("butterflies-" + std::to_string(i + 1), meshes.Butterflies(i + 1));
    const int64_t seeds = catalogue.Add("seeds", Seeds(assets));
    const auto isOpen = [&](Vec2 at) {
      const auto isClose = [&](const Thing& thing) {
        // Keeps 2 m beyond half the longer side, measured from the thing's centre: a house of 6 by
        // 10 m keeps butterflies 7 m away.
        return glm::length(thing.at - at) < 2 + 0.5f * std::max(thing.size.x, thing.size.y);
      };
      const Ground ground = plan.land.GroundAt(at);
      return (ground == Ground::Grass || ground == Ground::Meadow) &&
             std::ranges::none_of(plan.things, isClose);
    };
    int number = 0;
    for (Vec2 at : Scatter(middle, 26, 90, 11, 501, isOpen)) {
      // The three kinds take turns. Seeds join the first place and every third after it, so 26
      // places would get 9 of them. The number may only rise in the second test, after the kind
      // and the yaw have used it.
      catalogue.Place(butterflies[number % 3], plan.OnGround(at), AnyYaw(number));
      if (number++ % 3 == 0) catalogue.Place(seeds, plan.OnGround(at));
    }
  }

  void Trees() {
    const int64_t falling = catalogue.Add("leaves", meshes.FallingLeaves(4.6f));
    int number = 0;
    // Every fourth oak or poplar sheds leaves: the first, the fifth, the ninth. Other species stop
    // at the first test and do not advance the count.
    for (const Plant& plant : plan.plants)
      if ((plant.species.starts_with("oak") || plant.species.starts_with("poplar")) && number++ % 4 == 0)
        catalogue.Place(falling, plan.OnGround(plant.at), AnyYaw(number));
  }

  void Water() {
    const int64_t glints = catalogue.Add("glints", meshes.WaterGlints());
    const float surface = plan.land.WaterHeight();
    // Deep means that the ground lies more than 0.6 m below the surface, which keeps effects off
    // the shallows at the shore.
    const auto isDeep = [&](Vec2 at) { return plan.land.HeightAt(at) < surface - 0.6f; };
    for (Vec2 at : Scatter(middle, 14, 110, 12, 503, isDeep)) catalogue.Place(glints, {at.x, surface, at.y});

    // Dragonflies live in reeds. Where there are none, it is the sea, with gulls.
    std::vector<Vec2> places;
    // The first reeds found claim a circle of 25 m, and others inside it are passed over, so a
    // dense bed does not get a swarm for each plant. The distance from `middle` plays no part
    // here.
    for (const Plant& plant : plan.plants) {
      const auto isClose = [&](Vec2 other) { return glm::length(other - plant.at) < 25; };
      if (plant.species.starts_with("reeds") && std::ranges::none_of(places, isClose))
        places.push_back(plant.at);
    }
    const bool sea = places.empty();
    // Up to three places over deep water, 25 m apart. Without such water the list stays empty and
    // nothing is placed.
    if (sea) places = Scatter(middle, 3, 60, 25, 504, isDeep);
    const int64_t flying =
        sea ? catalogue.Add("gulls", meshes.Gulls()) : catalogue.Add("dragonflies", meshes.Dragonflies());
    for (Vec2 at : places) catalogue.Place(flying, {at.x, surface, at.y});
  }

  void Write() const { assets.Write(folder + "maps/" + plan.key + ".json", catalogue.Text()); }

 private:
  // Turns a point given in the thing's own axes into one on the map: first rotated by its yaw
  // about the vertical, then moved to its foot.
  Vec3 On(const Thing& thing, Vec3 inside) const {
    return plan.FootOf(thing) + AngleAxis(thing.yaw, {0, 1, 0}) * inside;
  }
  // In degrees. The fixed seed ties the angle to the number alone.
  static float AnyYaw(int number) { return 360 * Random(number, 0, 502); }

  const ContentFolder& assets;
  const MapPlan& plan;
  Vec2 middle;
  EffectMeshes meshes;
  Catalogue catalogue;
};

}  // namespace

void WriteWorldEffects(const ContentFolder& assets, const MapPlan& plan, Vec2 middle) {
  // The order of the steps decides the numbers of the definitions, as they count up through one
  // catalogue. Write has to stay last, or later effects would be missing from the file.
  Life life(assets, plan, middle);
  life.Homes();
  life.Forges();
  life.Lamps();
  life.Meadows();
  life.Trees();
  life.Water();
  life.Write();
}
