/*
 * Turns a Stance, given as places and angles, into turns of named bones. Motion hands Bake a
 * callback that asks `at` for the stance of a moment and lets a Person write it into the pose. The
 * trunk goes first, since the arms are placed from the chest, and the skirt last, since it is
 * measured from the legs. The pose is what these steps share: later ones read back what earlier
 * ones set.
 */
#include "people_motion.h"

namespace {

constexpr float heelBehind = 0.06f, ballAhead = 0.125f;  // of the ankle, m
constexpr float mostSpread = 22;                         // of a skirt, degrees

class Person {
 public:
  Person(const Skeleton& bones, Pose& pose) : bones(bones), pose(pose) {}
  void Take(const Stance& stance) {
    TakeTrunk(stance);
    for (const bool left : {false, true}) {
      TakeArm(stance, left);
      TakeLeg(stance, left);
    }
    TakeSkirt();
  }

 private:
  int Find(const std::string& name) const { return bones.Find("Bip01 " + name); }

  void TakeTrunk(const Stance& stance) {
    const Quat hips = Turned(stance.hipTurn), chest = Turned(stance.chest), head = Turned(stance.head);
    pose.Begin(bones.At(0) + stance.hips, hips);
    pose.Set(Find("Pelvis"), hips);
    // With the hips at zero and the chest bowed by 20 degrees, the three spine bones get 7, 15 and
    // 20.
    pose.Set(Find("Spine"), glm::slerp(hips, chest, 0.35f));
    pose.Set(Find("Spine1"), glm::slerp(hips, chest, 0.75f));
    pose.Set(Find("Spine2"), chest);
    pose.Set(Find("Neck"), glm::slerp(chest, head, 0.45f));
    pose.Set(Find("Head"), head);
  }

  void TakeArm(const Stance& stance, bool left) {
    const std::string side = left ? "L " : "R ";
    const int collar = Find(side + "Clavicle"), upper = Find(side + "UpperArm");
    const int lower = Find(side + "Forearm"), hand = Find(side + "Hand");
    const Quat chest = pose.Turn(Find("Spine2"));
    const Vec3 wanted = left ? stance.leftHand : stance.rightHand;
    // Shoulders rise with hands that are raised.
    const float lift = 22 * SmoothStep((wanted.y + 0.35f) / 0.8f), ahead = 16 * SmoothStep(wanted.z / 0.6f);
    pose.Set(collar, chest * Euler(0, left ? ahead : -ahead, left ? -lift : lift));
    pose.Follow(upper);
    const Vec3 elbow = stance.elbows * Vec3(left ? -1 : 1, 1, 1);
    // The target is counted from the shoulder in the frame of the chest, so the collar must be set
    // before its place is read, and hands swing along with the chest.
    pose.Reach(upper, lower, hand, pose.Place(upper) + chest * wanted, chest * elbow, {0, 0, -1});

    const Vec3 held = left ? stance.leftHeld : stance.rightHeld;
    const Quat arm = pose.Turn(lower);
    // Exactly zero means that no direction was asked for: the hand then goes on straight from the
    // forearm.
    if (held == Vec3(0)) return pose.Set(hand, arm);
    const Vec3 rest = bones.At(hand) - bones.At(lower);
    const Quat turn = TurnBetween({0, 0, 1}, rest, chest * held, arm * rest);
    // The forearm takes half of what the hand turns around it.
    const Vec3 along = Normalized(rest);
    const Quat off = glm::inverse(arm) * turn;
    // Keeps the part of the turn that goes around the forearm, by projecting the axis on it. A
    // half turn across the forearm leaves nothing to normalize, hence the check below.
    Quat twist(off.w, along * glm::dot(Vec3(off.x, off.y, off.z), along));
    twist = glm::dot(twist, twist) > 1e-6f ? glm::normalize(twist) : noRotation;
    if (twist.w < 0) twist = -twist;
    // Turning the forearm around its own length leaves the wrist in place, so the reach found
    // above still holds.
    pose.Set(lower, arm * glm::slerp(noRotation, twist, 0.5f));
    pose.Set(hand, turn);
  }

