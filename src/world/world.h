#pragma once
#include <memory>
#include <string_view>

#include "game/room.h"

class Daylight;
class FrameStatistics;
class GraphicsTier;
class Weather;

// How the world looks, and what of it is there. The map itself is `game.map`.
class World : public Room {
 public:
  explicit World(QzMorvGame& game);
  ~World() override;

  void ReadPreferences() override;  // also when the player has set the weather or the colours

  void UseStoredQuality();    // at the start
  void SetQuality(int tier);  // of the graphics: at once, and for the next runs
  int Quality() const;
  std::string_view Limitation() const;    // what the device can't do at this quality; empty: nothing
  const FrameStatistics* Frames() const;  // none: no tier is in use yet
  void ConfigureMap();                    // once a new one is ready

  void Show();  // each frame in which it is seen
  void Hide();
  void Shine();     // each frame in it: the light of this time of day
  void Surround();  // the same: the ground and the things around the player

  const std::unique_ptr<Weather> weather;  // world/weather.h

 private:
  std::unique_ptr<GraphicsTier> graphics;
  std::unique_ptr<Daylight> daylight;
};
