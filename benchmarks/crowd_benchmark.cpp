/*
 * Times whole engine frames with a crowd of animated figures, against a flat array that only moves
 * the same number of vertices. The figure and its two motions are worked out here, written as
 * files into the test content and loaded back through the model kit, so the usual loading path is
 * used. Crowd builds the scene once, outside the timed loop; each pass then places the figures,
 * tells them whether they move, and runs one frame. The dressed variant adds mounts, wings, auras
 * and glows to every third figure.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "companions/asset_library/figure_file.h"
#include "effects/aura.h"
#include "effects/effects.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"
#include "flat_figures.h"
#include "models/model_kit.h"
#include "models/original_model.h"
#include "tests/support/content.h"

// Frames with 150 figures of 2,000 vertices, all of them seen, without a graphics device. While they walk,
// the budget is 6 ms; when every third rides, and wears wings, an aura and a glowing weapon, it is twice as
// much. The peer does only what nobody can do without (see flat_figures.h).

namespace {

constexpr int figures = 150, vertices = 2000, boneCount = 24, keyCount = 9;

// A column of bones that sways. No two vertices have the same weights, which is the hardest case.
Figure Column() {
  Figure figure;
  // A single chain: bone 0 has parent -1 and lies at the origin, each later one sits 0.08 above
  // the bone before it.
  for (int i = 0; i < boneCount; ++i)
    figure.bones.push_back({"bone " + std::to_string(i), i - 1, {0, i ? 0.08f : 0, 0}});
  FigurePart part;
  for (int i = 0; i < vertices; ++i) {
    // Share stays below 1, so along is at most 22.99 and bone + 1 at most 23, the last bone there
    // is. Vertex 1000 has along 11.5: it hangs on bones 11 and 12 with weights 0.5 and 0.5. The
    // two weights add up to 1.
    const float share = static_cast<float>(i) / vertices, along = share * (boneCount - 1);
    const float angle = static_cast<float>(i) * 0.4f, past = along - std::floor(along);
    const Vec3 out(std::cos(angle), 0, std::sin(angle));
    const auto bone = static_cast<uint16_t>(along);
    part.vertices.push_back({out * 0.3f + Vec3(0, along * 0.08f, 0),
                             out,
                             {share, angle},
                             {bone, uint16_t(bone + 1)},
                             {1 - past, past}});
  }
  // With 0.4 radians a step, 16 vertices make 6.4, a little over one turn, so the third corner
  // lies almost straight above the first. The last i is 1983, which gives 1984 triangles.
  for (uint32_t i = 0; i + 16 < vertices; ++i) part.indices.insert(part.indices.end(), {i, i + 1, i + 16});
  part.ranges = {{0, static_cast<int>(part.indices.size())}};
  figure.parts.push_back(std::move(part));
  return figure;
}

// One second of motion with a track for each bone, whose names must be those of Column. The keys
// are an eighth of a second apart; key 2, at 0.25 s, has the full angle. First and last key both
// have an angle of about 0, so the motion can repeat without a jump.
Figure Swaying(float degrees) {
  Figure motion{.seconds = 1};
  for (int i = 0; i < boneCount; ++i) {
    FigureTrack track{"bone " + std::to_string(i)};
    for (int key = 0; key < keyCount; ++key) {
      const float time = static_cast<float>(key) / (keyCount - 1);
      track.keys.push_back(
          {time, {0, i ? 0.08f : 0, 0}, AngleAxis(degrees * std::sin(time * 6.283185f), {1, 0, 0})});
    }
    motion.tracks.push_back(std::move(track));
  }
  return motion;
}

// The kit refers to content.assets, so content has to be declared before it. The vectors only
// point to models that belong to nodes of the scene.
struct Crowd {
  LogCapture log;
  Content content;
  ModelKit kit{content.assets};
  std::vector<QzMorvOriginalModel*> models, mounts;

  explicit Crowd(bool dressed) {
    content.Write("column/model.gr2", WriteFigure(Column()));
    // Waiting differs from running only in the angle: a hundredth of a degree instead of three.
    content.Write("column/wait.gr2", WriteFigure(Swaying(0.01f)));
    content.Write("column/run.gr2", WriteFigure(Swaying(3)));
    for (const char* folder : {"attachments/v2/auras", "skills/effects/items"})
      for (const auto& file : std::filesystem::directory_iterator(PracticeFolder() + '/' + folder)) {
        const std::string name = std::string(folder) + '/' + file.path().filename().string();
        content.Write(name, PracticeFile(name));
      }
    content.Open();
    auto& camera = content.engine.scene.AddNode("camera").Add<Camera>();
    content.engine.graphics.mainCamera = camera;
    for (int i = 0; i < figures; ++i) {
      Node& node = content.engine.scene.AddNode("figure");
      node.SetLocalScale({-1, 1, 1});
      models.push_back(&node.Add<QzMorvOriginalModel>(kit));
      models.back()->Load({.basePath = "column/"});
      if (dressed && i % 3 == 0) Dress(node);
    }
  }

  void Dress(Node& node) {
    mounts.push_back(&node.AddChild("mount").Add<QzMorvOriginalModel>(kit));
    node.AddChild("wings").Add<QzMorvOriginalModel>(kit).Load({.basePath = "column/"});
    mounts.back()->Load({.basePath = "column/"});
    node.AddChild("aura").Add<QzMorvAura>(content.assets).Load("attachments/v2/auras/62101.qza");
    // The glow is made only while the budget for persistent effects has room, so not every dressed
    // figure need have one. Its node isn't below the figure; it gets the figure as actorRoot.
    if (QzMorvSkillEffects::Budget().Available(QzEffectClass::Persistent))
      content.engine.scene.AddNode("glow")
          .Add<QzMorvSkillEffects>(content.assets)
          .Initialize({.descriptor = {.follow = true, .file = "skills/effects/items/ember.qzs"},
                       .actorRoot = node,
                       .loopLayers = std::vector{1, 1, 1}});
  }

  // Runs before the members are destroyed, so the kit and the content still exist while the models
  // let go.
  ~Crowd() {
    for (const QzMorvOriginalModel* figure : models)
      for (QzMorvOriginalModel* model : figure->GetNode().FindBelow<QzMorvOriginalModel>()) model->Release();
  }

  void Walk(bool moving) {
    const auto time = static_cast<float>(content.engine.clock.Now());
    for (int i = 0; i < figures; ++i) {
      // Ten rows of 15. Figure 37 is in row 2, column 7, so it swings around x = 0 at z = 17.
      const auto row = static_cast<float>(i / 15), column = static_cast<float>(i % 15);
      models[i]->Moving(moving);
      models[i]->GetNode().SetLocalPosition({column - 7 + std::sin(time), -1, 15 + row});
    }
    for (QzMorvOriginalModel* mount : mounts) mount->FollowRiderLocomotion(moving, false);
    content.engine.Frame();
  }
};

void Frames(benchmark::State& state, bool moving, bool dressed = false) {
  Crowd crowd(dressed);
  for (auto _ : state) crowd.Walk(moving);
  // Read once after the loop, from the last frame, so counting costs no measured time.
  state.counters["drawn"] =
      static_cast<double>(crowd.content.engine.graphics.LastFrame().View("camera")->opaque.size());
}

void WalkingCrowd(benchmark::State& state) { Frames(state, true); }
void IdleCrowd(benchmark::State& state) { Frames(state, false); }

void RidingCrowd(benchmark::State& state) { Frames(state, true, true); }

void PeerFlatArray(benchmark::State& state) {
  FlatFigures flat(figures, Column().parts[0].vertices);
  for (auto _ : state) flat.Move();
}

}  // namespace

BENCHMARK(WalkingCrowd)->Unit(benchmark::kMillisecond);
BENCHMARK(IdleCrowd)->Unit(benchmark::kMillisecond);
BENCHMARK(RidingCrowd)->Unit(benchmark::kMillisecond);
BENCHMARK(PeerFlatArray)->Unit(benchmark::kMillisecond);
