#pragma once
#include <map>

#include "engine/base/math.h"
#include "engine/base/random.h"
#include "session/movement_documents.h"
#include "session/world_document.h"

class Clock;

// What it wears, as far as it is seen or counts in a fight.
struct PracticeGear {
  int weapon = 0, armour = 0, hair = 0, wings = 0, aura = 0;
  std::vector<int> glows;
  int harm = 0, guard = 0, life = 0;
};

// The player's character as the server knows it: where it is, how far it may walk before asking, how much
// life it has, and how it grows.
class PracticeHero {
 public:
  static constexpr int highestLevel = 500;

  explicit PracticeHero(const Clock& clock) : clock(clock) {}

  void Enter(const QzCharacterSlot& character);  // in a new epoch, and at first without moving
  void Open() { open = true; }                   // the client has built the world
  void Travel(Vec2 place);                       // also in a new epoch, but it stays as it is
  void Leave(QzCharacterSlot& character);        // which keeps its place and level

  int64_t Epoch() const { return epoch; }  // of the world; it counts the entries
  bool Acts() const { return open && !actor.dead; }
  Vec2 Place() const { return {actor.x, actor.y}; }
  Vec2 Ahead(float distance) const;                       // a place before its feet
  const QzActorSnapshot& Actor() const { return actor; }  // its id is 0 while nobody is in the world

  QzMoveReceipt Move(int x, int y, float angle);
  QzMovementWindow Window() const;
  void Put(Vec2 place, float angle);   // where the client already shows it
  void Jump(Vec2 place, Vec2 facing);  // where the server puts it
  void Face(Vec2 place);
  // A blow or a cast keeps it from walking, and ends what it did before.
  int Begin(double seconds);
  bool Does(int action) const;  // still
  bool Busy() const { return Does(action); }
  void StopActing() { busyUntil = 0; }
  int Harm(int percent = 100);  // of a blow, by chance
  bool Spend(int mana);         // false: there isn't as much
  void TakeLife(int harm);
  int Parry(int harm) const;  // what is left of it
  void Heal(int percent = 40);
  void Refresh();  // with mana
  void Wear(const PracticeGear& gear);
  void Ride(int race);  // or down again
  void FightPlayers(int mode) { actor.pkMode257 = mode; }
  void Bless(int skill, double seconds);
  double Blessed(int skill) const;                  // s that it still lasts
  bool Restart();                                   // on the nearest square
  void LetRest();                                   // which gives back life and mana
  bool Gain(int64_t experience);                    // true: it has reached the next level
  int64_t Experience() const { return stats.exp; }  // towards that
  bool CanRaise(int character, int stat) const;     // a revision, and one of the four
  void Raise(int stat);
  void Describe(QzWorldSnapshot& state) const;

 private:
  std::string_view Refusal(int x, int y, float angle) const;
  void Grow();
  void CountStrength();
  int StatPoints() const;  // not spent yet

  const Clock& clock;
  Random chance{7};
  bool open = false;
  int64_t epoch = 0;
  QzActorSnapshot actor;
  PracticeGear gear;
  QzCharacterStats stats;
  int revision = 0;                 // of the stats
  int64_t moves = 0;                // answered
  int64_t jumps = 0;                // to where the server put it
  int action = 0;                   // the newest one
  std::map<int, double> blessings;  // until when, by skill
  double lastMove = -1, busyUntil = 0, rested = 0, died = 0, entered = 0;
};
