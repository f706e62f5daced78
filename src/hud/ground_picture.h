#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "hud/map_sheet.h"

class Camera;
class Material;
class QzMorvGame;
class RenderTexture;

// The real ground around the player, seen from above. A camera of its own looks at it when it is told to;
// in between, its picture moves with the player.
class GroundPicture {
 public:
  explicit GroundPicture(QzMorvGame& game);
  ~GroundPicture();

  void Look(float range);  // m to each side
  void Release();          // another world comes
  bool Ready() const { return range > 0; }

  enum class Shape { Round, Square };
  // Gives what `area` shows of the ground, which has been looked at.
  MapSheet Draw(const Rect& area, Shape shape) const;

 private:
  void Prepare();

  QzMorvGame& game;
  Handle<Camera> camera;
  std::unique_ptr<RenderTexture> picture;
  std::unique_ptr<Material> mask;
  float range = 0;
  Vec2 middle{0};  // m; where the player stood
};
