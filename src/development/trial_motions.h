#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/base/math.h"

struct QzTrialState;
struct QzTrialSwap;

// How things on Uriel's table move. Times are those of the engine's clock, lengths the stage's own.

// A wheel with ten fields. Whoever pushes it doesn't know where it will stop: it turns until that is told,
// and then runs out as if it had been so from the first.
class TrialWheel {
 public:
  static constexpr int fields = 10;
  static constexpr float field = 360.0f / fields;  // degrees

  void Push(double now);
  void StopAt(int number, double now);            // 1 to 10, under the pointer
  void StopBetween(double now);                   // two numbers: it means nothing
  float Angle(double now) const;                  // degrees clockwise; at 0 the 1 is under the pointer
  double Rests() const { return since + lasts; }  // when it stands still, once it is known where

 private:
  void StopAtAngle(float angle, double now);

  float from = 0;  // its angle then
  double since = 0;
  double lasts = 0;  // s that it runs out for
  bool pushed = false;
};

// A die that a hand takes, shakes until the server has rolled, and throws so that its face lies on top.
class TrialDie {
 public:
  struct Place {
    Vec3 position{0};  // of its middle, from where it comes to rest
    Quat turn = noRotation;
    bool operator==(const Place&) const = default;
  };

  static Vec3 Direction(int face);  // in which it shows when the die isn't turned

  void Take(double now);
  void Throw(int face, double now);
  void PutBack(double now) { Throw(face, now); }
  void Show(int shown);  // it lies there
  Place At(double now) const;
  double Rests() const;

 private:
  static constexpr double never = -1000;
  int face = 1, before = 1;
  double taken = never, thrown = never;
  bool inHand = false;
};

// The cups of a round. They are numbered by where they stood at first.
namespace TrialCupGame {
inline constexpr double showsChest = 3, shuffled = 15.5, lasts = 16;  // s from its beginning

Vec3 Slot(int slot, int count);                                         // cards have theirs, too
std::vector<int> Slots(int count, std::span<const QzTrialSwap> swaps);  // of each cup, after these
std::vector<Vec3> Places(const QzTrialState& trial, double time);       // s since the beginning
float Lift(double time, double until);  // 0..1, of a cup that shows what is below
}  // namespace TrialCupGame
