#include "people_motion.h"

#include <algorithm>
#include <array>
#include <glm/gtc/constants.hpp>

namespace {

constexpr float keysPerSecond = 30;
constexpr float heelBehind = 0.06f, ballAhead = 0.125f;  // of the ankle, m

constexpr std::array members{&Stance::hips,      &Stance::hipTurn,   &Stance::chest,     &Stance::head,
                             &Stance::rightHand, &Stance::rightHeld, &Stance::leftHand,  &Stance::leftHeld,
                             &Stance::elbows,    &Stance::rightFoot, &Stance::rightSole, &Stance::leftFoot,
                             &Stance::leftSole};
static_assert(sizeof(Stance) == members.size() * sizeof(Vec3));

Quat Turn(Vec3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }

// The turn that brings one pair of directions to another; the first of each pair fits exactly.
Quat Between(Vec3 from, Vec3 fromSide, Vec3 to, Vec3 toSide) {
  const auto frame = [](Vec3 along, Vec3 side) {
    const Vec3 x = Normalized(along), z = Normalized(glm::cross(x, side));
    return glm::mat3(x, glm::cross(z, x), z);
  };
  return glm::quat_cast(frame(to, toSide) * glm::transpose(frame(from, fromSide)));
}

class Poser {
 public:
  Poser(const Skeleton& bones)
      : bones(bones), places(bones.Bones().size()), turns(bones.Bones().size(), noRotation) {}

  void Take(const Stance& stance) {
    TakeTrunk(stance);
    for (const bool left : {false, true}) {
      TakeArm(stance, left);
      TakeLeg(stance, left);
    }
    for (size_t i = 0; i < turns.size(); ++i)
      if (!taken[i]) Follow(static_cast<int>(i));
  }

  FigureKey Key(int bone, float time) const {
    const FigureBone& each = bones.Bones()[static_cast<size_t>(bone)];
    if (each.parent < 0) return {time, places[0], turns[0]};
    return {time, each.position,
            glm::normalize(glm::inverse(turns[size_t(each.parent)]) * turns[size_t(bone)])};
  }

  Vec3 Place(int bone) const { return places[static_cast<size_t>(bone)]; }
  Quat TurnOf(int bone) const { return turns[static_cast<size_t>(bone)]; }
  void Set(int bone, Quat turn) {
    const auto i = static_cast<size_t>(bone);
    Follow(bone);
    turns[i] = turn;
  }

 private:
  int Find(const std::string& name) const { return bones.Find("Bip01 " + name); }
  void Follow(int bone) {
    const auto i = static_cast<size_t>(bone);
    const FigureBone& each = bones.Bones()[i];
    taken[i] = true;
    if (each.parent < 0) return;
    const auto parent = static_cast<size_t>(each.parent);
    places[i] = places[parent] + turns[parent] * each.position;
    turns[i] = turns[parent] * each.rotation;
  }

  void TakeTrunk(const Stance& stance) {
    taken.assign(turns.size(), false);
    const Quat hips = Turn(stance.hipTurn), chest = Turn(stance.chest), head = Turn(stance.head);
    places[0] = bones.At(0) + stance.hips;
    turns[0] = hips;
    taken[0] = true;
    Set(Find("Pelvis"), hips);
    Set(Find("Spine"), glm::slerp(hips, chest, 0.35f));
    Set(Find("Spine1"), glm::slerp(hips, chest, 0.75f));
    Set(Find("Spine2"), chest);
    Set(Find("Neck"), glm::slerp(chest, head, 0.45f));
    Set(Find("Head"), head);
  }

  // Two bones reach for a place, and their joint points to `pole`.
  void Reach(int upper, int lower, int end, Vec3 target, Vec3 pole, Vec3 restPole) {
    const Vec3 root = places[static_cast<size_t>(upper)];
    const Vec3 first = bones.At(lower) - bones.At(upper), second = bones.At(end) - bones.At(lower);
    const float a = glm::length(first), b = glm::length(second);
    const Vec3 way = target - root;
    const float far = std::clamp(glm::length(way), std::abs(a - b) + 0.01f, (a + b) * 0.9995f);
    const Vec3 ahead = Normalized(way);
    const Vec3 out = Normalized(pole - ahead * glm::dot(ahead, pole));
    const float along = (a * a - b * b + far * far) / (2 * far);
    const Vec3 joint = ahead * along + out * std::sqrt(std::max(a * a - along * along, 0.f));
    Set(upper, Between(first, restPole, joint, out));
    Set(lower, Between(second, restPole, ahead * far - joint, out));
  }

