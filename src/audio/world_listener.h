#pragma once
#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/scene/component.h"

class AudioListener;
class Camera;

// In the world one hears from where the player stands, turned as the camera is. Elsewhere the camera's own
// ears hear, or don't, as they were found.
class QzAudioListenerV174 : public Component {
 public:
  void Configure(Camera* camera, Vec3 point, bool active);  // each frame, once the camera has its place
  Vec3 Centre() const;                                      // where one hears from

  void LateUpdate() override { Follow(); }
  void OnDisable() override { Restore(); }

 private:
  void Restore();
  void Follow();

  Handle<Camera> view;
  Handle<AudioListener> cameraListener, worldListener;
  bool savedEnabled = false;  // the camera's
  bool worldActive = false;
  Vec3 point{0};
};
