#pragma once
#include <cstdint>

#include "hud/map_sheet.h"

class QzMorvGame;
struct QzActorSnapshot;

// The player and those nearby on pictures of the ground, told apart by shape and colour.
class MapMarkers {
 public:
  explicit MapMarkers(const QzMorvGame& game) : game(game) {}

  // `round`: only the circle inside the sheet's area shows.
  void NearbyMapMarkers(const MapSheet& sheet, bool round, float size) const;
  const QzActorSnapshot* Nearest(const MapSheet& sheet, bool round, Vec2 point, float reach) const;
  void DrawPlayer(const MapSheet& sheet, float size) const;

 private:
  template <class Visit>
  void ForEach(const MapSheet& sheet, bool round, Visit visit) const;

  const QzMorvGame& game;
};
