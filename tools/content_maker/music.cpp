/*
 * Composes two pieces of music in code and returns each as MPEG audio that can repeat without a
 * gap. Text gives the notes and chords, the instruments turn a pitch into a Wave, and a Band mixes
 * these into a left, a right and a room track by their place in beats. Finished adds the echoes,
 * folds the end over the beginning and evens the loudness, and Mpeg encodes the two ears. All
 * sounds must be played before Finished is called, because it works on what the tracks hold then.
 */
#include "music.h"

#include <lame/lame.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <memory>
#include <sstream>

#include "engine/base/errors.h"
#include "engine/text/split.h"
#include "noise.h"
#include "sounds.h"

namespace {

// Twelve half tones double the pitch: 81 gives 880 Hz and 57 gives 220. Fractions are fine.
float Hertz(float halfTones) { return 440 * std::exp2((halfTones - 69) / 12); }  // 69 is A4

// "F#5": its half tone.
float NoteOf(std::string_view name) {
  // The place of a letter is its half tone above C; the blanks are the black keys.
  constexpr std::string_view letters = "C D EF G A B";
  const bool sharp = name[1] == '#', flat = name[1] == 'b';
  const int octave = name.back() - '0';
  // "F#5" is 12 * 6 + 5 + 1 = 78. The octave must be a single digit at the end, and without a sign
  // it is also the second character.
  return static_cast<float>(12 * (octave + 1) + static_cast<int>(letters.find(name[0])) + sharp - flat);
}

// "Gm": its three notes. The lowest is between F3 and E4, so that chords lie close to each other.
std::array<float, 3> ChordOf(std::string_view name) {
  const bool minor = name.ends_with('m');
  if (minor) name.remove_suffix(1);
  float root = NoteOf(std::string(name) + '3');
  // "Gm" stays at G3 and gives 55, 58, 62. "C" would start at 48, below F3 at 53, and moves up to
  // 60.
  if (root < NoteOf("F3")) root += 12;
  return {root, root + (minor ? 3 : 4), root + 7};
}

// ---- Instruments

Wave Flute(float hertz, float seconds) {
  const Curve sung = [=](float time) {
    // The note starts plain. The shake sets in after 0.2 s and reaches its full half percent at
    // about 0.53 s.
    const float shake = 0.005f * std::clamp(3 * time - 0.6f, 0.f, 1.f);
    return hertz * (1 + shake * std::sin(6.283f * 5.2f * time));
  };
  Wave flute = Tone(seconds, sung);
  // The overtones follow the same curve, so they shake together with the ground tone and blend
  // into one voice.
  Add(flute, Tone(seconds, [=](float time) { return 2 * sung(time); }), 0, 0.28f);
  Add(flute, Tone(seconds, [=](float time) { return 3 * sung(time); }), 0, 0.10f);
  // Breath: noise around the second overtone's pitch, with a seed from the pitch, so a note sounds
  // the same each time.
  Add(flute, Through(Pass::Band, Hiss(seconds, static_cast<uint32_t>(hertz)), Steady(2 * hertz), 3), 0,
      0.10f);
  return Times(flute, [=](float time) {
    // The smallest of the three makes the note rise from silence in 0.06 s and sink back to it in
    // 0.09 s, without clicks. The last factor lets the level settle from 1 towards 0.8.
    return std::min({1.f, time / 0.06f, (seconds - time) / 0.09f}) * (0.8f + 0.2f * std::exp(-3 * time));
  });
}

Wave Strings(float hertz, float seconds) {
  Wave strings;
  // Three voices slightly out of tune drift against each other, which sounds like several players.
  for (const float apart : {0.9965f, 1.f, 1.0041f}) Add(strings, Buzz(seconds, Steady(apart * hertz)));
  // Higher notes may be brighter, up to a limit: 440 Hz is cut at 1600, and from 840 Hz on it
  // stays at 2600.
  return Times(Through(Pass::Low, strings, Steady(std::min(2.5f * hertz + 500, 2600.f)), 0.6f),
               [=](float time) {
                 // A note shorter than 0.75 s never gets to full level, since the fades meet
                 // first: 0.39 s peaks at about half.
                 return 0.33f * std::min({1.f, time / 0.35f, (seconds - time) / 0.4f});
               });
}

Wave Harp(float hertz, float seconds) { return Pluck(seconds, hertz, 0.42f, static_cast<uint32_t>(hertz)); }

// Two strings for each note, and a hammer.
Wave Cimbalom(float hertz) {
  const auto seed = static_cast<uint32_t>(hertz);
  Wave struck = Pluck(1.9f, hertz, 0.80f, seed);
  // The other seed keeps the second string from being a mere copy; its pitch, 0.2 percent higher,
  // makes the pair shimmer.
  Add(struck, Pluck(1.9f, 1.0022f * hertz, 0.72f, seed + 1), 0, 0.8f);
  Add(struck, Ring(0.04f, {{2300, 1, 0.003f}}), 0, 0.12f);
  return struck;
}

Wave Bass(float hertz) {
  return Through(Pass::Low, Pluck(2.4f, hertz, 0.35f, static_cast<uint32_t>(hertz)), Steady(700));
}

Wave Drum() {
  // The pitch drops from 128 to 82 Hz in the first 0.06 s, which is heard as the blow, and then
  // sinks slowly to 74.
  Wave drum = Times(Tone(0.4f, Way({{0, 128}, {0.06f, 82}, {0.4f, 74}})), Hit(0.002f, 0.07f));
  Add(drum, Times(Through(Pass::Low, Hiss(0.1f, 131), Steady(900)), Hit(0.001f, 0.012f)), 0, 0.5f);
  return drum;
}

Wave Shaker() { return Times(Through(Pass::High, Hiss(0.09f, 132), Steady(5200)), Swell(0.03f, 0.09f)); }

// ---- A piece while it is played

class Band {
 public:
  // The beat is kept in seconds: 76 beats a minute make about 0.79 s.
  Band(float beatsPerMinute, int bars) : beat(60 / beatsPerMinute), bars(bars) {}