  void TakeLeg(const Stance& stance, bool left) {
    const std::string side = left ? "L " : "R ";
    const int upper = Find(side + "Thigh"), lower = Find(side + "Calf"), foot = Find(side + "Foot");
    const Vec3 moved = left ? stance.leftFoot : stance.rightFoot,
               sole = left ? stance.leftSole : stance.rightSole;
    const Quat turn = Turned(sole), flat = Euler(0, sole.y, 0);
    // It rolls over the heel or over the ball.
    const Vec3 pivot{0, -bones.At(foot).y, sole.x > 0 ? ballAhead : -heelBehind};
    // Keeps the pivot of the sole where a flat foot has it. With the ankle 0.10 m up, a heel
    // lifted by 30 degrees moves the ankle about 0.05 m up and 0.07 m ahead.
    const Vec3 ankle = bones.At(foot) + moved + flat * pivot - turn * pivot;
    pose.Follow(upper);
    pose.Reach(upper, lower, foot, ankle, flat * (stance.knees * Vec3(left ? -1 : 1, 1, 1)), {0, 0, 1});
    pose.Set(foot, turn);
    const float onGround = 1 - SmoothStep(moved.y / 0.06f);
    // On the ground the toes stay flat under a lifted heel; from 0.06 m up they follow the foot.
    pose.Set(Find(side + "Toe0"), sole.x > 0 ? glm::slerp(turn, flat, onGround) : turn);
  }

  // How far a leg reaches ahead, behind and aside, in degrees as the hips see it.
  struct Reach {
    float ahead, behind, aside;
  };
  // A leg that hangs straight down gives 0. Thigh and foot are both measured, as a bent knee can
  // be far ahead of its foot.
  Reach LegReach(const std::string& side) const {
    const Quat toHips = glm::inverse(pose.Turn(Find("Pelvis")));
    const Vec3 hip = pose.Place(Find(side + "Thigh"));
    const Vec3 thigh = Normalized(toHips * (pose.Place(Find(side + "Calf")) - hip));
    const Vec3 leg = Normalized(toHips * (pose.Place(Find(side + "Foot")) - hip));
    const float knee = std::atan2(thigh.z, -thigh.y), heel = std::atan2(leg.z, -leg.y);
    return {glm::degrees(std::max(knee, heel)), glm::degrees(std::min(knee, heel)),
            glm::degrees(std::asin(thigh.x))};
  }

  // A skirt gives way to the legs: each of its corners to the leg there, and a little to the other one. Aside
  // it falls over a leg that is spread far, as a rider's, instead of standing out.
  void TakeSkirt() {
    const Quat hips = pose.Turn(Find("Pelvis"));
    const std::array reaches{LegReach("R "), LegReach("L ")};
    for (const bool left : {false, true}) {
      const Reach &own = reaches[left], &other = reaches[!left];
      // A leg 25 degrees behind, with the other 30 ahead, gives max(-25, 12, -6) * 0.94, about 11
      // degrees.
      const float ahead = std::max({own.ahead, 0.4f * other.ahead, -6.f}) * 0.94f;
      const float behind = std::min({own.behind, 0.4f * other.behind, 6.f}) * 0.94f;
      const float aside = std::clamp(own.aside, -mostSpread, mostSpread);
      const std::string side = left ? "L " : "R ";
      pose.Set(Find(side + "SkirtFront"), hips * Euler(-ahead, 0, aside));
      pose.Set(Find(side + "SkirtBack"), hips * Euler(-behind, 0, aside));
    }
  }

  const Skeleton& bones;
  Pose& pose;
};

}  // namespace

Figure Motion(const Skeleton& bones, const Clip& clip, const std::function<Stance(float)>& at) {
  return Bake(bones, clip, {{bones, "Bip01 Ponytail", 2, 60}, {bones, "Bip01 Cape", 3, 6, 0.165f}},
              [&](Pose& pose, float time) { Person(bones, pose).Take(at(time)); });
}
