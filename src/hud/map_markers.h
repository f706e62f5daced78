#pragma once
#include <cstdint>

#include "hud/map_sheet.h"

class QzMorvGame;
struct QzActorSnapshot;

// Those nearby, on pictures of the ground.
class MapMarkers {
 public:
  explicit MapMarkers(const QzMorvGame& game) : game(game) {}

  // `round`: only the circle inside the sheet's area shows.
  void NearbyMapMarkers(const MapSheet& sheet, bool round, float radius) const;
  const QzActorSnapshot* At(const MapSheet& sheet, bool round, Vec2 point) const;  // none: nobody's answers

 private:
  template <class Visit>
  void ForEach(const MapSheet& sheet, bool round, Visit visit) const;

  const QzMorvGame& game;
};
