#pragma once
#include <exception>
#include <utility>

class Component;

void LogFailure(const Component& component, const char* call, const std::exception& failure);

// Calls a hook or goes on with a routine. A failure that escapes is logged and ends this call only;
// the answer is false then.
template <class Call>
bool Contain(const Component& component, const char* name, Call&& call) {
  try {
    std::forward<Call>(call)();
    return true;
  } catch (const std::exception& failure) {
    LogFailure(component, name, failure);
    return false;
  }
}
