#pragma once
#include <optional>

#include "engine/base/random.h"
#include "world/climate_policy.h"
#include "world/global_sky.h"

// What falls from the sky, and how wet that makes the ground. Players choose it for themselves; who doesn't,
// sees the clouds that all see, and it never rains.
class Weather {
 public:
  enum Kind { clear, drizzle, rain, storm };

  void SetMode(int mode);  // a kind, or below 0 for none
  int SelectedMode246() const { return manual; }
  bool Automatic() const { return manual < 0; }

  // Each frame, after so many seconds. Nights are always clear, and indoors nothing falls.
  void Pass(const QzGlobalSkyV168& sky, bool outdoors, QzWorldClimatePolicy::Utc now, double seconds,
            Random& chance);

  Kind Mode = clear;
  float Wetness = 0;    // of the ground, 0..1
  float Cloud = 0.06f;  // share of the sky
  float Flash = 0;      // of lightning, 0..0.3
  bool Pours() const { return Mode >= rain; }
  int Drops(int tier) const;  // in the air around the player

 private:
  int manual = -1;
  std::optional<QzWorldClimatePolicy::Utc> lastPass;
  double gameTime = 0, nextLightning = 0;  // s
};
