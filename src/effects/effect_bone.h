#pragma once
#include <optional>
#include <string>

#include "engine/base/math.h"

class QzMorvOriginalModel;

// What an effect sits at on a figure.
struct EffectBone {
  std::string name;                  // empty: nothing
  bool weaponSocket = false;         // `name` is a hand's socket, not a bone
  bool normalizedWeapon259 = false;  // the box around the weapon in that hand

  // From the model's node; none: there is no such place.
  std::optional<Mat4> On(QzMorvOriginalModel* model) const;
};
