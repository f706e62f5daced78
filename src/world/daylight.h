#pragma once
#include <memory>

#include "engine/base/handle.h"
#include "engine/base/math.h"
#include "engine/render/light.h"
#include "world/global_sky.h"

class Material;
class Node;
class PropertySet;
class QzMorvGame;
class QzMorvMap;
class Rain;
class Texture;
class Weather;

// How a world is lit; colours as people pick them.
struct WorldLight {
  Color sun;
  float intensity = 1;
  Quat direction = noRotation;  // in which the sun or the moon shines
  Ambient ambient;
  Fog fog;
  float day = 0.35f, cloud = 0.55f;  // what shaders know of the sky
  Vec3 toSun{0}, toMoon{0};          // even while they are below the horizon
  float solarVisibility = 0;

  static WorldLight Outdoors(const QzGlobalSkyV168& sky, const Weather& weather);
  static WorldLight Indoors();
};

// Lets the time of day and the weather be seen: in the light of the sun or the moon, in the sky, in the
// shadows, in the mist far away, in rain and wet ground.
class Daylight {
 public:
  explicit Daylight(QzMorvGame& game);
  ~Daylight();

  // Each frame in the world. `sight`: as far as one sees from the ground, m. Who flies sees farther.
  void Shine(float sight);

 private:
  float Altitude() const;  // of the player over the ground, m
  void TellShaders(const WorldLight& light, PropertySet& globals);
  void ShowSky(const WorldLight& light, const QzGlobalSkyV168& sky);
  void MakeSky();
  void Wet(float wetness);  // the ground

  QzMorvGame& game;
  std::unique_ptr<Texture> clouds;
  std::unique_ptr<Material> skyMaterial;
  Handle<Node> shell;  // of the sky; none: no map had one yet
  std::unique_ptr<Rain> rain;
  Handle<QzMorvMap> wetMap;
  float lastWet = 0;  // what that map knows
};
