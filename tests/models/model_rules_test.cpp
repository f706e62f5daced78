/*
 * Checks rules of models that need no running engine: how clips are timed, which geometry may be
 * drawn, where motions and weapon types are looked up, and how a weapon is boxed. Much of it is
 * about refusing data: what is out of range, incomplete or not a number must be turned away before
 * a model uses it. The valid limits are tried beside the first values beyond them, so a limit that
 * moves is noticed on either side.
 */
#include <gtest/gtest.h>

#include "models/attachment_pose.h"
#include "models/held_weapons.h"
#include "models/model_surfaces.h"
#include "models/motion_clock.h"
#include "models/motion_folders.h"
#include "models/remote_combos.h"
#include "models/weapon_types.h"
#include "tests/support/content.h"

// Speeds from 0.01 to 11 and ages from 0 to 1200 s are allowed, with both ends included. NaN
// compares false with everything, so a check that only asks whether a value is too small or too
// large would let it through.
TEST(MotionClock, RefusesWhatCantBePlayed) {
  const auto sound = [](float speed, float age, float authored = 1) {
    return QzMorvMotionClock::TryCreate(authored, 0, speed, age, 100).has_value();
  };
  EXPECT_TRUE(sound(0.01f, 0) && sound(11, 1200));
  EXPECT_FALSE(sound(0.0099f, 0) || sound(11.01f, 0) || sound(1, 1200.01f) || sound(1, -0.01f));
  EXPECT_FALSE(sound(1, 0, 0) || sound(NAN, 0) || sound(1, NAN) || sound(1, 0, NAN));
}

TEST(MotionClock, EndsWhenItsRateAndItsLengthSay) {
  struct Case {
    float authored, requested, speed, age, end, sample;
    bool expired;
  };
  // A clip of 2 s at speed 2 lasts 1 s; at age 0.5 it ends at 100 + 1 - 0.5 = 100.5 and shows
  // second 0.5 * 2 = 1. A requested length replaces this, as 3 s at age 1 ends at 102, and it is
  // never less than 0.1 s.
  for (const Case& c : {Case{2, 0, 2, 0.5f, 100.5f, 1, false},
                        {2, 0, 2, 1, 100, 2, true},
                        {2, 3, 1, 1, 102, 1, false},
                        {2, 0.05f, 1, 0, 100.1f, 0, false}}) {
    const auto clock = *QzMorvMotionClock::TryCreate(c.authored, c.requested, c.speed, c.age, 100);
    EXPECT_NEAR(clock.end, c.end, 0.0001) << c.speed;
    EXPECT_EQ(clock.sampleSeconds, c.sample);
    EXPECT_EQ(clock.expired, c.expired);
  }
}

TEST(LocomotionPhase, GoesOnSmoothly) {
  QzLocomotionPhase phase;
  phase.Reset(10, 0.5);
  // Half a round plus 0.2 s at speed 2 gives 0.9.
  EXPECT_NEAR(phase.Sample(10.2, 2, 1), 0.9, 0.0001);
  EXPECT_NEAR(phase.Sample(10.1, 2, 1), 0.9, 0.0001);  // the clock ran backwards
  // Counted on from 10.2 and not from the step backwards: 0.9 + 0.1 * 2 = 1.1, which is 0.1 into
  // the next round. From 10.1 it would be 1.3.
  EXPECT_NEAR(phase.Sample(10.3, 2, 1), 0.1, 0.0001);  // the next round
  EXPECT_NEAR(phase.Total(), 1.1, 0.0001);
  EXPECT_NEAR(phase.Sample(10.4, 0.05f, 1), 0.11, 0.0001);  // no slower than a tenth
  EXPECT_NEAR(phase.Sample(10.5, 1, 0), 0.11, 0.0001);      // no such clip
}

