#pragma once
#include <array>

#include "engine/base/handle.h"
#include "engine/scene/component.h"
#include "models/season_wings.h"

// Lets the two halves of a wing flap that shine through, on the node of its model.
class QzMorvSeasonWing : public Component {
 public:
  // Throws for a model that hasn't two halves.
  void ConfigureSeasonWing259(const QzSeasonWingRig259& rig);
  void Update() override;

 private:
  QzSeasonWingRig259 seasonWing259;
  std::array<Handle<Node>, 2> halves;
};
