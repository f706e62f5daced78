#pragma once
#include <memory>
#include <string>

#include "engine/base/handle.h"

class QzMorvGame;
class QzMorvOriginalModel;
struct Actor;
struct QzSkills;

// Shows the strikes that the server announces for the player, and passes on what it tells about fights.
class MeleePresentation {
 public:
  explicit MeleePresentation(QzMorvGame& game) : game(game) {}

  // Each frame, and `immediate` when a strike may just have begun. True: one is seen from now on.
  bool PollMeleePresentation(bool immediate);
  void Reset();

 private:
  void ReadSkills();
  bool ClipFits(const Actor& own, const std::string& clip) const;
  bool Show(Actor& own);

  QzMorvGame& game;
  double nextMeleePoll = 0;                // s
  std::shared_ptr<const QzSkills> skills;  // that was read last
  bool failed = false;                     // the last time, which was told
  int shownMeleeSerial = 0;
  Handle<QzMorvOriginalModel> shownMeleeModel;  // on which it was shown; another one shows it again
};
