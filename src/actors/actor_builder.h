#pragma once
#include <cstdint>
#include <set>

#include "actors/actor.h"

class QzMorvGame;

// Builds what an actor is shown by.
class ActorBuilder {
 public:
  explicit ActorBuilder(QzMorvGame& game) : game(game) {}

  // Whoever can't be built is shown by a fixed shape, or by nothing.
  Actor CreateActor(const QzActorSnapshot& actor, bool own);
  // For a panel: below `parent`, out of the player's reach. Throws when it can't be built.
  Actor CreateEntryPreviewActor(Node& parent, const QzActorSnapshot& actor, bool own);
  // How players stand, walk and strike depends on what they hold.
  void ConfigureActorCombat231(Actor& view, bool own) const;

 private:
  void BuildModel(Actor& view, bool own);
  bool StandIn(Actor& view);
  void Report(int race, bool standsIn, const std::string& reason);

  QzMorvGame& game;
  std::set<int> missingVisualRaces;  // that were reported in this world
  int64_t missingVisualEpoch = -1;
};
