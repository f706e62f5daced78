#include "companions/practice_session.h"

// Lets the player get down from a mount; seals in the bags call one. Nobody gets down in the middle of a
// blow.
class PracticeMounts : public PracticeAddition {
 public:
  explicit PracticeMounts(PracticeSession& session) : PracticeAddition(session) {
    server.OnAction("mount_unmount", [this](auto arguments) { return arguments.empty() && GetDown(); });
  }

 private:
  bool GetDown() {
    constexpr double gettingDown = 0.4;  // s
    if (!world.hero.Acts() || world.hero.Actor().mountVnum == 0) return false;
    if (world.hero.Busy())
      return server.Deny("[LC;Harc közben nem szállhatsz le.;You can't get down while you fight.]");
    world.After(gettingDown, [this] {
      if (world.hero.Actor().mountVnum != 0) world.hero.Ride(0);
    });
    return true;
  }
};

const PartOfVillage<PracticeMounts> added;
