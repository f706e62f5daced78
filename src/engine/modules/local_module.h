#pragma once
#include <functional>

#include "engine/modules/modules.h"

// A module inside this program: each operation is a function whose parameters and result are of the kinds
// that a ModuleArgument and a ModuleResult can hold.
//
//   auto session = std::make_shared<LocalModule>();
//   session->On("select", [&](int32_t slot) { return slot == 0; });
//   engine.modules.Add("hu.skelna.mobile.ClientNative", session);
class LocalModule : public Module {
 public:
  template <class Function>
  void On(std::string operation, Function function) {
    operations[std::move(operation)].function = Untyped(std::function(std::move(function)));
  }

  void Refuse(std::string operation) {  // with whatever it is called
    operations[std::move(operation)].function = [](Arguments) { return false; };
  }

  bool Knows(std::string_view operation) const { return operations.contains(operation); }
  int Calls(std::string_view operation) const;  // so far, with those that failed

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override;

 private:
  using Arguments = std::span<const ModuleArgument>;
  struct Operation {
    std::function<ModuleResult(Arguments)> function;
    int calls = 0;
  };

  template <class Result, class... Parameters>
  static std::function<ModuleResult(Arguments)> Untyped(std::function<Result(Parameters...)> function) {
    return [function = std::move(function)](Arguments arguments) {
      if (arguments.size() != sizeof...(Parameters))
        throw ModuleError("another number of arguments is expected");
      return CallWith(function, arguments, std::index_sequence_for<Parameters...>());
    };
  }

  template <class Result, class... Parameters, size_t... index>
  static ModuleResult CallWith(const std::function<Result(Parameters...)>& function, Arguments arguments,
                               std::index_sequence<index...>) {
    if (!(std::holds_alternative<std::decay_t<Parameters>>(arguments[index]) && ...))
      throw ModuleError("an argument of another type is expected");
    if constexpr (std::is_void_v<Result>) {
      function(std::get<std::decay_t<Parameters>>(arguments[index])...);
      return {};
    } else {
      return function(std::get<std::decay_t<Parameters>>(arguments[index])...);
    }
  }

  std::map<std::string, Operation, std::less<>> operations;
};
