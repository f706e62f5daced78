#pragma once
#include <optional>
#include <span>

#include "engine/base/math.h"

// Where a wing or an aura sits.
struct QzMorvAttachmentPose {
  Vec3 position{0};
  Quat rotation = noRotation;

  // From a matrix, column by column. None: it isn't a mere place, but skewed, mirrored or broken.
  static std::optional<QzMorvAttachmentPose> TryRead(std::span<const float> matrix);
};
