/*
 * Gives tests a client that plays against a PracticeSession without drawing. The session is
 * registered as the module ClientNative and shares the engine's clock, so its time passes just
 * while Seconds runs frames. A test logs in, enters the village and then acts through the bridge;
 * what the server makes of it shows in State after further frames.
 */
#pragma once
#include <gtest/gtest.h>

#include "companions/practice_session.h"
#include "engine/engine.h"
#include "engine/json/record.h"
#include "engine/scene/scene.h"
#include "session/quest_document.h"
#include "session/session.h"

// Plays through the client's own bridge.
struct PracticePlayer {
  Engine engine{{.draw = false, .time = Clock::Mode::Steady}};
  // Has to come after engine, whose scene it is built in.
  QzMorvSessionBridge& bridge = engine.scene.AddNode("Qz").Add<QzMorvSessionBridge>();
  std::vector<std::string> stages;  // each once, in their order

  PracticePlayer() {
    engine.modules.Add("hu.skelna.mobile.ClientNative", std::make_shared<PracticeSession>(engine.clock));
  }

  // Needs a snapshot to have arrived, which is why Seconds asks for one before it calls this.
  const QzWorldSnapshot& State() const { return *bridge.WorldSnapshot(); }

  void Seconds(double seconds) {
    for (const double end = engine.clock.Now() + seconds; engine.clock.Now() < end;) {
      engine.Frame();
      // Compares with the last stage alone, so a stage that comes back later is listed again, and
      // one that passes within a single frame is missed.
      if (bridge.WorldSnapshot() && (stages.empty() || stages.back() != State().stage))
        stages.push_back(State().stage);
    }
  }

  bool Login(std::string password = "titok", std::string_view account = "Qz") {
    const std::vector<uint8_t> name(account.begin(), account.end()), token{1};
    const std::span secret(reinterpret_cast<uint8_t*>(password.data()), password.size());
    // True means that the request was taken, not that the password is right: a wrong one shows a
    // second later as the stage "error".
    const bool taken = bridge.LoginRaw(name, secret, token);
    Seconds(1);
    return taken;
  }

  void EnterVillage(int slot = 0) {
    EXPECT_TRUE(bridge.SelectCharacter(slot));
    Seconds(1);
    bridge.MarkWorldPrepared();
    Seconds(0.1);
  }

  void AnswerTalk(int choice) {
    EXPECT_TRUE(bridge.QuestAnswer(ReadRecord<QzQuest>(bridge.ReadQuest())->serial, choice));
  }

  std::string Walk(int x, int y) {
    const auto receipt = bridge.MoveChecked(villageX + x, villageY + y, 90, true);
    return receipt ? receipt->reason : "none";
  }
};
