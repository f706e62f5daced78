/*
 * Makes the sounds of steps, weapons, hits and voices out of noise, tones and rings. Small helpers
 * shape one layer each, and the public functions lay several of them over each other with Add.
 * Each public function ends in Finished, which sets the loudness in dB, so the volumes inside only
 * weigh the layers against each other. Where a `number` is given, it shifts the pitch through
 * Varied and seeds the noise, which makes the variants of one kind differ.
 */
#include <cmath>

#include "noise.h"
#include "sounds.h"

namespace {

// How loud each kind is, dB.
constexpr float stepVolume = -26, pawVolume = -28, hoofVolume = -21, blowVolume = -18, hitVolume = -15,
                voiceVolume = -15, cryVolume = -13;

// `by` is the largest share of change either way: with 0.1 and a random value of 1, 210 becomes
// 231, and 0.5 leaves it alone. Two calls with one number ask for the same random value, so the
// layers of a sound shift together.
float Varied(float value, uint32_t number, float by = 0.1f) {
  return value * (1 + by * (2 * Random(static_cast<int>(number), 7, 51) - 1));
}

// What cuts through the air: a noise that rises, passes and falls.
Wave Air(float seconds, float hertz, float narrow, uint32_t seed) {
  // Pitch and volume share this peak, so the noise is highest when it is loudest. For 0.42 s at
  // 640 Hz it comes after about 0.18 s, on the way from 288 Hz up to 640 and down to 256.
  const float peak = 0.42f * seconds;
  const Curve pitch = Way({{0, 0.45f * hertz}, {peak, hertz}, {seconds, 0.4f * hertz}});
  return Times(Through(Pass::Band, Hiss(seconds, seed), pitch, narrow), Swell(peak, seconds));
}

// Many small bits, fewer and fewer.
Wave Crumbs(float seconds, float hertz, int count, uint32_t seed) {
  Wave crumbs;
  for (int i = 0; i < count; ++i) {
    const auto random = [&](int which) { return Random(i, which, seed); };
    // The product of two random values is mostly small, which crowds the bits near the start.
    // Later ones are also quieter, down to nothing at `seconds`.
    const float at = seconds * random(0) * random(1), pitch = hertz * (0.5f + 1.5f * random(2));
    Add(crumbs, Ring(0.03f, {{pitch, 1, 0.004f}, {2.7f * pitch, 0.4f, 0.002f}}), at,
        (1 - at / seconds) * random(3));
  }
  return crumbs;
}

// The pitch drops within the first 35% of the time: in a hit on flesh, to 62 Hz after 0.056 s.
// Both pitches must be above 0, because Way goes by factors.
Wave Thud(float seconds, float from, float to) {
  return Times(Tone(seconds, Way({{0, from}, {0.35f * seconds, to}})), Struck(seconds));
}

// Noise without a pitch of its own; a higher `hertz` lets more of it through and sounds sharper.
Wave Slap(float seconds, float hertz, uint32_t seed) {
  return Times(Through(Pass::Low, Hiss(seconds, seed), Steady(hertz)), Struck(seconds));
}

// A throat that flutters so often in a second.
Wave Throat(float seconds, const Curve& hertz, float rough, float flutter, uint32_t seed) {
  // Slow noise around 0. It unsettles both the pitch and the timing of the flutter, so that
  // neither sounds like a machine.
  const auto wander = [=](float time) { return Noise(time * 18, 0.5f, seed) - 0.5f; };
  Wave voice = Buzz(seconds, [=](float time) { return hertz(time) * (1 + rough * wander(time)); });
  // Breath goes in before the flutter, so that it flutters along with the voice.
  Add(voice, Through(Pass::High, Hiss(seconds, seed + 1), Steady(700)), 0, 0.5f * rough);
  return Times(std::move(voice), [=](float time) {
    const float wave = std::sin(6.283f * flutter * (time + 0.01f * wander(time)));
    // The volume moves between 1 - `rough` and 1: a growl with 0.7 sinks to 0.3, a yelp with 0.12
    // barely moves.
    return 1 - rough * (0.5f + 0.5f * wave);
  });
}

}  // namespace

// ---- Steps

