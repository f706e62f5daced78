/*
 * Keeps each bone's place in the figure beside its offset from its parent, and makes the functions
 * that share a place among bones by weight. A parent has to be added before its children, because
 * its place is read at once.
 */
#include "figure_skeleton.h"

#include <stdexcept>

int Skeleton::Add(const std::string& name, int parent, Vec3 place, Quat rotation) {
  const Vec3 from = parent < 0 ? Vec3(0) : At(parent);
  bones.push_back({name, parent, place - from, rotation});
  places.push_back(place);
  return static_cast<int>(bones.size()) - 1;
}

int Skeleton::Find(const std::string& name) const {
  for (size_t i = 0; i < bones.size(); ++i)
    if (bones[i].name == name) return static_cast<int>(i);
  throw std::logic_error("no bone " + name);
}

Binding Along(const Skeleton& skeleton, std::vector<int> chain, float bend) {
  struct Joint {
    Vec3 place, along;
  };
  std::vector<Joint> joints;
  for (size_t i = 1; i < chain.size(); ++i) {
    const Vec3 before = skeleton.At(chain[i - 1]), here = skeleton.At(chain[i]);
    const Vec3 in = Normalized(here - before);
    const Vec3 out = i + 1 < chain.size() ? Normalized(skeleton.At(chain[i + 1]) - here) : in;
    joints.push_back({here, Normalized(in + out)});
  }
  return [joints, chain, bend](Vec3 place) {
    std::vector<BoneWeight> weights;
    // Going from the last joint back, each bone takes its part of what is left, so the weights add
    // up to 1. On a joint the step gives 0.5, and `bend` to either side it reaches 0 or 1; `bend`
    // has to be above 0, as it divides.
    float left = 1;
    for (size_t i = joints.size(); i > 0; --i) {
      const Joint& joint = joints[i - 1];
      const float past = SmoothStep(0.5f + glm::dot(place - joint.place, joint.along) / (2 * bend));
      if (past > 0) weights.push_back({chain[i], left * past});
      left *= 1 - past;
    }
    if (left > 0) weights.push_back({chain[0], left});
    return weights;
  };
}

Binding Along(const Skeleton& skeleton, std::initializer_list<const char*> chain, float bend) {
  std::vector<int> found;
  for (const char* name : chain) found.push_back(skeleton.Find(std::string("Bip01 ") + name));
  return Along(skeleton, std::move(found), bend);
}

Binding Fixed(int bone) {
  return [bone](Vec3) { return std::vector<BoneWeight>{{bone, 1}}; };
}
