/*
 * Poses skeletons frame by frame and bakes the result into tracks of keys. For a frame, Bake lets
 * take place the bones it cares about, has FollowOthers fill in the rest, and then lets Trailing
 * swing what hangs loose. Pose holds places and turns in the figure's space, and Key turns them
 * back into values relative to the parent. Parents must be placed before their children
 * throughout.
 */
#include "figure_motion.h"

namespace {

constexpr float keysPerSecond = 30;
constexpr int fewestKeys = 28;            // also in quick steps, or feet would slide between two
constexpr float weight = 9.8f, drag = 4;  // of what hangs, m/s² and 1/s
constexpr float headwind = 0.45f;         // the body keeps the rest off

}  // namespace

Pose::Pose(const Skeleton& bones)
    : bones(bones), places(bones.Bones().size()), turns(bones.Bones().size(), noRotation) {}

// Has to open each frame: it forgets which bones were placed and sets bone 0, the only one that
// has no parent to follow.
void Pose::Begin(Vec3 root, Quat turn) {
  known.assign(turns.size(), false);
  places[0] = root;
  turns[0] = turn;
  known[0] = true;
}

void Pose::Set(int bone, Quat turn) {
  // Gives the bone its place at the parent's end; the turn that comes with it is then replaced.
  // Children placed earlier don't move along.
  Follow(bone);
  turns[static_cast<size_t>(bone)] = turn;
}

void Pose::Follow(int bone) {
  const auto i = static_cast<size_t>(bone);
  const FigureBone& each = bones.Bones()[i];
  const auto parent = static_cast<size_t>(each.parent);
  places[i] = places[parent] + turns[parent] * each.position;
  turns[i] = turns[parent] * each.rotation;
  known[i] = true;
}

void Pose::FollowOthers() {
  // One pass is enough as long as parents stand before their children in the list.
  for (size_t i = 0; i < known.size(); ++i)
    if (!known[i]) Follow(static_cast<int>(i));
}

// Bends a limb of two bones so that its end meets the target, with the joint towards pole. The
// upper bone must already have its place, and pole must not point along the limb.
void Pose::Reach(int upper, int lower, int end, Vec3 target, Vec3 pole, Vec3 restPole) {
  const Vec3 root = Place(upper);
  const Vec3 first = bones.At(lower) - bones.At(upper), second = bones.At(end) - bones.At(lower);
  const float a = glm::length(first), b = glm::length(second);
  const Vec3 way = target - root;
  // A target out of reach is approached as far as the limb allows, just short of straight. The
  // lower limit also keeps the division below away from 0.
  const float far = std::clamp(glm::length(way), std::abs(a - b) + 0.01f, (a + b) * 0.9995f);
  const Vec3 ahead = Normalized(way);
  const Vec3 out = Normalized(pole - ahead * glm::dot(ahead, pole));
  // By the law of cosines: with both bones 0.4 long and the target 0.4 away, the joint lies 0.2
  // along the way and 0.35 aside.
  const float along = (a * a - b * b + far * far) / (2 * far);
  const Vec3 joint = ahead * along + out * std::sqrt(std::max(a * a - along * along, 0.f));
  Set(upper, TurnBetween(first, restPole, joint, out));
  Set(lower, TurnBetween(second, restPole, ahead * far - joint, out));
}

FigureKey Pose::Key(int bone, float time) const {
  const FigureBone& each = bones.Bones()[static_cast<size_t>(bone)];
  if (each.parent < 0) return {time, Place(bone), Turn(bone)};
  // Bones below the root keep their resting offset, so only their rotation is animated.
  // Normalizing removes what rounding adds.
  return {time, each.position, glm::normalize(glm::inverse(Turn(each.parent)) * Turn(bone))};
}

Quat Turned(Vec3 degrees) { return Euler(degrees.x, degrees.y, degrees.z); }

Quat TurnBetween(Vec3 from, Vec3 fromSide, Vec3 to, Vec3 toSide) {
  const auto frame = [](Vec3 along, Vec3 side) {
    const Vec3 x = Normalized(along), z = Normalized(glm::cross(x, side));
    return glm::mat3(x, glm::cross(z, x), z);
  };
  // A frame's axes are at right angles and of length 1, so transposing inverts it. The side
  // direction settles the twist, which one direction alone would leave open.
  return glm::quat_cast(frame(to, toSide) * glm::transpose(frame(from, fromSide)));
}

Footing FootingAt(float phase, float stride, float duty, float leave) {
  const float reach = stride * duty / 2;
  phase -= std::floor(phase);
  // On the ground the foot goes back evenly, as fast as the body advances. Stride 1.2 and duty 0.6
  // lead from 0.36 to -0.36.
  if (phase < duty) return {reach * (1 - 2 * phase / duty), 0};
  const float t = (phase - duty) / (1 - duty), back = -leave * stride * (1 - duty);
  // A cubic from -reach to reach that starts and ends with slope back; with leave 1 this is the
  // speed of the ground, so the foot lifts and lands without a jerk.
  return {-reach + t * (back + t * (6 * reach - 3 * back + t * (-4 * reach + 2 * back))), t};
}

