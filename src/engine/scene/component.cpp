/*
 * Carries a component's requests to its scene, which it reaches through its node, and puts
 * failures of its hooks into the log by readable class name.
 */
#include "engine/scene/component.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/base/errors.h"
#include "engine/base/log.h"
#include "engine/scene/contain.h"
#include "engine/scene/scene.h"

std::string ClassName(const std::type_info& type) {
  const char* raw = type.name();
  // The demangler allocates with malloc, so the buffer goes back through free. It gives null on
  // failure, and then the raw name is used.
  std::unique_ptr<char, decltype(&std::free)> readable(abi::__cxa_demangle(raw, nullptr, nullptr, nullptr),
                                                       &std::free);
  return readable ? readable.get() : raw;
}

void LogFailure(const Component& component, std::string_view call, const std::exception& failure) {
  LogError("ENGINE_CALL_FAILED component=" + ClassName(component) + " node=\"" + component.GetNode().name +
           "\" call=" + std::string(call) + " type=" + KindOf(failure) + " text=" + failure.what());
}

void Component::FailWithoutNode() { throw InvalidOperationError("The component isn't on a node yet"); }

Scene& Component::GetScene() const { return GetNode().GetScene(); }
Engine& Component::GetEngine() const { return GetScene().GetEngine(); }

void Component::SetEnabled(bool on) {
  if (enabled == on) return;
  // Read before the flag changes, since afterwards it would be false. The scene hears only of a
  // component that was active until now.
  bool wasActive = Active();
  enabled = on;
  if (wasActive) GetScene().Deactivated(*this);
}

StartedRoutine Component::StartRoutine(Routine routine) {
  return GetScene().StartRoutine(*this, std::move(routine));
}

void Component::Destroy() { GetScene().Doom(*this); }
// The component's own mark is tested first, so the node is asked only when that is unset.
bool Component::Doomed() const { return doomed || GetNode().Doomed(); }
