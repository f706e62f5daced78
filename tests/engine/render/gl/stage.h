/*
 * Sets up a small engine with one camera for tests that read back real pixels. A test makes
 * materials and shaders, places meshes with Add or AddBackdrop, and then calls Shown, which draws
 * a frame and returns the middle pixel. Pixel, PixelAt and Middle read what was drawn last and
 * draw nothing themselves. Colours are compared with a small tolerance through EXPECT_COLOR.
 */
#pragma once
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/render/shader_stages.h"
#include "engine/scene/scene.h"

// What the device really draws: a camera at the origin that looks along z onto a black screen of 64 x 32.
// A quad at a distance of 10 m covers it when it is 20 m wide.
struct Stage {
  static constexpr IVec2 size{64, 32};
  // Members are initialised from top to bottom: the references need the engine, and the camera
  // needs the scene, so this order must stay. The manual clock keeps frames independent of real
  // time.
  Engine engine{{.size = size, .time = Clock::Mode::Manual}};
  Graphics& graphics = engine.graphics;
  Scene& scene = engine.scene;
  std::unique_ptr<Mesh> quad = QuadMesh(), cube = CubeMesh();
  std::vector<std::unique_ptr<Material>> materials;
  Camera& camera = AddCamera();

  Camera& AddCamera() {
    Camera& made = scene.AddNode("eye").Add<Camera>();
    made.clear = ClearMode::Color;
    made.background = {0, 0, 0, 1};
    made.orthographic = true;
    // The view is 10 m high and, at two to one, 20 m wide, which makes 3.2 pixels to the metre.
    made.halfHeight = 5;
    return made;
  }
  // Makes a new material on each call, even for the same shader. The stage owns it, and because
  // the vector holds pointers, references handed out earlier survive its growth.
  Material& MaterialOf(std::string_view shader) {
    return *materials.emplace_back(std::make_unique<Material>(graphics.shaders.Find(shader)));
  }
  // A shader that only has a fragment stage of its own.
  Shader& AddShader(std::string name, std::string fragment, const char* vertex = surfaceVertex) {
    auto shader = std::make_unique<Shader>();
    shader->name = std::move(name);
    // Without culling, a quad shows whichever way it faces.
    shader->passes = {{.vertex = vertex, .fragment = std::move(fragment), .cull = Cull::None}};
    return graphics.shaders.Add(std::move(shader));
  }
  MeshRenderer& Add(Mesh& mesh, Material& material, Vec3 position, Vec3 scale = Vec3(1)) {
    Node& node = scene.AddNode("thing");
    node.SetPosition(position);
    node.SetLocalScale(scale);
    MeshRenderer& renderer = node.Add<MeshRenderer>();
    renderer.mesh = mesh;
    renderer.materials = {material};
    return renderer;
  }
  MeshRenderer& AddBackdrop(Material& material) { return Add(*quad, material, {0, 0, 10}, Vec3(20)); }

  // From the bottom left.
  Color32 Pixel(int x, int y) { return graphics.ReadScreen()[static_cast<size_t>(y * size.x + x)]; }
  // Uses the camera as it is now, not as it was when the frame was drawn, so overrides must be set
  // to match before the call.
  Color32 PixelAt(Vec3 point) {
    const IVec2 at(camera.WorldToScreen(point));
    return Pixel(at.x, at.y);
  }
  Color32 Middle() { return Pixel(size.x / 2, size.y / 2); }
  Color32 Shown() {
    engine.Frame();
    return Middle();
  }
};

inline std::ostream& operator<<(std::ostream& out, Color32 color) {
  // The channels are cast because bytes would be printed as characters.
  return out << int(color.r) << "," << int(color.g) << "," << int(color.b) << "," << int(color.a);
}

inline bool Near(Color32 a, Color32 b, int most = 2) {
  return std::abs(a.r - b.r) <= most && std::abs(a.g - b.g) <= most && std::abs(a.b - b.b) <= most &&
         std::abs(a.a - b.a) <= most;
}
// The colour is variadic because its commas would otherwise split it into several macro arguments.
// Alpha is compared too, so one that differs from the default must be given.
#define EXPECT_COLOR(shown, ...) \
  EXPECT_PRED2([](Color32 a, Color32 b) { return Near(a, b); }, shown, (Color32{__VA_ARGS__}))
