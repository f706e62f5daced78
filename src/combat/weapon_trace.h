#pragma once
#include <array>
#include <memory>
#include <optional>

#include "combat/weapon_trace_spline.h"
#include "engine/base/handle.h"
#include "engine/scene/component.h"

class Material;
class Mesh;
class MeshRenderer;
class QzMorvNativeAssets;

// The streaks behind the blades in a figure's hands, on the figure's node.
class QzMorvWeaponTrace : public Component {
 public:
  explicit QzMorvWeaponTrace(QzMorvNativeAssets& assets);
  ~QzMorvWeaponTrace() override;

  void Tick(QzMorvOriginalModel& model);  // each frame, once it is posed
  void Clear();
  void OnDisable() override { Clear(); }

 private:
  struct Hand {
    QzPcWeaponTraceSpline spline;
    std::unique_ptr<Mesh> mesh;
    std::unique_ptr<Material> material;
    Handle<MeshRenderer> renderer;
  };
  Hand MakeHand();

  QzMorvNativeAssets& assets;
  std::array<std::optional<Hand>, 2> hands;  // right and left; each is made once it strikes
};
