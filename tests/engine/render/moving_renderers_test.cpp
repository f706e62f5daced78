/*
 * Moves the clock by hand through a trail and a cloud of particles, draws a closed line once, and
 * checks the geometry or the counts that result. Pass advances the time first and then runs the
 * frame, so a node has to be moved before Pass for that frame to see it.
 */
#include "tests/engine/render/small_scene.h"

namespace {

void Pass(SmallScene& s, double seconds) {
  s.engine.clock.Advance(seconds);
  s.engine.Frame();
}

}  // namespace

TEST(Trail, FollowsItsNodeAndFadesBehindIt) {
  SmallScene s;
  Node& arrow = s.scene.AddNode("arrow");
  arrow.SetPosition({0, 0, 10});
  TrailRenderer& trail = arrow.Add<TrailRenderer>();
  trail.materials = {s.glass};
  trail.time = 0.18f;
  trail.shortestStep = 0.5f;
  Pass(s, 0);
  EXPECT_TRUE(s.graphics.LastFrame().View("eye")->transparent.empty());  // nothing behind it yet

  // The points are laid at 0, 0.05 and 0.15 seconds; 1.2 is only 0.2 away from the last one, short
  // of the step of 0.5.
  for (float x : {1.0f, 1.2f, 2.0f}) {
    arrow.SetPosition({x, 0, 10});
    Pass(s, 0.05);
  }
  std::vector<float> places;
  for (const TrailRenderer::Point& point : trail.Points()) places.push_back(point.position.x);
  EXPECT_EQ(places, (std::vector<float>{0, 1, 2}));  // 1.2 was too near
  const ViewList& view = *s.graphics.LastFrame().View("eye");
  ASSERT_EQ(view.transparent.size(), 1u);
  const Mesh& band = *view.transparent[0]->mesh;
  EXPECT_NEAR(glm::distance(band.positions[0], band.positions[1]), trail.startWidth, 1e-5);
  EXPECT_GT(band.colors.front().a, band.colors.back().a);

  // At 0.2 seconds the point at x = 0 is older than 0.18 and goes; the other two are 0.15 and 0.05
  // old.
  Pass(s, 0.05);
  EXPECT_EQ(trail.Points().size(), 2u);
  Pass(s, 1);
  EXPECT_EQ(trail.Points().size(), 1u);  // where it stands
}

TEST(Line, FacesTheCameraAndCloses) {
  SmallScene s;
  LineRenderer& ring = s.scene.AddNode("ring").Add<LineRenderer>();
  ring.materials = {s.glass};
  ring.closed = true;
  ring.startWidth = ring.endWidth = 0.2f;
  ring.points = {{-1, -1, 10}, {1, -1, 10}, {1, 1, 10}, {-1, 1, 10}};
  const ViewList& view = s.Draw();
  ASSERT_EQ(view.transparent.size(), 1u);
  const Mesh& band = *view.transparent[0]->mesh;
  // Four points closed make four pieces of two triangles, and the last pair of vertices repeats
  // the first to join the ends.
  EXPECT_EQ(band.indices.size(), 4u * 6);
  EXPECT_EQ(band.positions.front(), band.positions[band.positions.size() - 2]);
  for (size_t i = 0; i < band.positions.size(); i += 2) {
    // Vertices come in pairs, one on each edge of the band. The camera stands at the origin, so a
    // vertex's position is also the line of sight to it.
    const Vec3 across = band.positions[i + 1] - band.positions[i];
    EXPECT_NEAR(glm::length(across), 0.2f, 1e-5);
    EXPECT_NEAR(glm::dot(across, band.positions[i]), 0, 0.03);  // square to the line of sight
  }
}

TEST(Particles, AreBornFallAndGo) {
  SmallScene s;
  Node& cloud = s.scene.AddNode("cloud");
  cloud.SetPosition({0, 8, 10});
  ParticleRenderer& rain = cloud.Add<ParticleRenderer>();
  rain.materials = {s.glass};
  rain.box = {4, 2, 4};
  rain.velocity = {0, -10, 0};
  rain.lifetime = 1;
  rain.rate = 40;
  rain.most = 30;
  Pass(s, 0);
  EXPECT_EQ(rain.Count(), 0);
  for (int i = 0; i < 5; ++i) Pass(s, 0.1);
  EXPECT_EQ(rain.Count(), 20);
  // The drops already born must not move with the cloud: 20 stay near x = 0 and the 4 new ones
  // start near 100.
  cloud.SetPosition({100, 8, 10});
  Pass(s, 0.1);
  EXPECT_EQ(rain.Count(), 24);
  int leftBehind = 0;
  for (const ParticleRenderer::Particle& drop : rain.Particles()) {
    // Drops are born between y = 7 and 9, half the box's height around 8, and fall 10 a second.
    EXPECT_LE(drop.position.y, 9 - 10 * drop.age + 1e-3);
    EXPECT_GE(drop.position.y, 7 - 10 * drop.age - 1e-3);
    leftBehind += drop.position.x < 50;
  }
  EXPECT_EQ(leftBehind, 20);

  // 12 more would make 36, so most holds the count at 30.
  for (int i = 0; i < 3; ++i) Pass(s, 0.1);
  EXPECT_EQ(rain.Count(), 30);
  rain.emitting = false;
  // The limit was met by 0.8 seconds, so at 1.85 the youngest drop is at least 1.05 old, past its
  // lifetime of 1.
  Pass(s, 0.95);
  EXPECT_EQ(rain.Count(), 0);
}
