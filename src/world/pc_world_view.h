#pragma once
#include "engine/base/math.h"
#include "engine/scene/component.h"

// The game's maps and figures are made for a world whose x runs the other way than the engine's. So the
// world's camera shows its picture mirrored from left to right, and everything is seen as it was made.
class QzPcWorldView : public Component {
 public:
  void Configure(bool mirrored);  // with the camera in its place
  bool Mirrored() const { return active; }

  // Angles in degrees, as the player has turned the camera.
  static Vec3 Offset(float pitch, float yaw);   // from the player to the camera
  static Vec3 Movement(Vec2 stick, float yaw);  // where the stick leads; x right, y up

  void BeforeCull(Camera& camera) override;
  void BeforeRender(Camera& camera) override;
  void AfterRender(Camera& camera) override;
  void OnDisable() override;

 private:
  void Apply();
  void RestoreFaces();

  Handle<Camera> owner;
  bool active = false;
  bool rendering = false;
  bool savedCulling = false;  // how the faces were before this camera drew
};
