/*
 * Lets callers outside C++ build, pose and read models through plain C functions. A model lives in
 * `models` and is known outside by its number alone, so each later call looks it up again. Calls
 * that change a model or ask for places run inside Try and use Known, which throws for a wrong
 * number. Those that read parts and ranges go through FindPart and FindRange instead and answer a
 * wrong number or index with 0, null or an empty text.
 */
#include <algorithm>
#include <cstring>
#include <glm/gtc/type_ptr.hpp>

#include "companions/asset_library/library.h"
#include "companions/asset_library/model.h"
#include "engine/base/errors.h"

// Building, posing and asking models. What isn't there is 0, or nothing.

namespace {

constexpr float shortestBlend = 0.001f;  // s

Lent<Model> models;

// A std::string must not be made from null, so null counts as empty here. For the clip of a sample
// that means all bones at rest.
std::string Text(const char* text) { return text ? text : ""; }

Model& Known(int64_t handle) {
  Model* model = models.Find(handle);
  if (!model) throw ArgumentError("no such model");
  return *model;
}

// PartAt checks nothing, so the index is checked here, against 0 first. The result points into the
// model's own list and must not outlive the model.
const Model::Part* FindPart(int64_t handle, int32_t part) {
  const Model* model = models.Find(handle);
  return model && part >= 0 && part < static_cast<int>(model->PartCount()) ? &model->PartAt(part) : nullptr;
}

// `index` is the part and `range` counts within it: with two ranges, 0 and 1 are found, while -1
// and 2 give null.
const FigureRange* FindRange(int64_t handle, int32_t index, int32_t range) {
  const Model::Part* part = FindPart(handle, index);
  if (!part || range < 0 || range >= static_cast<int>(part->shape->ranges.size())) return nullptr;
  return &part->shape->ranges[range];
}

// Copies 16 floats, column after column. Without a place it leaves `matrix` as it was and returns
// 0, so callers must look at the result first.
int32_t GivePlace(const std::optional<Mat4>& place, float* matrix) {
  if (place) std::memcpy(matrix, glm::value_ptr(*place), sizeof *place);
  return place.has_value();
}

}  // namespace

// Whoever gets the number has to hand it to QzMorvModelFree in the end.
ENTRY int64_t QzMorvModel(const char* base, const char* body, const char* hair, const char* overrides) {
  return Try([&] { return models.Give(Model(Text(base), Text(body), Text(hair), Text(overrides))); });
}
ENTRY int32_t QzMorvAttach(int64_t handle, const char* weapon, const char* overrides, int32_t left) {
  return Try([&] {
    Known(handle).Attach(Text(weapon), Text(overrides), left != 0);
    return 1;
  });
}
ENTRY void QzMorvModelFree(int64_t handle) { models.TakeBack(handle); }

ENTRY int32_t QzMorvPartCount(int64_t handle) {
  const Model* model = models.Find(handle);
  return model ? static_cast<int32_t>(model->PartCount()) : 0;
}
ENTRY int32_t QzMorvVertexCount(int64_t handle, int32_t part) {
  const Model::Part* found = FindPart(handle, part);
  return found ? static_cast<int32_t>(found->shape->VertexCount()) : 0;
}
ENTRY int32_t QzMorvIndexCount(int64_t handle, int32_t part) {
  const Model::Part* found = FindPart(handle, part);
  return found ? static_cast<int32_t>(found->shape->indices.size()) : 0;
}
ENTRY int32_t QzMorvMaterialCount(int64_t handle, int32_t part) {
  const Model::Part* found = FindPart(handle, part);
  return found ? static_cast<int32_t>(found->shape->ranges.size()) : 0;
}
// Known stands outside Try here, because FindPart has already found the model and the part.
ENTRY const ModelVertex* QzMorvVertices(int64_t handle, int32_t part) {
  return FindPart(handle, part) ? Known(handle).Vertices(part) : nullptr;
}
ENTRY const uint32_t* QzMorvIndices(int64_t handle, int32_t part) {
  const Model::Part* found = FindPart(handle, part);
  return found ? found->shape->indices.data() : nullptr;
}
// 0 is also the true answer for a range at the very start; the count from QzMorvIndexRange tells
// the two apart.
ENTRY int32_t QzMorvFirstIndex(int64_t handle, int32_t part, int32_t range) {
  const FigureRange* found = FindRange(handle, part, range);
  return found ? found->first : 0;
}
ENTRY int32_t QzMorvIndexRange(int64_t handle, int32_t part, int32_t range) {
  const FigureRange* found = FindRange(handle, part, range);
  return found ? found->count : 0;
}
// The text belongs to the model, so callers mustn't free it or keep it longer than the model.
// FindRange checks against the shape's ranges, so `textures` needs an entry for each of them.
ENTRY const char* QzMorvTexture(int64_t handle, int32_t part, int32_t range) {
  return FindRange(handle, part, range) ? FindPart(handle, part)->textures[range].c_str() : "";
}
ENTRY int32_t QzMorvMaterialCutout(int64_t handle, int32_t part, int32_t range) {
  const FigureRange* found = FindRange(handle, part, range);
  return found && found->cutout;
}

ENTRY float QzMorvMotionDuration(int64_t, const char* clip) {
  return Try([&] { return FindMotion(Text(clip))->seconds; });
}
// Returns the blend that is really used: 0.2 stays 0.2, while 0 becomes 0.001.
ENTRY float QzMorvPlayV101(int64_t handle, const char* clip, int32_t, float blend, float, double now) {
  return Try([&] {
    const float seconds = std::max(blend, shortestBlend);
    Known(handle).Play(Text(clip), seconds, now);
    return seconds;
  });
}
// `now` becomes the moment's `blended`, so the pose before may still be fading. QzMorvSample
// leaves it out and shows the motion at once.
ENTRY int32_t QzMorvSampleV101(int64_t handle, const char* clip, float seconds, int32_t loop, float,
                               double now) {
  return Try([&] {
    Known(handle).Sample(Text(clip), {seconds, loop != 0, now});
    return 1;
  });
}
ENTRY int32_t QzMorvSample(int64_t handle, const char* clip, float seconds, int32_t loop) {
  return Try([&] {
    Known(handle).Sample(Text(clip), {seconds, loop != 0});
    return 1;
  });
}

ENTRY int32_t QzMorvBoneTransform(int64_t handle, const char* name, float* matrix) {
  return Try([&] { return GivePlace(Known(handle).PlaceOfBone(Text(name)), matrix); });
}
ENTRY int32_t QzMorvDefendingTransform(int64_t handle, const char* name, float* matrix) {
  return Try([&] { return GivePlace(Known(handle).PlaceOfPoint(Text(name)), matrix); });
}
// `point` needs room for three floats.
ENTRY int32_t QzMorvFlyTargetCenterV129(int64_t handle, float* point) {
  return Try([&] {
    const Vec3 target = Known(handle).FlyTarget();
    std::memcpy(point, &target, sizeof target);
    return 1;
  });
}
