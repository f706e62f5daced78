#pragma once
#include "engine/scene/component.h"

// The player's ears. Of several enabled ones the youngest hears; with none they stay where they were.
class AudioListener : public Component {
 public:
  // For a camera that shows the world mirrored: what is seen on the left is heard on the left.
  bool mirrored = false;

  void LateUpdate() override;
};
