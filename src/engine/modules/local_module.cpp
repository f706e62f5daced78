/*
 * Finds operations by name, counts their calls and runs the functions behind them.
 */
#include "engine/modules/local_module.h"

int LocalModule::Calls(std::string_view operation) const {
  const auto found = operations.find(operation);
  return found == operations.end() ? 0 : found->second.calls;
}

ModuleResult LocalModule::Answer(std::string_view operation, std::span<const ModuleArgument> arguments) {
  const auto found = operations.find(operation);
  if (found == operations.end()) throw ModuleError("there is no operation " + std::string(operation));
  // Counted before the function runs, so a call that throws counts too.
  ++found->second.calls;
  return found->second.function(arguments);
}
