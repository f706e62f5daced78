#pragma once
#include <exception>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

class Component;

std::string ClassName(const std::type_info& type);
template <class T>
std::string ClassName(const T& thing) {
  return ClassName(typeid(thing));
}

void LogFailure(const Component& component, std::string_view call, const std::exception& failure);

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
