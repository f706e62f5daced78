#pragma once
#include <array>
#include <memory>

#include "engine/base/handle.h"
#include "engine/scene/component.h"
#include "models/season_wings.h"

class Material;
class QzMorvNativeAssets;

// Lets the two halves of a wing flap that shine through, on the node of its model.
class QzMorvSeasonWing : public Component {
 public:
  QzMorvSeasonWing();
  ~QzMorvSeasonWing() override;

  // Throws for a model that hasn't two halves.
  void ConfigureSeasonWing259(QzMorvNativeAssets& assets, const QzSeasonWingRig259& rig);
  void Update() override;

 private:
  QzSeasonWingRig259 seasonWing259;
  std::array<Handle<Node>, 2> halves;
  std::vector<std::unique_ptr<Material>> materials;
};
