/*
 * Makes the sounds of skills: a gesture while one is performed, and an outburst when it takes
 * effect. Rising and Bursting pick a recipe for the given kind and build it from shared helpers
 * for air, chimes, choir, sparks and thunder. They leave the loudness open; Gesture and Outburst
 * set it at the end, so all recipes of one group come out equally loud.
 */
#include <array>
#include <cmath>

#include "noise.h"
#include "sounds.h"

namespace {

constexpr float gestureVolume = -18, outburstVolume = -13;  // dB
// The same three notes in each octave: three places on doubles the pitch, as from 293.66 to
// 587.33. Any choice of them sounds well together.
constexpr std::array scale{293.66f, 369.99f, 440.f, 587.33f, 739.99f, 880.f, 1174.66f, 1479.98f};

// Air that gathers until `peak` and goes, between two pitches.
Wave Rush(float seconds, float from, float to, float peak, uint32_t seed, float narrow = 1.4f) {
  // The pitch returns to `from`, and `to` may be the lower one. `peak` is in seconds, not a share,
  // and must lie within the length.
  return Times(
      Through(Pass::Band, Hiss(seconds, seed), Way({{0, from}, {peak, to}, {seconds, from}}), narrow),
      Swell(peak, seconds));
}

// After six halvings 1/64 of the main partial is left, so the end is not heard as a cut. The
// higher partials die sooner.
Wave Glass(float hertz, float half) {
  return Ring(6 * half,
              {{hertz, 1, half}, {2.76f * hertz, 0.35f, 0.5f * half}, {5.4f * hertz, 0.12f, 0.25f * half}});
}

// Notes of the scale that follow each other.
Wave Chimes(std::initializer_list<int> notes, float pause, float half) {
  Wave chimes;
  float at = 0;
  for (const int note : notes) {
    // `note` is a place in `scale`, 0..7, and is not checked. A note usually still rings when the
    // next begins: for Charm 0.54 s against a pause of 0.075 s.
    Add(chimes, Glass(scale[static_cast<size_t>(note)], half), at, 0.7f);
    at += pause;
  }
  return chimes;
}

Wave Choir(float seconds, std::initializer_list<float> notes) {
  Wave choir;
  for (const float hertz : notes)
    for (const float apart : {0.994f, 1.007f}) {
      // Two voices per note, slightly apart: 440 becomes about 437.4 and 443.1, which beat like
      // several singers. `hertz` inside the sine shifts the vibrato, so different notes do not
      // waver in step.
      const Curve sung = [=](float time) {
        return apart * hertz * (1 + 0.006f * std::sin(6.283f * 5.1f * time + hertz));
      };
      Add(choir, Spoken(Buzz(seconds, sung), {{560, 1, 4}, {980, 0.7f, 5}, {2600, 0.15f, 6}}), 0, 0.3f);
    }
  return Times(choir, Swell(0.45f * seconds, seconds));
}

// Clicks that come in bunches, as sparks do.
Wave Crackle(float seconds, float often, float hertz, uint32_t seed) {
  Wave clicks(static_cast<size_t>(seconds * soundRate));
  for (size_t i = 0; i < clicks.size(); ++i) {
    const int at = static_cast<int>(i);
    const float bunch = Noise(static_cast<float>(i) / soundRate * 22, 0.5f, seed);
    // The chance for one sample; dividing by the rate makes `often` a count per second. With 2200
    // and a `bunch` of 0.5 that is 550 clicks a second. The square deepens the lulls between
    // bunches.
    if (Random(at, 1, seed) < often * bunch * bunch / soundRate) clicks[i] = 2 * Random(at, 2, seed) - 1;
  }
  // The filter turns each lone sample into a short ringing tick near `hertz`.
  return Through(Pass::Band, clicks, Steady(hertz), 0.9f);
}

Wave Thunder(float seconds, float hertz, uint32_t seed) {
  Wave thunder = Through(Pass::Low, Hiss(seconds, seed),
                         Way({{0, 3 * hertz}, {0.4f * seconds, hertz}, {seconds, 0.4f * hertz}}), 0.9f);
  // The boom falls to 45 Hz in 0.2 s, so `seconds` must be longer than that to keep the stops in
  // order.
  Add(thunder, Times(Tone(seconds, Way({{0, 95}, {0.2f, 45}, {seconds, 36}})), Hit(0.004f, 0.15f)), 0, 0.6f);
  return Times(thunder, Struck(seconds));
}

// Only Cuts depends on the weapon.
Wave Rising(Performance performance, Weapon weapon) {
  using enum Performance;
  switch (performance) {
    case Cuts:  // one of them
      // Blow has set a loudness of its own, but Gesture sets it anew, so heavy and light weapons
      // end up alike here.
      return Blow(weapon, 3);
    case Whirl: {
      Wave whirl;
      // Four turns that overlap by 0.12 s. The start times also give the seeds 0, 11, 22 and 33,
      // so no two turns have the same noise.
      for (const float at : {0.f, 0.22f, 0.44f, 0.66f})
        Add(whirl, Rush(0.34f, 420, 1300, 0.15f, static_cast<uint32_t>(50 * at)), at);
      return whirl;
    }
    case Lunge:
      return Rush(0.42f, 350, 2400, 0.30f, 3, 2);
    case Slam:
      return Rush(0.6f, 260, 1100, 0.42f, 4);
    case Roar: {
      const Wave throat = Buzz(0.7f, Way({{0, 105}, {0.15f, 170}, {0.7f, 95}}));
      return Times(Spoken(throat, {{560, 1, 4}, {1080, 0.8f, 5}, {2450, 0.4f, 6}}), Swell(0.18f, 0.7f));
    }
    case Charm:
      return Chimes({0, 2, 3, 4, 5, 6}, 0.075f, 0.09f);
    case Brace: {
      // A low thump for the stance, under the ring of metal.
      Wave brace = Times(Tone(0.3f, Way({{0, 170}, {0.3f, 80}})), Struck(0.3f));
      Add(brace, Ring(0.5f, {{870, 0.5f, 0.07f}, {1390, 0.4f, 0.05f}, {2270, 0.3f, 0.03f}}), 0, 0.5f);
      return brace;
    }
    case Call:
      return Rush(0.7f, 300, 1900, 0.6f, 6, 2.5f);
    case Hurl:
      return Rush(0.36f, 1500, 520, 0.12f, 7, 1.2f);
    case Touch:
      return Thunder(0.8f, 160, 8);
    case Shoot:
    case ShootUp:
      return Shot();
    case Bless:
      return Choir(1.1f, {293.66f, 440.f, 587.33f});
    default:  // Vanish
      return Rush(0.5f, 2800, 500, 0.08f, 9, 0.8f);
  }
}

Wave Bursting(Specks specks) {
  switch (specks) {
    case Specks::Sparks: {
      Wave sparks = Crackle(0.7f, 2200, 3800, 21);
      sparks = Times(sparks, Hit(0.003f, 0.12f));
      Add(sparks, Rush(0.5f, 900, 3200, 0.05f, 22, 2), 0, 0.25f);
      Add(sparks, Thunder(0.4f, 400, 23), 0, 0.35f);
      return sparks;
    }
    case Specks::Signs:
      return Sum({Chimes({3, 5, 6, 7}, 0.055f, 0.16f), Choir(0.9f, {587.33f, 880.f})});
    case Specks::Dust:
      return Thunder(1.0f, 260, 25);
    case Specks::Cloud: {
      // Noise instead of a voice goes through low formants: a dark breath without a pitch.
      const Wave dark = Spoken(Hiss(0.9f, 26), {{310, 1, 5}, {620, 0.5f, 6}, {1450, 0.35f, 7}});
      return Times(dark, Swell(0.2f, 0.9f));
    }
    default: {  // Fire
      // The filter opens within 0.12 s as the flame flares up, then closes slowly.
      Wave fire = Through(Pass::Low, Hiss(1.1f, 27), Way({{0, 500}, {0.12f, 2600}, {1.1f, 350}}), 0.8f);
      fire = Times(fire, [](float time) {
        return Swell(0.14f, 1.1f)(time) * (0.6f + 0.8f * Noise(time * 26, 0.5f, 28));
      });
      // It ends at 1.08 s, within the 1.1 s of the flame.
      Add(fire, Crackle(1.0f, 500, 2300, 29), 0.08f, 0.9f);
      return fire;
    }
  }
}

}  // namespace

Wave Gesture(Performance performance, Weapon weapon) {
  return Finished(gestureVolume, Rising(performance, weapon));
}
Wave Outburst(Specks specks) { return Finished(outburstVolume, Bursting(specks)); }
