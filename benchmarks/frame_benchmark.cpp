/*
 * Compares the engine's whole frame with the bare work behind it. MovingScene holds the engine,
 * the camera and the cubes; each timed pass moves all cubes and runs a frame, with the sun's
 * shadows off or on. The peer uses the same PlaceOf, the same camera and the same cube bounds, but
 * keeps matrix, material and depth in one array that it culls and sorts itself. Both report how
 * many objects were drawn, so that it can be seen whether they did comparable work.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "engine/engine.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/render/renderers.h"
#include "engine/scene/scene.h"

// One whole frame of 2,000 moving cubes in 50 materials, lit and shadowed, without a graphics device.
// The peer does only what nobody can do without: it works out each matrix, tests its box against the frustum
// and sorts what is seen, all from one flat array. A frame with two shadow maps may take twice as long.

namespace {

constexpr int objectCount = 2000, materialCount = 50;

// Forty rows of 50, each 2 behind the one before. Object 125 is in row 2, column 25: at time 0 it
// is at x = sin 2 = 0.91, y = cos 25 = 0.99, z = 9.
Vec3 PlaceOf(int object, float time) {
  const float row = static_cast<float>(object / 50), column = static_cast<float>(object % 50);
  return {(column - 25) * 1.5f + std::sin(time + row), std::cos(time + column), 5 + row * 2};
}

// The engine comes first, because the camera's initializer already adds a node to its scene.
struct MovingScene {
  Engine engine{EngineOptions{.draw = false, .time = Clock::Mode::Steady}};
  std::unique_ptr<Mesh> cube = CubeMesh();
  std::vector<std::unique_ptr<Material>> materials;
  std::vector<Node*> nodes;
  Camera& camera = engine.scene.AddNode("camera").Add<Camera>();

  MovingScene() {
    auto made = std::make_unique<Shader>();
    made->name = "surface";
    made->shadowPass.emplace();
    Shader& shader = engine.graphics.shaders.Add(std::move(made));
    for (int i = 0; i < materialCount; ++i) materials.push_back(std::make_unique<Material>(shader));
    for (int i = 0; i < objectCount; ++i) {
      Node& node = engine.scene.AddNode("cube");
      MeshRenderer& renderer = node.Add<MeshRenderer>();
      renderer.mesh = *cube;
      // Each material is shared by 40 cubes. Neighbours in a row have different ones, so the order
      // of creation isn't sorted by material.
      renderer.materials = {*materials[static_cast<size_t>(i % materialCount)]};
      nodes.push_back(&node);
    }
  }

  void Move() {
    const float time = static_cast<float>(engine.clock.Now());
    for (int i = 0; i < objectCount; ++i) nodes[static_cast<size_t>(i)]->SetLocalPosition(PlaceOf(i, time));
  }
};

void Frame(benchmark::State& state, bool shadows) {
  MovingScene scene;
  DirectionalLight& sun = scene.engine.scene.AddNode("sun").Add<DirectionalLight>();
  sun.GetNode().SetRotation(Euler(50, 30, 0));
  sun.shadows = shadows ? ShadowMode::All : ShadowMode::Off;
  scene.engine.graphics.quality.shadowCascades = 2;
  // Reaches past the last row, which is at z = 83.
  scene.engine.graphics.quality.shadowDistance = 100;
  for (auto _ : state) {
    scene.Move();
    scene.engine.Frame();
  }
  const ViewList& view = *scene.engine.graphics.LastFrame().View("camera");
  state.counters["drawn"] = static_cast<double>(view.opaque.size());
  // Adds up the casters of all the sun's shadow maps; a cube that is in two of them counts twice.
  for (const ShadowView& shadow : view.lights[0].shadows)
    state.counters["casters"] += static_cast<double>(shadow.casters.size());
}

void FrameWithoutShadows(benchmark::State& state) { Frame(state, false); }
void FrameWithTwoShadowMaps(benchmark::State& state) { Frame(state, true); }

void PeerFlatArray(benchmark::State& state) {
  struct Item {
    Mat4 place;
    int material;
    float depth;
  };
  MovingScene scene;
  // Worked out once, as the camera doesn't move.
  const auto planes = scene.camera.FrustumPlanes();
  std::vector<Item> items;
  float time = 0;
  for (auto _ : state) {
    // Time goes on by a fixed step here, not by the clock.
    time += 1 / 30.0f;
    // Keeps the memory, so later passes hardly allocate.
    items.clear();
    for (int i = 0; i < objectCount; ++i) {
      const Mat4 place = Transform(PlaceOf(i, time), noRotation, Vec3(1));
      if (IsInside(planes, scene.cube->bounds.Transformed(place)))
        items.push_back({place, i % materialCount, place[3].z});
    }
    // By material first, and within one material from the smallest z to the largest.
    std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
      return a.material != b.material ? a.material < b.material : a.depth < b.depth;
    });
    benchmark::DoNotOptimize(items.data());
  }
  state.counters["drawn"] = static_cast<double>(items.size());
}

}  // namespace

BENCHMARK(FrameWithoutShadows)->Unit(benchmark::kMicrosecond);
BENCHMARK(FrameWithTwoShadowMaps)->Unit(benchmark::kMicrosecond);
BENCHMARK(PeerFlatArray)->Unit(benchmark::kMicrosecond);
