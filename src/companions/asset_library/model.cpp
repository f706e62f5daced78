/*
 * Puts a model together from a body, hair and weapons, and poses it. Join merges the bones of each
 * file into one list, in which parents come before their children. Play and Sample only note what
 * is wanted; TakePose works it out when vertices or places are next asked for, so samples that
 * nobody looks at cost little. PlaceBones then raises the pose counter, by which each source
 * notices that its matrices are out of date.
 */
#include "companions/asset_library/model.h"

#include <algorithm>
#include <cmath>

#include "companions/asset_library/place.h"
#include "engine/base/errors.h"
#include "engine/text/split.h"

namespace {

constexpr const char* flyTarget = "fly target";
// Right and left; which name a figure has depends on its class.
constexpr const char* hands[2][2] = {{"equip_right_hand", "equip_right"}, {"equip_left_hand", "equip_left"}};

// "source=target|source=target"; between the bars there may be nothing.
std::string Override(const std::string& texture, std::string_view overrides) {
  // The first pair that fits wins, and pairs without an equals sign are passed over. With
  // "a=b|c=d" the texture c becomes d.
  for (std::string_view pair : Split(overrides, '|')) {
    const size_t middle = pair.find('=');
    if (middle != pair.npos && pair.substr(0, middle) == texture) return std::string(pair.substr(middle + 1));
  }
  return texture;
}

}  // namespace

Model::Model(const std::string& base, const std::string& body, const std::string& hair,
             const std::string& overrides) {
  Join(FindVisible(body.empty() ? base + "model.gr2" : body), -1, overrides);
  if (!hair.empty()) Join(FindFigure(hair), -1, overrides);
  PlaceBones();
  // FindVisible has made sure that there is a first part. The bounds are those at rest, and
  // weapons attached later don't widen them.
  bounds = parts[0].shape->bounds;
  for (const Part& part : parts) bounds.Include(part.shape->bounds);
}

void Model::Attach(const std::string& weapon, const std::string& overrides, bool left) {
  for (const char* name : hands[left])
    if (const int hand = FindBone(name); hand >= 0) {
      // New bones go to the end of the list, so the indices held by tracks and by a running blend
      // stay valid.
      Join(FindVisible(weapon), hand, overrides);
      PlaceBones();
      return;
    }
  throw InvalidOperationError(weapon + ": no hand for it");
}

// Without a hand the file's bones are the model's own ones where those have the same names.
void Model::Join(std::shared_ptr<const LoadedFigure> figure, int hand, const std::string& overrides) {
  // Maps each bone of the file to one of the model. If bone 0 is known as 7 and bone 1 is new to a
  // model of 40, the map is 7, 40, and bone 1 gets 7 as its parent.
  Source source{figure};
  for (const FigureBone& bone : figure->bones) {
    int own = hand < 0 ? FindBone(bone.name) : -1;
    if (own < 0) {
      own = static_cast<int>(bones.size());
      const Joint rest{bone.position, bone.rotation};
      bones.push_back({bone.name, bone.parent < 0 ? hand : source.bones[bone.parent], rest, rest});
    }
    source.bones.push_back(own);
  }
  for (const Shape& shape : figure->shapes) {
    // Points into the figure, which the source keeps alive. The source is added last, so the
    // present count is its index.
    Part part{&shape, sources.size()};
    for (const FigureRange& range : shape.ranges) part.textures.push_back(Override(range.texture, overrides));
    parts.push_back(std::move(part));
  }
  sources.push_back(std::move(source));
}

int Model::FindBone(const std::string& name) const {
  const auto bone = std::ranges::find(bones, name, &Bone::name);
  return bone == bones.end() ? -1 : static_cast<int>(bone - bones.begin());
}

void Model::UseMotion(const std::string& wanted) {
  if (wanted == clip) return;
  // Ahead of the other changes: if the motion can't be loaded, the former clip stays in use as a
  // whole.
  motion = wanted.empty() ? nullptr : FindMotion(wanted);
  clip = wanted;
  trackBones.clear();
  if (motion)
    for (const FigureTrack& track : motion->tracks) trackBones.push_back(FindBone(track.bone));
}