Wave StepOnStone(uint32_t number) {
  const float pitch = Varied(1, number, 0.12f);
  Wave step = Ring(
      0.09f, {{1050 * pitch, 0.6f, 0.005f}, {1830 * pitch, 0.4f, 0.004f}, {3240 * pitch, 0.25f, 0.002f}});
  Add(step, Thud(0.09f, 190 * pitch, 110), 0, 0.7f);
  // The sole scrapes 0.045 s after the heel, and softly.
  const Wave sole = Through(Pass::Band, Hiss(0.07f, number + 3), Steady(2600 * pitch), 0.8f);
  Add(step, Times(sole, Swell(0.02f, 0.07f)), 0.045f, 0.30f);
  return Finished(stepVolume, step);
}

Wave StepOnGrass(uint32_t number) {
  const Curve blades = [=](float time) {
    // A new random value about 900 times a second, so the noise rustles in grains instead of
    // hissing evenly.
    return Hit(0.018f, 0.035f)(time) * (0.35f + Random(static_cast<int>(time * 900), 3, number));
  };
  Wave step =
      Times(Through(Pass::Band, Hiss(0.17f, number + 11), Way({{0, 2400}, {0.17f, 4800}}), 0.6f), blades);
  // The second rustle is the first one again, later and at half the volume. It is copied because
  // Add changes and lengthens `step` while it reads the other wave.
  Add(step, Wave(step), 0.06f, 0.5f);
  Add(step, Thud(0.10f, 120, 70), 0.005f, 0.55f);
  return Finished(stepVolume, step);
}

// A larger paw is longer, lower and louder: size 1.5 makes the thud last 0.105 s, end near 73 Hz
// and gain 2 dB. `size` divides, so it must be above 0.
Wave Paw(uint32_t number, float size) {
  Wave paw = Thud(0.07f * size, Varied(210, number) / size, 110 / size);
  Add(paw, Slap(0.06f * size, 900 / size, number + 5), 0, 0.6f);
  Add(paw, Ring(0.02f, {{Varied(3400, number), 0.5f, 0.002f}}), 0.004f, 0.25f);  // claws
  return Finished(pawVolume + 4 * (size - 1), paw);
}

Wave Hoof(uint32_t number) {
  const float pitch = Varied(1, number, 0.15f);
  Wave hoof =
      Ring(0.12f, {{520 * pitch, 1, 0.010f}, {890 * pitch, 0.7f, 0.008f}, {1490 * pitch, 0.3f, 0.004f}});
  Add(hoof, Thud(0.12f, 150 * pitch, 75), 0, 0.8f);
  Add(hoof, Slap(0.05f, 2200, number + 9), 0, 0.25f);
  return Finished(hoofVolume, hoof);
}

// ---- Weapons

Wave Blow(Weapon weapon, uint32_t number) {
  // One factor for all layers of a blow keeps the distances between their pitches.
  const float pitch = Varied(1, number, 0.08f);
  switch (weapon) {
    case Weapon::None:
      return Finished(blowVolume - 3,
                      Sum({Air(0.20f, 520 * pitch, 1.2f, number), Slap(0.08f, 500, number + 1)}));
    case Weapon::TwoHanded: {
      Wave blow = Air(0.42f, 640 * pitch, 1.5f, number);
      // A narrower band above the wide one gives the heavy swing its edge.
      Add(blow, Air(0.34f, 1500 * pitch, 3, number + 1), 0.02f, 0.5f);
      return Finished(blowVolume + 1, blow);
    }
    case Weapon::Daggers: {
      Wave blow = Air(0.17f, 2300 * pitch, 2.2f, number);
      // The second blade follows after 0.07 s, while the first is still in the air.
      Add(blow, Air(0.16f, 2900 * pitch, 2.4f, number + 1), 0.07f, 0.8f);
      return Finished(blowVolume - 1, blow);
    }
    case Weapon::Bell: {
      const float f = 930 * pitch;
      Wave blow = Ring(
          0.7f,
          {{f, 0.6f, 0.12f}, {2.04f * f, 0.5f, 0.09f}, {2.71f * f, 0.4f, 0.06f}, {4.15f * f, 0.25f, 0.04f}});
      // The clapper strikes twice, 0.11 s apart; both strokes then lie quietly under the swing.
      Add(blow, Wave(blow), 0.11f, 0.7f);
      Wave swung = Air(0.24f, 760 * pitch, 1.3f, number);
      Add(swung, blow, 0.06f, 0.22f);
      return Finished(blowVolume, swung);
    }
    case Weapon::Fan: {
      // The absolute value doubles the 19 swings of the sine to 38 flaps a second, about ten in
      // this blow. Between flaps 0.35 of the volume stays.
      const Curve flutter = [](float time) { return 0.35f + 0.65f * std::abs(std::sin(6.283f * 19 * time)); };
      return Finished(blowVolume - 1, Times(Air(0.28f, 1350 * pitch, 0.7f, number), flutter));
    }
    default: {
      Wave blow = Air(0.26f, 1150 * pitch, 1.8f, number);
      Add(blow, Air(0.20f, 3300 * pitch, 4, number + 1), 0.02f, 0.45f);
      // A trace of ringing metal, which swells with the swing instead of starting at once.
      Add(blow,
          Times(Ring(0.26f, {{2640 * pitch, 0.5f, 0.08f}, {4110 * pitch, 0.4f, 0.06f}}), Swell(0.1f, 0.26f)),
          0, 0.05f);
      return Finished(blowVolume, blow);
    }
  }
}

