/*
 * Wraps the C functions of the native library qzmorv_assets in C++ types. They are looked up by
 * name when a ModelLibrary is constructed. Build returns the number by which the other calls know
 * a model, and Free gives it up. Texts go over as C strings, truth values as 32-bit integers, and
 * matrices and points are written straight into glm's memory.
 */
#include "assets/model_library.h"

#include <algorithm>
#include <glm/gtc/type_ptr.hpp>

#include "engine/modules/native_library.h"

// The signatures here are a contract with the library: a lookup by name can't check them, and a
// wrong type would pass arguments wrongly without any error at build time.
struct ModelLibrary::Calls {
  // Has to stay the first member. Members are initialised in the order of their declaration and
  // every lookup below uses this one; it is also destroyed last.
  NativeLibrary file{"qzmorv_assets"};
  int64_t (*model)(const char*, const char*, const char*, const char*) =
      file.Find<int64_t(const char*, const char*, const char*, const char*)>("QzMorvModel");
  int32_t (*attach)(int64_t, const char*, const char*,
                    int32_t) = file.Find<int32_t(int64_t, const char*, const char*, int32_t)>("QzMorvAttach");
  void (*free)(int64_t) = file.Find<void(int64_t)>("QzMorvModelFree");
  const char* (*error)() = file.Find<const char*()>("QzMorvError");

  using CountInPart = int32_t(int64_t, int32_t part);
  using CountInRange = int32_t(int64_t, int32_t part, int32_t range);
  int32_t (*partCount)(int64_t) = file.Find<int32_t(int64_t)>("QzMorvPartCount");
  CountInPart* vertexCount = file.Find<CountInPart>("QzMorvVertexCount");
  CountInPart* indexCount = file.Find<CountInPart>("QzMorvIndexCount");
  CountInPart* materialCount = file.Find<CountInPart>("QzMorvMaterialCount");
  const ModelVertex* (*vertices)(int64_t,
                                 int32_t) = file.Find<const ModelVertex*(int64_t, int32_t)>("QzMorvVertices");
  const uint32_t* (*indices)(int64_t,
                             int32_t) = file.Find<const uint32_t*(int64_t, int32_t)>("QzMorvIndices");
  CountInRange* firstIndex = file.Find<CountInRange>("QzMorvFirstIndex");
  CountInRange* indexRange = file.Find<CountInRange>("QzMorvIndexRange");
  CountInRange* cutout = file.Find<CountInRange>("QzMorvMaterialCutout");
  const char* (*texture)(int64_t, int32_t,
                         int32_t) = file.Find<const char*(int64_t, int32_t, int32_t)>("QzMorvTexture");

  float (*duration)(int64_t, const char*) = file.Find<float(int64_t, const char*)>("QzMorvMotionDuration");
  // After the clip come loop, blend, speed and the time. The call below has the seconds before
  // loop, and as these types convert into each other silently, a swap would still compile.
  float (*play)(int64_t, const char*, int32_t, float, float, double) =
      file.Find<float(int64_t, const char*, int32_t, float, float, double)>("QzMorvPlayV101");
  int32_t (*sample)(int64_t, const char*, float, int32_t, float, double) =
      file.Find<int32_t(int64_t, const char*, float, int32_t, float, double)>("QzMorvSampleV101");
  int32_t (*sampleAlone)(int64_t, const char*, float,
                         int32_t) = file.Find<int32_t(int64_t, const char*, float, int32_t)>("QzMorvSample");

  using Place = int32_t(int64_t, const char* name, float* matrix);
  // Both share one signature, which lets PlaceOf serve either.
  Place* bone = file.Find<Place>("QzMorvBoneTransform");
  Place* defendingPoint = file.Find<Place>("QzMorvDefendingTransform");
  int32_t (*flyTarget)(int64_t, float*) = file.Find<int32_t(int64_t, float*)>("QzMorvFlyTargetCenterV129");

  // The library writes 16 floats into the matrix, column by column as glm stores them. On 0 the
  // matrix is dropped unread, so it needn't be set beforehand.
  static std::optional<Mat4> PlaceOf(Place* ask, int64_t model, const std::string& name) {
    Mat4 place;
    if (!ask(model, name.c_str(), glm::value_ptr(place))) return {};
    return place;
  }