void Model::Play(const std::string& wanted, float blend, double now) {
  // A sample still waiting belongs to the former motion and must be worked out before that is
  // replaced; the blend starts from its pose.
  TakePose();
  UseMotion(wanted);
  last.clear();
  if (hasMoved)
    for (const Bone& bone : bones) last.push_back(bone.pose);
  blendStart = now;
  blendSeconds = blend;
}

void Model::Sample(const std::string& wanted, const Moment& moment) {
  if (!std::isfinite(moment.seconds)) throw ArgumentError(wanted + ": no time");
  UseMotion(wanted);
  next = moment;
}

void Model::TakePose() {
  if (!next) return;
  const Moment moment = *std::exchange(next, {});
  PoseAt(moment.seconds, moment.loop);
  if (moment.blended) MixWithLast(*moment.blended);
  PlaceBones();
}

void Model::PoseAt(float seconds, bool loop) {
  // Bones without a track, and those of a track that ended with the former motion, go back to
  // rest.
  for (Bone& bone : bones) bone.pose = bone.rest;
  hasMoved = true;
  if (!motion) return;
  // In a motion of 1 second, a time of 2.5 becomes 0.5 when looping and stays at the end
  // otherwise.
  const float time = loop ? std::fmod(seconds, motion->seconds) : std::min(seconds, motion->seconds);
  for (size_t i = 0; i < trackBones.size(); ++i)
    if (trackBones[i] >= 0) bones[trackBones[i]].pose = JointAt(motion->tracks[i].keys, time);
}

void Model::MixWithLast(double now) {
  const auto share = static_cast<float>((now - blendStart) / blendSeconds);
  // Also true for NaN, as when a blend of 0 seconds is asked about at its very start. Clearing
  // ends the blend until the next Play. A start of 10 and a blend of 0.2 seconds give a share of
  // 0.25 at 10.05.
  if (!(share < 1)) last.clear();
  // Bones attached since Play have no former pose and aren't blended.
  for (size_t i = 0; i < last.size(); ++i) bones[i].pose = Mix(last[i], bones[i].pose, std::max(share, 0.0f));
}

void Model::PlaceBones() {
  for (Bone& bone : bones) {
    const Mat4 place = Transform(bone.pose.position, bone.pose.rotation, Vec3(1));
    bone.place = bone.parent < 0 ? place : Product(bones[bone.parent].place, place);
  }
  ++pose;
}

const ModelVertex* Model::Vertices(size_t index) {
  TakePose();
  Part& part = parts[index];
  Source& source = sources[part.source];
  // Parts of the same source share these matrices, so they are built once for each pose. Each
  // takes a vertex from the figure at rest into its bone, and from there to where the bone is now.
  if (source.pose != pose) {
    source.moved.clear();
    for (size_t i = 0; i < source.bones.size(); ++i)
      source.moved.push_back(Product(bones[source.bones[i]].place, source.figure->toBone[i]));
    source.pose = pose;
  }
  if (part.shown.empty() || part.shape->Differ(source.moved, part.shown)) part.shown = source.moved;
  static std::vector<ModelVertex> vertices;  // until the next call; memory that was just in use is fast
  // Only ever grows, so the buffer may hold more than the part has; its size says nothing about
  // the part.
  vertices.resize(std::max(vertices.size(), part.shape->VertexCount()));
  part.shape->Pose(part.shown, vertices);
  return vertices.data();
}

std::optional<Mat4> Model::PlaceOfBone(const std::string& name) {
  TakePose();
  const int bone = FindBone(name);
  if (bone < 0) return {};
  return bones[bone].place;
}

// Sources are searched in the order in which they were joined, so the body comes before hair and
// weapons. A point whose bone is missing is passed over, and a bone of that name is the last
// resort.
std::optional<Mat4> Model::PlaceOfPoint(const std::string& name) {
  for (const Source& source : sources)
    for (const FigurePoint& point : source.figure->points)
      if (const auto bone = PlaceOfBone(point.bone); bone && point.name == name)
        return glm::translate(*bone, point.position);
  return PlaceOfBone(name);
}

Vec3 Model::FlyTarget() {
  const auto point = PlaceOfPoint(flyTarget);
  return point ? Vec3((*point)[3]) : bounds.center;
}
