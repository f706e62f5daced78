#pragma once
#include <cstdint>
#include <string_view>

class QzMorvGame;
struct QzCharacterInfo;
struct Touch;

// A finger on one of the buttons that spend points: a tap spends one, and who holds it spends on and on, each
// after the server has told what became of the last.
class QzStatAllocationRepeatV135 {
 public:
  static bool PointReady(const QzCharacterInfo& info, int stat);  // it can be raised now

  // Whose character it is, and in which world: another one ends it.
  bool Begin(int finger, int stat, double now, int64_t player, int64_t world);
  void Pointer(int finger, bool inside, bool ended);
  void Reset() { *this = {}; }
  // The next point may be asked for. Once there can't be any more, the finger holds nothing.
  bool Ready(double now, int64_t player, int64_t world, const QzCharacterInfo& info);
  void MarkSent(double now, const QzCharacterInfo& info);

  bool Captured() const { return Finger >= 0; }
  int Finger = -1;
  int Index = -1;  // of the stat

 private:
  bool Awaiting = false;                   // the answer to the last request
  bool sent = false;                       // there was one
  int beforePoints = 0, sentRevision = 0;  // then
  int64_t owner = 0, epoch = 0;
  double next = 0;  // s; not before
};

// Spends the player's points while the character's window shows.
class StatAllocation {
 public:
  explicit StatAllocation(QzMorvGame& game) : game(game) {}
  void StatDevelopmentPollV135();  // each frame in the world

 private:
  bool StatUiAllowedV135() const;
  void FollowPointers();
  void Follow(const Touch& touch);

  QzMorvGame& game;
  QzStatAllocationRepeatV135 statRepeatV135;
};
