#pragma once
#include "companions/practice_world.h"
#include "session/world_document.h"
#include "tests/support/logged_in.h"
#include "ui/kit.h"

// A player in the village, of whom the test writes all documents.
struct Playing : LoggedIn {
  Playing() {
    world.main = QzActorSnapshot{.id = 3, .playerId = 77, .x = villageX, .y = villageY};
    Tell();
    Until([this] { return game.WorldShows(); });
    Frames(1);
  }
  void Tell() {
    session->Says("tick", world);
    Frames(3);
  }

  QzWorldSnapshot world{.stage = "playing", .worldEpoch = 7};
};