TEST(ModelSurfaces, RefuseWhatCantBeDrawn) {
  const std::vector<uint32_t> triangle{0, 1, 2};
  EXPECT_EQ(FailureOf([&] { CheckGeometry(3, triangle); }), "");
  const std::string geometry = "Érvénytelen modellgeometria.";
  for (size_t vertices : {0, 2, 2'000'001})  // two: the third corner is beyond them
    EXPECT_EQ(FailureOf([&] { CheckGeometry(vertices, triangle); }), geometry) << vertices;
  // The indices are all 0 and so point to a vertex that exists; just their number is wrong.
  // 12,000,003 is a multiple of three and fails by its size alone.
  for (size_t indices : {0, 2, 7, 12'000'003})
    EXPECT_EQ(FailureOf([&] { CheckGeometry(3, std::vector<uint32_t>(indices)); }), geometry) << indices;

  // A range is a start and a count. An empty one at the very end is allowed, but a model without
  // any range isn't.
  EXPECT_EQ(FailureOf([] { CheckMaterialRanges(std::vector<IndexRange>{{0, 3}, {3, 0}}, 3); }), "");
  EXPECT_EQ(FailureOf([] { CheckMaterialRanges({}, 3); }), "Érvénytelen modellanyag.");
  // With six indices: a negative start, a negative count, a count that isn't made of triangles,
  // and one that ends at 9.
  for (IndexRange range : {IndexRange{-1, 3}, {0, -3}, {0, 4}, {3, 6}})
    EXPECT_EQ(FailureOf([&] { CheckMaterialRanges(std::span(&range, 1), 6); }),
              "Érvénytelen modellanyag-tartomány.");
}

TEST(MotionFolders, FollowTheWeaponAndTheMount) {
  const std::string own = "appearance/motions-v1/";
  struct Case {
    int race, weapon;
    bool mounted;
    std::string firstLoop, attack;
  };
  // The most special folder comes first and the model's own last, so a missing clip can fall back
  // to the common one. Mounted with a bell there is a folder for sitting but none for attacks.
  for (const Case& c : {Case{0, twoHandSword, false, own + "0/twohand_sword/", own + "0/twohand_sword/"},
                        {5, dagger, false, own + "5/dualhand_sword/", own + "5/dualhand_sword/"},
                        {7, fan, true, own + "7/horse_fan/", own + "7/horse_fan/"},
                        {2, bell, true, "attachments/v2/rider/2/", ""},
                        {2, bow, false, "man/", ""},
                        {4, noWeapon, false, "man/", ""},
                        {101, oneHandSword, false, "man/", ""}}) {
    const MotionFolders folders = MotionFolders::For(c.race, c.weapon, c.mounted);
    EXPECT_EQ(folders.Loops("man/", "wait.gr2").front(), c.firstLoop + "wait.gr2");
    EXPECT_EQ(folders.Loops("man/", "wait.gr2").back(), "man/wait.gr2");
    EXPECT_EQ(folders.weaponAttackRoot, c.attack);
  }
}

TEST(WeaponTypes, LaterTablesWin) {
  Content content;
  // The second row for 11 wins over the first. Type 6 isn't accepted, nor is a row with an extra
  // column, so 12 and 13 stay unknown.
  content.Write("appearance/motions-v1/items.tsv", "10\t0\r\n11\t1\n11\t2\n12\t6\n0\t1\n13\t1\tx\nx\t1\n");
  content.Write("appearance/combos-v063/items.tsv", "10\t3\n");
  content.Write("appearance/weapon-types-v110.tsv", "14\t5\n");
  content.Open();
  WeaponTypes types;
  // Not complete yet, as one table is missing; what the others hold can be used already.
  EXPECT_FALSE(types.Read(content.assets, 0));
  for (auto [vnum, subtype] : {std::pair{10, 3}, {11, 2}, {12, -1}, {13, -1}, {14, 5}})
    EXPECT_EQ(types.WeaponSubtype(vnum), subtype) << vnum;

  content.Write("appearance/combos-v020/items.tsv",
                "10\t4\n15\t4\n");  // it comes late, and doesn't win for that
  content.Open();
  // The missing table isn't looked for again until half a second has passed.
  EXPECT_FALSE(types.Read(content.assets, 0.4));
  EXPECT_TRUE(types.Read(content.assets, 0.5));
  // The rank of a table decides and not the time it came: 10 keeps its 3, while 15 is known from
  // the late table alone.
  EXPECT_EQ(types.WeaponSubtype(10), 3);
  EXPECT_EQ(types.WeaponSubtype(15), 4);
}