  float Beat() const { return beat; }
  // Every bar has four beats.
  float Seconds() const { return 4 * beat * static_cast<float>(bars); }

  // `side`: -1 left .. 1 right; `far`: how much of it the room answers.
  void Play(const Wave& sound, float beats, float volume, float side, float far = 0.3f) {
    // The delay depends only on the beat and the side, so a piece comes out the same each time,
    // yet voices on different sides do not start at exactly the same moment.
    const float late =
        0.012f * Random(static_cast<int>(beats * 24), static_cast<int>(100 * side), 141);  // people play
    // A quarter circle from left to right: side 0 gives both ears 0.71, side -1 the left one
    // alone. The squares add up to 1, so a voice is as strong at any place.
    const float at = beats * beat + late, angle = 0.785f * (1 + side);
    Add(dry[0], sound, at, volume * std::cos(angle));
    Add(dry[1], sound, at, volume * std::sin(angle));
    Add(room, sound, at, volume * far);
  }

  // "G4 .75 A4 .25 - 1": notes and pauses, with their lengths in beats.
  template <class Instrument>
  void Sing(Instrument instrument, std::string_view melody, float bar, float volume, float side,
            float up = 0) {
    // Words are taken in pairs, a note and its length, and a word left over at the end is ignored.
    // `up` moves the melody by half tones.
    const auto words = SplitWords(melody, " \n");
    float at = 4 * bar;
    for (size_t i = 0; i + 1 < words.size(); i += 2) {
      const float length = std::stof(std::string(words[i + 1]));
      // The first and third beat of a bar are stressed. The comparison with 0 is exact because the
      // lengths are quarters and halves, which a float holds without rounding.
      const float stress = std::fmod(at, 2.f) == 0 ? 1 : 0.85f;
      // A pause plays nothing but still moves the time on.
      if (words[i] != "-")
        Play(instrument(Hertz(NoteOf(words[i]) + up), length * beat), at, volume * stress, side, 0.5f);
      at += length;
    }
  }

  std::vector<Wave> Finished(float loudness) const;

