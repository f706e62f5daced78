/*
 * Makes a person's skeleton and the patches of skin around it. The constants hold the joints of
 * the right side; PeopleBones mirrors them for the left, and the Add methods use the same
 * constants or read places back from the skeleton, so that skin and bones agree. Tables of rings
 * describe the trunk, and Around reads a ring at a given height out of them for clothes to lie on.
 * Each Add method here gives the shared FigureSkin a shape, a paint and a binding, which says how
 * strongly the bones pull each place.
 */
#include "people_body.h"

#include <glm/gtc/constants.hpp>

#include "people_paint.h"

namespace {

// Places are of the right side, where x is positive. armWay has length 1 (0.36 + 0.64), so a
// factor on it is a distance in metres; keep it so when the arm's slope changes.
constexpr Vec3 shoulder{0.190f, 1.410f, -0.012f}, armWay{0.60f, -0.80f, 0};
constexpr float upperArm = 0.275f, forearm = 0.250f;
constexpr Vec3 hip{0.095f, 0.925f, 0}, knee{0.104f, 0.500f, 0.012f}, ankle{0.110f, 0.095f, -0.020f};
constexpr float gripAlongArm = 0.085f;  // from the wrist to the middle of the fist

// A woman's shoulder is 2.8 cm further in and 1.2 cm lower. Elbow, wrist and grip are reckoned
// from it, so the whole arm moves along.
Vec3 Shoulder(bool woman) { return woman ? shoulder - Vec3(0.028f, 0.012f, 0) : shoulder; }

struct Side {
  float y, width, front, back, z = 0;
};
// Rings go from the neck down, and Around relies on that order. The last has no size and closes
// the trunk below.
constexpr Side man[] = {{1.520f, 0.065f, 0.062f, 0.065f, -0.012f}, {1.472f, 0.112f, 0.066f, 0.078f, -0.014f},
                        {1.435f, 0.172f, 0.082f, 0.092f, -0.012f}, {1.370f, 0.196f, 0.112f, 0.106f, -0.008f},
                        {1.290f, 0.186f, 0.124f, 0.102f, -0.004f}, {1.200f, 0.166f, 0.112f, 0.088f},
                        {1.100f, 0.146f, 0.100f, 0.080f},          {1.020f, 0.146f, 0.098f, 0.092f},
                        {0.940f, 0.160f, 0.096f, 0.116f},          {0.870f, 0.158f, 0.086f, 0.110f},
                        {0.825f, 0.100f, 0.050f, 0.070f},          {0.815f, 0, 0, 0}};
constexpr Side woman[] = {
    {1.520f, 0.050f, 0.049f, 0.050f, -0.010f}, {1.468f, 0.092f, 0.055f, 0.066f, -0.012f},
    {1.430f, 0.146f, 0.072f, 0.080f, -0.010f}, {1.370f, 0.160f, 0.104f, 0.088f, -0.006f},
    {1.295f, 0.148f, 0.136f, 0.084f, -0.004f}, {1.205f, 0.126f, 0.100f, 0.074f},
    {1.110f, 0.112f, 0.082f, 0.070f},          {1.030f, 0.130f, 0.086f, 0.092f},
    {0.945f, 0.162f, 0.092f, 0.122f},          {0.870f, 0.164f, 0.086f, 0.116f},
    {0.825f, 0.100f, 0.050f, 0.070f},          {0.815f, 0, 0, 0}};

// Being stout shows most at the belly: with 1.2, the front between 0.9 and 1.35 m grows by 1.3,
// the rest by 1.2. With 1 or less everything scales evenly.
Hoop RingOf(const Side& side, float stout) {
  const float belly = stout > 1 && side.y < 1.35f && side.y > 0.9f ? 1 + (stout - 1) * 1.5f : stout;
  return {{0, side.y, side.z}, side.width * stout, side.front * belly, side.back * stout, 2.25f};
}

std::vector<Hoop> TrunkRings(const Looks& looks) {
  std::vector<Hoop> rings;
  for (const Side& side : looks.woman ? std::span(woman) : std::span(man))
    rings.push_back(RingOf(side, looks.stout));
  return rings;
}

}  // namespace

