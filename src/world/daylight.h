#pragma once
#include "engine/base/math.h"
#include "engine/render/light.h"
#include "world/global_sky.h"

class QzMorvGame;

// How a world is lit; colours as people pick them.
struct WorldLight {
  Color sun;
  float intensity = 1;
  Quat direction = noRotation;  // in which the sun or the moon shines
  Ambient ambient;
  Fog fog;

  static WorldLight Outdoors(const QzGlobalSkyV168& sky);
  static WorldLight Indoors();
};

// Lets the time of day be seen: in the light of the sun or the moon, in the shadows and in the mist far away.
class Daylight {
 public:
  explicit Daylight(QzMorvGame& game) : game(game) {}

  void Shine();  // each frame in the world

 private:
  QzMorvGame& game;
};