 private:
  const float beat;  // s
  const int bars;
  std::array<Wave, 2> dry;
  Wave room;
};

// Sound that comes back from the walls of a hall, each time a little duller.
Wave Echoes(const Wave& sound, std::initializer_list<float> ways, float kept) {
  // Two more seconds give the echoes room to fade after the sound has ended.
  Wave echoes(sound.size() + 2 * soundRate);
  for (const float way : ways) {
    // A ring as long as one way through the hall. What is read at a place was written one round
    // earlier, so it must be read before it is overwritten.
    Wave line(static_cast<size_t>(way * soundRate));
    float dull = 0;
    for (size_t i = 0; i < echoes.size(); ++i) {
      float& here = line[i % line.size()];
      const float out = here;
      // Follows the echo only in part, which takes away high tones a little more in each round.
      dull += 0.55f * (out - dull);
      // `kept` has to be below 1, or the echoes would never fade. With 0.84 about a sixth is left
      // after ten rounds.
      here = (i < sound.size() ? sound[i] : 0) + kept * dull;
      echoes[i] += out;
    }
  }
  for (const float way : {0.0051f, 0.0127f}) {  // and scattered
    Wave line(static_cast<size_t>(way * soundRate));
    for (size_t i = 0; i < echoes.size(); ++i) {
      float& here = line[i % line.size()];
      // An all-pass filter: it spreads each echo in time but leaves the balance of high and low
      // tones. Both uses of 0.6 must stay equal for that.
      const float in = echoes[i], out = here - 0.6f * in;
      here = in + 0.6f * out;
      echoes[i] = out;
    }
  }
  return echoes;
}

// What still sounds at the end goes on over the beginning.
std::vector<Wave> Band::Finished(float loudness) const {
  std::vector<Wave> ears;
  for (int ear = 0; ear < 2; ++ear) {
    Wave heard = dry[static_cast<size_t>(ear)];
    // Each ear has its own lengths of way, so the same room track sounds different left and right
    // and seems wide.
    Add(heard,
        ear == 0 ? Echoes(room, {0.0297f, 0.0371f, 0.0411f, 0.0437f}, 0.84f)
                 : Echoes(room, {0.0311f, 0.0359f, 0.0423f, 0.0451f}, 0.84f),
        0.012f, 0.16f);
    // The loop is cut to whole bars, so the beat goes on when it repeats. The tracks have to reach
    // at least this far.
    const auto length = static_cast<size_t>(Seconds() * soundRate);
    Wave loop(heard.begin(), heard.begin() + static_cast<std::ptrdiff_t>(length));
    // Folded only once, so what rings on after the end must be shorter than the piece itself.
    for (size_t i = length; i < heard.size(); ++i) loop[i - length] += heard[i];
    ears.push_back(AsLoudAs(loudness, loop));
  }
  return ears;
}

std::string Mpeg(const std::vector<Wave>& ears) {
  // Closes the encoder on every way out, also when the exception below is thrown.
  const std::unique_ptr<lame_global_flags, decltype(&lame_close)> encoder(lame_init(), lame_close);
  lame_set_in_samplerate(encoder.get(), soundRate);
  lame_set_num_channels(encoder.get(), 2);
  lame_set_VBR(encoder.get(), vbr_default);
  lame_set_VBR_quality(encoder.get(), 5);
  lame_set_quality(encoder.get(), 7);  // as fast as it still sounds well
  // Takes over the settings above, so they all have to come before it.
  if (lame_init_params(encoder.get()) < 0) throw InvalidOperationError("MPEG encoder");
  const int count = static_cast<int>(ears[0].size());
  // LAME asks for at most 1.25 bytes for each sample of a channel and 7200 more; twice the count
  // leaves plenty.
  std::string file(static_cast<size_t>(2 * count) + 7200, '\0');
  auto* bytes = reinterpret_cast<unsigned char*>(file.data());
  int size = lame_encode_buffer_ieee_float(encoder.get(), ears[0].data(), ears[1].data(), count, bytes,
                                           static_cast<int>(file.size()));
  // The encoder holds back the last samples until it is flushed, and these go right behind what is
  // already written.
  size += lame_encode_flush(encoder.get(), bytes + size, static_cast<int>(file.size()) - size);
  // The first frame says where the music begins and ends, so that it repeats without a pause.
  lame_get_lametag_frame(encoder.get(), bytes, file.size());
  // Cuts off the part of the buffer that was not needed.
  file.resize(static_cast<size_t>(size));
  return file;
}

}  // namespace

