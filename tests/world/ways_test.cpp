/*
 * Floods a practice map with steps from a starting place, then checks that the goals are reached,
 * that no step is too steep and that no model is walked into. Ways does the flooding in its
 * constructor, so its questions are answered from the finished grid. A grid point is a world place
 * divided by the spacing; goals arrive in server coordinates and are turned into world places
 * first.
 */
#include <gtest/gtest.h>

#include <deque>

#include "assets/model_files.h"
#include "assets/native_assets.h"
#include "assets/placements.h"
#include "assets/world_files.h"
#include "companions/practice_phone.h"
#include "companions/practice_world.h"
#include "engine/engine.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "world/map.h"

namespace {

constexpr float apart = 0.5f;                               // m, of the places that are tried
constexpr float knee = 0.5f, head = 1.7f, shoulder = 0.3f;  // m

// Where a player can walk to on a practice map.
class Ways {
 public:
  Ways(float x, float y) {
    PracticePhone().AddTo(engine);
    // Preparation is a routine that moves on with the engine's frames. Failure ends the wait too,
    // or a map that can't load would hang the test.
    map.StartRoutine(map.Prepare(x, y, false));
    while (!map.Ready && !map.Failure) engine.Frame();
    side = static_cast<int>(map.WorldSize().x / apart);
    reached.resize(static_cast<size_t>(side) * side);
    // Way 4 is the place itself, (1, 1) - 1 = (0, 0), and so marks the start as reached. Step
    // accepts a place only once, which lets the queue run dry.
    for (std::deque places{Near(map.Position(x, y))}; !places.empty(); places.pop_front())
      for (int way = 0; way < 9; ++way)
        if (const IVec2 to = places.front() + IVec2(way % 3, way / 3) - 1; Step(places.front(), to))
          places.push_back(to);
  }

  bool LeadTo(float x, float y) { return LeadNear(map.Position(x, y), 1); }

  // The first thing in which a player can stand.
  std::string Entered() {
    const QzMapObjects objects = ReadMapObjects(assets.Read(QzWorldScenePatch(assets).Objects(map.MapName)));
    std::vector<std::vector<QzStaticPart>> models;
    for (const std::string& model : objects.models) models.push_back(ReadStaticModel(assets.Read(model)));
    for (const QzObjectPlacement& object : objects.placements)
      for (const QzStaticPart& part : models[object.model])
        for (Vec3 corner : part.mesh->positions) {
          const Vec3 place = object.position + object.rotation * corner;
          // The ground is measured at the nearest grid point, not under the corner itself. Only
          // corners between knee and head count; what is lower can be stepped over and what is
          // higher passed under.
          const float height = place.y - PlaceOf(Near(place)).y;
          if (height > knee && height < head && LeadNear(place, shoulder))
            return objects.models[object.model] + " at " + std::to_string(place.x) + ", " +
                   std::to_string(place.z);
        }
    return {};
  }

  float steepest = 0;  // m up or down for each m ahead

 private:
  static IVec2 Near(Vec3 place) { return glm::round(Vec2(place.x, place.z) / apart); }
  size_t IndexOf(IVec2 at) const { return static_cast<size_t>(at.y) * side + at.x; }
  Vec3 PlaceOf(IVec2 at) {
    // The detour through server coordinates is for the height: Position gives it, and Entered
    // takes it for the ground.
    const Vec2 place = map.ServerPlace(apart * Vec3(at.x, 0, at.y));
    return map.Position(place.x, place.y);
  }
  bool IsReached(IVec2 at) const {
    return at.x >= 0 && at.y >= 0 && at.x < side && at.y < side && reached[IndexOf(at)];
  }
  bool LeadNear(Vec3 place, float distance) const {
    // One point more than the distance spans, as rounding has moved the centre: 1 m gives 1 / 0.5
    // + 1 = 3 points each way.
    const int reach = static_cast<int>(distance / apart) + 1;
    for (int x = -reach; x <= reach; ++x)
      for (int z = -reach; z <= reach; ++z) {
        const IVec2 at = Near(place) + IVec2(x, z);
        if (IsReached(at) && glm::distance(Vec2(at) * apart, Vec2(place.x, place.z)) < distance) return true;
      }
    return false;
  }
  bool Step(IVec2 from, IVec2 to) {
    if (IsReached(to)) return false;
    const Vec3 start = PlaceOf(from), end = PlaceOf(to);
    if (map.MovementBlocked(start, end)) return false;  // as all places beyond the map are
    const Vec3 way = end - start;
    // The start's step onto itself divides 0 by 0. std::max returns its first argument when the
    // comparison is false, so steepest has to come first to survive.
    steepest = std::max(steepest, std::abs(way.y) / std::hypot(way.x, way.z));
    return reached[IndexOf(to)] = true;
  }

  // Made in this order: the content needs the engine, and the map needs both.
  Engine engine{EngineOptions{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvNativeAssets assets{engine};
  QzMorvMap& map = engine.scene.AddNode("map").Add<QzMorvMap>(assets);
  int side = 0;
  std::vector<bool> reached;
};

}  // namespace

TEST(Ways, LeadToEverybodyInTheVillageAndIntoNothing) {
  Ways ways(villageX, villageY);
  QzWorldSnapshot village;
  const Clock clock(Clock::Mode::Steady);
  PracticeWorld(clock).Describe(village);
  for (const QzActorSnapshot& actor : village.actors)
    EXPECT_TRUE(ways.LeadTo(actor.x, actor.y)) << actor.name;
  EXPECT_TRUE(ways.LeadTo(villageX, villageY - 9000)) << "through the gate";
  EXPECT_TRUE(ways.LeadTo(villageX, villageY + 9000)) << "over the bridge";
  EXPECT_EQ(ways.Entered(), "");
  // That is less than 0.75 m up or down for a straight step of 0.5 m.
  EXPECT_LT(ways.steepest, 1.5f);
}

TEST(Ways, LeadFromTheCoveToItsLighthouseAndIntoNothing) {
  Ways ways(coveX, coveY);
  EXPECT_TRUE(ways.LeadTo(553650, 67250));
  EXPECT_TRUE(ways.LeadTo(coveX - 5000, coveY - 800)) << "along the jetty";
  EXPECT_EQ(ways.Entered(), "");
  EXPECT_LT(ways.steepest, 1.5f);
}
