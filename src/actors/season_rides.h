#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/handle.h"
#include "engine/base/math.h"

class Node;
class QzMorvGame;
struct Actor;
struct QzSeasonRide259;
struct QzSystems;

// The flights of the season's sleigh, with two people in it.
class SeasonRides {
 public:
  explicit SeasonRides(QzMorvGame& game) : game(game) {}

  void SeasonRides259();  // each frame, once everybody has their place
  // Both sit in the pilot's sleigh. False: they don't fly, and `saddle` stays.
  bool SeasonSeat259(const Actor& view, Mat4& saddle) const;
  bool SeasonOwnedRide259() const;  // the player flies
  bool Flies(const Actor& view) const;

 private:
  const QzSeasonRide259* CurrentRide259(int64_t actor) const;
  float Elapsed(const QzSeasonRide259& ride) const;  // s
  double Age() const;                                // s since the server told of the rides
  void SetDown();                                    // the player, where the server has them
  void Place(const QzSeasonRide259& ride);
  void PlaceRider(int64_t id, Vec3 place, float facing, bool onGround);

  QzMorvGame& game;
  std::shared_ptr<const QzSystems> told;
  double seasonReceived259 = 0;               // s
  std::vector<Handle<Node>> seasonHidden259;  // passengers' own sleighs
  bool flies = false;                         // the player, in the last frame
};
