/*
 * Makes sounds by arithmetic, as waves of samples at soundRate. Tone, Buzz, Hiss, Ring and Pluck
 * are the sources; Through and Spoken filter them, and Times, Add and Sum shape and mix them.
 * Curves, functions of the time in seconds, steer pitch, filter and volume. Finished belongs at
 * the end of the chain, since mixing after it would change the loudness it has set.
 */
#include "sound_kit.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <numeric>

#include "noise.h"
#include "sound_writer.h"

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr int retuned = 16;  // samples for which a filter stays as it is

size_t Count(float seconds) { return static_cast<size_t>(seconds * soundRate); }
float TimeOf(size_t sample) { return static_cast<float>(sample) / soundRate; }

template <class Make>
Wave Made(float seconds, Make make) {
  Wave wave(Count(seconds));
  for (size_t i = 0; i < wave.size(); ++i) wave[i] = make(TimeOf(i));
  return wave;
}

// A filter of the second order that stays sound while it is retuned.
struct Filter {
  // `low` and `band` carry over from sample to sample, so each wave needs a filter of its own.
  float g = 0, k = 1, low = 0, band = 0;

  void Tune(float hertz, float narrow) {
    // The tangent grows without bound towards half the sample rate, so the pitch is held at 0.45
    // of it.
    g = std::tan(pi * std::clamp(hertz, 10.f, 0.45f * soundRate) / soundRate);
    k = 1 / narrow;
  }
  std::array<float, 3> Step(float in) {  // low, band, high
    const float high = (in - (g + k) * band - low) / (1 + g * (g + k));
    const float toBand = g * high, nowBand = toBand + band;
    band = nowBand + toBand;
    const float toLow = g * nowBand, nowLow = toLow + low;
    low = nowLow + toLow;
    // The order must match the values of Pass, which Through uses as the index. The band is scaled
    // by k, so its peak stays at 1 however narrow it is.
    return {nowLow, k * nowBand, high};
  }
};

// Ears hardly notice deep sounds, and notice high ones a little more.
Wave AsHeard(const Wave& wave) {
  Wave heard = Through(Pass::High, wave, Steady(60), 0.5f);
  // Far above 1700 Hz the two parts add up to 1.58, about 4 dB more.
  Add(heard, Through(Pass::High, wave, Steady(1700)), 0, 0.58f);
  return heard;
}

struct Moment {
  float power = 0, middle = 0;  // s
};
// Slides a window over the wave and keeps the strongest mean power. The sum is a double because
// samples are added and taken away again throughout. It is divided by the full window even while
// that fills, so a very short sound counts as quieter.
Moment Loudest(const Wave& wave, float length) {
  Moment loudest;
  const size_t count = Count(length);
  double power = 0;
  for (size_t i = 0; i < wave.size(); ++i) {
    power += wave[i] * wave[i];
    if (i >= count) power -= wave[i - count] * wave[i - count];
    const auto mean = static_cast<float>(power / static_cast<double>(count));
    // The window ends at i, so its middle lies half a length earlier: an end at 0.10 s with 0.03 s
    // gives 0.085 s.
    if (mean > loudest.power) loudest = {mean, std::max(0.f, TimeOf(i) - length / 2)};
  }
  return loudest;
}

}  // namespace

// Needs at least two stops, at rising times, with values above zero, because it goes by ratios:
// halfway from 100 to 400 it gives 200. Outside the stops the nearest value holds.
Curve Way(std::vector<Stop> stops) {
  return [stops = std::move(stops)](float time) {
    size_t next = 1;
    while (next + 1 < stops.size() && stops[next].time < time) ++next;
    const Stop &from = stops[next - 1], &to = stops[next];
    const float t = std::clamp((time - from.time) / (to.time - from.time), 0.f, 1.f);
    return from.value * std::pow(to.value / from.value, t);
  };
}

Curve Hit(float rise, float half) {
  return [=](float time) { return time < rise ? time / rise : std::exp2(-(time - rise) / half); };
}

