/*
 * Moves hearing from the camera's listener to one of its own at a given point, and gives it back
 * when the world isn't active. Configure makes that choice, and LateUpdate keeps the own listener
 * turned like the camera.
 */
#include "audio/world_listener.h"

#include "engine/render/camera.h"
#include "engine/scene/node.h"
#include "engine/sound/audio_listener.h"

void QzAudioListenerV174::Configure(Camera* camera, Vec3 newPoint, bool active) {
  if (view != camera) {
    // The old camera gets its listener back first, because the next lines overwrite the handle and
    // the savedEnabled that Restore needs.
    Restore();
    view = camera;
    cameraListener = camera ? camera->GetNode().Find<AudioListener>() : nullptr;
    savedEnabled = cameraListener && cameraListener->Enabled();
  }
  point = newPoint;
  if (!active || !camera || !IsFinite(point)) return Restore();
  worldActive = true;
  if (!worldListener) worldListener = GetNode().AddChild("Qz PC-középpontú térhang").Add<AudioListener>();
  if (cameraListener) {
    worldListener->mirrored = cameraListener->mirrored;
    cameraListener->SetEnabled(false);
  }
  worldListener->SetEnabled(true);
  Follow();
}

Vec3 QzAudioListenerV174::Centre() const {
  if (worldActive) return point;
  return view ? view->GetNode().Position() : Vec3(0);
}

void QzAudioListenerV174::Follow() {
  if (!worldActive || !worldListener || !view) return;
  worldListener->GetNode().SetPosition(point);
  worldListener->GetNode().SetRotation(view->GetNode().Rotation());
}

void QzAudioListenerV174::Restore() {
  worldActive = false;
  if (worldListener) worldListener->SetEnabled(false);
  if (cameraListener) cameraListener->SetEnabled(savedEnabled);
}
