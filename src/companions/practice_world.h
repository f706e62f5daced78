#pragma once
#include <functional>
#include <vector>

#include "companions/practice_beings.h"
#include "companions/practice_hero.h"
#include "companions/recent_events.h"
#include "companions/timetable.h"
#include "session/skills_document.h"
#include "session/systems_document.h"

// The practice village: who is there, and what befalls them. Nothing happens by itself: whoever asks it
// something first calls LetLive.
class PracticeWorld {
 public:
  explicit PracticeWorld(const Clock& clock) : hero(clock), clock(clock), later(clock) {}

  void Enter(const QzCharacterSlot& character);
  void Leave(QzCharacterSlot& character);
  void Travel(Vec2 place);
  void LetLive();
  bool Target(int64_t id);  // 0: none
  bool TalkTo(int64_t id);  // who turns to the player
  bool TalkFromAfar(int64_t id);
  // The player stands as near, or talks to them from afar.
  bool Reaches(const PracticeBeing& being, float distance) const;
  void Describe(QzWorldSnapshot& state) const;
  void Describe(QzSkills& skills) const;
  void Describe(QzSystems& systems) const;

  PracticeHero hero;
  Random chance{8};

  // For what else there is to do in it
  double Now() const;
  int64_t UnixTime() const;  // s since 1970
  void After(double seconds, std::function<void()> happens) { later.After(seconds, std::move(happens)); }
  int64_t Targeted() const { return target; }
  PracticeBeing* Find(int64_t id);                          // alive
  std::vector<int64_t> Named(std::string_view name) const;  // alive
  std::vector<int64_t> Foes(Vec2 place, float distance);    // that can be killed, the nearest first
  bool InSight(Vec2 place) const;                           // on the player's map
  const std::vector<PracticeBeing>& Beings() const { return beings; }
  void Hurt(PracticeBeing& being, int harm, int flags = 0);
  void HurtHero(int harm);
  void Earn(int64_t experience);          // the player; as much as for a beast of that worth
  int64_t Join(PracticeBeing companion);  // beside the player; its id
  void SendAway(int64_t id);              // for good
  void Tame(int race);                    // they attack nobody by themselves
  void Notice(std::string text);          // the player reads it for a while
  void Tell(std::string event, std::vector<std::string> arguments);  // in the systems' document
  // What follows from a death.
  void OnDeath(std::function<void(const PracticeBeing&)> follows) { deaths.push_back(std::move(follows)); }

  // And from a conversation.
  void OnTalk(std::function<void(const PracticeBeing&)> follows) { talks.push_back(std::move(follows)); }

  // It gets the next serial; they grow over all kinds of events.
  template <class Event>
  void Happens(RecentEvents<Event>& events, Event event) {
    event.serial = ++serials;
    events.Add(std::move(event), Now());
  }
  struct {
    RecentEvents<QzDamageEvent> damage;
    RecentEvents<QzActorMotionSnapshot> motions;
    RecentEvents<QzGatherEvent222> gathers;
    RecentEvents<QzPointEffectEvent> points;
    RecentEvents<QzGradeEffect267> grades;
    RecentEvents<QzPushEvent223> pushes;
    RecentEvents<QzArrowEvent> arrows;
    RecentEvents<QzPotionSoundEvent> potions;
    RecentEvents<QzHitEventV170> hits;  // of others
    RecentEvents<QzEmotionEvent> emotions;
  } happened;

 private:
  void Decide(PracticeBeing& being);
  void Greet(const PracticeBeing& being);
  bool Notices(const PracticeBeing& being) const;
  bool Hunts(const PracticeBeing& being) const;
  void Hunt(PracticeBeing& being);
  void Bite(PracticeBeing& being);
  void Practise(PracticeBeing& being);
  void Follow(PracticeBeing& being);
  bool Begin(PracticeBeing& partner);  // a talk
  void Crack(PracticeBeing& stone);
  void CallHelp(const PracticeBeing& stone);
  void TellHarm(const QzActorSnapshot& victim, Vec2 place, int harm, int flags);
  void Die(PracticeBeing& being);

  const Clock& clock;
  Timetable later;
  std::vector<PracticeBeing> beings;
  int64_t nextId = 1;
  int64_t target = 0;
  int64_t afar = 0;  // who is talked to from anywhere
  int64_t serials = 0;
  std::string notice;
  double noticed = 0;                 // s
  std::vector<QzSystemEvent> events;  // the newest
  int lastEvent = 0;
  std::vector<std::function<void(const PracticeBeing&)>> deaths, talks;
};
