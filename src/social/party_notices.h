#pragma once
#include "engine/base/math.h"

class Party;
class QzMorvGame;
struct QzPartyMember;

// At the left edge: an invitation that waits, and how the other members fare.
class PartyNotices {
 public:
  PartyNotices(QzMorvGame& game, const Party& party) : game(game), party(party) {}

  void PartyNotificationsGUI() const;

 private:
  Vec2 Corner() const;
  void DrawMember(const QzPartyMember& member, const Rect& row) const;

  QzMorvGame& game;
  const Party& party;
};
