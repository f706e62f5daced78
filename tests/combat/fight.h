#pragma once
#include <functional>

#include "actors/actors.h"
#include "engine/json/record.h"
#include "tests/support/in_the_village.h"

// A player in the village, with everybody there, to whom the server tells what the test wants.
struct Fight : InTheVillage {
  explicit Fight(const Options& options = {}) : InTheVillage(options) {
    Until([this] { return game.actors->All().size() > game.state->actors.size(); });
  }

  // Only in the next frames; afterwards it tells the truth again.
  void Tell(const std::function<void(QzWorldSnapshot& state)>& change, int frames = 1) {
    for (int frame = 0; frame < frames; ++frame) {
      QzWorldSnapshot state = *game.state;
      change(state);
      game.session->TryAcceptWorldSnapshot(WriteRecord(state));
      Frames(1);
    }
  }
};
