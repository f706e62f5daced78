/*
 * Keeps shaders by name, building each as it is added.
 */
#include "engine/render/shader.h"

#include <algorithm>

Shader& ShaderLibrary::Add(std::unique_ptr<Shader> shader) {
  // The old shader of that name still exists while the new one is built.
  if (build) build(*shader);
  for (auto& known : shaders) {
    if (known->name != shader->name) continue;
    known = std::move(shader);
    return *known;
  }
  return *shaders.emplace_back(std::move(shader));
}

Handle<Shader> ShaderLibrary::Find(std::string_view name) const {
  for (const auto& shader : shaders)
    if (shader->name == name) return *shader;
  return {};
}
