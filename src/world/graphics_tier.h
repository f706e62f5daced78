#pragma once
#include "world/graphics_profile.h"

class QzMorvGame;

// The graphics tier that the player chose, or the phone's own, and what it changes in the engine and the
// world.
class GraphicsTier {
 public:
  explicit GraphicsTier(QzMorvGame& game) : game(game) {}

  void UseStored();           // at the start
  void SetQuality(int tier);  // at once, and for the next runs
  int Quality() const { return profile.Tier; }
  const QzGraphicsProfile& Profile() const { return profile; }
  void ConfigureMap();  // once a new one is ready

 private:
  void ConfigureEngine();
  void ConfigureCamera();
  void ConfigureSun();

  QzMorvGame& game;
  QzGraphicsProfile profile;
};
