#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/errors.h"

// What only the phone can pass on.
enum class PhoneObject { Activity, AssetManager };

using ModuleArgument = std::variant<bool, int32_t, int64_t, float, std::string_view, std::span<const uint8_t>,
                                    std::span<const int32_t>, PhoneObject>;
using ModuleResult = std::variant<std::monostate, bool, int32_t, int64_t, std::string, std::vector<uint8_t>>;

// A companion class of the phone's application. Calls are made by name, on the main thread, and block:
//
//   auto session = engine.modules.Find("hu.skelna.mobile.ClientNative");
//   if (session->Call<bool>("select", slot)) ...
//   std::string document = session->Call<std::string>("tick");
//
// A failure is an Error whose kind is the failure's type name.
class Module {
 public:
  virtual ~Module() = default;

  // No text and no bytes read as empty ones.
  template <class Result = void, class... Arguments>
  Result Call(std::string_view operation, const Arguments&... arguments) {
    const std::array<ModuleArgument, sizeof...(arguments)> list{ModuleArgument(arguments)...};
    ModuleResult result = Answer(operation, list);
    if constexpr (!std::is_void_v<Result>) {
      if (Result* value = std::get_if<Result>(&result)) return std::move(*value);
      if (std::is_scalar_v<Result> || !std::holds_alternative<std::monostate>(result))
        throw ModuleError(std::string(operation) + " gave a result of another type");
      return Result();
    }
  }

 protected:
  // Texts and arrays are the caller's and may be wiped after the call.
  virtual ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) = 0;
};

// The modules that the phone brings along, by class name.
class Modules {
 public:
  void Add(std::string name, std::shared_ptr<Module> module);  // in place of an earlier one of that name
  std::shared_ptr<Module> Find(std::string_view name) const;   // a ModuleError when there is none

 private:
  std::map<std::string, std::shared_ptr<Module>, std::less<>> modules;
};