Curve Struck(float seconds) {
  // Six halvings leave about 1/64, and the straight slope takes that to zero at the end.
  return [hit = Hit(0.001f, seconds / 6), seconds](float time) { return hit(time) * (1 - time / seconds); };
}

Curve Swell(float peak, float end) {
  return [=](float time) {
    const float part = time < peak ? time / peak : (end - time) / (end - peak);
    return part <= 0 ? 0 : SmoothStep(part) * part;
  };
}

Wave Hiss(float seconds, uint32_t seed) {
  Wave wave(Count(seconds));
  for (size_t i = 0; i < wave.size(); ++i) wave[i] = 2 * Random(static_cast<int>(i), 0, seed) - 1;
  return wave;
}

Wave Tone(float seconds, const Curve& hertz) {
  float phase = 0;
  return Made(seconds, [&](float time) {
    // The phase is summed up step by step, so a gliding pitch makes no jumps; wrapping it keeps
    // the float precise in long tones.
    phase += hertz(time) / soundRate;
    phase -= std::floor(phase);
    return std::sin(2 * pi * phase);
  });
}

// A saw whose jump is rounded, so that nothing above what can be heard folds back.
Wave Buzz(float seconds, const Curve& hertz) {
  float phase = 0;
  return Made(seconds, [&](float time) {
    const float step = hertz(time) / soundRate;
    phase += step;
    phase -= std::floor(phase);
    float value = 2 * phase - 1;
    // Within one step on either side of the jump a parabola is taken off. At phase 0 the raw value
    // is -1 and the correction -1, which gives 0; a full step later the correction is 0.
    if (phase < step) {
      const float t = phase / step;
      value -= 2 * t - t * t - 1;
    } else if (phase > 1 - step) {
      const float t = (phase - 1) / step;
      value -= t * t + 2 * t + 1;
    }
    return value;
  });
}

Wave Ring(float seconds, std::initializer_list<Partial> partials) {
  Wave wave(Count(seconds));
  for (const Partial& partial : partials)
    Add(wave, Times(Tone(seconds, Steady(partial.hertz)), Hit(0.001f, partial.half)), 0, partial.volume);
  return Times(wave, [seconds](float time) { return 1 - time / seconds; });
}

// A short noise goes round in the string, and loses its high parts first.
Wave Pluck(float seconds, float hertz, float bright, uint32_t seed) {
  // The averaging below delays by half a sample, so the loop is that much shorter. The whole part
  // becomes the string's length and `tune` makes up the fraction, without which high notes would
  // be off pitch.
  const float length = soundRate / hertz - 0.5f;
  const auto whole = static_cast<size_t>(length);
  const float part = length - static_cast<float>(whole), tune = (1 - part) / (1 + part);
  // One sample more than needed, so that rounding in Count cannot leave the string short.
  Wave string = Through(Pass::Low, Hiss(static_cast<float>(whole + 1) / soundRate, seed),
                        Steady(600 + 9000 * bright * bright));
  string.resize(whole);
  // Each is plucked as strongly as the others, and rests where it is.
  const float count = static_cast<float>(whole),
              mean = std::accumulate(string.begin(), string.end(), 0.f) / count;
  // The averaging does not weaken a constant offset, so it would linger in the string.
  for (float& value : string) value -= mean;
  const float size = std::sqrt(std::inner_product(string.begin(), string.end(), string.begin(), 0.f) / count);
  for (float& value : string) value *= 0.25f / size;
  Wave wave(Count(seconds));
  float before = 0, tuned = 0, tunedFrom = 0;
  // The loss for one round, with `hertz` rounds a second: the sound halves in 0.35 + 90 / hertz
  // seconds, 1.35 s at 90 Hz and 0.45 s at 900 Hz.
  const float kept = std::exp2(-1 / (hertz * (0.35f + 90 / hertz)));  // deep ones ring longer
  for (size_t i = 0; i < wave.size(); ++i) {
    float& here = string[i % whole];
    const float out = here, soft = 0.5f * (out + before);
    before = out;
    tuned = tune * (soft - tuned) + tunedFrom;
    tunedFrom = soft;
    // Written back after `out` was read, to be heard one round later.
    here = kept * tuned;
    wave[i] = out;
  }
  // A hand damps it at last.
  return Times(wave, [seconds](float time) { return std::min(1.f, 3 * (1 - time / seconds)); });
}

