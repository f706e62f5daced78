/*
 * Finds where a bone is in the figure by multiplying joint transforms from that bone up to the
 * root. It holds references only, so the skeleton and the clip have to outlive it.
 */
#pragma once
#include "companions/asset_library/joint.h"
#include "figure_skeleton.h"

// Where a figure's bones are in one of its clips.
class FigurePlaces {
 public:
  FigurePlaces(const Skeleton& bones, const Figure& clip) : bones(bones), clip(clip) {}

  Mat4 At(const std::string& bone, float time) const {
    Mat4 place(1);
    for (int at = bones.Find(bone); at >= 0; at = bones.Bones()[static_cast<size_t>(at)].parent) {
      const Joint joint = JointOf(bones.Bones()[static_cast<size_t>(at)], time);
      place = Transform(joint.position, joint.rotation, Vec3(1)) * place;
    }
    return place;
  }

 private:
  Joint JointOf(const FigureBone& bone, float time) const {
    const auto track = std::ranges::find(clip.tracks, bone.name, &FigureTrack::bone);
    // A bone without a track stays at rest.
    return track == clip.tracks.end() ? Joint{bone.position, bone.rotation} : JointAt(track->keys, time);
  }

  const Skeleton& bones;
  const Figure& clip;
};
