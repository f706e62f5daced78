#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "assets/effect_records.h"
#include "effects/effect_budget.h"
#include "engine/base/handle.h"
#include "engine/scene/component.h"

class Camera;
class Material;
class Mesh;
class NativeEffect;
class QzMorvNativeAssets;
class QzMorvOriginalModel;

// One classic particle effect, which the phone's library simulates. Its node is made for it, without a place
// of its own, and goes with it:
//
//   Node& node = root.AddChild("smoke");
//   node.Add<QzMorvSkillEffects>(assets).Initialize({.descriptor = smoke, .actorRoot = chimney});
class QzMorvSkillEffects : public Component {
 public:
  struct Options {
    QzSkillFxEvent descriptor;
    Handle<QzMorvOriginalModel> model;           // whose bones it may follow
    Handle<Node> actorRoot;                      // that it hangs from
    std::optional<std::vector<int>> loopLayers;  // 1 for each layer that never ends; none: it plays once
    // What it is for; by itself, a skill or something lasting
    bool impact = false, buff = false, ownBuff = false, ambient = false, gather = false, stone = false;
    float initialAge = 0;                // s, if it should have begun earlier
    std::optional<Mat4> parentOverride;  // a hit's place in the world
  };

  explicit QzMorvSkillEffects(QzMorvNativeAssets& assets);
  ~QzMorvSkillEffects() override;

  // Throws what keeps it from being shown; its node is the caller's then.
  void Initialize(const Options& options);
  Handle<Camera> PreviewCamera259;  // that looks at it; none: the world's

  float SimulationAge = 0;  // s
  int VisibleVertices = 0;

  static bool CanStartImpact();
  static void ConfigureImpactsV170(int tier);  // of the graphics
  static const QzEffectBudget& Budget() { return effectBudget; }

  void LateUpdate() override;
  void OnDestroy() override;

 private:
  struct Batch {
    std::unique_ptr<Mesh> mesh;
    std::unique_ptr<Material> material;
    int maximum;  // vertices
  };

  void Begin(const Options& options);
  void LoopLayers(const std::vector<int>& layers);
  float MakeBatches();  // gives how long the effect lasts, s
  Mat4 Parent() const;
  Camera* Viewer() const;
  bool IsSeen(const Camera& camera) const;
  void Advance(float delta);
  void StepOriginal(float delta);
  void UploadOriginal();
  void ReleaseSlot();

  static QzEffectBudget effectBudget;

  QzMorvNativeAssets& assets;
  QzEffectClass effectClass = QzEffectClass::Skill;
  bool counted = false;  // in the budget
  std::unique_ptr<NativeEffect> effect;
  QzSkillFxEvent spec;
  Handle<QzMorvOriginalModel> actor;
  Handle<Node> root;
  unsigned rootPlace = 0;   // its revision when last looked at
  Mat4 fixedParent{1};      // where it started
  bool persistent = false;  // until its owner ends it
  double lastStep = 0;      // s
  std::vector<Batch> batches;
};
