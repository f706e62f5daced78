/*
 * Makes rain, wind and birdsong as longer backgrounds. Each builds its wave, lets slow noise or
 * random values vary it, and sets its loudness last. That is done with AsLoudAs and not with
 * Finished, whose silent ends would be heard as a gap when a sound repeats.
 */
#include <cmath>

#include "noise.h"
#include "sounds.h"

namespace {
constexpr float rainVolume = -18, windVolume = -24, birdVolume = -22;  // dB
}

// A steady rush, and drops near by that are heard one by one.
Wave Rain() {
  constexpr float seconds = 9, overlap = 1;
  Wave rain = Through(Pass::High, Through(Pass::Low, Hiss(seconds, 101), Steady(7500)), Steady(900), 0.5f);
  rain = Times(rain, [](float time) { return 0.8f + 0.4f * Noise(time * 1.7f, 0.5f, 102); });
  constexpr int drops = 420;
  for (int i = 0; i < drops; ++i) {
    const auto random = [i](int which) { return Random(i, which, 103); };
    // Mostly low drops, since the product of two random values is mostly small; 3300 Hz is the
    // upper bound.
    const float hertz = 700 + 2600 * random(1) * random(2);
    const Wave drop = Times(Tone(0.03f, Way({{0, hertz}, {0.03f, 1.5f * hertz}})), Hit(0.001f, 0.005f));
    // The latest drop starts 0.05 s before the end and lasts 0.03 s, so Add never lengthens the
    // rain.
    Add(rain, drop, (seconds - 0.05f) * random(0), 0.9f * random(3) * random(4));
  }
  return AsLoudAs(rainVolume, Looped(rain, overlap));
}

Wave Wind(float seconds) {
  // Drives both pitch and volume, so stronger wind is higher too: 0.5 gives 490 Hz and a volume of
  // 0.40.
  const auto gust = [](float time) { return Layered(time * 0.35f, 0.5f, 3, 111); };
  const Wave wind = Through(
      Pass::Band, Hiss(seconds, 112), [&](float time) { return 180 + 620 * gust(time); }, 1.3f);
  return AsLoudAs(windVolume, Times(wind, [&](float time) { return 0.15f + gust(time) * gust(time); }));
}

// Three of them: one whistles two notes, one trills, one chatters.
Wave Birds(float seconds) {
  Wave birds(static_cast<size_t>(seconds * soundRate));
  const auto note = [](float from, float to, float length) {
    return Times(Tone(length, Way({{0, from}, {length, to}})), Swell(0.4f * length, length));
  };
  // The last 3 s get no new call. A call starts up to 1.5 s late and lasts at most about 0.83 s,
  // so it ends in time: 10 s hold four calls.
  for (int call = 0; static_cast<float>(call) * 2.3f < seconds - 3; ++call) {
    const auto random = [call](int which) { return Random(call, which, 121); };
    const float at = 2.3f * static_cast<float>(call) + 1.5f * random(0), away = 0.25f + 0.75f * random(1);
    const int kind = static_cast<int>(3 * random(2));
    const float pitch = 1 + 0.08f * random(3);
    for (int i = 0; i < (kind == 0 ? 2 : kind == 1 ? 14 : 6); ++i) {
      const float step = static_cast<float>(i);
      if (kind == 0)
        Add(birds, note(pitch * (i == 0 ? 3300 : 2600), pitch * (i == 0 ? 3200 : 2650), 0.24f),
            at + 0.3f * step, away);
      if (kind == 1)
        Add(birds, note(4300 * pitch, 3700 * pitch, 0.045f), at + 0.06f * step, away * (0.5f + 0.03f * step));
      if (kind == 2) Add(birds, note(2900 * pitch, 4900 * pitch, 0.07f), at + 0.13f * step, 0.7f * away);
    }
  }
  return AsLoudAs(birdVolume, birds);
}
