#pragma once
#include "control/npc_tap_selection.h"
#include "control/player_identity.h"
#include "control/selection_ring.h"

class QzMorvGame;
struct Actor;
struct QzActorSnapshot;

// The villager or the player that the player has tapped on: one of them at most. Actors go by their ids; 0 is
// nobody.
class Selection {
 public:
  explicit Selection(QzMorvGame& game) : game(game), ring(game) {}

  int64_t SelectedNpc() const { return npcSelection.Selected(); }
  const Actor* SocialActorV166() const;  // the selected player, while it is still the same one
  int64_t ExplicitPeer257() const { return SocialActorV166() ? socialIdentityV166.Vid : 0; }
  bool LegalPeer257(int64_t id) const;  // it is the selected player, and may be attacked

  void NpcTapped(const QzActorSnapshot& npc);
  void PlayerTappedV166(const QzActorSnapshot& player);
  void ResetNpcSelection() { npcSelection.Reset(); }
  void ClearPlayerTargetV166(bool notify);  // and tell the server

  void Poll();  // each frame: who is gone isn't selected any more
  void Forget();

 private:
  const Actor* Npc() const;

  QzMorvGame& game;
  QzNpcTapSelection npcSelection;
  QzPlayerIdentityV166 socialIdentityV166;
  SelectionRing ring;
};