// Places are measured from the ground between the feet, not from the parent bone. A parent must be
// added before its children, because they name it by the index that Add returned.
Skeleton PeopleBones(bool woman) {
  Skeleton bones;
  const int root = bones.Add("Bip01", -1, {0, 0.95f, 0});
  const int pelvis = bones.Add("Bip01 Pelvis", root, {0, 0.95f, 0});
  const int spine = bones.Add("Bip01 Spine", pelvis, {0, 1.04f, -0.01f});
  const int spine1 = bones.Add("Bip01 Spine1", spine, {0, 1.16f, -0.01f});
  const int spine2 = bones.Add("Bip01 Spine2", spine1, {0, 1.28f, -0.015f});
  const int neck = bones.Add("Bip01 Neck", spine2, {0, 1.485f, -0.015f});
  const int head = bones.Add("Bip01 Head", neck, {0, 1.565f, 0});
  const int tail = bones.Add("Bip01 Ponytail1", head, {0, 1.72f, -0.11f});
  bones.Add("Bip01 Ponytail2", tail, {0, 1.58f, -0.15f});
  // Each cape bone hangs on the one before, starting at the chest: they are 1.42, 1.12 and 0.82 m
  // high, each 2 cm further back.
  int cape = spine2;
  for (int i = 0; i < 3; ++i) {
    const float down = static_cast<float>(i);
    cape = bones.Add("Bip01 Cape" + std::to_string(i + 1), cape,
                     {0, 1.42f - 0.30f * down, -0.135f - 0.02f * down});
  }
  for (const bool left : {false, true}) {
    // Turns a place of the right side into one of the left by changing the sign of x; for the
    // right side it changes nothing.
    const Vec3 side(left ? -1 : 1, 1, 1);
    const auto add = [&](const std::string& name, int parent, Vec3 place) {
      return bones.Add((left ? "Bip01 L " : "Bip01 R ") + name, parent, place * side);
    };
    // Reckoned for the right side in both rounds, since `add` does the mirroring. For a man the
    // elbow comes to x = 0.190 + 0.60 * 0.275 = 0.355.
    const Vec3 top = Shoulder(woman), elbow = top + armWay * upperArm, wrist = elbow + armWay * forearm;
    const int collar = add("Clavicle", spine2, {0.03f, 1.44f, -0.01f});
    // The innermost call runs first and gives its index to the next as the parent, so the upper
    // arm exists before the forearm and the forearm before the hand.
    const int hand = add("Hand", add("Forearm", add("UpperArm", collar, top), elbow), wrist);
    const int foot = add("Foot", add("Calf", add("Thigh", pelvis, hip), knee), ankle);
    add("Toe0", foot, {ankle.x + 0.01f, 0.025f, 0.105f});
    // The skirt's corners hang on the pelvis and not on the thighs, so they can be moved on their
    // own. Skirt() shares the cloth out among the four of them.
    add("SkirtFront", pelvis, {0.08f, 1.0f, 0.08f});
    add("SkirtBack", pelvis, {0.08f, 1.0f, -0.08f});
    // What is held goes through the fist: its upper end comes out at the thumb.
    const Vec3 grip = (wrist + armWay * gripAlongArm + Vec3(-0.012f, -0.009f, 0)) * side;
    const Vec3 edge = armWay * side;  // a blade's, and its flat side looks out of the palm
    // The columns say where the bone's own axes point: z along the edge, y along the figure's z,
    // and x at right angles to both. The cross product is taken anew for each side, because simply
    // mirroring all three columns would give a reflection, which no quaternion can express.
    const Quat along = glm::quat_cast(glm::mat3(glm::cross(Vec3(0, 0, 1), edge), {0, 0, 1}, edge));
    if (left) {
      bones.Add("equip_left", hand, grip, along);
    } else {
      bones.Add("equip_right_hand", hand, grip, along);
      bones.Add("equip_right", hand, grip, along);
    }
  }
  return bones;
}

// The skin is built from the skeleton, so `skeleton` must stay declared before `surface`: members
// are made in the order of their declaration.
Body::Body(const Looks& looks) : looks(looks), skeleton(PeopleBones(looks.woman)), surface(skeleton) {}

