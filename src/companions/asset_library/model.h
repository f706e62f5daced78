#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "companions/asset_library/figures.h"
#include "companions/asset_library/joint.h"

// A figure that was put together from files, and how it stands at present.
class Model {
 public:
  struct Part {
    const Shape* shape;
    size_t source;                      // of its bones
    std::vector<std::string> textures;  // by range
    std::vector<Mat4> shown;            // the source's bones, as the vertices show them
  };

  // Without a body it is the folder's own model. `overrides`: "source=target|…", for textures.
  Model(const std::string& base, const std::string& body, const std::string& hair,
        const std::string& overrides);
  void Attach(const std::string& weapon, const std::string& overrides, bool left);

  size_t PartCount() const { return parts.size(); }
  const Part& PartAt(size_t index) const { return parts[index]; }
  const ModelVertex* Vertices(size_t part);

  // The motion that is shown from now on, after `blend` seconds without a trace of the pose before.
  void Play(const std::string& clip, float blend, double now);
  // Of a motion. The bones only move once somebody asks for them.
  struct Moment {
    float seconds;
    bool loop;
    std::optional<double> blended;  // the time by which the pose before it fades; none: at once
  };
  void Sample(const std::string& clip, const Moment& moment);  // an empty clip: all bones at rest

  std::optional<Mat4> PlaceOfBone(const std::string& name);
  std::optional<Mat4> PlaceOfPoint(const std::string& name);  // else the bone with that name
  Vec3 FlyTarget();

 private:
  struct Bone {
    std::string name;
    int parent;
    Joint rest, pose;
    Mat4 place;  // of the pose, in the model
  };
  // A file with the bones that it hangs on.
  struct Source {
    std::shared_ptr<const LoadedFigure> figure;
    std::vector<int> bones;
    std::vector<Mat4> moved;  // from the figure at rest to its pose
    unsigned pose = 0;
  };
  void Join(std::shared_ptr<const LoadedFigure> figure, int hand, const std::string& overrides);
  int FindBone(const std::string& name) const;  // -1: none
  void UseMotion(const std::string& clip);
  void TakePose();  // of the moment that was last asked for
  void PoseAt(float seconds, bool loop);
  void MixWithLast(double now);
  void PlaceBones();  // after the pose has changed

  std::vector<Bone> bones;  // parents first
  std::vector<Source> sources;
  std::vector<Part> parts;
  Bounds bounds;  // of the body at rest

  std::string clip;  // empty: at rest
  std::shared_ptr<const LoadedFigure> motion;
  std::vector<int> trackBones;  // by the motion's tracks; -1: the model has no such bone
  std::optional<Moment> next;
  unsigned pose = 0;  // counts them
  bool hasMoved = false;
  std::vector<Joint> last;  // the pose that the motion began with
  double blendStart = 0;
  float blendSeconds = 0;
};
