#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/base/math.h"

class LineRenderer;
class Material;
class QzMorvGame;

// A red ring on the ground around whom the player has selected, for that player alone to see.
class SelectionRing {
 public:
  explicit SelectionRing(QzMorvGame& game);
  ~SelectionRing();

  void Surround(Vec3 place);  // each frame while somebody is selected
  void Hide();

 private:
  LineRenderer& Line();  // made at its first use

  QzMorvGame& game;
  std::unique_ptr<Material> npcSelectionMaterial;
  Handle<LineRenderer> npcSelectionRing;
  Vec3 npcRingCentre{0};
};
