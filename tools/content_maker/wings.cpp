/*
 * Builds a pair of feathered wings with their own small skeleton and a slow movement that repeats.
 * The shapes are worked out for the right wing, along an arm through shoulder, elbow, wrist and
 * tip; OnArm turns a number from 0 to 3 into a place on it, which feathers and arm both use.
 * FeatherWings makes the bones first, then adds feathers and arm to the skin, finishes the model
 * and only then puts the motion into its figure.
 */
#include "wings.h"

#include <glm/gtc/constants.hpp>

#include "figure_motion.h"
#include "people_paint.h"

namespace {

// The joints of the right one, from the back to its tip.
constexpr Vec3 shoulder{0.050f, 0.070f, -0.118f}, elbow{0.215f, 0.330f, -0.250f},
    wrist{0.440f, 0.590f, -0.310f}, tip{0.580f, 0.640f, -0.310f};
constexpr Vec3 backwards{0.10f, 0.05f, -1};  // where one sees them from

Vec3 OnArm(float at) {  // 0 shoulder, 1 elbow, 2 wrist, 3 tip
  const std::array joints{shoulder, elbow, wrist, tip};
  // The last stretch also takes the very end: 3 gives i = 2 and a full step to the tip, where i =
  // 3 would read past the array. 1.5 is midway from elbow to wrist. `at` must not be negative.
  const size_t i = std::min(size_t(at), joints.size() - 2);
  return glm::mix(joints[i], joints[i + 1], at - float(i));
}

struct Feather {
  float at;       // on the arm
  float degrees;  // from down to the side
  float length, width;
  float out;           // m towards who sees it, so that rows lie over each other
  bool lines = false;  // it is seen from the front
};

// Gives the surface of one feather: x runs across it from 0 to 1, y from root to end. The feather
// is copied into the function, which is used after the caller's has gone.
std::function<Vec3(Vec2)> ShapeOf(const Feather& feather) {
  const float angle = glm::radians(feather.degrees);
  const Vec3 way = Normalized(Vec3(std::sin(angle), -std::cos(angle), -0.10f));
  const Vec3 aside = Normalized(glm::cross(way, backwards)), out = Normalized(glm::cross(aside, way));
  // It starts 2 cm back, so that the root is hidden in the arm.
  const Vec3 root = OnArm(feather.at) - way * 0.02f;
  return [=](Vec2 at) {
    const float t = at.y, side = at.x * 2 - 1;
    const float wide =
        (0.55f + 0.45f * SmoothStep(t * 2.2f)) * std::sqrt(std::max(0.f, 1 - std::pow(t, 7.f)));
    // Grows with the square of t: a feather of 0.70 m stays straight at its root and ends 7 cm
    // further in.
    const float bend = 0.10f * feather.length * t * t;  // its end bends back to the body
    const float bulge = 0.16f * feather.width * (1 - side * side);
    // The minus for lines swaps the two sides, which turns the surface over to face the front.
    return root + way * (feather.length * t) +
           aside * side * feather.width * wide * (feather.lines ? -1.f : 1.f) +
           out * (feather.out + bulge - bend);
  };
}

Paint Barbs(const Plumage& plumage, float shade) {
  return [=](const Spot& s) {
    const float side = std::abs(s.at.x - 0.5f) * 2;
    // The tips' color starts a little earlier at the edges than in the middle, so the border
    // between the colors is curved.
    Color color = Lerp(plumage.feathers, plumage.tips, Smooth(0.62f, 0.95f, s.at.y + 0.10f * side));
    const float barbs = std::sin((s.at.y * 26 - side * 4) * glm::two_pi<float>());
    color = Shade(color, shade * (0.95f + 0.05f * barbs) * (1 - 0.22f * Smooth(0.70f, 1, side)));
    // The bounds are given backwards: the dark shaft is strongest within 0.05 of the middle, gone
    // at 0.14, and fades towards the end.
    return Lerp(color, Shade(plumage.feathers, 0.62f), Smooth(0.14f, 0.05f, side) * (1 - s.at.y));
  };
}

void AddFeathers(FigureSkin& skin, const Skeleton& bones, const Plumage& plumage) {
  const std::array chain{bones.Find("Bip01 R Wing1"), bones.Find("Bip01 R Wing2"),
                         bones.Find("Bip01 R Wing3")};
  const auto add = [&](const Feather& feather, float shade) {
    // It turns with the part of the arm that it grows from.
    const float part = std::clamp(feather.at, 0.f, 2.f);
    // i stays at 0 or 1, so chain[i + 1] exists. A feather at 1.5 hangs half on Wing2 and half on
    // Wing3; from 2 on it follows Wing3 alone. The two weights add up to 1.
    const auto i = std::min(size_t(part), size_t{1});
    const float next = SmoothStep((part - float(i)) * 1.2f - 0.1f);
    const std::vector<BoneWeight> weights{{chain[i], 1 - next}, {chain[i + 1], next}};
    skin.Add({.cells = {2, 5},
              .shape = ShapeOf(feather),
              .paint = Barbs(plumage, shade),
              .bones = [weights](Vec3) { return weights; },
              .pixels = {16, 56},
              .shadow = 0.3f,
              .both = true});
  };
  constexpr int count = 19;
  // Four rows: the lining, which lies furthest in and is the one with a negative `out`, the long
  // feathers, and two shorter rows that lie over their roots.
  for (const auto& [length, width, out, shade] : {std::tuple{0.98f, 1.3f, -0.006f, 0.98f},
                                                  {1.f, 1.f, 0.f, 1.f},
                                                  {0.62f, 1.f, 0.014f, 1.03f},
                                                  {0.34f, 1.05f, 0.027f, 1.06f}})
    for (int i = 0; i < count; ++i) {
      const float t = float(i) / (count - 1), at = 0.35f + 2.6f * t;
      // The fan opens late: 6 degrees at the body, about 9 at t = 0.42 and 60 at the tip. The max
      // keeps a negative number out of the fractional power.
      const float spread = 6 + 8 * t + 46 * std::pow(std::max(0.f, t - 0.42f) / 0.58f, 1.5f);
      const float longest = 0.34f + 0.36f * SmoothStep(t * 1.9f) + 0.10f * SmoothStep((t - 0.5f) * 3) -
                            0.13f * SmoothStep((t - 0.86f) * 6);
      // Every second feather lies 1.2 mm further out, so that neighbours which overlap do not
      // share one surface.
      add({at, spread, longest * length, (0.050f - 0.010f * t) * width, out + 0.0012f * float(i % 2),
           out < 0},
          shade);
    }
}

void AddArm(FigureSkin& skin, const Skeleton& bones, const Plumage& plumage) {
  // Hoops of size 0 at both ends close the tube.
  std::vector<Hoop> rings;
  for (const auto& [at, size] : {std::pair{0.f, 0.f},
                                 {0.1f, 0.028f},
                                 {0.5f, 0.040f},
                                 {1.f, 0.046f},
                                 {1.5f, 0.042f},
                                 {2.f, 0.040f},
                                 {2.4f, 0.030f},
                                 {2.8f, 0.018f},
                                 {3.f, 0.f}})
    rings.push_back({OnArm(at), size * 0.8f, size, size});
  skin.Add({.cells = {7, 12},
            .shape = Tube(rings, {0, 0.3f, -1}),
            .paint =
                [=](const Spot& s) {
                  // Each of the nine columns is shifted by a quarter turn, half the length of one
                  // hump, so the small feathers are staggered like tiles.
                  const float row = std::abs(std::sin(s.at.y * 44 + std::floor(s.at.x * 9) * 1.5708f));
                  return Shade(plumage.down, 0.80f + 0.26f * row + 0.10f * s.normal.y);
                },
            .bones = Along(bones, {"R Wing1", "R Wing2", "R Wing3"}, 0.06f),
            .pixels = {56, 104},
            .both = true});
}

// They open and close slowly, and their ends follow.
void AddMotion(Figure& figure, const Skeleton& bones) {
  constexpr float seconds = 3.6f;
  Figure clip = Bake(bones, {seconds, true}, {}, [&](Pose& pose, float time) {
    // `late` is a share of the round: 0.08 lets the lower arm follow 0.29 s after the upper one,
    // and the hand at 0.16 comes 0.58 s after.
    const auto wave = [&](float late) { return std::sin((time / seconds - late) * glm::two_pi<float>()); };
    pose.Begin(bones.At(0), noRotation);
    for (const bool left : {false, true}) {
      const float side = left ? -1 : 1;
      const std::string name = std::string("Bip01 ") + (left ? "L" : "R") + " Wing";
      const auto turned = [&](float late, float up, float open) {
        return Euler(0, side * open * wave(late), side * up * wave(late + 0.04f));
      };
      // Each part takes over the turn of the one before and adds its own, so the movement grows
      // towards the tip.
      const Quat arm = turned(0, 6, 9), lower = arm * turned(0.08f, 5, 5);
      pose.Set(bones.Find(name + '1'), arm);
      pose.Set(bones.Find(name + '2'), lower);
      pose.Set(bones.Find(name + '3'), lower * turned(0.16f, 7, 5));
    }
  });
  // Only length and tracks are taken over; what Finish put into the figure besides stays.
  figure.seconds = clip.seconds;
  figure.tracks = std::move(clip.tracks);
}

Skeleton WingBones() {
  Skeleton bones;
  const int root = bones.Add("Wings", -1, Vec3(0));
  for (const bool left : {false, true}) {
    const Vec3 side(left ? -1 : 1, 1, 1);
    const std::string name = std::string("Bip01 ") + (left ? "L" : "R") + " Wing";
    const int arm = bones.Add(name + '1', root, shoulder * side);
    // The inner call adds Wing2 and hands its index on as the parent of Wing3. The bones sit at
    // shoulder, elbow and wrist; the tip has none, since nothing turns there.
    bones.Add(name + '3', bones.Add(name + '2', arm, elbow * side), wrist * side);
  }
  return bones;
}

}  // namespace

Model FeatherWings(const Plumage& plumage, const std::string& texture) {
  const Skeleton bones = WingBones();
  FigureSkin skin(bones);
  AddFeathers(skin, bones, plumage);
  AddArm(skin, bones, plumage);
  Model wings = Finish(bones, skin, texture, 512);
  AddMotion(wings.figure, bones);
  return wings;
}
