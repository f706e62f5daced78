#pragma once
#include <memory>
#include <string>
#include <vector>

#include "assets/effect_records.h"
#include "effects/effect_bone.h"
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class Camera;
class Material;
class Mesh;
class QzMorvNativeAssets;
struct QzEffectMesh;

// One animated effect mesh: a flame, a wing of light, smoke over a roof. It stays until its owner destroys
// its node, and draws nothing before its time and after it.
class QzMorvItemMesh : public Component {
 public:
  explicit QzMorvItemMesh(QzMorvNativeAssets& assets);
  ~QzMorvItemMesh() override;

  // On an owner, with whom it goes, or at a bone of that owner's model. Both throw what keeps it from being
  // shown.
  void Initialize(const QzItemFxMeshSpec& descriptor, QzMorvOriginalModel* model, Node& root,
                  const EffectBone& attachBone = {});
  // The same for one that belongs to a classic effect, which began `age` seconds ago.
  void InitializeEvent(const QzItemFxMeshSpec& descriptor, QzMorvOriginalModel* model, Node& root,
                       const QzSkillFxEvent& sourceEvent, float age);

  Quat slope = noRotation;          // of the ground, on which its flat parts lie
  Handle<Camera> PreviewCamera259;  // the only one that sees it; none: the world's
  int VisibleVertices = 0;
  float End() const;  // s after the effect's start; infinite: it never ends

  // Meshes are read once for all that show them.
  static std::shared_ptr<const QzEffectMesh> Load(QzMorvNativeAssets& assets, const std::string& file);

  void LateUpdate() override;

 private:
  static constexpr size_t nothing = -1;
  struct Surface {
    std::unique_ptr<Mesh> mesh;
    std::unique_ptr<Material> material;
    size_t frame = nothing, texture = 0;  // that it shows
  };

  Surface MakeSurface(size_t part);
  void AdvanceClock();
  Mat4 EventParent() const;
  std::optional<Mat4> Place(float time) const;  // none: its bone isn't there now
  Mat4 PartPlace(const QzItemFxElement& element, float time, const Mat4& place, Quat camera) const;
  void Draw(size_t part, float time, size_t frame, const Mat4& at, Camera& camera);

  QzMorvNativeAssets& assets;
  std::shared_ptr<const QzEffectMesh> source;
  QzItemFxMeshSpec spec;
  Handle<Node> owner;
  Handle<QzMorvOriginalModel> actor;
  EffectBone bone;
  std::vector<Surface> surfaces;                // one for each part
  float clock = 0;                              // s since the effect's start
  std::unique_ptr<QzSkillFxEvent> motionEvent;  // that it follows; none: its owner alone
  Mat4 frozenEvent{1};                          // where that one began
  double eventClock = 0;                        // s
};