  void TakeArm(const Stance& stance, bool left) {
    const std::string side = left ? "L " : "R ";
    const int collar = Find(side + "Clavicle"), upper = Find(side + "UpperArm");
    const int lower = Find(side + "Forearm"), hand = Find(side + "Hand");
    const Quat chest = turns[static_cast<size_t>(Find("Spine2"))];
    const Vec3 wanted = left ? stance.leftHand : stance.rightHand;
    // Shoulders rise with hands that are raised.
    const float lift = 22 * SmoothStep((wanted.y + 0.35f) / 0.8f), ahead = 16 * SmoothStep(wanted.z / 0.6f);
    Set(collar, chest * Euler(0, left ? ahead : -ahead, left ? -lift : lift));
    Follow(upper);
    const Vec3 elbow = stance.elbows * Vec3(left ? -1 : 1, 1, 1);
    Reach(upper, lower, hand, Place(upper) + chest * wanted, chest * elbow, {0, 0, -1});

    const Vec3 held = left ? stance.leftHeld : stance.rightHeld;
    const Quat arm = TurnOf(lower);
    if (held == Vec3(0)) return Set(hand, arm);
    const Vec3 rest = bones.At(hand) - bones.At(lower);
    const Quat turn = Between({0, 0, 1}, rest, chest * held, arm * rest);
    // The forearm takes half of what the hand turns around it.
    const Vec3 along = Normalized(rest);
    const Quat off = glm::inverse(arm) * turn;
    Quat twist(off.w, along * glm::dot(Vec3(off.x, off.y, off.z), along));
    twist = glm::dot(twist, twist) > 1e-6f ? glm::normalize(twist) : noRotation;
    if (twist.w < 0) twist = -twist;
    Set(lower, arm * glm::slerp(noRotation, twist, 0.5f));
    Set(hand, turn);
  }

  void TakeLeg(const Stance& stance, bool left) {
    const std::string side = left ? "L " : "R ";
    const int upper = Find(side + "Thigh"), lower = Find(side + "Calf"), foot = Find(side + "Foot");
    const Vec3 moved = left ? stance.leftFoot : stance.rightFoot,
               sole = left ? stance.leftSole : stance.rightSole;
    const Quat turn = Turn(sole), flat = Euler(0, sole.y, 0);
    // It rolls over the heel or over the ball.
    const Vec3 pivot{0, -bones.At(foot).y, sole.x > 0 ? ballAhead : -heelBehind};
    const Vec3 ankle = bones.At(foot) + moved + flat * pivot - turn * pivot;
    Follow(upper);
    Reach(upper, lower, foot, ankle, flat * Vec3(left ? -0.10f : 0.10f, 0, 1), {0, 0, 1});
    Set(foot, turn);
    const float onGround = 1 - SmoothStep(moved.y / 0.06f);
    Set(Find(side + "Toe0"), sole.x > 0 ? glm::slerp(turn, flat, onGround) : turn);

    // The skirt gives way to the thigh, and its other side follows a little.
    const Quat hips = turns[static_cast<size_t>(Find("Pelvis"))];
    const Vec3 thigh = glm::inverse(hips) * (Place(lower) - Place(upper));
    const float swing = glm::degrees(std::atan2(thigh.z, -thigh.y));
    Set(Find(side + "SkirtFront"), hips * Euler(-(swing > 0 ? swing : 0.25f * swing), 0, 0));
    Set(Find(side + "SkirtBack"), hips * Euler(-(swing < 0 ? swing : 0.25f * swing), 0, 0));
  }

