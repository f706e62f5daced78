#pragma once
#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/scene.h"

// An engine that draws nothing but tells what it would draw: a camera at the origin that looks along z,
// and cubes to put before it.
struct SmallScene {
  Engine engine{EngineOptions{.size = {200, 100}, .draw = false, .time = Clock::Mode::Manual}};
  Graphics& graphics = engine.graphics;
  Scene& scene = engine.scene;
  std::unique_ptr<Mesh> cube = CubeMesh();
  Material solid{AddShader("solid", geometryQueue), "solid"},
      glass{AddShader("glass", transparentQueue), "glass"};
  Camera& camera = scene.AddNode("eye").Add<Camera>();

  Shader& AddShader(std::string name, int queue) {
    auto shader = std::make_unique<Shader>();
    shader->name = std::move(name);
    shader->queue = queue;
    if (queue <= lastOpaqueQueue) shader->shadowPass.emplace();
    return graphics.shaders.Add(std::move(shader));
  }

  MeshRenderer& AddCube(Vec3 position, Material& material) {
    Node& node = scene.AddNode("cube");
    node.SetPosition(position);
    MeshRenderer& renderer = node.Add<MeshRenderer>();
    renderer.mesh = *cube;
    renderer.materials = {material};
    return renderer;
  }

  DirectionalLight& AddLight(Vec3 direction, uint32_t layers = ~0u) {
    Node& node = scene.AddNode("light");
    node.SetRotation(LookRotation(direction));
    DirectionalLight& light = node.Add<DirectionalLight>();
    light.layers = layers;
    return light;
  }

  const ViewList& Draw(std::string_view cameraName = "eye") {
    engine.Frame();
    const ViewList* view = graphics.LastFrame().View(cameraName);
    if (!view) throw std::runtime_error("no such picture");
    return *view;
  }
};

// The x positions of what was listed: enough to tell cubes apart.
inline std::vector<float> Places(const DrawItems& items) {
  std::vector<float> places;
  for (const DrawItem* item : items) places.push_back(item->place[3].x);
  return places;
}
