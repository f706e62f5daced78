/*
 * Passes the calls of a NativeEffect on to functions found by name in a native library. Loading
 * gives a handle, the other calls take it, and the destructor frees it. A 0 from load or step is a
 * failure, and the library's own error text is thrown at once.
 */
#include "assets/effect_library.h"

#include <glm/gtc/type_ptr.hpp>

#include "engine/base/errors.h"
#include "engine/modules/native_library.h"

namespace {

struct Calls {
  // Has to stay the first member: members are initialised in this order, and the pointers below
  // are looked up through it.
  NativeLibrary file{"qzmorv_assets"};
  int64_t (*load)(const char*) = file.Find<int64_t(const char*)>("QzMorvFxLoad");
  int32_t (*setLoops)(int64_t, uint32_t) = file.Find<int32_t(int64_t, uint32_t)>("QzMorvFxSetLoops");
  const char* (*info)(int64_t) = file.Find<const char*(int64_t)>("QzMorvFxInfo");
  int32_t (*step)(int64_t, float, const float*, const float*, const float*, const float*) =
      file.Find<int32_t(int64_t, float, const float*, const float*, const float*, const float*)>(
          "QzMorvFxStep");
  int32_t (*count)(int64_t, int32_t) = file.Find<int32_t(int64_t, int32_t)>("QzMorvFxCount");
  const float* (*vertices)(int64_t, int32_t) = file.Find<const float*(int64_t, int32_t)>("QzMorvFxVertices");
  int32_t (*done)(int64_t) = file.Find<int32_t(int64_t)>("QzMorvFxDone");
  void (*free)(int64_t) = file.Find<void(int64_t)>("QzMorvFxFree");
  const char* (*error)() = file.Find<const char*()>("QzMorvError");
};

const Calls& Library() {  // bound at the first effect
  static const Calls calls;
  return calls;
}

}  // namespace

NativeEffect::NativeEffect(const std::string& file) : handle(Library().load(file.c_str())) {
  // The destructor doesn't run for an object whose constructor throws, so a handle of 0 is never
  // freed.
  if (handle == 0) throw InvalidOperationError(Library().error());
}

NativeEffect::~NativeEffect() { Library().free(handle); }

bool NativeEffect::SetLoops(uint32_t layers) { return Library().setLoops(handle, layers) != 0; }

std::string NativeEffect::Info() const {
  const char* text = Library().info(handle);
  // A std::string must not be made from a null pointer.
  return text ? text : "";
}

void NativeEffect::Step(float seconds, const Mat4& parent, Vec3 forward, Vec3 right, Vec3 up) {
  if (Library().step(handle, seconds, glm::value_ptr(parent), glm::value_ptr(forward), glm::value_ptr(right),
                     glm::value_ptr(up)) == 0)
    throw InvalidOperationError(Library().error());
}

bool NativeEffect::Done() const { return Library().done(handle) != 0; }

int NativeEffect::Count(int batch) const { return Library().count(handle, batch); }

const EffectVertex* NativeEffect::Vertices(int batch) const {
  // The library gives plain floats, nine for each vertex: three of position, two of uv, four of
  // colour. A change to EffectVertex has to keep that order.
  return reinterpret_cast<const EffectVertex*>(Library().vertices(handle, batch));
}
