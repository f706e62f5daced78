/*
 * Offers the effects through C entry points that work on handles. Loading reads a file once into a
 * shared cache and gives out a handle to a simulation of its own; the caller then steps it and
 * fetches count and vertices for each layer. Every entry point but the loading one takes a handle,
 * and an unknown one gets a harmless answer instead of a failure.
 */
#include "companions/asset_library/effects.h"

#include <memory>
#include <unordered_map>

#include "companions/asset_library/effect_simulation.h"
#include "companions/asset_library/library.h"
#include "engine/base/errors.h"
#include "engine/json/record.h"

// The classic effects: a file is loaded, stepped frame by frame, and gives its triangles layer by layer.

namespace {

constexpr int usualCapacity = 64;  // of a layer; larger ones are of another version

struct Batch {
  std::string file;
  int src, dest, scale, maximum, version, faces, operation;
};
struct Info {
  float duration;
  std::vector<Batch> batches;
};

// Shared by all effects of the same file; the description is written once along with it.
struct LoadedEffect {
  EffectFile file;
  std::string info;
};
std::unordered_map<std::string, std::shared_ptr<const LoadedEffect>> files;  // blows show the same few

// The simulation refers to the file inside loaded. That file lies on the heap, so the reference
// holds when an Effect is moved, and when ForgetEffects empties the cache.
struct Effect {
  std::shared_ptr<const LoadedEffect> loaded;
  EffectSimulation simulation;
};
Lent<Effect> effects;

std::string Describe(const EffectFile& file) {
  // The values are given by position, so they must keep the order of the members in Batch. A
  // capacity of 64 gives version 1, one of 65 gives version 3.
  Info info{file.duration, {}};
  for (const EffectLayer& layer : file.layers)
    info.batches.push_back({layer.texture, layer.source, layer.target, layer.scale, layer.capacity,
                            layer.capacity > usualCapacity ? 3 : 1, 1, layer.operation});
  return WriteRecord(info);
}

std::shared_ptr<const LoadedEffect> Find(const std::string& path) {
  // A failure further down leaves an empty pointer here, which counts as not known, so the next
  // call reads the file again.
  auto& known = files[path];
  if (known) return known;
  EffectFile file = ReadEffect(ReadContent(path));
  for (const EffectLayer& layer : file.layers)
    if (!HasContent(layer.texture)) throw InputOutputError(layer.texture + ": not in the content");
  std::string info = Describe(file);
  return known = std::make_shared<const LoadedEffect>(std::move(file), std::move(info));
}

std::span<const EffectCorner> Triangles(int64_t handle, int32_t batch) {
  const Effect* effect = effects.Find(handle);
  if (!effect || batch < 0 || static_cast<size_t>(batch) >= effect->simulation.File().layers.size())
    return {};
  return effect->simulation.Triangles(batch);
}

}  // namespace

void ForgetEffects() { files.clear(); }

ENTRY int64_t QzMorvFxLoad(const char* path) {
  return Try([&] {
    static uint32_t seed = 0;  // so that chimneys side by side don't smoke alike
    const auto loaded = Find(path);
    return effects.Give({loaded, EffectSimulation(loaded->file, ++seed)});
  });
}

// Bit i: layer i goes on for ever.
ENTRY int32_t QzMorvFxSetLoops(int64_t handle, uint32_t mask) {
  Effect* effect = effects.Find(handle);
  // Refuses bits for layers that don't exist: with 2 layers a mask of 3 leaves 0 after the shift,
  // while 4 leaves 1.
  if (!effect || uint64_t{mask} >> effect->simulation.File().layers.size() != 0) return 0;
  effect->simulation.Loop(mask);
  return 1;
}

// The text belongs to the loaded file and lasts at least until the handle is freed.
ENTRY const char* QzMorvFxInfo(int64_t handle) {
  const Effect* effect = effects.Find(handle);
  return effect ? effect->loaded->info.c_str() : nullptr;
}

// The parent's place in the world, column by column, and the camera's axes.
ENTRY int32_t QzMorvFxStep(int64_t handle, float seconds, const float* parent, const float* forward,
                           const float* right, const float* up) {
  Effect* effect = effects.Find(handle);
  // Written this way round so that NaN is refused along with negative times.
  if (!effect || !(seconds >= 0)) return 0;
  const auto vector = [](const float* from) { return Vec3(from[0], from[1], from[2]); };
  Mat4 place;
  // Element 13 goes to column 3, row 1, which is the y of the position.
  for (int i = 0; i < 16; ++i) place[i / 4][i % 4] = parent[i];
  effect->simulation.Step(seconds, place, {vector(forward), vector(right), vector(up)});
  return 1;
}

ENTRY int32_t QzMorvFxCount(int64_t handle, int32_t batch) {
  return static_cast<int32_t>(Triangles(handle, batch).size());
}
// Points into the layer itself, so it holds only until the next step or until the handle is freed.
// Without triangles there is nothing to read, so ask for the count first.
ENTRY const EffectCorner* QzMorvFxVertices(int64_t handle, int32_t batch) {
  return Triangles(handle, batch).data();
}

ENTRY int32_t QzMorvFxDone(int64_t handle) {
  const Effect* effect = effects.Find(handle);
  // An unknown handle counts as done, so whoever waits for the end doesn't wait for ever.
  return !effect || effect->simulation.Done();
}
ENTRY void QzMorvFxFree(int64_t handle) { effects.TakeBack(handle); }
