/*
 * Poses and bakes the dog's clips. A DogStance holds one moment as offsets and turns; Take makes
 * bone turns of it, trunk first and then the legs, which are worked out backwards from where the
 * paws shall be. Motion samples a function that gives a stance for each time. Waiting and running
 * compute theirs from waves and repeat, while the other clips go through timed keys by way of
 * Through. Many stances start as copies of Stands, Flinches or Lies, so a change to one of these
 * shows in several clips.
 */
#include <array>
#include <glm/gtc/constants.hpp>

#include "figure_motion.h"
#include "wild_dog.h"

namespace {

// How the dog holds itself. Places are m from where it stands, turns degrees; paws: front right, front left,
// back right, back left.
struct DogStance {
  Vec3 hips{0}, hipTurn{0}, chest{0}, head{0}, jaw{0}, tail{0};
  Vec3 frontRight{0}, frontLeft{0}, backRight{0}, backLeft{0};

  // Lets other code walk through a stance field by field; a field that is missing here is not
  // reached that way. Mirrored fills a stance by position, so it depends on the order of the
  // fields too.
  static constexpr auto Members() {
    return std::array{&DogStance::hips,       &DogStance::hipTurn,   &DogStance::chest,
                      &DogStance::head,       &DogStance::jaw,       &DogStance::tail,
                      &DogStance::frontRight, &DogStance::frontLeft, &DogStance::backRight,
                      &DogStance::backLeft};
  }
};

// Hips, chest and head are turned independently of each other: a dog on its side needs about -90
// degrees in all three, as in Lies. Spine and neck get the turn halfway between their neighbours.
void Take(Pose& pose, const Skeleton& bones, const DogStance& stance) {
  const auto find = [&](const std::string& name) { return bones.Find("Bip01 " + name); };
  const Quat hips = Turned(stance.hipTurn), chest = Turned(stance.chest), head = Turned(stance.head);
  pose.Begin(bones.At(0) + stance.hips, hips);
  pose.Set(find("Pelvis"), hips);
  pose.Set(find("Spine"), glm::slerp(hips, chest, 0.5f));
  pose.Set(find("Spine2"), chest);
  pose.Set(find("Neck"), glm::slerp(chest, head, 0.5f));
  pose.Set(find("Head"), head);
  pose.Set(find("Jaw"), head * Turned(stance.jaw));
  // Each joint adds the same turn to the one before, so the tail curls: with tail.x = -14 the
  // three stand at -14, -28 and -42 degrees from the hips.
  Quat tail = hips;
  for (const char* name : {"Tail1", "Tail2", "Tail3"})
    pose.Set(find(name), tail = tail * Turned(stance.tail));
  for (const bool left : {false, true}) {
    const std::string side = left ? "L " : "R ";
    const Vec3 front = left ? stance.frontLeft : stance.frontRight,
               back = left ? stance.backLeft : stance.backRight;
    // A lifted paw hangs; those of a dog that lies are turned with it.
    const Quat frontPaw = Euler(0, 0, stance.chest.z) * Euler(std::min(70.f, 380 * front.y), 0, 0);
    const Quat lying = Euler(0, 0, stance.hipTurn.z);
    // The heel tips as the paw rises, and less if it is ahead: 0.10 m up gives 26 degrees, and 0.5
    // m ahead takes 13 off. From about 0.18 m up the first part stays at 48.
    const Quat hock = lying * Euler(std::min(48.f, 260 * back.y) - 26 * std::clamp(back.z, -1.f, 1.f), 0, 0);
    const int arm = find(side + "UpperArm"), hand = find(side + "Hand");
    pose.Follow(arm);
    pose.Reach(arm, find(side + "Forearm"), hand, bones.At(hand) + front, {0, 0, -1}, {0, 0, -1});
    pose.Set(hand, frontPaw);
    const int thigh = find(side + "Thigh"), heel = find(side + "Hock"), foot = find(side + "Foot");
    // The stance places the sole, but thigh and calf can only bring the heel somewhere. So the
    // turned bone from heel to foot is taken off first, and the foot then ends at `sole`.
    const Vec3 sole = bones.At(foot) + back, ankle = sole - hock * (bones.At(foot) - bones.At(heel));
    pose.Follow(thigh);
    pose.Reach(thigh, find(side + "Calf"), heel, ankle, {0, 0, 1}, {0, 0, 1});
    pose.Set(heel, hock);
    pose.Set(foot, lying * Euler(std::min(40.f, 200 * back.y), 0, 0));
  }
}

constexpr float runSeconds = 0.44f;

float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

Vec3 PawAt(float phase, float duty) {
  // One round covers 0.44 s * 4.5 m/s = 1.98 m. Taking this from dogRun keeps the steps in line
  // with the speed that the clip is given.
  const Footing footing = FootingAt(phase, runSeconds * dogRun, duty, 1);
  // Half the swing makes one hump of the wave: at swing 0.5 the paw is highest, 0.13 m up.
  return {0, 0.13f * std::pow(Wave(footing.swing / 2), 1.2f), footing.ahead};
}

using Key = StanceKey<DogStance>;

Figure Motion(const Clip& clip, const std::function<DogStance(float)>& at) {
  const Skeleton bones = DogBones();
  return Bake(bones, clip, {}, [&](Pose& pose, float time) { Take(pose, bones, at(time)); });
}
// The last key ends the clip, so there must be at least one key and they must be in order of time.
// Two equal stances in a row hold the dog still between them.
template <size_t count>
Figure Through(const std::array<Key, count>& keys) {
  return Motion({keys.back().time}, [&](float time) { return At(keys, time); });
}

DogStance Stands() {
  DogStance stands;
  stands.tail.x = -14;
  stands.head.x = 4;
  return stands;
}

DogStance Flinches() {
  DogStance flinches = Stands();
  flinches.hips = {0.02f, -0.05f, -0.07f};
  flinches.chest = {10, 8, 0};
  flinches.head = {24, 18, 10};
  flinches.jaw.x = 24;
  flinches.tail.x = -14;
  return flinches;
}

// It breathes, looks around and wags.
Figure Waits() {
  constexpr float seconds = 4;
  return Motion({seconds, true}, [](float time) {
    // Each wave runs a whole number of times in the clip, the jaw 8 and the tail 6 times, so the
    // end meets the beginning without a jump.
    const float phase = time / seconds;
    DogStance s = Stands();
    s.hips.y = -0.006f + 0.004f * Wave(phase * 2);
    s.chest.x = 1.2f * Wave(phase * 2);
    // The wave times its own size keeps the sign but lingers near the middle: at 0.5 the head is
    // turned 4 degrees, not 8.
    s.head = {4 + 3 * Wave(phase * 2 + 0.2f), 16 * Wave(phase) * std::abs(Wave(phase)), 3 * Wave(phase)};
    s.jaw.x = 7 + 4 * Wave(phase * 8);
    s.tail = {-14, 9 * Wave(phase * 6), 0};
    return s;
  });
}

Figure Runs() {
  return Motion({runSeconds, true, dogRun}, [](float time) {
    // Hips and chest swing against each other: at bound = 1 they stand at 9 and -8 degrees, which
    // bends the back by 17.
    const float phase = time / runSeconds, bound = Wave(phase + 0.10f);
    const Vec3 under{0, 0, 0.07f};  // hind legs reach far ahead
    DogStance s;
    s.frontRight = PawAt(phase, 0.33f);
    s.frontLeft = PawAt(phase + 0.14f, 0.33f);
    s.backRight = PawAt(phase + 0.52f, 0.25f) + under;
    s.backLeft = PawAt(phase + 0.64f, 0.25f) + under;
    s.hips.y = -0.045f + 0.030f * Wave(phase + 0.30f);
    s.hipTurn.x = 9 * bound;
    s.chest.x = -8 * bound;
    s.head.x = 10 - 5 * bound;
    s.jaw.x = 12;
    s.tail.x = -9 + 7 * Wave(phase + 0.35f);
    return s;
  });
}

Figure Leaps() {  // and bites
  DogStance crouches = Stands(), leaps = Stands();
  crouches.hips = {0, -0.10f, -0.10f};
  crouches.hipTurn.x = -4;
  crouches.chest.x = 8;
  crouches.head.x = -6;
  crouches.jaw.x = 20;
  leaps.hips = {0, 0.02f, 0.34f};
  leaps.hipTurn.x = -14;
  leaps.chest.x = -24;
  leaps.head.x = -10;
  leaps.jaw.x = 42;
  leaps.tail.x = 12;
  leaps.frontRight = {0, 0.26f, 0.52f};
  leaps.frontLeft = {0, 0.22f, 0.48f};
  leaps.backRight = leaps.backLeft = {0, 0.05f, 0.16f};
  // Copied from the leap, so that what is not set here, such as the raised tail, stays. The jaw
  // snaps from 42 to 2 degrees between 0.40 and 0.50 s; whoever moves these keys must look at
  // dogBite too.
  DogStance bites = leaps;
  bites.hips = {0, -0.04f, 0.32f};
  bites.hipTurn.x = 0;
  bites.chest.x = 4;
  bites.head = {14, 0, 14};
  bites.jaw.x = 2;
  bites.frontRight = {0, 0, 0.34f};
  bites.frontLeft = {0, 0, 0.30f};
  bites.backRight = bites.backLeft = {0, 0, 0.20f};
  return Through(std::array{Key{0, Stands()}, Key{0.24f, crouches}, Key{0.40f, leaps}, Key{0.50f, bites},
                            Key{0.62f, bites}, Key{0.95f, Stands()}});
}

Figure IsHit() {
  return Through(
      std::array{Key{0, Stands()}, Key{0.09f, Flinches()}, Key{0.18f, Flinches()}, Key{0.48f, Stands()}});
}

DogStance Lies() {  // on its right side
  DogStance lies = Stands();
  lies.hips = {0.26f, -0.455f, 0};
  lies.hipTurn.z = -86;
  lies.chest.z = -88;
  lies.head = {8, 0, -92};
  lies.jaw.x = 14;
  lies.tail = {0, 6, 0};
  // Paws are still measured from where they stand. The left ones lie on top, hence 0.06 m higher
  // than the right ones.
  lies.frontRight = {-0.36f, -0.03f, 0.16f};
  lies.frontLeft = {-0.14f, 0.03f, 0.04f};
  lies.backRight = {-0.36f, 0.00f, 0.10f};
  lies.backLeft = {-0.14f, 0.06f, -0.04f};
  return lies;
}

DogStance Mirrored(const DogStance& stance) {
  // A mirror turns x around for places, but y and z for turns; the paws change sides as well. Hips
  // at x = 0.26 that are rolled by -86 become -0.26 and 86.
  constexpr Vec3 place{-1, 1, 1}, turn{1, -1, -1};
  return {stance.hips * place,      stance.hipTurn * turn,     stance.chest * turn,
          stance.head * turn,       stance.jaw * turn,         stance.tail * turn,
          stance.frontLeft * place, stance.frontRight * place, stance.backLeft * place,
          stance.backRight * place};
}

Figure Dies(bool onLeft) {
  DogStance sinks = Flinches();
  sinks.hips = {0.05f, -0.20f, -0.02f};
  sinks.hipTurn.z = sinks.chest.z = -22;
  std::array keys{Key{0, Stands()}, Key{0.14f, Flinches()}, Key{0.45f, sinks}, Key{0.85f, Lies()},
                  Key{1.4f, Lies()}};
  // Stands has neither offsets nor sideways turns, so its mirrored form is the same and both
  // deaths begin alike.
  if (onLeft)
    for (Key& key : keys) key.stance = Mirrored(key.stance);
  return Through(keys);
}

Figure IsThrown() {  // tumbles through the air, and lands on its side
  DogStance flies = Flinches();
  flies.hips = {0.04f, 0.34f, 0};
  flies.hipTurn = {-34, 0, -36};
  flies.chest = {-44, 0, -40};
  flies.head = {-30, 10, -30};
  flies.jaw.x = 34;
  flies.tail = {24, 8, 0};
  flies.frontRight = {-0.10f, 0.50f, 0.34f};
  flies.frontLeft = {0.06f, 0.58f, 0.26f};
  flies.backRight = {-0.08f, 0.26f, 0.30f};
  flies.backLeft = {0.06f, 0.36f, 0.22f};
  // It bounces up by 6 cm once and then lies still. The clip ends in Lies, where GetsUp begins, so
  // the two can follow each other without a jump.
  DogStance slides = Lies();
  slides.hips.y += 0.06f;
  slides.head.x = -16;
  return Through(std::array{Key{0, Stands()}, Key{0.06f, Flinches()}, Key{0.26f, flies}, Key{0.50f, Lies()},
                            Key{0.60f, slides}, Key{0.72f, Lies()}, Key{0.95f, Lies()}});
}

Figure GetsUp() {
  DogStance rolls = Stands(), shakes = Stands();
  rolls.hips = {0.06f, -0.24f, 0};
  rolls.hipTurn.z = -14;
  rolls.chest = {-6, 0, -10};
  rolls.head = {14, -10, -6};
  shakes.hips.y = -0.02f;
  shakes.chest.z = 9;
  shakes.head = {10, 0, 22};
  DogStance back = shakes;
  back.chest.z = -9;
  back.head.z = -22;
  return Through(std::array{Key{0, Lies()}, Key{0.34f, rolls}, Key{0.58f, Stands()}, Key{0.68f, shakes},
                            Key{0.78f, back}, Key{0.88f, shakes}, Key{1.0f, Stands()}});
}

}  // namespace

DogClips WildDogClips() {
  // These must be in the order of the fields of DogClips. All are Figures, so the compiler does
  // not notice two that are swapped.
  return {Waits(), Runs(), Leaps(), IsHit(), Dies(false), IsThrown(), GetsUp(), Dies(true)};
}