// Evening at the water: a harp, then a flute over strings. D minor, three times eight bars after four.
std::string MusicOfTheHarbour() {
  // Each of the three melodies fills eight bars of four beats, 32 in all, to fit the places where
  // they are sung below.
  constexpr std::string_view first =
      "A4 1.5 D5 .5 F5 1 E5 1  D5 2 Bb4 1 C5 1  C5 1.5 A4 .5 C5 1 F5 1  E5 3 - 1 "
      "D5 1 E5 .5 F5 .5 G5 1 F5 1  A5 1.5 G5 .5 F5 1 D5 1  F5 1 E5 .5 D5 .5 D5 1 C5 1  C#5 2 A4 1 - 1";
  constexpr std::string_view second =
      "F5 1 G5 1 A5 2  G5 1 E5 1 C5 1 E5 1  Bb5 1.5 A5 .5 G5 1 F5 1  A5 3 - 1 "
      "F5 1 D5 1 F5 1 Bb5 1  A5 1.5 G5 .5 F5 1 C5 1  D5 1 G5 1 F5 1 E5 .5 D5 .5  E5 2 C#5 1 E5 1";
  constexpr std::string_view last =
      "A4 1.5 D5 .5 F5 1 E5 1  D5 2 Bb4 1 C5 1  C5 1.5 A4 .5 C5 1 F5 1  E5 3 - 1 "
      "D5 1 E5 .5 F5 .5 G5 1 F5 1  A5 1.5 G5 .5 F5 1 E5 1  E5 1 F5 .5 E5 .5 C#5 1 E5 1  D5 3 - 1";
  // One chord for each bar, and their number sets the length of the piece: 28 bars of four beats
  // at 76 a minute last about 88 s.
  const auto chords =
      SplitWords("Dm C Bb A  Dm Bb F C Gm Dm Bb A  F C Gm Dm Bb F Gm A  Dm Bb F C Gm Dm A Dm");
  Band band(76, static_cast<int>(chords.size()));
  for (size_t bar = 0; bar < chords.size(); ++bar) {
    const auto chord = ChordOf(chords[bar]);
    const float at = 4 * static_cast<float>(bar);
    // Up and down through two octaves
    const std::array rising{chord[0],      chord[2],      chord[0] + 12, chord[1] + 12,
                            chord[2] + 12, chord[1] + 12, chord[0] + 12, chord[2]};
    // Eight notes half a beat apart fill the bar. Each rings for 2.2 s, so they flow into one
    // another, and they wander from the left to just past the middle.
    for (size_t i = 0; i < rising.size(); ++i)
      band.Play(Harp(Hertz(rising[i]), 2.2f), at + 0.5f * static_cast<float>(i), i == 0 ? 0.50f : 0.34f,
                -0.35f + 0.06f * static_cast<float>(i), 0.4f);
    band.Play(Bass(Hertz(chord[0] - 12)), at, 0.55f, 0, 0.1f);
    // The strings wait for the first four bars and grow louder with the second melody in bar 12.
    // Their lowest note goes up an octave, above the other two. At 4.3 beats they reach into the
    // next bar and cover the change.
    if (bar >= 4)
      for (size_t i = 0; i < chord.size(); ++i)
        band.Play(Strings(Hertz(chord[i] + (i == 0 ? 12 : 0)), 4.3f * band.Beat()), at,
                  bar >= 12 ? 0.20f : 0.13f, 0.3f * static_cast<float>(i) - 0.1f, 0.6f);
  }
  // The melodies follow each other at bars 4, 12 and 20 and end with bar 28.
  band.Sing(Flute, first, 4, 0.20f, 0.15f);
  band.Sing(Flute, second, 12, 0.22f, 0.15f);
  band.Sing(Flute, last, 20, 0.20f, 0.15f);
  // The last melody again, an octave lower and on the left, under the flute.
  band.Sing(Strings, last, 20, 0.16f, -0.4f, -12);
  return Mpeg(band.Finished(-14));
}

