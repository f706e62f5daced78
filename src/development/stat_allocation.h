#pragma once
#include <vector>

#include "game/server_request.h"
#include "session/world_document.h"
#include "ui/confirmation.h"

class QzMorvGame;
struct Touch;

// A finger on one of the buttons that spend points: a tap spends one, and who holds it spends on and on.
class QzStatAllocationRepeatV135 {
 public:
  static bool PointReady(const QzCharacterInfo& info, int stat);  // it can be raised now

  bool Begin(int finger, int stat, double now);
  void Pointer(int finger, bool inside, bool ended);
  void Reset() { *this = {}; }
  bool Ready(double now) const { return Captured() && now >= next; }  // it wants another one
  void MarkSent(double now);

  bool Captured() const { return Finger >= 0; }
  int Finger = -1;
  int Index = -1;  // of the stat

 private:
  double next = 0;  // s; not before
};

// Spends the player's points while the character's window shows. They are asked for one by one, each after
// the server has told what became of the last; whoever taps faster than that gets them all the same.
class StatAllocation {
 public:
  explicit StatAllocation(QzMorvGame& game) : game(game) {}
  void StatDevelopmentPollV135();  // each frame in the world
  bool Takes(int stat) const;      // a tap on its button, now
  void Drop();                     // what wasn't asked for yet

 private:
  bool StatUiAllowedV135() const;
  void FollowPointers();
  void Follow(const Touch& touch);
  void ObserveAnswer();
  void Ask();

  QzMorvGame& game;
  Reading reading;  // of the window: a finger that comes sooner was meant for what was there before
  QzStatAllocationRepeatV135 statRepeatV135;
  std::vector<int> wanted;  // stats, each for one point
  ServerRequest request;
  QzCharacterInfo before;  // the request
  bool begun = false;      // the server has said that it works on it
};
