#pragma once
#include <any>
#include <map>
#include <typeindex>

// Keeps one thing of each type, which begins as the type declares it and stays at its place.
class PracticeMemory {
 public:
  template <class Thing>
  Thing& Of() {
    std::any& kept = things[typeid(Thing)];
    return kept.has_value() ? *std::any_cast<Thing>(&kept) : kept.emplace<Thing>();
  }

 private:
  std::map<std::type_index, std::any> things;
};
