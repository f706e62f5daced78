/*
 * A player in the practice village who talks to its people from afar, and for whom tests can
 * rewrite the systems document that the server answers with.
 */
#pragma once
#include <functional>

#include "engine/json/record.h"
#include "session/systems_document.h"
#include "tests/support/in_the_village.h"

struct Customer : InTheVillage {
  void TalkTo(int64_t person) {
    server->world.TalkFromAfar(person);
    Seconds(1);
  }
  // The server tells this from now on.
  void Tell(const std::function<void(QzSystems&)>& change) {
    QzSystems systems = *game.systems;
    change(systems);
    server->On("systems", [text = WriteRecord(systems)] { return text; });
    Seconds(0.5);
  }
};
