#pragma once
#include <algorithm>
#include <functional>
#include <span>

#include "figure_skeleton.h"

// Makes the clips of figures.

// Where all bones are at one moment.
class Pose {
 public:
  explicit Pose(const Skeleton& bones);

  void Begin(Vec3 root, Quat turn);  // all others are forgotten
  void Set(int bone, Quat turn);     // its parent has to be known
  void Follow(int bone);             // as its parent turns
  void FollowOthers();               // all that aren't known yet
  // Two bones reach for a place, and their joint points to `pole`, as it does to `restPole` at rest.
  void Reach(int upper, int lower, int end, Vec3 target, Vec3 pole, Vec3 restPole);

  Vec3 Place(int bone) const { return places[static_cast<size_t>(bone)]; }
  Quat Turn(int bone) const { return turns[static_cast<size_t>(bone)]; }
  FigureKey Key(int bone, float time) const;

 private:
  const Skeleton& bones;
  std::vector<Vec3> places;
  std::vector<Quat> turns;
  std::vector<bool> known;
};

Quat Turned(Vec3 degrees);
// The turn that brings one pair of directions to another; the first of each pair fits exactly.
Quat TurnBetween(Vec3 from, Vec3 fromSide, Vec3 to, Vec3 toSide);

// One foot in a step. On the ground it goes back as fast as the ground; then it swings ahead.
struct Footing {
  float ahead = 0;  // of the middle of the step, m
  float swing = 0;  // 0..1 of its way through the air; 0: it carries
};
// `duty`: which part of a step it carries. `leave`: how fast it begins and ends its swing, by the ground's
// speed.
Footing FootingAt(float phase, float stride, float duty, float leave);

// What hangs from the body in links, such as a cape: it falls, is drawn back by the air, and swings.
class Trailing {
 public:
  // `stiff`: how much it keeps its shape. `off`: how far its first link stays behind the hips, m, and the
  // next ones a little more; 0: it needn't.
  Trailing(const Skeleton& bones, const std::string& name, int links, float stiff, float off = 0);
  void Hang(Pose& pose, float pause, float wind);

 private:
  int first, pelvis;
  float stiff, off;
  std::vector<Vec3> ways, ends, speeds;
};

struct Clip {
  float seconds;
  bool loop = false;  // it ends as it begins
  float speed = 0;    // how fast the figure goes ahead meanwhile, m/s
};
Figure Bake(const Skeleton& bones, const Clip& clip, std::vector<Trailing> trailing,
            const std::function<void(Pose&, float time)>& take);

// A stance is a struct of Vec3 that lists its `Members()`. Between two of them it moves smoothly, and it
// arrives slowly where it turns back.
template <class Stance>
struct StanceKey {
  float time;
  Stance stance;
};

template <class Stance>
Stance Mix(const Stance& from, const Stance& to, float t) {
  Stance mixed;
  for (const auto member : Stance::Members()) mixed.*member = glm::mix(from.*member, to.*member, t);
  return mixed;
}

template <class Keys>
auto At(const Keys& keys, float time) {
  const int last = static_cast<int>(std::size(keys)) - 1;
  int i = 0;
  while (i < last - 1 && keys[static_cast<size_t>(i) + 1].time <= time) ++i;
  const auto key = [&](int k) -> const auto& { return keys[static_cast<size_t>(std::clamp(k, 0, last))]; };
  const auto &a = key(i - 1), &b = key(i), &c = key(i + 1), &d = key(i + 2);
  const float length = c.time - b.time, t = std::clamp((time - b.time) / length, 0.f, 1.f);
  // How fast a value passes a key: not at all where it turns back.
  const auto pace = [&](float before, float here, float after, float seconds) {
    return (here - before) * (after - here) <= 0 ? 0 : (after - before) / seconds * length;
  };
  auto mixed = b.stance;
  for (const auto member : mixed.Members())
    for (int axis = 0; axis < 3; ++axis) {
      const float from = (b.stance.*member)[axis], to = (c.stance.*member)[axis];
      const float in = pace((a.stance.*member)[axis], from, to, c.time - a.time);
      const float out = pace(from, to, (d.stance.*member)[axis], d.time - b.time);
      (mixed.*member)[axis] =
          from + t * (in + t * (3 * (to - from) - 2 * in - out + t * (2 * (from - to) + in + out)));
    }
  return mixed;
}
