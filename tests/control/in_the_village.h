#pragma once
#include "companions/practice_session.h"
#include "core/world_load.h"
#include "engine/modules/modules.h"
#include "session/session.h"
#include "session/world_document.h"
#include "tests/support/client.h"
#include "ui/kit.h"

// A player who has just entered the practice village.
struct InTheVillage : Client {
  explicit InTheVillage(const Options& options = {}) : Client({{{.state = "bundled"}}}, options) {
    engine.modules.Add("hu.skelna.mobile.ClientNative", server);
    Seconds(1);
    uint8_t name[] = {'Q', 'z'}, password[] = {'p', 'w'}, token[] = {'t'};
    game.session->LoginRaw(name, password, token);
    Seconds(1);
    game.session->SelectCharacter(0);
    Until([this] { return game.worldLoad->WorldShows(); });
    game.ui->notices.Reset();
  }

  std::shared_ptr<PracticeSession> server = std::make_shared<PracticeSession>(engine.clock);

  // The player's place by what the server knows, from where players start, in metres.
  Vec2 Told() const {
    const QzActorSnapshot& main = *game.state->main;
    return Vec2(main.x - 969600, main.y - 274800) / 100.0f;
  }
};