// Blends the two rings next to the height. For a man of normal width, 1.25 m lies between 1.29 and
// 1.20, so t is 0.44 and the width 0.186 - 0.44 * 0.020 = 0.177, plus `out`.
Hoop Body::Around(float y, float out) const {
  const std::vector<Hoop> rings = TrunkRings(looks);
  // Looks for the first ring that isn't above `y`. It stops before the closing ring of no size;
  // heights beyond the ends continue the slope of the nearest pair, so far from the trunk the
  // sizes mean little.
  size_t i = 1;
  while (i + 2 < rings.size() && rings[i].center.y > y) ++i;
  const Hoop &above = rings[i - 1], &below = rings[i];
  const float t = (above.center.y - y) / (above.center.y - below.center.y);
  // Starts as a copy so that it keeps the ring's squareness, which isn't blended.
  Hoop ring = below;
  ring.center = {0, y, glm::mix(above.center.z, below.center.z, t)};
  ring.width = glm::mix(above.width, below.width, t) + out;
  ring.front = glm::mix(above.front, below.front, t) + out;
  ring.back = glm::mix(above.back, below.back, t) + out;
  return ring;
}

// The bones are given in their order along the chain, without the "Bip01 " that Find is given.
Binding Body::Trunk() const {
  return Along(skeleton, {"Pelvis", "Spine", "Spine1", "Spine2", "Neck", "Head"}, 0.05f);
}
Binding Body::Head() const { return Fixed(skeleton.Find("Bip01 Head")); }

// Names bones of the right arm only; patches that use it are added with `both` set, which provides
// the left one.
Binding Body::Arm() const {
  return Along(skeleton, {"R Clavicle", "R UpperArm", "R Forearm", "R Hand"}, 0.045f);
}
Binding Body::Leg() const { return Along(skeleton, {"Pelvis", "R Thigh", "R Calf", "R Foot"}, 0.05f); }

Binding Body::Skirt() const {
  const int pelvis = skeleton.Find("Bip01 Pelvis");
  const std::array corners{skeleton.Find("Bip01 R SkirtFront"), skeleton.Find("Bip01 L SkirtFront"),
                           skeleton.Find("Bip01 R SkirtBack"), skeleton.Find("Bip01 L SkirtBack")};
  // Holds the bones' indices by value, so the binding doesn't refer to this Body.
  return [pelvis, corners](Vec3 place) {
    // The pelvis holds the cloth above 1.02 m, the corners take over completely at 0.86 m, and
    // between them it is shared. The four corner weights add up to `down`, so with the pelvis the
    // sum stays 1.
    const float down = SmoothStep((1.02f - place.y) / 0.16f);
    // Blends over 22 cm sideways and 24 cm in depth, so the cloth doesn't crease sharply in the
    // middle between two corners.
    const float right = SmoothStep(0.5f + place.x / 0.22f), front = SmoothStep(0.5f + place.z / 0.24f);
    return std::vector<BoneWeight>{{corners[0], down * right * front},
                                   {corners[1], down * (1 - right) * front},
                                   {corners[2], down * right * (1 - front)},
                                   {corners[3], down * (1 - right) * (1 - front)},
                                   {pelvis, 1 - down}};
  };
}

void Body::AddTrunk(const Paint& paint) {
  surface.Add({.cells = {16, 11},
               .shape = Tube(TrunkRings(looks)),
               .paint = paint,
               .bones = Trunk(),
               .pixels = {208, 168}});
}

void Body::AddArms(const Paint& paint) {
  const Vec3 top = Shoulder(looks.woman);
  const float thick = looks.stout * (looks.woman ? 0.80f : 1);
  std::vector<Hoop> rings;
  // Distances from the shoulder joint with the radius there. The first ring has no size and lies
  // inside the trunk, which closes the arm. The last is 1 cm beyond the wrist at 0.525, where the
  // hand already covers it.
  for (const auto& [along, radius] : {std::pair{-0.085f, 0.f},
                                      {-0.070f, 0.030f},
                                      {-0.020f, 0.052f},
                                      {0.045f, 0.060f},
                                      {0.13f, 0.054f},
                                      {0.20f, 0.048f},
                                      {0.27f, 0.043f},
                                      {0.33f, 0.046f},
                                      {0.40f, 0.041f},
                                      {0.47f, 0.032f},
                                      {0.535f, 0.029f}})
    rings.push_back({top + armWay * along, radius * thick, radius * thick, radius * thick});
  surface.Add({.cells = {8, 11},
               .shape = Tube(rings),
               .paint = paint,
               .bones = Arm(),
               .pixels = {72, 120},
               .both = true});
}