Trailing::Trailing(const Skeleton& bones, const std::string& name, int links, float stiff, float off)
    : first(bones.Find(name + "1")), pelvis(bones.Find("Bip01 Pelvis")), stiff(stiff), off(off) {
  for (int i = 0; i + 1 < links; ++i) ways.push_back(bones.At(first + i + 1) - bones.At(first + i));
  // The last bone has no next one to point to and repeats the link before it, so there must be at
  // least two links.
  ways.push_back(ways.back());
}

void Trailing::Hang(Pose& pose, float pause, float wind) {
  pose.Follow(first);
  const Vec3 root = pose.Place(first);
  const Quat carrier = pose.Turn(first), hips = pose.Turn(pelvis);
  if (ends.empty()) {
    Vec3 at = root;
    for (Vec3 way : ways) ends.push_back(at += carrier * way), speeds.push_back(Vec3(0));
  }
  // Short steps keep the stiff spring from overshooting; a frame of 1/30 s is cut into steps of
  // 1/180 s.
  constexpr int steps = 6;
  const float step = pause / steps;
  const float upright = std::max(0.f, (hips * Vec3(0, 1, 0)).y);
  for (int i = 0; i < steps; ++i) {
    Vec3 from = root;
    for (size_t link = 0; link < ways.size(); ++link) {
      const Vec3 shape = from + carrier * ways[link], before = ends[link];
      const Vec3 air = Vec3(0, 0, -headwind * wind) - speeds[link];
      speeds[link] += ((shape - before) * stiff + Vec3(0, -weight, 0) + air * drag) * step;
      Vec3 to = before + speeds[link] * step;
      // The body keeps it off, which gives it no swing of its own.
      const float behind = off * (1 + 0.4f * upright * static_cast<float>(link));
      // Measured in the hips' own space: above 0 the link's end is nearer than behind allows, and
      // pushed moves it back by just that much.
      const float inside = (glm::inverse(hips) * (to - pose.Place(pelvis))).z + behind;
      const Vec3 pushed = off > 0 && inside > 0 ? hips * Vec3(0, 0, -inside) : Vec3(0);
      // Springs and pushes may stretch a link, so it is brought back to its length.
      to = from + Normalized(to + pushed - from) * glm::length(ways[link]);
      speeds[link] = (to - pushed - before) / step * (pushed == Vec3(0) ? 1 : 0.9f);
      ends[link] = from = to;
    }
  }
  Vec3 from = root;
  Quat turn = carrier;
  for (size_t link = 0; link < ways.size(); ++link) {
    // Starts from the previous link's turn and adds the shortest way to the new direction, so
    // twist is handed down the chain.
    turn = FromTo(turn * Normalized(ways[link]), Normalized(ends[link] - from)) * turn;
    pose.Set(first + static_cast<int>(link), turn);
    from = ends[link];
  }
}

Figure Bake(const Skeleton& bones, const Clip& clip, std::vector<Trailing> trailing,
            const std::function<void(Pose&, float time)>& take) {
  // A clip of 2 s gets 60 intervals; one of 0.5 s would get 15 and is raised to 28.
  const int count = std::max(fewestKeys, static_cast<int>(std::lround(clip.seconds * keysPerSecond)));
  const float pause = clip.seconds / static_cast<float>(count);
  Figure figure{.seconds = clip.seconds};
  for (const FigureBone& bone : bones.Bones()) figure.tracks.push_back({bone.name, {}});
  Pose pose(bones);
  // Loops have swung in before they are written down.
  for (int frame = clip.loop ? -2 * count : 0; frame <= count; ++frame) {
    const float time = static_cast<float>(frame) * pause;
    // Times before 0 are lifted into the clip, and the last frame falls back on the start, so the
    // loop closes.
    take(pose, clip.loop ? std::fmod(time + 3 * clip.seconds, clip.seconds) : time);
    pose.FollowOthers();
    for (Trailing& each : trailing) each.Hang(pose, pause, clip.speed);
    if (frame < 0) continue;
    for (size_t bone = 0; bone < figure.tracks.size(); ++bone)
      figure.tracks[bone].keys.push_back(pose.Key(static_cast<int>(bone), time));
  }
  // Drops a track only if all its keys match the resting bone. The bone is looked up by name, as
  // positions in the two lists part once tracks are gone.
  std::erase_if(figure.tracks, [&](const FigureTrack& track) {
    return std::ranges::all_of(track.keys, [&](const FigureKey& key) {
      const FigureBone& bone = bones.Bones()[static_cast<size_t>(bones.Find(track.bone))];
      return AngleBetween(key.rotation, bone.rotation) < 0.05f &&
             glm::distance(key.position, bone.position) < 1e-5f;
    });
  });
  return figure;
}
