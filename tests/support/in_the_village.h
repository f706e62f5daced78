#pragma once
#include <algorithm>
#include <cmath>
#include <string>

#include "companions/practice_session.h"
#include "companions/practice_world.h"
#include "control/control.h"
#include "control/npc_talk.h"
#include "engine/input/input.h"
#include "engine/modules/modules.h"
#include "session/session.h"
#include "session/world_document.h"
#include "tests/support/at_the_harbour.h"
#include "tests/support/log_in.h"
#include "ui/kit.h"

// A player of the practice server, who hasn't signed in yet.
struct PracticeGuest : Harbour {
  explicit PracticeGuest(const Options& options = {}) : Harbour(options) {
    engine.modules.Add("hu.skelna.mobile.ClientNative", server);
  }

  std::shared_ptr<PracticeSession> server = std::make_shared<PracticeSession>(engine.clock);

  // Turns to a place, in metres from where players start, and walks there or as far as the way is free.
  void WalkTo(Vec2 place) {
    const auto turn = [&] {
      const Vec2 way = place - Place();
      game.control->Look(180 - glm::degrees(std::atan2(way.x, way.y)), 34);
      return glm::length(way);
    };
    turn();
    engine.input.KeyDown(Key::W);
    Frames(1);
    Until([&] { return turn() < 0.3f || !game.control->Walking(); });
    engine.input.KeyUp(Key::W);
    Seconds(0.3);
  }

  // `about`: their first subject.
  void TalkTo(std::string_view who, std::string_view about) {
    InteractNpc(game, *std::ranges::find(game.state->actors, who, &QzActorSnapshot::name));
    Reply("1.   " + std::string(about));
  }
  // In a talk, once the choices have been there long enough to be read.
  void Reply(std::string_view choice) {
    Until([&] {
      const GuiItem* there = screen.FindControl(choice);
      return there && there->enabled;
    });
    Press(choice);
  }
  Vec2 Place() const { return (game.control->ServerPlace() - Vec2(villageX, villageY)) / 100.0f; }

  // The player's place by what the server knows, from where players start, in metres.
  Vec2 Told() const {
    const QzActorSnapshot& main = *game.state->main;
    return Vec2(main.x - villageX, main.y - villageY) / 100.0f;
  }
};

// A player who has just entered the practice village.
struct InTheVillage : PracticeGuest {
  explicit InTheVillage(const Options& options = {}) : PracticeGuest(options) {
    Seconds(1);
    LogIn(*game.session);
    Seconds(1);
    game.session->SelectCharacter(0);
    Until([this] { return game.WorldShows(); });
    game.ui->notices.Reset();
  }
};
