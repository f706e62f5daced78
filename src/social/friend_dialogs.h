#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/math.h"
#include "social/friends.h"
#include "ui/confirmation.h"

struct OverlayRow;

// Questions over everything else: whether the player really means a change of the lists, and whether somebody
// may be a friend. The latter is asked when the player has time for it.
class FriendDialogs {
 public:
  FriendDialogs(QzMorvGame& game, Friends& friends) : game(game), friends(friends) {}

  std::vector<OverlayRow> Rows();
  void Poll();  // each frame

 private:
  const QzFriendInvite224* Invite() const;  // that is asked about
  bool MayAsk() const;
  void DrawReview();
  void DrawInvitation();

  QzMorvGame& game;
  Friends& friends;
  Confirmation<Friends::Wish> confirmation;
  std::optional<int> asked;  // the invitation's serial
};
