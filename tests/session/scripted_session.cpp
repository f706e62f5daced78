#include "tests/session/scripted_session.h"

#include "engine/base/errors.h"
#include "engine/scene/scene.h"

namespace {

struct Written {
  std::string operator()(bool value) const { return value ? "true" : "false"; }
  std::string operator()(int32_t value) const { return std::to_string(value); }
  std::string operator()(int64_t value) const { return std::to_string(value) + "L"; }
  std::string operator()(float value) const { return std::to_string(value) + "f"; }
  std::string operator()(std::string_view value) const { return '"' + std::string(value) + '"'; }
  std::string operator()(std::span<const uint8_t> bytes) const {
    return '<' + std::string(bytes.begin(), bytes.end()) + '>';
  }
  std::string operator()(std::span<const int32_t> values) const {
    std::string text = "[";
    for (const int32_t value : values) text += (text.size() > 1 ? " " : "") + std::to_string(value);
    return text + ']';
  }
  std::string operator()(PhoneObject) const { return "phone"; }
};

}  // namespace

ModuleResult ScriptedModule::Answer(std::string_view operation, std::span<const ModuleArgument> arguments) {
  std::string call(operation);
  for (const ModuleArgument& argument : arguments)
    call += (&argument == arguments.data() ? "(" : ", ") + std::visit(Written(), argument);
  calls.push_back(call + (arguments.empty() ? "()" : ")"));
  const auto answer = answers.find(operation);
  return answer == answers.end() ? true : answer->second();
}

ScriptedSession::ScriptedSession() : bridge(engine.scene.AddNode("Qz").Add<QzMorvSessionBridge>()) {
  engine.modules.Add("hu.skelna.mobile.ClientNative", module);
  engine.clock.SetFrameLength(0.1);
  Tell("");
}

void ScriptedSession::Tell(std::string state) {
  module->answers["tick"] = [state = std::move(state)] { return state; };
}

void ScriptedSession::Fail(std::string operation, std::string kind) {
  module->answers[std::move(operation)] = [kind = std::move(kind)]() -> ModuleResult {
    throw Error(kind, "scripted");
  };
}

bool ScriptedSession::Login() {
  uint8_t account[] = {'Q', 'z'}, password[] = {'p', 'w'}, token[] = {'t'};
  return bridge.LoginRaw(account, password, token);
}
