#pragma once
#include <vector>

#include "companions/practice_beings.h"
#include "companions/recent_events.h"
#include "companions/timetable.h"
#include "engine/base/random.h"
#include "session/movement_documents.h"
#include "session/world_document.h"

class Clock;

// The practice village as a server knows it: who is there, what befalls them, and how far the player may walk
// before asking. Nothing happens by itself: whoever asks it something first calls LetLive.
class PracticeWorld {
 public:
  explicit PracticeWorld(const Clock& clock) : clock(clock), later(clock) {}

  void Enter(const QzCharacterSlot& character);  // in a new epoch, and at first without moving
  void Open() { open = true; }                   // the client has built the world
  void Leave(QzCharacterSlot& character);        // which keeps its place
  void LetLive();

  bool Target(int64_t id);  // 0: none
  QzMoveReceipt Move(int x, int y, float angle);
  QzMovementWindow Window() const;
  void Describe(QzWorldSnapshot& state) const;

  // For what else there is to do in it
  double Now() const;
  int64_t Epoch() const { return epoch; }
  bool Acts() const { return open && !main.dead; }  // the player
  const QzActorSnapshot& Player() const { return main; }
  Vec2 PlayerPlace() const { return {main.x, main.y}; }
  void Put(Vec2 place, float angle);                          // the player, where the client knows it to be
  void Busy(double seconds) { busyUntil = Now() + seconds; }  // the player can't walk
  bool Restart();
  PracticeBeing* Find(int64_t id);  // alive
  void Hurt(PracticeBeing& being, int harm, int flags = 0);
  void HurtPlayer(int harm);
  Random chance{7};

 private:
  std::string_view Refusal(int x, int y, float angle) const;
  void Decide(PracticeBeing& being);
  bool Hunts(const PracticeBeing& being) const;
  void Hunt(PracticeBeing& being);
  void Bite(PracticeBeing& being);
  void TakeLife(QzActorSnapshot& victim, Vec2 place, int harm, int flags);

  // It gets the next serial; they grow over all kinds of events.
  template <class Event>
  void Happens(RecentEvents<Event>& events, Event event) {
    event.serial = ++serials;
    events.Add(std::move(event), Now());
  }

  const Clock& clock;
  Timetable later;
  bool open = false;
  int64_t epoch = 0;
  QzActorSnapshot main;
  std::vector<PracticeBeing> beings;
  int64_t nextId = 1;
  int64_t target = 0;
  int64_t moves = 0;  // answered
  int64_t jumps = 0;  // of the player, whom the server put elsewhere
  double lastMove = -1, busyUntil = 0, died = 0;
  double entered = 0;

  int64_t serials = 0;
  struct {
    RecentEvents<QzDamageEvent> damage;
    RecentEvents<QzActorMotionSnapshot> motions;
  } happened;
};
