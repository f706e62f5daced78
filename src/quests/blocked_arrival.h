#pragma once
#include <functional>
#include <string_view>

#include "engine/base/math.h"

class QzMorvGame;

// Whoever travels into the jungle may arrive where its old entrance was, and nobody can walk there.
class QzJungleArrival255 {
 public:
  static constexpr std::string_view Map = "natural_map";
  static constexpr int Capital = 0;  // as a destination

  // Each frame of an arrival: true while the player can't get away from there. `load`: number of the world's.
  bool Observe(int load, std::string_view map, Vec2 place, bool blocked);
  bool NeedsRecovery(int load) const { return stuck && load == watched; }

  // `underWay`: the server is at a journey. `send` tells whether the request was sent.
  bool IsWaiting(double now, bool underWay) const { return underWay || now < retryAt; }
  void ReturnToCapital(double now, bool underWay, const std::function<bool(int destination)>& send);
  bool DispatchFailed() const { return failed; }

 private:
  int watched = -1;
  bool stuck = false, failed = false;
  double retryAt = 0;  // s
};

// Keeps the world covered then, and offers the ways out: back to the capital, or to the sign-in.
class BlockedArrival {
 public:
  explicit BlockedArrival(QzMorvGame& game) : game(game) {}

  bool Holds();  // each frame in which a world could be uncovered
  bool Shows() const;
  void Draw();  // over the loading screen

 private:
  QzMorvGame& game;
  QzJungleArrival255 arrival;
};
