/*
 * Pins down the conventions of the maths: degrees, the sense and order of rotations, mirrored
 * scales, bounds and colours.
 */
#include "engine/base/math.h"

#include <gtest/gtest.h>

namespace {
constexpr Vec3 right{1, 0, 0}, up{0, 1, 0}, forward{0, 0, 1};

void ExpectNear(Vec3 actual, Vec3 expected) {
  EXPECT_LT(glm::distance(actual, expected), 1e-5f) << actual.x << " " << actual.y << " " << actual.z;
}

TEST(Math, RotationsTurnAsTheWorldDoes) {
  EXPECT_EQ(Quat(), noRotation);
  ExpectNear(Euler(0, 90, 0) * forward, right);
  ExpectNear(Euler(90, 0, 0) * forward, -up);
  ExpectNear(Euler(0, 0, 90) * right, up);
  ExpectNear(Euler(90, 90, 0) * up, right);       // x before y
  ExpectNear(Euler(90, 0, 90) * right, forward);  // z before x
  // The direction straight back is the hard case for FromTo, as no single axis leads there.
  for (Vec3 to : {right, up, -forward, Vec3(0.6f, 0, -0.8f)}) {
    ExpectNear(LookRotation(to) * forward, to);
    ExpectNear(FromTo(forward, to) * forward, to);
  }
  ExpectNear(LookRotation({3, 0, 0}, {1, 1, 0}) * up, up);
}

TEST(Math, TurningIsLimited) {
  Quat from = Euler(0, 10, 0), to = Euler(0, 100, 0);
  EXPECT_NEAR(AngleBetween(from, to), 90, 1e-3f);
  EXPECT_NEAR(AngleBetween(from, -to), 90, 1e-3f);  // the same rotation
  // The cosine of half this angle rounds to 1 in a float, so an angle taken from the dot product
  // alone would be 0.
  EXPECT_NEAR(AngleBetween(from, Euler(0, 10.01f, 0)), 0.01f, 1e-4f);
  EXPECT_NEAR(AngleBetween(RotateTowards(from, to, 30), Euler(0, 40, 0)), 0, 1e-3f);
  // A step of 91 exceeds the 90 degrees left, so the target itself comes back, without rounding.
  EXPECT_EQ(RotateTowards(from, to, 91), to);
}

TEST(Math, APlaceComesApartAgain) {
  Quat turned = Euler(20, 130, -40);
  // A matrix does not tell which axis was mirrored; the minus sign is expected on x.
  for (Vec3 scale : {Vec3(1, 2, 3), Vec3(-1, 1, 1)}) {
    Mat4 place = Transform({1, 2, 3}, turned, scale);
    ExpectNear(ScaleOf(place), scale);
    EXPECT_NEAR(AngleBetween(RotationOf(place), turned), 0, 0.1f);
  }
  EXPECT_EQ(RotationOf(Mat4(0)), noRotation);
}

TEST(Math, BoundsHoldWhatTheyHeld) {
  Bounds box =
      Bounds::Of({0, 0, 0}, {2, 4, 6}).Transformed(Transform({10, 0, 0}, Euler(0, 90, 0), {-1, 1, 1}));
  // Mirroring turns x from 0..2 into -2..0. The quarter turn takes z to x and x to -z, so x
  // becomes 10..16 and z 0..2.
  ExpectNear(box.Low(), {10, 0, 0});
  ExpectNear(box.High(), {16, 4, 2});
}

TEST(Math, RoundingAndColours) {
  EXPECT_EQ(RoundHalfEven(2.5), 2);
  EXPECT_EQ(RoundHalfEven(-3.5), -4);
  // 0.5 gives 127.5 and rounds to 128, 0.1 gives 25.5 and rounds to 26; 2 and -1 are clamped.
  EXPECT_EQ(ToColor32({0.5f, 2, -1, 0.1f}), (Color32{128, 255, 0, 26}));
  for (float gamma : {0.0f, 0.03f, 0.5f, 1.0f}) EXPECT_NEAR(ToGamma(ToLinear(gamma)), gamma, 1e-5f);
  EXPECT_NEAR(ToLinear(0.5f), 0.21404f, 1e-5f);
  EXPECT_EQ(Normalized({0.00001f, 0, 0}), Vec3(0));
}
}  // namespace
