/*
 * Publishes the axes of the camera on its own node to the shader globals before culling; other
 * cameras are passed over, so they don't overwrite them. Directions carry 0 as their fourth part.
 */
#include "world/camera_state.h"

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"

void QzMorvRenderCameraState::BeforeCull(Camera& camera) {
  if (&camera.GetNode() != &GetNode()) return;
  static const PropertyId right = "_QzViewRight", up = "_QzViewUp", forward = "_QzViewForward";
  PropertySet& globals = GetEngine().graphics.globals;
  globals.Set(right, Vec4(camera.ScreenRight(), 0));
  globals.Set(up, Vec4(GetNode().Up(), 0));
  globals.Set(forward, Vec4(-GetNode().Forward(), 0));
}
