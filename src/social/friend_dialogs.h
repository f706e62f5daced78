#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "engine/base/math.h"
#include "social/friends.h"
#include "ui/confirmation.h"

struct OverlayRow;

// Questions over everything else: whether the player really means a change of the lists, and whether somebody
// may be a friend. The latter is asked when the player has time for it; who fights only hears of it.
class FriendDialogs {
 public:
  FriendDialogs(QzMorvGame& game, Friends& friends) : game(game), friends(friends) {}

  std::vector<OverlayRow> Rows();
  void Poll();  // each frame
  void ForgetWorld();

 private:
  const QzFriendInvite224* Invite() const;  // that is asked about
  bool MayAsk() const;
  void Tell(const QzFriendInvite224& invite);
  void PutOff();
  void DrawReview();
  void DrawInvitation();

  QzMorvGame& game;
  Friends& friends;
  Confirmation<Friends::Wish> confirmation;
  Reading reading;  // of an invitation
  // Invitations by their serials:
  std::optional<int> asked;
  std::set<int> told, putOff;  // the latter only wait in the list
};
