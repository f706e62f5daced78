#pragma once
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <vector>

// A sound while it is made: samples for one ear, around -1..1, and what shapes them. Times are seconds.
using Wave = std::vector<float>;
using Curve = std::function<float(float time)>;
inline constexpr int soundRate = 44100;

struct Stop {
  float time, value;
};
Curve Way(std::vector<Stop> stops);  // from one to the next, by equal factors; none may be 0
Curve Hit(float rise, float half);   // up at once, and half as loud after each `half`
Curve Struck(float seconds);         // the same, and nothing is left after that time
Curve Swell(float peak, float end);  // up to there, and down to nothing
inline Curve Steady(float value) {
  return [value](float) { return value; };
}

Wave Hiss(float seconds, uint32_t seed);       // white noise
Wave Tone(float seconds, const Curve& hertz);  // a pure one
Wave Buzz(float seconds, const Curve& hertz);  // with all that is above it, as a string or a throat
struct Partial {
  float hertz, volume, half;
};
Wave Ring(float seconds, std::initializer_list<Partial> partials);    // of something struck
Wave Pluck(float seconds, float hertz, float bright, uint32_t seed);  // a string; `bright`: 0..1

enum class Pass { Low, Band, High };
Wave Through(Pass pass, const Wave& wave, const Curve& hertz, float narrow = 0.7f);
// A throat: each formant lets through what is around it.
struct Formant {
  float hertz, volume, narrow;
};
Wave Spoken(const Wave& wave, std::initializer_list<Formant> formants);
Wave Times(Wave wave, const Curve& volume);
void Add(Wave& to, const Wave& wave, float at = 0, float volume = 1);  // makes it longer where needed
Wave Sum(std::initializer_list<Wave> waves);
// Its end goes over into its beginning, so that it can repeat.
Wave Looped(const Wave& wave, float overlap);

float Loudness(const Wave& wave);  // of its loudest moment as people hear it, dB
float LoudestAt(const Wave& wave);
Wave AsLoudAs(float loudness, const Wave& wave);
Wave Finished(float loudness, const Wave& wave);  // the same, and silent at both ends
std::string WaveFile(const Wave& wave);
