#pragma once
#include "engine/base/handle.h"
#include "world/graphics_profile.h"

class FrameStatistics;
class QzMobileWorldTarget;
class QzMorvGame;
class QzMorvGraphics;

// The graphics tier that the player chose, or the phone's own, and what it changes in the engine and the
// world.
class GraphicsTier {
 public:
  static constexpr float shadowStrength = 0.8f;  // by day, in clear weather

  explicit GraphicsTier(QzMorvGame& game) : game(game) {}

  void UseStored();           // at the start
  void SetQuality(int tier);  // at once, and for the next runs
  int Quality() const { return profile.Tier; }
  const QzGraphicsProfile& Profile() const { return profile; }
  void ConfigureLook();  // by the player's colours and brightness
  void ConfigureMap();   // once a new one is ready
  const FrameStatistics* Frames() const;

  void ShowWorld();  // each frame in which it is seen
  void HideWorld();

 private:
  void ConfigureEngine();
  void ConfigureSun();
  void UpdateWorldGraphicsActivity();

  QzMorvGame& game;
  QzGraphicsProfile profile;
  Handle<QzMorvGraphics> graphics;  // on the world's camera, as is
  Handle<QzMobileWorldTarget> target;
};
