/*
 * Bakes the horse's five motions, each from a function that gives a stance for a moment in time.
 * Standing and galloping work their stances out from sines, while the other three go through keyed
 * stances. Either way Motion hands the stance to Take, which sets the trunk, neck, head and tail
 * and then bends the legs to reach their hooves. The legs come last because they hang on a trunk
 * that is already posed.
 */
#include <array>
#include <glm/gtc/constants.hpp>

#include "horse.h"

namespace {

// How the horse holds itself. Places are m from where it stands, turns degrees; hooves: front right, front
// left, back right, back left.
struct HorseStance {
  // Chest, neck and head turns are not added to the hips' turn, so a horse on its side needs about
  // -90 in each. Negative x lifts the front, as in rearing.
  Vec3 hips{0}, hipTurn{0}, chest{0}, neck{0}, head{0}, tail{0};
  Vec3 frontRight{0}, frontLeft{0}, backRight{0}, backLeft{0};

  static constexpr auto Members() {
    return std::array{&HorseStance::hips,       &HorseStance::hipTurn,   &HorseStance::chest,
                      &HorseStance::neck,       &HorseStance::head,      &HorseStance::tail,
                      &HorseStance::frontRight, &HorseStance::frontLeft, &HorseStance::backRight,
                      &HorseStance::backLeft};
  }
};

// A lifted hoof hangs back.
float Hangs(Vec3 hoof, float most) { return std::min(most, 330 * std::max(hoof.y, 0.f)); }

// Reads the turn of Spine2 from the pose, so Take must set the chest first.
void TakeFrontLeg(Pose& pose, const Skeleton& bones, const std::string& side, Vec3 hoof, Quat lying) {
  const auto find = [&](const char* name) { return bones.Find("Bip01 " + side + name); };
  const int shoulder = find("Clavicle"), elbow = find("UpperArm"), hand = find("Hand");
  const Quat chest = pose.Turn(bones.Find("Bip01 Spine2"));
  pose.Set(shoulder,
           chest * Euler(-30 * std::clamp(hoof.z / 0.5f, -1.f, 1.f) - 20 * std::max(hoof.y, 0.f), 0, 0));
  pose.Follow(elbow);
  // The hoof is measured from its place at rest, not from the body, so it stays planted while the
  // hips and chest move.
  pose.Reach(elbow, find("Forearm"), hand, bones.At(hand) + hoof, lying * Vec3(0, 0, 1), {0, 0, 1});
  // The hand hangs its full 62 degrees from about 0.19 m of lift, the finger its 85 from about
  // 0.26 m.
  pose.Set(hand, lying * Euler(Hangs(hoof, 62), 0, 0));
  pose.Set(find("Finger0"), lying * Euler(Hangs(hoof, 85), 0, 0));
}

void TakeHindLeg(Pose& pose, const Skeleton& bones, const std::string& side, Vec3 hoof, Quat lying) {
  const auto find = [&](const char* name) { return bones.Find("Bip01 " + side + name); };
  const int thigh = find("Thigh"), hock = find("Hock"), foot = find("Foot");
  // A hoof at y 0.045, z 0.05 gives 7.65 - 1.5 = 6.15 degrees; the lift's share stops growing at
  // about 0.27 m.
  const Quat cannon = lying * Euler(std::min(46.f, 170 * hoof.y) - 30 * std::clamp(hoof.z, -1.f, 1.f), 0, 0);
  const Vec3 ankle = bones.At(foot) + hoof;
  pose.Follow(thigh);
  // The cannon's turn is chosen first, so the hock's place follows back from the ankle, and thigh
  // and calf need only reach that.
  pose.Reach(thigh, find("Calf"), hock, ankle - cannon * (bones.At(foot) - bones.At(hock)),
             lying * Vec3(0, 0, 1), {0, 0, 1});
  pose.Set(hock, cannon);
  pose.Set(foot, lying * Euler(Hangs(hoof, 55), 0, 0));
  pose.Set(find("Toe0"), lying * Euler(Hangs(hoof, 78), 0, 0));
}

void Take(Pose& pose, const Skeleton& bones, const HorseStance& stance) {
  const auto find = [&](const char* name) { return bones.Find(std::string("Bip01 ") + name); };
  const Quat hips = Turned(stance.hipTurn), chest = Turned(stance.chest), neck = Turned(stance.neck);
  pose.Begin(bones.At(0) + stance.hips, hips);
  pose.Set(find("Pelvis"), hips);
  const Quat back = glm::slerp(hips, chest, 0.5f);
  pose.Set(find("Spine"), back);
  // Who rides keeps upright when it rears or gallops.
  const Vec3 turn = (stance.hipTurn + stance.chest) / 2.f;
  // Only the pitch is cut: at -30 and -36 the saddle tips -19.8 instead of -33, while a fall's
  // roll is kept whole.
  pose.Set(bones.Find("saddle"), Turned(turn * Vec3(0.6f, 1, 1)));
  pose.Set(find("Spine2"), chest);
  pose.Set(find("Neck"), glm::slerp(chest, neck, 0.55f));
  pose.Set(find("Neck2"), neck);
  pose.Set(find("Head"), Turned(stance.head));
  // Its root is lifted, and its end hangs down again.
  Quat tail = hips;
  // Each part turns on from the one before: a pitch of 34 adds up to 34, 51, 47.6 and 30.6
  // degrees.
  for (const auto& [name, part] :
       {std::pair{"Tail1", 1.f}, {"Tail2", 0.5f}, {"Tail3", -0.1f}, {"Tail4", -0.5f}})
    pose.Set(find(name), tail = tail * Turned(stance.tail * Vec3(part, 0.4f, 0)));
  // Only roll is passed on, so hooves stay level when the body pitches but lie over with it when
  // it falls.
  const Quat frontLying = Euler(0, 0, stance.chest.z), backLying = Euler(0, 0, stance.hipTurn.z);
  TakeFrontLeg(pose, bones, "R ", stance.frontRight, frontLying);
  TakeFrontLeg(pose, bones, "L ", stance.frontLeft, frontLying);
  TakeHindLeg(pose, bones, "R ", stance.backRight, backLying);
  TakeHindLeg(pose, bones, "L ", stance.backLeft, backLying);
}

float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

using Key = StanceKey<HorseStance>;

Figure Motion(const Clip& clip, const std::function<HorseStance(float)>& at) {
  const Skeleton bones = HorseBones();
  return Bake(bones, clip, {}, [&](Pose& pose, float time) { Take(pose, bones, at(time)); });
}
template <size_t count>
Figure Through(const std::array<Key, count>& keys) {
  // The last key sets the clip's length, so there must be at least one and the latest must come
  // last.
  return Motion({keys.back().time}, [&](float time) { return At(keys, time); });
}

// It rests a hind leg, looks around and nods, and its tail keeps off the flies.
Figure Waits() {
  // Each wave below runs a whole number of times in these seconds, so the end meets the start.
  constexpr float seconds = 6;
  return Motion({seconds, true}, [](float time) {
    const float phase = time / seconds, breath = Wave(phase * 2);
    const float nod = std::pow(std::max(0.f, Wave(phase + 0.45f)), 3.f) * Wave(phase * 6);
    // The sign is put back by hand, since a negative number to the power 0.7 is not a number.
    const float looks = std::pow(std::abs(Wave(phase)), 0.7f) * (Wave(phase) > 0 ? 1.f : -1.f);
    HorseStance s;
    s.hips = {0.012f, -0.012f + 0.003f * breath, 0};
    s.hipTurn = {0, 0, -2.2f};
    s.chest = {0.5f * breath, 0, 0};
    s.neck = {5 + 2.5f * Wave(phase + 0.1f) + 6 * nod, 11 * looks, 0};
    s.head = {2 + 3 * Wave(phase + 0.2f) + 10 * nod, 20 * looks, 3 * looks};
    // The second wave lets the tail swish only from 0.6 to 3.6 s.
    s.tail = {5, 34 * Wave(phase * 3) * std::max(0.f, Wave(phase - 0.1f)), 0};
    s.backLeft = {0.01f, 0.045f, 0.05f};
    return s;
  });
}

Vec3 HoofAt(float phase) {
  constexpr float duty = 0.27f;
  const Footing footing = FootingAt(phase, gallop * gallopSeconds, duty, 1);
  // Half a wave over a swing from 0 to 1 lifts the hoof from 0 to 0.24 m and back.
  return {0, 0.24f * Wave(footing.swing / 2), footing.ahead};
}

Figure Runs() {
  return Motion({gallopSeconds, true, gallop}, [](float time) {
    const float phase = time / gallopSeconds;
    HorseStance s;
    s.backRight = HoofAt(phase) + Vec3(0, 0, 0.10f);
    // Taking 0.13 off the phase makes this hoof follow 0.07 s after the first; phases therefore go
    // below zero.
    s.backLeft = HoofAt(phase - 0.13f) + Vec3(0, 0, 0.10f);
    s.frontLeft = HoofAt(phase - 0.32f);
    s.frontRight = HoofAt(phase - 0.45f);
    const float bows = Wave(phase - 0.27f);  // while the forelegs carry
    s.hips = {0, -0.055f + 0.045f * Wave(phase + 0.37f), 0};
    s.hipTurn.x = 5.5f * bows;
    s.chest.x = -1 + 5 * Wave(phase - 0.31f);
    s.neck.x = 20 - 7 * Wave(phase - 0.33f);
    s.head.x = 4 - 6 * Wave(phase - 0.40f);
    s.tail = {34 + 7 * Wave(phase - 0.2f), 4 * Wave(phase), 0};
    return s;
  });
}

Figure Stamps() {  // and tosses its head
  HorseStance lifts, stamps;
  lifts.hips = {0, -0.02f, -0.03f};
  lifts.chest.x = -4;
  lifts.neck.x = -12;
  lifts.head.x = 18;
  lifts.frontRight = {0, 0.26f, 0.16f};
  stamps.hips = {0, -0.03f, 0.03f};
  stamps.chest.x = 3;
  stamps.neck.x = 16;
  stamps.head.x = 10;
  stamps.frontRight = {0, 0, 0.12f};
  return Through(
      std::array{Key{0, {}}, Key{0.20f, lifts}, Key{0.36f, stamps}, Key{0.48f, stamps}, Key{0.76f, {}}});
}

// It rears, and strikes with both forelegs.
Figure Rears() {
  HorseStance gathers, up, strikes, lands;
  gathers.hips = {0, -0.10f, 0.06f};
  gathers.hipTurn.x = -6;
  gathers.chest.x = -10;
  gathers.neck.x = -6;
  gathers.head.x = 16;
  gathers.backRight.z = gathers.backLeft.z = 0.14f;
  // Copies what gathers holds by now, so the hind hooves stay planted at z 0.14 through the whole
  // rearing.
  up = gathers;
  up.hips = {0, -0.07f, 0.16f};
  up.hipTurn.x = -30;
  up.chest.x = -36;
  up.neck.x = -30;
  up.head.x = 4;
  up.tail.x = 20;
  up.frontRight = {0, 0.86f, 0.02f};
  up.frontLeft = {0, 0.76f, -0.10f};
  strikes = up;
  strikes.frontRight = {0, 0.74f, 0.40f};
  strikes.frontLeft = {0, 0.84f, 0.22f};
  lands = gathers;
  lands.hips = {0, -0.05f, 0.05f};
  lands.hipTurn.x = 4;
  lands.chest.x = 5;
  lands.neck.x = 14;
  lands.frontRight.z = 0.14f;
  // The times before the last are fixed, so rearSeconds must stay above 0.76.
  return Through(std::array{Key{0, {}}, Key{0.16f, gathers}, Key{0.42f, up}, Key{0.54f, strikes},
                            Key{0.76f, lands}, Key{rearSeconds, {}}});
}

Figure Dies() {  // its forelegs give way, and it falls on its side
  HorseStance sinks, lies;
  sinks.hips = {0.10f, -0.30f, 0};
  sinks.hipTurn = {10, 0, -14};
  sinks.chest = {16, 0, -20};
  sinks.neck = {30, 0, -16};
  sinks.head = {34, 0, -10};
  sinks.frontRight = {0.05f, 0.05f, -0.30f};
  sinks.frontLeft = {0.05f, 0.10f, -0.24f};
  lies.hips = {0.42f, -0.86f, 0};
  lies.hipTurn.z = lies.chest.z = -86;
  lies.neck = {0, 16, -92};
  lies.head = {0, 8, -94};
  // Hooves don't follow the trunk's roll, so they are moved by hand to the side where the legs now
  // point.
  lies.frontRight = {-0.78f, -0.02f, 0.10f};
  lies.frontLeft = {-0.44f, 0.06f, -0.06f};
  lies.backRight = {-0.78f, -0.02f, 0.06f};
  lies.backLeft = {-0.44f, 0.08f, -0.10f};
  HorseStance bounces = lies;
  bounces.neck.z += 7;
  bounces.head.z += 10;
  // The two equal last keys keep the body still from 1.3 to 2 s.
  return Through(std::array{Key{0, {}}, Key{0.45f, sinks}, Key{1.0f, lies}, Key{1.14f, bounces},
                            Key{1.3f, lies}, Key{2.0f, lies}});
}

}  // namespace

// Filled by position, so the order must match the fields of HorseMotions.
HorseMotions HorseClips() { return {Waits(), Runs(), Stamps(), Rears(), Dies()}; }