  const Skeleton& bones;
  std::vector<Vec3> places;
  std::vector<Quat> turns;
  std::vector<bool> taken;
};

// Hair that hangs: its end falls behind, and is drawn back.
class Trailing {
 public:
  explicit Trailing(const Skeleton& bones) : first(bones.Find("Bip01 Ponytail1")), second(first + 1) {
    way = bones.At(second) - bones.At(first);
    head = bones.Find("Bip01 Head");
  }
  void Hang(Poser& poser, float pause) {
    const Quat turn = poser.TurnOf(head);
    const Vec3 root = poser.Place(first), rest = root + turn * way;
    if (!known) end = rest, known = true;
    const Vec3 hanging = root + Vec3(0, -glm::length(way), 0);
    speed += ((rest - end) * 150.f + (hanging - end) * 60.f - speed * 9.f) * pause;
    end += speed * pause;
    end = root + Normalized(end - root) * glm::length(way);
    const Quat swing = FromTo(turn * Normalized(way), Normalized(end - root)) * turn;
    poser.Set(first, swing);
    poser.Set(second, FromTo(turn * Normalized(way), Normalized(end - root - speed * 0.02f)) * swing);
  }

 private:
  int first, second, head;
  Vec3 way, end{0}, speed{0};
  bool known = false;
};

}  // namespace

Stance Mix(const Stance& from, const Stance& to, float t) {
  Stance mixed;
  for (const auto member : members) mixed.*member = glm::mix(from.*member, to.*member, t);
  return mixed;
}

Stance At(std::span<const StanceKey> keys, float time) {
  const int last = static_cast<int>(keys.size()) - 1;
  int i = 0;
  while (i < last - 1 && keys[static_cast<size_t>(i) + 1].time <= time) ++i;
  const auto key = [&](int k) -> const StanceKey& {
    return keys[static_cast<size_t>(std::clamp(k, 0, last))];
  };
  const StanceKey &a = key(i - 1), &b = key(i), &c = key(i + 1), &d = key(i + 2);
  const float length = c.time - b.time, t = std::clamp((time - b.time) / length, 0.f, 1.f);
  // How fast a value passes a key: not at all where it turns back.
  const auto pace = [&](float before, float here, float after, float seconds) {
    return (here - before) * (after - here) <= 0 ? 0 : (after - before) / seconds * length;
  };
  Stance mixed;
  for (const auto member : members)
    for (int axis = 0; axis < 3; ++axis) {
      const float from = (b.stance.*member)[axis], to = (c.stance.*member)[axis];
      const float in = pace((a.stance.*member)[axis], from, to, c.time - a.time);
      const float out = pace(from, to, (d.stance.*member)[axis], d.time - b.time);
      (mixed.*member)[axis] =
          from + t * (in + t * (3 * (to - from) - 2 * in - out + t * (2 * (from - to) + in + out)));
    }
  return mixed;
}

Figure Motion(const Skeleton& bones, float seconds, bool loop, const std::function<Stance(float)>& at) {
  const int count = std::max(2, static_cast<int>(std::lround(seconds * keysPerSecond)));
  const float pause = seconds / static_cast<float>(count);
  Figure clip{.seconds = seconds};
  for (const FigureBone& bone : bones.Bones()) clip.tracks.push_back({bone.name, {}});
  Poser poser(bones);
  Trailing hair(bones);
  // Loops have swung in before they are written down.
  for (int frame = loop ? -2 * count : 0; frame <= count; ++frame) {
    const float time = static_cast<float>(frame) * pause;
    poser.Take(at(loop ? std::fmod(time + 3 * seconds, seconds) : time));
    hair.Hang(poser, pause);
    if (frame < 0) continue;
    for (size_t bone = 0; bone < clip.tracks.size(); ++bone)
      clip.tracks[bone].keys.push_back(poser.Key(static_cast<int>(bone), time));
  }
  std::erase_if(clip.tracks, [&](const FigureTrack& track) {
    return std::ranges::all_of(track.keys, [&](const FigureKey& key) {
      const FigureBone& bone = bones.Bones()[static_cast<size_t>(bones.Find(track.bone))];
      return AngleBetween(key.rotation, bone.rotation) < 0.05f &&
             glm::distance(key.position, bone.position) < 1e-5f;
    });
  });
  return clip;
}
