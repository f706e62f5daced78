/*
 * Works out the dragon's four motions without any recorded data. A motion is a function from time
 * to a DragonStance, which is a few shifts and angles. Take spreads one stance over the bones, and
 * Motion has Bake do so along the clip. Waiting and flying get their stances from sine waves that
 * close into a loop, while roaring and dying pass through timed key stances.
 */
#include <array>
#include <glm/gtc/constants.hpp>

#include "dragon.h"
#include "figure_motion.h"

namespace {

// How the dragon holds itself. Places are m, turns degrees.
struct DragonStance {
  Vec3 hips{0}, hipTurn{0}, chest{0}, neck{0}, head{0}, jaw{0}, tail{0};
  Vec3 wing{0};  // up, back, and how far its fingers fold
  Vec3 legs{0};  // how far they are drawn in: front, back

  // A new field has to be added here by hand, as the compiler does not notice one that is left
  // out.
  static constexpr auto Members() {
    return std::array{&DragonStance::hips, &DragonStance::hipTurn, &DragonStance::chest,
                      &DragonStance::neck, &DragonStance::head,    &DragonStance::jaw,
                      &DragonStance::tail, &DragonStance::wing,    &DragonStance::legs};
  }
};

// Hips, chest, neck and head each have a turn of their own, not one on top of the part before.
// Jaw, tail, wings and legs are multiplied onto the part that they hang on.
void Take(Pose& pose, const Skeleton& bones, const DragonStance& stance) {
  const auto set = [&](const std::string& name, Quat turn) { pose.Set(bones.Find("Bip01 " + name), turn); };
  const Quat hips = Turned(stance.hipTurn), chest = Turned(stance.chest), neck = Turned(stance.neck),
             head = Turned(stance.head);
  pose.Begin(bones.At(0) + stance.hips, hips);
  set("Pelvis", hips);
  set("Spine", glm::slerp(hips, chest, 0.5f));
  // The saddle takes half of the chest's x turn, so that the rider rocks less: a chest at -4
  // degrees tilts it by -2.
  pose.Set(bones.Find("saddle"), Turned(stance.chest * Vec3(0.5f, 1, 1)));
  set("Spine2", chest);
  set("Neck", glm::slerp(chest, neck, 0.6f));
  set("Neck2", neck);
  set("Head", head);
  set("Jaw", head * Turned(stance.jaw));
  Quat tail = hips;
  // The turn grows from bone to bone: with tail.x at 2, Tail4 stands 8 degrees from the hips.
  for (const char* name : {"Tail1", "Tail2", "Tail3", "Tail4"}) set(name, tail = tail * Turned(stance.tail));
  for (const bool left : {false, true}) {
    const std::string side = left ? "L " : "R ";
    const float out = left ? -1 : 1;
    const auto [up, back, fold] = std::array{stance.wing.x, stance.wing.y, stance.wing.z};
    // Each wing bone adds to the one before. With up at 28 and neither back nor fold, the three
    // stand 28, 39.2 and 53.2 degrees from the chest.
    const Quat arm = chest * Euler(0, out * back, out * up),
               lower = arm * Euler(0, out * fold, out * 0.4f * up);
    set(side + "Wing1", arm);
    set(side + "Wing2", lower);
    set(side + "Wing3", lower * Euler(0, out * fold, out * 0.5f * up));
    // The lower bones start from the upper one, not from each other: at 46 the upper arm turns 46
    // degrees, the forearm -18.4 and the hand 59.8.
    const Quat front = chest * Euler(stance.legs.x, 0, 0), hind = hips * Euler(stance.legs.y, 0, 0);
    set(side + "UpperArm", front);
    set(side + "Forearm", front * Euler(-1.4f * stance.legs.x, 0, 0));
    set(side + "Hand", front * Euler(0.3f * stance.legs.x, 0, 0));
    set(side + "Thigh", hind);
    set(side + "Calf", hind * Euler(0.5f * stance.legs.y, 0, 0));
    set(side + "Hock", hind * Euler(0.2f * stance.legs.y, 0, 0));
    set(side + "Foot", hind * Euler(0.9f * stance.legs.y, 0, 0));
  }
}

float Wave(float phase) { return std::sin(phase * glm::two_pi<float>()); }

Figure Motion(const Clip& clip, const std::function<DragonStance(float)>& at) {
  const Skeleton bones = DragonBones();
  return Bake(bones, clip, {}, [&](Pose& pose, float time) { Take(pose, bones, at(time)); });
}

DragonStance Stands() {
  DragonStance stands;
  stands.wing = {16, 34, 14};
  stands.tail = {2, 0, 0};
  return stands;
}

// It breathes, looks around, and its tail swings.
Figure Waits() {
  constexpr float seconds = 6;
  return Motion({seconds, true}, [](float time) {
    // The waves run one, two or four times in a clip, always a whole number, so the last picture
    // meets the first.
    const float phase = time / seconds, breath = Wave(phase * 2);
    DragonStance s = Stands();
    s.chest.x = 0.8f * breath;
    s.neck = {3 + 3 * Wave(phase * 2 + 0.1f), 12 * Wave(phase), 0};
    s.head = {4 + 4 * Wave(phase * 2 + 0.25f), 22 * Wave(phase + 0.04f), 4 * Wave(phase)};
    s.jaw.x = 3 + 3 * Wave(phase * 4);
    s.tail = {2 + 1.5f * breath, 8 * Wave(phase * 2 + 0.3f), 0};
    s.wing += Vec3(3, 2, 3) * Wave(phase * 2 + 0.15f);
    return s;
  });
}

Figure Flies() {
  constexpr float seconds = 0.9f;
  return Motion({seconds, true, dragonFlight}, [](float time) {
    const float phase = time / seconds, beat = Wave(phase);
    DragonStance s;
    // The body is highest, 0.49, at phase 0 and lowest, 0.35, at phase 0.5, halfway through the
    // downstroke.
    s.hips = {0, 0.42f - 0.07f * Wave(phase - 0.25f), 0};
    s.hipTurn.x = 5;
    s.chest.x = 3 + 2 * beat;
    s.neck.x = 26 - 3 * beat;
    s.head.x = 10 - 2 * beat;
    s.tail = {-3 + 3 * Wave(phase - 0.3f), 2 * Wave(phase), 0};
    s.wing = {-6 + 34 * beat, 4 - 10 * Wave(phase + 0.25f), 6 + 8 * Wave(phase + 0.2f)};
    s.legs = {46, 44, 0};
    return s;
  });
}

using Key = StanceKey<DragonStance>;
template <size_t count>
Figure Through(const std::array<Key, count>& keys) {
  // The last key's time is also the length of the clip, so keys must not be empty.
  return Motion({keys.back().time}, [&](float time) { return At(keys, time); });
}

Figure Roars() {  // with open wings
  DragonStance draws = Stands(), roars = Stands();
  draws.chest.x = -4;
  draws.neck.x = -14;
  draws.head.x = -6;
  draws.wing = {30, 20, 8};
  roars.chest.x = 3;
  roars.neck.x = 24;
  roars.head.x = 8;
  roars.jaw.x = 34;
  roars.wing = {8, -6, -4};
  // Two equal keys in a row hold the stance: the mouth stays open from 0.46 s to 0.72 s.
  return Through(std::array{Key{0, Stands()}, Key{0.28f, draws}, Key{0.46f, roars}, Key{0.72f, roars},
                            Key{1.1f, Stands()}});
}

Figure Dies() {  // it sinks down, and its wings cover the ground
  DragonStance sinks = Stands(), lies = Stands();
  sinks.hips = {0, -0.45f, 0};
  sinks.neck.x = 30;
  sinks.head.x = 30;
  // The legs fold while the hips sink; straight ones would push the feet down just as far.
  sinks.legs = {40, 40, 0};
  sinks.wing = {-4, 20, 6};
  lies.hips = {0, -0.76f, 0};
  lies.neck = {62, 10, 0};
  lies.head = {24, 16, 20};
  lies.legs = {84, 76, 0};
  lies.wing = {-20, 18, 4};
  lies.tail = {4, 7, 0};
  return Through(std::array{Key{0, Stands()}, Key{0.5f, sinks}, Key{1.1f, lies}, Key{1.8f, lies}});
}

}  // namespace

// The order must be that of the fields in DragonMotions. All are figures, so the compiler would
// not notice a swap.
DragonMotions DragonClips() { return {Waits(), Flies(), Roars(), Dies()}; }