void Body::AddHands(const Paint& paint) {
  const Vec3 wrist = skeleton.At(skeleton.Find("Bip01 R Hand"));
  // It has length 1 and is at right angles to armWay, so `along` and `in` are independent
  // distances.
  const Vec3 inwards{-0.80f, -0.60f, 0};  // to where the palm looks
  const float size = looks.woman ? 0.86f : looks.stout;
  // Sizes grow from the wrist, so a smaller hand stays joined to its arm.
  const auto at = [&](float along, float in) { return wrist + (armWay * along + inwards * in) * size; };
  // At size 1 the skeleton's grip is 0.085 along and 0.015 in. The rings below pass behind it,
  // turn at 0.122 and come back at 0.044 in, so the fist closes around what is held.
  const auto ring = [&](float along, float in, float thick, float wide) {
    return Hoop{at(along, in), thick * size, wide * size, wide * size, 2.6f};
  };
  // The fingers bend around the grip.
  surface.Add({.cells = {8, 8},
               .shape = Tube({ring(-0.035f, 0, 0.027f, 0.030f), ring(0.02f, 0, 0.022f, 0.036f),
                              ring(0.055f, -0.004f, 0.019f, 0.045f), ring(0.090f, -0.006f, 0.017f, 0.047f),
                              ring(0.118f, 0.006f, 0.014f, 0.045f), ring(0.122f, 0.030f, 0.013f, 0.043f),
                              ring(0.102f, 0.044f, 0.012f, 0.040f), ring(0.080f, 0.040f, 0.010f, 0.036f),
                              ring(0.072f, 0.036f, 0, 0)}),
               .paint = paint,
               .bones = Fixed(skeleton.Find("Bip01 R Hand")),
               .pixels = {64, 72},
               .both = true});
  // The thumb. It starts at the front of the hand and reaches across the grip to 0.052 in, past
  // the bent fingers; rings of no size close both ends.
  surface.Add({.cells = {5, 4},
               .shape = Tube({{at(0.030f, 0.004f) + Vec3(0, 0, 0.022f) * size, 0, 0, 0},
                              {at(0.040f, 0.008f) + Vec3(0, 0, 0.034f) * size, 0.015f, 0.016f, 0.016f},
                              {at(0.062f, 0.022f) + Vec3(0, 0, 0.048f) * size, 0.013f, 0.013f, 0.013f},
                              {at(0.084f, 0.040f) + Vec3(0, 0, 0.046f) * size, 0.012f, 0.011f, 0.011f},
                              {at(0.100f, 0.052f) + Vec3(0, 0, 0.036f) * size, 0, 0, 0}}),
               .paint = paint,
               .bones = Fixed(skeleton.Find("Bip01 R Hand")),
               .pixels = {24, 24},
               .both = true});
}

void Body::AddLegs(const Paint& paint) {
  const float thick = looks.stout * (looks.woman ? 0.95f : 1);
  std::vector<Hoop> rings;
  const auto add = [&](Vec3 at, float width, float front, float back) {
    rings.push_back({at, width * thick, front * thick, back * thick});
  };
  const auto down = [](Vec3 from, Vec3 to, float t) { return glm::mix(from, to, t); };
  // Begins 6 cm above the hip joint, inside the trunk, so no gap opens where the leg joins it.
  add(hip + Vec3(-0.005f, 0.06f, 0), 0.060f, 0.070f, 0.080f);
  add(hip + Vec3(0, -0.02f, 0), 0.086f, 0.088f, 0.100f);
  add(down(hip, knee, 0.30f), 0.083f, 0.088f, 0.088f);
  add(down(hip, knee, 0.65f), 0.068f, 0.073f, 0.068f);
  add(down(hip, knee, 0.92f), 0.055f, 0.058f, 0.054f);
  add(down(knee, ankle, 0.05f), 0.053f, 0.056f, 0.052f);
  // The calf: its back is 0.066 deep, but its front only 0.046.
  add(down(knee, ankle, 0.28f), 0.053f, 0.046f, 0.066f);
  // This ring is 0.500 - 0.68 * 0.405 = 0.22 m high, so the shaft given to AddFeet must reach
  // above that to cover the leg's open end.
  add(down(knee, ankle, 0.68f), 0.038f, 0.036f, 0.044f);  // the rest is in the boots
  surface.Add({.cells = {8, 9},
               .shape = Tube(rings),
               .paint = paint,
               .bones = Leg(),
               .pixels = {72, 120},
               .both = true});
}

