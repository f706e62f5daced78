#pragma once
#include <string>
#include <vector>

#include "assets/lazy_catalogue.h"
#include "engine/base/math.h"
#include "session/new_events.h"

class QzMorvGame;
struct QzPendingPush;
struct QzPushEvent223;

// How a kind of monster is knocked down and gets up again: its clips.
struct QzReaction223 {
  int race = 0;
  std::string flying, recover;
};
struct QzReactionCatalog223 {
  int schema = 0;
  std::vector<QzReaction223> rows;
};
QzReactionCatalog223 ParseKnockDowns(const std::string& text);  // throws a FormatError

// Monsters that a blow throws back.
class Pushes {
 public:
  explicit Pushes(QzMorvGame& game);

  void PollPush223();   // each frame: they fly, fall and get up
  void CombatPushes();  // each frame: tells the server how far they get where it asks for that
  void Reset() { unseen = {}; }

 private:
  void KnockDown(const QzPushEvent223& push);
  bool CanBePushed(const QzPendingPush& push) const;
  Vec3 EndOf(const QzPendingPush& push) const;

  QzMorvGame& game;
  NewEvents unseen;
  LazyCatalogue<QzReactionCatalog223> reactions223;
  double answeredAt = 0;  // s; when the last state that was answered came
};
