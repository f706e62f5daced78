/*
 * Lets two wing halves shine through and turns them about their pivots. ConfigureSeasonWing259 has
 * to come first: it stores the rig and the nodes that Update then poses from the clock's time.
 */
#include "effects/season_wing.h"

#include "effects/effect_material.h"
#include "engine/base/clock.h"
#include "engine/base/errors.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/material.h"
#include "engine/render/renderers.h"
#include "engine/scene/node.h"

void QzMorvSeasonWing::ConfigureSeasonWing259(const QzSeasonWingRig259& rig) {
  const std::vector<MeshRenderer*> parts = GetNode().FindBelow<MeshRenderer>();
  if (parts.size() != halves.size()) throw FormatError("Season wing halves");
  seasonWing259 = rig;
  for (size_t i = 0; i < parts.size(); ++i) {
    halves[i] = parts[i]->GetNode();
    parts[i]->castsShadows = parts[i]->receivesShadows = false;
    constexpr EffectLook translucent{.src = 5, .dest = 6, .rgbScale = 1, .operation = 4};
    for (const Handle<Material>& material : parts[i]->materials)
      LookLikeEffect(*material, GetEngine().graphics.shaders, translucent);
  }
  // Poses the halves at once instead of leaving them at rest until the next update.
  Update();
}

void QzMorvSeasonWing::Update() {
  for (int i = 0; i < static_cast<int>(halves.size()); ++i) {
    const Handle<Node>& half = halves[static_cast<size_t>(i)];
    if (!half) continue;
    const Quat turn = QzSeasonWingPose259::Rotation(seasonWing259, i, GetEngine().clock.Now());
    const Vec3 pivot = seasonWing259.Vector(i);
    // A turn alone goes around the node's origin. The offset keeps the pivot where it is: turn *
    // pivot + (pivot - turn * pivot) = pivot.
    half->SetLocalPlace(pivot - turn * pivot, turn);
  }
}
