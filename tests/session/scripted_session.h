#pragma once
#include "companions/session_script.h"
#include "engine/engine.h"
#include "session/session.h"
#include "tests/support/log_in.h"

// The real bridge over a scripted session module. Each frame is long enough for a poll.
struct ScriptedSession {
  std::shared_ptr<SessionScript> module = std::make_shared<SessionScript>();
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  QzMorvSessionBridge& bridge;

  ScriptedSession();
  bool Login() { return LogIn(bridge); }
};