Wave Through(Pass pass, const Wave& wave, const Curve& hertz, float narrow) {
  Filter filter;
  Wave passed(wave.size());
  for (size_t i = 0; i < wave.size(); ++i) {
    if (i % retuned == 0) filter.Tune(hertz(TimeOf(i)), narrow);
    passed[i] = filter.Step(wave[i])[static_cast<size_t>(pass)];
  }
  return passed;
}

Wave Spoken(const Wave& wave, std::initializer_list<Formant> formants) {
  Wave spoken;
  for (const Formant& formant : formants)
    Add(spoken, Through(Pass::Band, wave, Steady(formant.hertz), formant.narrow), 0, formant.volume);
  return spoken;
}

Wave Times(Wave wave, const Curve& volume) {
  for (size_t i = 0; i < wave.size(); ++i) wave[i] *= volume(TimeOf(i));
  return wave;
}

// Lengthens `to` where needed. `wave` must be another object, as the resize would change it too,
// and `at` must not be negative.
void Add(Wave& to, const Wave& wave, float at, float volume) {
  const size_t start = Count(at);
  to.resize(std::max(to.size(), start + wave.size()));
  for (size_t i = 0; i < wave.size(); ++i) to[start + i] += volume * wave[i];
}

Wave Sum(std::initializer_list<Wave> waves) {
  Wave sum;
  for (const Wave& wave : waves) Add(sum, wave);
  return sum;
}

Wave Looped(const Wave& wave, float overlap) {
  // 10 s with an overlap of 2 s make a loop of 8 s. The wave must be at least twice as long as the
  // overlap.
  const size_t shared = Count(overlap), length = wave.size() - shared;
  Wave loop(wave.begin(), wave.begin() + static_cast<std::ptrdiff_t>(length));
  for (size_t i = 0; i < shared; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(shared);  // of equal power
    // The loop opens with the sample that followed its last one, so the seam is smooth. The
    // squares of the two weights add up to 1, which keeps noise evenly strong.
    loop[i] = loop[i] * std::sqrt(t) + wave[length + i] * std::sqrt(1 - t);
  }
  return loop;
}

float Loudness(const Wave& wave) {
  // In decibels, from the loudest tenth of a second; silence gives -120 instead of minus infinity.
  return 10 * std::log10(std::max(Loudest(AsHeard(wave), 0.1f).power, 1e-12f));
}
float LoudestAt(const Wave& wave) { return Loudest(wave, 0.03f).middle; }

Wave AsLoudAs(float loudness, const Wave& wave) {
  const Wave sound = Through(Pass::High, wave, Steady(30));
  // Rumble is removed before measuring, so it does not count. From -26 to a wanted -20 the gain is
  // about 2.
  const float gain = std::pow(10.f, (loudness - Loudness(sound)) / 20);
  constexpr float straight = 0.6f, bend = 0.35f;  // peaks come close to full volume, and never there
  Wave loud(sound.size());
  std::ranges::transform(sound, loud.begin(), [&](float value) {
    const float size = std::abs(gain * value);
    // Up to 0.6 nothing changes; above that, values near 0.95 without passing it: 1.0 becomes
    // about 0.885. Strongly bent sounds end up a little below the loudness asked for.
    const float bent = size < straight ? size : straight + bend * std::tanh((size - straight) / bend);
    return std::copysign(bent, value);
  });
  return loud;
}

Wave Finished(float loudness, const Wave& wave) {
  constexpr float in = 0.0008f, out = 0.012f;
  const float end = TimeOf(wave.size());
  return Times(AsLoudAs(loudness, wave), [=](float time) {
    // Ramps of 0.8 ms at the start and 12 ms at the end keep the edges from clicking.
    return std::min({1.f, time / in, (end - time) / out});
  });
}

std::string WaveFile(const Wave& wave) { return WriteWave({1, soundRate, wave}); }
