#pragma once
#include <array>
#include <vector>

#include "engine/base/math.h"
#include "session/world_document.h"

inline constexpr int villageX = 969600, villageY = 274800;      // the middle of the village, cm
inline constexpr int coveX = 590294, coveY = 109311;            // the landing place of the fishing cove
inline constexpr int jungleX = 2'100'400, jungleY = 2'663'600;  // its old entrance, which is closed
inline constexpr int huntX = 2'096'000, huntY = 556'400;        // the village once more, deserted

// What all of a kind have in common. Lengths are in centimetres, times in seconds.
struct PracticeKind {
  int type = 0, race = 0;
  int level = 1;
  int64_t life = 100;
  int speed = 100;       // in percent of the usual one
  float roams = 0;       // as far from home
  double rests = 6;      // from one walk to the next
  float sight = 0;       // it attacks players who come as near, and whoever strikes it
  int harm = 0;          // of its hardest bite; 0: it doesn't fight
  double bitePause = 0;  // between two bites
  int64_t experience = 0;
  bool greets = false;          // players who come near
  bool practises = false;       // on the stone
  double returns = 0;           // after its death; 0: it can't be killed
  std::array<int, 3> leaves{};  // items, on the ground
  uint32_t rides = 0;           // race of the mount; 0: it walks
  bool follows = false;         // the player, wherever they go
};

// Somebody who lives in the village, or something: who, where, how much life, and what they do next.
struct PracticeBeing {
  PracticeKind kind;
  QzActorSnapshot actor;  // its place and life as they were when it last decided what to do
  Vec2 home{};
  Vec2 from{}, to{};  // its way
  double left = 0, arrives = 0;
  double next = 0;  // when it decides anew
  int walks = 0;    // so far
  bool angry = false, pushed = false;
  double died = 0;
  double greeted = -1000;  // for the last time

  bool Fights() const { return kind.harm > 0; }
  bool Mortal() const { return kind.returns > 0; }
  int Weapon() const { return actor.parts.size() > 1 ? actor.parts[1] : 0; }
  Vec2 Place(double now) const;
  void WalkTo(Vec2 place, double now);
  void Stop(double now) { WalkTo(Place(now), now); }
  void Turn(Vec2 towards) { actor.angle = Heading(towards - to); }
  void Roam(double now);
  bool Greets(Vec2 player, double now);  // true: that is what it begins to do
  void Anger(double now);                // it hunts the player at once
  void Push(Vec2 place, double now);
  void Return(int64_t id);                 // after its death, as another one
  QzActorSnapshot Look(double now) const;  // as it is seen

  static float Heading(Vec2 way) { return glm::degrees(std::atan2(way.x, way.y)); }
};

Vec2 SquareNear(Vec2 place);  // the middle of the nearest of these

// People on the squares, and what lives around. `firstId`: theirs count from it.
std::vector<PracticeBeing> Villagers(int64_t firstId, double now);
