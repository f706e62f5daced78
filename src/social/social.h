#pragma once
#include <string_view>

#include "core/room.h"
#include "social/player_actions.h"
#include "social/social_ui.h"

struct QzActorSnapshot;

// Other players, and what the player has to do with them.
class Social : public Room {
 public:
  explicit Social(QzMorvGame& game) : Room(game), actions(game) {}

  PlayerActions actions;

  bool Near(const QzActorSnapshot& player) const;                     // enough to deal with each other
  bool Ask(std::string_view request, const QzActorSnapshot& player);  // the server, for what both must want
};