  template <class Item>
  static std::span<const Item> ListOf(const Item* items, int32_t count) {
    // Must come before the cast: a count of -1 would turn into an enormous size.
    if (!items || count <= 0) return {};
    return {items, static_cast<size_t>(count)};
  }
};

ModelLibrary::ModelLibrary() : calls(std::make_unique<Calls>()) {}
// Defined here and not in a header, because destroying the unique_ptr needs the complete Calls.
ModelLibrary::~ModelLibrary() = default;

// The texts need to live only as long as the caller's strings do, which is past the end of this
// call. A zero character inside one would cut it short there.
int64_t ModelLibrary::Build(const std::string& base, const std::string& body, const std::string& hair,
                            const std::string& overrides) const {
  return calls->model(base.c_str(), body.c_str(), hair.c_str(), overrides.c_str());
}
bool ModelLibrary::Attach(int64_t model, const std::string& weapon, const std::string& overrides,
                          bool left) const {
  return calls->attach(model, weapon.c_str(), overrides.c_str(), left) != 0;
}
void ModelLibrary::Free(int64_t model) const { calls->free(model); }
// The text is copied into a string, so the result doesn't depend on how long the library keeps its
// own.
std::string ModelLibrary::Error() const { return calls->error(); }

int ModelLibrary::Parts(int64_t model) const { return calls->partCount(model); }
int ModelLibrary::RangeCount(int64_t model, int part) const { return calls->materialCount(model, part); }
// The span looks into the library's memory and copies nothing. Asking again for the vertices also
// asks for a count, which can end an earlier span, so use or copy one part before going on to the
// next.
std::span<const ModelVertex> ModelLibrary::Vertices(int64_t model, int part) const {
  const int32_t count = calls->vertexCount(model, part);  // first: it ends the pointer
  return Calls::ListOf(calls->vertices(model, part), count);
}
std::span<const uint32_t> ModelLibrary::Indices(int64_t model, int part) const {
  const int32_t count = calls->indexCount(model, part);  // first: it ends the pointer
  return Calls::ListOf(calls->indices(model, part), count);
}
// The first index and how many follow, as a stretch of the part's indices. `range` counts within
// the part, up to RangeCount.
IndexRange ModelLibrary::Range(int64_t model, int part, int range) const {
  return {calls->firstIndex(model, part, range), calls->indexRange(model, part, range)};
}
std::string ModelLibrary::Texture(int64_t model, int part, int range) const {
  return calls->texture(model, part, range);
}
bool ModelLibrary::Cutout(int64_t model, int part, int range) const {
  return calls->cutout(model, part, range) != 0;
}

float ModelLibrary::MotionSeconds(int64_t model, const std::string& clip) const {
  return calls->duration(model, clip.c_str());
}
// `loop` arrives as 0 or 1, and the library's float is handed back unchanged.
float ModelLibrary::Play(int64_t model, const std::string& clip, bool loop, float blend, float speed,
                         double now) const {
  return calls->play(model, clip.c_str(), loop, blend, speed, now);
}
bool ModelLibrary::Sample(int64_t model, const std::string& clip, float seconds, bool loop, float speed,
                          double now) const {
  return calls->sample(model, clip.c_str(), seconds, loop, speed, now) != 0;
}
// Unlike Sample it passes neither a speed nor the time.
bool ModelLibrary::SampleAlone(int64_t model, const std::string& clip, float seconds, bool loop) const {
  return calls->sampleAlone(model, clip.c_str(), seconds, loop) != 0;
}

std::optional<Mat4> ModelLibrary::Bone(int64_t model, const std::string& name) const {
  return Calls::PlaceOf(calls->bone, model, name);
}
std::optional<Mat4> ModelLibrary::DefendingPoint(int64_t model, const std::string& name) const {
  return Calls::PlaceOf(calls->defendingPoint, model, name);
}
// Three floats are written into the point, not a matrix, so PlaceOf can't be used; 0 again means
// none.
std::optional<Vec3> ModelLibrary::FlyTarget(int64_t model) const {
  Vec3 point;
  if (!calls->flyTarget(model, glm::value_ptr(point))) return {};
  return point;
}
