#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/engine.h"
#include "session/session.h"

// A session module that writes down what it is asked, and answers as a test tells it to: else with true.
struct ScriptedModule : Module {
  std::vector<std::string> calls;  // moveItem(4, 3, 7, 27001L, 1L)
  std::map<std::string, std::function<ModuleResult()>, std::less<>> answers;

  std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

 protected:
  ModuleResult Answer(std::string_view operation, std::span<const ModuleArgument> arguments) override;
};

// The real bridge over it. Each frame is long enough for a poll.
struct ScriptedSession {
  std::shared_ptr<ScriptedModule> module = std::make_shared<ScriptedModule>();
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvSessionBridge& bridge;

  ScriptedSession();
  void Tell(std::string state);  // until told otherwise
  void Fail(std::string operation, std::string kind);
  bool Login();
};