Wave Shot() {
  Wave shot = Pluck(0.35f, 118, 0.75f, 4);
  // The string is damped: half as loud after each 0.045 s, so the arrow's hiss from 0.02 s on
  // stands out.
  shot = Times(shot, Hit(0.001f, 0.045f));
  Add(shot, Ring(0.05f, {{740, 0.8f, 0.006f}, {1220, 0.5f, 0.004f}}), 0, 0.5f);
  Add(shot,
      Times(Through(Pass::Band, Hiss(0.30f, 8), Way({{0, 3600}, {0.30f, 1500}}), 2.5f), Swell(0.05f, 0.30f)),
      0.02f, 0.9f);
  return Finished(blowVolume + 1, shot);
}

// ---- What they meet

Wave HitOnFlesh(uint32_t number) {
  Wave hit = Thud(0.16f, Varied(210, number), 62);
  Add(hit, Slap(0.12f, Varied(1300, number), number + 21), 0, 1.1f);
  // A short, bright crack just after the thud, gone within a few hundredths of a second.
  Add(hit,
      Times(Through(Pass::Band, Hiss(0.09f, number + 22), Steady(Varied(2600, number)), 1.5f),
            Hit(0.001f, 0.012f)),
      0.004f, 0.5f);
  return Finished(hitVolume, hit);
}

Wave HitOnStone(uint32_t number) {
  const float f = Varied(1720, number, 0.06f);
  // The partials are no whole multiples of `f`, so this sounds like something hard that is struck,
  // not like a note.
  Wave hit = Ring(
      0.5f,
      {{f, 0.7f, 0.05f}, {1.58f * f, 0.6f, 0.035f}, {2.46f * f, 0.5f, 0.025f}, {3.71f * f, 0.3f, 0.015f}});
  Add(hit, Slap(0.05f, 5000, number + 31), 0, 0.8f);
  // Splinters start to fall 0.03 s after the hit.
  Add(hit, Crumbs(0.35f, 2500, 14, number + 32), 0.03f, 0.35f);
  return Finished(hitVolume, hit);
}

Wave StoneBreaksUp() {
  Wave breaks = Thud(0.6f, 130, 38);
  // The filter closes from 2600 to 180 Hz while the noise fades, so the crash ends as a dull
  // rumble.
  Add(breaks, Times(Through(Pass::Low, Hiss(1.5f, 41), Way({{0, 2600}, {1.5f, 180}})), Hit(0.004f, 0.22f)), 0,
      1.2f);
  Add(breaks, Crumbs(1.5f, 1500, 90, 42), 0.02f, 0.7f);
  Add(breaks, Ring(1.4f, {{1210, 0.5f, 0.2f}, {1930, 0.4f, 0.15f}, {3050, 0.3f, 0.1f}}), 0, 0.35f);
  return Finished(hitVolume + 2, breaks);
}

Wave HammerInHand() {
  Wave falls = Slap(0.06f, 1100, 44);
  Add(falls, Ring(0.25f, {{1480, 0.5f, 0.04f}, {2950, 0.3f, 0.025f}}), 0, 0.12f);
  return Finished(stepVolume + 2, falls);
}

// ---- Voices

Wave CriesOut(bool woman, uint32_t number) {
  // `size` moves the formants as a shorter throat does. It is apart from the pitch, so a varied
  // pitch leaves the throat as it is.
  const float pitch = Varied(woman ? 430 : 205, number, 0.08f), size = woman ? 1.17f : 1;
  const Curve hertz =
      Way({{0, 0.85f * pitch}, {0.07f, 1.2f * pitch}, {0.30f, pitch}, {0.75f, 0.55f * pitch}});
  const Wave cry =
      Spoken(Throat(0.75f, hertz, 0.25f, 31, number + 61),
             {{690 * size, 1, 5}, {1180 * size, 0.7f, 7}, {2500 * size, 0.35f, 9}, {3500 * size, 0.15f, 9}});
  return Finished(cryVolume, Times(cry, Swell(0.09f, 0.75f)));
}

