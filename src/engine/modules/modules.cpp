/*
 * Keeps modules by name under shared ownership, so one already found outlives its replacement
 * here.
 */
#include "engine/modules/modules.h"

void Modules::Add(std::string name, std::shared_ptr<Module> module) {
  modules[std::move(name)] = std::move(module);
}

std::shared_ptr<Module> Modules::Find(std::string_view name) const {
  const auto found = modules.find(name);
  if (found == modules.end()) throw ModuleError("there is no module " + std::string(name));
  return found->second;
}
