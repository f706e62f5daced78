/*
 * Keeps a box with the given sky material around a camera. Build makes the box and its renderer on
 * this node, once; Follow then brings it to the camera in each LateUpdate.
 */
#include "world/sky_shell.h"

#include <algorithm>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/render/shader.h"
#include "engine/scene/node.h"

namespace {
constexpr float share = 0.2f, smallest = 2, largest = 100;  // of what the camera sees; m
}

QzMorvSkyShell::QzMorvSkyShell() = default;
QzMorvSkyShell::~QzMorvSkyShell() = default;

void QzMorvSkyShell::Build(Camera* camera, Material* sky) {
  if (!camera || !sky || !sky->GetShader() || !sky->GetShader()->supported)
    throw InvalidOperationError("Nincs használható mobilos égbolt.");
  owner = camera;
  GetNode().SetLayer(skyLayer);

  mesh = std::make_unique<Mesh>("Qz kameraközpontú égbolt");
  // Corners 0 to 3 lie at z = -1 and 4 to 7 at z = 1, in the same order; the indices below count
  // on it.
  for (float z : {-1.f, 1.f})
    for (Vec2 corner : {Vec2(-1, -1), Vec2(1, -1), Vec2(1, 1), Vec2(-1, 1)})
      mesh->positions.emplace_back(corner, z);
  mesh->indices = {0, 2, 1, 0, 3, 2, 1, 6, 5, 1, 2, 6, 5, 7, 4, 5, 6, 7,
                   4, 3, 0, 4, 7, 3, 3, 6, 2, 3, 7, 6, 4, 1, 5, 4, 0, 1};
  mesh->RecalculateBounds();
  auto& renderer = GetNode().Add<MeshRenderer>();
  renderer.mesh = mesh.get();
  renderer.materials = {sky};
  renderer.castsShadows = renderer.receivesShadows = false;
  Follow();
  LogInfo("QZ_V062_SKY_READY shader=" + sky->GetShader()->name + " supported=True");
}

void QzMorvSkyShell::Follow() {
  if (!owner) return;
  owner->layers |= 1u << skyLayer;  // others may have chosen anew what the camera sees
  GetNode().SetPosition(owner->GetNode().Position());
  // The box moves with the camera but doesn't turn with it.
  GetNode().SetRotation(noRotation);
  // A range of 300 m gives 60; 5 m is raised to 2, and 1000 m is held at 100.
  GetNode().SetLocalScale(Vec3(std::clamp(share * owner->farthest, smallest, largest)));
}
