#pragma once
#include <algorithm>
#include <cmath>
#include <type_traits>

#include "engine/device/preferences.h"

// What players choose on a scale and keep. Whoever uses one reads it in `ReadPreferences`, and is asked to do
// so again when it changes.
template <class Number>
struct PlayerSetting {
  const char* key;
  Number usual, least, most;

  Number Read(const Preferences& preferences) const {
    if constexpr (std::is_integral_v<Number>) {
      return std::clamp(preferences.GetInt(key, usual), least, most);
    } else {
      const Number value = preferences.GetFloat(key, usual);
      return std::isfinite(value) ? std::clamp(value, least, most) : usual;
    }
  }
};

namespace settings {

inline constexpr PlayerSetting<int> colorLook{"QzColorLook", 0, 0, 2};
inline constexpr PlayerSetting<int> localWeather{"QzLocalWeatherV246", -1, -1, 3};
inline constexpr PlayerSetting<int> questQuiet{"QzQuestQuiet235", 0, 0, 1};  // no banners
inline constexpr PlayerSetting<int> questMarkerStill{"QzQuestMarkerStill235", 0, 0, 1};
inline constexpr PlayerSetting<float> brightness{"QzWorldBrightnessV066", 0.4f, -0.25f, 1.5f};
inline constexpr PlayerSetting<float> musicVolume{"QzMusicVolume", 0.35f, 0, 1};
inline constexpr PlayerSetting<float> effectVolume{"QzEffectVolume", 0.8f, 0, 1};
inline constexpr PlayerSetting<float> cameraSensitivity{"QzCameraSensitivityV062", 1, 0.35f, 1.6f};
inline constexpr PlayerSetting<float> runLockDistance{"QzRunLockDistanceV089", 1.5f, 1, 3};
inline constexpr PlayerSetting<float> stickFade{"QzCursorHidden", 0, 0, 100};  // percent

}  // namespace settings
