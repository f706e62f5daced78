/*
 * Checks the band of light that a weapon leaves behind. The spline is given the blade's place over
 * time and fills a mesh with pairs of corners between the observed places, which fade with age.
 * The last test looks for the same band in a running client, on a player who strikes.
 */
#include "combat/weapon_trace.h"

#include <gtest/gtest.h>

#include "actors/actors.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"
#include "tests/support/in_the_village.h"

namespace {

using Blade = QzPcWeaponTraceSpline::Blade;

// The blade stands one metre high and moves along x at 4 m/s, so its place at each moment can be
// worked out.
Blade At(double now) { return {{static_cast<float>(now) * 4, 0, 0}, {static_cast<float>(now) * 4, 1, 0}}; }

}  // namespace

TEST(WeaponTrace, FollowsTheBladeAndFades) {
  QzPcWeaponTraceSpline spline;
  Mesh band;
  const auto corners = [&](double now) {
    spline.Fill(now, Mat4(1), band);
    return band.positions.size();
  };
  spline.Observe(1, At(1));
  // One observation gives no band, as it takes two places to span one.
  EXPECT_EQ(corners(1), 0u);
  for (double now : {1.03, 1.06, 1.09, 1.12, 1.15, 1.18}) spline.Observe(now, At(now));
  ASSERT_GT(corners(1.18), 100u);
  // Tips and hilts take turns, the newest first, all on the blade's way.
  for (size_t i = 0; i < band.positions.size(); i += 2) {
    // Two corners belong to each step of 3 ms. At i = 2 the time is 1.177, so x is 4.708.
    const float x = 4 * (1.18f - 0.0015f * static_cast<float>(i));
    EXPECT_LT(glm::distance(band.positions[i], Vec3(x, 1, 0)), 0.01f);
    EXPECT_LT(glm::distance(band.positions[i + 1], Vec3(x, 0, 0)), 0.01f);
  }
  // The band is brightest at the newest tip and clear along the hilt and at its oldest end.
  EXPECT_EQ(band.colors[0].a, 77);
  EXPECT_EQ(band.colors[1].a, 0);
  EXPECT_EQ(band.colors[band.colors.size() - 2].a, 0);

  spline.Observe(1.3, {});  // the blow is over
  EXPECT_GT(corners(1.3), 0u);
  spline.Observe(1.4, {});
  EXPECT_EQ(corners(1.4), 0u);
}

TEST(WeaponTrace, BeginsAnewAfterAPauseOrAJump) {
  // A pause of 0.37 s, a clock that runs backwards, a hilt that jumps 6 m in 30 ms and a place
  // that isn't a number each drop the old places. What is left can't span a band.
  for (const auto& [then, far] : {std::pair(1.4, 0.f), {0.9, 0.f}, {1.06, 6.f}, {1.06, NAN}}) {
    QzPcWeaponTraceSpline spline;
    Mesh band;
    spline.Observe(1, At(1));
    spline.Observe(1.03, At(1.03));
    Blade blade = At(then);
    blade.hilt.x += far;
    spline.Observe(then, blade);
    spline.Fill(then, Mat4(1), band);
    EXPECT_TRUE(band.positions.empty()) << then << ' ' << far;
  }
}

TEST(WeaponTrace, IsSeenWhileSomebodyStrikes) {
  InTheVillage client;
  const Actor& own = *client.game.actors->Own();
  const auto isSeen = [&] {
    return std::ranges::any_of(own.node->FindBelow<MeshRenderer>(), [](const MeshRenderer* renderer) {
      return renderer->Enabled() && renderer->mesh->name == "PC WeaponTrace spline";
    });
  };
  EXPECT_FALSE(isSeen());
  ASSERT_TRUE(own.model->Melee("appearance/combos-v020/0/onehand_sword/combo_01.gr2", 1, 0));
  client.Seconds(0.3);
  EXPECT_TRUE(isSeen());
  client.Seconds(1);
  EXPECT_FALSE(isSeen());
}