void Body::AddFeet(const Paint& paint, float shaft) {
  const float size = looks.woman ? 0.90f : 1;
  std::vector<Hoop> leg;
  const auto wide = [&](float y) {  // around the calf
    // Runs from 0 at the knee to 1 at the ankle. The radius is 0.066 down to t = 0.2 and has
    // shrunk to 0.050 at about 0.91.
    const float t = (knee.y - y) / (knee.y - ankle.y);
    return (0.066f - 0.016f * SmoothStep((t - 0.2f) * 1.4f)) * size * looks.stout;
  };
  // Finds the point of the shin's line at a height, so the boot follows the slant of the leg.
  // Below the ankle it goes on along the same line.
  const auto place = [](float y) { return glm::mix(ankle, knee, (y - ankle.y) / (knee.y - ankle.y)); };
  // The tube starts inside the boot, 1.2 cm below the rim, and then turns over it, which gives the
  // edge some thickness.
  leg.push_back({place(shaft - 0.012f), wide(shaft) - 0.012f, wide(shaft) - 0.012f, wide(shaft) - 0.008f});
  leg.push_back({place(shaft), wide(shaft) + 0.004f, wide(shaft) + 0.004f, wide(shaft) + 0.010f});
  for (const float t : {0.12f, 0.4f, 0.7f, 1.f}) {
    // Goes down from the shaft to 0.075 m, so the shaft must be higher than that or the rings
    // would run upwards.
    const float y = glm::mix(shaft, 0.075f, t);
    leg.push_back({place(y), wide(y), wide(y), wide(y) + 0.008f});
  }
  leg.push_back({{ankle.x, 0.03f, ankle.z}, 0.040f * size, 0.050f * size, 0.046f * size});
  surface.Add({.cells = {8, 6},
               .shape = Tube(leg),
               .paint = paint,
               .bones = Leg(),
               .pixels = {72, 72},
               .both = true});

  // The foot lies along z, so its rings stand, and their front is up.
  const auto ring = [&](float z, float width, float up) {
    // The depth below is equal to the height of the middle, 0.030, so the sole is flat on the
    // ground. Neither is multiplied by `size`, and they must change together.
    return Hoop{{ankle.x + 0.012f * SmoothStep(z * 6), 0.030f, z * size - 0.005f},
                width * size,
                up * size,
                0.030f,
                3};
  };
  std::vector<Hoop> foot{
      ring(-0.082f, 0, 0),          ring(-0.078f, 0.028f, 0.030f), ring(-0.045f, 0.042f, 0.062f),
      ring(0.010f, 0.043f, 0.072f), ring(0.065f, 0.046f, 0.046f),  ring(0.115f, 0.049f, 0.028f),
      ring(0.155f, 0.040f, 0.020f), ring(0.180f, 0.022f, 0.010f),  ring(0.184f, 0, 0)};
  // `ring` gives each ring a sole 0.030 deep, even at the ends where width and height are 0.
  // Without this, heel and toe wouldn't close to a point.
  foot.front().back = foot.back().back = 0;
  surface.Add({.cells = {8, 7},
               .shape = Tube(foot, {0, 1, 0}),
               .paint = paint,
               .bones = Along(skeleton, {"R Foot", "R Toe0"}, 0.02f),
               .pixels = {64, 64},
               .both = true});
}
