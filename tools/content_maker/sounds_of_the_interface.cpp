/*
 * Makes the short sounds of the interface, looked up by name. Signs holds one table from each name
 * to a function that returns a wave and its loudness, so a sound is only made when it is asked
 * for. InterfaceSounds lists the names of that table and OfTheInterface makes one of them, so a
 * new entry is enough to add a sound. The helpers before the table each make one simple thing,
 * such as a wooden bar, a tick, metal or a swish, and the entries combine them.
 */
#include <cmath>
#include <map>

#include "engine/base/errors.h"
#include "noise.h"
#include "sounds.h"

namespace {

constexpr float touchVolume = -27, actVolume = -22, wordVolume = -17;  // dB: a press, what is done, an answer

// `f5` is not twice `f4`, which would be 698.46: it is the bright third above `d5`, while `f4` is
// the dark third above `d4`. Tunes for success use `f5`, those for failure `f4`.
constexpr float d4 = 293.66f, f4 = 349.23f, a4 = 440, c5 = 523.25f, d5 = 587.33f, f5 = 739.99f, a5 = 880,
                d6 = 1174.66f;

// A small wooden bar.
Wave Bar(float hertz, float half = 0.07f) {
  return Ring(7 * half,
              {{hertz, 1, half}, {3.93f * hertz, 0.22f, 0.3f * half}, {9.2f * hertz, 0.06f, 0.1f * half}});
}
// A Stop serves as a note here, `value` being its pitch. Nothing is drawn between the stops, so
// two may share a time and sound as a chord.
Wave Tune(std::initializer_list<Stop> notes, float half) {  // when, and how high
  Wave tune;
  for (const Stop& note : notes) Add(tune, Bar(note.value, half), note.time);
  return tune;
}

// The length is fixed at 0.05 s, ten times the usual `half`; a much longer `half` would be cut
// off.
Wave Tick(float hertz, float half = 0.005f) {
  return Ring(0.05f, {{hertz, 1, half}, {2.4f * hertz, 0.4f, 0.5f * half}});
}
// Uneven distances between the partials, and upper ones nearly as strong as the lowest, tell metal
// from the wooden bar.
Wave Metal(float hertz, float half) {
  return Ring(7 * half, {{hertz, 0.8f, half},
                         {1.51f * hertz, 0.6f, 0.8f * half},
                         {2.63f * hertz, 0.45f, 0.5f * half},
                         {4.2f * hertz, 0.2f, 0.3f * half}});
}
// The pitch goes one way only, so swapping `from` and `to` turns an opening into a closing.
Wave Swish(float seconds, float from, float to, uint32_t seed, float narrow = 1.2f) {
  return Times(Through(Pass::Band, Hiss(seconds, seed), Way({{0, from}, {seconds, to}}), narrow),
               Swell(0.4f * seconds, seconds));
}
// Starts 1.6 times too high and settles within 30% of the time, as a struck board does.
Wave Knock(float hertz, float seconds = 0.12f) {
  return Times(Tone(seconds, Way({{0, 1.6f * hertz}, {0.3f * seconds, hertz}})), Struck(seconds));
}
// Several of a thing, as far apart.
Wave Several(int count, float pause, const std::function<Wave(int)>& one) {
  // `one` gets 0 up to `count` - 1, so each can differ; a pause shorter than the sound makes them
  // overlap.
  Wave all;
  for (int i = 0; i < count; ++i) Add(all, one(i), pause * static_cast<float>(i));
  return all;
}
Wave Drawn(float hertz, float seconds) {  // a blade leaves its sheath
  Wave drawn = Swish(seconds, 0.5f * hertz, 1.3f * hertz, 71, 3);
  // The blade rings free near the end of the swish and outlasts it by far: at 0.42 s the ring
  // begins at 0.29 s and goes on for 0.84 s.
  Add(drawn, Metal(hertz, 0.12f), 0.7f * seconds, 0.25f);
  return drawn;
}

Wave Gulps() {
  return Several(3, 0.19f, [](int i) {
    const float f = 300 - 25 * static_cast<float>(i);
    // The pitch dips and then leaps, as in a throat that closes and opens: 300, 180, 570 Hz. Each
    // further gulp starts 25 Hz lower.
    Wave gulp = Times(Tone(0.13f, Way({{0, f}, {0.05f, 0.6f * f}, {0.13f, 1.9f * f}})), Swell(0.06f, 0.13f));
    Add(gulp, Times(Through(Pass::Band, Hiss(0.1f, 72), Steady(900), 3), Swell(0.03f, 0.1f)), 0, 0.35f);
    return gulp;
  });
}

Wave Shimmer(float seconds) {
  // Twelve bars climb by a factor of 1.122, so six steps make about an octave. The swell ends at
  // 1.6 times `seconds` to leave room for the last bars to ring: for 0.9 s they end at 1.34 s, and
  // the swell at 1.44 s.
  return Times(Several(12, seconds / 14,
                       [](int i) { return Bar(d5 * std::pow(1.122f, static_cast<float>(i)), 0.09f); }),
               Swell(0.7f * seconds, 1.6f * seconds));
}

struct Sign {
  float loudness;
  Wave wave;
};

// The table is built at the first call and then kept, so the reference stays valid. It is sorted
// by name, not in the order written here.
const std::map<std::string, std::function<Sign()>, std::less<>>& Signs() {
  static const std::map<std::string, std::function<Sign()>, std::less<>> signs{
      // A press
      {"click",
       [] {
         return Sign{touchVolume, Sum({Tick(1250, 0.006f), Knock(310, 0.04f)})};
       }},
      {"type",
       [] {
         return Sign{touchVolume - 2, Tick(1900, 0.003f)};
       }},
      {"backspace",
       [] {
         return Sign{touchVolume - 2, Tick(1150, 0.004f)};
       }},
      {"open",
       [] {
         return Sign{touchVolume + 1, Sum({Swish(0.16f, 700, 2100, 1), Tick(900)})};
       }},
      {"close",
       [] {
         return Sign{touchVolume + 1, Sum({Swish(0.15f, 2100, 650, 2), Tick(620)})};
       }},
      {"window_open",
       [] {
         return Sign{touchVolume + 2, Sum({Swish(0.24f, 500, 2400, 3), Bar(d5, 0.03f)})};
       }},
      {"window_close",
       [] {
         return Sign{touchVolume + 2, Sum({Swish(0.22f, 2400, 480, 4), Bar(a4, 0.03f)})};
       }},
      // Things
      {"pick",
       [] {
         return Sign{actVolume, Sum({Swish(0.09f, 1500, 3200, 5), Tick(700)})};
       }},
      {"drop",
       [] {
         return Sign{actVolume, Sum({Knock(150), Swish(0.08f, 1600, 700, 6)})};
       }},
      {"thing",
       [] {
         return Sign{actVolume, Sum({Knock(230), Tick(1500)})};
       }},
      {"pickup_item_in_inventory",
       [] {
         return Sign{actVolume, Sum({Swish(0.12f, 900, 2600, 7), Bar(a5, 0.03f)})};
       }},
      {"itemget",
       [] {
         return Sign{wordVolume, Tune({{0, d5}, {0.07f, f5}, {0.14f, a5}, {0.21f, d6}}, 0.10f)};
       }},
      {"money",
       [] {
         // The remainder jumbles the pitches without randomness: 0, 1, 4, 4, 1 give 3100, 3530,
         // 4820, 4820 and 3530 Hz, like coins of different sizes.
         return Sign{actVolume, Several(5, 0.055f, [](int i) {
                       return Metal(3100 + 430 * static_cast<float>(i * i % 5), 0.03f);
                     })};
       }},
      {"arm",
       [] {
         return Sign{actVolume, Sum({Knock(170), Swish(0.2f, 800, 1700, 8)})};
       }},
      {"bracelet",
       [] {
         return Sign{actVolume, Several(3, 0.05f, [](int i) {
                       return Metal(2300 + 390 * static_cast<float>(i), 0.05f);
                     })};
       }},
      {"equip_ring_amulet",
       [] {
         return Sign{actVolume, Metal(3300, 0.09f)};
       }},
      {"equip_bow",
       [] {
         // The string is damped quickly, since the bow is only taken in hand and not shot.
         return Sign{actVolume, Sum({Times(Pluck(0.3f, 150, 0.5f, 9), Hit(0.001f, 0.04f)), Knock(240)})};
       }},
      {"equip_metal_armor",
       [] {
         // Plates clatter out of order: the steps are 0, 3, 1, 4, 2, 0, between 900 and 1980 Hz.
         return Sign{actVolume, Several(6, 0.045f, [](int i) {
                       return Metal(900 + 270 * static_cast<float>(i * 3 % 5), 0.035f);
                     })};
       }},
      {"equip_metal_weapon",
       [] {
         return Sign{actVolume, Drawn(2500, 0.3f)};
       }},
      {"wood_fan",
       [] {
         return Sign{actVolume,
                     Several(7, 0.022f, [](int i) { return Tick(1000 + 90 * static_cast<float>(i)); })};
       }},
      {"potion",
       [] {
         return Sign{actVolume, Sum({Gulps(), Metal(2900, 0.02f)})};
       }},
      {"eat_potion",
       [] {
         return Sign{actVolume, Gulps()};
       }},
      {"potal_scroll",
       [] {
         return Sign{wordVolume, Sum({Shimmer(0.9f), Swish(1.0f, 400, 3000, 10)})};
       }},
      // The smith: it holds, or it breaks
      {"make_soket",
       [] {
         // Two equal strokes of the hammer at 0 and 0.24 s; the answer comes at 0.50 s.
         Wave made = Several(2, 0.24f, [](int) { return Metal(1180, 0.10f); });
         Add(made, Tune({{0, d5}, {0.09f, f5}, {0.18f, a5}, {0.30f, d6}}, 0.16f), 0.50f, 0.9f);
         return Sign{wordVolume, made};
       }},
      {"jaeryun_fail",
       [] {
         Wave broken = Metal(1180, 0.08f);
         // Here the second stroke's place is taken by nine shards at random pitches, so success
         // and failure differ from 0.24 s on, before the tune falls.
         Add(broken, Several(9, 0.03f, [](int i) { return Metal(1500 + 700 * Random(i, 1, 73), 0.015f); }),
             0.24f, 0.8f);
         Add(broken, Tune({{0, f4}, {0.2f, d4}}, 0.14f), 0.50f, 1.1f);
         return Sign{wordVolume, broken};
       }},
      {"kelvorstone_insert",
       [] {
         return Sign{actVolume + 2, Sum({Tick(800), Tune({{0.05f, a5}, {0.12f, 1.5f * a5}}, 0.12f)})};
       }},
      {"kelvorstone_detector",
       [] {
         return Sign{actVolume, Several(3, 0.16f, [](int) { return Bar(1.5f * a5, 0.05f); })};
       }},
      // Answers
      {"loginok",
       [] {
         return Sign{wordVolume, Tune({{0, d4}, {0.08f, a4}, {0.16f, d5}, {0.24f, f5}}, 0.22f)};
       }},
      {"loginfail",
       [] {
         return Sign{wordVolume, Tune({{0, f4}, {0.17f, d4}}, 0.12f)};
       }},
      {"quest_receive",
       [] {
         return Sign{wordVolume,
                     Sum({Swish(0.25f, 1300, 2900, 11), Tune({{0.12f, a4}, {0.24f, d5}}, 0.13f)})};
       }},
      {"quest_success",
       [] {
         // The last two notes start together and close the tune as a chord.
         return Sign{wordVolume, Tune({{0, d5}, {0.12f, d5}, {0.20f, f5}, {0.34f, a5}, {0.34f, d5}}, 0.2f)};
       }},
      {"quest_fail",
       [] {
         return Sign{wordVolume, Tune({{0, c5}, {0.16f, a4}, {0.32f, f4}}, 0.13f)};
       }},
      {"pvp",
       [] {
         // The note is reached from slightly below, as a horn player does. The equal last stops
         // hold it.
         const Curve horn = Way({{0, 0.96f * d4}, {0.08f, d4}, {0.7f, d4}});
         // The filter opens as the horn is blown harder and closes as it ebbs, so brightness
         // follows volume.
         const Wave blown = Through(Pass::Low, Buzz(0.7f, horn), Way({{0, 500}, {0.12f, 2100}, {0.7f, 900}}));
         return Sign{wordVolume, Sum({Times(blown, Swell(0.15f, 0.7f)), Knock(70, 0.3f)})};
       }},
      {"warrior_select",
       [] {
         return Sign{wordVolume, Drawn(1900, 0.42f)};
       }},
      {"assassin_select",
       [] {
         // One blade for each hand, the second 0.13 s later and 400 Hz higher.
         return Sign{wordVolume, Several(2, 0.13f, [](int i) {
                       return Drawn(3100 + 400 * static_cast<float>(i), 0.16f);
                     })};
       }},
      {"sura_select",
       [] {
         return Sign{wordVolume, Sum({Swish(0.8f, 250, 1300, 12, 3), Bar(0.5f * d4, 0.2f)})};
       }},
  };
  return signs;
}

}  // namespace

std::vector<std::string> InterfaceSounds() {
  std::vector<std::string> names;
  // The functions are not called, so listing the names makes no sound.
  for (const auto& [name, make] : Signs()) names.push_back(name);
  return names;
}

// Throws std::out_of_range for a name that is not in the table. The wave is made anew at each
// call.
Wave OfTheInterface(const std::string& name) {
  const auto [loudness, wave] = Signs().at(name)();
  return Finished(loudness, wave);
}