TEST(RemoteCombos, TakeOnlyTheVerifiedClips) {
  // The columns are class, weapon type, mounted, motion number and path. The number and the file
  // go together, 14 with combo_01 and 21 with combo_08. Line ends with a carriage return and blank
  // lines do no harm.
  const std::string row = "1\t2\t1\t14\tappearance/combos-v020/1/horse_bow/combo_01.gr2\r\n";
  const QzRemoteComboCatalogue combos(row + " \n0\t6\t0\t21\tappearance/combos-v020/0/general/combo_08.gr2");
  ASSERT_TRUE(combos.TryFind(1, 2, true, 14));
  EXPECT_EQ(*combos.TryFind(0, 6, false, 21), "appearance/combos-v020/0/general/combo_08.gr2");
  EXPECT_FALSE(combos.TryFind(1, 2, false, 14));
  EXPECT_FALSE(combos.TryFind(1, -1, true, 14));

  // The same row twice is refused like a wrong path. Number 22 is out of range, and the last row
  // lacks its path.
  for (auto [text, reason] : {std::pair<std::string, std::string>{row + row, "Unverified remote combo path"},
                              {"1\t2\t0\t14\t../x.gr2", "Unverified remote combo path"},
                              {"1\t2\t0\t22\tx", "Invalid remote combo row"},
                              {"1\t2\t0\t14", "Invalid remote combo row"}})
    EXPECT_EQ(FailureOf([&] { QzRemoteComboCatalogue{text}; }), reason);
}

TEST(FitWeapon, BoxesTheBlade) {
  // A blade along x, 1 m long, which the hand holds near one end.
  std::vector<Vec3> blade;
  // The hand is at the origin, so the tip is the end at 0.8 and not the one at -0.2.
  for (float x : {-0.2f, 0.3f, 0.8f})
    for (float y : {-0.05f, 0.05f})
      for (float z : {-0.01f, 0.01f}) blade.push_back({x, y, z});
  const auto fit = FitWeapon(blade, 0);
  ASSERT_TRUE(fit);
  // The middle of the box is (-0.2 + 0.8) / 2 = 0.3. Its place is in m, but its axes are a hundred
  // times the size: 1 m gives 100, and a width of 0.1 m gives 10.
  EXPECT_LT(glm::distance(Vec3((*fit)[3]), Vec3(0.3f, 0, 0)), 0.001f);
  EXPECT_LT(glm::distance(Vec3((*fit)[1]), Vec3(100, 0, 0)), 0.1f);  // y leads to the tip
  EXPECT_NEAR(glm::length(Vec3((*fit)[0])), 10, 0.1f);
  // The blade is 0.02 m thick, which would give 2; the least is 4.
  EXPECT_NEAR(glm::length(Vec3((*fit)[2])), 4, 0.1f);  // never thinner
  EXPECT_FALSE(IsMirrored(*fit));

  // The blade is 1 m long, so the factor is also its length: 3.9 m passes, while 4.1 m and 0.11 m
  // don't.
  const auto scaled = [&](float by) {
    std::vector<Vec3> points = blade;
    for (Vec3& point : points) point *= by;
    return FitWeapon(points, 0).has_value();
  };
  EXPECT_TRUE(scaled(3.9f));
  EXPECT_FALSE(scaled(4.1f) || scaled(0.11f) || scaled(10));

  // A bow gets a fixed box, so it needs no points at all.
  const Mat4 bowBox = *FitWeapon({}, bow);
  EXPECT_EQ(ScaleOf(bowBox), Vec3(54, 120, 10));
  EXPECT_NEAR(bowBox[3].y, 0.42f, 0.0001f);
}

TEST(AttachmentPose, IsAPlaceAndNothingElse) {
  const Quat turned = Euler(20, 130, -50);
  const auto read = [](const Mat4& matrix) {
    return QzMorvAttachmentPose::TryRead(std::span(&matrix[0][0], 16));
  };
  // The uneven scale must drop out and leave the plain place and rotation.
  const auto pose = read(Transform({1, 2, 3}, turned, Vec3(2, 1, 0.5f)));
  ASSERT_TRUE(pose);
  EXPECT_EQ(pose->position, Vec3(1, 2, 3));
  EXPECT_LT(AngleBetween(pose->rotation, turned), 0.1f);

  // A mirrored or flattened matrix has no rotation to read.
  EXPECT_FALSE(read(Transform({}, turned, {-1, 1, 1})));
  EXPECT_FALSE(read(Transform({}, turned, {0, 1, 1})));
  Mat4 skewed(1), open(1), broken(1);
  // These spoil one thing each: axes that aren't at right angles, a last row that isn't 0, 0, 0,
  // 1, and a place that isn't a number.
  skewed[0][1] = 0.02f;
  open[1][3] = 0.01f;
  broken[3][0] = NAN;
  EXPECT_FALSE(read(skewed) || read(open) || read(broken));
}