Wave BodyFalls() {
  Wave falls = Thud(0.22f, 120, 48);
  Add(falls, Slap(0.2f, 500, 64), 0, 0.9f);
  // A second, weaker thud after 0.12 s: the body does not land all at once.
  Add(falls, Thud(0.16f, 100, 52), 0.12f, 0.5f);
  Add(falls, Times(Through(Pass::Band, Hiss(0.25f, 65), Steady(2400), 0.6f), Swell(0.05f, 0.25f)), 0.04f,
      0.12f);
  return Finished(hitVolume - 3, falls);
}

Wave Pants() {
  Wave pants;
  // Breaths begin every 0.24 s and last 0.2 s, which leaves a short gap. Those going in are higher
  // and softer than those going out.
  for (int breath = 0; breath < 4; ++breath) {
    const bool in = breath % 2 == 0;
    // Plain noise through the formants, with no Buzz: breath without a voice.
    const Wave air = Spoken(Hiss(0.2f, 70 + static_cast<uint32_t>(breath)),
                            {{in ? 1500.f : 1050.f, 1, 3}, {in ? 2900.f : 2300.f, 0.5f, 4}});
    Add(pants, Times(air, Swell(0.07f, 0.2f)), 0.24f * static_cast<float>(breath), in ? 0.7f : 1);
  }
  return Finished(pawVolume - 1, pants);
}

Wave Growls(uint32_t number) {
  constexpr float seconds = 0.95f;
  // So low a pitch with a deep flutter of 27 a second is heard as a rattle rather than a note.
  const float pitch = Varied(88, number);
  const Wave growl =
      Spoken(Throat(seconds, Way({{0, 0.8f * pitch}, {0.5f, 1.15f * pitch}, {seconds, 0.9f * pitch}}), 0.7f,
                    27, number + 81),
             {{330, 1, 2.5f}, {760, 0.8f, 4}, {1500, 0.45f, 5}, {2700, 0.25f, 5}});
  return Finished(voiceVolume - 8, Times(growl, Swell(0.4f, seconds)));
}

// A short bark, and the jaws snap.
Wave Bites() {
  const Curve hertz = Way({{0, 210}, {0.05f, 420}, {0.17f, 190}});
  Wave bite =
      Times(Spoken(Throat(0.17f, hertz, 0.5f, 43, 84), {{620, 1, 3}, {1350, 0.8f, 4}, {2600, 0.4f, 5}}),
            Swell(0.05f, 0.17f));
  Wave jaws = Slap(0.03f, 4200, 85);
  Add(jaws, Ring(0.04f, {{980, 0.8f, 0.004f}, {2250, 0.6f, 0.003f}}));
  // The jaws are brought to the loudness of the bark, whatever the two measure. If the bark is at
  // -20 dB and the jaws at -14, the difference of -6 gives a factor of about 0.5.
  const float loudest = Loudness(bite) - Loudness(jaws);
  Add(bite, jaws, 0.15f, std::pow(10.f, loudest / 20));
  return Finished(voiceVolume, bite);
}

Wave Yelps(uint32_t number) {
  const float pitch = Varied(820, number, 0.12f);
  // The jump to almost double the pitch within 0.05 s makes the yelp; the rest is a fall.
  const Curve hertz = Way({{0, 0.7f * pitch}, {0.05f, 1.35f * pitch}, {0.24f, 0.65f * pitch}});
  const Wave yelp =
      Spoken(Throat(0.24f, hertz, 0.12f, 12, number + 91), {{1150, 1, 2}, {2400, 0.5f, 4}, {3600, 0.2f, 5}});
  return Finished(voiceVolume, Times(yelp, Swell(0.05f, 0.24f)));
}

Wave DiesWhining() {
  const Curve whine = [](float time) {
    // A tremble of 3% seven times a second lies on the long fall from 1150 to 430 Hz.
    return Way({{0, 900}, {0.12f, 1150}, {0.9f, 430}})(time) * (1 + 0.03f * std::sin(6.283f * 7 * time));
  };
  const Wave dies =
      Spoken(Throat(0.9f, whine, 0.15f, 9, 95), {{950, 1, 2}, {2100, 0.5f, 4}, {3300, 0.15f, 5}});
  return Finished(voiceVolume, Times(dies, Swell(0.12f, 0.9f)));
}