// Morning on the square: a cimbalom, a flute and a drum, while birds sing. G major.
std::string MusicOfTheVillage() {
  constexpr std::string_view first =
      "G4 .75 A4 .25 B4 .5 D5 .5 D5 1 B4 1  E5 .75 D5 .25 C5 .5 E5 .5 G5 1 E5 1 "
      "G5 .75 F#5 .25 E5 .5 D5 .5 B4 .5 D5 .5 E5 1  D5 1 A4 .5 B4 .5 A4 2 "
      "B4 .75 C5 .25 D5 .5 G5 .5 F#5 .5 E5 .5 D5 1  E5 .75 G5 .25 E5 .5 C5 .5 E5 1 D5 1 "
      "C5 .5 B4 .5 A4 .5 F#4 .5 A4 .5 C5 .5 B4 .5 A4 .5  G4 1 D5 .5 B4 .5 G4 2";
  constexpr std::string_view second =
      "B4 1 E5 1 G5 .75 F#5 .25 E5 1  C5 .75 E5 .25 A5 1 G5 .5 E5 .5 C5 1 "
      "D5 .75 F#5 .25 A5 1 F#5 .5 E5 .5 D5 1  G5 1.5 F#5 .25 E5 .25 D5 2 "
      "E5 .75 D5 .25 C5 .5 G4 .5 C5 1 E5 1  D5 .75 C5 .25 B4 .5 G4 .5 B4 1 D5 1 "
      "C5 .5 E5 .5 D5 .5 C5 .5 B4 .5 C5 .5 A4 1  F#4 .5 A4 .5 B4 .5 C5 .5 D5 2";
  // 36 bars: two before the melodies, four times eight with them, and two after.
  const auto chords =
      SplitWords("G C  G C Em D G C D G  G C Em D G C D G  Em Am D G C G Am D  G C Em D G C D G  C G");
  Band band(100, static_cast<int>(chords.size()));
  for (size_t bar = 0; bar < chords.size(); ++bar) {
    const auto chord = ChordOf(chords[bar]);
    const float at = 4 * static_cast<float>(bar);
    // Drum and shaker play only while there is a melody, from bar 2 to bar 33.
    const bool dances = bar >= 2 && bar < 34;
    band.Play(Bass(Hertz(chord[0] - 12)), at, 0.6f, 0.05f, 0.1f);
    // The fifth on the third beat answers the root on the first.
    band.Play(Bass(Hertz(chord[2] - 12)), at + 2, 0.5f, 0.05f, 0.1f);
    // Counted from 0, so these are the second and fourth beat, between the basses. The small step
    // for each note makes the chord sound strummed.
    for (const float beat : {1.f, 3.f})
      for (size_t i = 0; i < chord.size(); ++i)
        band.Play(Harp(Hertz(chord[i] + 12), 1.4f), at + beat + 0.02f * static_cast<float>(i), 0.22f, 0.45f);
    if (!dances) continue;
    band.Play(Drum(), at, 0.22f, -0.1f, 0.15f);
    band.Play(Drum(), at + 2.5f, 0.12f, -0.1f, 0.15f);
    for (const float beat : {1.f, 1.5f, 3.f, 3.5f})
      band.Play(Shaker(), at + beat, beat == 1 || beat == 3 ? 0.05f : 0.03f, -0.5f, 0.1f);
    // The strings join when the second melody begins.
    if (bar >= 18)
      for (size_t i = 0; i < chord.size(); ++i)
        band.Play(Strings(Hertz(chord[i] + 12), 4.2f * band.Beat()), at, 0.09f,
                  0.5f - 0.5f * static_cast<float>(i), 0.6f);
  }
  // Sing hands over a pitch and a length, but a struck string rings as long as it likes, so the
  // length is dropped.
  const auto cimbalom = [](float hertz, float) { return Cimbalom(hertz); };
  band.Sing(Flute, first, 2, 0.20f, -0.2f);
  band.Sing(cimbalom, first, 10, 0.50f, 0.25f);
  band.Sing(Flute, second, 18, 0.22f, -0.2f);
  band.Sing(cimbalom, first, 26, 0.46f, 0.25f);
  // The flute doubles the last round an octave higher and quietly.
  band.Sing(Flute, first, 26, 0.10f, -0.2f, 12);
  band.Play(Birds(band.Seconds()), 0, 0.6f, -0.3f, 0.5f);
  const float end = band.Seconds();
  const Wave wind = Times(Wind(end), [end](float time) {
    // Fades to silence over two seconds at both ends, so the wind does not jump where the piece
    // repeats.
    return std::min({1.f, time / 2, (end - time) / 2});
  });
  // A `far` of 0 keeps the wind out of the room track: it has no echo.
  band.Play(wind, 0, 0.35f, 0.2f, 0);
  return Mpeg(band.Finished(-14));
}
